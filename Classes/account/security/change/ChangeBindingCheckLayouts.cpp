/*
 * Puts the proof and the field for the new account on one page and sends both in one request. The
 * base class does the work; the phone, email and question classes only hand it their kind of proof
 * and their texts. The foot button leads to getVerifyCodeEx(), which checks that there is a proof,
 * reads the account and asks the service for a code to the new account. Once the service accepts,
 * onAccepted_ receives that account and the caller moves on to the next step.
 */
#include "account/security/change/ChangeBindingCheckLayouts.h"

#include "Android/Toast.h"
#include "account/AccountRequests.h"
#include "core/text/NorvaLanguage.h"
#include "protocol/WebProtocol4.h"

// The texts are held by value, but their strings are bare pointers, so they must outlive the
// layout; the literals passed below do.
ChangeBindingCheckLayout::ChangeBindingCheckLayout(const Texts& texts, Change change, OnAccepted onAccepted)
    : ProofLayout(texts.proof, CodeFor::currentBinding, 180),
      texts_(texts),
      change_(change),
      onAccepted_(std::move(onAccepted)) {}

// The proof comes first, then the new account below it, and the foot last. The field object is
// made after its box because it works on that box.
bool ChangeBindingCheckLayout::init() {
  if (!ProofLayout::init()) return false;
  // Two decisions meet here: the subclass fixed the proof, and the change picks the texts of the
  // new account. Changing the phone with a proof by email, for instance, takes the phone texts of
  // the email class. Whatever is not Change::phone gets the email texts.
  const NewAccountField::Texts& texts = change_ == Change::phone ? texts_.phone : texts_.email;
  addProof();
  addLine(tr(texts.tip), 630);
  TextInput* box = addBox("", 520);
  addProofFoot(460, tr("common_next"), [this] { getVerifyCodeEx(); });
  account_.emplace(this, box, change_, texts);
  if (account_->hasAreas()) {  // which make the row below wider
    // The proof's box is moved to line up with the wider row. The box for an answer is also given
    // a new width of 881; for a code the box keeps its size.
    proofBox()->setPositionX(520);
    if (proof() == Proof::question) proofBox()->setContentSize(881, 76);
  }
  return true;
}

// Runs on the foot button. The proof is tested before the account is read, so with both missing
// the user is told of the proof first. Nothing is sent until both are there.
void ChangeBindingCheckLayout::getVerifyCodeEx() {
  constexpr int toNewAccount = 4;
  if (proofBox()->getText().empty()) return PopToast(tr(texts_.proofMissing));
  // The flag is true only for a proof by phone. The result is optional, and an empty one ends the
  // press without a request.
  const auto account = account_->read(proof() == Proof::phone);
  if (!account) return;
  ptc::getverifycodeex request;
  request.set_type(toNewAccount);
  request.set_username(UrlEncode(*account));
  // With a code as proof, the request also names the bound account that the code belongs to, next
  // to the new one in username. An answer to the question belongs to no phone or address, so the
  // field stays unset.
  if (proof() != Proof::question) request.set_username_for5(UrlEncode(boundAccount()));
  fillProof(request);
  // The account is captured by value, so the next step gets the one that was sent, even if the
  // user has edited the box since. The request is tied to lifetime() because the handler uses
  // this.
  askInBackground(
      lifetime(), request, [this, account](const auto&) { onAccepted_(*account); },
      [](const ServerFailure& failure) { readAnewIfRefused(failure); });
}

// Both the phone and the email texts are passed, since only init() picks between them by the
// change.
ChangeBindingCheckPhoneLayout::ChangeBindingCheckPhoneLayout(Change change, OnAccepted onAccepted)
    : ChangeBindingCheckLayout({.proof = {Proof::phone, "changebinding_changebindingcheckphonelayout_tip",
                                          "changebinding_changebindingcheckphonelayout_senttip"},
                                .proofMissing = "changebinding_changebindingcheckphonelayout_inputcheckcode",
                                .phone = {"changebinding_changebindingcheckphonelayout_phonetip",
                                          "changebinding_changebindingcheckphonelayout_phoneplaceholder",
                                          "changebinding_changebindingcheckphonelayout_inputphone"},
                                .email = {"changebinding_changebindingcheckphonelayout_emailtip",
                                          "changebinding_changebindingcheckphonelayout_emailplaceholder",
                                          "changebinding_changebindingcheckphonelayout_inputemail"}},
                               change, std::move(onAccepted)) {}

// Proof by a code to the bound email. It has its own texts even for the new phone, so a change of
// wording here leaves the phone class as it was.
ChangeBindingCheckEmailLayout::ChangeBindingCheckEmailLayout(Change change, OnAccepted onAccepted)
    : ChangeBindingCheckLayout({.proof = {Proof::email, "changebinding_changebindingcheckemaillayout_tip",
                                          "changebinding_changebindingcheckemaillayout_senttip"},
                                .proofMissing = "changebinding_changebindingcheckemaillayout_inputcheckcode",
                                .phone = {"changebinding_changebindingcheckemaillayout_phonetip",
                                          "changebinding_changebindingcheckemaillayout_phoneplaceholder",
                                          "changebinding_changebindingcheckemaillayout_inputphone"},
                                .email = {"changebinding_changebindingcheckemaillayout_emailtip",
                                          "changebinding_changebindingcheckemaillayout_emailplaceholder",
                                          "changebinding_ChangeBindingCheckEmailLayout_inputemail"}},
                               change, std::move(onAccepted)) {}

// Proof by the answer to the security question. Its proof has a fourth text, which the two kinds
// with a code leave out.
ChangeBindingCheckQuestionLayout::ChangeBindingCheckQuestionLayout(Change change, OnAccepted onAccepted)
    : ChangeBindingCheckLayout({.proof = {Proof::question, "changebinding_changebindingcheckquestionlayout_tip",
                                          "changebinding_changebindingcheckquestionlayout_answertip",
                                          "changebinding_changebindingcheckquestionlayout_inputanswertip"},
                                .proofMissing = "changebinding_changebindingcheckquestionlayout_inputanswer",
                                .phone = {"changebinding_changebindingcheckquestionlayout_phonetip",
                                          "changebinding_changebindingcheckquestionlayout_phoneplaceholder",
                                          "changebinding_changebindingcheckquestionlayout_inputphone"},
                                .email = {"changebinding_changebindingcheckquestionlayout_emailtip",
                                          "changebinding_changebindingcheckquestionlayout_emailplaceholder",
                                          "changebinding_changebindingcheckquestionlayout_inputemail"}},
                               change, std::move(onAccepted)) {}
