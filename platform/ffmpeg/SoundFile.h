#pragma once

#include <memory>
#include <string>
#include <vector>

namespace engine {

/// Stereo pairs at AudioOutput's rate.
using Samples = std::shared_ptr<const std::vector<float>>;

/// The whole file, or its first minute. Null, and one log line, when it can't be played.
Samples decodeSound(const std::string& path);

}  // namespace engine
