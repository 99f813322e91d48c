#pragma once

#include "core/Base.h"
#include "protocol/WebProtocol1.h"

/// The privileges of one membership, in a row of columns that scrolls.
class BuyVipDetailLayer : public Layout {
 public:
  /// `entry` is the button that shows this panel.
  static BuyVipDetailLayer* create(Widget* entry) { return make<BuyVipDetailLayer>(entry); }
  explicit BuyVipDetailLayer(Widget* entry) : entry_(entry) {}
  bool init() override;

  void UpdateData(const std::vector<ptc::VipPermissionItem>& modules);
  bool isLoaded() const { return isLoaded_; }
  void SelectList1StItem();
  Widget* getEntry() const { return entry_; }

 private:
  Widget* const entry_;
  ListView* list_ = nullptr;
  Widget* firstTile_ = nullptr;
  bool isLoaded_ = false;
};
