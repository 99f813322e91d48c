#pragma once

#include "launch/steps/PrecedeList.h"
#include "streaming/Media.h"

class PreviewSession;

/// A small live picture of another player's game. It plays only while it is on stage.
class GameQueueObserve : public Layout {
 public:
  GameQueueObserve();
  ~GameQueueObserve() override;
  bool init() override;
  void onExit() override;

  void start();
  /// Looks for a game, and shows it once the one before has ended.
  void change();
  void stop();
  /// Goes on watching on the game's own screen.
  void OpenObserve();

 private:
  void observeStateChanged();
  void connect();
  void setSound();
  void endSession();

  PrecedeParam watched_;
  bool wanted_ = false;        // from change() to stop()
  bool connectsNext_ = false;  // when the session has ended
  std::unique_ptr<PreviewSession> session_;
  std::shared_ptr<DiriziDara::I_AudioPlayer> sound_;
  bool audible_ = true;  // also of a game that is still to come
  ImageView* placeholder_ = nullptr;
  Node* picture_ = nullptr;
};
