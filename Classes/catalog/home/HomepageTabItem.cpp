/*
 * Builds a home page tile from its record and handles its focus, its marks and the keys that lead
 * off the page. A registry maps the record's function to a maker, with a plain picture tile for
 * the rest. Building runs in layers: placeholder, the kind's own content, frame, marks, and last
 * either the shade of a reflection or the key filters of a real tile. Press changes then drive
 * growth, stacking order and frame, and the tile moves its reflection along with it. At the end of
 * a row the keys are handed to the tab widget.
 */
#include "catalog/home/HomepageTabItem.h"

#include <climits>

#include "catalog/home/HomepageImageViewTabItem.h"
#include "catalog/home/HomepageTabModule.h"
#include "catalog/home/HomepageTabPage.h"
#include "catalog/home/HomepageTabWidget.h"
#include "core/Analytics.h"
#include "core/NodeTools.h"
#include "protocol/WebProtocol6.h"
#include "ui/Build.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/NumberBadge.h"

namespace {

constexpr float growSeconds = 0.1f;

// The map is made on first use, so kinds can be registered during start-up whatever order the
// source files are initialised in.
std::map<int, HomepageTabItem::Kind>& kinds() {
  static std::map<int, HomepageTabItem::Kind> all;
  return all;
}

// Both sides count: 190 by 190 is little, 390 by 390 is big, and 390 by 190 falls to the middle
// picture.
std::string placeholderFor(int width, int height) {
  if (width <= 190 && height <= 190) return "homepage_little.png";
  return width >= 390 && height >= 390 ? "homepage_big.png" : "homepage_middle.png";
}

}  // namespace

void HomepageTabItem::addKind(int function, Kind kind) {
  kinds()[function] = std::move(kind);
}

HomepageTabItem* HomepageTabItem::create(const Item& item, bool isReflection) {
  const auto kind = kinds().find(item.get_function());
  return kind == kinds().end() ? make<HomepageImageViewTabItem>(item, isReflection) : kind->second(item, isReflection);
}

bool HomepageTabItem::init() {
  if (!AnyImageView::init()) return false;
  constexpr int ground = 120;  // of the module, below its lowest tiles
  const int width = item.get_width(), height = item.get_height();
  if (width < 1 || height < 1) return false;  // it would take the focus unseen
  setTouchEnabled(!isReflection);
  setSwallowTouches(false);
  setFocusEnabled(!isReflection);
  loadTexture("homepage_image_background.png");
  setNineSlice(true);
  setAnchorPoint(anchor::center);
  setContentSize(Size{static_cast<float>(width), static_cast<float>(height)});
  // The record gives the lower left corner, the node wants its centre. A tile at 0, 0 of 390 by
  // 190 lands at 195, 215, which is 120 + 95. Odd sizes lose half a unit in the integer division.
  setPosition(Point{static_cast<float>(item.get_x()) + static_cast<float>(width / 2),
                    static_cast<float>(item.get_y()) + static_cast<float>(ground + height / 2)});
  addPlaceholder();
  onInit();
  addFrame();
  addMarks();
  if (isReflection)
    addShade();
  else
    leaveAtPageEdge();
  return true;
}

void HomepageTabItem::addPlaceholder() {
  const int width = item.get_width(), height = item.get_height();
  placeholder = addPicture(this, placeholderFor(width, height),
                           {static_cast<float>(width / 2), static_cast<float>(height / 2), anchor::center});
}

void HomepageTabItem::addFrame() {
  const Size size = getContentSize();
  // The frame is 70 larger than the tile both ways, so it reaches 35 beyond each edge.
  focusFrame = addNineSlice(this, "homepage_bounding_frame.png",
                            {size.width / 2, size.height / 2, anchor::center, {size.width + 70, size.height + 70}},
                            Rect({45, 45}, {2, 2}));
  focusFrame->setVisible(false);
}

void HomepageTabItem::addMarks() {
  const Size size = getContentSize();
  redPoint = addPicture(this, "redpoint_img.png",
                        {static_cast<float>(item.get_red_x()), static_cast<float>(item.get_red_y()), anchor::topRight});
  redPoint->setVisible(false);
  badge = add(this, NumberBadge::create(), {size.width - 20, size.height - 20, anchor::topRight});
  newFlag = addPicture(this, "new_save_flag_icon.png", {size.width, size.height, anchor::topRight});
  newFlag->setVisible(false);
}

void HomepageTabItem::addShade() {
  // The negative height scale turns the picture upside down. Whatever scales a reflection later
  // must keep that sign, as grow() does.
  setScale(1, -1);
  constexpr float shown = 120;  // of the reflection, above the page's lower edge
  const Size size = getContentSize();
  Sprite* stencil = Sprite::create("square_black_image.png");
  stencil->setAnchorPoint(anchor::center);
  stencil->setContentSize(size.width + 5, shown + 5);
  // Inside the turned tile the strip next to the real tile is the one from y = 0 up. The stencil,
  // 125 high and centred at 60, covers -2.5 to 122.5 and so leaves no seam at the edge.
  auto* clip = add(this, ClippingNode::create(stencil), {size.width / 2, shown / 2});
  // A small picture, stretched: one of the screen's width would come later than what it darkens.
  shadeSprite = add(clip, Sprite::create("image/homepage_invert_shade.png"),
                    {0, 0, anchor::center, {Director::designSize.width, shown + 5}});
}

