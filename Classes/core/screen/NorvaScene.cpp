/*
 * Gives screens their shared life cycle: init() builds the background and the key listeners,
 * onEnter() restores the focus and shows what is pending, and onExit() reports the leaving. The
 * focus passes between two screens: the init() of a new one makes the running one remember its
 * focused widget, which that one gives back in its next onEnter(). The ways back by key and
 * gamepad meet in goBack(). The background follows the account's address, and backgroundUrl_ holds
 * the one applied last.
 */
#include "core/screen/NorvaScene.h"

#include <limits>

#include "Android/Apps.h"
#include "core/Global.h"
#include "core/NodeTools.h"
#include "core/entries/Arena.h"
#include "core/entries/Launch.h"
#include "core/entries/Social.h"
#include "core/events/Core.h"
#include "core/screen/Pending.h"
#include "core/screen/PendingDialogs.h"
#include "core/text/IdLists.h"
#include "core/update/UpdateNotice.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "ui/Build.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/PressRules.h"
#include "ui/hints/JoystickTipsWidget.h"
#include "ui/picture/AnyImageView.h"

bool NorvaScene::init() {
  if (!NorvaVirtualScene::init()) return false;
  // A screen that gives the focus to a widget of its own while it is built takes it from the one on show.
  if (auto* shown = dynamic_cast<NorvaScene*>(Director::getInstance().getRunningVirtualScene())) shown->rememberFocus();
  // Creates the standard picture first and then, through updateBackground(), loads the user's own
  // if there is one.
  setBackGroudPic(true);
  listenToKeys();
  on(this, events::norva_custom_backgroud_action, [this] { updateBackground(); });
  followUpdates(this);
  LOG(WARNING) << "Scene Create[" << typeName(*this) << "][" << this << "]";
  return true;
}

void NorvaScene::onEnter() {
  LOG(WARNING) << "Scene onEnter[" << typeName(*this) << "][" << this << "]";
  NorvaVirtualScene::onEnter();
  AnalyticsSceneStart(typeName(*this));
  emit(events::GLOBAL_SCENE_ONENTER, this);
  noteComing();
  // Null when there is neither a present focus nor a remembered widget that can take it.
  FocusManager::ChangeFocus(focusToShow());
  updateBackground();
  showPending(this);
  checkUpdate(this);
}

void NorvaScene::onExit() {
  LOG(WARNING) << "Scene onExit[" << typeName(*this) << "][" << this << "]";
  NorvaVirtualScene::onExit();
  AnalyticsSceneEnd(typeName(*this));
  emit(events::GLOBAL_SCENE_ONEXIT, this);
}

/// Also below a dialog, which may close as it opens the other screen. One that stays keeps its own.
void NorvaScene::rememberFocus() {
  for (Widget* focused : findFocusedBeside(this)) {
    // Focused widgets outside this screen are passed over. If none lies within, what was
    // remembered earlier stays.
    if (!ContainChild(this, focused)) continue;
    lastFocus_ = focused;
    // The plain pointer doesn't keep the widget alive, so its flag has to be stored along with it;
    // focusToShow() relies on the pair.
    lastFocusAlive_ = focused->aliveFlag();
  }
}

Widget* NorvaScene::focusToShow() const {
  // A focus that is already set wins over the remembered one.
  if (Widget* focused = FocusManager::GetFocusWidget()) return focused;
  // The order matters: the flag exists only once a widget was remembered, and the pointer may be
  // used only after the flag has said that the widget still lives.
  const bool stillHere = lastFocus_ && *lastFocusAlive_ && ContainChild(this, lastFocus_);
  return stillHere && lastFocus_->isFocusEnabled() && AttributeVisible(lastFocus_) ? lastFocus_ : nullptr;
}

// --- Background

void NorvaScene::setBackGroudPic(bool show) {
  if (show && !background_) showStandardBackground();
  if (background_) background_->setVisible(show);
  // Catches up with an address that changed while the background was hidden, since
  // updateBackground() skips hidden ones.
  updateBackground();
}

