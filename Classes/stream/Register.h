#pragma once

/// Fills core/entries/Stream.h. Once, at start-up.
void registerStream();
