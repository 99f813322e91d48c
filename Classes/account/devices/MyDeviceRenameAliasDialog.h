/*
 * Declares the dialog that renames one device, known by its record's number.
 */
#pragma once

#include "account/widgets/AccountDialog.h"

class MyDeviceRenameAliasDialog : public AccountDialog {
 public:
  MyDeviceRenameAliasDialog(Node* parent, int deviceId, std::string name);
  bool init() override;

 private:
  void rename(const std::string& name);

  const int deviceId_;
  const std::string name_;
};
