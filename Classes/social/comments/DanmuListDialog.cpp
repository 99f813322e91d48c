/*
 * Lists the comments the opener passes in and appends further pages as the end comes near. The
 * rows are shared with the opener, so fetched pages go into the same vector and a later dialog
 * given it starts with them. nextPage_ is both the page number and the lock: scrolling takes it,
 * and a full page puts the next number back. A click leads to deletion for the user's own comment
 * and to a player's card for another's.
 */
#include "social/comments/DanmuListDialog.h"

#include "core/ChatLists.h"
#include "core/events/Video.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "protocol/WebProtocol6.h"
#include "social/comments/DanmuListDialogItem.h"
#include "social/comments/FocusBand.h"
#include "social/profile/PlayerCards.h"
#include "ui/Build.h"
#include "ui/ServerRequest.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"

constexpr float width = DanmuListDialogItem::width;
// Also tells whether more is to be expected: 40 rows held mean that page 3 is next, while 45 mean
// that the last page came short and none follows.
constexpr size_t rowsPerPage = 20;

bool DanmuListDialog::init() {
  if (!Dialog::init()) return false;
  setBackgroundType(BACKGROUND_SHADE);
  setDismissOnControllerKey(BUTTON_B);
  Layout* panel = addLayout(nullptr, {0, 0, {}, {width, 1080}});
  addNineSlice(panel, "danmu_dialog_bk.png", {0, 0, anchor::bottomLeft, {width, 1080}});
  list_ = add(panel, ListView::create(), {0, 60, anchor::bottomLeft, {width, 960}});
  setContentNode(panel);
  // Starts just beyond the right edge of a screen 1920 wide; slideIn brings it to 1920 - 713 =
  // 1207.
  add(nullptr, panel, {1920, 0, anchor::bottomLeft});
  setDismissAction(action::moveTo(0.6f, {1920 + width, 0}));

  for (const ptc::userinfo& comment : *rows_) addRow(comment);
  FocusManager::ChangeFocus(list_->getItem(0));
  // The list may have grown when it was open before.
  if (rows_->size() % rowsPerPage == 0) nextPage_ = static_cast<int>(rows_->size() / rowsPerPage) + 1;
  list_->addScrollListener([this](ScrollView*) {
    // The number is taken out before the request leaves, so the scroll events that follow do not
    // ask for the same page twice.
    if (nextPage_ && list_->getInnerContainer()->getPosition().y > -169)
      GetDanMuList(*std::exchange(nextPage_, std::nullopt));
  });
  return true;
}

void DanmuListDialog::slideIn() {
  show(action::moveTo(0.6f, {1920 - width, 0}));
}

void DanmuListDialog::addRow(const ptc::userinfo& comment) {
  auto* row = add(list_, make<DanmuListDialogItem>(comment), {});
  row->addClickEventListener([this, row](Widget*) { clicked(row->getComment()); });
  // A row reached by key with its bottom at 50, under the edge at 60, is scrolled until it rests
  // at 169. At the upper end 851 lets a row of the full height 169 end exactly at 1020.
  FocusBand{60, 169, 1020, 851}.keep(row, list_);
}

void DanmuListDialog::clicked(const ptc::userinfo& comment) {
  if (comment.get_id() == MyUser::getAccountID()) {
    const auto erase = [this, id = comment.get_danmu_id()] {
      emit(events::del_danmaku, id);
      dismiss();
    };
    askUser(aboveAll(this), tr("gamevideo_del_danmu_tips"),
            {{tr("common_cancel")}, {tr("myvideo_del_video_lab"), erase, true}});
    return;
  }
  // The opener hears of the end when the card closes.
  auto* card = make<VideoUserinfoDialog>(comment);
  // The listener is handed over before it is cleared here, and cleared before dismiss; otherwise
  // the opener would hear of the end while the card is still open.
  card->setOnDismissListener(getOnDismissListener());
  setOnDismissListener(nullptr);
  card->show();
  dismiss();
}

void DanmuListDialog::GetDanMuList(int page) {
  ptc::GetDanmuList request;
  request.set_rows(rowsPerPage);
  request.set_page(page);
  request.set_video_id(video_);
  request.set_type(type_);
  askServer(this, request, [this, page](const ptc::GetDanmuList::response& reply) {
    const auto& arrived = reply.get_account_info().get_danma_data();
    for (const ptc::userinfo& comment : arrived) {
      rows_->push_back(comment);
      addRow(comment);
      ptc::userinfo author = comment;  // it says nothing of the user's remark
      if (author.get_remark_name().empty())
        author.set_remark_name(ChatLists::getUserinfoById(author.get_id()).get_remark_name());
      ChatLists::SaveUserinfo(author);
    }
    if (arrived.size() == rowsPerPage) nextPage_ = page + 1;
  });
}
