/*
 * Lets a signed-in user add the contact that the account still lacks, with code request and entry
 * on one page. requestCode() checks the input and has the code sent; from then on the input is
 * locked and account_ holds the receiver. bind() submits that account with the typed code and goes
 * home, as the skip button does after a question.
 */
#include "account/register/RegisterBindOtherLayer.h"

#include "Android/Toast.h"
#include "account/register/PhoneAreaPicker.h"
#include "account/widgets/ResendButton.h"
#include "core/Analytics.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "ui/controls/TextInput.h"
#include "ui/focus/FocusManager.h"

RegisterBindOtherLayer::RegisterBindOtherLayer(RegisterScene* scene)
    : RegisterBaseLayer(scene), lacking_(MyUser::getBindPhone().empty() ? Contact::phone : Contact::email) {}
RegisterBindOtherLayer::~RegisterBindOtherLayer() = default;

bool RegisterBindOtherLayer::init() {
  if (!RegisterBaseLayer::init()) return false;
  const bool phone = lacking_ == Contact::phone;
  addStepRow(3);
  addTip(phone ? tr("register_continue_bind_with_phone_tips") : tr("register_continue_bind_with_mail_tips"), 723);
  firstFocus_ = input_ = addInput(this, phone ? tr("register_inputphone_hint") : tr("register_inputmail_hint"),
                                  {middle, 627, anchor::bottom, {793, 75}}, {.type = TextField::InputType::email});
  if (phone) areas_ = addAreaPicker(this, input_, PhoneAreaPicker::NO_EMAIL);
  // With a picker the row starts under its button at 520. The code field is 395 wide and the
  // resend button begins 404 after its start, so 9 lie between them in both layouts.
  const float left = areas_ ? 520 : 562;
  code_ = addInput(this, tr("register_inputcode_hint"), {left, 492, anchor::bottomLeft, {395, 75}},
                   {.type = TextField::InputType::number});
  getCode_ = addResend({left + 404, 466, anchor::bottomLeft, {420, 128}}, [this] { requestCode(); });
  // Replaces the resend title, since nothing has been sent yet.
  getCode_->setTitleText(tr("register_getcode_lab"));
  addButton(this, stepButton, tr("bind_finish_btn_title"), {middle, 285, anchor::bottom, {304, 128}},
            [this] { bind(); });
  addSkipButton(tr("register_skip_step_lab"));
  return true;
}

void RegisterBindOtherLayer::requestCode() {
  if (areas_ && !areas_->isReadyFor(input_->getText())) return;
  std::optional<AreaChoice> area = choiceOf(areas_.get());
  if (area && !area->isPhone) area.reset();  // no area is chosen, and an address is no choice here
  const CheckedAccount checked = checkAccount(input_->getText(), area);
  if (refuse(checked.fault)) return;
  // A valid entry of the other kind is turned down too: an address typed while the phone is
  // lacking gets the format message.
  if (checked.kind != lacking_) return PopToast(tr("register_inputaccount_format_error_tips"));
  getVerifyCode(CodeFor::binding, checked.account, [this, checked] {
    // Kept for bind(), so that the code is submitted with the very account it was sent to.
    account_ = checked.account;
    getCode_->startCountdown();
    // The focus moves before the input is disabled, so it doesn't rest on a control that can't be
    // used. As firstFocus_ the code field also gets it when the page is entered again.
    FocusManager::ChangeFocus(firstFocus_ = code_);
    input_->setEnabled(false);
  });
}

void RegisterBindOtherLayer::bind() {
  constexpr int otherBound = 182;
  const std::string code = withoutSpaces(code_->getText());
  // An empty account_ means that no code has been sent, so even a code of the right length is
  // refused.
  if (account_.empty() || code.size() != codeLength) return PopToast(tr("register_inputcode_hint"));
  setVerifyCode({.purpose = CodeFor::binding, .account = account_, .code = code}, [this] {
    NorvaAnalytics(otherBound);
    scene_->enterMain();
  });
}
