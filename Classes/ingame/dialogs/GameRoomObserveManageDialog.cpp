/*
 * Shows the room to a watcher and offers a way to a seat. Pressing the button first asks the lobby
 * where the user is waiting, and that answer decides between asking the scene for a seat and
 * asking the user to leave the wait.
 */
#include "ingame/dialogs/GameRoomObserveManageDialog.h"

#include "launch/rooms/Rooms.h"
#include "lobby/NLS.h"
#include "lobby/Questions.h"
#include "lobby/RunningGames.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/PressRules.h"

bool GameRoomObserveManageDialog::init() {
  if (!GameRoomDialog::init()) return false;
  Layout* panel = addSmallFrame(tr("game_menu_room_information"));
  addSeats(panel, 525, [this](const GameUser& user) { showPlayerInfo(session_, user.accountId, false); });
  addText(panel, tr("game_menu_room_manage_room_name") + session_->getRoomName(), 36, {550, 380, anchor::center})
      ->setOneLine(1000);
  addRegionAndTime(panel, 290);
  FocusManager::ChangeFocus(
      addButton(panel, plainButton, tr("game_menu_join_observe_game"), {550, 175, anchor::center}, [this] { join(); }));
  return true;
}

void GameRoomObserveManageDialog::join() {
  if (refusesRoom()) return;
  askForQueues(this, [this](const DiriziDara::NlsUserQueueInfo& waits) {
    // No regions means that the user waits nowhere, and the request for a seat can go out at once.
    const std::vector<int> regions = awaitedRegions(waits);
    // Waiting without any queue is taken for a battle; this only picks the wording of the
    // question.
    const bool isBattle = !firstQueue(waits);
    const bool isFull = session_->getNullIndex() < 0;  // the scene says so; the queue isn't left for nothing
    if (regions.empty() || isFull) {
      emit(events::GAMESCENE_STANDARD_OBVERSE_TO_PLAYER);
    } else {
      // The question belongs to the parent and has its own copy of the regions, because this
      // dialog is dismissed below. Agreeing only leaves the wait; it doesn't ask for the seat.
      askUser(parentNode(), tr(isBattle ? "game_exit_battle_when_observe" : "game_exit_queue_when_observe"),
              {{tr("common_cancel")}, {tr(isBattle ? "game_exit_battle_text" : "game_exit_queue_text"), [regions] {
                                         sentToLobby(NLS::getInstance()->LeaveQueue(regions));
                                       }}});
      noteUnaskedOffer();
    }
    dismiss();
  });
}
