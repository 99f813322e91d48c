#pragma once

/// Fills core/entries/Launch.h and adds the numbered actions. Once, at start-up.
void registerLaunch();
