#pragma once

#include "account/security/Proof.h"
#include "account/security/change/FormLayout.h"
#include "core/text/Encoding.h"

class ResendButton;

/// A form that begins with a proof: a code, which it has sent to the bound phone or address as soon as it shows, or the
/// answer to the security question.
class ProofLayout : public FormLayout {
 public:
  void onEnter() override;

 protected:
  /// What a code is for, by the service's numbers.
  enum class CodeFor { passwordReset = 3, currentBinding = 5 };

  struct Kind {
    Proof proof;
    const char* tip;
    const char* line;                  ///< before the phone, the address or the question
    const char* answerHint = nullptr;  ///< for a question
  };

  ProofLayout(const Kind& kind, CodeFor purpose, int resendSeconds)
      : kind_(kind), purpose_(purpose), resendSeconds_(resendSeconds) {}

  /// The two lines, and the box with its lower edge at this height.
  void addProof(float y = 700);
  /// With the way to an appeal below it.
  void addProofFoot(float y, const std::string& title, OnClick onClick);

  Proof proof() const { return kind_.proof; }
  TextInput* proofBox() const { return box_; }
  /// Where the code goes.
  std::string boundAccount() const;

  /// The code without its spaces, or the question with the answer as it was typed.
  template <class Request>
  void fillProof(Request& request) const {
    if (proof() != Proof::question) return request.set_verify_code(UrlEncode(typedCode()));
    request.set_safe_question(UrlEncode(question()));
    request.set_answer(UrlEncode(box_->getText()));
  }

 private:
  std::string typedCode() const;
  static std::string question();
  void getVerifyCode();

  const Kind kind_;
  const CodeFor purpose_;
  const int resendSeconds_;
  Text* line_ = nullptr;
  TextInput* box_ = nullptr;
  ResendButton* resend_ = nullptr;
  bool askedForCode_ = false;
};
