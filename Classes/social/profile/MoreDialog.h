#pragma once

#include "ui/dialog/BigDialogMessage.h"

/// What can be done about a player. The entries are keys of texts; the screen below hears what was chosen.
class MoreDialog : public BigDialogMessage {
 public:
  static MoreDialog* create(const std::vector<std::string>& entries, int account, const std::string& name) {
    return make<MoreDialog>(entries, account, name);
  }
  MoreDialog(std::vector<std::string> entries, int account, std::string name)
      : BigDialogMessage(nullptr, false), entries_(std::move(entries)), account_(account), name_(std::move(name)) {}
  bool init() override;

 private:
  const std::vector<std::string> entries_;
  const int account_;
  const std::string name_;
};
