/*
 * Draws one message as a row with an avatar and a bubble that holds a voice message, an
 * invitation, an action card or plain text. init chooses the kind; the method for it fills
 * content_, sets any click and returns the bubble's size, from which init sizes the bubble and the
 * row and places the avatar and the send state. fromSide mirrors positions, so both sides of a
 * conversation share the same numbers. What happens later, such as playback or the result of
 * sending, arrives as events that reach many rows, so a row checks whether it is meant.
 */
#include "social/chat/ChatMessageListDialogItem.h"

#include "Android/Toast.h"
#include "core/NumberedActions.h"
#include "core/Screens.h"
#include "core/events/Social.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "social/Players.h"
#include "social/chat/ChatSender.h"
#include "social/chat/ConversationItem.h"
#include "social/chat/VoiceMessages.h"
#include "ui/picture/AnyImageView.h"

namespace {

const std::string playTimer = "playing";
constexpr float lineWidth = 820;
constexpr float bubbleSide = 96, textSide = 138;  // from the row's edge
constexpr Color dividerColor{126, 133, 136, 255};

/// Without empty lines, and no more than a bubble can hold.
std::string readable(const std::string& text) {
  // Length is cut first and lines afterwards, so a short text of many lines is bounded too: 45
  // lines become 30, the last with dots added.
  constexpr size_t mostLines = 30;
  std::vector<std::string> lines;
  splitString(CutStringWithEnd(text, 1000), "\n", lines);
  if (lines.size() > mostLines) {
    lines.resize(mostLines);
    lines.back() += "...";
  }
  std::string all;
  for (const std::string& line : lines) all += (all.empty() ? "" : "\n") + line;
  return all;
}

// Cut to 100 units before the width is measured, so a huge text costs little. The 30 matches the
// text size with which the callers draw the result.
std::string oneLine(const std::string& text, float width) {
  std::string line = firstUnits(text, 100);
  std::ranges::replace(line, '\n', ' ');
  return GetSubUTF8String(line, 30, width);
}

// Serves both to store the mark and to look it up. With another key, messages already heard would
// show their red dot again.
std::string heardKeyOf(const std::string& fileId) {
  constexpr char CustomChatVoiceStatus[] = "Chat_Message_voice_read_status_%s";
  return sf(CustomChatVoiceStatus, firstUnits(fileId, 512));
}

}  // namespace

// The assistant may start any action. For other senders an action that the table lists must have
// Risk::none; one that it doesn't list passes.
bool mayRunAction(int action, int sender) {
  const NumberedAction* about = clientActions().find(action);
  return sender == assistantAccount || !about || about->risk == Risk::none;
}

bool ChatMessageListDialogItem::init() {
  if (!Tile::init()) return false;
  LOG(INFO) << "CHATMESSAGE===>" << message_.get_text().size() << " bytes of " << message_.get_from();
  content_ = addLayout(this, {0, 20});
  // Added before the body so that it lies behind it. Its size is known only once the body has been
  // built, and is set further down.
  ImageView* bubble =
      addNineSlice(content_, "", fromSide(bubbleSide, 0, 0), own_ ? Rect{14, 24, 20, 10} : Rect{40, 20, 10, 10});
  setLook(own_
              ? pictures(bubble, "chatmessage_list_item_self_bk_normal.png", "chatmessage_list_item_self_bk_select.png")
              : pictures(bubble, "danmu_item_bk_normal.png", "danmu_item_bk_select.png"));

  // An own message with an action shows as plain text.
  const bool hasAction = !own_ && (message_.get_action_type() > 0 || !message_.get_action_title().empty());
  // The order decides when several marks are set: a voice message stays one even if it is also
  // flagged as an invitation.
  const Size size = message_.get_type() == "Voice" ? addVoice()
                    : message_.get_isInvite() == 1 ? DisplayInviteLayout()
                    : hasAction                    ? addActionCard()
                                                   : addText();
  bubble->setContentSize(size);
  content_->setContentSize(Size{width, size.height});
  setContentSize(Size{width, size.height + 45});
  // Comes after the body, as the mark stands beside the finished bubble. A status of 0 gets no
  // mark.
  if (own_ && message_.get_send_status() > 0) addSendState(size);

  avatar_ = add(content_, Avatar::create(76, 87.5), {own_ ? width - 50 : 50, size.height - 38, anchor::center});
  showHead(avatar_, sender_);
  on(this, events::update_chat_avatar_action, [this] { showHead(avatar_, bestRecordOf(sender_)); });
  return true;
}

void ChatMessageListDialogItem::setAvatarClick(OnClick onClick) {
  avatar_->setTouchEnabled(true);
  avatar_->addClickEventListener(onClick);
}

