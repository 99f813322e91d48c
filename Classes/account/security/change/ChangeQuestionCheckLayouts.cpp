/*
 * Takes the code that the base class has had sent to the bound phone or address, has the service
 * check it, and then calls onChecked_ so that the owner can move on. The phone and email forms
 * differ only in the Kind they pass up.
 */
#include "account/security/change/ChangeQuestionCheckLayouts.h"

#include "Android/Toast.h"
#include "account/AccountRequests.h"
#include "core/text/NorvaLanguage.h"
#include "protocol/WebProtocol4.h"

bool ChangeQuestionCheckLayout::init() {
  if (!ProofLayout::init()) return false;
  addProof(680);
  addProofFoot(630, tr("common_next"), [this] { check(); });
  return true;
}

void ChangeQuestionCheckLayout::check() {
  const std::string& code = proofBox()->getText();
  if (code.empty()) return PopToast(tr("changebinding_changebindingcheckphonelayout_inputcheckcode"));
  ptc::verifypeq request;
  // Has to be the purpose the code was requested for: the constructor gives ProofLayout the same
  // value.
  request.set_type(static_cast<int>(CodeFor::currentBinding));
  request.set_verify_type(1);
  request.set_username(UrlEncode(boundAccount()));
  request.set_verify_code(UrlEncode(code));
  // onChecked_ may put another form in this one's place, so nothing follows it.
  askInBackground(
      lifetime(), request, [this](const auto&) { onChecked_(); },
      [](const ServerFailure& failure) { readAnewIfRefused(failure); });
}

// Proof::phone also makes boundAccount return the phone number, both for sending the code and for
// checking it.
ChangeQuestionCheckPhoneLayout::ChangeQuestionCheckPhoneLayout(std::function<void()> onChecked)
    : ChangeQuestionCheckLayout({Proof::phone, "changequestion_changequestioncheckphone_tip",
                                 "changequestion_changequestioncheckphone_senttip"},
                                std::move(onChecked)) {}

ChangeQuestionCheckEmailLayout::ChangeQuestionCheckEmailLayout(std::function<void()> onChecked)
    : ChangeQuestionCheckLayout({Proof::email, "changequestion_changequestioncheckemail_tip",
                                 "changequestion_changequestioncheckemail_senttip"},
                                std::move(onChecked)) {}
