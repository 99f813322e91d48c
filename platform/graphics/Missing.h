#pragma once

#include <functional>
#include <string>

namespace engine {

/// Logs that a picture, sheet or scene can't be shown, once for each name. Any thread.
void logMissing(const std::string& name, const std::string& reason);
/// Hears the name each time, on the thread that missed it. Null: nobody does.
void watchMissing(std::function<void(const std::string& name)> watcher);

}  // namespace engine
