/*
 * Builds a carousel from the activities it was given: one banner per page, an arrow at each side
 * and a row of dots. Arrows, keys and a timer all go through turn(), while the index in current_
 * comes back from the pages by way of the dots' callback. open() then reads that index to find the
 * activity to go to. The timer runs only between onEnter() and onExit().
 */
#include "ui/list/LoopDisplayLayout.h"

#include "core/Screens.h"
#include "ui/Build.h"
#include "ui/focus/AxisKeys.h"
#include "ui/list/PageIndicator.h"
#include "ui/list/ScrollPage.h"
#include "ui/picture/AnyImageView.h"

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
  setLook([=](bool pressed) {
    frame->setVisible(pressed);
    // A press of the mouse ends the highlight before it reaches them.
    for (ImageView* arrow : {left, right}) arrow->setOpacity(pressed ? 255 : 0);
  });

  pages_ = add(this, PageView::create(), {width / 2, 5, anchor::bottom, {1500, 470}});
  for (const Activity& activity : activities_) {
    AnyImageView* banner = AnyImageView::create();
    banner->setContentSize(1500, 470);
    banner->setImageURL(activity.get_image());
    banner->setTouchEnabled(true);
    // The banner takes the touch, so it hands its click on to the tile, whose own listener calls
    // open().
    banner->addClickEventListener([this](Widget*) { click(); });
    pages_->addPage(banner);
  }
  // The dots are made after the last addPage(), as they count the pages once, in their init().
  PageIndicator* dots = PageIndicator::create(pages_, [this](PageView* pages) { pageViewEvent(pages); });
  add(this, dots, {(width - dots->getContentSize().width) / 2, 17});

  addClickEventListener([this](Widget*) { open(); });
  takeAxisKeys(this, ScrollView::Axis::horizontal, [this](int direction) { turn(direction); });
  return true;
}

// The one place that sets current_, so it also follows a swipe that didn't come through turn().
void LoopDisplayLayout::pageViewEvent(PageView* pages) {
  current_ = pages->getCurrentPageIndex();
}

void LoopDisplayLayout::turn(int pages) {
  turnAround(pages_, current_, pages);
}

void LoopDisplayLayout::open() const {
  // Covers an empty list, where current_ is still 0, and a negative index from the pages.
  if (current_ < 0 || current_ >= std::ssize(activities_)) return;
  const Activity& activity = activities_[current_];
  // An activity whose type is 0 or less is only a picture: a click on it does nothing.
  if (activity.get_type() > 0) screens::GoAnyWhere(activity.get_type(), activity.get_param());
}

void LoopDisplayLayout::onEnter() {
  Tile::onEnter();
  schedule(
      "autoLoopActivity", [this](float seconds) { autoLoopActivity(seconds); }, 5);
}

void LoopDisplayLayout::onExit() {
  unschedule("autoLoopActivity");
  Tile::onExit();
}
