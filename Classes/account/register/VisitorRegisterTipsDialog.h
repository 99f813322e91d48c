#pragma once

#include "ui/dialog/PanelDialog.h"

/// Shows a visitor what an account of their own is good for.
class VisitorRegisterTipsDialog : public PanelDialog {
 public:
  explicit VisitorRegisterTipsDialog(Node* parent = nullptr);
  bool init() override;
};

/// The dialog with its ways to log in and to register. False, and nothing is shown, for who is no visitor,
/// and while a game runs.
bool inviteVisitor();
