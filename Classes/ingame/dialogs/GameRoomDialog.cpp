/*
 * Lays out what the room dialogs for players and for watchers have in common: the row of seats and
 * the line with region and playing time.
 */
#include "ingame/dialogs/GameRoomDialog.h"

#include "core/text/Dates.h"
#include "stream/GameUserHeaderImage.h"

void GameRoomDialog::addSeats(Node* panel, float y, std::function<void(const GameUser&)> onClick) {
  const int seats = session_->getGameMaxPlayerCount();
  for (int seat = 0; seat < seats; ++seat) {
    const GameUser user = session_->getUserByIndex(seat);
    // Centres the row on 550: four seats stand at 340, 480, 620 and 760.
    const Place place{620.f - 70 * seats + 140 * seat, y, anchor::center};
    if (!user.Valid() && session_->WhetherObserveGame()) {  // a watcher invites nobody
      addPicture(panel, "image/game_player_info_null.png", place);
      continue;
    }
    // The user is copied, so a click concerns whoever held the seat when the row was built.
    add(panel, GameUserHeaderImage::create(user), place)->addClickEventListener([this, user, onClick](Widget*) {
      onClick(user);
      dismiss();
    });
  }
}

Text* GameRoomDialog::addRegionAndTime(Node* panel, float y) {
  Text* region = addText(panel, session_->getRegionName(), 32, {0, y, anchor::left})->setOneLine(600);
  // The label is placed only after its width is known, to centre the whole line on 550. A region
  // 253 wide puts the first icon at 250, the name at 296, the clock at 619 and the time at 665.
  const float width = region->getContentSize().width, left = 550 - (width + 347) / 2, clock = left + width + 116;
  region->setPositionX(left + 46);
  addPicture(panel, "gamequeue_server_icon.png", {left, y});
  addPicture(panel, "gamequeue_time.png", {clock, y});
  return addText(panel, hoursAndMinutesText(session_->getGameElapsedTime()), 32, {clock + 46, y, anchor::left});
}
