#pragma once

#include <cstdint>

namespace engine {

/// How many frames there have been.
uint64_t framesDrawn();
/// How many of them could be seen when the present input was made: a frame hears what was pressed while the one before
/// it was drawn.
uint64_t framesSeen();
/// How many milliseconds ago the present input may have been made.
int64_t inputDelayMs();

}  // namespace engine
