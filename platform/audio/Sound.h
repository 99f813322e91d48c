#pragma once

#include <string>

namespace engine {

/// Sound effects. Any thread. A machine without sound plays nothing and still gives ids.
namespace sound {

/// Gives an id to stop it by, or -1 for a file that can't be played. `pitch` and `gain` 1 as recorded, `pan` -1 to 1.
int play(const std::string& name, bool loop = false, float pitch = 1, float pan = 0, float gain = 1);
void stop(int id);
void stopAll();

}  // namespace sound
}  // namespace engine
