#pragma once

/// Fills core/entries/Settings.h and adds the numbered actions. Once, at start-up.
void registerSettings();
