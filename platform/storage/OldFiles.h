#pragma once

#include <string>
#include <vector>

namespace engine::files {

/// Deletes what nobody has written or touched for the longest time, until the folder holds at most so many files.
/// Gives the names of those that are gone.
std::vector<std::string> removeOldest(const std::string& folder, size_t most);
/// Makes it the folder's youngest.
void touch(const std::string& path);

}  // namespace engine::files
