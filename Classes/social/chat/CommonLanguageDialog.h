#pragma once

#include "social/FormDialog.h"

/// Ready phrases to send: the user's own, then the service's.
class CommonLanguageDialog : public BigDialogMessage {
 public:
  static CommonLanguageDialog* create(const std::vector<std::string>& common) {
    return make<CommonLanguageDialog>(common);
  }
  explicit CommonLanguageDialog(std::vector<std::string> common)
      : BigDialogMessage(nullptr, false), common_(std::move(common)) {}
  bool init() override;

 private:
  const std::vector<std::string> common_;
};

/// Adds a phrase to the user's own.
class CustomCommonSentenceDialog : public FormDialog {
 public:
  static CustomCommonSentenceDialog* create() { return make<CustomCommonSentenceDialog>(); }
  bool init() override;
};
