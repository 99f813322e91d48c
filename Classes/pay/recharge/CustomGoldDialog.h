#pragma once

#include "ui/dialog/Dialog.h"

/// Asks how much gold the user wants.
class CustomGoldDialog : public Dialog {
 public:
  CustomGoldDialog(Node* parent, std::string explanation) : Dialog(parent), explanation_(std::move(explanation)) {}
  bool init() override;

  /// Gets what was typed. The dialog stays unless it dismisses it.
  void RechargeBtnCallBack(std::function<void(const std::string&)> recharge) { recharge_ = std::move(recharge); }

 private:
  const std::string explanation_;
  std::function<void(const std::string&)> recharge_;
};
