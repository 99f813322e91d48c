#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Resources and the client's own files. Any thread.
///
/// A relative name is looked for below each search path, first in the resolution folders and then without; an absolute
/// one is taken as it is.
namespace files {

/// Ends in "/".
std::string writablePath();
void setWritablePath(const std::string& path);  ///< from now on for its owner alone

/// A relative one counts from the program's own folder.
void addSearchPath(const std::string& path);
void addResolutionFolder(const std::string& folder);
void clearSearchPaths();
/// Empty when there is no such file.
std::string fullPath(const std::string& name);

/// Nothing, and no log line, when the file can't be read.
std::optional<std::string> read(const std::string& name);
/// For the owner's eyes only. Writes aside, then renames: the old content stays until the new one is whole.
bool write(const std::string& path, std::string_view content);
bool exists(const std::string& name);
bool isFolder(const std::string& path);
int64_t size(const std::string& name);                     ///< -1 when there is no such file
std::vector<std::string> list(const std::string& folder);  ///< names, sorted
bool createFolder(const std::string& path);                ///< with all above it; true when it is there
bool remove(const std::string& path);                      ///< a file, or a folder with its content
bool rename(const std::string& from, const std::string& to);

}  // namespace files
}  // namespace engine
