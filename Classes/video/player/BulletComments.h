#pragma once

#include "ui/ServerRequest.h"
#include "video/player/PlayList.h"

class DanmakuView;
class Dialog;

/// The bullet comments of the video that a player shows: their script, their view over the picture in step with the
/// video, and their list.
class BulletComments : public Layout {
 public:
  /// The list is the parent's.
  static BulletComments* create(const PlayList* videos) { return make<BulletComments>(videos); }
  explicit BulletComments(const PlayList* videos) : videos_(*videos) {}
  bool init() override;
  void onExit() override;

  /// For another video.
  void reset();
  void getDanmuXml(std::function<void()> ready, OnFailure onFailure);

  // What the video does.
  void playsAt(int milliseconds);
  void pause();
  void resume();
  void seekTo(int milliseconds);
  void rewind();
  void end();

  /// The view lies above all dialogs.
  void hide();
  /// Unless the user has switched them off.
  void applySwitch();
  /// One that the user has just sent.
  void addOwn(const std::string& text);
  /// `shown` gets the dialog; nothing comes of an empty list.
  void GetDanmuArrayList(std::function<void(Dialog*)> shown);

 private:
  template <class Request>
  Request request() const;
  void DelDanmu(int comment);

  const PlayList& videos_;
  DanmakuView* view_ = nullptr;
  std::string script_;
  bool scriptPending_ = false;
  bool hasOwn_ = false;
  std::shared_ptr<std::vector<ptc::userinfo>> rows_;
};
