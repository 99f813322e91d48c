#pragma once

#include "account/security/Proof.h"
#include "ui/dialog/Dialog.h"

class SafetyItem;

/// The bindings, the password and the question of a full account, each with the way to change it; and the way out.
class SafetyInfoLayout : public Layout {
 public:
  bool init() override;
  void onEnter() override;

 private:
  void addSection(const std::string& heading, const std::vector<SafetyItem*>& rows);
  void refreshUserInfo();

  /// Finds out whether the change needs a proof, and which one the user gives.
  void chooseCheckInfo(Change change);
  void openChange(Proof proof);
  void questionClicked();
  void weChatClicked();
  void unbindWechat();
  void askToLogOut();

  Change setType_ = Change::none;
  ListView* list_ = nullptr;
  SafetyItem* phone_ = nullptr;
  SafetyItem* email_ = nullptr;
  SafetyItem* weChat_ = nullptr;  // not in every edition
  SafetyItem* question_ = nullptr;
  RefPtr<Dialog> progress_;
};
