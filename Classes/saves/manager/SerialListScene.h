#pragma once

#include "core/screen/NorvaScene.h"
#include "saves/SaveRules.h"
#include "ui/controls/Tile.h"

/// The user picks the serial that a save is copied to.
class SerialListScene : public NorvaScene {
 public:
  SerialListScene(int game, const std::vector<Serial>& serials, const Save& save)
      : gameId_(game), serials_(serials), targets_(copyTargets(serials, save)), save_(save) {}
  bool init() override;

 private:
  void CopySave(const Serial& target);
  void copied();

  const int gameId_;
  const std::vector<Serial> serials_, targets_;
  const Save save_;
  int target_ = 0;  // of the last copy
};

class SaveSerialListItemLayout : public Tile {
 public:
  static SaveSerialListItemLayout* create(const Serial& serial);
};
