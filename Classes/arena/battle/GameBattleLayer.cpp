/*
 * Leads through a battle as the lobby reports it: the count-down, the introduction of the players,
 * the fight and its end. Each report puts both heads into the mode for that phase. The result
 * comes either as a push or from the list of past battles, and both ways meet in showResult(). The
 * global gGameBattleResultOpend is cleared by the layer's constructor and set there; from then on
 * neither the list nor a kick opens another dialog. After a lost link, catchUp() works out what
 * may have been missed.
 */
#include "arena/battle/GameBattleLayer.h"

#include "Android/Toast.h"
#include "arena/battle/BattleIntroDialogs.h"
#include "arena/battle/BattleResultDialogs.h"
#include "arena/battle/ExitOrRematch.h"
#include "base/Clock.h"
#include "core/entries/Pay.h"
#include "core/events/Arena.h"
#include "core/events/Stream.h"
#include "core/text/NorvaLanguage.h"
#include "stream/GameSceneParam.h"
#include "stream/SessionTexts.h"
#include "ui/Listen.h"
#include "ui/WhenShown.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/dialog/LoadingDialog.h"
#include "ui/focus/PressRules.h"

using namespace DiriziDara;

namespace {
constexpr int battleResultPush = 10, fighting = 2;
const std::string exitTimer = "GAME_BATTLE_EXIT_FUNC_NAME";
const std::string catchUpTimer = "catch up";
}  // namespace

bool GameBattleCountDown::init() {
  if (!Layout::init()) return false;
  setContentSize(Director::designSize);
  const auto place = pointOf(session_->getGameBattleHeadPosition().get_pos().get_countdown());
  Layout* parts = addLayout(this, {place ? place->x : 0, place ? place->y : 0});
  // Without a place the count is hidden but still runs, as the layer's catchUp() relies on it.
  parts->setVisible(place.has_value());
  label_ = add(parts, GlyphLabel::create("0", "image/gamecountdownnumber.png", 52, 75), {0, 0, anchor::center});
  waitingPicture_ = addPicture(parts, "game_battle_wait_other.png", {0, 0});
  setCountDown(waiting);
  on<I_NlsNotify::kStartArenaCountDown>(lifetime(),
                                        [this](const NlsStartArenaCountDown& start) { setCountDown(start.seconds); });
  on<I_NlsNotify::kEndArenaCountDown>(lifetime(), [this] { setCountDown(idle); });
  scheduleUpdate(1);
  return true;
}

void GameBattleCountDown::setCountDown(int count) {
  // A count that has come down to "00" is still a running one: the next is accepted only after
  // idle or waiting has been set.
  if (count >= 0 && count_ >= 0) return;
  count_ = count;
  // Stays true after the count has ended.
  hasBegun_ |= count >= 0;
  end_ = Clock::seconds() + count;
  label_->setVisible(count >= 0);
  waitingPicture_->setVisible(count <= waiting);
  showSeconds();
}

float GameBattleCountDown::secondsLeft() const {
  return count_ < 0 ? 0 : std::max(0.f, static_cast<float>(end_ - Clock::seconds()));
}

void GameBattleCountDown::showSeconds() {
  label_->setString(sf("%02d", static_cast<int>(std::lround(secondsLeft()))));
}

void GameBattleCountDown::onEnter() {
  Layout::onEnter();
  showSeconds();
}

void GameBattleCountDown::update(float) {
  // Only the word about the missing opponent ends here; a running count is left alone.
  if (count_ <= waiting && session_->getUserByIndex(0).Valid() && session_->getUserByIndex(1).Valid())
    setCountDown(idle);
  showSeconds();
}

bool GameBattleLayer::init() {
  using Head = GameBattleHeadInfo;
  if (!Layer::init()) return false;
  for (const int seat : {0, 1}) heads_[seat] = add(this, Head::create(seat, session_), {0, 0, anchor::bottomLeft});
  countDown_ = add(this, GameBattleCountDown::create(session_), {});
  // This has to be read before the present battle is over. Otherwise that battle would be taken
  // for the previous one, and its result never be found.
  past_.remember();

  on<I_NlsNotify::kArenaRoleChooseFinish>(this, [this] { rolesChosen(); });
  on(this, events::GAME_BATTLE_ROLE_CHOOSE_FINISH_CLOSE,
     [this] { setDisplayMode(session_->getBattleRoomType() == 0 ? Head::IntroAnimated : Head::IntroPlain); });
  on<I_NlsNotify::kVSStatus>(this, [this](const NLSVSStatus& versus) {
    if (versus.status == 1 && session_->getBattleRoomType() == 1)
      GameBattleGroupDialog::create(*session_)->ownedBy(this)->show();
    if (versus.status == fighting) setDisplayMode(Head::Fighting);
  });
  // These also below another screen: nobody tells again that the battle has begun, or that it is over.
  on<I_NlsNotify::kBattleStatus>(lifetime(), [this](const NLSBattleStatus& battle) {
    if (battle.status == 0 || battle.status == 1) {
      setDisplayMode(Head::Waiting);
      // Lets the next battle in the same layer introduce its players again.
      introduced_ = false;
    }
    if (battle.status == fighting) setDisplayMode(Head::Fighting);
  });
  on<I_NlsNotify::kPush>(lifetime(), [this](const NlsNotify& push) {
    // The text is copied because the work may wait until the layer is shown. lookForResult()
    // checks for the name "result".
    if (push.subType == battleResultPush && !session_->WhetherObserveGame())  // or it is that of the user's last one
      whenShown(this, "result", [this, json = push.json] { resultArrived(json); });
  });
  on<I_GsNotify::kKicked>(lifetime(), [this](const KickedReason& reason) {
    if (reason.code == KickedReason::kRequired && !session_->WhetherObserveGame())
      whenShown(this, "kicked", [this, reason] { kicked(reason); });
  });
  // What the lobby has told meanwhile is lost.
  on<I_NlsNotify::kLinkLost>(lifetime(), [this] { linkWasLost_ = true; });
  on<I_NlsNotify::kRunningGames>(lifetime(), [this](const NlsRunningGames& games) {
    // The flag is cleared only by an answer with code 0, so after a failed one the next still
    // catches up.
    if (games.code == 0 && std::exchange(linkWasLost_, false)) catchUp();
  });
  return true;
}

