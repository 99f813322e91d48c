#pragma once

#include <string>
#include <string_view>

namespace engine {

/// How files::write works: aside, then renamed, and readable by the owner only. With `Sync::disk` it waits for the
/// disk, so that even a power cut leaves the old content or the new.
enum class Sync { none, disk };
bool writeSafely(const std::string& path, std::string_view content, Sync sync);

}  // namespace engine
