/*
 * Gathers the ways to the in-game menu and leads them to ShowMenu. Keys and gamepads pass through
 * showToPlayer, which turns away those who only observe, while the menu event goes to ShowMenu
 * directly. Gamepad combinations wait on named timers, so that a later key or a cancellation can
 * still take the menu back.
 */
#include "ingame/menu/GlobalMenu.h"

#include "core/OnScreenKeys.h"
#include "core/events/Arena.h"
#include "core/events/Input.h"
#include "ingame/InGame.h"
#include "ingame/menu/GameMenu.h"

static constexpr char startHeld[] = "start held", combinationHeld[] = "combination held";

static constexpr int ctrl[] = {KEY_LEFT_CTRL, KEY_RIGHT_CTRL}, alt[] = {KEY_LEFT_ALT, KEY_RIGHT_ALT};

static bool holdsOne(const std::set<int>& held, const int (&sides)[2]) {
  return held.contains(sides[0]) || held.contains(sides[1]);
}

bool GlobalMenu::init() {
  if (!Layout::init()) return false;
  setContentSize(Director::designSize);
  listenToKeys();
  listenToGamepads();
  on(this, events::GAMESCENE_STANDARD_GLOBAL_MENU, [this] { ShowMenu(); });
  on(this, events::VIRTUAL_GAME_CONTROLLER_CHANGE_TO_WAITING_EDIT, [this] { controllerEditing_ = true; });
  on(this, events::VIRTUAL_GAME_CONTROLLER_CHANGE_TO_NORMAL, [this] { controllerEditing_ = false; });
  return true;
}

void GlobalMenu::listenToKeys() {
  auto* keys = KeyListener::create();
  keys->onKeyReleased = [this, keys](int key, Event& event) {
    if (isFromScreenKeyboard(event) || controllerEditing_) return;
    std::set<int> held = EventDispatcher::getInstance().heldKeys(*keys);
    // The key just released is put back in, as it counts as part of the combination. With Ctrl and
    // Alt down, letting go of Alt gives both and opens the menu; letting go of Ctrl afterwards
    // gives Ctrl alone and does nothing.
    held.insert(key);
    // Without this, releasing any other key while Ctrl and Alt are down would open the menu, too.
    const bool isOfCombination = std::ranges::count(ctrl, key) || std::ranges::count(alt, key);
    if (key == KEY_BACK || key == KEY_MENU || (isOfCombination && holdsOne(held, ctrl) && holdsOne(held, alt)))
      showToPlayer();
  };
  EventDispatcher::getInstance().addListener(keys, this);
}

void GlobalMenu::listenToGamepads() {
  auto* held = ControllerKeyButtonsWidget::create();
  // After the game has got the key: else the menu would let go of all first, and this one would stay down.
  held->SetKeyListener([this](const ControllerKeyButtons& buttons, bool pressed) {
    if (!pressed || !buttons.held().contains(BUTTON_LEFT_SHOULDER) || !buttons.held().contains(BUTTON_SELECT)) return;
    // A further key pressed while both are held takes back a menu that is still pending; it is
    // scheduled again only if EqualKey accepts the keys now held.
    unschedule(combinationHeld);
    if (buttons.EqualKey(BUTTON_LEFT_SHOULDER, BUTTON_SELECT))
      scheduleOnce(combinationHeld, 0, [this](float) { showToPlayer(); });
  });
  addChild(held);

  auto* pads = ControllerListener::create();
  pads->onKeyDown = [this](Controller*, int key, Event&) {
    // Start has to stay down for 1.5 seconds; a release after 1 second removes the timer and
    // nothing opens.
    if (key == BUTTON_START) scheduleOnce(startHeld, 1.5f, [this](float) { showToPlayer(); });
  };
  pads->onKeyUp = [this](Controller*, int key, Event&) {
    if (key == BUTTON_START) unschedule(startHeld);
  };
  pads->onKeyCancelled = [this](Controller*, int key, Event&) {
    // A cancelled key must not open the menu later: Start ends its own wait, and any other key
    // ends that of the combination.
    unschedule(key == BUTTON_START ? startHeld : combinationHeld);
  };
  EventDispatcher::getInstance().addListener(pads, this);
}

void GlobalMenu::showToPlayer() {
  if (!session_->WhetherObserveGame()) ShowMenu();
}

void GlobalMenu::ShowMenu() {
  if (session_->WhetherBattleGame()) {
    DialogMessage* question =
        askUser(gameScreen(), tr("game_battle_exit_self"),
                {{tr("common_cancel")}, {tr("common_exit"), [] { emit(events::GAMESCENE_STANDARD_EXITSCENE, {}); }}});
    // Bound to the question's lifetime, so the listener is gone once the question is and cannot
    // call dismiss on a dead dialog.
    on(question->lifetime(), events::battleResultKnown, [question] { question->dismiss(); });
  } else if (!session_->getGlobalMenuVisible()) {
    emit(events::GAME_STAANDARD_CLEAR_KEY_CODE);
    GameMenu::create(this, session_)->show();
    session_->setGlobalMenuVisible(true);
  }
}
