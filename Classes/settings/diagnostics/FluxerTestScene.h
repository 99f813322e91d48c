#pragma once

#include "Android/MediaDevices.h"
#include "core/screen/NorvaScene.h"
#include "settings/diagnostics/DecodeTest.h"

class ProcessWidget;

/// Can this device decode the premium mode's stream? If it can, the network is tested next.
class FluxerTestScene : public NorvaScene {
 public:
  bool init() override;
  void update(float seconds) override;

 private:
  void startTest();
  void StatisticsFps();
  void showResult(bool passed);
  void askToEnd(int questions);

  bool hevc_ = false;
  int expectedFrames_ = 0;
  I_Audio audio_;
  std::optional<DecodeTest> test_;
  ProcessWidget* bar_ = nullptr;
  Text* statistics_ = nullptr;
  Text* rate_ = nullptr;
};
