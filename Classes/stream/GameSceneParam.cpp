/*
 * Gathers what the steps before a game session learn and turns it into one StreamDescription and
 * answers about the session. getDescription() picks the source of the stream on its first call,
 * lays the speed test's advice over the basic values, and hands out the same object until
 * ClearGsInfo(). Questions about mode, payment, region or save read that description, so they need
 * it built first; ids and names prefer the joined room, then the watched game, then the handed-out
 * server. The second half answers for trials and paid items from the stored replies and keeps the
 * stack of input views.
 */
#include "stream/GameSceneParam.h"

#include <algorithm>

#include "core/Global.h"
#include "core/events/Stream.h"
#include "core/user/StreamParameters.h"
#include "core/user/UserProfile.h"
#include "lobby/RunningGames.h"
#include "lobby/speed/RegionSpeed.h"
#include "protocol/Send.h"
#include "ui/ServerRequest.h"

using namespace DiriziDara;

// Runs again for each refreshed reply. The stored game, the packet timeout and the picture size
// follow every reply, while the fluxer level and the paid-item choices are taken only until
// getDescription() has run.
void GameSceneParam::setGameInfo(const ptc::get_gameinfo::response& info) {
  gameInfo_ = info;
  completeBitrates(gameInfo_);
  // A timeout of zero or less leaves the value that description_ already holds.
  if (game().get_udp_packet_timeout() > 0) description_.udpPacketTimeout = game().get_udp_packet_timeout();
  description_.ownSize = {game().get_def_video_width(), game().get_def_video_height()};
  if (described_) return;  // a running stream keeps what it has begun with, and the user's choices since
  UserProfile::SetFluxerLevel(game().get_game_id(), game().get_in_fluxer_level());
  const auto& items = game().get_cheat_info();
  gameBusinessNoConfim_ = items.get_cheat_check() == 1;
  if (items.has_last_cheat_item_id()) gameBusinessLastId_ = items.get_last_cheat_item_id();
}

// With a gameId below 1 nothing is sent and neither function is called. A good reply for a game
// other than the described one isn't stored, yet callback still runs, so it must read the game
// afresh and not assume that it changed.
void GameSceneParam::updateGameInfo(std::function<void()> callback, int gameId, std::function<void()> onFailure) {
  if (gameId < 1) return;
  ptc::get_gameinfo request;
  request.set_gameid(std::to_string(gameId));
  ptc::send(life_.requests, {Global::WEB_M_GET_GAME_LIST, Global::WEB_A_GET_GAMEINFO}, request,
            [=, this, alive = life_.aliveFlag](int code, const std::string&, const auto* reply) {
              // Comes before the first use of a member: once the flag is false, the record behind
              // this may be gone.
              if (!*alive) return;
              const bool isGood = reply && reply->get_ret() == 0;
              if (!isGood && game().get_game_id() > 0) toastFailure(serverRequest::endOf(code, reply));
              // A watcher may have gone on to another game.
              if (isGood && (!described_ || gameId == description_.gameId)) setGameInfo(*reply);
              if (const auto& next = isGood ? callback : onFailure) next();
            });
}

