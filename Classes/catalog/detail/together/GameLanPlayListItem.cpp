/*
 * Lays out one row with avatar, name, region and status. setData fills it and remembers the
 * account, so that a later status event can refresh that one text without new data.
 */
#include "catalog/detail/together/GameLanPlayListItem.h"

#include "core/events/Social.h"
#include "ui/Build.h"
#include "ui/player/OnlineStatus.h"
#include "ui/player/PlayerMarks.h"

bool GameLanPlayListItem::init() {
  if (!Tile::init()) return false;
  constexpr float middle = 59;
  setContentSize(1401, 118);
  Node* frame = addNineSlice(this, "adv_set_item_bk.png", {700.5, middle, anchor::center, {1461, 182}});
  // The frame shows only while pressed. It is larger than the row, reaching 30 beyond it at the
  // sides and 32 above and below.
  setLook([frame](bool pressed) { frame->setVisible(pressed); });
  avatar_ = add(this, Avatar::create(80), {100, middle, anchor::center});
  name_ = add(this, NameRow::create(36, 520), {171, middle, anchor::left});
  region_ = addText(this, "", 36, {regionX, middle, anchor::center})->setOneLine(260);
  status_ = addText(this, "", 32, {statusX, middle, anchor::center}, colors::grey);
  // Lies just below the row, in the gap that the list's cells of 123 leave under a height of 118.
  rule_ = addPicture(this, "gamedetail_rank_line.png", {700.5, -3, anchor::bottom, {1341, 2}});
  on(this, events::update_friend_online_status, [this] { showStatus(); });
  return true;
}

void GameLanPlayListItem::setData(const Account& account, bool isLast) {
  // Must come before showStatus, which looks the state up by this id.
  account_ = account.get_id();
  showHead(avatar_, account);
  showName(name_, account);
  region_->setString(account.get_region().get_name());
  rule_->setVisible(!isLast);
  showStatus();
}

void GameLanPlayListItem::showStatus() {
  status_->setString(stateTextOf(account_));
}
