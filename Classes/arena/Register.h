#pragma once

/// Fills core/entries/Arena.h and adds the numbered actions. Once, at start-up.
void registerArena();
