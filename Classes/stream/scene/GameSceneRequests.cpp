// What menus, dialogs and other subsystems ask of the game scene.

#include "Android/Apps.h"
#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/Global.h"
#include "core/entries/Catalog.h"
#include "core/entries/Input.h"
#include "core/entries/Launch.h"
#include "core/entries/Pay.h"
#include "core/entries/Social.h"
#include "core/user/MyUser.h"
#include "core/user/SignOut.h"
#include "core/user/UserProfile.h"
#include "ingame/dialogs/GameHackMagicDialog.h"
#include "ingame/dialogs/GameRoomChatDialog.h"
#include "ingame/overlays/GameBusinessTip.h"
#include "ingame/overlays/GameControlImage.h"
#include "ingame/overlays/GameTrialTip.h"
#include "input/keyboard/GameKeyboard.h"
#include "launch/steps/Steps.h"
#include "launch/watch/GameFindObserveGame.h"
#include "launch/watch/Watching.h"
#include "lobby/speed/RegionSpeed.h"
#include "stream/BitrateRules.h"
#include "stream/scene/GameScene.h"
#include "stream/scene/RoomVoice.h"
#include "ui/Spending.h"
#include "ui/WhileAlive.h"
#include "ui/dialog/LeaveVR.h"
#include "ui/focus/PressRules.h"

using namespace events;

template <class T, class F>
void GameScene::serve(const EventOf<T>& request, const char* analytics, F function) {
  if (analytics) on(listeners_, request, [analytics] { AnalyticsEvent(analytics); });
  on(listeners_, request, std::move(function));
}

// --- Leaving, and going elsewhere

void GameScene::serveLeaving() {
  serve(GAMESCENE_STANDARD_EXITSCENE, "GameSceneExitGame",
        [this](const AfterGame& after) { ending_->leave(false, after); });
  serve(GAMESCENE_TO_RECHARGE, "GameSceneExitGame", [this](const AfterGame& after) { ending_->leave(true, after); });
  serve(GAMESCENE_STANDARD_JUMP_TO_GAMEDETAIL, "GameSceneJumpToGameDetail", [this] {
    emit(GAMESCENE_STANDARD_EXITSCENE, [game = session_.description().gameId] { screens::openGamePage(game); });
  });
  serve(GAMESCENE_STANDARD_JUMP_TO_OBVERSE_LIST, "GameSceneJumpToObverseList",
        [] { emit(GAMESCENE_STANDARD_EXITSCENE, [] { screens::openWatchList({}, -1); }); });
  serve(GAMESCENE_STANDARD_OBVERSE_TO_PLAYER, "GameSceneObverseToPlayer", [this] { takeFreeSeat(); });
  serve(GAMESCENE_STARNARD_SWITCH_OBVERSE, nullptr, [this] { watchAnotherGame(); });
}

void GameScene::takeFreeSeat() {
  const auto take = [this] {
    if (session_.WhetherGameExpired()) return offerPlayTime(session_);
    const int seat = session_.getNullIndex();
    if (seat < 0) return PopToast(tr("game_no_pos_tips"));
    findObserveGame_.reset();  // it would lead away
    emit(GAME_STANDARD_OBVERSE_TO_PLAYER, seat);
    seatAnswered_ = serverRequest::wait(this, this, Global::HTTP_REQUEST_TIMEOUT / 1000.f);
  };
  if (!session_.WhetherGameExpired()) return take();
  // Time may have been bought on another device.
  const auto finish = serverRequest::wait(this, this);
  readGame([=] { finish(), take(); }, finish);
}

void GameScene::watchAnotherGame() {
  NorvaAnalytics(79);
  if (!findObserveGame_) findObserveGame_ = std::make_unique<GameFindObserveGame>(session_.getObserveGame());
  const auto goThere = [this](auto result, const std::string& text, const PrecedeParam& found) {
    if (result != GameFindObserveGame::FOUND) return PopToast(text);
    if (ending_->isOver() || !session_.WhetherObserveGame()) return giveBackSeat();
    session_.ClearGsInfo();
    session_.setGameInfo(found.session.getGameinfo());
    session_.setObserveGame(found.session.getObserveGame());
    session_.setObserveGameGSInfo(found.session.getObserveGameGSInfo());
    session_.setPlayerInfo({});  // those of the other game
    businessTip_->removeAllChildren();
    session_.getDescription();
    prepareRoom();
    emit(GAME_STANDARD_RESTART);
    emit(session_.WhetherRoomGame() ? GAMESCENE_STANDARD_ROOM_OPERATORPIC : GAMESCENE_STANDARD_OPERATORPIC);
  };
  findObserveGame_->FindObserveGame(fastRegions(), -1, goThere, {GamePrecedeGameInfoItem()});
}

// --- Picture and sound

