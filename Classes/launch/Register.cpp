/*
 * Connects the launch screens with the rest of the program. Function slots in screens are filled
 * with lambdas or plain functions, so that a caller can open the queue, the rooms or a game to
 * watch through the slot alone. Numbered client actions are added beside them, each with its
 * parameters and a handler for their values. A slot has to be filled before it is called.
 */
#include "launch/Register.h"

#include "core/NumberedActions.h"
#include "core/entries/Launch.h"
#include "launch/queue/GameQueueScene.h"
#include "launch/rooms/MultGameDialog.h"
#include "launch/rooms/RoomPasswdInputDialog.h"
#include "launch/rooms/RoomScene.h"
#include "launch/rooms/Rooms.h"
#include "launch/start/ArcadeGameDialog.h"
#include "launch/start/DialogConnectGS.h"
#include "launch/start/DirectConnectGSDialog.h"
#include "launch/start/GameRelevantUtils.h"
#include "launch/start/Starts.h"
#include "launch/watch/ObverseListLayer.h"

using DiriziDara::NlsRunningGames;

static void registerStarts() {
  screens::showConnectGS = [](const DiriziDara::NlsConnectGSInfo& server) { make<DialogConnectGS>(server)->show(); };
  // Both slots lead to the same dialog function; only the flag tells moving a game here from
  // showing it.
  screens::moveGameHere = [](const NlsRunningGames& games) { NLSRunningGames_MoveGameDialog(games, true); };
  screens::showRunningGame = [](const NlsRunningGames& games) { NLSRunningGames_MoveGameDialog(games, false); };
  screens::openQueue = [] {
    // When the queue's screen is already the running one, no second one is opened.
    if (runningScreenKind() != ScreenKind::queue) openScreen<GameQueueScene>();
  };
  screens::startArcadeGame = startArcadeGame;
  screens::startOnDirectServer = startOnDirectServer;
  screens::showDirectServerSettings = [] { DirectConnectGSDialog::create()->show(); };
  screens::getGameInfo = GameRelevantUtils::getGameInfo;
  screens::getGameLastSave = GameRelevantUtils::GetGameLastSave;
}

static void registerRooms() {
  screens::openRooms = [] { openScreen<RoomScene>(); };
  screens::askForNewRoom = [](Node* owner, MultGameDialog::OnCreate onCreate) {
    MultGameDialog::create(nullptr, std::move(onCreate))->ownedBy(owner)->show();
  };
  screens::askRoomPassword = [](Node* owner, const std::string& password, const std::string& confirmTitle,
                                RoomPasswdInputDialog::OnComplete onDone) {
    RoomPasswdInputDialog* dialog = RoomPasswdInputDialog::create(password, confirmTitle);
    dialog->setOnPasswdCompleteFunc(std::move(onDone));
    dialog->ownedBy(owner)->show();
  };
  screens::joinInvitedRoom = joinInvitedRoom;
  screens::joinPlayersRoom = joinPlayersRoom;
  // The screen takes the regions first and the game second, the reverse of the order in which the
  // parameters are listed.
  clientActions().add<ptc::room_scene_action_param>(
      {6, "rooms", {takes::number("game_id").notFromPages(), takes::numbers("region_id").notFromPages()}},
      [](const auto& wanted) { openScreen<RoomScene>(wanted.get_region_id(), wanted.get_game_id()); });
}

static void registerWatching() {
  using Wanted = ptc::obverse_scene_action_param;
  screens::openWatchList = [](const std::vector<int>& regions, int game) {
    openScreen<ObverseListScene>(regions, game);
  };
  screens::watchPlayersGame = watchPlayersGame;
  // Goes through the slot filled above, so that the action and the slot's callers open the list in
  // the same way.
  clientActions().add<Wanted>(
      {11, "games to watch", {takes::number("game_id").notFromPages(), takes::numbers("region_id").notFromPages()}},
      [](const Wanted& wanted) { screens::openWatchList(wanted.get_region_id(), wanted.get_game_id()); });
  // Has the parameter type of action 11, but passes on the regions alone, and its parameters are
  // not marked notFromPages().
  clientActions().add<Wanted>({29, "watch any game", {takes::number("game_id"), takes::numbers("region_id")}},
                              [](const Wanted& wanted) { watchRandomGame(wanted.get_region_id()); });
}

void registerLaunch() {
  registerStarts();
  registerRooms();
  registerWatching();
}
