/*
 * Shows a strip with the seats of a room for a moment or until it is dismissed. AppendPlayerStatus
 * has the session renew its user data and builds the strip in the callback, since the seats are
 * read just once, while a strip is made. Each new strip replaces the one before. mode_ decides, at
 * the moment of showing, whether the strip also gets the actions that fade it out and remove it.
 */
#include "ingame/overlays/GameUserStatus.h"

#include "Android/Toast.h"
#include "core/NodeTools.h"
#include "core/events/InGame.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "ingame/InGame.h"
#include "stream/GameUserHeaderImage.h"

namespace {

constexpr float fadeSeconds = 0.35f;

// Above zero is open, zero is closed, and below zero the state isn't known.
const char* voiceIcon(int value, const char* open, const char* closed) {
  return value > 0 ? open : value == 0 ? closed : "game_voice_unknow.png";
}

void addSeat(Node* strip, GameUser user, float left) {
  // The user's own icons follow the local options, not what the session holds about them.
  if (user.accountId == MyUser::getAccountID()) {
    user.mic = UserProfile::getDefaultOpenMic();
    user.speaker = UserProfile::getDefaultOpenSpeaker();
  }
  if (!user.Valid()) {
    addPicture(strip, "image/game_player_info_null.png", {left + 62.5f, 95});
    return;
  }
  addUserHead(strip, user, {left + 62.5f, 95});
  addPicture(strip, voiceIcon(user.mic, "game_microphone_open.png", "game_microphone_close.png"),
             {left + 40, 10, anchor::bottom});
  addPicture(strip, voiceIcon(user.speaker, "game_voice_open.png", "game_voice_close.png"),
             {left + 84, 10, anchor::bottom});
}

/// The strip itself. A click asks for the room's dialog.
class GameUserStatusImpl : public Layout {
 public:
  explicit GameUserStatusImpl(const GameSceneParam* session) : session_(session) {}

  bool init() override {
    if (!Layout::init()) return false;
    const int seats = session_->getGameMaxPlayerCount();
    // Four seats give 425. The first head is centred at 62.5 and the last at 362.5, so both ends
    // have the same margin.
    setContentSize(100.f * seats + 25, 155);
    setBackgroundImage("image/game_player_info_bk.png");
    setBackgroundNineSlice(true);
    for (int seat = 0; seat < seats; ++seat) addSeat(this, session_->getUserByIndex(seat), 100.f * seat);
    setTouchEnabled(true);
    setFocusEnabled(false);
    addClickEventListener([](Widget*) { emit(events::GAME_USER_STATUS_CLICK); });
    return true;
  }

 private:
  const GameSceneParam* const session_;
};

}  // namespace

bool GameUserStatus::init() {
  if (!Layout::init()) return false;
  setContentSize(Director::designSize);
  return true;
}

void GameUserStatus::onExit() {
  // Another screen ends the fading: the strip would stay over the game for good.
  if (mode_ != staying) removeAllChildren();
  Layout::onExit();
}

void GameUserStatus::AppendPlayerStatus(const std::string& text) {
  if (session_->WhetherSingleGame() || session_->WhetherBattleGame()) return;
  // The answer may come when this node is gone, so the flag is captured by value and checked
  // before any member is touched. Whether the update succeeded makes no difference: the strip
  // shows what the session has.
  session_->updateUserInfo([this, alive = aliveFlag(), text](bool) {
    if (!*alive) return;
    if (!text.empty()) PopToast(text);
    showStrip();
  });
}

void GameUserStatus::showStrip() {
  removeAllChildren();
  // The old strip is gone by now, so a session without seats leaves the screen empty.
  if (session_->getGameMaxPlayerCount() < 1) return;
  Node* strip = add(this, make<GameUserStatusImpl>(session_), {1915, 1075, anchor::topRight});
  // Opacity reaches the children just where cascading is on. Without it on the whole tree, the
  // heads and icons would not fade with the strip.
  FindAllNodeWithNode(
      this, [](Node* node) { node->setCascadeOpacityEnabled(true); }, true);

  strip->setOpacity(0);
  // A brief strip lasts 0.35 + 2.5 + 0.35 = 3.2 seconds and then removes itself.
  strip->runAction(mode_ == staying ? action::fadeIn(fadeSeconds)
                                    : action::sequence({action::fadeIn(fadeSeconds), action::delay(2.5f),
                                                        action::fadeOut(fadeSeconds), action::removeSelf()}));
}

void GameUserStatus::dismiss() {
  // Sets the mode and tests the old one in one step. A brief strip is left alone, as it already
  // has its own end.
  if (std::exchange(mode_, briefly) != staying) return;
  for (const auto& strip : getChildren()) {
    // A fade-in that is still running would work against the fade-out.
    strip->stopAllActions();
    strip->runAction(action::sequence({action::fadeOut(fadeSeconds), action::removeSelf()}));
  }
}
