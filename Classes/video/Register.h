#pragma once

/// Fills core/entries/Video.h and adds the numbered actions. Once, at start-up.
void registerVideo();
