#pragma once

#include "core/screen/NorvaScene.h"
#include "video/player/GameVideoMoreOptionDialog.h"
#include "video/player/PlayList.h"

class ArenaVideoOverlay;
class BulletComments;

/// The player of short videos, challenge runs and battles.
///
/// A video starts by a chain: the view is reported, its bullet comments are fetched, "ad_show" says that nothing is in
/// the way. When the chain breaks, the play button starts it.
class PlayGameShortVideoScene : public NorvaScene, public ScreenOfKind {
 public:
  explicit PlayGameShortVideoScene(PlayList videos) : ScreenOfKind(ScreenKind::video), videos_(std::move(videos)) {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

 private:
  void addScreen();
  void addButtons();

  // Playing
  void PlayVideoAndGetThum();
  void start();
  void togglePlay();
  void advertOver(int outcome);
  void playerChanged(VideoPlayer::Event event);
  void updateVideoProgress();
  void showProgress(int position, int duration);
  void seek(bool forward);
  void showEnd();
  void removeEnd();
  void replay();
  void next();
  void cover(const std::string& text);

  // What viewers do
  void thumbVideo();
  void cancelThumbVideo();
  void showLiked(bool liked, int change);
  void getAllComplain();
  void download();
  void share();
  void sendComment();
  void showOptions();
  void optionChosen(GameVideoMoreOptionDialog::Option option);
  void report();
  /// For a dialog, whose end then restores what was.
  void interrupt();
  void restoreAfter(Dialog* dialog);
  void restore();

  PlayList videos_;
  std::vector<std::string> presets_;
  std::vector<ptc::ReportEntity> complainReasons_;
  bool started_ = false;  // the player has the video's address
  bool userPaused_ = false;
  bool canReport_ = false;
  bool wasPlaying_ = false, wasLoading_ = false;  // before a dialog
  std::optional<int> resumeAt_;                   // after another screen

  VideoPlayer* player_ = nullptr;
  BulletComments* comments_ = nullptr;
  ArenaVideoOverlay* fighters_ = nullptr;
  Layout* endLayer_ = nullptr;
  Widget* endPanel_ = nullptr;
  ImageView *loading_ = nullptr, *playIcon_ = nullptr;
  Text *loadingText_ = nullptr, *title_ = nullptr, *currentTime_ = nullptr, *totalTime_ = nullptr;
  LoadingBar* progress_ = nullptr;
  Button *pause_ = nullptr, *support_ = nullptr, *cancelSupport_ = nullptr, *download_ = nullptr;
};
