/*
 * Shows a setting as a row whose choices are the pages of a small page view. Arrows, axis keys and
 * swipes all end in left or right, which scroll that view. The view reports the turn to
 * pageTurned, which redraws the arrows and calls the callback. setData fills the row anew and
 * keeps the callback out of it meanwhile.
 */
#include "ui/controls/CHorizRollLayer.h"

#include <cmath>
#include <limits>

#include "ui/Build.h"
#include "ui/focus/AxisKeys.h"

namespace {

constexpr Size rowSize{1401, 118}, highlightSize{1470, 186}, choiceSize{248, 40};
constexpr float zoomSeconds = 0.1f;

Button* addArrow(Layout* row, const std::string& picture, float x, OnClick onClick) {
  Button* arrow = addButton(row, {picture, "", ""}, "", {x, 28, anchor::bottomLeft, {40, 65}}, std::move(onClick));
  arrow->setFocusEnabled(false);  // the row has it
  return arrow;
}

}  // namespace

bool CHorizRollLayer::init() {
  if (!Tile::init()) return false;
  setContentSize(rowSize);
  highlight_ = addNineSlice(this, "adv_set_item_bk.png",
                            {rowSize.width / 2, rowSize.height / 2, anchor::center, rowSize}, Rect(37, 37, 37, 37));
  title_ = addText(this, "", 36, {46, 60, anchor::bottomLeft});
  description_ = addText(this, "", 24, {46, 20, anchor::bottomLeft}, colors::grey)->setOneLine(990);
  leftArrow_ = addArrow(this, "horizroll_arrow_left_disenable_icon.png", 1057, [this] { left(); });
  rightArrow_ = addArrow(this, "horizroll_arrow_right_icon.png", 1335, [this] { right(); });
  pages_ = add(this, PageView::create(), {1335, 44, anchor::bottomRight, choiceSize});
  pages_->setWheelEnabled(false);  // it scrolls the list of settings, and must change none on its way
  pages_->addPageTurnedListener([this](PageView*) { pageTurned(); });

  setSwallowTouches(true);
  setLook([this](bool pressed) { pressed ? LayoutZoomIn() : LayoutZoomOut(); });
  takeAxisKeys(this, ScrollView::Axis::horizontal, [this](int direction) { direction < 0 ? left() : right(); });
  return true;
}

void CHorizRollLayer::setData(const AdvSetEntity* entity) {
  title_->setString(entity->getTitle());
  description_->setString(entity->getDesc());
  // Taken out while the pages change, so that a turn to the default choice finds no callback in
  // pageTurned. It comes back at the end unless the setting brings its own.
  auto callback = std::exchange(pageChanged_, nullptr);
  pages_->removeAllPages();
  const auto choices = entity->getData();
  for (const std::string& choice : choices) pages_->addPage(addText(nullptr, choice, 36, {0, 0, {}, choiceSize}));
  // No choice shows no arrow, one choice the right arrow alone, two or more show both.
  leftArrow_->setVisible(choices.size() > 1);
  rightArrow_->setVisible(!choices.empty());
  rightArrow_->setTouchEnabled(choices.size() > 1);  // else the row is clicked there, too
  if (const auto clicked = entity->getClickEvenListener()) pages_->addClickEventListener(clicked);
  setCurrentPagePostion(entity->getDafaultPage());
  if (const auto own = entity->getPageCallBack()) callback = own;
  pageChanged_ = std::move(callback);
}

// --- The choice

void CHorizRollLayer::left() {
  setPagePostion(pages_->getCurrentPageIndex() - 1);
}

void CHorizRollLayer::right() {
  setPagePostion(pages_->getCurrentPageIndex() + 1);
}

void CHorizRollLayer::setCurrentPagePostion(int page) {
  const RefPtr<Node> kept(this);  // the callback may remove the row
  pages_->setCurrentPageIndex(page);
  GoneLeftOrRithBtn();
}

void CHorizRollLayer::setPagePostion(int page) {
  const RefPtr<Node> kept(this);
  pages_->scrollToPage(page);
  GoneLeftOrRithBtn();
}

void CHorizRollLayer::pageTurned() {
  GoneLeftOrRithBtn();
  // The copy lets the callback call setData or set another callback while it runs.
  if (const auto callback = pageChanged_) callback(pages_->getCurrentPageIndex(), this);
}

void CHorizRollLayer::GoneLeftOrRithBtn() {
  const int page = pages_->getCurrentPageIndex(), count = pages_->getPageCount();
  // A single choice does not count as the last, so its right arrow stays bright: with 3 choices
  // page 2 is the last, with 1 choice page 0 is not.
  const bool isLast = count > 1 && page == count - 1;
  leftArrow_->loadTextureNormal(page > 0 ? "horizroll_arrow_left_icon.png" : "horizroll_arrow_left_disenable_icon.png");
  rightArrow_->loadTextureNormal(isLast ? "horizroll_arrow_right_disenable_icon.png"
                                        : "horizroll_arrow_right_icon.png");
}

void CHorizRollLayer::onTouchEnded(const Touch& touch, Event& event) {
  constexpr float swipe = 200;
  Tile::onTouchEnded(touch, event);
  if (event.isStopped()) return;
  const Point way = touch.point - touch.start;
  // A swipe of 250 across and 100 up turns a page; 250 across and 300 up does not, nor does 150
  // across. A finger moving to the right brings the previous choice, as if it pulled the page
  // along.
  if (std::abs(way.x) <= std::max(swipe, std::abs(way.y))) return;  // rather upwards or down it scrolls the list
  way.x > 0 ? left() : right();
}

// --- The look of the row that has the focus

void CHorizRollLayer::LayoutZoomIn() {
  // Enlarged, the row reaches over its neighbours and has to be drawn after them. The highlight
  // stands out by 34.5 on the left and right and by 34 above and below, before scaling.
  setLocalZOrder(std::numeric_limits<int>::max());
  highlight_->setVisible(true);
  highlight_->setContentSize(highlightSize);
  runAction(action::scaleTo(zoomSeconds, 1.0057306f));
}

void CHorizRollLayer::LayoutZoomOut() {
  setLocalZOrder(0);
  highlight_->setVisible(false);
  highlight_->setContentSize(rowSize);
  runAction(action::scaleTo(zoomSeconds, 1));
}
