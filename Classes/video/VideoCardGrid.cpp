/*
 * Sets the measures of the two-column card grid, and refills the cells when a grid comes on stage,
 * so that entries changed in the meantime show their new state.
 */
#include "video/VideoCardGrid.h"

#include "ui/hints/JoystickTipsWidget.h"
#include "video/FocusKeeper.h"

void VideoGrid::onEnter() {
  PagedGrid::onEnter();
  // An index for which getItem gives no cell is skipped.
  for (int index = 0; index < items_.count(); ++index)
    if (Widget* item = getItem(index)) items_.fill(item, index);
}

VideoCardGrid::VideoCardGrid(const GridItems& items)
    : VideoGrid({.view = {1880, 833},
                 .columns = 2,
                 .cell = {900, 215},
                 .item = {900, 215, anchor::topRight},
                 .band = GridShape::Band{122, 164, 865, 955},
                 .bar = Point{1820, 416.5}},
                items) {}

void addCardGrid(Node* screen, VideoCardGrid* grid) {
  addFocusKeeper(screen);
  add(screen, grid, {30, 122, anchor::bottomLeft});
  addHintBar(screen, {BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER});
}
