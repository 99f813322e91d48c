/*
 * Declares the page that proves the present binding and takes the new account at once, with a
 * subclass for each kind of proof. The base constructor is protected, so pages are made through
 * the subclasses, which take just the change and the callback for the accepted account.
 */
#pragma once

#include "account/security/change/NewAccountField.h"
#include "account/security/change/ProofLayout.h"

/// Takes the proof together with the new phone number or address.
class ChangeBindingCheckLayout : public ProofLayout {
 public:
  bool init() override;

 protected:
  using OnAccepted = NewAccountField::OnAccepted;
  struct Texts {
    Kind proof;
    const char* proofMissing;
    // One set for each kind of new account; init() uses one of them and leaves the other.
    NewAccountField::Texts phone, email;
  };

  ChangeBindingCheckLayout(const Texts& texts, Change change, OnAccepted onAccepted);

 private:
  void getVerifyCodeEx();

  const Texts texts_;
  const Change change_;
  const OnAccepted onAccepted_;
  // Empty until init() has made the box it needs; getVerifyCodeEx() uses it without a test.
  // Declared after texts_, it is destroyed before them.
  std::optional<NewAccountField> account_;
};

class ChangeBindingCheckPhoneLayout : public ChangeBindingCheckLayout {
 public:
  ChangeBindingCheckPhoneLayout(Change change, OnAccepted onAccepted);
};

class ChangeBindingCheckEmailLayout : public ChangeBindingCheckLayout {
 public:
  ChangeBindingCheckEmailLayout(Change change, OnAccepted onAccepted);
};

class ChangeBindingCheckQuestionLayout : public ChangeBindingCheckLayout {
 public:
  ChangeBindingCheckQuestionLayout(Change change, OnAccepted onAccepted);
};
