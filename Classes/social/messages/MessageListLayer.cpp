/*
 * Requests messages one page at a time, lists their titles and shows one of them in the detail
 * pane. The buttons and the triggers both change page through getMessageList, whose reply showPage
 * turns into rows. ReadMessage moves the selection, be it for a click, for the first row of a new
 * page or for focus that rests on a row. The restTimer belongs to the row last focused, so it is
 * cancelled before that row can go.
 */
#include "social/messages/MessageListLayer.h"

#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/text/Figures.h"
#include "core/text/NorvaLanguage.h"
#include "social/messages/MessageDetail.h"
#include "social/messages/MessageListItemLayout.h"
#include "ui/Build.h"
#include "ui/FitWidth.h"
#include "ui/Keys.h"
#include "ui/ServerRequest.h"
#include "ui/controls/LoadState.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/JoystickTipsWidget.h"

constexpr int rowsPerPage = 7;
static const std::string restTimer = "ReadMessage";

bool MessageListLayer::init() {
  if (!Layer::init()) return false;
  addScreenTitle(this, tr("message_list_scene_title"));
  addHintBar(this, {AXIS_LEFT_TRIGGER, BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER, AXIS_RIGHT_TRIGGER});
  empty_ = addEmptyHint(this, tr("message_list_empty_tips"), {960, 576});
  content_ = addLayout(this, {});
  content_->setVisible(false);
  rows_ = addLayout(content_, {59, 261, anchor::bottomLeft, {814, 672}});
  detail_ = add(content_, make<MessageDetail>(), {});
  pageLabel_ = addText(content_, "", 30, {461, 155, anchor::bottom}, colors::grey);
  addButton(content_, smallTitleButton, tr("prepage_lab"), {83, 110, anchor::bottomLeft, {295, 128}},
            [this] { getMessageList(page_ - 1); });
  addButton(content_, smallTitleButton, tr("nexpage_lab"), {548, 110, anchor::bottomLeft, {295, 128}},
            [this] { getMessageList(page_ + 1); });
  onKey(this, keys::triggers, [this](int key) { getMessageList(page_ + (key == AXIS_LEFT_TRIGGER ? -1 : 1)); });
  // The range check lets this first request through because pageCount_ starts at 1.
  getMessageList(1);
  NorvaAnalytics(3);
  return true;
}

void MessageListLayer::getMessageList(int page) {
  if (page < 1) return PopToast(tr("not_page_up"));
  if (page > pageCount_) return PopToast(tr("not_page_down"));
  unschedule(restTimer);
  ptc::get_messagelist request;
  request.set_page(page);
  request.set_rows(rowsPerPage);
  askServer(
      this, request, [this](const ptc::get_messagelist::response& reply) { showPage(reply.get_msg_list()); },
      FAILURE_RETRY_ON_PAGE);
}

void MessageListLayer::showPage(const ptc::get_messagelist::response::messagelist& list) {
  // The page number comes from the reply, not from the request. The upper limit leaves room for
  // page_ + 1 in the next-page handlers without overflow.
  page_ = std::clamp(list.get_page(), 1, INT_MAX - 1);
  const int total = countOf(list.get_total());
  // Rounds up: 14 messages make 2 pages, 15 make 2 + 1 = 3. None make 0, so a further request for
  // page 1 is refused as well.
  pageCount_ = total / rowsPerPage + (total % rowsPerPage > 0);
  pageLabel_->setString(sf(tr("payhistory_page_tips_lab"), page_, pageCount_));
  fitWidth(pageLabel_, 190);
  const auto& messages = list.get_msg_list();
  empty_->setEmpty(messages.empty());
  content_->setVisible(!messages.empty());
  unschedule(restTimer);  // its row goes, and an empty page brings no other
  // Cleared along with the rows, or ReadMessage below would call setSelect on a row that has been
  // removed.
  selected_ = nullptr;
  rows_->removeAllChildren();
  for (int i = 0; i < std::min<int>(std::ssize(messages), rowsPerPage); ++i) {
    auto* row = add(rows_, make<MessageListItemLayout>(messages[i]), {0, 576.f - 96 * i, anchor::bottomLeft});
    row->addClickEventListener([this, row](Widget*) { ReadMessage(row); });
    row->setFocusChangedCallback([this, row](Widget*, Widget* gained) {
      if (gained != row) return;
      // Moving on to another row starts the 0.8 seconds afresh, so rows that are merely passed are
      // not opened.
      unschedule(restTimer);
      scheduleOnce(restTimer, 0.8f, [this, row](float) { ReadMessage(row); });
    });
    // Or the key would lead to the button of the message before.
    onFocusedKey(row, keys::right, [this, row] {
      if (isScheduled(restTimer)) ReadMessage(row);
      return false;
    });
    if (i > 0) continue;
    FocusManager::ChangeFocus(row);
    ReadMessage(row);
  }
}

void MessageListLayer::ReadMessage(MessageListItemLayout* row) {
  unschedule(restTimer);
  // The old row is unmarked first, so reading the row that is already selected leaves it marked.
  if (selected_) selected_->setSelect(false);
  (selected_ = row)->setSelect(true);
  detail_->show(row->message);
}
