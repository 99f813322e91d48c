#include "input/Register.h"

#include "core/NumberedActions.h"
#include "core/entries/Input.h"
#include "input/editor/VirtualGameControllerCustomScene.h"
#include "input/gamepad/ControllerInstructionScene.h"
#include "input/gamepad/ControllerManagementScene.h"
#include "input/gamepad/ControllerTestScene.h"
#include "input/gamepad/GameSelectOperatorModeDialog.h"
#include "input/layouts/SoftControllerManagementScene.h"
#include "input/phone/HelperScene.h"
#include "input/phone/HelperServer.h"
#include "input/virtual/StoredLayouts.h"

void registerInput() {
  screens::serviceControllerLayout = [] { return storedLayouts().getDefaultConfig()->text; };
  screens::reloadControllerLayouts = [] {
    storedLayouts().clear();
    storedLayouts().updateFromWeb();
    storedLayouts().updateDefaultConfig();
  };
  screens::startPhoneHelper = [] { HelperServer::getInstance()->Start(); };
  screens::stopPhoneHelper = HelperServer::Destroy;

  screens::openPhoneHelper = openScreen<HelperScene>;
  screens::openGamepads = openScreen<ControllerManagementScene>;
  screens::openGamepadInstructions = openScreen<ControllerInstructionScene>;
  screens::openGamepadTest = openScreen<ControllerTestScene>;
  screens::openControllerLayouts = openScreen<SoftControllerManagementScene>;
  screens::askOperatingMode = [](Node* owner, std::function<void(int)> chosen) {
    const auto answer = [chosen](int mode, Dialog* dialog) {
      dialog->dismiss();
      chosen(mode);
    };
    GameSelectOperatorModeDialog::create(answer)->ownedBy(owner)->show();
  };

  clientActions().add(12, [](const std::string&) { screens::openPhoneHelper(); });
  clientActions().add(40, [](const std::string&) { screens::openControllerLayouts(); });
  clientActions().add(43, [](const std::string&) { screens::openGamepads(); });
  clientActions().add(53, [](const std::string&) { screens::openGamepadInstructions(); });
  pageActions().add(40, [](const std::string&) { openScreen<VirtualGameControllerCustomScene>(); });
}
