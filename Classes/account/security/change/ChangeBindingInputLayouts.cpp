/*
 * First step of a new binding when no proof is asked for: the page takes the account alone. The
 * foot button leads to getVerifyCode(), which reads the account and asks the service to send it a
 * code. When the service accepts, onAccepted_ gets the account and the caller shows the next page;
 * on a failure this page stays.
 */
#include "account/security/change/ChangeBindingInputLayouts.h"

#include "account/AccountRequests.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "protocol/WebProtocol4.h"

bool ChangeBindingInputLayout::init() {
  if (!FormLayout::init()) return false;
  addLine(tr(texts_.tip), 810);
  TextInput* box = addBox("", 700);
  addFoot(640, tr("common_next"), [this] { getVerifyCode(); });
  // Made after the box it works on, and before init() returns, because getVerifyCode() relies on
  // it being there.
  account_.emplace(this, box, change_, texts_);
  return true;
}

// The counterpart of getVerifyCodeEx() on the pages with a proof: the same type 4, but a request
// that carries nothing except the account and the type.
void ChangeBindingInputLayout::getVerifyCode() {
  constexpr int toNewAccount = 4;
  const auto account = account_->read(true);
  // Without an account the press ends here and no request goes out.
  if (!account) return;
  ptc::getverifycode request;
  request.set_username(UrlEncode(*account));
  request.set_type(toNewAccount);
  askInBackground(
      lifetime(), request, [this, account](const auto&) { onAccepted_(*account); },
      [](const ServerFailure& failure) { readAnewIfRefused(failure); });
}

// The base takes the change as well as the texts; both have to speak of the same kind of account,
// as the field is built from the two together.
ChangeBindingInputPhoneLayout::ChangeBindingInputPhoneLayout(OnAccepted onAccepted)
    : ChangeBindingInputLayout(Change::phone,
                               {"changebinding_changebindinginputphonelayout_phonetip",
                                "changebinding_changebindingcheckphonelayout_phoneplaceholder",
                                "changebinding_changebindinginputphonelayout_inputphone"},
                               std::move(onAccepted)) {}

ChangeBindingInputEmailLayout::ChangeBindingInputEmailLayout(OnAccepted onAccepted)
    : ChangeBindingInputLayout(Change::email,
                               {"changebinding_changebindinginputemaillayout_emailtip",
                                "changebinding_changebindinginputemaillayout_emailplaceholder",
                                "changebinding_changebindinginputemaillayout_inputemail"},
                               std::move(onAccepted)) {}
