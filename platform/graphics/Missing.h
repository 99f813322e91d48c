#pragma once

#include <string>

namespace engine {

/// Logs that a picture, sheet or scene can't be shown, once for each name. Any thread.
void logMissing(const std::string& name, const std::string& reason);

}  // namespace engine
