#pragma once

#include "core/Base.h"
#include "protocol/WebProtocol1.h"

/// Covers a video that has ended, sliding in from above.
class VideoEndLayout : public Layout {
 public:
  bool init() override;
  void onEnter() override;

 private:
  std::optional<Point> home_;
};

/// Both fighters of a battle, and who has won.
class ArenaVideoEndLayout : public VideoEndLayout {
 public:
  explicit ArenaVideoEndLayout(ptc::ArenaVideoListItemEntity video) : video_(std::move(video)) {}
  bool init() override;

 private:
  void addFighter(Node* versus, const ptc::ArenaVideoListItemEntity::ArenaVideoUserInfo& fighter, bool onLeft,
                  bool won);

  const ptc::ArenaVideoListItemEntity video_;
};

/// Who has uploaded a video, and how it was received.
class GameShortVideoMasterInfoLayout : public VideoEndLayout {
 public:
  explicit GameShortVideoMasterInfoLayout(ptc::GameShortVideoEntity video) : video_(std::move(video)) {}
  bool init() override;

 private:
  void addContact();

  const ptc::GameShortVideoEntity video_;
};
