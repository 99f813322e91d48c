/*
 * Declares only the dialog; its rows are private to the .cpp file.
 */
#pragma once

#include "ui/dialog/Dialog.h"

/// The testers' menu.
class HideMenuDialog : public Dialog {
 public:
  static HideMenuDialog* create(Node* parent = nullptr) { return make<HideMenuDialog>(parent); }
  using Dialog::Dialog;
  bool init() override;
};
