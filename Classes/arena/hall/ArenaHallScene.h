#pragma once

#include "arena/join/ArenaJoin.h"
#include "core/screen/NorvaScene.h"
#include "protocol/WebProtocol6.h"

class AnyImageView;
class AreanRankLayout;
class AreanVideoLayout;
class ArenaUserSelftInfoLayout;

/// What the screens of both kinds of arena share: banner, pages, the user's record and the road into a battle. For as
/// long as it lives the user is present in the lobby's hall of the game.
class ArenaHallScene : public NorvaScene {
 public:
  ~ArenaHallScene() override;
  void onEnter() override;
  void onExit() override;

 protected:
  using Record = ptc::GetArenaInfo::response::ArenaInfo;
  struct Kind {
    int hall;  ///< how the lobby is told of the room type on entering
    float bannerY;
    ArenaJoin::Options join;
  };

  ArenaHallScene(const ptc::gameentity& game, Kind kind);
  static ptc::gameentity gameOf(int game, int arena, int roomType);
  bool init() override;

  Button* addRulesButton(Point place);
  Button* addRegionButton(Point place);
  void getData();
  /// After the shared parts have taken it.
  virtual void recordArrived(const Record& record) = 0;

  const RefPtr<ArenaJoin> join_;
  Text* title_ = nullptr;

 private:
  void addPages();
  void pageViewEvent(int shown);
  void take(const Record& record);
  void RefhreshOnlineNum() const;

  const Kind kind_;
  const int game_, arena_;
  Record::activityAction bannerAction_;
  std::optional<std::string> ruleUrl_;  // with the record
  AnyImageView* banner_ = nullptr;
  std::array<Button*, 3> tabs_{};
  PageView* pages_ = nullptr;
  ArenaUserSelftInfoLayout* own_ = nullptr;
  AreanRankLayout* ranking_ = nullptr;
  AreanVideoLayout* videos_ = nullptr;
};
