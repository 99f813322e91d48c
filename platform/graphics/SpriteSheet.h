#pragma once

#include <map>
#include <optional>
#include <string>

#include "graphics/SpriteFrame.h"

namespace engine {

/// Reads a sheet: a plist with the dictionaries "frames" and "metadata". Packing tools write a frame's place as "frame"
/// or "textureRect"; they may have turned it and cut its empty borders away, which is undone here.
/// Nothing, and one log line, for a sheet that can't be read; frames outside the picture are left out.
std::optional<std::map<std::string, RefPtr<SpriteFrame>>> loadSpriteSheet(const std::string& plistPath,
                                                                          const std::string& picturePath);

}  // namespace engine
