#pragma once

#include "core/text/NorvaLanguage.h"
#include "ui/dialog/DialogMessage.h"

/// Tells who can give none of the proofs how to get the account back.
class SafetyAppealDialog : public DialogMessage {
 public:
  using DialogMessage::DialogMessage;

  bool init() override {
    if (!DialogMessage::init()) return false;
    setMessage(tr("safety_safetyappealdialog_content"));
    return true;
  }
};
