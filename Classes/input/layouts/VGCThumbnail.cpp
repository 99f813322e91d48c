/*
 * Draws a layout's editable widgets, scaled down and deaf to touch, over a background; each load
 * replaces the last.
 */
#include "input/layouts/VGCThumbnail.h"

#include "input/virtual/GameControlWidgetState.h"

bool VGCThumbnail::init() {
  if (!ImageView::init()) return false;
  loadTexture("image/homepage_background.jpg");
  setClippingEnabled(true);
  return true;
}

void VGCThumbnail::loadJsonConfig(const std::string& text) {
  removeAllChildren();
  const auto layout = ControllerLayout::parse(text);
  if (!layout) return;
  Node* screen = Node::create();
  // The scale follows the width alone: half the design width gives 0.5. What reaches over the edge
  // is clipped.
  screen->setScale(getContentSize().width / Director::designSize.width);
  addChild(screen);
  for (const LayoutItem& item : layout->items) {
    if (!item.isEditable()) continue;
    GameControlWidgetState* widget = GameControlWidgetState::create(item);
    widget->configure(layout->settings);
    widget->setTouchEnabled(false);
    screen->addChild(widget);
  }
}
