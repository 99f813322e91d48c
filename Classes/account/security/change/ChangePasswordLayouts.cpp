/*
 * Sets a new password in two ways: with the old password, or with a proof when that is forgotten.
 * Both pages check the input, fill their part of the request and pass it to setPassword(), which
 * adds the account and the new password and sends it. The difficult case is an answer that gets
 * lost, since the password may have changed all the same. Then tryPassword() logs in with the new
 * one to find out, and passwordSlot marks that attempt, so that a later press looks there before
 * sending again.
 */
#include "account/security/change/ChangePasswordLayouts.h"

#include "Android/Toast.h"
#include "account/AccountRequests.h"
#include "account/AccountRules.h"
#include "account/security/SafetyChooseCheckInfoDialog.h"
#include "account/security/change/ChangeScene.h"
#include "account/welcome/EnterService.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "protocol/WebProtocol4.h"
#include "ui/WhileAlive.h"
#include "ui/controls/TextInput.h"

namespace {

/// Whatever the service knows the account by.
std::string accountName() {
  // The phone goes first, then the email. An account with neither goes by its number, so the name
  // is never empty.
  if (!MyUser::getBindPhone().empty()) return MyUser::getBindPhone();
  if (!MyUser::getBindEmail().empty()) return MyUser::getBindEmail();
  return std::to_string(MyUser::getAccountID());
}

constexpr char passwordSlot[] = "new password";  // whose answer got lost

using OnChanged = std::function<void(const ptc::userinfo::device_info& device, const std::string& message)>;

/// The service may know the new password already, and the old one and the login no more: getting in with it tells.
void tryPassword(const std::string& account, const std::string& password, const OnChanged& changed,
                 const std::function<void()>& onRefused) {
  // A plain login with the new password serves as the test: if it is let in, the change had taken
  // place, and the reply brings the token that the lost answer would have brought.
  ptc::user_login login = loginRequest();
  login.set_username(UrlEncode(account));
  login.set_password(MD5(password));
  PopToast(tr("changepassword_answer_lost"));
  tryUntilDone(passwordSlot, [=](const std::function<void(bool)>& answered) {
    // Three outcomes: no reply counts as unanswered, which tryUntilDone is told; a reply with a
    // code other than 0 means the new password is not valid; and 0 means it is, so the change is
    // finished as if its own answer had come.
    const auto take = [=](int, const std::string&, const ptc::user_login::response* reply) {
      answered(reply != nullptr);
      if (!reply) return;
      if (reply->get_ret() != 0) return onRefused();
      changed(reply->get_user_info().get_device_info(),
              tr("changepassword_changepasswordchangepasswordlayout_success"));
    };
    // Sent under the same slot that tryUntilDone was given, the one setPassword() looks at.
    ptc::send(loginRequests(), login, take, passwordSlot);
  });
}

/// The reply brings a new token, so it is awaited also when the user leaves. Without a text of success the service's
/// own is shown.
void setPassword(TextInput* field, ptc::setpassword request, const std::string& account, const std::string& password,
                 const std::string& success = "") {
  request.set_username(UrlEncode(account));
  request.set_password(MD5(password));
  request.set_is_login(0);
  // Common end of both paths, the direct answer and the login. The closer is taken from the field
  // now, so nothing here touches the field later, when the user may have left.
  const auto changed = [close = screenCloser(field)](const auto& device, const std::string& message) {
    renewLogin(device.get_device_uuid(), device.get_login_token());
    PopToast(message);
    close();
  };
  // This message is chosen only for the direct answer; after a lost one tryPassword() brings its
  // own text of success.
  const auto take = [=](const ptc::setpassword::response& reply) {
    changed(reply.get_user_info().get_device_info(), success.empty() ? reply.get_msg() : success);
  };
  // If the login with the new password is refused, the change did not take place, and the user is
  // shown the failure that started the search, not that of the login.
  const auto send = [=] {
    changeAccount(request, take, [=](const ServerFailure& lost) {
      tryPassword(account, password, changed, [lost] { toastFailure(lost); });
    });
  };
  // For a press while the slot is taken. Say the answer for a first press got lost and the user
  // presses again: the new password is tried by login first. If it gets in, nothing more is sent.
  // If it is refused, the change is sent, but only while the field still exists and still holds
  // that password, as the user may have typed another one during the wait.
  const auto sendIfStillMeant = whileAlive(field, [=] {
    if (withoutSpaces(field->getText()) == password) send();
  });
  // The last press may have changed it: the old one would be refused.
  loginRequests().isTaken(passwordSlot) ? tryPassword(account, password, changed, sendIfStillMeant) : send();
}

}  // namespace