// For an own message the distance counts from the right edge and the anchor flips, so a body at
// 138 grows leftwards from there; for others it grows rightwards from 138.
Place ChatMessageListDialogItem::fromSide(float distance, float y, float anchorY, Size size) const {
  return {own_ ? width - distance : distance, y, Point{own_ ? 1.f : 0.f, anchorY}, size};
}

Text* ChatMessageListDialogItem::addBody(const std::string& text, float fontSize, float y) {
  Text* body = ::addText(content_, "", fontSize, fromSide(textSide, y, 0), Color::white, HorizontalAlignment::left);
  body->setMaxLineWidth(lineWidth);
  body->setLineSpacing(5);
  // Set after the line width and spacing, because the callers read the resulting size at once.
  body->setString(readable(text));
  return body;
}

Size ChatMessageListDialogItem::addText() {
  const Size text = addBody(message_.get_text(), 30, 24)->getContentSize();
  // Even an empty text gets a bubble of 96 by 92, which makes the row 137 high.
  return {std::max(text.width, 30.f) + 66, std::max(text.height, 44.f) + 48};
}

Size ChatMessageListDialogItem::addVoice() {
  const std::string fileId = message_.get_uuid();
  // The length comes with the message. It is clamped before the cast, so neither a negative nor a
  // huge value reaches the width below.
  const int seconds = static_cast<int>(std::clamp<int64_t>(message_.get_duration(), 0, 60));
  const Size text = addBody(message_.get_text(), 30, 26)->getContentSize();
  // The width grows with the length: 30 seconds give 519 and 60 give 1038, while 15 would give
  // 259.5 and are raised to 263. A wide text can stretch it further.
  const Size bubble{std::max({seconds / 60.f * 1038, 263.f, text.width + 66}), text.height + 124};
  const float y = text.height + 86;

  const bool read = message_.get_isread() != 0;
  const char* icon = own_ ? (read ? "chat_voice_mesasge_read_self_icon.png" : "chat_voice_mesasge_unread_self_icon.png")
                          : (read ? "chat_voice_mesasge_read_icon.png" : "chat_voice_mesasge_unread_icon.png");
  voiceIcon_ = addPicture(content_, icon, fromSide(textSide, y, 0.5));
  playing_ = SceneFile::load(own_ ? "ChatMessageVoicePlaySelfLayer.csb" : "ChatMessageVoicePlayingLayer.csb");
  add(content_, playing_.node, fromSide(textSide, y, 0.5))->setVisible(false);
  ::addText(content_, sf(tr("chat_voice_time_lab"), seconds), 30, fromSide(249, y, 0.5));
  addLine(content_, fromSide(textSide, text.height + 47, 0, {bubble.width - 62, 2}), dividerColor);
  ImageView* unheard =
      addPicture(content_, "redpoint_img.png", fromSide(bubbleSide + bubble.width + 10, bubble.height, 1));
  unheard->setVisible(!own_ && KeyValueStore::getInstance().getString(heardKeyOf(fileId)).empty());

  addClickEventListener([this, fileId, unheard](Widget*) {
    // Stored on the click, whether or not the playback then succeeds.
    if (!own_) KeyValueStore::getInstance().setString(heardKeyOf(fileId), "1");
    unheard->setVisible(false);
    playVoiceMessage(fileId, own_);
  });
  // Every voice row hears of each start. The one with that path begins to move and the others
  // stop, so two rows don't seem to play at once.
  on(this, events::update_chat_voice_msg_playing_run_action,
     [this, path = voicePathOf(fileId), seconds](const std::string& started) {
       started == path ? showPlaying(seconds) : stopVoicePlayStatusAnim();
     });
  on(this, events::update_chat_voice_msg_playing_status, [this] { stopVoicePlayStatusAnim(); });
  on(this, events::update_chat_voice_msg_playing_status_by_fileid, [this] { stopVoicePlayStatusAnim(); });
  return bubble;
}

// Also runs when the same message is played again, so the old timer goes first; it would end the
// new display too early. A message of 12 seconds gets 13.
void ChatMessageListDialogItem::showPlaying(int seconds) {
  voiceIcon_->setVisible(false);
  playing_.node->setVisible(true);
  playing_.timeline->play(0, 120, true);
  // The length is rounded down, and the end may never be told.
  unschedule(playTimer);
  scheduleOnce(playTimer, seconds + 1.f, [this](float) { stopVoicePlayStatusAnim(); });
}

// Called on rows that aren't playing as well, so each step must do no harm when repeated.
void ChatMessageListDialogItem::stopVoicePlayStatusAnim() {
  unschedule(playTimer);
  voiceIcon_->setVisible(true);
  playing_.node->setVisible(false);
  playing_.timeline->stop();
}

