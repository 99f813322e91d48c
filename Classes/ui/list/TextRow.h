#pragma once

#include "ui/controls/Tile.h"

struct RowPictures {
  const char* normal = "tasksscene_taskitem_normal.png";
  const char* pressed = "tasksscene_taskitem_press.png";
  const char* frame = "tasksscene_taskitem_frame.png";
};

/// A wide row of a ListView: a title over a grey text that may have several lines. It gets its texts once, and its
/// height from them. The items of a PagedGrid are of one size and filled again and again: they derive from Tile.
class TextRow : public Tile {
 public:
  static constexpr float width = 1300;

  explicit TextRow(const RowPictures& pictures = {}) : pictures_(pictures) {}

  /// `foot`, if there is one, lies below the text. The title leaves room for what stands at the right end.
  void setTexts(const std::string& title, const std::string& text, Node* foot = nullptr, float rightEnd = 0);

 protected:
  /// The look with the focus or under a finger, for what a subclass adds.
  virtual void showHighlight(bool /*on*/) {}

 private:
  const RowPictures pictures_;
};

/// Adds a row's ground, which gets a frame and rises above its neighbours while it is pressed.
Tile::Look framedRow(Tile* row, Point center, Size size, const RowPictures& pictures = {});
