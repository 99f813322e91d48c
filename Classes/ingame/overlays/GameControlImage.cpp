/*
 * Covers the game with a picture until the user presses something, and passes the time with tips.
 * Game state events swap the logo for the prompt; from then on a key, gamepad or touch hides the
 * picture through hideOn. The tips run as a chain of actions in which AutoShowOutGameTips and
 * NextTipsShowIn start each other, sharing tipIndex_. onEnter starts this chain again after
 * another screen has ended it.
 */
#include "ingame/overlays/GameControlImage.h"

#include "core/Global.h"
#include "core/events/Core.h"
#include "ingame/InGame.h"
#include "ingame/overlays/GameTip.h"
#include "protocol/Send.h"

namespace {

constexpr Point tipPlace{30, 60};
constexpr float tipShowSeconds = 5, tipChangeSeconds = 2;

void blink(Node* node, float fade, float stay) {
  // Keeps a second call from putting another endless loop on top of the first. A round takes 1.4
  // seconds for the prompt and 2.25 for the logo.
  node->stopAllActions();
  node->runAction(
      action::repeatForever(action::sequence({action::fadeIn(fade), action::delay(stay), action::fadeOut(fade)})));
}

}  // namespace

bool GameControlImage::init() {
  if (!AnyImageView::init()) return false;
  setContentSize(Director::designSize);
  setTouchEnabled(true);
  addPrompts();
  askForTips();
  listenToInput();
  // The stream may begin below another screen.
  on(lifetime(), events::GameStateFlag, [this] { followGameState(); });
  // A watcher has nothing to press for, so the picture goes as soon as watching begins.
  on(lifetime(), events::ObserveStateFlag, [this] {
    if (Global::isWatching()) setVisible(false);
  });
  return true;
}

void GameControlImage::onEnter() {
  AnyImageView::onEnter();
  // Another screen ends all actions, and may leave these faded out.
  blink(prompt_, 0.2f, 1);
  blink(logo_, 1, 0.25f);
  // The chain may have stopped halfway, with two tips visible and half faded. This leaves just the
  // current one, at full opacity, to start from.
  for (Node* tip : tips_) {
    tip->stopAllActions();
    tip->setOpacity(255);
    tip->setVisible(tip == tips_[tipIndex_]);
  }
  if (tips_.size() >= 2) AutoShowOutGameTips();
}

void GameControlImage::show(const std::string& url) {
  setImageURL(url);
  setVisible(true);
}

void GameControlImage::addPrompts() {
  prompt_ = addText(this, tr("game_press_any_key"), 32, {1700, 65, anchor::center}, colors::yellow);
  prompt_->setVisible(false);
  logo_ = addPicture(this, "game_loading_logo.png", {1800, 65});
}

void GameControlImage::followGameState() {
  const bool playing = Global::isPlaying();
  // Here the picture goes without waiting for a press.
  if (playing && session_->WhetherBattleGame() && session_->getBattleRoomType() == 1) return setVisible(false);
  logo_->setVisible(!playing);
  prompt_->setVisible(playing);
}

void GameControlImage::askForTips() {
  ptc::game_tips request;
  request.set_gameid(session_->description().gameId);
  ptc::send(lifetime(), request, [this](int, const std::string&, const auto* reply) {
    // Without a usable answer there are simply no tips.
    if (!reply || reply->get_ret() != 0) return;
    for (const auto& entry : reply->get_tip_data()) {
      Node* tip = add(this, GameTip::create(entry.get_content()), {tipPlace.x, tipPlace.y, anchor::left});
      // Asked before the tip is put into the list, so only the first one starts out visible.
      tip->setVisible(tips_.empty());
      tips_.push_back(tip);
    }
    // A single tip stays where it is; the change needs another to follow.
    if (tips_.size() >= 2) AutoShowOutGameTips();
  });
}

void GameControlImage::AutoShowOutGameTips() {
  // Kept in a local, because NextTipsShowIn moves tipIndex_ on before this tip has left.
  Node* tip = tips_[tipIndex_];
  tip->setPosition(tipPlace);
  // After 5 seconds the next tip sets out while this one rises from 60 to 180 and fades, both
  // within 2 seconds. The next then stays for 5 seconds of its own, so tips change every 7
  // seconds.
  tip->runAction(action::sequence(
      {action::delay(tipShowSeconds), action::call([this] { NextTipsShowIn(); }),
       action::together({action::moveBy(tipChangeSeconds, {0, 120}), action::fadeOut(tipChangeSeconds)}),
       action::call([tip] { tip->setVisible(false); })}));
}

void GameControlImage::NextTipsShowIn() {
  // After the last comes the first: of three tips, index 2 leads to 0. The list must not be empty,
  // which the callers' check for two ensures.
  tipIndex_ = (tipIndex_ + 1) % tips_.size();
  Node* tip = tips_[tipIndex_];
  tip->setOpacity(0);
  tip->setPosition(tipPlace.x, 0);
  tip->setVisible(true);
  tip->runAction(action::sequence(
      {action::together({action::moveTo(tipChangeSeconds, tipPlace), action::fadeIn(tipChangeSeconds)}),
       action::call([this] { AutoShowOutGameTips(); })}));
}

void GameControlImage::listenToInput() {
  auto* keys = KeyListener::create();
  keys->onKeyPressed = [this](int, Event& event) { hideOn(event); };
  auto* pads = ControllerListener::create();
  pads->onKeyDown = [this](Controller*, int, Event& event) { hideOn(event); };
  // The finger that follows a click takes the picture away; the game is not to get the click either.
  auto* mouse = MouseListener::create();
  mouse->onMouseDown = [this](MouseEvent& event) {
    if (isVisible()) event.stop();
  };
  for (EventListener* listener : std::initializer_list<EventListener*>{keys, pads, mouse})
    EventDispatcher::getInstance().addListener(listener, this);
}

bool GameControlImage::onTouchBegan(const Touch&, Event& event) {
  hideOn(event);
  // True once hideOn has hidden the picture. A touch before the game runs leaves it visible, and
  // the callback is not made.
  if (!isVisible()) onTouchedAway_();
  return true;
}

void GameControlImage::hideOn(Event& event) {
  // Before the game runs, or once the picture is hidden, the event is not stopped and goes on to
  // the others.
  if (!isVisible() || !(Global::isPlaying() || Global::isWatching())) return;
  // The press that removes the picture is not meant for the game.
  event.stop();
  setVisible(false);
  SaveMaxTips();
}

void GameControlImage::SaveMaxTips() {
  // The exchange comes second, so hiding the picture while watching does not use up the one check.
  // While playing, it is used up even if the size turns out small.
  if (!Global::isPlaying() || std::exchange(saveSizeWarned_, true)) return;
  // Whole mebibytes, rounded down: 104857600 bytes give 100 and no warning, which starts at 101.
  const long long mebibytes = session_->getSaveSize() >> 20;
  if (mebibytes > 100)
    interruptGame(gameScreen(), sf(tr("game_save_very_large_tips"), mebibytes), {{tr("game_menu_ax_sure")}});
}
