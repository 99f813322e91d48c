/*
 * Draws one player as a tile with a head, a name and a line of state. setData fills all three and
 * keeps the record, from which the listeners set up in init redraw later: an avatar event looks up
 * the best record again, an online event rewrites just the last line.
 */
#include "social/friends/FriendChatItem.h"

#include "core/events/Social.h"
#include "core/text/Texts.h"
#include "social/Players.h"
#include "ui/Build.h"

bool FriendChatItem::init() {
  if (!Tile::init()) return false;
  setContentSize(Size{613, 154});
  setLook(pictures(addNineSlice(this, "", {0, 0, anchor::bottomLeft, getContentSize()}),
                   "image/gamelist_item_normal.png", "image/gamelist_item_select.png"));
  avatar_ = add(this, Avatar::create(118, 135), {77, 77, anchor::center});
  name_ = add(this, NameRow::create(32, 434), {161, 91, anchor::bottomLeft});
  state_ = addText(this, "", 32, {161, 48, anchor::left}, colors::grey);
  on(this, events::update_chat_avatar_action, [this] { setData(bestRecordOf(user_)); });
  on(this, events::update_friend_online_status, [this] { showState(); });
  return true;
}

void FriendChatItem::setData(const ptc::userinfo& user) {
  user_ = user;
  showHead(avatar_, user_);
  showMarked(name_, user_, user_.get_remark_name().empty() ? user_.get_nickname() : user_.get_remark_name());
  showState();
}

void FriendChatItem::showState() {
  // A reason to recommend the player takes the place of their state, but not for the assistant
  // account.
  const bool recommended = !user_.get_recommend_reason().empty() && user_.get_id() != assistantAccount;
  state_->setString(
      GetSubUTF8String(recommended ? user_.get_recommend_reason() : stateTextOf(user_.get_id()), 32, 434));
}

void FriendChatItem::setGray() {
  FindAllNodeWithNode(avatar_, NodeToGray, true);
}
