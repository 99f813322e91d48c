#pragma once

#include <memory>

#include "widget/Widget.h"

namespace engine {

class VideoSource;

/// Plays a video file or address. Leaving the stage pauses it.
class VideoPlayer : public Widget {
 public:
  enum class Event { playing = 0, paused = 1, stopped = 2, completed = 3 };

  static VideoPlayer* create() { return make<VideoPlayer>(); }
  VideoPlayer();
  ~VideoPlayer() override;
  bool init() override;

  /// Starts nothing.
  void setURL(const std::string& url) { setSource(url); }
  void setFileName(const std::string& path) { setSource(path); }
  const std::string& getURL() const { return address_; }

  /// "Playing" comes with the first picture; "stopped" when there is none to be had.
  void play();
  void pause();
  void resume() { play(); }
  void stop();
  /// From the beginning.
  void restart();
  /// In milliseconds. Right after setting the address it holds until the video is ready.
  void seekTo(int milliseconds);
  int getCurrentTime() const;
  int getDuration() const;  ///< 0 until known
  bool isPlaying() const { return state_ == State::starting || state_ == State::playing; }
  void setKeepAspectRatio(bool keep) { keepRatio_ = keep; }

  /// On the next pass of the main thread, and only while on stage.
  void addEventListener(std::function<void(VideoPlayer*, Event)> listener) { listener_ = std::move(listener); }

  void onExit() override;
  void update(float seconds) override;
  void draw(Canvas& canvas, const Transform& world, uint32_t flags) override;

 private:
  enum class State { idle, paused, starting, playing, completed };
  void setSource(const std::string& address);
  void raise(Event event);

  std::string address_;
  std::unique_ptr<VideoSource> source_;
  RefPtr<class Texture> texture_;
  Handler<VideoPlayer*, Event> listener_;
  State state_ = State::idle;
  int startAt_ = 0;
  bool keepRatio_ = false;
};

}  // namespace engine
