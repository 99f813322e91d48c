// What the game server's messages mean for the game scene.

#include "Android/GameHooks.h"
#include "Android/Toast.h"
#include "core/events/Core.h"
#include "core/events/Input.h"
#include "core/screen/Pending.h"
#include "ingame/InGame.h"
#include "ingame/overlays/GameBusinessTip.h"
#include "ingame/overlays/GameUserStatus.h"
#include "input/gamepad/JoystickManager.h"
#include "launch/watch/GameFindObserveGame.h"
#include "lobby/NLS.h"
#include "lobby/RunningGames.h"
#include "stream/SessionTexts.h"
#include "stream/scene/GameScene.h"
#include "stream/scene/RoomVoice.h"

using namespace DiriziDara;

namespace {

/// Before the menus, which read what the scene has made of the message.
template <auto type, class F>
void hear(Lifetime& listeners, F function) {
  on(
      listeners, Messages<decltype(type)>::event,
      [function](const GSEventData& message) mutable { when<type>(message, function); }, -1);
}

constexpr char startStep[] = "start step";

void toastUnlessEmpty(const std::string& text) {
  if (!text.empty()) PopToast(text);
}

void rumble(const InputShock& shock) {
  if (shock.slot < 0 || shock.slot >= JoystickManager::playerCount) return;
  if (Controller* pad = JoystickManager::getInstance()->getJoystick(shock.slot).controller)
    pad->shock(shock.left, shock.right);
}

void stopRumbling() {
  for (const auto& pad : Controller::getAll()) pad->shock(0, 0);
}

void leaveQueues(const NlsRunningGames& games) {
  const std::vector<int> regions = awaitedRegions(games.queueInfo);
  if (games.code == 0 && !regions.empty()) NLS::getInstance()->LeaveQueue(regions);
}

std::string itemName(const GameSceneParam& session, int itemId) {
  const auto* item = session.getGameBusinessByID(itemId);
  return item ? item->get_name() : "";
}

}  // namespace

void GameScene::listenToGameServer() {
  using Gs = I_GsNotify;
  hear<Gs::kKicked>(listeners_, [this](const KickedReason& reason) { ending_->kicked(reason); });
  hear<Gs::kConnecting>(listeners_, [this] { tellStep(tr("game_step_connecting")); });
  hear<Gs::kConnected>(listeners_, [this] { tellStep(tr("game_step_connected")); });
  hear<Gs::kOnline>(listeners_, [this] { online(); });
  hear<Gs::kOnlineStep>(listeners_, [this](const OnlineStep& step) {
    LOG(INFO) << "ONLINE   STEP..............." << step.code;
    tellStep(OnlineStepToString(step.code));
  });
  hear<Gs::kInputShock>(listeners_, [this](const InputShock& shock) {
    if (isRunning()) rumble(shock);
  });
  on(listeners_, events::GLOBAL_SCENE_ONENTER, stopRumbling);
  // The server's own word to stop wouldn't reach the pad any more.
  hear<Gs::kKicked>(listeners_, stopRumbling);
  on(listeners_, events::JOYSTICKMANAGER_EVENTCUSCOMNAME, stopRumbling);
  listeners_.atEnd(stopRumbling);
  hear<Gs::kMessageBox>(listeners_, [this](const std::string& text) {
    if (!text.empty()) tellUser(aboveAll(this), text);
  });
  hear<Gs::kToast>(listeners_, toastUnlessEmpty);
  hear<Gs::kGameToClient>(listeners_, [](const GameToClient& message) { toastUnlessEmpty(message.text); });

  hear<Gs::kPlayerInfo>(listeners_, [this](const PlayerInfo& info) { session_.setPlayerInfo(info); });
  hear<Gs::kPlayerStatusList>(
      listeners_, [this](const QueryPlayerStatusListResult& list) { session_.activeSetPlayerStatus(list); });
  hear<Gs::kSwapPos>(listeners_, [this](const SwapPos& swap) { seatsSwapped(swap); });
  hear<Gs::kOwnerKick>(listeners_, [this](const OwnerKick& kick) {
    const GameUser user = session_.getUserByAccountID(kick.accountId);
    // Of one who isn't listed any more the strip has told.
    if (kick.result != 0 || user.Valid()) PopToast(ownerKickText(kick.result, user.nickname));
    session_.setOwnerKicked(kick);
  });
  hear<Gs::kPlayerChanged>(listeners_, [this](const BroadcastPlayerChanged& change) {
    const std::string text = playerChangeText(change, session_.getUserByAccountID(change.accountId));
    session_.setBroadcastPlayerChanged(change);
    if (!text.empty() && std::exchange(lastChange_, text) != text) userStatus_->AppendPlayerStatus(text);
  });

  hear<Gs::kInsertCoinResult>(listeners_, [](const InsertCoinResult& coin) {
    PopToast(coin.result == 0 ? tr("game_menu_insert_coin_success") : tr("game_menu_insert_coin_failure"));
  });
  hear<Gs::kPlayerUsedGameBusiness>(listeners_, [this](const BroadcastPlayerDoGameBusiness& use) {
    businessTip_->AddGameBusiness(itemName(session_, use.itemId), use.itemId, use.remainingSeconds);
    placeMenuHint();
  });
  hear<Gs::kUseGameBusinessResult>(listeners_, [this](const UseGameBusinessResult& use) {
    PopToast(businessResultText(use, itemName(session_, use.itemId), businessTip_->HasGameBusiness(use.itemId)));
  });
  hear<Gs::kSaveShortVideoResult>(listeners_, [](const SaveShortVideoResult& saved) {
    if (saved.started <= 0 && saved.result == 0) Pending::_SaveShortVideoTips = true;
    PopToast(savedVideoText(saved));
  });
}

