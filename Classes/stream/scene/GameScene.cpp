#include "stream/scene/GameScene.h"

#include "Android/Device.h"
#include "Android/GameHooks.h"
#include "Android/Toast.h"
#include "arena/battle/GameBattleLayer.h"
#include "core/Analytics.h"
#include "core/Global.h"
#include "core/events/Core.h"
#include "core/events/InGame.h"
#include "core/events/Input.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "ingame/VolumeKeys.h"
#include "ingame/dialogs/GameRoomChatDialog.h"
#include "ingame/dialogs/GameRoomManageDialog.h"
#include "ingame/menu/GameTouchMenu.h"
#include "ingame/menu/GlobalMenu.h"
#include "ingame/menu/ObserveMenu.h"
#include "ingame/overlays/GameBusinessTip.h"
#include "ingame/overlays/GameControlImage.h"
#include "ingame/overlays/GameDanmu.h"
#include "ingame/overlays/GameDebugInfoTips.h"
#include "ingame/overlays/GameTrialTip.h"
#include "ingame/overlays/GameUserStatus.h"
#include "ingame/overlays/NoOperatorTips.h"
#include "input/gamepad/KeyCodeMap.h"
#include "input/keyboard/TouchPad.h"
#include "input/virtual/GameVirtualController.h"
#include "launch/watch/GameFindObserveGame.h"
#include "lobby/NLS.h"
#include "lobby/RunningGames.h"
#include "stream/scene/GameLayer.h"
#include "stream/scene/RoomVoice.h"
#include "ui/focus/HeldDevice.h"

using namespace DiriziDara;

static const char* actionSceneOf(const GameSceneParam& session) {
  return session.WhetherObserveGame()       ? "observe_game"
         : session.WhetherRoomGame()        ? "room_game"
         : session.WhetherExtendTrailGame() ? "smd_trial_game"
         : session.WhetherTrialTips()       ? "trial_game"
                                            : "normal_game";
}

/// A watcher may be waiting for a game of their own.
static void updateQueueTip(bool watching) {
  const NlsUserQueueInfo waits = NLS::getInstance()->GetLastUserQueueInfo();
  const auto* queue = firstQueue(waits);
  if (watching && queue)
    showQueueTip(*queue);
  else
    StopQueueTipService();
}

/// Something of the client's own that takes a touch there.
static bool hasControlAt(const Node* node, Point point) {
  if (!node->isVisible()) return false;
  const auto* widget = dynamic_cast<const Widget*>(node);
  return (widget && widget->isTouchEnabled() && widget->hitTest(point)) ||
         std::ranges::any_of(node->getChildren(),
                             [point](const auto& child) { return hasControlAt(child.get(), point); });
}

void GameScene::open(const GameSceneParam& session) {
  const RefPtr<GameScene> earlier(running_);
  if (earlier) earlier->endSession();
  Director::getInstance().pushScene(create(session));
  if (earlier) earlier->close();
}

GameScene::GameScene(const GameSceneParam& session) : ScreenOfKind(ScreenKind::game), session_(session) {}

GameScene::~GameScene() {
  endSession();
  removeAllChildren();  // while the record that they read is there
}

bool GameScene::init() {
  if (!NorvaScene::init()) return false;
  running_ = this;
  setBackGroudPic(false);
  decideFluxer();
  layer_ = add(this, GameLayer::create(session_.getDescription()), {});
  voice_ = add(this, RoomVoice::create(), {});
  ending_.emplace(*this, session_, *layer_, *voice_, [this] { close(); });
  addOverlays();
  addInputViews();
  addMenus();

  listenToClient();
  listenToLobby();
  listenToGameServer();
  serveLeaving();
  serveStream();
  serveViews();
  servePurchases();
  schedule(
      "refresh", [this](float) { updateCallBack(); }, 20);
  if (session_.WhetherObserveGame())
    NorvaAnalytics(31);
  else
    NorvaAnalytics(30, std::to_string(session_.description().gameId));
  return true;
}

void GameScene::decideFluxer() {
  StreamDescription& stream = *session_.getDescription();
  stream.IsFluxer =
      UserProfile::GetFluxerIsOpen(session_.game().get_game_id()) && stream.gameMode <= 2 && !stream.isWatched();
  stream.fluxerLevel = stream.IsFluxer ? session_.game().get_in_fluxer_level() : 0;
}

