#pragma once

#include "saves/manager/SaveTimelineScene.h"

/// The backups that the service keeps beside a serial's saves.
class TempSaveScene : public SaveTimelineScene {
 public:
  /// With the regular saves of the game's serials, where a backup goes.
  TempSaveScene(int game, int serialId, const std::vector<Serial>& serials)
      : SaveTimelineScene(game), serialId_(serialId), serials_(serials) {}
  bool init() override;

 private:
  void getSaveList();
  void showOptions(const Save& save) override;
  void CopySave(const Save& save);
  void copied();
  void DelSave(const Save& save);

  int serialId_;
  const std::vector<Serial> serials_;
};
