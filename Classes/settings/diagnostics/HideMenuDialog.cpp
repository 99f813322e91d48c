#include "settings/diagnostics/HideMenuDialog.h"

#include "Android/MediaDevices.h"
#include "core/Global.h"
#include "core/entries/Input.h"
#include "core/entries/Launch.h"
#include "core/entries/Lobby.h"
#include "core/events/Settings.h"
#include "core/events/Stream.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "lobby/Server.h"
#include "settings/diagnostics/TestValueDialogs.h"
#include "settings/diagnostics/WebURLDialog.h"
#include "ui/focus/FocusManager.h"

namespace {

const std::string holdTimer = "hold mode";

bool isHolding() {
  return Director::getInstance().getRunningScene()->isScheduled(holdTimer);
}

/// Keeps a game from taking its player for absent. The root outlives the menu and every screen.
void setHolding(bool hold) {
  Node* root = Director::getInstance().getRunningScene();
  if (!hold) return root->unschedule(holdTimer);
  const auto StartHoldWork = [](float) { emit(events::GAME_STANDARD_SEND_NULL_OPERATOR); };
  root->schedule(holdTimer, StartHoldWork, 30);
  StartHoldWork(0);
}

void clearSpeedResults() {
  for (ptc::Region& region : Server::getInstance()->GetRegionArray()) screens::sendTestResult(region, -1, -1);
}

template <class D>
void showDialog() {
  make<D>()->show();
}

}  // namespace

bool HideMenuItem::init() {
  if (!Tile::init()) return false;
  setContentSize(Size{1536, 100});
  addText(this, label_, 36, {20, 50, anchor::left});
  setLook([this](bool pressed) { setBackgroundColor({35, 170, 55, static_cast<uint8_t>(pressed ? 255 : 150)}); });
  return true;
}

bool HideMenuDialog::init() {
  if (!Dialog::init()) return false;
  setDismissOnControllerKey(BUTTON_B);
  list_ = add(nullptr, ListView::create(), {0, 0, {}, {1536, 864}});
  list_->setBackgroundColor({0, 0, 0, 200});
  list_->setItemsMargin(5);
  setContentNode(list_);
  on(this, events::HIDEMENU_DIALOG_EXIT, [this] { dismiss(); });

  addText(addExit(tr("hidemenu_web_url"), showDialog<WebURLDialog>), UserProfile::getWebURL(), 36,
          {1400, 50, anchor::right});
  addSwitch(tr("hidemenu_debug_mode"), UserProfile::getDebugLogPrint(), UserProfile::setDebugLogPrint);
  addSwitch(tr("hidemenu_debug_detail_mode"), UserProfile::getDebugDetailLogPrint(),
            UserProfile::setDebugDetailLogPrint);
  addSwitch(tr("hidemenu_hold_mode"), isHolding(), setHolding);
  addExit(tr("hidemenu_clear_speed_result"), clearSpeedResults);
  addExit(tr("hidemenu_controller_test"), std::ref(screens::openGamepadTest));
  addExit(tr("hidemenu_direct_connect_gs"), std::ref(screens::showDirectServerSettings));
  addExit(tr("hidemenu_test_resolution"), showDialog<SetTestResolutionDialog>);
  addExit(tr("hidemenu_test_fps"), showDialog<SetTestFPSDialog>);
  addExit(tr("hidmenu_test_speed"), showDialog<ReportTestSpeedDialog>);
  addExit(tr("hidmenu_test_bitrate"), showDialog<SetTestBitRateDialog>);
  addRow(tr("hidemenu_game_voice"),
         [audible = std::make_shared<bool>(true)] { emit(events::GAME_SCENE_GAME_AUDIO, *audible = !*audible); });
  addShockTest();
  addRow("CHANNEL: " + Global::getChannelName());
  addRow(std::string("AUTO-DECODE-TYPE: ") + DiriziDara::DecodeTypeName(GetDefaultDecodeType()));
  addRow("BUILD-TIME: " + Global::getBuildTime());
  FocusManager::ChangeFocus(list_->getItem(0));
  return true;
}

HideMenuItem* HideMenuDialog::addRow(const std::string& label, OnClick onClick) {
  auto* row = add(list_, make<HideMenuItem>(label), {});
  row->addClickEventListener(onClick);
  return row;
}

HideMenuItem* HideMenuDialog::addExit(const std::string& label, std::function<void()> action) {
  return addRow(label, [action] {
    emit(events::HIDEMENU_DIALOG_EXIT);
    action();
  });
}

void HideMenuDialog::addSwitch(const std::string& label, bool on, std::function<void(bool)> set) {
  HideMenuItem* row = addRow(label);
  ImageView* mark = addPicture(row, on ? "checked.png" : "unchecked.png", {1400, 50});
  row->addClickEventListener([mark, set, on = std::make_shared<bool>(on)](Widget*) {
    set(*on = !*on);
    mark->loadTexture(*on ? "checked.png" : "unchecked.png");
  });
}

void HideMenuDialog::addShockTest() {
  HideMenuItem* row = addRow(tr("hidmenu_test_shock"));
  const auto shock = [](int strength) {
    return [strength](Controller* pad, int key, Event&) {
      if (key == BUTTON_A && pad->getDeviceName() != Global::NORVAJOYSTICK_NAME) pad->shock(strength, strength);
    };
  };
  auto* pads = ControllerListener::create();
  pads->onKeyDown = shock(0xffff);
  pads->onKeyUp = shock(0);
  FocusManager::getInstance()->RegisteEventFilter(row, pads);
}