// The pointer leads into this record, so it must not outlive it. described_ is set before the
// filling, and from then on setters such as setConnectGSInfo() no longer reach the stream until
// ClearGsInfo().
StreamDescription* GameSceneParam::getDescription() {
  StreamDescription& d = description_;
  if (std::exchange(described_, true)) return &d;
  d.gsId = getGSID();
  // The order matters: the advice overrides the basic values, and bitrate_ then takes the result.
  // It does so only while negative, so a bitrate that the user chose outlasts a rebuild.
  const auto fill = [&](int tcpPort, int udpPort, int regionId, int mode) {
    d.regionId = regionId;
    ProcessBasicGameDescription(d, &gameInfo_, tcpPort, udpPort, regionId, mode);
    takeAdvisedStream();
    if (bitrate_ < 0) bitrate_ = d.bitrate;
  };

  // A room alone isn't enough: without a successful join result the next branches are tried, as
  // for a room that takeHandOut() made itself from the handed-out server.
  if (getRoomID() > 0 && joinRoomResult_.code == 0 && joinRoomResult_.gsId > 0) {
    fill(joinRoomResult_.tcpPort, joinRoomResult_.udpPort, roomGame_.regionId, 4);
    d.host = joinRoomResult_.gsHost;
    d.c16 = joinRoomResult_.c3;
    d.observe = 0;
    d.gameId = joinRoomResult_.gameId;
  } else if (observeGsInfo_.gsId > 0) {
    d.observe = 1;
    fill(observeGsInfo_.tcpPort, observeGsInfo_.udpPort, observeGame_.regionId, observeGame_.gameMode);
    d.host = observeGsInfo_.gsHost;
    d.gameId = observeGame_.gameId;
  } else if (connectGsInfo_.gsId > 0 || !connectGsInfo_.gsHost.empty()) {
    // The mode goes in here first, because takeHandOut() asks d.isRoom() at its end.
    fill(connectGsInfo_.tcpPort, connectGsInfo_.udpPort, connectGsInfo_.regionId, connectGsInfo_.gameMode);
    takeHandOut();
  } else {
    // No server is known yet, so the ports are 0 and the region stays as it stands.
    fill(0, 0, d.regionId, 2);
  }
  return &d;
}

// HEVC wins when both formats are enabled. With hevc.enabled 0 and h264.enabled 1 the H.264 advice
// is taken; with both 0 the basic values stay. A display size that the user chose also keeps the
// advice out.
void GameSceneParam::takeAdvisedStream() {
  if (speedTestResult_.code != 0 || UserProfile::getDisplaySize() != UserProfile::DISPLAY_OF_GAME) return;
  const bool hevc = speedTestResult_.hevc.enabled > 0;
  const auto& advice = hevc ? speedTestResult_.hevc : speedTestResult_.h264;
  if (advice.enabled <= 0) return;
  description_.encodeFormat = hevc ? kStreamHevc : kStreamH264;
  description_.width = advice.width;
  description_.height = advice.height;
  description_.fps = advice.fps;
  description_.bitrate = advice.bitrate;
  description_.decoderHint = advice.decoderHint;
}

void GameSceneParam::takeHandOut() {
  StreamDescription& d = description_;
  const NlsConnectGSInfo& server = connectGsInfo_;
  d.host = server.gsHost;
  d.gsmId = server.c1;
  d.c16 = server.c2;
  d.gameId = server.gameId;
  d.saveId = server.saveId;
  d.c19 = server.serialId;
  d.payment = server.payment;
  d.mouseAbsolute = server.inputDevice;
  d.c24 = server.c5;
  d.c25 = server.c4;
  d.trialSerialId = server.trialSerialId;
  d.isTakenOver = isInUse(server);
  d.observe = 0;
  d.controller = game().get_controller();
  d.category = game().get_category();
  // The user's own new room has no entry from the lobby, so one is made here, with the server's
  // gsId as room id. From then on getRoomID() is positive. A room that is already set stays
  // untouched.
  if (!d.isRoom() || getRoomID() > 0) return;
  roomGame_ = roomOfThisGame(server.gsId, server.regionId);
  roomGame_.roomName = server.roomName;
  roomGame_.hasPassword = !server.roomPassword.empty();
}

// Name, password mark and play time are left to the callers, since a handed-out room and a
// formerly watched one get them from different records.
GameSceneParam::Room GameSceneParam::roomOfThisGame(int roomId, int regionId) const {
  Room room;
  room.roomId = roomId;
  room.regionId = regionId;
  room.regionName = nameOfRegion(regionId);
  room.game.gameId = game().get_game_id();
  room.game.gameName = game().get_game_name();
  room.game.titlePic = game().get_title_pic();
  room.game.level = game().get_level();
  room.game.vipLevel = game().get_vip_level();
  room.game.svipLevel = game().get_svip_level();
  room.game.maxPlayer = game().get_max_player();
  room.game.category = game().get_category();
  return room;
}