// --- What lies over the stream, from the bottom

void GameScene::addOverlays() {
  add(this, GameDebugInfoTips::create(&session_), {1820, 50, anchor::bottomRight});
  add(this, ControllerKeyButtonsWidget::create(), {})->SetKeyListener([this](const auto& held, bool pressed) {
    if (pressed) gamepadShortcut(held);
  });
  if (session_.WhetherBattleGame()) addChild(GameBattleLayer::create(&session_));
  businessTip_ = add(this, GameBusinessTip::create(), {35, 1045, anchor::topLeft});
  danmu_ = add(this, GameDanmu::create(), {});
  prepareRoom();
}

/// Also for a watcher who comes to a room from another game.
void GameScene::prepareRoom() {
  if (!session_.WhetherRoomGame() || std::exchange(roomPrepared_, true)) return;
  GameRoomChatDialog::fetchAhead(this, session_);
  setVolumeKeyCapture(true);
  onVolumeKeys(this, stepVolumes);
}

void GameScene::addInputViews() {
  controller_ = add(this, GameVirtualController::create(&session_), {});
  if (Node* touchMenu = GameTouchMenu::create(&session_)) add(this, touchMenu, {960, 990, anchor::center});
  touchPad_ = TouchPad::create(&session_);
  addChild(touchPad_, 0, "TouchPad");
  touchPad_->setVisible(session_.WhetherShareMode() && !UserProfile::IsShowSoftGamePad());

  layer_->input().setMouseIsFinger([this](Point point) {
    // A game that follows the cursor is played with the mouse, also beside the controls.
    const bool hasCursor = session_.description().mouseAbsolute == 1;
    return (session_.getVirtualJoystickVisible() && !hasCursor) || touchPad_->isVisible() || hasControlAt(this, point);
  });
  on(this, events::VGC_MANAGEMENT_CHANGE_USE, [this] { layer_->input().releaseScreenController(); });
  on(this, events::VirtualJoystickVisible, [this] {
    if (!session_.getVirtualJoystickVisible()) layer_->input().releaseScreenController();
  });
}

void GameScene::addMenus() {
  const bool watching = session_.WhetherObserveGame();
  if (UserProfile::isNotShowGameMenuDialog() && !watching && !session_.WhetherBattleGame()) {
    ImageView* hint = addPicture(this, "", {35, 1005, anchor::topLeft});
    menuHint_ = hint;
    showForHeldDevice(hint, {"firest_show_game_menu_tips_img_touch.png", "firest_show_game_menu_tips_img_keyboard.png",
                             "firest_show_game_menu_tips_img.png"});
    on(hint, events::gamescene_show_game_menu_action, [hint] { hint->setVisible(false); });
  }
  controlImage_ = add(this, GameControlImage::create(&session_), {960, 540, anchor::center});
  controlImage_->setOnTouchedAway([this] { controller_->touched(); });
  controlImage_->show(session_.getADImage());
  addChild(GlobalMenu::create(&session_));
  if (watching) observeMenu_ = add(this, ObserveMenu::create(&session_), {128, 970, anchor::center});
  addChild(NoOperatorTips::create());
  userStatus_ = add(this, GameUserStatus::create(&session_), {});
  if (session_.WhetherTrialTips() || session_.WhetherExtendTrailGame())
    trialTip_ = add(
        this,
        GameTrialTip::create(&session_, [this] { session_.WhetherExtendTrailGame() ? readExtensions() : readGame(); }),
        {});
}

// --- Coming and going

void GameScene::onEnter() {
  NorvaScene::onEnter();
  s_joystickMapDpadFlagRef = std::max(s_joystickMapDpadFlagRef - 1, 0);
  updateQueueTip(session_.WhetherObserveGame());
  OnGameStart();
  Global::SetActionScene(actionSceneOf(session_));
  HideAndroidNavButton(1);
}

void GameScene::onExit() {
  Global::SetActionScene("others");
  ++s_joystickMapDpadFlagRef;
  OnGameEnd();
  HideAndroidNavButton(0);
  NorvaScene::onExit();
}

void GameScene::endSession() {
  if (running_ != this) return;
  running_ = nullptr;
  listeners_.end();
  findObserveGame_.reset();
  layer_->end();
  setVolumeKeyCapture(false);
}

