#pragma once

#include "core/screen/NorvaScene.h"

/// Tells what was paid for, bought or exchanged.
class RechargeSuccessScene : public NorvaScene {
 public:
  static RechargeSuccessScene* create(const std::string& goods, const std::string& order) {
    return make<RechargeSuccessScene>(goods, order);
  }
  /// `number` is the order's, or the code that was exchanged; empty after a purchase with the balance.
  RechargeSuccessScene(std::string goods, std::string number, bool exchanged = false);
  bool init() override;
  void onEnter() override;

 private:
  std::string goods_;
  const std::string number_;
  const bool exchanged_;
  Button* back_ = nullptr;
};