void GameScene::serveStream() {
  serve(scene::GAME_STANDARD_CHANGE_BITRATE, nullptr, [this](const BitrateChange& change) { changeBitrate(change); });
  serve(GAMESCENE_STANDARD_VIDEO_QUALITY, nullptr, [this](int quality) {
    AnalyticsEvent(quality == UserProfile::QUALITY_HIGH     ? "GameChangeVideoQualityHigh"
                   : quality == UserProfile::QUALITY_MEDIUM ? "GameChangeVideoQualityMiddle"
                   : quality == UserProfile::QUALITY_LOW    ? "GameChangeVideoQualityLow"
                                                            : "GameChangeVideoQualityCustom");
    session_.description().choices().setQuality(quality);
    takeQuality(quality);
  });
  serve(GAMESCENE_STARNARD_CHANGE_BITRATE, nullptr, [this](bool hevc) {
    session_.setBitrateFormat(hevc ? DiriziDara::kStreamHevc : DiriziDara::kStreamH264);
    takeQuality(session_.description().choices().quality());
  });
  serve(GAMESCENE_STANDARD_AUTO_BITRATE, nullptr, [](bool automatic) {
    AnalyticsEvent(automatic ? "GameAutoBitrateOpen" : "GameAutoBitrateClose");
    UserProfile::setAutoDropRate(automatic);
  });
  serve(GAME_STANDARD_CHANGE_SIZE, nullptr,
        [this](int displaySize) { session_.description().choices().setDisplaySize(displaySize); });
  serve(GAME_STANDARD_MODIFY_FPS, nullptr, [this](int fps) {
    UserProfile::SetFluxerFps(session_.description().gameId, fps);
    session_.getDescription()->fps = fps;  // for the next attempt
  });
  serve(GAMESCENE_STARNARD_NET_BAD_TIPS, nullptr, [] { PopToast(tr("game_net_bad_tips")); });
  serve(GAME_SCENE_STANDARD_SAVE_SHORT_VIDEO, nullptr, [this] { saveShortVideo(); });
  serve(GAME_SCENE_MICROPHONE, nullptr, [this](bool open) {
    voice_->setMicrophone(open);
    setOwnVoice(open, UserProfile::getDefaultOpenSpeaker());
  });
  serve(GAME_SCENE_GVOICE_SPEAKER, nullptr, [this](bool open) {
    voice_->setSpeaker(open);
    setOwnVoice(UserProfile::getDefaultOpenMic(), open);
  });
}

void GameScene::takeQuality(int quality) {
  emit(scene::GAME_STANDARD_CHANGE_BITRATE,
       {.value = session_.getVideoQualityBitrate(quality, session_.description().IsFluxer)});
}

void GameScene::changeBitrate(const BitrateChange& change) {
  const auto tell = [&change](const std::string& text) {
    if (change.automatic && change.showTips) PopToast(text);
  };
  std::optional<int> bitrate = change.value;
  if (change.automatic) {
    if (!UserProfile::IsAutoDropRate()) return tell(tr("game_auto_bitrate_tips2"));
    const bool mayBeHigh = session_.description().choices().coversQuality(UserProfile::QUALITY_HIGH);
    const int best = mayBeHigh ? UserProfile::QUALITY_HIGH : UserProfile::QUALITY_MEDIUM;
    bitrate = steppedBitrate(session_.getBitrate(), change.value, lowestBitrate(session_.description()),
                             session_.getVideoQualityBitrate(best, session_.description().IsFluxer));
    if (!bitrate && change.value < 0) tell(tr("game_auto_bitrate_tips3"));
    if (!bitrate) return;
  }
  session_.setBitrate(*bitrate);
  emit(GAME_STANDARD_CHANGE_BITRATE, bitrateToSend(*bitrate));
  tell(tr("game_auto_bitrate_tips1"));
}

void GameScene::saveShortVideo() {
  if (!session_.WhetherSaveVideo()) return PopToast(tr("game_no_save_video"));
  if (MyUser::getLevel() <= 3) return PopToast(tr("game_save_video_4level_tips"));
  if (screens::refusesPress()) return;
  emit(GAME_STANDARD_SAVE_SHORT_VIDEO, session_.getSaveVideoTime().front());  // the layer knows the user's own length
}

void GameScene::setOwnVoice(bool microphone, bool speaker) {
  session_.setSelfVoice({microphone ? 100 : 0, speaker ? 100 : 0});
}

// --- Pictures, input views and dialogs

