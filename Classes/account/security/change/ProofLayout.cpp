/*
 * Builds the proof part of a form, either the security question with a box for its answer or a box
 * for a code with a resend button, and requests the code when the form first enters. addProof has
 * to run before that, since it creates the nodes the request works on. A null resend_ marks the
 * form of a question.
 */
#include "account/security/change/ProofLayout.h"

#include "account/AccountRequests.h"
#include "account/AccountRules.h"
#include "account/security/SafetyAppealDialog.h"
#include "account/widgets/ResendButton.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "protocol/WebProtocol4.h"
#include "ui/focus/FocusManager.h"

void ProofLayout::addProof(float y) {
  addLine(tr(kind_.tip), 860);
  if (proof() == Proof::question) {
    addLine(tr(kind_.line) + question(), 810);
    box_ = addBox(tr(kind_.answerHint), y);
    return;
  }
  line_ = addLine(tr(kind_.line) + boundAccount(), 810);
  box_ = addBox(tr("common_inputcheckcode"), y, {.type = TextField::InputType::number});
  box_->setContentSize(400, 76);
  // With 45 seconds left "(45s)" follows the label; at 0 the label stands alone.
  const auto title = [](int left) { return tr("common_resend") + (left > 0 ? sf("(%ds)", left) : ""); };
  resend_ = addResendButton(this, {1174, y + 38, anchor::center, {420, 128}}, 36, resendSeconds_, title, [this] {
    // The focus leaves the button before the request disables it.
    FocusManager::ChangeFocus(box_);
    getVerifyCode();
  });
}

void ProofLayout::addProofFoot(float y, const std::string& title, OnClick onClick) {
  addFoot(y, title, std::move(onClick));
  addButton(this, {"image/accountappeal_normal.png", "image/accountappeal_press.png", ""}, "", {middle, y - 210},
            [this] { make<SafetyAppealDialog>(getParent())->ownedBy(this)->show(); })
      ->setName("appeal");
}

void ProofLayout::onEnter() {
  FormLayout::onEnter();
  // The flag keeps a second entry from sending another code.
  if (resend_ && !std::exchange(askedForCode_, true)) getVerifyCode();
}

std::string ProofLayout::boundAccount() const {
  return proof() == Proof::phone ? MyUser::getBindPhone() : MyUser::getBindEmail();
}

std::string ProofLayout::typedCode() const {
  return withoutSpaces(box_->getText());
}

std::string ProofLayout::question() {
  return MyUser::getSafetyQuestion();
}

void ProofLayout::getVerifyCode() {
  // The line tells where the code went, so it stays hidden until the service reports success.
  line_->setVisible(false);
  // Bars a second request while this one is under way.
  resend_->setEnabled(false);
  ptc::getverifycode request;
  request.set_username(UrlEncode(boundAccount()));
  request.set_type(static_cast<int>(purpose_));
  const auto sent = [this](const auto&) {
    line_->setVisible(true);
    resend_->startCountdown();
  };
  askInBackground(lifetime(), request, sent, [this](const ServerFailure& failure) {
    resend_->stopCountdown();
    readAnewIfRefused(failure);
  });
}
