#pragma once

#include "video/player/PlayList.h"

/// Of "720,735"; nothing for any other text.
std::optional<Point> readPoint(const std::string& text);

/// The two players over the picture of their battle, where the game's layout leaves room for them.
class ArenaVideoOverlay : public Node {
 public:
  static ArenaVideoOverlay* create() { return make<ArenaVideoOverlay>(); }
  /// What the record has no place for isn't shown. `marksOwner` says which of the two has kept the video.
  void show(const ptc::ArenaVideoListItemEntity& video, bool marksOwner);

 private:
  using Player = ptc::ArenaVideoListItemEntity::ArenaVideoUserInfo;
  using Places = ptc::ArenaVideoListItemEntity::ArenaVideoScreenPostion::ArenaVideoUserPostion;
  void addPlayer(const Player& player, const Places& places, bool onLeft, bool isOwner);
};
