#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/Lifetime.h"
#include "protocol/WebProtocol2.h"
#include "protocol/WebProtocol4.h"
#include "protocol/WebProtocol6.h"
#include "stream/GameUser.h"
#include "stream/StreamDescription.h"
#include "streaming/LobbyRecords.h"

/// The record of one game session. The steps before the start fill it; the game scene takes a copy, which all its
/// layers and dialogs read. Mode and payment are known from the first getDescription() on. Main thread only.
class GameSceneParam {
 public:
  using Game = ptc::get_gameinfo::response::game;
  using BusinessMenu = Game::cheat_info::menu;
  using BusinessItem = BusinessMenu::second_item;
  using Room = DiriziDara::NlsRoomList::Room;
  using ObservableGame = DiriziDara::NlsObservableGameList::ObservableGame;
  using ObserveGsInfo = DiriziDara::NlsObserveGameResult::ObserveGsInfo;

  // --- What leads to the session

  void setConnectGSInfo(const DiriziDara::NlsConnectGSInfo& server) { connectGsInfo_ = server; }
  void setRoomGame(const Room& room) { roomGame_ = room; }
  void setJoinRoomResult(const DiriziDara::NlsJoinRoomResult& result) { joinRoomResult_ = result; }
  void setObserveGame(const ObservableGame& game) { observeGame_ = game; }
  void setObserveGameGSInfo(const ObserveGsInfo& server) { observeGsInfo_ = server; }
  void setNlsReportQXSpeedTestR(const DiriziDara::NlsReportQXSpeedTestR& advice) { speedTestResult_ = advice; }
  void setGameBattleHeadPosition(const ptc::GameBattleHeadPosition::response& heads) { battleHeadPosition_ = heads; }
  void setGameSave(const ptc::get_my_serial_list::response& saves) { gameSave_ = saves; }
  void setGameInfo(const ptc::get_gameinfo::response& info);
  /// Asks the service again, and calls back when the answer is stored. The user is told of a failure, unless nothing is
  /// known of the game yet.
  void updateGameInfo(std::function<void()> callback, int gameId, std::function<void()> onFailure = nullptr);

  const DiriziDara::NlsConnectGSInfo& getConnectGsInfo() const { return connectGsInfo_; }
  const Room& getRoomGame() const { return roomGame_; }
  const ObservableGame& getObserveGame() const { return observeGame_; }
  const ObserveGsInfo& getObserveGameGSInfo() const { return observeGsInfo_; }
  const ptc::GameBattleHeadPosition::response& getGameBattleHeadPosition() const { return battleHeadPosition_; }
  const ptc::get_gameinfo::response& getGameinfo() const { return gameInfo_; }
  const Game& game() const { return gameInfo_.get_game(); }

  // --- The stream

  /// Built once, from a joined room, else a watched game, else the game server that was handed out.
  StreamDescription* getDescription();
  /// As it stands, built or not.
  const StreamDescription& description() const { return description_; }
  /// It is built anew when it is next asked for.
  void ClearGsInfo() { description_ = {}, described_ = false; }
  int getBitrate() const { return bitrate_; }
  void setBitrate(int bitrate) { bitrate_ = bitrate; }
  void setBitrateFormat(DiriziDara::StreamEncFormat format) { description_.encodeFormat = format; }
  int getVideoQualityBitrate(int quality, bool premium);

  // --- The kind of session

  bool WhetherSingleGame() const { return description_.isSingle(); }
  bool WhetherRoomGame() const { return description_.isRoom(); }
  bool WhetherBattleGame() const { return description_.isBattle(); }
  bool WhetherObserveGame() const { return description_.isWatched(); }
  bool WhetherNeedPasswd() const { return getRoomID() > 0 && roomGame_.hasPassword; }
  int getGameMode() const { return description_.gameMode; }
  int getPayment() const { return description_.payment; }
  int getCategory() const { return description_.category; }
  int getRoomID() const { return roomGame_.roomId; }
  int getGSID() const;
  int getBattleRoomType() const { return connectGsInfo_.battleRoomType; }
  int getFightGameID() const { return connectGsInfo_.fightGameId; }
  int getGameElapsedTime() const;
  std::string getRegionName() const;
  std::string getRoomName() const;
  /// For a friend to join the room; empty in a single game.
  ptc::ChatMessageEntity GetInviteInfo() const;

  // --- The game

  bool WhetherShareMode() const { return game().get_share_mode() == 1; }
  bool WhetherGameArcade() const { return game().get_category() == 2; }
  bool WhetherGameExpired() const { return !WhetherGameArcade() && game().get_expired() > 0; }
  void setGameExpired(bool expired);
  bool WhetherGameSVIP() const { return game().get_svip_level() > 0; }
  bool WhetherGameVIP() const { return game().get_vip_level() >= 1 && !WhetherGameSVIP(); }
  bool WhetherSaveVideo() const;
  /// The lengths of a saved video, in seconds; at least one.
  std::vector<int> getSaveVideoTime() const;
  int getGameMaxPlayerCount() const { return game().get_max_player(); }
  std::string getGameName() const { return game().get_game_name(); }
  std::string getControlImage() const { return game().get_control_pic(); }
  std::string getTouchPadImage() const { return game().get_touchpad_pic(); }
  std::string getRoomImage() const { return game().get_room_pic(); }
  /// What covers the screen while the game starts.
  std::string getADImage() const;
  const std::vector<ptc::chargepoint_entity>& getChargepoints() const { return game().get_chargepoints(); }

