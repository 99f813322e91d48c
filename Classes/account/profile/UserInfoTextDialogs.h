#pragma once

// These announce what was typed, and close when the page says that the service has taken it.

#include "account/widgets/AccountDialog.h"

class UserInfoChangeNicknameDialog : public AccountDialog {
 public:
  static constexpr int longest = 12;

  explicit UserInfoChangeNicknameDialog(Node* parent);
  bool init() override;
};

class UserInfoChangeMottoDialog : public AccountDialog {
 public:
  static constexpr int longest = 50;

  explicit UserInfoChangeMottoDialog(Node* parent);
  bool init() override;
};
