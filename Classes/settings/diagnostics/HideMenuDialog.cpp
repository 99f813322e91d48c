/*
 * Builds the testers' menu as a list of rows of three kinds: switches, which leave it open,
 * commands, which close it, and rows that merely show a value or act in place. A row's base class
 * draws the label and calls clicked(), which the kinds override. Rows don't know the dialog: a
 * command sends HIDEMENU_DIALOG_EXIT, and the dialog, which listens for it, dismisses itself.
 * Settings live outside the rows, mostly in UserProfile, so each new menu reads them afresh.
 */
#include "settings/diagnostics/HideMenuDialog.h"

#include "Android/MediaDevices.h"
#include "core/Global.h"
#include "core/OnScreenKeys.h"
#include "core/entries/Input.h"
#include "core/entries/Launch.h"
#include "core/entries/Lobby.h"
#include "core/events/Settings.h"
#include "core/events/Stream.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "lobby/speed/RegionSpeed.h"
#include "settings/diagnostics/TestValueDialogs.h"
#include "settings/diagnostics/WebURLDialog.h"
#include "ui/Build.h"
#include "ui/controls/Tile.h"
#include "ui/focus/FocusManager.h"

namespace {

const std::string holdTimer = "hold mode";

// The timer is itself the state: hold mode is on as long as the root has it scheduled. A menu
// opened later thus shows the switch correctly.
bool isHolding() {
  return Director::getInstance().getRunningScene()->isScheduled(holdTimer);
}

/// Keeps a game from taking its player for absent. The root outlives the menu and every screen.
void setHolding(bool hold) {
  Node* root = Director::getInstance().getRunningScene();
  if (!hold) return root->unschedule(holdTimer);
  const auto StartHoldWork = [](float) { emit(events::GAME_STANDARD_SEND_NULL_OPERATOR); };
  root->schedule(holdTimer, StartHoldWork, 30);
  // Sends the first signal at once instead of waiting for the 30-second timer.
  StartHoldWork(0);
}

// A function without parameters for each dialog type, so that a row can take it directly as its
// action.
template <class D>
void showDialog() {
  make<D>()->show();
}

// A row with a label that does nothing when clicked, unless a derived row overrides clicked(). The
// constructor is protected because only derived rows are made.
class HideMenuItem : public Tile {
 public:
  bool init() override {
    if (!Tile::init()) return false;
    setContentSize(Size{1536, 100});
    addText(this, label_, 36, {20, 50, anchor::left});
    // The same green in both states, opaque while pressed and partly transparent otherwise.
    setLook([this](bool pressed) { setBackgroundColor({35, 170, 55, static_cast<uint8_t>(pressed ? 255 : 150)}); });
    addClickEventListener([this](Widget*) { clicked(); });
    return true;
  }

 protected:
  explicit HideMenuItem(std::string label) : label_(std::move(label)) {}
  virtual void clicked() {}

 private:
  const std::string label_;
};

/// Closes the menu.
class ExitItem : public HideMenuItem {
 protected:
  ExitItem(std::string label, std::function<void()> action)
      : HideMenuItem(std::move(label)), action_(std::move(action)) {}

 private:
  void clicked() override {
    // The event goes first, so that the menu is told to close before the action opens a dialog or
    // screen. The row must still exist after it, as action_ is a member.
    emit(events::HIDEMENU_DIALOG_EXIT);
    action_();
  }

  const std::function<void()> action_;
};

// Keeps its own copy of the state, taken when the row is made. A change made elsewhere while the
// menu is open does not reach the mark.
class SwitchItem : public HideMenuItem {
 public:
  bool init() override {
    if (!HideMenuItem::init()) return false;
    mark_ = addPicture(this, markPicture(), {1400, 50});
    return true;
  }

 protected:
  SwitchItem(std::string label, bool on, std::function<void(bool)> set)
      : HideMenuItem(std::move(label)), on_(on), set_(std::move(set)) {}

 private:
  const char* markPicture() const { return on_ ? "checked.png" : "unchecked.png"; }
  void clicked() override {
    // Flips the state and passes on the new value: a switch that is on calls set_(false) and then
    // shows "unchecked.png".
    set_(on_ = !on_);
    mark_->loadTexture(markPicture());
  }

