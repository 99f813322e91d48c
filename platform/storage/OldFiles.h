#pragma once

#include <string>
#include <vector>

namespace engine::files {

/// Deletes what nobody has written or touched for the longest time, until the folder holds at most so many files.
/// Gives the names of those that are gone.
std::vector<std::string> removeOldest(const std::string& folder, size_t most);
/// Tells that it is in use. Once a day at most, to spare the disk.
void touch(const std::string& path);

}  // namespace engine::files
