#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/dialog/Dialog.h"

/// Another player's comment in full, to like or to report.
class CommentInfoDialog : public Dialog {
 public:
  CommentInfoDialog(ptc::CommentEntity comment, int game) : comment_(std::move(comment)), game_(game) {}
  bool init() override;

 private:
  void GetReportList();
  /// "laud" or "report".
  void OptionComment(const std::string& action, int reason);

  ptc::CommentEntity comment_;
  const int game_;
};
