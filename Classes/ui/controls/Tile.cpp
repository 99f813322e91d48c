#include "ui/controls/Tile.h"

#include <limits>

#include "ui/Build.h"

bool Tile::init() {
  if (!Layout::init()) return false;
  setTouchEnabled(true);
  setSwallowTouches(false);
  setFocusEnabled(true);
  return true;
}

void Tile::setLook(Look look) {
  look_ = std::move(look);
  show(pressed_);
}

void Tile::onEnter() {
  Layout::onEnter();
  show(pressed_);  // a screen that covered this one may have ended its growing half way
}

void Tile::show(bool pressed) {
  pressed_ = pressed;
  if (look_) look_(pressed);
}

Tile::Look pictures(ImageView* view, std::string normal, std::string pressed) {
  return [view, normal = std::move(normal), pressed = std::move(pressed)](bool isPressed) {
    view->loadTexture(isPressed ? pressed : normal);
  };
}

Tile::Look risingRow(Tile* row, Point center, Size size) {
  const Rect corners(36, 36, 25, 25);
  const Size glowing{size.width + 70, size.height + 70};
  ImageView* normal = addNineSlice(row, "advset_item_bk.png", {center.x, center.y, anchor::center, size}, corners);
  ImageView* risen = addNineSlice(row, "adv_set_item_bk.png", {center.x, center.y, anchor::center, glowing}, corners);
  return [=](bool pressed) {
    normal->setVisible(!pressed);
    risen->setVisible(pressed);
    row->setLocalZOrder(pressed ? std::numeric_limits<int>::max() : 0);
  };
}
