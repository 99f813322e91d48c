/*
 * Shows the minutes left of a trial and, on the lobby's push, asks the player to buy. init fixes
 * the end as a clock time, and each text is reckoned from that, so missed updates do no harm. An
 * extended trial and a plain one differ in their time left, their texts and their way to buy.
 * followRecord hides the notice and closes the question once the record shows that neither is
 * needed.
 */
#include "ingame/overlays/GameTrialTip.h"

#include "core/Analytics.h"
#include "ingame/InGame.h"
#include "ui/Listen.h"
#include "ui/focus/PressRules.h"

static constexpr int trialOverPush = 6;

bool GameTrialTip::init() {
  if (!Layout::init()) return false;
  setContentSize(Director::designSize);
  notice_ = add(this, Notice::create(), {1860, 1010, anchor::right});
  end_ = Clock::seconds() + (session_->WhetherExtendTrailGame() ? static_cast<float>(session_->getExtendTrailLeftTime())
                                                                : session_->getTrialLeftTime());
  scheduleUpdate(10);
  on<I_NlsNotify::kPush>(lifetime(), [this](const DiriziDara::NlsNotify& push) {
    if (push.subType == trialOverPush) offerPurchase();
  });
  return true;
}

void GameTrialTip::onEnter() {
  Layout::onEnter();
  updateText();
}

void GameTrialTip::update(float) {
  updateText();
}

void GameTrialTip::updateText() {
  // Rounds to whole seconds, stops at zero, then drops the broken minute: 299.6 seconds become 300
  // and so 5 minutes, 59 seconds become 0.
  const int minutes = std::max(static_cast<int>(std::lround(end_ - Clock::seconds())), 0) / 60;
  notice_->setText(session_->WhetherExtendTrailGame() ? sf(tr("game_save_trail_tips1"), minutes)
                   : minutes < 5                      ? tr("game_trail_tips2")
                                                      : sf(tr("game_trail_tips1"), minutes));
}

void GameTrialTip::followRecord() {
  if (session_->WhetherExtendTrailGame() ? !session_->WhetherOwnExtend() : session_->WhetherGameExpired()) return;
  setVisible(false);
  if (!question_) return;
  noteUnaskedDialog();  // what it covered may sell the same
  question_->dismiss();
}

void GameTrialTip::offerPurchase() {
  // One question at a time. followRecord has hidden this node if the purchase is made, and then a
  // late push asks nothing.
  if (question_ || !isVisible()) return;
  if (session_->WhetherExtendTrailGame() && session_->WhetherOwnExtend()) return;  // nor what isn't sold any more
  // Read once, so that the question and the purchase are about the same serial.
  const ptc::gameserial extension = session_->getSerialWhenExtendTrailGame();
  const auto buyExtension = [extension] { buySerial(extension); };
  const auto buyTime = [this] { offerPlayTime(*session_); };
  question_ = session_->WhetherExtendTrailGame()
                  ? interruptGame(this, tr("game_save_trail_buy_tips") + "\n" + serialQuestion(extension),
                                  {{tr("common_cancel")}, {tr("game_menu_ax_continue"), buyExtension}})
                  : interruptGame(this, tr("game_trail_buy_tips"),
                                  {{tr("game_trail_buy_cancel")}, {tr("game_menu_ax_continue"), buyTime}});
  noteUnaskedOffer();
  // Without this, followRecord would dismiss a dialog that is gone, and a later push could not ask
  // again.
  question_->setOnDismissListener([this](Dialog*) {
    question_ = nullptr;
    return true;
  });
  // Has to come after question_ is set: the reading ends in followRecord, which must find the
  // question to close it.
  readRecord_();  // another device may have bought it
  NorvaAnalytics(188);
}
