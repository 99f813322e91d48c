#pragma once

#include "saves/manager/SaveTimelineScene.h"

/// The backups that the service keeps beside a serial's saves.
class TempSaveScene : public SaveTimelineScene {
 public:
  TempSaveScene(int game, int serialId) : SaveTimelineScene(game), serialId_(serialId) {}
  bool init() override;

 private:
  void getSaveList();
  void showOptions(const Save& save) override;
  void CopySave(const Save& save);
  void DelSave(const Save& save);

  int serialId_;
};
