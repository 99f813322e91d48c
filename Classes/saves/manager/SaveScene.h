#pragma once

#include "core/Screens.h"
#include "saves/manager/SaveTimelineScene.h"

class Dialog;

/// The saves in one serial of a game: to start from, to name, copy and delete.
class SaveScene : public SaveTimelineScene, public ScreenOfKind {
 public:
  /// Without a serial it shows the default one.
  explicit SaveScene(int game, int serialId = -1)
      : SaveTimelineScene(game), ScreenOfKind(ScreenKind::saves), serialId_(serialId) {}
  bool init() override;
  void onEnter() override;

 private:
  void getSaveList();
  void showSerials(const std::vector<Serial>& serials);
  /// Null while the game has none.
  const Serial* shownSerial() const;

  void showOptions(const Save& save) override;
  void take(int option, const Save& save, Dialog* options);
  void askHowToUse(const Save& save);
  void startFrom(const Save& save, bool writeBack);
  void DelSave(const Save& save);
  void RecoverySave(const Save& save);
  void openTemporarySaves();
  void format();

  int serialId_;
  std::vector<Serial> serials_;
};
