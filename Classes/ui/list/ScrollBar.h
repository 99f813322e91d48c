#pragma once

#include "core/Base.h"

enum SclBarDirection { SCLBAR_VERTICAL = 1, SCLBAR_HORIZONTAL = 2 };

/// Shows how much of a table is in view, and where. Its thumb drags the table, and a touch beside the thumb takes the
/// table there. Hidden while everything fits.
///
/// Stands beside the table on the same screen, with its middle where it is placed, and goes with it.
class ScrollBar : public Layer {
 public:
  static ScrollBar* create(const std::string& track, const std::string& thumb, TableView* table,
                           SclBarDirection direction = SCLBAR_VERTICAL);
  static ScrollBar* create(ImageView* track, ImageView* thumb, TableView* table, SclBarDirection direction);
  bool myInit(ImageView* track, ImageView* thumb, TableView* table, SclBarDirection direction);

  void onEnter() override;
  void onExit() override;
  void update(float seconds) override;
  /// Sizes the thumb, and hides the bar while everything fits.
  void updateSlider();

  bool onTouchBegan(const Touch& touch, Event& event);
  void onTouchMoved(const Touch& touch, Event& event);
  void onTouchEnded(const Touch& touch, Event& event);

 private:
  // All lengths are along the direction.
  float along(Point point) const { return direction_ == SCLBAR_VERTICAL ? point.y : point.x; }
  float along(Size size) const { return direction_ == SCLBAR_VERTICAL ? size.height : size.width; }
  float viewLength() const { return along(viewSize_); }
  /// How far the table can scroll, and the thumb can move.
  float range() const { return along(contentSize_) - along(table_->getViewSize()); }
  float thumbRange() const { return viewLength() - along(thumb_->getContentSize()); }
  /// From here on the finger moves the thumb.
  void hold(Point finger);
  /// Scrolls the table as far as the thumb would have to move from where it was when the touch began.
  void moveThumb(float distance);

  TableView* table_ = nullptr;
  ImageView* track_ = nullptr;
  ImageView* thumb_ = nullptr;
  SclBarDirection direction_ = SCLBAR_VERTICAL;
  Size contentSize_;  // when last seen
  Size viewSize_;
  bool dragging_ = false;
  Point finger_;
  Point touchStart_, thumbStart_, offsetStart_;
};