/// In a new view: the old one may still wait for the picture of an account that has left.
void NorvaScene::showStandardBackground() {
  if (background_) background_->removeFromParent();
  // The smallest int as its order keeps the picture behind the screen's other children, even when
  // it is created anew long after them.
  background_ = add(this, AnyImageView::create(false),
                    {0, 0, anchor::bottomLeft, Director::designSize, std::numeric_limits<int>::min()});
  background_->setOwn();
  background_->loadTexture("image/homepage_background.jpg");
}

void NorvaScene::updateBackground() {
  // Returns before backgroundUrl_ is touched, so that the change is still noticed once the
  // background shows again.
  if (!background_ || !background_->isVisible()) return;
  const std::string url = MyUser::getBackgroud();
  if (url == backgroundUrl_) return;
  // Stores the new address and learns whether the standard picture was showing until now.
  const bool wasStandard = std::exchange(backgroundUrl_, url).empty();
  if (url.empty()) return showStandardBackground();
  background_->setImageURL(url);
  // The logo is a child of the view. From standard to own it is added once; from one own picture
  // to another the view stays and keeps it; back to standard, it goes with the old view.
  if (wasStandard && backgroundLogo_)
    addPicture(background_, "norva_logo.png", {Director::designSize.width - 25, 25, anchor::bottomRight, {}, 1});
}

// --- Keys

void NorvaScene::goBack() {
  // A screen that was closed or covered shows for another frame; going back from it would close another one.
  const auto& stack = Director::getInstance().getSceneStack();
  if (stack.empty() || stack.back() != this) return;
  // Calls a copy, because going back may destroy this screen, and back_ with it, while the
  // function still runs.
  if (const auto back = back_; backEnable_ && back) back();
}

void NorvaScene::listenToKeys() {
  auto* buttons = ControllerKeyButtonsWidget::create();
  buttons->SetKeyListener([this](const ControllerKeyButtons& held, bool pressed) {
    if (!pressed && held.EqualKey(joystickBackKeys_)) goBack();
  });
  addChild(buttons);

  auto* keys = KeyListener::create();
  keys->onKeyReleased = [this](int key, Event&) {
    if (key == KEY_BACK) goBack();
  };
  EventDispatcher::getInstance().addListener(keys, this);

  auto* pads = ControllerListener::create();
  pads->onKeyUp = [this](Controller*, int key, Event&) {
    if (key == BUTTON_X) openQueue();
    if (key == BUTTON_RIGHT_SHOULDER) openChat();
  };
  EventDispatcher::getInstance().addListener(pads, this);
}

void NorvaScene::openQueue() {
  const ScreenKind kind = kindOf(this);
  // The screens for the queue, the saves and the game don't react to this shortcut.
  if (!Global::getQueueTipsVisible() || kind == ScreenKind::queue || kind == ScreenKind::saves ||
      kind == ScreenKind::game)
    return;
  // An id below 1 means that no arena game is pending, so the ordinary queue opens.
  if (Pending::_arenaGameEntity.get_game_id() < 1)
    screens::openQueue();
  else
    showArenaWait();
}

void NorvaScene::showArenaWait() {
  const std::vector<int> regions = idsIn(UserProfile::getSelectArenaServer());
  // Passes the first region and how many there are: 5, 8 and 9 give 5 and 3. An empty list shows
  // nothing, and front() would be undefined on it.
  if (!regions.empty()) screens::showArenaWait(regions.front(), static_cast<int>(regions.size()));
}

void NorvaScene::openChat() {
  const auto* hints = dynamic_cast<JoystickTipsWidget*>(FindChild(this, JoystickTipsWidget::nodeName));
  // The shortcut works only where the screen allows the chat and its hints list this button. The
  // cast gives null for a missing hints widget, which ends it here too.
  if (!PopChatMessage() || !hints || !hints->HasKey(BUTTON_RIGHT_SHOULDER)) return;
  UserProfile::setNewMessageRBLook(true);
  screens::showChat();
}
