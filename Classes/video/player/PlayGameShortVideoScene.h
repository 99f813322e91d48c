#pragma once

#include "core/screen/NorvaScene.h"
#include "video/player/GameVideoMoreOptionDialog.h"
#include "video/player/PlayList.h"

class Playback;

/// The player of short videos, challenge runs and battles.
///
/// A video starts by a chain: the view is reported, its bullet comments are fetched, "ad_show" says that nothing is in
/// the way. When the chain breaks, the play button starts it.
class PlayGameShortVideoScene : public NorvaScene, public ScreenOfKind {
 public:
  explicit PlayGameShortVideoScene(PlayList videos) : ScreenOfKind(ScreenKind::video), videos_(std::move(videos)) {}
  bool init() override;

 private:
  void addButtons();
  void showPlaying(bool playing);
  void PlayVideoAndGetThum();
  void next();

  void thumbVideo();
  void cancelThumbVideo();
  void readLiked();
  void showLiked(bool liked, int change);
  void getAllComplain(std::function<void()> then = nullptr);
  void download();

  // Each stops the video until its dialog has gone.
  using GoOn = std::function<void()>;
  void share();
  void sendComment();
  void showOptions();
  void optionChosen(GameVideoMoreOptionDialog::Option option, const GoOn& goOn);
  void report(const GoOn& goOn);

  PlayList videos_;
  std::vector<std::string> presets_;  // of comments
  std::vector<ptc::ReportEntity> complainReasons_;
  bool canReport_ = true, liked_ = false;  // the video on show, as far as the service has said

  Playback* playback_ = nullptr;
  Text* title_ = nullptr;
  Button *pause_ = nullptr, *support_ = nullptr, *cancelSupport_ = nullptr, *download_ = nullptr;
};
