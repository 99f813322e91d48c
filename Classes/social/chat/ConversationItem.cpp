/*
 * Draws one entry of the chat's column: the picker, if the partner has no id, or a partner with
 * avatar, status and unread count. showPartner decides what the entry contains, showTab how it
 * joins the page beside it. Events tell the entries of each other's presses and of the column's
 * focus, while news about records, status and unread messages redraws the content.
 */
#include "social/chat/ConversationItem.h"

#include "core/ChatLists.h"
#include "core/events/Social.h"
#include "core/text/NorvaLanguage.h"
#include "social/Players.h"
#include "ui/hints/NumberBadge.h"

static std::string statusIconOf(const ChatMessageStatus& status) {
  if (status.gamestatus.empty()) return status.state == 1 ? "chat_status_icon_line.png" : "chat_status_icon_unline.png";
  // The status is a readable text, so a watcher is recognized by the translated label within it.
  // Any other text that isn't empty counts as playing.
  const bool watches = status.gamestatus.find(tr("friend_observering_lab")) != std::string::npos;
  return watches ? "chat_status_icon_oberver.png" : "chat_status_icon_gameing.png";
}

Layout* addLine(Node* parent, const Place& place, Color color) {
  Layout* line = addLayout(parent, place);
  line->setBackgroundColor(color);
  return line;
}

bool ConversationItem::init() {
  if (!Tile::init()) return false;
  setContentSize(size);
  setLook([this](bool pressed) {
    pressed_ = pressed;
    showTab();
    if (pressed) emit(events::update_foucse_bk_by_point, this);
  });
  // A press on one entry takes the pressed look from the others, except from one that has the
  // focus. The sender skips itself, or it would undo its own press.
  on(this, events::update_foucse_bk_by_point, [this](const ConversationItem* pressed) {
    if (pressed != this && !isFocused()) onPressStateChangedToNormal();
  });

  on(this, events::update_foucse_bk, [this](bool columnHasFocus) {
    columnHasFocus_ = columnHasFocus;
    showTab();
  });
  return true;
}

// The pictures are added from back to front, so the lines, badge and status lie above the
// backgrounds. The handlers belong to the content, as they use its nodes.
void ConversationItem::build(Node* content) {
  background_ = addNineSlice(content, "chat_message_dialog_column_top_normal.png", {0, 0, anchor::bottomLeft, size});
  selection_ = addNineSlice(content, "chat_message_dialog_column_top_select.png", {0, 0, anchor::bottomLeft, size});
  addFriend_ = addPicture(content, "chat_add_frient_btn_normal.png", {59.5, 58.5});
  avatar_ = add(content, Avatar::create(76, 87.5), {59.5, 58.5, anchor::center});
  rightLine_ = addLine(content, {119, 0, anchor::bottomRight, {2, 117}});
  bottomLine_ = addLine(content, {0, 0, anchor::bottomLeft, {119, 2}});
  topLine_ = addLine(content, {0, 117, anchor::topLeft, {119, 2}});
  unread_ = add(content, NumberBadge::create(), {54, 76, anchor::bottomLeft});
  status_ = addPicture(content, "chat_status_icon_unline.png", {71, 14, anchor::bottomLeft});
  on(content, events::update_friend_online_status, [this] { refresh(); });
  on(content, events::update_chat_avatar_action, [this] { refresh(); });
  on(content, events::update_chat_converstation_new_msg_unread, [this] { showPartner(); });
}

void ConversationItem::setData(const ptc::userinfo& partner) {
  // It was to open the conversation that was here.
  if (partner_.get_id() > 0 && partner_.get_id() != partner.get_id()) dropFinger();
  partner_ = partner;
  refresh();
}

void ConversationItem::fill() {
  partner_ = bestRecordOf(partner_);
  // Comes before showTab, which reads the avatar's visibility to decide on the top line.
  showPartner();
  showTab();
}

void ConversationItem::setIsCurrentPage(bool current) {
  current_ = current;
  refresh();
}

void ConversationItem::showPartner() {
  const int account = partner_.get_id();
  addFriend_->setVisible(account <= 0);
  avatar_->setVisible(account > 0);
  status_->setVisible(account > 0 && account != assistantAccount);
  // The picker keeps the textures from build and needs no status or count.
  if (account <= 0) return;
  background_->loadTexture("chat_message_dialog_avatar_list_bk.png");
  selection_->loadTexture("chat_message_dialog_avatar_select_bk.png");
  showHead(avatar_, partner_);
  status_->loadTexture(statusIconOf(ChatLists::statusOf(account)));
  const ptc::userinfo* conversation = ChatLists::findConversation(account);
  // The open conversation shows 0, whatever the store still counts, and so does a partner without
  // a stored conversation.
  unread_->show(conversation && !current_ ? conversation->get_unreadnum() : 0, 99);
}

void ConversationItem::showTab() {
  // The focus and press events can arrive before the content is built, when the pointers below are
  // still null.
  if (!hasContent()) return;
  // A joined entry loses its right line and gains the lines above and below, so it looks like a
  // tab open towards the page.
  const bool joined = current_ || pressed_;
  topLine_->setVisible(joined && avatar_->isVisible());  // the first entry ends with the dialog
  bottomLine_->setVisible(joined);
  rightLine_->setVisible(!joined);
  selection_->setVisible(pressed_);
  background_->setVisible(columnHasFocus_ && !current_);
}
