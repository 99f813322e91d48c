#pragma once

#include "settings/options/Settings.h"
#include "ui/list/AdvSetEntity.h"

class AdvSetTypeLayer;

/// The settings. Each change is stored at once, and all are reported when its screen closes.
class AdvancedSetLayer : public Layer {
 public:
  bool init() override;
  void onEnter() override;
  void onExit() override;

 private:
  std::vector<SettingsPanel> stored();
  std::vector<AdvSetEntity> makeRows(const SettingsPanel& panel);
  AdvSetEntity makeRow(const Setting& setting);
  void resetAll();

  std::vector<AdvSetTypeLayer*> panels_;
  OptionLabels initial_, chosen_;
  bool entered_ = false;
};
