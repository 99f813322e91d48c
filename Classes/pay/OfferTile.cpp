/*
 * Draws an offer's ground and swaps it between a resting and a framed picture, with the separator
 * alongside. setShape comes first: it makes the ground and sets the callback that runs the two
 * zoom methods. Both leave the change of the ground to showGround.
 */
#include "pay/OfferTile.h"

#include <climits>

#include "ui/Build.h"

Layout* OfferTile::setShape(const Shape& shape) {
  shape_ = shape;
  setContentSize(shape.size);
  ground_ = addNineSlice(this, "rechargeitem_bk.png", {shape.size.width / 2, shape.size.height / 2});
  setLook([this](bool pressed) { pressed ? LayoutZoomIn() : LayoutZoomOut(); });
  return addLayout(this, {0, 0, anchor::bottomLeft, shape.size, 1});
}

ImageView* OfferTile::addSeparator(Node* parent, const Place& place, bool lights) {
  ImageView* line = addPicture(parent, "buyvip_chargepoint_item_line_normal.png", place);
  if (lights) separator_ = line;
  return line;
}

void OfferTile::LayoutZoomIn() {
  // Above its neighbours, which could otherwise cover the grown frame.
  setLocalZOrder(INT_MAX);
  showGround("buyvip_item_chargepoint_select.png", {shape_.frameWidth, shape_.size.height}, 39, shape_.zoom);
  if (separator_) separator_->loadTexture("buyvip_chargepoint_item_line_select.png");
}

void OfferTile::LayoutZoomOut() {
  setLocalZOrder(0);
  showGround("rechargeitem_bk.png", shape_.ground, 4, {1, 1});
  if (separator_) separator_->loadTexture("buyvip_chargepoint_item_line_normal.png");
}

void OfferTile::showGround(const std::string& picture, Size size, float inset, Point scale) {
  ground_->loadTexture(picture);
  const Size whole = ground_->picture().naturalSize();
  // Needs the size of the picture just loaded: an inset of 39 leaves that size less 78 to stretch.
  ground_->setCapInsets({inset, inset, whole.width - 2 * inset, whole.height - 2 * inset});
  ground_->setContentSize(size);
  // A quick press and release would otherwise leave two scalings running at once.
  ground_->stopAllActions();
  ground_->runAction(action::scaleTo(0.1f, scale.x, scale.y));
}
