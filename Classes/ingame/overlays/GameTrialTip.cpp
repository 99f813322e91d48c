#include "ingame/overlays/GameTrialTip.h"

#include "core/Analytics.h"
#include "ingame/InGame.h"
#include "ui/Listen.h"

static constexpr int trialOverPush = 6;

bool GameTrialTip::init() {
  if (!Layout::init()) return false;
  setContentSize(Director::designSize);
  notice_ = add(this, Notice::create(), {1860, 1010, anchor::right});
  leftTime_ = session_->WhetherExtendTrailGame() ? static_cast<float>(session_->getExtendTrailLeftTime())
                                                 : session_->getTrialLeftTime();
  updateText();
  scheduleUpdate(10);
  on<I_NlsNotify::kPush>(this, [this](const DiriziDara::NlsNotify& push) {
    // A purchase hides the tip: what is bought isn't offered again.
    if (push.subType == trialOverPush && !buyDialogShown_ && isVisible()) offerPurchase();
  });
  return true;
}

void GameTrialTip::update(float seconds) {
  if (leftTime_ <= 0) return;
  leftTime_ -= seconds;
  updateText();
}

void GameTrialTip::updateText() {
  const int minutes = static_cast<int>(leftTime_ / 60);
  notice_->setText(session_->WhetherExtendTrailGame() ? sf(tr("game_save_trail_tips1"), minutes)
                   : minutes < 5                      ? tr("game_trail_tips2")
                                                      : sf(tr("game_trail_tips1"), minutes));
}

void GameTrialTip::offerPurchase() {
  const auto buyExtension = [serial = session_->getSerialWhenExtendTrailGame()] { buySerial(serial); };
  const auto buyTime = [this] { offerPlayTime(*session_, session_->WhetherGameVIP()); };
  Dialog* question = session_->WhetherExtendTrailGame()
                         ? interruptGame(gameScreen(), tr("game_save_trail_buy_tips"),
                                         {{tr("common_cancel")}, {tr("game_menu_ax_continue"), buyExtension}})
                         : interruptGame(gameScreen(), tr("game_trail_buy_tips"),
                                         {{tr("game_trail_buy_cancel")}, {tr("game_menu_ax_continue"), buyTime}});
  question->setOnDismissListener([this](Dialog*) {
    buyDialogShown_ = false;
    return true;
  });
  buyDialogShown_ = true;
  NorvaAnalytics(188);
}
