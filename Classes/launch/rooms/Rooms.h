#pragma once

// The ways into a room, and the rules of the list of rooms.

#include "core/Base.h"
#include "streaming/LobbyRecords.h"

using LobbyRoom = DiriziDara::NlsRoomList::Room;

bool isFull(const LobbyRoom& room);
/// Those with a free seat first, then by the speed of their regions, arcade games last.
void sortRooms(std::vector<LobbyRoom>& rooms);

// All ask first whether to leave a queue that the user waits in.
void joinListedRoom(const LobbyRoom& room);
void joinPlayersRoom(const LobbyRoom& room, int account);
/// Asks for the password of a locked room if it is empty, and again if it is wrong.
void joinInvitedRoom(const LobbyRoom& room, const std::string& password, std::function<void()> onStarted);

/// The picture of a password's symbol, A, B, X or Y, as a button shows it.
std::string symbolButtonPicture(char symbol);

/// In a room the microphone opens by itself, unless the user has it off. A phone that they haven't allowed leads into
/// none then: whether it has pressed, of which the user is told.
bool refusesRoom();
