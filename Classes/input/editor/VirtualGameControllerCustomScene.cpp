/*
 * Hosts the controller in its editor form as a screen of its own and closes when the controller
 * reports that editing has ended, with or without saving. If the layout could not be loaded, the
 * screen shows a message and a hint for B instead, and its usual way back stays in place.
 */
#include "input/editor/VirtualGameControllerCustomScene.h"

#include "Android/Apps.h"
#include "core/Analytics.h"
#include "core/events/Input.h"
#include "core/text/NorvaLanguage.h"
#include "input/virtual/VirtualGameController.h"
#include "ui/Build.h"
#include "ui/hints/JoystickTipsWidget.h"

bool VirtualGameControllerCustomScene::init() {
  if (!NorvaScene::init()) return false;
  auto* controller = add(this, VirtualGameController::create(GameControllerDef::Entrance::editorScreen), {});
  setBackEnable(true);
  if (controller->isLoaded()) {
    setOnBackFunc(nullptr);  // the editor asks first
  } else {
    addText(this, tr("virtual_controller_damaged"), 40, {960, 540});
    addHintBar(this, {BUTTON_B});
  }
  // Leaving without saving is counted for analytics; leaving after a save is not.
  on(this, events::VIRTUAL_GAME_CONTROLLER_EXIT, [this] {
    AnalyticsEvent("VirtualJoystickCancelSave");
    Director::getInstance().removeScene(this);
  });
  on(this, events::VIRTUAL_GAME_CONTROLLER_EXIT_AFTER_SAVE, [this] { Director::getInstance().removeScene(this); });
  AnalyticsEvent("ToEditVirtualJoystickScene");
  NorvaAnalytics(41);
  return true;
}
