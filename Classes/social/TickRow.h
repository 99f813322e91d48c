#pragma once

#include "ui/controls/Tile.h"

/// A line with a box before its text. Who owns it says when the box is ticked.
class TickRow : public Tile {
 public:
  bool init() override;
  void setItemSelect(bool selected);
  bool getSelectType() const { return selected_; }

 protected:
  TickRow(std::string text, Color normal, Color pressed) : text_(std::move(text)), normal_(normal), pressed_(pressed) {}

  const std::string text_;
  Layout* line_ = nullptr;  // box and text, at the left of the row

 private:
  void showBox();

  const Color normal_, pressed_;
  ImageView* box_ = nullptr;
  bool selected_ = false, isPressed_ = false;
};
