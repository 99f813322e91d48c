#pragma once

#include "video/own/ShortVideoListLayer.h"

/// The small player between the user's lists, with the video's dates or counts below it. A published video is streamed;
/// a recording is downloaded first, and the last few are kept for as long as the view lives.
class OwnVideoView : public Layout {
 public:
  /// Hears whether the video plays.
  static OwnVideoView* create(std::function<void(bool)> onPlaying) { return make<OwnVideoView>(std::move(onPlaying)); }
  explicit OwnVideoView(std::function<void(bool)> onPlaying) : onPlaying_(std::move(onPlaying)) {}
  ~OwnVideoView() override;
  bool init() override;
  void onExit() override;

  /// Stands still on its poster, or says that it is being converted.
  void show(const ptc::MyShortGameVideo& video, VIDEOTYPE type);
  void showNothing();
  /// Starts, pauses or goes on.
  void ClickVideoPlayer();
  void stop();
  /// Begun, if only to download, and not at its end.
  bool isWatched() const { return started_ || downloading_; }
  Widget* focusTarget() const { return frame_; }

 private:
  bool isConverting() const { return type_ == VT_MINE && !video_->get_job_id().empty(); }
  void showCaption();
  void cover(const std::string& text);
  void DownloadVideo();
  void downloaded(int code, const std::string& path);
  void downloadFailed(bool onWriting);
  void playerChanged(VideoPlayer::Event event);

  const std::function<void(bool)> onPlaying_;
  std::optional<ptc::MyShortGameVideo> video_;
  VIDEOTYPE type_ = VT_MINE;
  bool downloading_ = false;
  bool started_ = false;                  // the player has the video and hasn't come to its end
  std::vector<std::string> playedFiles_;  // the oldest first
  Button* frame_ = nullptr;
  VideoPlayer* player_ = nullptr;
  AnyImageView* poster_ = nullptr;
  ImageView *playIcon_ = nullptr, *overlay_ = nullptr;
  Text* overlayText_ = nullptr;
  Layout* caption_ = nullptr;
};
