#pragma once

#include "protocol/WebProtocol9.h"
#include "ui/controls/Tile.h"

class AnyImageView;

/// A phone area in the list to choose from, or the e-mail address in place of a number.
class RegionInfoListItem : public Tile {
 public:
  using Area = ptc::GetRegisterInfo::response::RegisterInfo::RegisterPhoneAreaInfo;

  static RegionInfoListItem* create() { return make<RegionInfoListItem>(); }
  bool init() override;
  /// Without an id above 0 it is the e-mail address.
  void setData(const Area& area);

 private:
  AnyImageView* flag_ = nullptr;
  Text* name_ = nullptr;
  Text* code_ = nullptr;
};
