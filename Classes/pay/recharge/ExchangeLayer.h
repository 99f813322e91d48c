/*
 * Declares the page and the two ways a code gets into it: at construction, or later by setCardNum,
 * which only stores it until the next onEnter.
 */
#pragma once

#include "pay/recharge/RechargePage.h"

class TextInput;

/// Where a code of the service is redeemed.
class ExchangeLayer : public RechargePage {
 public:
  explicit ExchangeLayer(std::string code = "") : code_(std::move(code)) {}
  bool init() override;
  void onEnter() override;
  void RegisterFirestFocuse() override;
  void setTab(Widget* tab) override;

  void setCardNum(const std::string& code) { code_ = code; }

 private:
  void exchangeNorvaCode();

  // The preset code, then the last one submitted; empty once redeemed.
  std::string code_;
  TextInput* input_ = nullptr;
  Button* redeem_ = nullptr;
  Button* history_ = nullptr;
};
