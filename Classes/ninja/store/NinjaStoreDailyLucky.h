#pragma once

#include "ninja/store/NinjaStorePage.h"
#include "ninja/store/StoreRecords.h"

/// The lucky draw: a board of prizes, the darts above it, and the buttons that throw them.
class NinjaStoreDailyLucky : public NinjaStorePage {
 public:
  using NinjaStorePage::NinjaStorePage;
  bool init() override;

 private:
  void addBoard(const ptc::NinjaStoreInfo1& board);
  void addButtons(const ptc::NinjaStoreInfo1& board);
};