  // --- Trials of the game and of its extensions; saves

  bool WhetherTrialTips() const;
  float getTrialLeftTime() const { return static_cast<float>(game().get_left_trial_time()); }
  bool WhetherExtendTrailGame() const;
  /// False only for an extension on trial that isn't bought.
  bool WhetherOwnExtend() const;
  int getExtendTrailLeftTime() const;
  ptc::gameserial getSerialWhenExtendTrailGame() const;
  void updateGameSaveBuySuccess();
  /// Of the save that the game starts from, in bytes.
  int64_t getSaveSize() const;

  // --- Paid items

  bool WhetherGameBusiness() const;
  const std::vector<BusinessMenu>& getGameBusinessMenus() const { return game().get_cheat_info().get_menu(); }
  int getGameBusinessMenuCount() const { return static_cast<int>(getGameBusinessMenus().size()); }
  const BusinessMenu& getGameBusinessMenuByIndex(int index) const { return getGameBusinessMenus().at(index); }
  /// Null when there is no such item. Valid until the game's information changes.
  const BusinessMenu* getGameBusinessMenuByID(int itemId) const;
  const BusinessItem* getGameBusinessByID(int itemId) const;
  bool getGameBusinessNoConfim() const { return gameBusinessNoConfim_; }
  void setGameBusinessNoConfim(bool noQuestion) { gameBusinessNoConfim_ = noQuestion; }
  int getGameBusinessLastID() const { return gameBusinessLastId_; }
  void setGameBusinessLastID(int itemId) { gameBusinessLastId_ = itemId; }

  // --- The players

  void AppendGameUser(const GameUser& user) { users_.push_back(user); }
  void RemoveGameUser(const GameUser& user);
  /// One that isn't Valid() when there is none.
  GameUser getUserByIndex(int seat) const;
  GameUser getUserByAccountID(int accountId) const;
  GameUser getOwnUser() const;
  /// Watchers have seats beyond the game's, and don't count.
  int getUserCount() const;
  /// The first free seat, or -1.
  int getNullIndex() const;

  void setPlayerInfo(const DiriziDara::PlayerInfo& info);
  void setBroadcastPlayerChanged(const DiriziDara::BroadcastPlayerChanged& change);
  /// A watched game becomes the user's room.
  void setSwapPosition(const DiriziDara::SwapPos& swap);
  void setOwnerKicked(const DiriziDara::OwnerKick& kick);
  void activeSetPlayerStatus(const DiriziDara::QueryPlayerStatusListResult& status);
  void setSelfVoice(DiriziDara::Volume volume);
  void updateMyAccountInfo();
  /// Fetches the profiles that are missing, and in a battle everybody's team. Calls back in any case while the record
  /// lives, at once when there is nothing to ask: whoever may end earlier guards the callback.
  void updateUserInfo(std::function<void(bool succeeded)> callback);

  // --- What takes the user's input on the screen. Each change is announced: see core/events/Stream.h.

  enum InputView { GLOBAL_MENU = 1, VIRTUAL_JOYSTICK, VIRTUAL_KEYBOARD };

  bool getVirtualJoystickVisible() const { return virtualJoystickVisible_; }
  void setVirtualJoystickVisible(bool visible);
  bool getVirtualKeyboardVisible() const { return virtualKeyboardVisible_; }
  void setVirtualKeyboardVisible(bool visible);
  bool getGlobalMenuVisible() const { return globalMenuVisible_; }
  void setGlobalMenuVisible(bool visible);
  /// Whether it is the topmost.
  bool getInputViewVisible(InputView view) const { return !inputViewStack_.empty() && inputViewStack_.back() == view; }

 private:
  /// A copy lives on its own. A record that is assigned shares the flag of its source, and hears no answer once either
  /// has ended.
  struct Life {
    Life() = default;
    Life(const Life&) {}
    Life& operator=(const Life& other) { return aliveFlag = other.aliveFlag, *this; }
    ~Life() { *aliveFlag = false; }

    std::shared_ptr<bool> aliveFlag = std::make_shared<bool>(true);
    engine::Lifetime requests;
  };

  void takeAdvisedStream();
  void takeHandOut();
  Room roomOfThisGame(int roomId, int regionId) const;
  const ptc::gameserial* trialSerial() const;
  void updateInputView(InputView view, bool show);
  GameUser* userIn(int seat);
  GameUser* userWith(int accountId);
  void swapSeats(int first, int second);
  void updateBattleInfo(std::function<void(bool)> callback);

  Life life_;
  StreamDescription description_;
  bool described_ = false;
  Room roomGame_;
  DiriziDara::NlsJoinRoomResult joinRoomResult_;
  ObservableGame observeGame_;
  ObserveGsInfo observeGsInfo_;
  DiriziDara::NlsConnectGSInfo connectGsInfo_;
  ptc::GameBattleHeadPosition::response battleHeadPosition_;
  DiriziDara::NlsReportQXSpeedTestR speedTestResult_;
  std::vector<GameUser> users_;  // in no order
  int bitrate_ = -1;
  ptc::get_gameinfo::response gameInfo_;
  ptc::get_my_serial_list::response gameSave_;
  bool gameBusinessNoConfim_ = false;
  int gameBusinessLastId_ = -1;
  bool virtualJoystickVisible_ = false, virtualKeyboardVisible_ = false, globalMenuVisible_ = false;
  std::vector<InputView> inputViewStack_;  // the topmost last
};
