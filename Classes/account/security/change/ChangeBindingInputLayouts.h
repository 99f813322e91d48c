/*
 * Declares the page for a new account without a proof. Each subclass fixes the change and its
 * texts, so the caller passes only the callback, which is run with the account once the service
 * has accepted it.
 */
#pragma once

#include "account/security/change/FormLayout.h"
#include "account/security/change/NewAccountField.h"

/// Takes the new phone number or address where the service wants no proof.
class ChangeBindingInputLayout : public FormLayout {
 public:
  bool init() override;

 protected:
  using OnAccepted = NewAccountField::OnAccepted;

  ChangeBindingInputLayout(Change change, const NewAccountField::Texts& texts, OnAccepted onAccepted)
      : change_(change), texts_(texts), onAccepted_(std::move(onAccepted)) {}

 private:
  void getVerifyCode();

  const Change change_;
  const NewAccountField::Texts texts_;
  const OnAccepted onAccepted_;
  // Filled by init(), since it needs a box that does not exist when the constructor runs.
  std::optional<NewAccountField> account_;
};

class ChangeBindingInputPhoneLayout : public ChangeBindingInputLayout {
 public:
  explicit ChangeBindingInputPhoneLayout(OnAccepted onAccepted);
};

class ChangeBindingInputEmailLayout : public ChangeBindingInputLayout {
 public:
  explicit ChangeBindingInputEmailLayout(OnAccepted onAccepted);
};
