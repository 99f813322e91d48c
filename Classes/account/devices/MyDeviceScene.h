#pragma once

#include "core/screen/NorvaScene.h"

/// The devices on which the account has signed in.
class MyDeviceScene : public NorvaScene {
 public:
  bool init() override;
};

class MyDeviceLayer : public Layer {
 public:
  bool init() override;

 private:
  void load();

  ListView* list_ = nullptr;
};
