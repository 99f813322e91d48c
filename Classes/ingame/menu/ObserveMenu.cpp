#include "ingame/menu/ObserveMenu.h"

#include "core/text/Texts.h"
#include "ingame/menu/ObserveMenuRows.h"
#include "ui/focus/FocusManager.h"

static constexpr float folded = 0.001f, foldSeconds = 0.1f;

bool ObserveMenu::init() {
  if (!Layout::init()) return false;
  setContentSize(Size{110, 110});
  addPanel();
  eye_ = addPicture(this, "game_eye.png", {55, 55});
  listenToInput();
  return true;
}

void ObserveMenu::addPanel() {
  constexpr Color green{29, 171, 35, 255};
  list_ = makeMenu(nullptr, observeMenuRows(session_));
  // Not at once: the key that chose the row is still on its way here, and would open the panel again.
  list_->setOnDismissFunc([this] { scheduleOnce("close", 0, [this](float) { ComeBack(); }); });
  const auto [width, top] = list_->getContentSize();

  panel_ = addLayout(this, {55, 55, anchor::topLeft, {width, top + 177}});
  addNineSlice(panel_, "game_menu_background.png", {0, 0, anchor::bottomLeft, {width, top + 168}});
  addPicture(panel_, "game_eye_menu.png", {0, top + 168, anchor::bottomLeft, {width, 9}});
  addPicture(panel_, "gamequeue_server_icon.png", {98, top + 106});
  addPicture(panel_, "gamequeue_time.png", {98, top + 56});
  addPicture(panel_, "gamequeue_queueitem_background.png", {width / 2, top + 5, anchor::center, {width, 2}});
  add(panel_, list_, {0, 0, anchor::bottomLeft});
  Text* name = addText(panel_, "", 36, {135, top + 106, anchor::left}, green);
  Text* time = addText(panel_, "", 36, {135, top + 56, anchor::left}, green);
  const auto describeGame = [this, name, time](float) {
    name->setString(CutStringWithEnd(session_->getGameName(), 22));
    time->setString(elapsedTimeText(session_->getGameElapsedTime()));
  };
  describeGame(0);
  schedule("describe", describeGame, 5);
  panel_->setScale(folded);
  panel_->setVisible(false);
}

void ObserveMenu::listenToInput() {
  auto* keys = KeyListener::create();
  keys->onKeyPressed = [this](int key, Event&) { pressed(key); };
  keys->onKeyReleased = [this](int key, Event&) { released(key); };
  auto* pads = ControllerListener::create();
  pads->onKeyDown = [this](Controller*, int key, Event&) { pressed(key); };
  pads->onKeyUp = [this](Controller*, int key, Event&) { released(key); };
  auto* touches = TouchListener::create();
  touches->onTouchBegan = [](const Touch&, Event&) { return true; };
  touches->onTouchEnded = [this](const Touch&, Event&) { open_ ? ComeBack() : GoOut(); };
  for (EventListener* listener : std::initializer_list<EventListener*>{keys, pads, touches})
    EventDispatcher::getInstance().addListener(listener, this);
}

void ObserveMenu::released(int key) {
  if (key != heldKey_) return;
  heldKey_ = KEY_NONE;
  if (!open_)
    GoOut();
  else if (key == KEY_BACK || key == BUTTON_B)
    ComeBack();
}

void ObserveMenu::GoOut() {
  open_ = true;
  eye_->loadTexture("game_eye_clicked.png");
  panel_->setVisible(true);
  panel_->stopAllActions();
  panel_->runAction(action::sequence({action::scaleTo(foldSeconds, 1, folded), action::scaleTo(foldSeconds, 1)}));
  focusFirstRow(list_);
}

void ObserveMenu::ComeBack() {
  open_ = false;
  eye_->loadTexture("game_eye.png");
  ResetMenuItem();
  panel_->stopAllActions();
  panel_->runAction(action::sequence({action::scaleTo(foldSeconds, 1, folded), action::scaleTo(foldSeconds, folded),
                                      action::call([this] { panel_->setVisible(false); })}));
}

void ObserveMenu::ResetMenuItem() {
  for (Widget* item : list_->getItems()) {
    auto* row = static_cast<GMenuItem*>(item);
    row->setMenuItemState(GMenuItem::MENU_ITEM_NORMAL);
    row->removeSubMenu();
    FocusManager::ClearFocus(row);
  }
  if (!FocusManager::GetFocusWidget()) Widget::clearFocusHolder();
}
