#include "arena/battle/GameBattleLayer.h"

#include "Android/Toast.h"
#include "arena/battle/BattleIntroDialogs.h"
#include "arena/battle/BattleResultDialogs.h"
#include "arena/battle/ExitOrRematch.h"
#include "core/entries/Pay.h"
#include "core/events/Arena.h"
#include "core/events/Stream.h"
#include "core/text/NorvaLanguage.h"
#include "stream/GameSceneParam.h"
#include "ui/Listen.h"
#include "ui/WhenShown.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/dialog/LoadingDialog.h"

using namespace DiriziDara;

namespace {
constexpr int battleResultPush = 10, fighting = 2;
const std::string exitTimer = "GAME_BATTLE_EXIT_FUNC_NAME";
}  // namespace

bool GameBattleCountDown::init() {
  if (!Layout::init()) return false;
  setContentSize(Director::designSize);
  const auto place = pointOf(session_->getGameBattleHeadPosition().get_pos().get_countdown());
  Layout* parts = addLayout(this, {place ? place->x : 0, place ? place->y : 0});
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
  if (count >= 0 && count_ >= 0) return;
  count_ = count;
  label_->setVisible(count >= 0);
  waitingPicture_->setVisible(count <= waiting);
  if (count >= 0) label_->setString(sf("%02d", count));
}

void GameBattleCountDown::update(float) {
  if (count_ <= waiting && session_->getUserByIndex(0).Valid() && session_->getUserByIndex(1).Valid())
    setCountDown(idle);
  // At its end "00" stays until the lobby ends the count.
  else if (count_ >= 0 && count_-- > 0)
    label_->setString(sf("%02d", count_));
}

bool GameBattleLayer::init() {
  using Head = GameBattleHeadInfo;
  if (!Layer::init()) return false;
  for (const int seat : {0, 1}) heads_[seat] = add(this, Head::create(seat, session_), {0, 0, anchor::bottomLeft});
  addChild(GameBattleCountDown::create(session_));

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
      introduced_ = false;
    }
    if (battle.status == fighting) setDisplayMode(Head::Fighting);
  });
  on<I_NlsNotify::kPush>(lifetime(), [this](const NlsNotify& push) {
    if (push.subType == battleResultPush) whenShown(this, "result", [this, json = push.json] { resultArrived(json); });
  });
  on<I_GsNotify::kKicked>(lifetime(), [this](const KickedReason& reason) {
    if (reason.code == KickedReason::kRequired) whenShown(this, "kicked", [this, reason] { kicked(reason); });
  });
  return true;
}

void GameBattleLayer::setDisplayMode(GameBattleHeadInfo::DisplayMode mode) {
  for (GameBattleHeadInfo* head : heads_) head->setDisplayMode(mode);
}

void GameBattleLayer::rolesChosen() {
  setDisplayMode(GameBattleHeadInfo::RolesChosen);
  session_->updateUserInfo([this, alive = aliveFlag()](bool complete) {
    if (!*alive || !complete || heads_[0]->getDisplayMode() != GameBattleHeadInfo::RolesChosen) return;  // too late
    if (std::exchange(introduced_, true)) return;
    GameBattleRoleChooseFinishDialog::create(*session_)->ownedBy(this)->show();
  });
}

void GameBattleLayer::resultArrived(const std::string& json) {
  setDisplayMode(GameBattleHeadInfo::Finished);
  BattleOutcome outcome{.session = session_, .owner = this};
  if (!outcome.result.from_json(json)) return;
  unschedule(exitTimer);
  gGameBattleResultOpend = true;
  // The last blow is seen before the result covers it.
  LoadingDialog* pause = LoadingDialog::create();
  pause->scheduleOnce("result", 1, [pause, outcome](float) {
    GameBattleResultDialog::create(outcome)->show();
    pause->dismiss();
  });
  pause->ownedBy(this)->show();
}

void GameBattleLayer::kicked(const KickedReason& reason) {
  // With these the result is mostly on its way.
  constexpr int resultMayFollow = 301011000, withToast = 301012000, last = 301012999;
  if (gGameBattleResultOpend) return;
  if (reason.c1 < resultMayFollow || reason.c1 > last) return askExitOrRematch(this, *session_, reason.text);
  if (reason.c1 >= withToast) PopToast(reason.text);
  scheduleOnce(exitTimer, 8, [this, message = reason.text](float) { askExitOrRematch(this, *session_, message); });
}