void HomepageTabItem::showRemotePicture(const std::string& url) {
  // The placeholder goes when the texture has changed, not when the address is set, so a slow or
  // failed download leaves it standing. Slicing fits the stretched background but would distort a
  // real picture.
  setOnTextureChanged([this](ImageView*) {
    setNineSlice(false);
    placeholder->setVisible(false);
  });
  setImageURL(url);
}

// --- Marks

void HomepageTabItem::SetReddotVisible(bool visible) {
  redPoint->setVisible(visible);
}
void HomepageTabItem::SetReddotNumber(int number) {
  badge->show(number);
}
void HomepageTabItem::SetNewFlagVisible(bool visible) {
  newFlag->setVisible(visible);
}
bool HomepageTabItem::GetNewFlagVisible() const {
  return newFlag->isVisible();
}
bool HomepageTabItem::GetReddotValid() const {
  return redPoint->isVisible() || badge->isVisible() || GetNewFlagVisible();
}

void HomepageTabItem::ReportClick() const {
  ptc::ReportBannerClick click;
  click.set_banner_item_id(item.get_item_id());
  sendReport(click);
}

// --- Press and focus

void HomepageTabItem::visit(Canvas& canvas, const Transform& parent, uint32_t flags) {
  // The shade stays where it is on the screen while the page scrolls.
  if (shadeSprite) shadeSprite->setPositionX(Director::designSize.width / 2 - GetNodeRange(this).centerX);
  AnyImageView::visit(canvas, parent, flags);
}

void HomepageTabItem::onEnter() {
  AnyImageView::onEnter();
  // A screen that covered this one may have ended its growing half way.
  if (isReflection) return;  // it follows its tile
  // Running the handler of the present state again restores scale, stacking order and frame
  // together.
  isHighlighted() ? onPressStateChangedToPressed() : onPressStateChangedToNormal();
}

void HomepageTabItem::onPressStateChangedToPressed() {
  AnyImageView::onPressStateChangedToPressed();
  // A press change can't be shown until addFrame() has run, so the handlers do no more than the
  // base class before that.
  if (!focusFrame) return;
  constexpr float border = 20;
  const Size size = getContentSize();
  // The smaller ratio limits the growth to 20 on a side. A tile of 390 by 190 takes 20 / 195,
  // about 0.103, and gains 20 left and right but less than 10 above and below.
  grow(std::min(border / (size.width / 2), border / (size.height / 2)));
  raise(INT_MAX);
  // The frame lies above the tiles beside it, which the reflection needn't.
  if (associatedItem) setLocalZOrder(1);
  focusFrame->setVisible(true);
}

void HomepageTabItem::onPressStateChangedToNormal() {
  AnyImageView::onPressStateChangedToNormal();
  if (!focusFrame) return;
  grow(0);
  raise(0);
  if (associatedItem) associatedItem->setLocalZOrder(0);
  focusFrame->setVisible(false);
}

// Tile and reflection grow about their centres, so the reflection must also move down to keep the
// edges touching. With a height of 190, a centre at 215 and growth of 0.1 it goes to 215 - 190 -
// 19 = 6, and both edges meet at 110.5. Growth of 0 gives the resting place back.
void HomepageTabItem::grow(float by) {
  // Two scalings at once would pull against each other when the focus moves quickly. This ends
  // whatever other action runs on the tile as well.
  stopAllActions();
  runAction(action::scaleTo(growSeconds, 1 + by));
  if (!associatedItem) return;
  const float height = getContentSize().height;
  const Point below{getPosition().x, getPosition().y - height - by * height};
  associatedItem->stopAllActions();
  associatedItem->runAction(action::scaleTo(growSeconds, 1 + by, -1 - by));
  associatedItem->runAction(action::moveTo(growSeconds, below));
}

// Stacking order counts among siblings only. The module has to rise too, or the tile's frame would
// be covered by the module beside it.
void HomepageTabItem::raise(int zOrder) {
  setLocalZOrder(zOrder);
  if (auto* module = GetParentWithType<HomepageTabModule>(this, true)) module->setLocalZOrder(zOrder);
}

// --- Keys

void HomepageTabItem::leaveAtPageEdge() {
  auto* keys = KeyListener::create();
  keys->onKeyReleased = [this](int key, Event& event) {
    // The event is stopped just when leave() has used the key. Otherwise the ordinary focus move
    // must still get it.
    if ((key == KEY_LEFT_ARROW || key == KEY_RIGHT_ARROW) && leave(key == KEY_LEFT_ARROW)) event.stop();
  };
  auto* pads = ControllerListener::create();
  pads->onKeyUp = [this](Controller*, int key, Event& event) {
    if ((key == BUTTON_DPAD_LEFT || key == BUTTON_DPAD_RIGHT) && leave(key == BUTTON_DPAD_LEFT)) event.stop();
  };
  FocusManager::getInstance()->RegisteEventFilter(this, keys);
  FocusManager::getInstance()->RegisteEventFilter(this, pads);
}

// Returns whether the key was used up. That holds even at the last tab, where no further tab opens
// and the focus goes back to the end of the present page.
bool HomepageTabItem::leave(bool left) {
  const Widget* next =
      left ? FocusManager::GetNextFocusOnLeft(this, false) : FocusManager::GetNextFocusOnRight(this, false);
  auto* tabs = GetParentWithType<HomepageTabWidget>(this, true);
  if (next || !tabs) return false;
  // Neighbours that are out of sight aren't found: this may not be the end of the row.
  if (GetParentWithType<HomepageTabPage>(this)->follow(this)) return true;
  left ? tabs->MoveToPre() : tabs->MoveToNext();
  return true;
}
