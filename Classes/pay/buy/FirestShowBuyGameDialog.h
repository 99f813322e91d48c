#pragma once

#include "ui/dialog/Dialog.h"

/// Two pictures that explain gold and coins, one after the other.
class FirestShowBuyGameDialog : public Dialog {
 public:
  bool init() override;
};
