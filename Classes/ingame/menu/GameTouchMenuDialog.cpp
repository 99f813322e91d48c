/*
 * Builds a strip of tiles that fit the state of the session and turns a click on one into an event
 * for the game scene. The tiles are chosen once, in init, and the strip grows with each of them. A
 * click makes the request and then dismisses the dialog, while a key or a held gamepad calls
 * onKeys_ and dismisses it without a request.
 */
#include "ingame/menu/GameTouchMenuDialog.h"

#include "core/user/UserProfile.h"
#include "ingame/InGame.h"
#include "ui/controls/SettingBtn.h"
#include "ui/focus/FocusSearch.h"
#include "ui/focus/HeldDevice.h"

namespace {

// Neighbours overlap by 40, the difference of the two, so n tiles make a strip 40 + 190 * n wide:
// 610 for three.
constexpr float tileSize = 230, tileStep = 190;

/// An icon over a label. A click makes its request, and closes the dialog that it lies in.
class GameTouchMenuItem : public SettingBtn {
 public:
  GameTouchMenuItem(const std::string& label, const std::string& icon, std::function<void()> request) {
    addPicture(this, icon, {.x = 115, .y = 138, .z = 1});
    addText(this, label, 30, {.x = 115, .y = 60, .z = 1});
    addClickEventListener([this, request = std::move(request)](Widget*) {
      // Looked up and held before the request runs, as that may change the scene; the dismiss
      // after it still needs a living dialog.
      const RefPtr<Dialog> dialog(GetParentWithType<Dialog>(this));
      request();
      dialog->dismiss();
    });
  }
};

}  // namespace

GameTouchMenuDialog::GameTouchMenuDialog(GameSceneParam* session, std::function<void()> onKeys)
    : Dialog(gameScreen()), session_(session), onKeys_(std::move(onKeys)) {}

bool GameTouchMenuDialog::init() {
  if (!Dialog::init()) return false;
  // Starts with just the 40 of overlap, which addTile counts on when it places the first tile.
  strip_ = addLayout(nullptr, {0, 0, {}, {tileSize - tileStep, tileSize}});
  strip_->setBackgroundImage("game_touch_menu_background.png");
  strip_->setBackgroundNineSlice(true);
  // The tiles come before the strip is handed over as content, so that its width is final by then.
  addTiles();
  setContentNode(strip_);
  strip_->setAnchorPoint(anchor::top);
  strip_->setPosition(960, 905);

  // The order matters: onKeys_ hides the touch menu first, so that its dismiss listener finds the
  // mode changed and does not bring the button back. The event is stopped so that it goes no
  // further than the strip.
  const auto leave = [this](Event& event) {
    event.stop();
    onKeys_();
    dismiss();
  };
  setOnKeyListener(KeyListener::create());
  getOnKeyListener()->onKeyPressed = [leave](int, Event& event) { leave(event); };
  ControllerListener* pads = ControllerListener::create();
  pads->onKeyDown = pads->onAxis = [leave](Controller* pad, int key, Event& event) {
    if (isFromHeldPad(*pad, key)) leave(event);  // the one on the screen only lets go
  };
  setOnControllerListener(pads);
  return true;
}

void GameTouchMenuDialog::addTiles() {
  using namespace events;
  // Read once for the whole strip. The joystick tile asks for the opposite of this value, which
  // its label has promised, even if the state changes while the strip is open.
  const bool controller = session_->getVirtualJoystickVisible();
  addTile(tr("game_controller_setting"), "game_touch_menu_controller_setting.png", GAME_SCENE_CONTROLLER_SETTING);
  if (session_->WhetherRoomGame())
    addTile(tr("game_touch_menu_room_chat"), "game_touch_menu_room_chat.png", GAMESCENE_STANDARD_ROOM_CHAT);
  addTile(controller ? tr("game_touch_menu_close_virtual_joystick") : tr("game_touch_menu_open_virtual_joystick"),
          "game_touch_menu_joystick.png", [controller] { emit(GAMESCENE_STANDARD_SOFTJOYSTICK, !controller); });
  // Both tiles send the same event; GlobalMenu::ShowMenu looks at the session itself and decides
  // between question and menu.
  if (session_->WhetherBattleGame())
    addTile(tr("game_touch_menu_exit_battle"), "game_touch_menu_exit_battle.png", GAMESCENE_STANDARD_GLOBAL_MENU);
  else
    addTile(tr("game_touch_menu_global_menu"), "game_touch_menu_global_menu.png", GAMESCENE_STANDARD_GLOBAL_MENU);
  if (session_->WhetherGameBusiness() && !session_->WhetherExtendTrailGame())
    addTile(tr("game_touch_menu_business"), "game_touch_menu_business.png", GAMESCENE_STANDARD_GAME_BUSINESS);
  if (session_->WhetherSaveVideo())
    addTile(tr("game_touch_menu_video_save"), "game_touch_menu_video_save.png", GAME_SCENE_STANDARD_SAVE_SHORT_VIDEO);
  if (UserProfile::getVRMode() == UserProfile::VR_OFF)
    addTile(tr("game_touch_menu_open_vr"), "game_touch_menu_open_vr.png", GAME_SCENE_STANDARD_OPEN_VR);
  // From here on the tiles are for share mode alone, so a tile for other sessions has to be added
  // above.
  if (!session_->WhetherShareMode()) return;
  if (controller)
    addTile(tr("game_touch_menu_switch_keyboard_mouse"), "game_touch_menu_switch_keyboard_mouse.png",
            GAME_SCENE_SWITCH_KEYBOARD_MOUSE);
  else
    addTile(tr("game_touch_menu_switch_controller"), "game_touch_menu_switch_controller.png",
            GAME_SCENE_SWITCH_KEYBOARD_MOUSE);
}

void GameTouchMenuDialog::addTile(const std::string& label, const std::string& icon, const EventOf<>& request) {
  // The event is captured by copy, since the click comes long after this call has returned.
  addTile(label, icon, [request] { emit(request); });
}

void GameTouchMenuDialog::addTile(const std::string& label, const std::string& icon, std::function<void()> request) {
  const float width = strip_->getContentSize().width;
  // The first tile lands at 40 + 190 - 230 = 0 and widens the strip to 230; the second lands at
  // 190 and widens it to 420.
  const Place place{width + tileStep - tileSize, tileSize / 2, anchor::left, {tileSize, tileSize}};
  addOnGround(strip_, make<GameTouchMenuItem>(label, icon, std::move(request)), "", place);
  strip_->setContentSize(width + tileStep, tileSize);
}
