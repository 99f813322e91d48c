#pragma once

#include "ui/dialog/Dialog.h"

/// For testers: a game server to start on without the lobby. The switch counts at once, the values when confirmed.
class DirectConnectGSDialog : public Dialog {
 public:
  static DirectConnectGSDialog* create() { return make<DirectConnectGSDialog>(); }
  bool init() override;
};
