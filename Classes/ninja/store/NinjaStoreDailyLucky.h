#pragma once

#include "ninja/store/NinjaStorePage.h"
#include "ninja/store/StoreRecords.h"

class NinjaStoreDailyLuckyCard;

/// The lucky draw: a board of prizes, the darts above it, and the buttons that throw them.
class NinjaStoreDailyLucky : public NinjaStorePage {
 public:
  using NinjaStorePage::NinjaStorePage;
  void show(const std::string& infoJson) override;

 private:
  bool hasPrizesOf(const ptc::NinjaStoreInfo1& board) const;
  void addBoard(const ptc::NinjaStoreInfo1& board);
  void addButtons(const ptc::NinjaStoreInfo1& board);

  std::vector<NinjaStoreDailyLuckyCard*> cards_;
};