/// Only of one that takes its time: a toast would outlast it, and lie over the game.
void GameScene::tellStep(const std::string& text) {
  unschedule(startStep);
  scheduleOnce(startStep, 0.5f, [text](float) { toastUnlessEmpty(text); });
}

void GameScene::placeMenuHint() {
  const float left = businessTip_->getPosition().x, width = businessTip_->getContentSize().width;
  if (menuHint_) menuHint_->setPositionX(businessTip_->getChildren().empty() ? left : left + width);
}

void GameScene::online() {
  unschedule(startStep);
  toldSeat_ = -1;               // a new link may bring another seat
  businessTip_->removeEnded();  // the link was down when the server did
  placeMenuHint();
  ending_->online();
  joinVoiceChat();
}

void GameScene::joinVoiceChat() {
  if (session_.getRoomID() < 1 || ending_->isOver()) return;
  emit(events::GAME_PLAYER_STATUS_INFO, {true, {}});
  voice_->join(session_.getRoomID());
}

void GameScene::seatsSwapped(const SwapPos& swap) {
  constexpr int refusedWithText = 4;
  if (const auto finish = std::exchange(seatAnswered_, nullptr)) finish();
  session_.setSwapPosition(swap);
  if (swap.result != 0)
    return PopToast(swap.result == refusedWithText && !swap.text.empty()
                        ? swap.text
                        : sf(tr("game_switch_postion_game_failure"), swap.result));
  if (std::exchange(toldSeat_, swap.secondSeat) == swap.secondSeat) return;  // the server may say it twice
  if (session_.WhetherObserveGame())
    becomePlayer();
  else
    userStatus_->AppendPlayerStatus(swap.movedByOther
                                        ? sf(tr("game_be_switch_postion_game_success"), swap.secondSeat + 1)
                                        : tr("game_switch_postion_game_success"));
}

void GameScene::becomePlayer() {
  std::exchange(observeMenu_, nullptr)->removeFromParent();
  findObserveGame_.reset();
  session_.getDescription()->observe = 0;
  NLS::getInstance()->WhetherAtQueue(leaveQueues);
  StopQueueTipService();
  joinVoiceChat();
  userStatus_->AppendPlayerStatus(tr("game_join_game_success"));
}
