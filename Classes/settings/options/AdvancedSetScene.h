#pragma once

#include "core/screen/NorvaScene.h"
#include "settings/options/Settings.h"
#include "ui/list/AdvSetEntity.h"

class AdvSetTypeLayer;

/// The settings. Each change is stored at once.
class AdvancedSetScene : public NorvaScene {
 public:
  bool init() override;
  void onExit() override;

 private:
  AdvSetEntity makeRow(const Setting& setting);
  void resetAll();

  std::vector<AdvSetTypeLayer*> panels_;
  OptionLabels initial_, chosen_;
};
