#pragma once

// What others ask of the videos.

#include "core/Screens.h"

namespace ptc {
class ArenaVideoListItemEntity;
class GameShortVideoEntity;
}  // namespace ptc

namespace screens {

inline Entry<void()> openMyShortVideos("openMyShortVideos");
inline Entry<void(const ptc::ArenaVideoListItemEntity& video)> playArenaVideo("playArenaVideo");
/// `type` 0: a video of its own; 1: of a competition.
inline Entry<void(const ptc::GameShortVideoEntity& video, int type)> playShortVideo("playShortVideo");

}  // namespace screens
