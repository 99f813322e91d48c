#pragma once

#include "core/entries/Video.h"
#include "protocol/WebProtocol1.h"

enum ShortVideoType {
  SVT_SHORT = 0,
  SVT_COMPETE = 1,  ///< the run of a challenge
  SVT_FIGHT = 2,
  SVT_ACCOUNT_FIGHT = 3,  ///< a battle among a player's own; only for sending bullet comments
};

/// As the requests name it.
const char* typeText(ShortVideoType type);

/// What the player plays: a list of short videos or one of battles, and the place in it.
class PlayList {
 public:
  PlayList(ShortVideos videos, int index, ShortVideoType type)
      : type(type), videos_(std::move(videos)), index_(index) {}
  PlayList(std::vector<ptc::ArenaVideoListItemEntity> battles, int index, std::string gameName, VideoEntrance entrance)
      : type(SVT_FIGHT),
        entrance(entrance),
        battles_(std::move(battles)),
        gameName_(std::move(gameName)),
        index_(index) {}

  // The current one is either of these, or with an index outside the list none. Don't keep them: the list may grow.
  ptc::GameShortVideoEntity* shortVideo() const;
  const ptc::ArenaVideoListItemEntity* battle() const;
  bool hasCurrent() const { return shortVideo() || battle(); }

  /// What the two kinds have in common.
  struct Video {
    int id = 0, game = 0;
    std::string name = "", gameName = "", url = "", picture = "", link = "";
  };
  Video current() const;

  /// To the next one that is a video, and around at the end. False when there is none.
  bool next();

  /// Puts the current id into the field that the kind has.
  template <class Request>
  Request request() const {
    Request request;
    const int id = current().id;
    if (type == SVT_SHORT) request.set_video_id(id);
    if (type == SVT_COMPETE) request.set_compete_video_id(id);
    if constexpr (requires { request.set_fight_account_video_id(id); })
      if (entrance == VE_ACCOUNT) return request.set_fight_account_video_id(id), request;
    if (type == SVT_FIGHT) request.set_fight_video_id(id);
    return request;
  }

  const ShortVideoType type;
  const VideoEntrance entrance = VE_ARENA;

 private:
  int size() const { return static_cast<int>(videos_ ? videos_->size() : battles_.size()); }

  ShortVideos videos_;
  std::vector<ptc::ArenaVideoListItemEntity> battles_;
  std::string gameName_;
  int index_;
};

/// Where a step back or forth leads, in milliseconds.
int seekTarget(int position, int duration, bool forward);
