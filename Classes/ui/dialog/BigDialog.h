#pragma once

#include "ui/dialog/PanelDialog.h"

/// A large box with a title and buttons for content of the opener's, which goes into its container.
class BigDialog : public PanelDialog {
 public:
  static BigDialog* create(Node* parent = nullptr) { return make<BigDialog>(parent); }
  explicit BigDialog(Node* parent = nullptr);
};
