#pragma once

#include "account/welcome/WelcomLayer.h"

/// The start animation. Meanwhile the device is registered, once it is clear that the client needn't be renewed first.
class InitialLayer : public WelcomLayer {
 public:
  static InitialLayer* create(LayerSwitcher* pages) { return make<InitialLayer>(pages); }
  using WelcomLayer::WelcomLayer;
  bool init() override;
  void onExit() override;

 private:
  void updateChecked();
  void animationEnded();
  void ActionEndUpdateFuncion();
  void showThatItWaits();

  Widget* spinner_ = nullptr;
  bool isChecked_ = false;  // that the client is new enough
};