  bool on_;
  const std::function<void(bool)> set_;
  ImageView* mark_ = nullptr;
};

// --- The rows

struct HideMenuWebURLItem : ExitItem {
  HideMenuWebURLItem() : ExitItem(tr("hidemenu_web_url"), showDialog<WebURLDialog>) {}
  // Adds the present address at the right; it need not be refreshed, since a click closes the
  // menu.
  bool init() override {
    if (!ExitItem::init()) return false;
    addText(this, UserProfile::getWebURL(), 36, {1400, 50, anchor::right});
    return true;
  }
};
struct HideMenuDebugItem : SwitchItem {
  HideMenuDebugItem()
      : SwitchItem(tr("hidemenu_debug_mode"), UserProfile::getDebugLogPrint(), UserProfile::setDebugLogPrint) {}
};
struct HideMenuDebugDetailItem : SwitchItem {
  HideMenuDebugDetailItem()
      : SwitchItem(tr("hidemenu_debug_detail_mode"), UserProfile::getDebugDetailLogPrint(),
                   UserProfile::setDebugDetailLogPrint) {}
};
struct HideMenuHoldItem : SwitchItem {
  // The first state comes from the root's timer, not from a stored setting.
  HideMenuHoldItem() : SwitchItem(tr("hidemenu_hold_mode"), isHolding(), setHolding) {}
};
struct HideMenuClearSpeedItem : ExitItem {
  HideMenuClearSpeedItem() : ExitItem(tr("hidemenu_clear_speed_result"), forgetSpeeds) {}
};
struct HideMenuControllerTest : ExitItem {
  // std::ref makes the row look the hook up when it is clicked; a plain copy would keep what the
  // hook held when the menu was built. The direct connection below does the same.
  HideMenuControllerTest() : ExitItem(tr("hidemenu_controller_test"), std::ref(screens::openGamepadTest)) {}
};
struct HideMenuDirectConnectGS : ExitItem {
  HideMenuDirectConnectGS() : ExitItem(tr("hidemenu_direct_connect_gs"), std::ref(screens::showDirectServerSettings)) {}
};
struct HideMenuModifyResolution : ExitItem {
  HideMenuModifyResolution() : ExitItem(tr("hidemenu_test_resolution"), showDialog<SetTestResolutionDialog>) {}
};
struct HideMenuModifyFPS : ExitItem {
  HideMenuModifyFPS() : ExitItem(tr("hidemenu_test_fps"), showDialog<SetTestFPSDialog>) {}
};
struct HideMenuModifyTestSpeed : ExitItem {
  HideMenuModifyTestSpeed() : ExitItem(tr("hidmenu_test_speed"), showDialog<ReportTestSpeedDialog>) {}
};
struct HideMenuModifyTestBitrate : ExitItem {
  HideMenuModifyTestBitrate() : ExitItem(tr("hidmenu_test_bitrate"), showDialog<SetTestBitRateDialog>) {}
};

struct HideMenuGameVoiceItem : HideMenuItem {
  HideMenuGameVoiceItem() : HideMenuItem(tr("hidemenu_game_voice")) {}
  // Flips before sending, so the first click sends false. The flag belongs to the row and starts
  // as true in every new menu, whatever was sent before.
  void clicked() override { emit(events::GAME_SCENE_GAME_AUDIO, audible = !audible); }
  bool audible = true;
};

/// A gamepad rumbles while its A is held on this row.
struct HideMenuTestShock : HideMenuItem {
  HideMenuTestShock() : HideMenuItem(tr("hidmenu_test_shock")) {}
  bool init() override {
    // Makes a key handler for one strength. Only A counts, and the on-screen controller is passed
    // over.
    const auto shock = [](int strength) {
      return [strength](Controller* pad, int key, Event&) {
        if (key == BUTTON_A && !isFromScreenController(pad)) pad->shock(strength, strength);
      };
    };
    auto* pads = ControllerListener::create();
    pads->onKeyDown = shock(0xffff);
    // A cancelled key stops the rumble as a released one does; otherwise it would go on when the
    // release never comes.
    pads->onKeyUp = pads->onKeyCancelled = shock(0);
    FocusManager::getInstance()->RegisteEventFilter(this, pads);
    return HideMenuItem::init();
  }
};

// This row and the next two only show a value, read when the row is made.
struct HideMenuChannelItem : HideMenuItem {
  HideMenuChannelItem() : HideMenuItem("CHANNEL: " + Global::getChannelName()) {}
};
struct HideMenuDecodeTypeItem : HideMenuItem {
  HideMenuDecodeTypeItem()
      : HideMenuItem(std::string("AUTO-DECODE-TYPE: ") + DiriziDara::DecodeTypeName(GetDefaultDecodeType())) {}
};
struct HideMenuBuildTimeItem : HideMenuItem {
  HideMenuBuildTimeItem() : HideMenuItem("BUILD-TIME: " + Global::getBuildTime()) {}
};

// The fold adds the rows from left to right, so the order of the template arguments is the order
// in the menu.
template <class... Rows>
void addRows(ListView* list) {
  (list->pushBackItem(make<Rows>()), ...);
}

}  // namespace

bool HideMenuDialog::init() {
  if (!Dialog::init()) return false;
  setDismissOnControllerKey(BUTTON_B);
  // Created without a parent, because setContentNode() below takes it into the dialog.
  ListView* list = add(nullptr, ListView::create(), {0, 0, {}, {1536, 864}});
  list->setBackgroundColor(Color::black);
  list->setItemsMargin(5);
  setContentNode(list);
  on(this, events::HIDEMENU_DIALOG_EXIT, [this] { dismiss(); });
  addRows<HideMenuWebURLItem, HideMenuDebugItem, HideMenuDebugDetailItem, HideMenuHoldItem, HideMenuClearSpeedItem,
          HideMenuControllerTest, HideMenuDirectConnectGS, HideMenuModifyResolution, HideMenuModifyFPS,
          HideMenuModifyTestSpeed, HideMenuModifyTestBitrate, HideMenuGameVoiceItem, HideMenuTestShock,
          HideMenuChannelItem, HideMenuDecodeTypeItem, HideMenuBuildTimeItem>(list);
  // Needs the rows in place, as it focuses the first of them.
  FocusManager::ChangeFocus(list->getItem(0));
  return true;
}
