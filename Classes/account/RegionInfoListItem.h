#pragma once

#include "core/Base.h"
#include "protocol/WebProtocol9.h"

class AnyImageView;

/// A phone area in the list to choose from, or the e-mail address in place of a number.
class RegionInfoListItem : public Layout {
 public:
  using Area = ptc::GetRegisterInfo::response::RegisterInfo::RegisterPhoneAreaInfo;

  static RegionInfoListItem* create() { return make<RegionInfoListItem>(); }
  bool init() override;
  /// Without an id above 0 it is the e-mail address.
  void setData(const Area& area);

 protected:
  void onPressStateChangedToNormal() override { showFrame(false); }
  void onPressStateChangedToPressed() override { showFrame(true); }
  void onPressStateChangedToDisabled() override { showFrame(false); }

 private:
  void showFrame(bool selected);

  ImageView* selected_ = nullptr;
  AnyImageView* flag_ = nullptr;
  Text* name_ = nullptr;
  Text* code_ = nullptr;
};
