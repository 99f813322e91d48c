#pragma once

#include "account/security/change/FormLayout.h"

/// Takes the code that was sent to the new phone or address, and binds that.
class ChangeBindingBindLayout : public FormLayout {
 public:
  bool init() override;

 protected:
  struct Kind {
    const char *sentTip, *bind, *codeMissing, *bound;
    void (*store)(const std::string& account);
    int shownAction, boundAction;  ///< for the service's statistics
  };

  ChangeBindingBindLayout(const Kind& kind, std::string account) : kind_(kind), account_(std::move(account)) {}

 private:
  void bind();

  const Kind kind_;
  const std::string account_;
  TextInput* code_ = nullptr;
};

class ChangeBindingBindPhoneLayout : public ChangeBindingBindLayout {
 public:
  explicit ChangeBindingBindPhoneLayout(std::string account);
};

class ChangeBindingBindEmailLayout : public ChangeBindingBindLayout {
 public:
  explicit ChangeBindingBindEmailLayout(std::string account);
};