// Region and format come from description_ as it stands, so the same quality can give another
// bitrate after setBitrateFormat(). The premium flag counts only in modes below 3.
int GameSceneParam::getVideoQualityBitrate(int quality, bool premium) {
  return GetBitrate(&gameInfo_, quality, description_.regionId, description_.encodeFormat == kStreamHevc,
                    premium && getGameMode() < 3);
}

// A negative id of the handed-out server becomes 0, so callers can test for a server with > 0.
int GameSceneParam::getGSID() const {
  if (getRoomID() > 0) return getRoomID();
  return observeGame_.gsId > 0 ? observeGame_.gsId : std::max(connectGsInfo_.gsId, 0);
}

int GameSceneParam::getGameElapsedTime() const {
  if (getRoomID() > 0) return roomGame_.playSeconds;
  return observeGame_.gsId > 0 ? observeGame_.playSeconds : 0;
}

std::string GameSceneParam::getRegionName() const {
  if (getRoomID() > 0) return roomGame_.regionName;
  if (observeGame_.gsId > 0) return observeGame_.c4;
  return connectGsInfo_.gsId > 0 ? nameOfRegion(connectGsInfo_.regionId) : "";
}

ptc::ChatMessageEntity GameSceneParam::GetInviteInfo() const {
  ptc::ChatMessageEntity invitation;
  if (WhetherSingleGame()) return invitation;
  invitation.set_isInvite(1);
  invitation.set_game_id(game().get_game_id());
  invitation.set_game_name(game().get_game_name());
  invitation.set_short_game_name(game().get_short_game_name());
  invitation.set_title_pic(game().get_title_pic());
  invitation.set_room_id(getGSID());
  invitation.set_region_id(description_.regionId);
  invitation.set_regionName(getRegionName());
  invitation.set_room_name(getRoomName());
  // Taken from the hand-out because takeHandOut() keeps just hasPassword in roomGame_.
  invitation.set_roompwd(connectGsInfo_.roomPassword);
  return invitation;
}

// game() is read-only, so a changed copy replaces the whole game. Pointers from
// getGameBusinessByID() must not be kept across this call.
void GameSceneParam::setGameExpired(bool expired) {
  Game changed = game();
  changed.set_expired(expired ? 1 : 0);
  gameInfo_.set_game(changed);
}

// A reply that lacks the field counts as not recordable.
bool GameSceneParam::WhetherSaveVideo() const {
  return game().has_can_record() && game().get_can_record() != 0 && !WhetherGameArcade() && !WhetherBattleGame();
}

std::vector<int> GameSceneParam::getSaveVideoTime() const {
  return game().get_record_time().empty() ? std::vector{15} : game().get_record_time();
}

std::string GameSceneParam::getADImage() const {
  if (!game().get_ad_pic().empty()) return game().get_ad_pic();
  return WhetherRoomGame() ? getRoomImage() : getControlImage();
}

bool GameSceneParam::WhetherTrialTips() const {
  return getPayment() == 0 && game().get_left_trial_time() >= 1 && game().get_expired() == 1;
}

// Holds when the hand-out names a trial serial but neither a save nor a bought serial to start
// from.
bool GameSceneParam::WhetherExtendTrailGame() const {
  return getGameMode() == 2 && getPayment() == 0 && connectGsInfo_.trialSerialId > 0 && connectGsInfo_.saveId <= 0 &&
         connectGsInfo_.serialId <= 0;
}

// Points into gameSave_, so it ends with the next setGameSave(). Null also when the stored list
// has no serial with the trial's id, which WhetherOwnExtend() then counts as owned.
const ptc::gameserial* GameSceneParam::trialSerial() const {
  if (!WhetherExtendTrailGame()) return nullptr;
  for (const ptc::gameserial& serial : gameSave_.get_serialssave())
    if (serial.get_chargepoint_id() == connectGsInfo_.trialSerialId) return &serial;
  return nullptr;
}

