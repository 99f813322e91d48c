#pragma once

#include "ui/dialog/BigDialogMessage.h"

/// The large box with a field to fill: its buttons stand higher, near the field.
class FormDialog : public BigDialogMessage {
 public:
  void DoLayout() override {
    BigDialogMessage::DoLayout();
    for (int i = 0; i < getButtonCount(); ++i) getButton(i)->setPositionY(129);
  }
};
