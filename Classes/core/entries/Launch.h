#pragma once

// What others ask of the way into a game: queues, rooms, watching. A queue is joined with NLS::JoinQueue.

#include "core/Screens.h"
#include "protocol/WebProtocol2.h"
#include "protocol/WebProtocol4.h"
#include "streaming/LobbyRecords.h"

namespace screens {

/// Asks the user whether to play there now, above everything.
inline Entry<void(const DiriziDara::NlsConnectGSInfo& server)> showConnectGS("showConnectGS");
/// Asks whether to go on here with what the account plays or watches on another device.
inline Entry<void(const DiriziDara::NlsRunningGames& games)> moveGameHere("moveGameHere");
/// The same question when the user has asked for it.
inline Entry<void(const DiriziDara::NlsRunningGames& games)> showRunningGame("showRunningGame");
/// Brings the queue's screen to the top; there is never more than one.
inline Entry<void()> openQueue("openQueue");
/// Asks whether to play it alone or with others, and joins its queue.
inline Entry<void(int game)> startArcadeGame("startArcadeGame");
/// Starts the game on the server of the hidden menu, without the lobby.
inline Entry<void(int game)> startOnDirectServer("startOnDirectServer");
/// `DirectConnectGSDialog`
inline Entry<void()> showDirectServerSettings("showDirectServerSettings");

// --- Before a start. The functions end with the node; without one with the user's login.

/// `GameRelevantUtils::getGameInfo`: with the offers. The function also hears of a refusal, which the user is told of.
inline Entry<void(int game, Node* parent, std::function<void(const ptc::get_gameinfo::response&)> onReply)> getGameInfo(
    "getGameInfo");
/// `GameRelevantUtils::GetGameLastSave`; serial -1 is the default one. An account that plays or watches already is led
/// there instead.
inline Entry<void(int game, int serial, Node* owner,
                  std::function<void(const ptc::get_last_save::response::serial&)> onSave)>
    getGameLastSave("getGameLastSave");

// --- Rooms

/// `RoomScene`, of all regions and games.
inline Entry<void()> openRooms("openRooms");
/// `MultGameDialog`, above all screens: name and password of a new room.
inline Entry<void(Node* owner, std::function<void(const std::string& name, const std::string& password)> onCreate)>
    askForNewRoom("askForNewRoom");
/// `RoomPasswdInputDialog`, above all screens.
inline Entry<void(Node* owner, const std::string& password, const std::string& confirmTitle,
                  std::function<void(bool confirmed, const std::string& password)> onDone)>
    askRoomPassword("askRoomPassword");
// Both ask first whether to leave a queue that the user waits in.
/// Without a password it asks for that of a locked room. `onStarted` (may be empty) runs when the game scene has been
/// pushed; it may outlive its caller.
inline Entry<void(const DiriziDara::NlsRoomList::Room& room, const std::string& password,
                  std::function<void()> onStarted)>
    joinInvitedRoom("joinInvitedRoom");
/// From a player's profile; asks for the password if the room has one.
inline Entry<void(const DiriziDara::NlsRoomList::Room& room, int account)> joinPlayersRoom("joinPlayersRoom");

// --- Watching

/// `ObverseListScene`; no regions and game -1 for everything.
inline Entry<void(const std::vector<int>& regions, int game)> openWatchList("openWatchList");
/// From a player's profile. Tells the user when the game has no place for another watcher.
inline Entry<void(const DiriziDara::NlsObservableGameList::ObservableGame& game, const std::string& nickname)>
    watchPlayersGame("watchPlayersGame");

}  // namespace screens
