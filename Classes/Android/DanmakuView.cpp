/*
 * Mirrors a widget's life, visibility and place onto a Java view that is known here only by a
 * number. The constructor has the view made and keeps its number, each later call passes that
 * number along, and the destructor has the view removed. Place and size follow from draw, not from
 * the setters.
 */
#include "Android/DanmakuView.h"

#include "Android/JavaCall.h"

namespace {

constexpr char helper[] = "app/activity/DanmakuViewHelper";
// When the Java side lacks the method or it throws, the number is -1, and the later calls carry
// that.
constexpr java::Method<int()> makeView(helper, "createBiliViewWidget", -1);
constexpr java::Method<void(int id)> removeView(helper, "removeBiliViewWidget");
constexpr java::Method<void(int id, int x, int y, int width, int height)> setRect(helper, "setBiliViewRect");
constexpr java::Method<void(int id, bool)> setViewVisible(helper, "setBiliViewVisible");
constexpr java::Method<void(int id, std::string)> setComments(helper, "setDanmakuXmlConfig");
constexpr java::Method<void(int id, std::string)> addComment(helper, "AddNewDanmaku");
constexpr java::Method<void(int id)> pauseView(helper, "pauseBiliView");
constexpr java::Method<void(int id)> resumeView(helper, "resumeBiliView");
constexpr java::Method<void(int id)> hideView(helper, "hide");
constexpr java::Method<void(int id)> showView(helper, "show");
constexpr java::Method<void(int id, int)> seekTo(helper, "seekTo");
constexpr java::Method<bool(int id)> isPaused(helper, "isPaused");

}  // namespace

DanmakuView::DanmakuView() : id_(makeView()) {}

DanmakuView::~DanmakuView() {
  removeView(id_);
}

void DanmakuView::setDanmakuXmlConfig(const std::string& comments) {
  setComments(id_, comments);
}
void DanmakuView::AddNewDanmaku(const std::string& comment) {
  addComment(id_, comment);
}
void DanmakuView::pauseDanmaku() {
  pauseView(id_);
}
void DanmakuView::resumeDanmaku() {
  resumeView(id_);
}
void DanmakuView::hideDanmaku() {
  hideView(id_);
}
void DanmakuView::showDanmaku() {
  showView(id_);
}
void DanmakuView::SeekTo(int seconds) {
  seekTo(id_, seconds);
}
bool DanmakuView::isPause() const {
  return isPaused(id_);
}

// The Java view is no part of the widget tree, so it has to be told as well; otherwise the
// comments would stay on the screen.
void DanmakuView::setVisible(bool visible) {
  Widget::setVisible(visible);
  setViewVisible(id_, visible);
}

void DanmakuView::draw(Canvas& canvas, const Transform& world, uint32_t flags) {
  Widget::draw(canvas, world, flags);
  // A call into Java for every frame would be waste: the rectangle is sent only when the flags say
  // that something moved.
  if (!(flags & movedFlag)) return;
  const Rect box = getWindowBoundingBox();
  // The casts cut off fractions: a box at x 10.7 puts the view at 10.
  setRect(id_, static_cast<int>(box.x), static_cast<int>(box.y), static_cast<int>(box.width),
          static_cast<int>(box.height));
}
