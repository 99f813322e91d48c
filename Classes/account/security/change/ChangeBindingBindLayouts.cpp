/*
 * Last step of a new binding: the user types the code that was sent to the account, and bind() has
 * the service check it. On success the account is stored in the user's record, the login is
 * renewed from the reply, and the screen closes with a message. The phone and email classes differ
 * only in the Kind they pass, which holds the texts, the function that stores the account and the
 * two numbers for the statistics.
 */
#include "account/security/change/ChangeBindingBindLayouts.h"

#include "Android/Toast.h"
#include "account/AccountRequests.h"
#include "account/AccountRules.h"
#include "account/security/change/ChangeScene.h"
#include "account/welcome/EnterService.h"
#include "core/Analytics.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "protocol/WebProtocol4.h"

bool ChangeBindingBindLayout::init() {
  if (!FormLayout::init()) return false;
  addLine(tr(kind_.sentTip) + account_, 810);
  code_ = addBox(tr("common_inputcheckcode"), 700, {.type = TextField::InputType::number});
  addFoot(640, tr(kind_.bind), [this] { bind(); });
  NorvaAnalytics(kind_.shownAction);
  return true;
}

void ChangeBindingBindLayout::bind() {
  if (code_->getText().empty()) return PopToast(tr(kind_.codeMissing));
  ptc::VerifyVerifyCode request;
  request.set_username(UrlEncode(account_));
  request.set_verify_code(UrlEncode(withoutSpaces(code_->getText())));
  // Shared by both ways of finishing. It holds copies of the texts and the closer instead of the
  // layout, so it reads nothing from a layout that may be gone by then.
  const auto end = [kind = kind_, close = screenCloser(this)] {
    NorvaAnalytics(kind.boundAction);
    close();
    PopToast(tr(kind.bound));
  };
  // The reply carries a new token, which has to be taken over before the screen closes. The
  // account is stored between BeginSet() and EndSet().
  const auto bound = [kind = kind_, account = account_, end](const auto& reply) {
    MyUser::BeginSet();
    kind.store(account);
    MyUser::EndSet();
    const auto& device = reply.get_user_info().get_device_info();
    renewLogin(device.get_device_uuid(), device.get_login_token());
    end();
  };
  // Tells from the user's record whether the binding took place. It compares with both the phone
  // and the email, so it serves either kind. On this path end() runs without a reply in hand, so
  // nothing is stored and no token renewed here.
  const auto isBound = [account = account_] {
    return MyUser::getBindPhone() == account || MyUser::getBindEmail() == account;
  };
  changeAccount(ptc::filled({Global::WEB_M_USER, Global::WEB_A_BIND}, request), bound, foundInRecord(isBound, end));
}

// The Kind is filled by position: four text keys, the setter, then the number reported when the
// layout is shown (11) and the one reported once the phone is bound (52).
ChangeBindingBindPhoneLayout::ChangeBindingBindPhoneLayout(std::string account)
    : ChangeBindingBindLayout(
          {"changebinding_changebindingbindphonelayout_senttip", "changebinding_changebindingbindphonelayout_bind",
           "changebinding_changebindingbindphonelayout_inputcheckcode",
           "changebinding_changebindingbindphonelayout_bindok", MyUser::setBindPhone, 11, 52},
          std::move(account)) {}

// As for the phone, but storing through setBindEmail and reporting 12 when shown and 53 when
// bound.
ChangeBindingBindEmailLayout::ChangeBindingBindEmailLayout(std::string account)
    : ChangeBindingBindLayout(
          {"changebinding_changebindingbindemaillayout_senttip", "changebinding_changebindingbindemaillayout_bind",
           "changebinding_changebindingbindemaillayout_inputcheckcode",
           "changebinding_changebindingbindemaillayout_bindok", MyUser::setBindEmail, 12, 53},
          std::move(account)) {}
