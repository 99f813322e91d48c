/*
 * Declares a full-screen scene that gets the video's address when made and plays it whenever it is
 * entered.
 */
#pragma once

#include "core/Screens.h"
#include "core/screen/NorvaScene.h"

class LoadState;

/// Plays a game's trailer on the whole screen.
class GameDetailShortVideoScene : public NorvaScene, public ScreenOfKind {
 public:
  explicit GameDetailShortVideoScene(std::string url) : ScreenOfKind(ScreenKind::video), url_(std::move(url)) {}
  bool init() override;
  void onEnter() override;

 private:
  void play();
  void addControls();
  void addProgressBar();
  void playerChanged(VideoPlayer::Event event);
  void updateVideoProgress();
  void togglePause();
  void seek(bool forward);

  const std::string url_;
  // True from the end of the video until the player's next event.
  bool finished_ = false;
  VideoPlayer* player_ = nullptr;
  // Whether playIcon_ is visible also decides what a click does, so it can't be hidden or shown
  // for looks alone.
  Node *loading_ = nullptr, *playIcon_ = nullptr;
  LoadState* state_ = nullptr;
  Slider* progress_ = nullptr;
  Text *position_ = nullptr, *duration_ = nullptr;
};