bool ChangePasswordChangePasswordLayout::init() {
  if (!FormLayout::init()) return false;
  addLine(tr("changepassword_changepasswordchangepasswordlayout_logintip"), 905, colors::grey);
  addLine(tr("changepassword_changepasswordchangepasswordlayout_oldpasswordtip"), 860, colors::grey);
  old_ = addBox(tr("changepassword_changepasswordchangepasswordlayout_oldpasswordpaceholder"), 760, {.password = true});
  addLine(tr("changepassword_changepasswordchangepasswordlayout_newpasswordtip"), 720, colors::grey);
  new_ = addBox(tr("changepassword_changepasswordchangepasswordlayout_newpasswordpaceholder"), 620, {.password = true});
  const auto change = [this] { changePassword(); };
  addFoot(580, tr("changepassword_changepasswordchangepasswordlayout_changepassword"), change, 80);
  addButton(this, {"forget_pwd_normal.png", "forget_pwd_select.png", ""}, "", {middle, 395}, [this] {
    // The dialog is placed on the parent of this layout, but given this layout as its owner.
    make<SafetyChooseCheckInfoDialog>(getParent())->ownedBy(this)->show();
  })->setName("forgotten");
  return true;
}

// Spaces are taken out of both passwords before the check and the hashing, so what is checked is
// what is sent. The request gets only the old password here; setPassword() adds the rest.
void ChangePasswordChangePasswordLayout::changePassword() {
  const std::string oldPassword = withoutSpaces(old_->getText()), newPassword = withoutSpaces(new_->getText());
  if (refuse(passwordChangeFault(oldPassword, newPassword))) return;
  ptc::setpassword request;
  request.set_old_pass(MD5(oldPassword));
  // The account is not typed on this page, so the name comes from the user's record.
  setPassword(new_, request, accountName(), newPassword,
              tr("changepassword_changepasswordchangepasswordlayout_success"));
}

// The proof stands above the new password, and both go out with a single press.
bool ChangePasswordForgetPasswordLayout::init() {
  if (!ProofLayout::init()) return false;
  addProof();
  addLine(tr("changepassword_changepasswordforgetpassword_nptip"), 630);
  password_ = addBox(tr("changepassword_changepasswordforgetpassword_npplaceholder"), 520, {.password = true});
  // Only the label depends on the proof; the press does the same for all three kinds.
  addProofFoot(460, proof() == Proof::question ? tr("common_complete") : tr("common_next"),
               [this] { changePassword(); });
  return true;
}

// Checks the new password here, while fillProof() supplies the code or the answer to the request
// in place of an old password.
void ChangePasswordForgetPasswordLayout::changePassword() {
  const std::string password = withoutSpaces(password_->getText());
  if (refuse(passwordResetFault(password, whiteSpaceFault_))) return;
  ptc::setpassword request;
  fillProof(request);
  // A code belongs to the phone or address it was sent to, so the account must be named by that
  // one; an answer goes with the general name. With no text of success passed, the service's own
  // message is shown.
  setPassword(password_, request, proof() == Proof::question ? accountName() : boundAccount(), password);
}

// Nothing but the proof and the texts is set here; the page and the sending are those of the base.
ChangePasswordForgetPasswordCheckPhoneLayout::ChangePasswordForgetPasswordCheckPhoneLayout()
    : ChangePasswordForgetPasswordLayout(
          {Proof::phone, "changepassword_changepasswordforgetpasswordcheckphonelayout_tip",
           "changepassword_changepasswordforgetpasswordcheckphonelayout_senttip"},
          "changepassword_error_newpasswordtypewrong") {}

// The last text differs from the one that the phone and question classes pass, so the three are
// not interchangeable.
ChangePasswordForgetPasswordCheckEmailLayout::ChangePasswordForgetPasswordCheckEmailLayout()
    : ChangePasswordForgetPasswordLayout(
          {Proof::email, "changepassword_changepasswordforgetpasswordcheckemaillayout_tip",
           "changepassword_changepasswordforgetpasswordcheckemaillayout_senttip"},
          "changepassword_changepasswordchangepasswordlayout_error_newpasswordtypewrong") {}

// As on the binding pages, the question has a fourth text in its proof, here for the box of the
// answer.
ChangePasswordForgetPasswordCheckQuestionLayout::ChangePasswordForgetPasswordCheckQuestionLayout()
    : ChangePasswordForgetPasswordLayout(
          {Proof::question, "changepassword_changepasswordforgetpasswordcheckquestionlayout_tip",
           "changepassword_changepasswordforgetpasswordcheckquestionlayout_questiontip",
           "changepassword_changepasswordforgetpasswordcheckquestionlayout_answerplaceholder"},
          "changepassword_error_newpasswordtypewrong") {}
