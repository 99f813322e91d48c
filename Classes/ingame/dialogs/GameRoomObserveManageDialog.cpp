#include "ingame/dialogs/GameRoomObserveManageDialog.h"

#include "lobby/NLS.h"
#include "lobby/RunningGames.h"
#include "ui/focus/FocusManager.h"

template <class Queue>
static void askToLeave(Node* screen, const std::vector<Queue>& queues, const std::string& question,
                       const std::string& answer) {
  const std::vector<int> regions = regionsOf(queues);
  askUser(screen, question, {{tr("common_cancel")}, {answer, [regions] { NLS::getInstance()->LeaveQueue(regions); }}});
}

bool GameRoomObserveManageDialog::init() {
  if (!GameRoomDialog::init()) return false;
  Layout* panel = addSmallFrame(tr("game_menu_room_information"));
  addSeats(panel, 525, [this](const GameUser& user) { showPlayerInfo(session_, user.accountId, false); });
  addText(panel, tr("game_menu_room_manage_room_name") + session_->getRoomName(), 36, {550, 380, anchor::center});
  addRegionAndTime(panel, 290);
  FocusManager::ChangeFocus(
      addButton(panel, plainButton, tr("game_menu_join_observe_game"), {550, 175, anchor::center}, [this] { join(); }));
  return true;
}

void GameRoomObserveManageDialog::join() {
  Node* screen = parentNode();
  const auto go = [screen, alive = screen->aliveFlag()](const DiriziDara::NlsRunningGames& games) {
    if (!*alive || games.code != 0) return;
    const DiriziDara::NlsUserQueueInfo& waits = games.queueInfo;
    if (!waits.queues.empty())
      askToLeave(screen, waits.queues, tr("game_exit_queue_when_observe"), tr("game_exit_queue_text"));
    else if (!waits.arenaQueues.empty())
      askToLeave(screen, waits.arenaQueues, tr("game_exit_battle_when_observe"), tr("game_exit_battle_text"));
    else
      emit(events::GAMESCENE_STANDARD_OBVERSE_TO_PLAYER);
  };
  if (sentToLobby(NLS::getInstance()->WhetherAtQueue(go))) dismiss();
}
