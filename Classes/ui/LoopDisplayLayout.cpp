/*
 * Shows the activities as banners, one page each, that turn by arrows, keys and a timer. Whatever
 * turns a page, a click on the banner or the tile ends in open(), which finds the activity by the
 * current page's index. The timer runs from onEnter() to onExit().
 */
#include "ui/LoopDisplayLayout.h"

#include "core/Screens.h"
#include "ui/AnyImageView.h"
#include "ui/Build.h"
#include "ui/FocusManager.h"
#include "ui/PageIndicator.h"

bool LoopDisplayLayout::init() {
  if (!Tile::init()) return false;
  const float width = Director::designSize.width;
  setContentSize(width, 480);
  setTouchEnabled(false);  // the banners are

  ImageView* frame =
      addNineSlice(this, "image/gamelist_item_select.png", {width / 2, 240, anchor::center, {1510, 480}});
  ImageView* left = addPicture(this, "image/arenalist_activity_left.png", {130, 240, anchor::left, {}, 1});
  ImageView* right = addPicture(this, "image/arenalist_activity_right.png", {width - 130, 240, anchor::right, {}, 1});
  left->setTouchEnabled(true);
  left->addClickEventListener([this](Widget*) { toLeft(); });
  right->setTouchEnabled(true);
  right->addClickEventListener([this](Widget*) { toRight(); });
  // The frame and both arrows show only while the tile looks pressed.
  setLook([=](bool pressed) {
    for (ImageView* part : {frame, left, right}) part->setVisible(pressed);
  });

  pages_ = add(this, PageView::create(), {width / 2, 5, anchor::bottom, {1500, 470}});
  // Pages are added in the order of activities_, without gaps: open() uses the page's index for
  // both.
  for (const Activity& activity : activities_) {
    AnyImageView* banner = AnyImageView::create();
    banner->setContentSize(1500, 470);
    banner->setImageURL(activity.get_image());
    banner->setTouchEnabled(true);
    // The banner takes the touch in the tile's place, so it passes the click on.
    banner->addClickEventListener([this](Widget*) { click(); });
    pages_->addPage(banner);
  }
  PageIndicator* dots = PageIndicator::create(pages_);
  add(this, dots, {(width - dots->getContentSize().width) / 2, 17});

  addClickEventListener([this](Widget*) { open(); });
  setLeftFocusWidget(this);
  setRightFocusWidget(this);
  listenToKeys();
  return true;
}

// One function serves both listeners. Other keys return before the event is stopped, so up and
// down can still move the focus.
void LoopDisplayLayout::listenToKeys() {
  const auto turnBy = [this](int key, Event& event) {
    const bool isLeft = key == KEY_LEFT_ARROW || key == KEY_DPAD_LEFT || key == BUTTON_DPAD_LEFT;
    if (!isLeft && key != KEY_RIGHT_ARROW && key != KEY_DPAD_RIGHT && key != BUTTON_DPAD_RIGHT) return;
    event.stop();  // the focus stays
    turn(isLeft ? -1 : 1);
  };
  auto* keys = KeyListener::create();
  keys->onKeyReleased = turnBy;
  FocusManager::getInstance()->RegisteEventFilter(this, keys);
  auto* pads = ControllerListener::create();
  pads->onKeyUp = [turnBy](Controller*, int key, Event& event) { turnBy(key, event); };
  FocusManager::getInstance()->RegisteEventFilter(this, pads);
}

void LoopDisplayLayout::turn(int pages) {
  const int count = pages_->getPageCount();
  // Adding the count keeps the index from going negative: from page 0 of 4, one back is (0 - 1 +
  // 4) % 4 = 3, the last page.
  if (count > 1) pages_->scrollToPage((pages_->getCurrentPageIndex() + pages + count) % count);
}

void LoopDisplayLayout::open() const {
  const int page = pages_->getCurrentPageIndex();
  // A negative index means that no page is current, and must not reach activities_.
  if (page < 0) return;
  const Activity& activity = activities_[page];
  if (activity.get_type() > 0) screens::GoAnyWhere(activity.get_type(), activity.get_param());
}

void LoopDisplayLayout::onEnter() {
  Tile::onEnter();
  schedule(
      "autoLoopActivity", [this](float) { toRight(); }, 5);
}

void LoopDisplayLayout::onExit() {
  unschedule("autoLoopActivity");
  Tile::onExit();
}
