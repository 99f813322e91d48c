#pragma once

#include <optional>

#include "core/Screens.h"
#include "core/screen/NorvaScene.h"
#include "stream/GameSceneParam.h"
#include "stream/scene/SessionEnding.h"

class GameBusinessTip;
class GameControlImage;
class GameDanmu;
class GameFindObserveGame;
class GameTrialTip;
class GameUserStatus;
class GameVirtualController;
class RoomVoice;

/// The screen of one session: the stream, with all that lies over it. It serves the requests of core/events/Stream.h
/// and keeps the session's record up to date; while another screen covers it, the players alone.
class GameScene : public NorvaScene, public ScreenOfKind {
 public:
  /// Pushes a new one. There is one session at a time: an earlier one ends.
  static void open(const GameSceneParam& session);
  static GameSceneParam* runningSession() { return running_ ? &running_->session_ : nullptr; }

  static GameScene* create(const GameSceneParam& session) { return make<GameScene>(session); }
  explicit GameScene(const GameSceneParam& session);
  ~GameScene() override;
  bool init() override;
  void onEnter() override;
  void onExit() override;
  bool PopChatMessage() const override { return false; }

 private:
  void decideFluxer();
  void addOverlays();
  void prepareRoom();
  void addInputViews();
  void addMenus();
  void listenToClient();
  void listenToLobby();
  void gamepadShortcut(const ControllerKeyButtons& held);
  void updateCallBack();
  void endSession();
  void close();

  // GameSceneRequests.cpp
  /// Reports the analytics event, if there is one, before the function runs.
  template <class T, class F>
  void serve(const EventOf<T>& request, const char* analytics, F function);
  void serveLeaving();
  void serveStream();
  void serveViews();
  void servePurchases();
  void changeBitrate(const BitrateChange& change);
  void takeQuality(int quality);
  void showKeyboard(bool show);
  void saveShortVideo();
  void useGameBusiness(int itemId);
  /// Whether the user has time for the game, and what is for sale.
  void readGame(std::function<void()> known = nullptr, std::function<void()> onFailure = nullptr);
  /// Which extensions they have.
  void readExtensions(std::function<void()> known = nullptr);
  void followRecord(const std::function<void()>& known);
  void takeFreeSeat();
  void watchAnotherGame();
  void setOwnVoice(bool microphone, bool speaker);
  void openChat();

  // GameSceneMessages.cpp
  void listenToGameServer();
  void tellStep(const std::string& text);
  /// Beside the items in effect.
  void placeMenuHint();
  void online();
  /// The room's; watchers have none.
  void joinVoiceChat();
  void seatsSwapped(const DiriziDara::SwapPos& swap);
  void becomePlayer();

  inline static GameScene* running_ = nullptr;

  GameSceneParam session_;
  std::optional<SessionEnding> ending_;
  std::unique_ptr<GameFindObserveGame> findObserveGame_;
  std::function<void()> seatAnswered_;  // ends the wait of a watcher who takes one
  Lifetime listeners_;
  int businessKeyCount_ = 0;
  bool roomPrepared_ = false;
  std::string lastChange_;  // in the room, as it was told
  int toldSeat_ = -1;       // of the user, after a move

  GameLayer* layer_ = nullptr;
  RoomVoice* voice_ = nullptr;
  GameBusinessTip* businessTip_ = nullptr;
  Node* menuHint_ = nullptr;  // at the first games only
  GameControlImage* controlImage_ = nullptr;
  GameVirtualController* controller_ = nullptr;
  GameUserStatus* userStatus_ = nullptr;
  Node* touchPad_ = nullptr;
  GameDanmu* danmu_ = nullptr;
  // Null in sessions that have none.
  Node* observeMenu_ = nullptr;
  GameTrialTip* trialTip_ = nullptr;
};
