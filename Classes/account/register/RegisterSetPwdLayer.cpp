#include "account/register/RegisterSetPwdLayer.h"

#include "account/AccountRules.h"
#include "account/register/RegisterUserInviteCodeDialog.h"
#include "account/widgets/ResendButton.h"
#include "core/Analytics.h"
#include "core/text/NorvaLanguage.h"
#include "ui/controls/TextInput.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/HeldDevice.h"

bool RegisterSetPwdLayer::init() {
  using enum TextField::InputType;
  if (!RegisterBaseLayer::init()) return false;
  if (recovery_)
    setTitle(tr("forget_pwd_scene_title"));
  else
    addStepRow(1);

  // Without the row of steps everything stands higher.
  const float upper = recovery_ ? 111 : 0, lower = recovery_ ? 65 : 0;
  addTip(sf(tr("register_sended_tips"), account_), 723 + upper);
  firstFocus_ = code_ = addInput(this, tr("register_inputcode_hint"), {562, 629 + upper, anchor::bottomLeft, {395, 75}},
                                 {.type = number});
  resend_ = addResend({961, 602 + upper, anchor::bottomLeft, {420, 128}}, [this] { resend(); });
  addTip(tr("please_set_newpwd_lab"), 580 + lower);
  addTip(tr("register_setpwd_tips"), 538 + lower);
  password_ = addInput(this, tr("register_inputpwd_hint"), {middle, 448 + lower, anchor::bottom, {793, 75}},
                       {.type = email, .password = true});
  hideFromFinger(addTip(tr("tv_input_tips"), 402 + lower));
  addButtons();
  resend_->startCountdown();
  return true;
}

void RegisterSetPwdLayer::addButtons() {
  constexpr Size size{297, 128};
  const auto finish = [this] { VerifyCode(""); };
  if (recovery_) {
    addButton(this, stepButton, tr("finish_lab"), {middle, 316, anchor::bottom, size}, finish);
    return;
  }
  addButton(this, stepButton, tr("register_add_invite_code"), {910, 251, anchor::bottomRight, size},
            [this] { askForInviteCode(); });
  addButton(this, stepButton, tr("register_btn_title"), {1010, 251, anchor::bottomLeft, size}, finish);
}

RegisterBaseLayer::CodeFor RegisterSetPwdLayer::purpose() const {
  return recovery_ ? CodeFor::recovery : scene_->isBind() ? CodeFor::binding : CodeFor::registration;
}

void RegisterSetPwdLayer::resend() {
  getVerifyCode(purpose(), account_, [this] {
    resend_->startCountdown();
    FocusManager::ChangeFocus(code_);
  });
}

bool RegisterSetPwdLayer::checkEntries() const {
  return !refuse(registrationFault(withoutSpaces(code_->getText()), withoutSpaces(password_->getText())));
}

void RegisterSetPwdLayer::askForInviteCode() {
  if (registered_) return offerNextSteps();
  if (checkEntries())
    make<RegisterUserInviteCodeDialog>(this, [this](const std::string& code) { VerifyCode(code); })->show();
}

void RegisterSetPwdLayer::VerifyCode(const std::string& inviteCode) {
  if (registered_) return offerNextSteps();
  if (!checkEntries()) return;
  setVerifyCode({purpose(), account_, withoutSpaces(code_->getText()), withoutSpaces(password_->getText()), inviteCode},
                [this, invited = !inviteCode.empty()] { completed(invited); });
}

void RegisterSetPwdLayer::completed(bool invited) {
  constexpr int registered = 54;
  if (recovery_ || scene_->mode() == RegisterScene::Mode::bindVisitor) return scene_->enterMain();
  scene_->accountMade();
  NorvaAnalytics(registered, invited ? "InviteCode" : "Region");
  registered_ = true;
  offerNextSteps();
}

void RegisterSetPwdLayer::offerNextSteps() {
  constexpr int choiceMade = 180;
  const auto choice = [](const std::string& caption, std::function<void()> go, bool focused) {
    const auto reportAndGo = [caption, go = std::move(go)] {
      NorvaAnalytics(choiceMade, caption);
      go();
    };
    return Choice{caption, reportAndGo, focused};
  };
  const auto goHome = [this] { scene_->enterMain(); };
  const auto goOn = [this] { scene_->goTo(Step::question); };
  Dialog* success = askUser(this, tr("register_success_tips"),
                            {choice(tr("register_gomain_btn_title"), goHome, false),
                             choice(tr("register_continue_set_btn_title"), goOn, true)});
  success->setDismissOnTouchOutside(false)->setDismissOnControllerKey(std::set<int>());
}
