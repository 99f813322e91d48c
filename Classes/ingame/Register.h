#pragma once

/// Fills core/entries/InGame.h. Once, at start-up.
void registerInGame();
