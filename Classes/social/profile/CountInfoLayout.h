#pragma once

#include "core/Base.h"
#include "protocol/WebProtocol1.h"

class CountInfoItem;

/// The section of a player's figures, five in a column.
class CountInfoLayout : public Layout {
 public:
  bool init() override;
  void addItems(const std::vector<ptc::userinfo::item>& items);
  /// The card that tells what the player does; null without one.
  CountInfoItem* getStatusItem() const { return status_; }

 private:
  CountInfoItem* status_ = nullptr;
};