bool GameSceneParam::WhetherOwnExtend() const {
  return !trialSerial() || trialSerial()->get_is_buy() == 1;
}

int GameSceneParam::getExtendTrailLeftTime() const {
  return trialSerial() ? trialSerial()->get_left_trial_time() : 0;
}

ptc::gameserial GameSceneParam::getSerialWhenExtendTrailGame() const {
  return trialSerial() ? *trialSerial() : ptc::gameserial();
}

void GameSceneParam::updateGameSaveBuySuccess() {
  for (ptc::gameserial& serial : gameSave_.get_serialssave()) {
    // trialSerial() gives a const pointer; comparing addresses finds the same element in a form
    // that can be changed. Afterwards WhetherOwnExtend() is true without asking the service again.
    if (&serial != trialSerial()) continue;
    serial.set_is_buy(1);
    serial.set_is_sale(0);
  }
}

// 0 stands both for a start without a save and for a save that the stored list doesn't know.
int64_t GameSceneParam::getSaveSize() const {
  if (description_.saveId <= 0) return 0;
  for (const ptc::gameserial& serial : gameSave_.get_serialssave())
    for (const ptc::saveinfo& save : serial.get_gamesaveinfo())
      if (save.get_id() == description_.saveId) return save.get_compressed_size();
  return 0;
}

bool GameSceneParam::WhetherGameBusiness() const {
  return WhetherSingleGame() && !WhetherGameArcade() && game().get_cheat_info().get_switch() >= 1 &&
         !getGameBusinessMenus().empty();
}

const GameSceneParam::BusinessMenu* GameSceneParam::getGameBusinessMenuByID(int itemId) const {
  for (const BusinessMenu& menu : getGameBusinessMenus())
    if (std::ranges::count(menu.get_items(), itemId, &BusinessItem::get_id)) return &menu;
  return nullptr;
}

const GameSceneParam::BusinessItem* GameSceneParam::getGameBusinessByID(int itemId) const {
  const BusinessMenu* menu = getGameBusinessMenuByID(itemId);
  // The menu was found by this same id, so find() hits an item and the dereference never meets the
  // end.
  return menu ? &*std::ranges::find(menu->get_items(), itemId, &BusinessItem::get_id) : nullptr;
}

// The event goes out even if the value is unchanged. The stack follows after it, so a listener
// called during emit still finds the former topmost view.
void GameSceneParam::setVirtualJoystickVisible(bool visible) {
  virtualJoystickVisible_ = visible;
  emit(events::VirtualJoystickVisible);
  updateInputView(VIRTUAL_JOYSTICK, visible);
}

void GameSceneParam::setVirtualKeyboardVisible(bool visible) {
  virtualKeyboardVisible_ = visible;
  emit(events::VirtualKeyboardVisible);
  updateInputView(VIRTUAL_KEYBOARD, visible);
}

void GameSceneParam::setGlobalMenuVisible(bool visible) {
  globalMenuVisible_ = visible;
  emit(events::GlobalMenuVisible);
  updateInputView(GLOBAL_MENU, visible);
}

// Joystick, menu and keyboard shown in turn give a stack of three. Hiding the keyboard pops it,
// then the menu that became topmost, and the joystick is on top again, with an event. Showing the
// first view or hiding the last one changes the stack without InputViewStackVisible.
void GameSceneParam::updateInputView(InputView view, bool show) {
  if (show == getInputViewVisible(view)) return;
  bool anotherViewIsConcerned = !inputViewStack_.empty();
  if (show) {
    // A view that was covered moves to the top instead of being listed twice.
    std::erase(inputViewStack_, view);
    inputViewStack_.push_back(view);
  } else {
    // The early return above has made sure that the topmost view is the one to hide.
    inputViewStack_.pop_back();
    // A menu that was left for another view doesn't come back.
    if (getInputViewVisible(GLOBAL_MENU)) inputViewStack_.pop_back();
    anotherViewIsConcerned = !inputViewStack_.empty();
  }
  if (anotherViewIsConcerned) emit(events::InputViewStackVisible);
}
