#pragma once

// The ways into a game, each a chain of steps.

#include "launch/steps/Steps.h"

/// The game server on which the account plays, or else watches.
int sessionOf(const DiriziDara::NlsRunningGames& games);
/// Not on another device: its screen lies below others.
bool runsHere(const DiriziDara::NlsRunningGames& games);

/// Runs the function at once, or as soon as the game that is being watched has ended; never after the login.
void afterWatching(std::function<void()> function);

/// On the server that the lobby holds for the user.
void startHandedOutGame(const DiriziDara::NlsConnectGSInfo& server);
/// On the server of the hidden menu, without the lobby.
void startOnDirectServer(int game);
/// Brings the screen of the game that runs here to the top.
void returnToGame();
/// Asks whether to go on here with what the account plays or watches. `fromLobby`: the lobby has offered it.
void NLSRunningGames_MoveGameDialog(const DiriziDara::NlsRunningGames& games, bool fromLobby);
/// The same without a question.
void reenterGame(const DiriziDara::NlsRunningGames& games, HevcCheck check = HevcCheck::none);
