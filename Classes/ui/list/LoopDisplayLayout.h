#pragma once

#include "protocol/WebProtocol5.h"
#include "ui/controls/Tile.h"

/// The arena's banners: they take turns, and a click opens what the shown one is about. With the focus, the left and
/// right keys turn them.
class LoopDisplayLayout : public Tile {
 public:
  using Activity = ptc::GetArenaList::response::FightEntity::ArenaActivity;
  static LoopDisplayLayout* create(const std::vector<Activity>& activities) {
    return make<LoopDisplayLayout>(activities);
  }
  explicit LoopDisplayLayout(const std::vector<Activity>& activities) : activities_(activities) {}
  bool init() override;

  // One page, and around at the ends.
  void toLeft() { turn(-1); }
  void toRight() { turn(1); }
  void autoLoopActivity(float /*seconds*/) { toRight(); }
  /// The pages have turned, whoever did it.
  void pageViewEvent(PageView* pages);

  void onEnter() override;
  void onExit() override;

 private:
  void turn(int pages);
  void open() const;

  const std::vector<Activity> activities_;
  PageView* pages_ = nullptr;
  int current_ = 0;
};
