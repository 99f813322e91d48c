#pragma once

#include "ui/controls/Tile.h"

/// The speech bubble behind a membership's prices. Its tip points at the offer that they belong to.
class DialogInfoBk : public Tile {
 public:
  static DialogInfoBk* create() { return make<DialogInfoBk>(); }
  bool init() override;

  /// The focus goes up to that cell, too.
  void UpdateInfoBk(Widget* cell);
  void update(float seconds) override;

 private:
  Widget* cell_ = nullptr;
  ImageView* left_ = nullptr;
  ImageView* tip_ = nullptr;
  ImageView* right_ = nullptr;
};
