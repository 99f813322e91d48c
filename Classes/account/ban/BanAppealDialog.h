/*
 * Declares the appeal form, whose account and kind of ban are fixed when it is made.
 */
#pragma once

#include "ui/dialog/BigDialog.h"

class TextInput;

/// Asks the service to lift a ban. Needs no login.
class BanAppealDialog : public BigDialog {
 public:
  // submit() sends these numbers to the service, so they can't be changed on this side alone.
  enum Type { CHAT = 1, LOBBY = 2, ENTRANCE = 3 };

  static BanAppealDialog* create(const std::string& accountId, Type type) {
    return make<BanAppealDialog>(accountId, type);
  }
  BanAppealDialog(std::string accountId, Type type) : accountId_(std::move(accountId)), type_(type) {}
  bool init() override;

 private:
  void submit();

  const std::string accountId_;
  const Type type_;
  TextInput* reason_ = nullptr;
  TextInput* contact_ = nullptr;
};
