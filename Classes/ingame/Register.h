#pragma once

/// Fills core/entries/InGame.h and adds the numbered actions. Once, at start-up.
void registerInGame();
