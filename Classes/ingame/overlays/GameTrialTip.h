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
  void onEnter() override;
  void update(float seconds) override;

 private:
  void updateText();
  void offerPurchase();

  GameSceneParam* const session_;
  Notice* notice_ = nullptr;
  double end_ = 0;  // by the clock, which goes on below another screen
  bool buyDialogShown_ = false;
};
