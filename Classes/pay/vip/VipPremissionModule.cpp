/*
 * Builds a column of privilege tiles from the service's description and links them for the focus.
 * The module makes one tile per slot. A tile sizes and places itself, lets onInit() put the
 * content in and lays frame and dot over it. While the module adds tiles it keeps track of the
 * outermost ones, to which setLeftFocus() and setRightFocus() later move the focus.
 */
#include "pay/vip/VipPremissionModule.h"

#include "core/Screens.h"
#include "ui/Build.h"
#include "ui/focus/FocusManager.h"

namespace {

/// Shows a picture from the net or from a file.
class VipPremissionImageViewItem : public VipPremissionBanelItem {
 public:
  using VipPremissionBanelItem::VipPremissionBanelItem;

 private:
  void onInit(Node* mark) override {
    if (!tile_.get_pic_url().starts_with("http")) return loadTexture(tile_.get_pic_url());
    setImageURL(tile_.get_pic_url(), [mark](int code, const std::string&) { mark->setVisible(code != 0); });
  }
};

}  // namespace

ImageView* addPrivilegeFrame(Node* parent, Size size) {
  const Size box = parent->getContentSize();
  ImageView* frame = addNineSlice(parent, "vip_premission_item_select_bk.png",
                                  {box.width / 2, box.height / 2, anchor::center, size}, Rect{8, 8, 2, 2});
  frame->setVisible(false);
  return frame;
}

VipPremissionBanelItem* VipPremissionBanelItem::create(const ptc::VipPermissionBanel& tile) {
  return make<VipPremissionImageViewItem>(tile);
}

bool VipPremissionBanelItem::init() {
  if (!AnyImageView::init()) return false;
  const int width = tile_.get_width(), height = tile_.get_height();
  const Size size{static_cast<float>(width), static_cast<float>(height)};
  setTouchEnabled(true);
  setSwallowTouches(false);
  setFocusEnabled(true);
  setContentSize(size);
  // The service gives the lower left corner, but the position is that of the middle. Half the size
  // is cut to a whole number: x 100 and width 375 give 100 + 187 = 287.
  setPosition(static_cast<float>(tile_.get_x()) + std::trunc(size.width / 2),
              static_cast<float>(tile_.get_y()) + std::trunc(size.height / 2));
  loadTexture("homepage_image_background.png");
  // Both sides must be small for the little picture, while one side under 390 is enough for the
  // middle one: 400 x 200 gets the middle picture, 400 x 400 the big one.
  const char* standIn = width <= 190 && height <= 190 ? "homepage_little.png"
                        : width < 390 || height < 390 ? "homepage_middle.png"
                                                      : "homepage_big.png";
  // Called from init() and not from the constructor, where the derived class's override would not
  // run yet.
  onInit(addPicture(this, standIn, {size.width / 2, size.height / 2}));
  frame_ = addPrivilegeFrame(this, {size.width + 10, size.height + 10});
  dot_ = addPicture(
      this, "redpoint_img.png",
      {static_cast<float>(tile_.get_reddot_pos_x()), static_cast<float>(tile_.get_reddot_pos_y()), anchor::topRight});
  dot_->setVisible(false);
  addClickEventListener([this](Widget*) { screens::GoAnyWhere(tile_.get_action(), tile_.get_param()); });
  return true;
}

void VipPremissionBanelItem::showFrame(bool show) {
  if (!frame_) return;
  frame_->setVisible(show);
  // The order counts only among siblings. The frame is 5 units larger than the tile on each side,
  // so the parent is raised too, or a neighbouring column could cover the edge.
  for (Node* node : {static_cast<Node*>(this), getParent()})
    if (node) node->setLocalZOrder(show ? INT_MAX : 0);
}

bool VipPremissionModule::init() {
  if (!Layout::init()) return false;
  setContentSize(static_cast<float>(module_.get_width()), 600);
  for (const ptc::VipPermissionBanel& slot : module_.get_slots()) {
    VipPremissionBanelItem* tile = VipPremissionBanelItem::create(slot);
    addChild(tile);
    tile->setLeftFocusWidget(entry_);
    if (slot.get_y() == 0) tile->setDownFocusWidget(INVALIDP);
    if (!first_) first_ = leftEdge_ = rightEdge_ = tile;
    // Being higher or further out is enough to take over an edge. Of two tiles 190 wide with the
    // same top, at x 0 and x 200, the first stays the left edge and the second becomes the right
    // one, as 390 > 190.
    const Rect box = tile->getBoundingBox(), left = leftEdge_->getBoundingBox(), right = rightEdge_->getBoundingBox();
    if (box.top() > left.top() || box.x < left.x) leftEdge_ = tile;
    if (box.top() > right.top() || box.right() > right.right()) rightEdge_ = tile;
  }
  return true;
}

void VipPremissionModule::setLeftFocus() const {
  if (leftEdge_) FocusManager::ChangeFocus(leftEdge_);
}

void VipPremissionModule::setRightFocus() const {
  if (rightEdge_) FocusManager::ChangeFocus(rightEdge_);
}