void GameBattleLayer::setDisplayMode(GameBattleHeadInfo::DisplayMode mode) {
  // Any news of the phase replaces the guess that catchUp() has scheduled.
  unschedule(catchUpTimer);
  for (GameBattleHeadInfo* head : heads_) head->setDisplayMode(mode);
}

void GameBattleLayer::rolesChosen() {
  setDisplayMode(GameBattleHeadInfo::RolesChosen);
  session_->updateUserInfo([this, alive = aliveFlag()](bool complete) {
    // The answer may come after the layer has ended, so the flag is tested before any member is
    // touched.
    if (!*alive || !complete || heads_[0]->getDisplayMode() != GameBattleHeadInfo::RolesChosen) return;  // too late
    if (std::exchange(introduced_, true)) return;
    GameBattleRoleChooseFinishDialog::create(*session_)->ownedBy(this)->show();
  });
}

/// Nobody tells again that both have chosen: if no further word comes, they have when the time for it is over.
void GameBattleLayer::catchUp() {
  constexpr float grace = 3, longestChoice = 60;
  // Without a count so far they may not even have begun to choose.
  const float left = countDown_->hasBegun() ? countDown_->secondsLeft() : longestChoice;
  unschedule(catchUpTimer);  // of an earlier outage
  if (session_->getUserByIndex(0).Valid() && session_->getUserByIndex(1).Valid())
    scheduleOnce(catchUpTimer, left + grace, [this](float) {
      if (countDown_->secondsLeft() > 0) return;  // another count has begun, whose end the lobby tells
      countDown_->setCountDown(GameBattleCountDown::idle);
      // Only ever forwards: a battle that is already Finished must not return to Fighting.
      if (heads_[0]->getDisplayMode() < GameBattleHeadInfo::Fighting) setDisplayMode(GameBattleHeadInfo::Fighting);
    });
  lookForResult();
}

void GameBattleLayer::lookForResult() {
  past_.lookForResult([this](const ptc::NLSType10& result) {
    // Tested when the answer is there, as the lobby's result may have come during the request.
    if (gGameBattleResultOpend || isScheduled("result")) return;  // the lobby's own names the video, too
    setDisplayMode(GameBattleHeadInfo::Finished);
    whenShown(this, "result", [this, result] { showResult(result); });
  });
}

void GameBattleLayer::resultArrived(const std::string& json) {
  setDisplayMode(GameBattleHeadInfo::Finished);
  if (ptc::NLSType10 result; result.from_json(json)) showResult(result);
}

void GameBattleLayer::showResult(const ptc::NLSType10& result) {
  // The result is copied, since the timer below uses it after this call has returned. The pause
  // belongs to the layer, as the outcome's owner does.
  const BattleOutcome outcome{.result = result, .session = session_, .owner = this};
  // Otherwise the question delayed by kicked() could still appear over the result.
  unschedule(exitTimer);
  // Set before the pause, so that a kick within that second is already ignored.
  gGameBattleResultOpend = true;
  // The last blow is seen before the result covers it.
  LoadingDialog* pause = LoadingDialog::create();
  pause->scheduleOnce("result", 1, [pause, outcome](float) {
    // Sent before the new dialog exists. Open questions about a rematch and results without a
    // fight id close on it, and a new result without one would close itself, too.
    emit(events::battleResultKnown);
    GameBattleResultDialog::create(outcome)->show();
    noteUnaskedOffer();
    pause->dismiss();
  });
  pause->ownedBy(this)->show();
}

void GameBattleLayer::kicked(const KickedReason& reason) {
  // With these the result is mostly on its way.
  constexpr int resultMayFollow = 301011000, withToast = 301012000, last = 301012999;
  if (gGameBattleResultOpend) return;
  const std::string message = reason.text.empty() ? KickedReasonToString(reason.code) : reason.text;
  // A c1 of 301010999 asks at once, 301011500 waits eight seconds in silence, and 301012500 shows
  // the message meanwhile. A result that comes in time cancels the question.
  if (reason.c1 < resultMayFollow || reason.c1 > last) return askHowToGoOn(message);
  if (reason.c1 >= withToast) PopToast(message);
  scheduleOnce(exitTimer, 8, [this, message](float) { askHowToGoOn(message); });
}

void GameBattleLayer::askHowToGoOn(const std::string& message) {
  askExitOrRematch(this, *session_, message);
  lookForResult();  // the lobby may have had no link to tell it
}
