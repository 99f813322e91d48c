#pragma once

#include "video/player/PlayList.h"

class ArenaVideoOverlay;
class BulletComments;

/// A player's screen: the current video of a list with its bullet comments, what covers it before and after, and its
/// time below. Another screen above stops it for as long as that is there.
class Playback : public Layout {
 public:
  /// The list is the parent's. The function hears whether the video plays.
  static Playback* create(const PlayList* videos, std::function<void(bool)> onPlaying) {
    return make<Playback>(videos, std::move(onPlaying));
  }
  Playback(const PlayList* videos, std::function<void(bool)> onPlaying)
      : videos_(*videos), onPlaying_(std::move(onPlaying)) {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

  BulletComments* getComments() const { return comments_; }
  // In seconds.
  int getCurrentTime() const { return player_->getCurrentTime() / 1000; }
  int getDuration() const { return player_->getDuration() / 1000; }

  /// The list has gone on to another video, which isn't started yet.
  void reset();
  /// A text in place of the picture until the video plays; without one the play sign.
  void cover(const std::string& text);
  /// From the beginning; below another screen once that has gone.
  void start();
  bool hasStarted() const { return started_; }
  /// Starts, pauses, goes on, or plays again.
  void togglePlay();
  void seek(bool forward);
  /// Stands still for a dialog. The function goes on with what was.
  [[nodiscard]] std::function<void()> interrupt();
  /// One that the user has just sent.
  void addComment(const std::string& text);

 private:
  void addBar();
  void showFighters();
  void playerChanged(VideoPlayer::Event event);
  void updateVideoProgress(int lastPosition);
  void showProgress(int position, int duration);
  void showEnd();
  void removeEnd();
  void replay();

  const PlayList& videos_;
  const std::function<void(bool)> onPlaying_;
  bool started_ = false;         // the player has the video's address
  std::optional<int> resumeAt_;  // once the screen is back on show

  VideoPlayer* player_ = nullptr;
  BulletComments* comments_ = nullptr;
  ArenaVideoOverlay* fighters_ = nullptr;
  Layout* endLayer_ = nullptr;
  Widget* endPanel_ = nullptr;
  ImageView *loading_ = nullptr, *playIcon_ = nullptr;
  Text *loadingText_ = nullptr, *currentTime_ = nullptr, *totalTime_ = nullptr;
  LoadingBar* progress_ = nullptr;
};
