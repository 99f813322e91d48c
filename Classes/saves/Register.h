#pragma once

/// Fills core/entries/Saves.h and adds the numbered actions. Once, at start-up.
void registerSaves();
