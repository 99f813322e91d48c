/*
 * Declares the list of arenas and its card, which keeps its own copy of the arena and so does not
 * depend on the reply.
 */
#pragma once

#include "core/screen/NorvaScene.h"
#include "protocol/WebProtocol1.h"
#include "ui/controls/Tile.h"

// An arena's card; its status and room type decide what a click does.
class ArenaListItemLayout : public Tile {
 public:
  static ArenaListItemLayout* create(const ptc::gameentity& arena) { return make<ArenaListItemLayout>(arena); }
  explicit ArenaListItemLayout(ptc::gameentity arena) : arena_(std::move(arena)) {}
  bool init() override;

 private:
  void open();

  const ptc::gameentity arena_;
};

/// All arenas in a row, below the service's banners about them.
class ArenaListScene : public NorvaScene {
 public:
  bool init() override;

 private:
  void getData();
  void addArenas(const std::vector<ptc::gameentity>& arenas);
};
