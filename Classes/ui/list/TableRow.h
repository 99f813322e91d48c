#pragma once

#include "ui/controls/Tile.h"

class CheckBoxItem;

/// A line of a table in a dialog, above a rule. Its cells stand at the height `middle`.
class TableRow : public Tile {
 public:
  static constexpr float middle = 39;

  bool init() override;
  /// At its right end. A click anywhere on the row turns it.
  CheckBoxItem* addCheckBox(bool ticked);

 private:
  CheckBoxItem* box_ = nullptr;
};
