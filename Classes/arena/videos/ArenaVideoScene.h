/*
 * Declares the screen of recorded battles in four layers: the scene creates a paged grid, the grid
 * makes rows, and a row makes a card for each of its videos. Rows and cards keep their own copies
 * of the entities, so they don't depend on the reply these came from.
 */
#pragma once

#include "arena/PagedList.h"
#include "core/screen/NorvaScene.h"
#include "protocol/WebProtocol1.h"
#include "video/VideoCard.h"

class AreanVideoListItemLayout : public VideoCard {
 public:
  static AreanVideoListItemLayout* create(const ptc::ArenaVideoListItemEntity& video) {
    return make<AreanVideoListItemLayout>(video);
  }
  explicit AreanVideoListItemLayout(ptc::ArenaVideoListItemEntity video) : video_(std::move(video)) {}
  bool init() override;

 private:
  const ptc::ArenaVideoListItemEntity video_;
};

/// Two battles in a row. The player gets those of the row.
class AreanVideoListItem : public Layout {
 public:
  static AreanVideoListItem* create(std::vector<ptc::ArenaVideoListItemEntity> videos) {
    return make<AreanVideoListItem>(std::move(videos));
  }
  explicit AreanVideoListItem(std::vector<ptc::ArenaVideoListItemEntity> videos) : videos_(std::move(videos)) {}
  bool init() override;

  // Empty until init() has run. The grid uses these children of the row to set the focus.
  std::vector<Widget*> cells;

 private:
  const std::vector<ptc::ArenaVideoListItemEntity> videos_;
};

class AreanVideoListGridView : public PagedList {
 public:
  static AreanVideoListGridView* create(int game, Text* title) { return make<AreanVideoListGridView>(game, title); }
  AreanVideoListGridView(int game, Text* title) : PagedList(pageSize), game_(game), title_(title) {}
  bool init() override;

 private:
  // Serves both as the size given to PagedList and as the measure by which append() knows a last
  // page.
  static constexpr int pageSize = 20;
  void getShopList();
  void append(const std::vector<ptc::ArenaVideoListItemEntity>& videos);

  const int game_;
  // Made by the scene; the grid only sets its text, so it has to outlive the grid's replies.
  Text* const title_;
};

/// The recorded battles of one game.
class ArenaVideoScene : public NorvaScene {
 public:
  explicit ArenaVideoScene(int game) : game_(game) {}
  bool init() override;

 private:
  const int game_;
};
