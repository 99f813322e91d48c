#pragma once

#include <string>

#include "streaming/GameServerRecords.h"
#include "streaming/LobbyRecords.h"

struct GameUser;

// What a game server's codes mean to the user.

/// For a DiriziDara::KickedReason::Code, known or not.
std::string KickedReasonToString(int code);
/// Empty for the steps that the user isn't told of.
std::string OnlineStepToString(int code);
/// Empty when the client has no words of its own for it.
std::string StartFailureToString(int code);

std::string startFailureText(int code, const std::string& ownText);
std::string ownerKickText(int result, const std::string& nickname);
/// `before`: the player as the record had them. Empty when there is nothing to tell.
std::string playerChangeText(const DiriziDara::BroadcastPlayerChanged& change, const GameUser& before);
std::string businessResultText(const DiriziDara::UseGameBusinessResult& result, const std::string& item, bool running);
std::string savedVideoText(const DiriziDara::SaveShortVideoResult& result);
/// Its own, or one made of a player's.
std::string roomNameOf(const DiriziDara::NlsRoomList::Room& room);
