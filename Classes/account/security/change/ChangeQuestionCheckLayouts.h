/*
 * Declares forms that take a code and hand control back through a callback given at construction,
 * so they needn't know which form comes next.
 */
#pragma once

#include "account/security/change/ProofLayout.h"

/// A code alone, which the service checks before it takes a question.
class ChangeQuestionCheckLayout : public ProofLayout {
 public:
  bool init() override;

 protected:
  ChangeQuestionCheckLayout(const Kind& kind, std::function<void()> onChecked)
      : ProofLayout(kind, CodeFor::currentBinding, 120), onChecked_(std::move(onChecked)) {}

 private:
  void check();

  // Runs when the check succeeds. It is called without a test, so it must not be empty.
  const std::function<void()> onChecked_;
};

class ChangeQuestionCheckPhoneLayout : public ChangeQuestionCheckLayout {
 public:
  explicit ChangeQuestionCheckPhoneLayout(std::function<void()> onChecked);
};

class ChangeQuestionCheckEmailLayout : public ChangeQuestionCheckLayout {
 public:
  explicit ChangeQuestionCheckEmailLayout(std::function<void()> onChecked);
};
