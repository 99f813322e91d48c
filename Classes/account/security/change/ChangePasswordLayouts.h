/*
 * Declares the forms of the password screen: one takes the old password with the new one, the
 * others take another proof with the new password. The last three classes add only a constructor,
 * which has to hand the shared base its Kind and the fault text.
 */
#pragma once

#include "account/security/change/ProofLayout.h"

/// The old password and the new one.
class ChangePasswordChangePasswordLayout : public FormLayout {
 public:
  bool init() override;

 private:
  void changePassword();

  TextInput* old_ = nullptr;
  TextInput* new_ = nullptr;
};

/// Another proof and the new password.
class ChangePasswordForgetPasswordLayout : public ProofLayout {
 public:
  bool init() override;

 protected:
  // Codes asked for here carry the purpose passwordReset, and the resend button gets 120 seconds.
  ChangePasswordForgetPasswordLayout(const Kind& kind, const char* whiteSpaceFault)
      : ProofLayout(kind, CodeFor::passwordReset, 120), whiteSpaceFault_(whiteSpaceFault) {}

 private:
  void changePassword();

  // Kept as a bare pointer, so the text must outlive the form, as a string literal does.
  const char* const whiteSpaceFault_;
  TextInput* password_ = nullptr;
};

class ChangePasswordForgetPasswordCheckPhoneLayout : public ChangePasswordForgetPasswordLayout {
 public:
  ChangePasswordForgetPasswordCheckPhoneLayout();
};

class ChangePasswordForgetPasswordCheckEmailLayout : public ChangePasswordForgetPasswordLayout {
 public:
  ChangePasswordForgetPasswordCheckEmailLayout();
};

class ChangePasswordForgetPasswordCheckQuestionLayout : public ChangePasswordForgetPasswordLayout {
 public:
  ChangePasswordForgetPasswordCheckQuestionLayout();
};