void GameScene::serveViews() {
  serve(GAMESCENE_STANDARD_OPERATORPIC, "GamePadKeyHelp", [this] { controlImage_->show(session_.getControlImage()); });
  serve(GAMESCENE_STANDARD_ROOM_OPERATORPIC, "MuiltTips", [this] { controlImage_->show(session_.getRoomImage()); });
  serve(GAMESCENE_STANDARD_TOUCHPAD_OPERATORPIC, nullptr, [this] { controlImage_->show(session_.getTouchPadImage()); });

  serve(GAMESCENE_STANDARD_SOFTJOYSTICK, nullptr, [this](bool show) {
    AnalyticsEvent(show ? "GameSceneSoftJoystickOpen" : "GameSceneSoftJoystickClose");
    UserProfile::setShowSoftGamePad(show);
    if (show) touchPad_->setVisible(false);
  });
  serve(GAME_SCENE_SWITCH_KEYBOARD_MOUSE, nullptr, [this] {
    const bool controller = session_.getVirtualJoystickVisible();
    touchPad_->setVisible(controller);
    emit(GAMESCENE_STANDARD_SOFTJOYSTICK, !controller);
  });
  serve(GAME_SCENE_STANDARD_KEYBOARD, "GameSceneSoftkeyboard", [this](bool show) { showKeyboard(show); });
  serve(GAME_SCENE_STANDARD_OPEN_VR, nullptr, [this] { askWhetherToEnterVR(this); });

  serve(GAMESCENE_STANDARD_ROOM_CHAT, "GameSceneRoomChatDialog",
        [this] { GameRoomChatDialog::create(this, &session_)->show(); });
  serve(GAMESCENE_STARNARD_OPEN_CHATMESSAGE_DIALOG, nullptr, [this] { openChat(); });
  serve(GAMESCENE_STANDARD_ROOM_INVITE_CHAT, nullptr, [this] {
    UserProfile::setNewMessageInGameLook(true);
    screens::inviteFriendsToRoom(session_.GetInviteInfo());
  });
}

void GameScene::showKeyboard(bool show) {
  constexpr int keyboardTag = 1005;
  Dialog* keyboard = static_cast<Dialog*>(getChildByTag(keyboardTag));
  if (keyboard && !show) keyboard->dismiss();
  if (keyboard || !show) return;
  keyboard = GameKeyboard::create(this, &session_);
  keyboard->setTag(keyboardTag);
  keyboard->show();
}

void GameScene::openChat() {
  UserProfile::setNewMessageInGameLook(true);
  screens::showChatInRoom(session_.GetInviteInfo());
}

// --- What costs gold

void GameScene::servePurchases() {
  // The service had nothing to say of it before the start, and may be out for long.
  if (session_.game().get_game_id() <= 0)
    tryUntilDone("record of the game", whileAlive(this, [this](const auto& tell) {
                   readGame([tell] { tell(true); }, [tell] { tell(false); });
                 }));
  whenOutdated(this, [this](std::function<void()> known) { readGame([this, known] { readExtensions(known); }); });
  serve(GAMESCENE_STANDARD_GAME_BUSINESS, "GameSceneGameBusinessDialog",
        [this] { GameHackMagicDialog::create(&session_)->show(); });
  serve(scene::GAME_STANDARD_USE_GAMEBUSINESS, nullptr, [this](int itemId) { useGameBusiness(itemId); });
  serve(GAMESCENE_STARNARD_BUYGAME_SUCCESS, "BuyGameWithInGameSuccess", [this] {
    // The record tells play time from the premium mode alone.
    readGame(nullptr, [this] {
      session_.setGameExpired(false);
      followRecord(nullptr);
    });
  });
  serve(GAMESCENE_STARNARD_BUYSERIAL_SUCCESS, nullptr, [this] {
    session_.updateGameSaveBuySuccess();
    followRecord(nullptr);
    const auto leave = [] { emit(GAMESCENE_STANDARD_EXITSCENE, {}); };
    askUser(this, tr("game_buy_extend_success_tips"),
            {{tr("common_cancel")}, {tr("game_buy_extend_success_dialog_shutdown_game"), leave, true}});
    noteUnaskedOffer();  // an answer has brought it
  });
}

void GameScene::followRecord(const std::function<void()>& known) {
  if (trialTip_) trialTip_->followRecord();
  if (known) known();
}

void GameScene::readGame(std::function<void()> known, std::function<void()> onFailure) {
  session_.updateGameInfo([this, known] { followRecord(known); }, session_.description().gameId, std::move(onFailure));
}

void GameScene::readExtensions(std::function<void()> known) {
  ptc::get_my_serial_list request;
  request.set_gameid(session_.description().gameId);
  request.set_ver(Global::getVersionCode());
  ptc::send(lifetime(), request,
            [this, known](int, const std::string&, const ptc::get_my_serial_list::response* reply) {
              if (!reply || reply->get_ret() != 0) return;
              session_.setGameSave(*reply);
              followRecord(known);
            });
}

void GameScene::useGameBusiness(int itemId) {
  const GameSceneParam::BusinessItem* item = session_.getGameBusinessByID(itemId);
  if (!item) return;
  const int price = item->get_cp_info().get_gold();
  if (MyUser::getGold() < price) return screens::BlanceLess(plainSaleOf(item->get_cp_info(), SoldAt::inGame));
  const auto use = [this, itemId] {
    if (screens::refusesPress()) return;
    const GameUser user = session_.getOwnUser();
    if (!user.Valid()) return PopToast(tr("game_business_cannot_used"));  // its seat isn't known yet
    session_.setGameBusinessLastID(itemId);
    emit(GAME_STANDARD_USE_GAMEBUSINESS, {itemId, user.seat});
  };
  if (session_.getGameBusinessNoConfim()) return use();
  askUser(this, sf(tr("game_business_confim_tips"), item->get_name(), price),
          {{tr("common_cancel")}, {tr("common_sure"), use, true}});
}
