#pragma once

#include "account/profile/UserInfoChangeAddDialog.h"

/// Shows the address that the service has stored.
class ModifyAddressDialog : public Dialog {
 public:
  ModifyAddressDialog(Node* parent, UserInfoChangeAddDialog::Config config)
      : Dialog(parent), config_(std::move(config)) {}
  bool init() override;

 private:
  const UserInfoChangeAddDialog::Config config_;
};
