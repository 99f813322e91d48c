/*
 * Shows permission records as columns in a horizontal list and remembers the first tile, so that
 * the focus can be sent into the panel. Each update rebuilds the whole list, and an empty one
 * leaves the panel counted as not loaded.
 */
#include "pay/vip/BuyVipDetailLayer.h"

#include "pay/vip/VipPremissionModule.h"
#include "ui/Build.h"
#include "ui/controls/LoadState.h"
#include "ui/focus/FocusManager.h"

bool BuyVipDetailLayer::init() {
  if (!Layout::init()) return false;
  setContentSize(1360, 830);
  list_ = add(this, ListView::create(), {29, 62, anchor::bottomLeft, {1314, 610}});
  list_->setDirection(ScrollView::Axis::horizontal);
  list_->setItemsMargin(10);
  list_->setScrollBarEnabled(false);
  list_->setBounceEnabled(false);
  return true;
}

void BuyVipDetailLayer::UpdateData(const std::vector<ptc::VipPermissionItem>& modules) {
  isLoaded_ = !modules.empty();
  LoadState::of(this)->setEmpty(modules.empty());
  // Cleared before its column is removed. Without records it stays null, and SelectList1StItem
  // does nothing.
  firstTile_ = nullptr;
  list_->removeAllItems();
  addLayout(list_, {0, 0, {}, {5, 5}});
  for (const ptc::VipPermissionItem& record : modules) {
    const bool isFirst = &record == &modules.front();
    // Only the first column gets the entry button; the others get null.
    auto* module = make<VipPremissionModule>(record, isFirst ? entry_ : nullptr);
    if (isFirst) firstTile_ = module->getFirstTile();
    list_->pushBackItem(module);
  }
  addLayout(list_, {0, 0, {}, {5, 5}});
}

void BuyVipDetailLayer::SelectList1StItem() {
  if (!firstTile_) return;
  list_->jumpToPercent(0);
  FocusManager::ChangeFocus(firstTile_);
}
