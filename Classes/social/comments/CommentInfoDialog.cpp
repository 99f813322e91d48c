/*
 * Lays out one comment and sends both likes and reports through OptionComment. For a report the
 * reasons are fetched first, and the one the user picks comes back as that method's second
 * argument. The dialog works on its own copy of the comment, so the other views learn of a change
 * by event. Once the service has answered, the dialog closes.
 */
#include "social/comments/CommentInfoDialog.h"

#include "Android/Toast.h"
#include "core/entries/Social.h"
#include "core/events/Social.h"
#include "core/text/Dates.h"
#include "core/text/Figures.h"
#include "core/text/NorvaLanguage.h"
#include "protocol/WebProtocol8.h"
#include "social/Players.h"
#include "social/reports/ReportReasonDialog.h"
#include "ui/Build.h"
#include "ui/Keys.h"
#include "ui/ServerRequest.h"
#include "ui/controls/ScrollingText.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"
#include "ui/list/ScrollPage.h"

bool CommentInfoDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addFrame(this, {1144, 784});
  addTitleBar(panel, tr("game_comment_with_player_title"), {572, 722, anchor::center, {1100, titleBarHeight}});
  showHead(add(panel, Avatar::create(80), {147.5, 602.5, anchor::center}), comment_);
  showName(add(panel, NameRow::create(32, 740), {200, 625, anchor::left}), comment_);
  // A comment that was never changed may carry no update time; 0 falls back on the time it was
  // written.
  const int64_t time = comment_.get_update_time() > 0 ? comment_.get_update_time() : comment_.get_create_time();
  const Node* last = addText(panel, LongTime2YMD(time), 32, {200, 582, anchor::left}, colors::grey);
  // Places a piece behind the right edge of the one before: an edge at 400 and a gap of 45 give
  // 445. `last` is held by reference, so it must be set to the newest piece before the next call.
  const auto after = [&last](float gap) { return Place{last->getBoundingBox().right() + gap, 582, anchor::left}; };
  last = addPicture(panel, "game_comment_list_date_icon.png", after(45));
  last = addText(panel, comment_.get_game_time(), 26, after(7), colors::grey);
  last = addPicture(panel, "gamevideocenter_support_icon.png", after(45));
  addText(panel, std::to_string(countOf(comment_.get_laud_num())), 26, after(7), colors::grey);

  const std::string plain = "game_comment_list_item_str_write_bk.png";
  Button* frame = addButton(panel, {plain, "game_comment_list_item_str_select_bk.png", plain}, "",
                            {186, 204, anchor::bottomLeft, {862, 340}});
  ScrollingText* text = add(panel, make<ScrollingText>(), {212, 216, anchor::bottomLeft, {820, 315}});
  // What setText returns decides whether keys can reach the frame. The focus links below ask
  // isFocusEnabled, so this has to be settled before them.
  frame->setFocusEnabled(text->setText(comment_.get_content(), 26));
  frame->setTouchEnabled(false);

  Button* author =
      addButton(panel, plainButton, tr("gamevideo_userinfo_btn_title"), {201, 56, anchor::bottomLeft}, [this] {
        screens::openProfile(comment_.get_account_id());
        dismiss();
      });
  Button* like =
      addButton(panel, plainButton,
                tr(comment_.get_is_laud() == 1 ? "game_comment_cancel_support_lab" : "game_comment_support_lab"),
                {660, 56, anchor::bottomLeft}, [this] { OptionComment("laud", -1); });
  Button* report = addButton(panel, {"comment_info_report_btn_normal.png", "comment_info_report_btn_select.png", ""},
                             "", {1099, 562, anchor::bottomRight}, [this] { GetReportList(); });
  report->setName("report");
  // With the frame out of reach, the two lower buttons and the report button are linked directly,
  // or keys would lead to a widget that takes no focus.
  for (Button* button : {author, like}) button->setUpFocusWidget(frame->isFocusEnabled() ? frame : report);
  frame->setUpFocusWidget(report);
  frame->setDownFocusWidget(author);
  report->setDownFocusWidget(frame->isFocusEnabled() ? frame : author);
  // Down leads back to where the user came from: up from the like button to the report button,
  // then down, ends at the like button again and not at the author's. Coming from the frame
  // changes nothing.
  report->setFocusChangedCallback([=](Widget* lost, Widget* gained) {
    if (gained == report && (lost == author || lost == like)) report->setDownFocusWidget(lost);
  });
  onFocusedKey(frame, keys::up | keys::down, [text](int key) { return scrollPage(text, keys::down.contains(key)); });
  FocusManager::ChangeFocus(author);
  return true;
}

void CommentInfoDialog::GetReportList() {
  if (comment_.get_is_report() > 0) return PopToast(tr("game_comment_reported_tips"));
  askServer(this, ptc::GetReportCommentList(), [this](const ptc::GetReportCommentList::response& reply) {
    make<ReportCommentDialog>(reply.get_report_content(), [this](int reason) { OptionComment("report", reason); })
        ->ownedBy(this)
        ->show();
  });
}

void CommentInfoDialog::OptionComment(const std::string& action, int reason) {
  ptc::ReportOrSupportCommentHttp request;
  request.set_game_id(game_);
  request.set_action(action);
  request.set_account_id(comment_.get_account_id());
  // The id and the reason are sent only when positive. A like passes -1 as its reason and so
  // carries no content id.
  if (comment_.get_id() > 0) request.set_id(comment_.get_id());
  if (reason > 0) request.set_content_id(reason);
  const bool likes = action == "laud";
  const auto done = [this, likes](const ptc::ReportOrSupportCommentHttp::response& reply) {
    if (likes) {
      // Flips before the event goes out, since the cards read the new state from it to count up or
      // down: 1 becomes 0, and anything else becomes 1.
      comment_.set_is_laud(comment_.get_is_laud() != 1);
      emit(events::update_comment_list, comment_);
    } else {
      emit(events::comment_reported, comment_.get_id());
    }
    PopToast(reply.get_msg());
    dismiss();
  };
  // After a failure a report leaves the dialog as it is, so the user can try again. A like tells
  // the others that its state is not known, then closes.
  askServer(this, request, done, FAILURE_TOAST, [this, likes] {
    if (!likes) return;
    emit(events::comment_like_unknown, comment_.get_id());
    dismiss();  // without an answer another press might take the like back; a refused one is another device's
  });
}