Size ChatMessageListDialogItem::DisplayInviteLayout() {
  const std::string password = oneLine(message_.get_roompwd(), 400);
  Layout* card = addLayout(content_, fromSide(textSide, 16, 0));
  AnyImageView* picture = add(card, AnyImageView::create(), {0, 61, anchor::bottomLeft, {192, 108}});
  // Before the address is set, as that comes from the message and so from its sender.
  picture->setOwnServersOnly();
  picture->setImageURL(message_.get_title_pic());
  const Text* game =
      ::addText(card, sf(tr("chat_message_invite_game_lab"), oneLine(message_.get_short_game_name(), 400)), 30,
                {210, 126, anchor::bottomLeft});
  const Text* entry = ::addText(
      card,
      password.empty() ? tr("chat_message_invite_no_pwd_tips") : sf(tr("chat_message_invite_room_pwd_lab"), password),
      30, {210, 104, anchor::topLeft});
  // The texts begin at 210 and leave 21 at the right: a widest text of 300 gives a card of 531 and
  // a bubble of 593.
  const float cardWidth = std::max(game->getContentSize().width, entry->getContentSize().width) + 231;
  card->setContentSize(Size{cardWidth, 169});
  addLine(card, {0, 46, anchor::bottomLeft, {cardWidth, 2}}, dividerColor);
  ::addText(card, tr("chat_message_invite_room_lab"), 30, {0, 0, anchor::bottomLeft}, colors::grey);
  if (!own_) ::addText(card, tr("chat_message_click_join_lab"), 30, {cardWidth, 0, anchor::bottomRight}, colors::grey);

  addClickEventListener([this](Widget*) {
    // The sender has no use for joining, so their own invitation only explains itself.
    if (own_) return PopToast(tr("chat_message_invite_click_tips"));
    emit(events::friend_invite_join_room, message_);
  });
  return {cardWidth + 62, 205};
}

Size ChatMessageListDialogItem::addActionCard() {
  const int action = message_.get_action_type();
  const std::string tip = action > 0 ? oneLine(message_.get_action_tip(), lineWidth) : "";
  // The strip with the tip and its line takes up the lowest 62, so the body starts above it.
  // Without an action there is no strip.
  const float bodyY = action > 0 ? 80 : 16;
  const Size body = addBody(message_.get_text(), 30, bodyY)->getContentSize();
  Size title;
  if (!message_.get_action_title().empty())
    title = addBody(CutStringWithEnd(message_.get_action_title(), 100), 36, bodyY + body.height + 16)->getContentSize();
  const float inner = std::max({200.f, body.width, title.width, GetTextDisplayLength(tip, 30)});

  if (action > 0) {
    ::addText(content_, tip, 30, {textSide + inner, 12, anchor::bottomRight}, {148, 143, 142, 255});
    // Placed from the left without fromSide, which holds only because init calls this method for
    // other people's messages alone.
    addLine(content_, {textSide, 62, anchor::bottomLeft, {inner, 2}}, dividerColor);
    addClickEventListener([this, action](Widget*) {
      if (!mayRunAction(action, message_.get_from())) {
        // The entry can be read without a check: an action missing from the table isn't refused.
        LOG(WARNING) << "Action " << action << ", " << clientActions().find(action)->name << ", refused from "
                     << message_.get_from();
        return;
      }
      screens::GoAnyWhere(action, message_.get_action_param());
      // Tells the chat to close, now that the action leads elsewhere.
      emit(events::DIALOG_CLICK_ACTION);
    });
  }
  // The title starts 16 above the body, leaving 20 over it. With an action, a body of 40 and a
  // title of 50, the height is 206.
  return {inner + 66, bodyY + body.height + title.height + 36};
}

void ChatMessageListDialogItem::addSendState(Size bubble) {
  const Place place = fromSide(bubbleSide + bubble.width + 20, bubble.height / 2, 0.5);
  const SceneFile sending = SceneFile::load("ChatMessageSendingLayer.csb");
  add(content_, sending.node, place)->setName("sending");
  sending.timeline->play(0, 81, true);
  ImageView* failed = addPicture(content_, "chat_message_send_fail_icon.png", place);
  failed->setName("failed");

  // Both marks share one place, so at most one of them may show.
  const auto showState = [=](bool onItsWay, bool lost) {
    sending.node->setVisible(onItsWay);
    if (!onItsWay) sending.timeline->stop();
    failed->setVisible(lost);
  };
  // init calls this only for a status above 0. Here 1 means on its way, and anything else counts
  // as failed.
  showState(message_.get_send_status() == 1, message_.get_send_status() != 1);
  on(this, events::update_chat_send_msg_status, [this, showState](const ChatMessageStatus& result) {
    // The result reaches every row that waits for one, so it is matched by the message's id.
    if (result.name != messageIdOf(message_)) return;
    // Any answer ends the waiting; a state of 0 leaves neither mark.
    showState(false, result.state != 0);
  });
}
