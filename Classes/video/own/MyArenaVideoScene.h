#pragma once

#include "core/screen/NorvaScene.h"
#include "protocol/WebProtocol1.h"
#include "video/VideoCard.h"
#include "video/VideoCardGrid.h"

using BattleVideos = std::vector<ptc::ArenaVideoListItemEntity>;

class MyArenaVideoListItem : public VideoCard {
 public:
  static MyArenaVideoListItem* create() { return make<MyArenaVideoListItem>(); }
  bool init() override;
  void setData(const ptc::ArenaVideoListItemEntity& video);

 private:
  LabelFadeout *name_ = nullptr, *game_ = nullptr;
  Counts counts_;
};

class MyArenaVideoGridView : public VideoCardGrid {
 public:
  /// The first page names the screen.
  static MyArenaVideoGridView* create(int account, Text* title) { return make<MyArenaVideoGridView>(account, title); }
  MyArenaVideoGridView(int account, Text* title);
  bool init() override;

 private:
  void getGameVideoByGameid();
  void clicked(int index);

  const int account_;
  Text* const title_;
  BattleVideos videos_;
};

/// The battles that one player has kept. The user's own can be shared, renamed and deleted.
class MyArenaVideoScene : public NorvaScene {
 public:
  static constexpr int ownAccount = -1;
  /// With `backReplaces` the way back leads to the user's short videos, whose place this screen has taken.
  MyArenaVideoScene(int account, bool backReplaces) : account_(account), backReplaces_(backReplaces) {}
  bool init() override;

 private:
  const int account_;
  const bool backReplaces_;
};
