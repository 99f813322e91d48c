/*
 * Connects the input screens with the rest of the program. registerInput fills the function slots
 * in `screens`, through which other code reaches layouts, the phone helper and the gamepad screens
 * without their headers, and enters screens in two tables of numbered actions. It has to run
 * before a slot is used.
 */
#include "input/Register.h"

#include "core/NumberedActions.h"
#include "core/entries/Input.h"
#include "input/editor/VirtualGameControllerCustomScene.h"
#include "input/gamepad/ControllerInstructionScene.h"
#include "input/gamepad/ControllerManagementScene.h"
#include "input/gamepad/ControllerTestScene.h"
#include "input/gamepad/GameSelectOperatorModeDialog.h"
#include "input/layouts/SoftControllerManagementScene.h"
#include "input/phone/HelperController.h"
#include "input/phone/HelperScene.h"
#include "input/phone/HelperServer.h"
#include "input/virtual/StoredLayouts.h"

void registerInput() {
  screens::serviceControllerLayout = [] { return storedLayouts().getDefaultConfig()->text; };
  // Does nothing once the list has been downloaded; until then each call tries for both the list
  // and the default layout.
  screens::reloadControllerLayouts = [] {
    if (storedLayouts().isDownloaded()) return;
    storedLayouts().updateFromWeb();
    storedLayouts().updateDefaultConfig();
  };
  // The lambda puts off getInstance() until the helper is started; registering alone doesn't ask
  // for the server.
  screens::startPhoneHelper = [] { HelperServer::getInstance()->Start(); };
  screens::stopPhoneHelper = HelperServer::Destroy;
  screens::refusesPress = HelperController::refusesPress;

  screens::openPhoneHelper = openScreen<HelperScene>;
  screens::openGamepadTest = openScreen<ControllerTestScene>;
  screens::askOperatingMode = [](Node* owner, std::function<void(int)> chosen) {
    // Holds its own copy of `chosen`, as the answer comes after this call has returned. The dialog
    // is dismissed first, so `chosen` starts with the question closed.
    const auto answer = [chosen](int mode, Dialog* dialog) {
      dialog->dismiss();
      chosen(mode);
    };
    GameSelectOperatorModeDialog::create(answer)->ownedBy(owner)->show();
  };

  clientActions().addScreen<HelperScene>({12, "phone as gamepad"});
  clientActions().addScreen<SoftControllerManagementScene>({40, "on-screen controllers"});
  clientActions().addScreen<ControllerManagementScene>({43, "gamepads"});
  clientActions().addScreen<ControllerInstructionScene>({53, "gamepad help"});
  // The two tables count separately: 40 is also the on-screen controllers among the client
  // actions.
  pageActions().addScreen<VirtualGameControllerCustomScene>({40, "controller layout"});
}
