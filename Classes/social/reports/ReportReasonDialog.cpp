/*
 * Lists the reasons and hands the ticked one's id to a function that each of the two subclasses
 * supplies. The comment dialog passes the id to its caller and closes at once. The video dialog
 * sends the request itself and closes only when the service has accepted it.
 */
#include "social/reports/ReportReasonDialog.h"

#include "Android/Toast.h"
#include "core/entries/Input.h"
#include "core/text/NorvaLanguage.h"
#include "protocol/WebProtocol5.h"
#include "social/reports/ReasonList.h"
#include "ui/Build.h"
#include "ui/ServerRequest.h"
#include "ui/dialog/DialogFrame.h"

namespace {

class ReportVideoItemLayout : public ReasonRow {
 public:
  explicit ReportVideoItemLayout(const ptc::ReportEntity& reason) : ReasonRow(reason.get_content()), reason_(reason) {}
  const ptc::ReportEntity& getComplainEntity() const { return reason_; }

 private:
  // The row's own copy, to which getComplainEntity returns a reference.
  const ptc::ReportEntity reason_;
};

}  // namespace

bool ReportReasonDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addFrame(this, {1149, 786}, tr("gamevideo_report_lab"));
  addText(panel, heading_, 36, {574.5, 573, anchor::bottom});
  auto* list = ReasonList<ReportVideoItemLayout>::addTo(panel);
  list->addReasons(reasons_);
  addButton(panel, plainButton, tr("common_submit"), {574.5, 63, anchor::bottom}, [this, list] {
    // Here -1 stands for no tick, and only ids above 0 are submitted. refusesPress comes last in
    // the test, so a press without a usable reason doesn't reach it.
    const int reason = list->getChosen() ? list->getChosen()->getComplainEntity().get_id() : -1;
    if (reason == -1) PopToast(tr("gamevideo_report_tips"));
    if (reason > 0 && !screens::refusesPress()) onSubmit_(reason, this);
  });
  return true;
}

ReportCommentDialog::ReportCommentDialog(Reasons reasons, std::function<void(int)> onReason)
    : ReportReasonDialog(tr("game_comment_report_dialog_title"), std::move(reasons),
                         [onReason](int reason, Dialog* dialog) {
                           onReason(reason);
                           dialog->dismiss();
                         }) {}

ReportVideoDialog::ReportVideoDialog(Reasons reasons, int video, std::function<void()> onAnswer)
    : ReportReasonDialog(tr("gamevideo_report_dialog_title"), std::move(reasons), [=](int reason, Dialog* dialog) {
        if (video <= 0) return;
        ptc::ComplainVideoByVideoId request;
        request.set_video_id(video);
        request.set_complain_reason_id(reason);
        const auto accepted = [=](const ptc::ComplainVideoByVideoId::response&) {
          onAnswer();
          PopToast(tr("gamevideo_report_success_tips"));
          dialog->dismiss();
        };
        askServer(dialog, request, accepted, [=](const ServerFailure& failure) {
          // A failure with code 0 still means that the service has answered, so onAnswer runs as
          // it does on success. Nothing here dismisses the dialog then.
          if (failure.code == 0) onAnswer();
        });
      }) {}
