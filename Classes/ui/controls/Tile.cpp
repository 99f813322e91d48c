#include "ui/controls/Tile.h"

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

void Tile::show(bool pressed) {
  pressed_ = pressed;
  if (look_) look_(pressed);
}

Tile::Look pictures(ImageView* view, std::string normal, std::string pressed) {
  return [view, normal = std::move(normal), pressed = std::move(pressed)](bool isPressed) {
    view->loadTexture(isPressed ? pressed : normal);
  };
}
