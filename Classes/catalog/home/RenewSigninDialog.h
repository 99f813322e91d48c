#pragma once

#include "protocol/WebProtocol4.h"
#include "ui/dialog/Dialog.h"

/// The user has missed days of signing in: they may pay to make up for them, or begin anew.
class RenewSigninDialog : public Dialog {
 public:
  using Wallet = ptc::my_wallet::response::my_wallet_info;

  static RenewSigninDialog* create(const Wallet& wallet, std::function<void()> onSignin,
                                   std::function<void()> onRenew) {
    return make<RenewSigninDialog>(wallet, std::move(onSignin), std::move(onRenew));
  }
  RenewSigninDialog(Wallet wallet, std::function<void()> onSignin, std::function<void()> onRenew)
      : wallet_(std::move(wallet)), onSignin_(std::move(onSignin)), onRenew_(std::move(onRenew)) {}
  bool init() override;

 private:
  const Wallet wallet_;
  const std::function<void()> onSignin_, onRenew_;
};
