/*
 * Draws one room as a card that a list can use again for another room. Reset() stores the record
 * and asks for a refresh; build() makes the children empty, and fill() writes the record into
 * them, so it relies on build() having run. Between refreshes, a speed result for the room's
 * region renews the quality mark alone.
 */
#include "launch/rooms/RoomItem.h"

#include "core/events/Lobby.h"
#include "core/text/Dates.h"
#include "lobby/speed/RegionSpeed.h"
#include "stream/SessionTexts.h"
#include "ui/controls/LabelFadeout.h"
#include "ui/picture/AnyImageView.h"

bool RoomItem::init() {
  if (!Tile::init()) return false;
  setContentSize(size);
  setClippingEnabled(true);
  setLook(pictures(addNineSlice(this, "", {0, 0, anchor::bottomLeft, size}), "image/gamelist_item_normal.png",
                   "image/gamelist_item_select.png"));
  // Reads room_ at the click, so a card used again joins the room it shows now.
  addClickEventListener([this](Widget*) { joinListedRoom(room_); });
  return true;
}

void RoomItem::build(Node* content) {
  picture_ = add(content, AnyImageView::create(), {5, 5, anchor::bottomLeft, {300, 185}});
  picture_->setFocusEnabled(false);
  name_ = addText(content, "", 30, {315, 165, anchor::left})->setOneLine(470);
  game_ = add(content, LabelFadeout::create(), {315, 120, anchor::left, {520, 38}});
  game_->setFontSize(30);
  region_ = addText(content, "", 30, {315, 75, anchor::left}, colors::grey)->setOneLine(430);
  quality_ = addPicture(content, "", {0, 75, anchor::left});
  seats_ = addLayout(content, {315, 25});
  addPicture(content, "room_time.png", {590, 25});
  time_ = addText(content, "", 30, {615, 25, anchor::left}, colors::grey);
  lock_ = addPicture(content, "room_lock.png", {815, 170});
  full_ = addPicture(content, "room_full.png", {253, 160, anchor::bottomLeft});
  // Tied to the content rather than to the card, because the handler uses children that live no
  // longer than it.
  on(content, events::SPEEDSCENE_SPEEDEVENTNAME, [this](const RegionResult& result) {
    if (result.region == room_.regionId) showQuality();
  });
}

// hasContent() comes first because picture_ is null until build() has run.
void RoomItem::Reset(const LobbyRoom& room) {
  // That of the same room stays until its newer one has come.
  if (hasContent() && !shows(room)) picture_->reuse("image/norva_default_image.png", "");
  // Stored after the check above, which compares the new room with the one shown until now.
  room_ = room;
  refresh();
}

void RoomItem::fill() {
  const LobbyRoom& room = room_;
  // The live picture needs 120 seconds of play: at 119 the title picture is still used, as it is
  // when there is no live one.
  const bool isLive = !room.game.livePic.empty() && room.playSeconds >= 120;
  picture_->setImageURL(isLive ? room.game.livePic : room.game.titlePic, nullptr, !isLive);
  name_->setString(roomNameOf(room));
  game_->setString(room.game.gameName);
  region_->setString(room.regionName);
  time_->setString(playTimeText(room.playSeconds));
  lock_->setVisible(room.hasPassword);
  full_->setVisible(isFull(room));
  // Follows the region's name, since the mark is placed by the width of that text.
  showQuality();

  constexpr int seatsThatFit = 11, fullSize = 5;  // beside the time
  seats_->removeAllChildren();
  const int seats = std::min(room.game.maxPlayer, seatsThatFit);
  // Keeps the row within the width of five seats, 250. Up to 5 seats give a scale of 1, 8 give 5 /
  // 8 = 0.625, and a game for 12 is cut to 11 at about 0.45. The lower bound of 5 also prevents a
  // division by zero.
  seats_->setScale(static_cast<float>(fullSize) / static_cast<float>(std::max(seats, fullSize)));
  for (int seat = 0; seat < seats; ++seat) {
    // Seats are numbered from 0 and may have gaps, so each is looked up among the users instead of
    // filling the first ones.
    const bool isTaken = std::ranges::count(room.users, seat, &DiriziDara::NlsRoomList::RoomUser::seat) > 0;
    addPicture(seats_, isTaken ? "room_preson.png" : "room_noperson.png",
               {50 * static_cast<float>(seat), 0, anchor::left});
  }
}

void RoomItem::showQuality() {
  const int kbps = speedOfRegion(room_.regionId);
  quality_->loadTexture(kbps < 0 ? "server_quality_no.png" : GetNetLevelImg(kbps));
  // The name starts at 315 and the mark stands 20 after its end: a name 100 wide puts it at 435.
  quality_->setPositionX(335 + region_->getContentSize().width);
}
