/*
 * Lets core code open the audio dialog without including its header.
 */
#include "ingame/Register.h"

#include "core/entries/InGame.h"
#include "ingame/dialogs/GameAudioSettingDialog.h"

void registerInGame() {
  screens::showAudioSettings = [] { GameAudioSettingDialog::create()->show(); };
}
