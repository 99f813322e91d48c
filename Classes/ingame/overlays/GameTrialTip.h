#pragma once

#include "core/Base.h"

class GameSceneParam;
class Notice;

/// The minutes that are left of a trial, and the offer to buy when the lobby says that it is over.
class GameTrialTip : public Layout {
 public:
  static GameTrialTip* create(GameSceneParam* session) { return make<GameTrialTip>(session); }
  explicit GameTrialTip(GameSceneParam* session) : session_(session) {}
  bool init() override;
  void update(float seconds) override;

 private:
  void updateText();
  void offerPurchase();

  GameSceneParam* const session_;
  Notice* notice_ = nullptr;
  float leftTime_ = -1;
  bool buyDialogShown_ = false;
};
