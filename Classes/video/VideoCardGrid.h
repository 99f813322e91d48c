#pragma once

#include "ui/list/PagedGrid.h"

/// A grid whose entries the player may change: they are shown anew when it comes back on stage.
class VideoGrid : public PagedGrid {
 public:
  VideoGrid(const GridShape& shape, const GridItems& items) : PagedGrid(shape, items), items_(items) {}
  void onEnter() override;

 private:
  const GridItems items_;
};

/// Two columns of cards that fill a screen.
class VideoCardGrid : public VideoGrid {
 public:
  explicit VideoCardGrid(const GridItems& items);
};

/// The grid in its place, with the gamepad's hints below it.
void addCardGrid(Node* screen, VideoCardGrid* grid);
