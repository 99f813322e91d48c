#pragma once

#include "ui/dialog/Dialog.h"

/// The frame of the dialogs around a battle. The user can't close them; they go when the game scene is asked to.
class BattleDialog : public Dialog {
 protected:
  Layout* addBattleFrame(const std::string& title, BackgroundType background);
};
