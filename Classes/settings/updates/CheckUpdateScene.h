#pragma once

#include "core/Screens.h"
#include "core/screen/NorvaScene.h"

/// The client's version, and the way to a newer one. It can't be left while an update is forced.
class CheckUpdateScene : public NorvaScene, public ScreenOfKind {
 public:
  CheckUpdateScene() : ScreenOfKind(ScreenKind::checkUpdate) {}
  bool init() override;
  void onEnter() override;

 private:
  void checkUpdate();
  void changeUpdateState();
  void checkFailed();
  void showNotes();
  void startUpdate();
  void download();
  void showProgress();

  Text* state_ = nullptr;
  Button* update_ = nullptr;
  Button* notes_ = nullptr;
  std::string releaseNotes_;  // the updater forgets them while it asks again
};
