/*
 * Finds the current entry of a list that holds either short videos or battles, and steps on
 * through it. A null videos_ marks the battle list, so at most one of the two lookups yields an
 * entry. Both check the index, and without an entry current() returns a Video with id 0.
 */
#include "video/player/PlayList.h"

const char* typeText(ShortVideoType type) {
  constexpr const char* texts[] = {"short", "compete", "fight", "account_fight"};
  return texts[type];
}

ptc::GameShortVideoEntity* PlayList::shortVideo() const {
  return videos_ && index_ >= 0 && index_ < size() ? &(*videos_)[index_] : nullptr;
}

const ptc::ArenaVideoListItemEntity* PlayList::battle() const {
  return !videos_ && index_ >= 0 && index_ < size() ? &battles_[index_] : nullptr;
}

PlayList::Video PlayList::current() const {
  const auto describe = [](const auto& video, int id, const std::string& game) {
    return Video{id,
                 video.get_game_id(),
                 video.get_video_name(),
                 game,
                 video.get_video_url(),
                 video.get_short_pic(),
                 video.get_share_url()};
  };
  if (const auto* video = shortVideo()) return describe(*video, video->get_id(), video->get_game_name());
  if (const auto* video = battle())
    return describe(*video, video->get_fight_video_id(),
                    video->get_game_name().empty() ? gameName_ : video->get_game_name());
  return {};
}

bool PlayList::next() {
  int index = index_;
  // The search wraps around and tests the current entry last, so a list with a single playable
  // video comes back to it. Without a match index_ stays as it was.
  for (int step = 0; step < size(); ++step) {
    index = index + 1 < size() ? std::max(index + 1, 0) : 0;
    if ((videos_ ? (*videos_)[index].get_id() : battles_[index].get_game_id()) < 1) continue;
    if (!videos_ && !battles_[index].get_video_status().empty()) continue;  // is still being made
    index_ = index;
    return true;
  }
  return false;
}

// Clamped to the video: 12000 back gives 0, and 55000 of 60000 forward gives 60000.
int seekTarget(int position, int duration, bool forward) {
  return forward ? std::min(position + 9500, duration) : std::max(position - 19000, 0);
}
