#pragma once

#include "account/ban/BanAppealDialog.h"

/// Tells why the user is banned, in a text that scrolls.
class BanTipDialog : public BigDialog {
 public:
  static BanTipDialog* create(const std::string& reason) { return make<BanTipDialog>(reason); }
  explicit BanTipDialog(const std::string& reason);
  bool init() override;

 private:
  void scroll(bool down);

  const std::string reason_;
  ScrollView* view_ = nullptr;
  float step_ = 0, position_ = 0;  // parts of the whole way
};

/// The notice, with the way to an appeal.
void showBanNotice(const std::string& title, const std::string& reason, const std::string& account,
                   BanAppealDialog::Type type);
