#pragma once

/// Fills core/entries/Lobby.h and adds the numbered actions. Once, at start-up.
void registerLobby();
