#pragma once

// What others ask of the videos.

#include "core/Screens.h"

namespace ptc {
class ArenaVideoListItemEntity;
class GameShortVideoEntity;
}  // namespace ptc

/// A list that its screen and the player share: the one may append to it, the other counts views and likes in it.
using ShortVideos = std::shared_ptr<std::vector<ptc::GameShortVideoEntity>>;

/// Where a battle's video was found.
enum VideoEntrance {
  VE_ARENA = 0,
  VE_ACCOUNT = 1,  ///< among a player's own
};

/// The `convert_time` of an entry that is no video but leads to the battles of its `account_id`.
inline constexpr int arenaVideosPlaceholder = -2;

namespace screens {

/// `GameVideoListScene`; with an empty type its first category shows.
inline Entry<void(const std::string& categoryType)> openVideoCenter("openVideoCenter");
/// `MyShortVideoScene`
inline Entry<void()> openMyShortVideos("openMyShortVideos");
/// `GameShortVideoScene` with a player's videos.
inline Entry<void(ShortVideos videos, const std::string& title)> openVideoList("openVideoList");

// --- The player

inline Entry<void(ShortVideos videos, int index)> playShortVideos("playShortVideos");
inline Entry<void(const std::vector<ptc::ArenaVideoListItemEntity>& videos, int index, const std::string& gameName,
                  VideoEntrance entrance)>
    playArenaVideos("playArenaVideos");
inline Entry<void(const ptc::ArenaVideoListItemEntity& video)> playArenaVideo("playArenaVideo");
/// `type` 0: a video of its own; 1: of a competition.
inline Entry<void(const ptc::GameShortVideoEntity& video, int type)> playShortVideo("playShortVideo");

}  // namespace screens
