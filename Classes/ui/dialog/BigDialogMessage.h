#pragma once

#include "ui/dialog/PanelDialog.h"

/// The large message box. A long text scrolls, with a finger, a remote or a gamepad.
class BigDialogMessage : public PanelDialog {
 public:
  static BigDialogMessage* create(Node* parent = nullptr, bool addDefaultButton = true) {
    return make<BigDialogMessage>(parent, addDefaultButton);
  }
  explicit BigDialogMessage(Node* parent = nullptr, bool addDefaultButton = true);

  using PanelDialog::setMessage;

  void setScrollMessage(const std::string& text);

 private:
  /// While the reader has the focus. At the ends the focus moves on.
  void letKeysScroll(Button* reader, ScrollView* view);
};
