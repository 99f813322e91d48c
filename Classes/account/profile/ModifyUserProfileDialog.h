#pragma once

#include "ui/dialog/Dialog.h"

/// The menu of all that the user can change about their profile. What it opens lies on its own parent, the user's page.
class ModifyUserProfileDialog : public Dialog {
 public:
  explicit ModifyUserProfileDialog(Node* page) : Dialog(page) {}
  bool init() override;

 private:
  /// In place of the menu.
  template <class Next, class... Arguments>
  void open(const Arguments&... arguments);
  void getUserTitleList();
  void getLocationInfo();
};
