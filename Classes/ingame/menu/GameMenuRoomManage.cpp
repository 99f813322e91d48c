/*
 * Builds the room's row with its player count, and the menu behind it: chat, invitation, the room
 * itself and one row for each seat. The rows show who plays now and update themselves with each
 * player notice, for as long as they exist. What a click on a seat does depends on whether the
 * user is seated, whether they hold seat 0 and whether the seat is taken.
 */
#include "ingame/menu/GameMenuRoomManage.h"

#include "core/user/MyUser.h"
#include "ingame/dialogs/GameRoomManageDialog.h"
#include "ingame/menu/GameMenuRows.h"
#include "ui/Listen.h"
#include "ui/player/NameRow.h"

namespace {

constexpr float width = 365;

GameMenuItem* indented(GameMenuItem* row) {
  // The title moves right from its usual 22 to leave the icon room.
  row->title()->setPositionX(70);
  return row;
}

/// Now, and whenever the game server has told who plays.
void followPlayers(Node* node, const std::function<void()>& show) {
  show();
  on<I_GsNotify::kPlayerInfo>(node, show);
}

/// Watchers have no say.
bool isSeated(const GameSceneParam& session) {
  const int seat = session.getOwnUser().seat;
  // At least four seats count, so a game whose record names no maximum still accepts seats 0 to 3.
  // With a maximum of 8, seats 0 to 7 do.
  return seat >= 0 && seat < std::max(4, session.getGameMaxPlayerCount());
}

GameMenuItem* GameMenuRoomManageChatItem() {
  return indented(requestRow(tr("game_menu_room_chat"), events::GAMESCENE_STANDARD_ROOM_CHAT, width));
}

GameMenuItem* GameMenuRoomInviteItem() {
  return indented(requestRow(tr("game_menu_room_invite_chat"), events::GAMESCENE_STANDARD_ROOM_INVITE_CHAT, width));
}

GameMenuItem* roomRow(GameSceneParam* session) {
  const auto open = [session] {
    // Tested at the click and not when the row is made, because the user may change places while
    // the menu is open.
    if (isSeated(*session)) GameRoomManageDialog::create(session)->show();
  };
  GameMenuItem* row = indented(GameMenuItem::create(tr("game_menu_room_manage_sub"), open, width));
  addPicture(row, "game_room_manage.png", {30, 38});
  if (session->WhetherNeedPasswd()) addPicture(row, "game_room_passwd.png", {260, 38});
  Node* full = addPicture(row, "game_room_forbid.png", {315, 38});
  followPlayers(row, [=] {
    const int seats = session->getGameMaxPlayerCount();
    // Without the test for zero, a game that names no maximum would show as full even with nobody
    // in it.
    full->setVisible(seats > 0 && session->getUserCount() >= seats);
  });
  return row;
}

void chooseSeat(GameSceneParam* session, int seat) {
  if (!isSeated(*session)) return;
  // Seat 0 belongs to the master.
  const bool master = session->getOwnUser().seat == 0;
  if (const GameUser user = session->getUserByIndex(seat); user.Valid())
    return showPlayerInfo(session, user.accountId, master && seat != 0);
  // A free seat leads to the question about swapping; the master gets a wording of their own.
  askToSwapSeats(master ? "game_menu_room_manage_sureto_swap_pos_by_master" : "game_menu_room_manage_sureto_swap_pos",
                 seat);
}

GameMenuItem* GameMenuRoomManageItem(GameSceneParam* session, int seat) {
  GameMenuItem* row = GameMenuItem::create(
      "", [=] { chooseSeat(session, seat); }, width);
  ImageView* icon = addPicture(row, "", {35, 35, anchor::center, {60, 68}});
  NameRow* name = add(row, NameRow::create(36, width - 75), {70, 37, anchor::left});
  followPlayers(row, [=] {
    const GameUser user = session->getUserByIndex(seat);
    // The user's own seat has a special icon. The others count from one, so seat 0 loads
    // game_room_p1.png.
    icon->loadTexture(user.accountId == MyUser::getAccountID() ? "game_room_my.png"
                                                               : sf("game_room_p%d.png", seat + 1));
    name->show(user.Valid() ? user.nickname : "--", membershipInLobby(user.vipLevel, user.svipLevel), user.faithLevel,
               user.faithIcon);
  });
  return row;
}

}  // namespace

GameMenuItem* GameMenuRoomManage(GameSceneParam* session) {
  GameMenuItem* row = GameMenuItem::create(tr("game_menu_room_manage"));
  Text* count = row->addValue("");
  // The text is a child of the row and the listener is bound to the row, so the captured pointer
  // lasts as long as the updates do.
  followPlayers(row, [=] {
    const int seats = session->getGameMaxPlayerCount();  // some games' records name none
    count->setString(seats > 0 ? sf("%d/%d", session->getUserCount(), seats) : "");
  });
  return row->opens([session] {
    GameMenuItem::Rows rows{GameMenuRoomManageChatItem(), GameMenuRoomInviteItem(), roomRow(session)};
    // Rows are made anew at each opening, with the maximum known by then. If that is zero, just
    // the three fixed rows show.
    for (int seat = 0; seat < session->getGameMaxPlayerCount(); ++seat)
      rows.push_back(GameMenuRoomManageItem(session, seat));
    return rows;
  });
}
