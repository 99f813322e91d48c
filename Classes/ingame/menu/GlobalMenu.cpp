#include "ingame/menu/GlobalMenu.h"

#include "core/Global.h"
#include "core/events/Input.h"
#include "core/events/Ui.h"
#include "ingame/InGame.h"
#include "ingame/menu/GameMenu.h"

static constexpr char startHeld[] = "start held";

static int eitherSide(int key) {
  return key == KEY_RIGHT_CTRL ? KEY_LEFT_CTRL : key == KEY_RIGHT_ALT ? KEY_LEFT_ALT : key;
}

bool GlobalMenu::init() {
  if (!Layout::init()) return false;
  setContentSize(Director::designSize);
  listenToKeys();
  listenToGamepads();
  on(this, events::GAMESCENE_STANDARD_GLOBAL_MENU, [this] { ShowMenu(); });
  on(this, events::VIRTUAL_GAME_CONTROLLER_CHANGE_TO_WAITING_EDIT, [this] { controllerEditing_ = true; });
  on(this, events::VIRTUAL_GAME_CONTROLLER_CHANGE_TO_NORMAL, [this] { controllerEditing_ = false; });
  // A dialog takes the releases of what is held now.
  on(this, events::DIALOG_ENTER_EVENT, [this] {
    keysDown_.clear();
    unschedule(startHeld);
  });
  return true;
}

void GlobalMenu::listenToKeys() {
  auto* keys = KeyListener::create();
  keys->onKeyPressed = [this](int key, Event& event) {
    if (event.source != Global::NORVAKEYBOARD_NAME) keysDown_.insert(eitherSide(key));
  };
  keys->onKeyReleased = [this](int key, Event& event) {
    if (event.source == Global::NORVAKEYBOARD_NAME) return;
    key = eitherSide(key);
    const bool combination = keysDown_.contains(KEY_LEFT_CTRL) && keysDown_.contains(KEY_LEFT_ALT);
    const bool opens =
        key == KEY_BACK || key == KEY_MENU || (combination && (key == KEY_LEFT_CTRL || key == KEY_LEFT_ALT));
    // Not a key whose press has closed a dialog.
    if (keysDown_.erase(key) && opens && !controllerEditing_) showToPlayer();
  };
  EventDispatcher::getInstance().addListener(keys, this);
}

void GlobalMenu::listenToGamepads() {
  auto* held = ControllerKeyButtonsWidget::create();
  held->SetKeyListener([this](const ControllerKeyButtons& buttons, bool pressed) {
    // After the game has got the key: else the menu would let go of all first, and this one would stay down.
    if (pressed && buttons.EqualKey(BUTTON_LEFT_SHOULDER, BUTTON_SELECT))
      scheduleOnce("combination", 0, [this](float) { showToPlayer(); });
  });
  addChild(held);

  auto* pads = ControllerListener::create();
  pads->onKeyDown = [this](Controller*, int key, Event&) {
    if (key == BUTTON_START) scheduleOnce(startHeld, 1.5f, [this](float) { showToPlayer(); });
  };
  pads->onKeyUp = [this](Controller*, int key, Event&) {
    if (key == BUTTON_START) unschedule(startHeld);
  };
  pads->onDisconnected = [this](Controller*, Event&) { unschedule(startHeld); };
  EventDispatcher::getInstance().addListener(pads, this);
}

void GlobalMenu::showToPlayer() {
  if (!session_->WhetherObserveGame()) ShowMenu();
}

void GlobalMenu::ShowMenu() {
  if (session_->WhetherBattleGame()) {
    askUser(gameScreen(), tr("game_battle_exit_self"),
            {{tr("common_cancel")}, {tr("common_exit"), [] { emit(events::GAMESCENE_STANDARD_EXITSCENE, {}); }}});
  } else if (!session_->getGlobalMenuVisible()) {
    emit(events::GAME_STAANDARD_CLEAR_KEY_CODE);
    GameMenu::create(this, session_)->show();
    session_->setGlobalMenuVisible(true);
  }
}
