#pragma once

#include "ui/controls/CheckBoxItem.h"
#include "ui/dialog/PanelDialog.h"

/// A tip before a game starts, which the user may switch off. What the check box means is the opener's business.
class StartGameTipsDialog : public PanelDialog {
 public:
  static StartGameTipsDialog* create(Node* parent = nullptr) { return make<StartGameTipsDialog>(parent); }
  explicit StartGameTipsDialog(Node* parent = nullptr);
  bool init() override;

  using PanelDialog::setMessage;
  CheckBoxItem* checkBox = nullptr;
};
