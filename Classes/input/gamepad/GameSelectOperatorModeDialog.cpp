/*
 * Offers gamepad and mouse as two large buttons and passes the choice, together with the dialog,
 * to the callback. The focus starts on the gamepad.
 */
#include "input/gamepad/GameSelectOperatorModeDialog.h"

#include "core/text/NorvaLanguage.h"
#include "ui/focus/FocusManager.h"

bool GameSelectOperatorModeDialog::init() {
  if (!BigDialog::init()) return false;
  setAddDefaultButton(false);
  setTitle(tr("game_select_operator_title"));
  Layout* panel = getContainer();
  const auto choose = [this](Mode mode) {
    // The mode is copied, since the parameter of choose is gone when the button is pressed.
    return [=, this] {
      const RefPtr<Dialog> kept(this);  // the callback closes it
      // chosen_ is a member, so without the reference above, closing could destroy the function
      // while it runs.
      if (chosen_) chosen_(mode, this);
    };
  };
  Button* gamepad = addButton(panel, {"image/controller_mode_normal.png", "image/controller_mode_press.png", ""}, "",
                              {179, 264, anchor::bottomLeft}, choose(CONTROLLER_MODE));
  addButton(panel, {"image/mouse_mode_normal.png", "image/mouse_mode_press.png", ""}, "",
            {631, 264, anchor::bottomLeft}, choose(MOUSE_MODE));
  addText(panel, tr("game_select_operator_tip"), 30, {panel->getContentSize().width / 2, 162, anchor::bottom});
  FocusManager::ChangeFocus(gamepad);
  return true;
}
