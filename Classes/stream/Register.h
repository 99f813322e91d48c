#pragma once

/// Fills core/entries/Stream.h and adds the numbered actions. Once, at start-up.
void registerStream();
