#pragma once

#include "core/Base.h"

class Dialog;
class GameSceneParam;
class Notice;

/// The minutes that are left of a trial, and the offer to buy when the lobby says that it is over.
class GameTrialTip : public Layout {
 public:
  /// The function reads the record anew, and then calls followRecord().
  static GameTrialTip* create(GameSceneParam* session, std::function<void()> readRecord) {
    return make<GameTrialTip>(session, std::move(readRecord));
  }
  GameTrialTip(GameSceneParam* session, std::function<void()> readRecord)
      : session_(session), readRecord_(std::move(readRecord)) {}
  bool init() override;
  void onEnter() override;
  void update(float seconds) override;

  /// What the user has bought meanwhile is neither counted down nor offered any more.
  void followRecord();

 private:
  void updateText();
  void offerPurchase();

  GameSceneParam* const session_;
  const std::function<void()> readRecord_;
  Notice* notice_ = nullptr;
  double end_ = 0;  // by the clock, which goes on below another screen
  Dialog* question_ = nullptr;
};