void GameScene::close() {
  endSession();
  Director::getInstance().removeScene(this);
}

// --- What happens elsewhere

void GameScene::listenToClient() {
  on(listeners_, events::GAME_STANDARD_START_FAILURE,
     [this](const StartFailure& failure) { ending_->startFailed(failure); });
  on(listeners_, events::GLOBAL_APPLICATION_ENTER_BACKGROUND, [this] {
    events::AfterGame tell;
    if (!ending_->isOver())
      tell = [] { PopToast(tr("game_left_in_background")), NLS::getInstance()->RequestRunningGame(); };
    emit(events::GAME_STANDARD_EXIT_GAME, true);
    emit(events::GAMESCENE_STANDARD_EXITSCENE, tell);
  });
  on(listeners_, events::MyUser_EventCuscomName, [this] {
    if (MyUser::getAccountID() > 0) session_.updateMyAccountInfo();
  });
  on(listeners_, events::CHECK_CURRENT_ROOM_AND_INVITE_ROOM, [this](ptc::ChatMessageEntity* invitation) {
    if (session_.WhetherSingleGame() || invitation->get_room_id() != session_.getRoomID() ||
        invitation->get_game_id() != session_.description().gameId)
      return emit(events::friend_invite_join_room_in_game, *invitation);
    invitation->set_room_id(-1);
    PopToast(tr("chat_message_invite_join_room_tips1"));
  });
  on(this, events::GlobalMenuVisible, [this] {
    if (!session_.getGlobalMenuVisible()) return userStatus_->dismiss();
    userStatus_->setMode(GameUserStatus::staying);
    userStatus_->AppendPlayerStatus("");
  });
  // Before the menu hears it, which then goes without its slide.
  on(
      listeners_, events::GAME_USER_STATUS_CLICK, [this] { GameRoomManageDialog::create(&session_)->show(); }, -1);
}

void GameScene::updateCallBack() {
  const StreamDescription& stream = session_.description();
  if (session_.WhetherRoomGame() && session_.getRoomID() > 0)
    NLS::getInstance()->QueryRoomInfo(session_.getRoomID());
  else if (stream.isWatched())
    NLS::getInstance()->QueryObservableGameList(stream.regionId, stream.gameId, -1);
}

void GameScene::listenToLobby() {
  on<I_NlsNotify::kRoomInfo>(this, [this](const NlsRoomInfo& info) {
    if (info.code == 0 && info.roomId == session_.getRoomID()) session_.setRoomGame(info.room);
  });
  on<I_NlsNotify::kChat>(this, [this](const NlsChat& line) {
    if (session_.WhetherRoomGame()) danmu_->AddDanmu(session_.getUserByAccountID(line.senderAccountId), line.text);
  });
  on<I_NlsNotify::kObservableGames>(this, [this](const NlsObservableGameList& list) {
    const auto game = std::ranges::find(list.games, session_.getGSID(), &GameSceneParam::ObservableGame::gsId);
    if (game != list.games.end()) session_.setObserveGame(*game);
  });
}

void GameScene::gamepadShortcut(const ControllerKeyButtons& held) {
  const auto heldWithMenuKeys = [&held](int key) { return held.EqualKey(BUTTON_LEFT_SHOULDER, BUTTON_SELECT, key); };
  if (session_.WhetherGameArcade() && held.EqualKey(BUTTON_RIGHT_SHOULDER, BUTTON_SELECT)) insertCoin(session_);
  if (session_.WhetherSaveVideo() && heldWithMenuKeys(BUTTON_X)) emit(events::GAME_SCENE_STANDARD_SAVE_SHORT_VIDEO);
  if (session_.WhetherSaveVideo() && heldWithMenuKeys(BUTTON_RIGHT_SHOULDER)) openChat();
  if (session_.WhetherGameBusiness() && heldWithMenuKeys(BUTTON_Y)) {
    if (++businessKeyCount_ < 2) return;
    if (session_.getOwnUser().Valid() && session_.getGameBusinessLastID() >= 0)
      emit(events::scene::GAME_STANDARD_USE_GAMEBUSINESS, session_.getGameBusinessLastID());
  }
  businessKeyCount_ = 0;
}
