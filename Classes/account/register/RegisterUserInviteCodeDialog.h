#pragma once

#include "ui/dialog/Dialog.h"

/// Takes the code of whoever invited the new user. Stays open, so that a code that was refused can be corrected.
class RegisterUserInviteCodeDialog : public Dialog {
 public:
  using OnCode = std::function<void(const std::string& code)>;

  RegisterUserInviteCodeDialog(Node* parent, OnCode onCode) : Dialog(parent), onCode_(std::move(onCode)) {}
  bool init() override;

 private:
  const OnCode onCode_;
};
