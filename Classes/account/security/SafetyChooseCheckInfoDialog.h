#pragma once

#include "account/widgets/AccountDialog.h"

/// Asks which proof the user wants to give. The answer is the event safetychoosecheckinfo_event_chooseinfo.
class SafetyChooseCheckInfoDialog : public AccountDialog {
 public:
  explicit SafetyChooseCheckInfoDialog(Node* parent);
  bool init() override;

 private:
  struct Way;
  void addWay(const Way& way, float x);
};
