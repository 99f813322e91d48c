#pragma once

/// Gives lower code what it asks of the lobby. Once, at start-up.
void registerLobby();
