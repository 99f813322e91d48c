/*
 * Switches between the places and the "no gamepad" notice as pads come and go. showSlots() does
 * all of it, on entering, on a change of places and on the dialog event.
 */
#include "input/gamepad/ControllerManagementScene.h"

#include "core/events/Input.h"
#include "core/events/Ui.h"
#include "core/text/NorvaLanguage.h"
#include "input/PlainBackground.h"
#include "input/gamepad/ControllerManagementLayers.h"
#include "input/gamepad/JoystickManager.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/hints/JoystickTipsWidget.h"

bool ControllerManagementScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  addPlainBackground(this);
  addScreenTitle(this, tr("controller_management_title"), 42, colors::title, 1000);
  addHintBar(this, {BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER});
  addChild(slots_ = make<ControllerManagementLayer>());
  addChild(empty_ = make<ControllerManagementNullLayer>());
  // Both start hidden, so the first showSlots() can't return early and one of the layers gets the
  // focus.
  slots_->setVisible(false);
  empty_->setVisible(false);
  // The places change hands, and a dialog keeps releases from the screen.
  on(this, events::JOYSTICKMANAGER_EVENTCUSCOMNAME, [this] { showSlots(); });
  on(this, events::DIALOG_ENTER_EVENT, [this] { showSlots(); });
  return true;
}

void ControllerManagementScene::onEnter() {
  NorvaScene::onEnter();
  showSlots();
}

void ControllerManagementScene::showSlots() {
  // Comes before the early return, since names and held keys can change while the same layer
  // stays.
  slots_->refresh();
  const bool hasPads = JoystickManager::getInstance()->getValidCount() > 0;
  // The right layer is already up, so the focus stays where the user moved it.
  if (hasPads ? slots_->isVisible() : empty_->isVisible()) return;
  slots_->setVisible(hasPads);
  empty_->setVisible(!hasPads);
  hasPads ? slots_->takeFocus() : empty_->takeFocus();
}
