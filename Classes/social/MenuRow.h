#pragma once

#include "ui/controls/Tile.h"

/// A line of a menu in the large dialog, with an arrow at its end. A click closes that dialog first.
class MenuRow : public Tile {
 public:
  bool init() override;

 protected:
  MenuRow(std::string title, Size size) : title_(std::move(title)), size_(size) {}
  virtual void chosen() const = 0;

  const std::string title_;

 private:
  const Size size_;
};
