#pragma once

/// Fills core/entries/Ninja.h and adds the numbered actions. Once, at start-up.
void registerNinja();
