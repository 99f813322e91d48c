#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/dialog/Dialog.h"

/// Asks for which of the service's reasons something is reported. It stays open until the function dismisses it.
class ReportReasonDialog : public Dialog {
 public:
  using Reasons = std::vector<ptc::ReportEntity>;
  using OnSubmit = std::function<void(int reason, Dialog* dialog)>;

  ReportReasonDialog(std::string heading, Reasons reasons, OnSubmit onSubmit)
      : heading_(std::move(heading)), reasons_(std::move(reasons)), onSubmit_(std::move(onSubmit)) {}
  bool init() override;

 private:
  const std::string heading_;
  const Reasons reasons_;
  const OnSubmit onSubmit_;
};

/// The caller sends the report.
struct ReportCommentDialog : ReportReasonDialog {
  ReportCommentDialog(Reasons reasons, std::function<void(int reason)> onReason);
};

/// Sends the complaint; `onAnswer` runs when the service has answered, whatever it says.
struct ReportVideoDialog : ReportReasonDialog {
  ReportVideoDialog(Reasons reasons, int video, std::function<void()> onAnswer);
};
