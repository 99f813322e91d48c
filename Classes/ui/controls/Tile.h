#pragma once

#include "core/Base.h"

/// A row, card or tile that can be clicked. Under a finger and with the focus it looks the same.
///
///   auto* back = addNineSlice(this, "image/gamelist_item_normal.png", {0, 0, anchor::bottomLeft, {410, 290}});
///   setLook(pictures(back, "image/gamelist_item_normal.png", "image/gamelist_item_select.png"));
///
/// What it lies in still scrolls when a finger starts on it.
class Tile : public Layout {
 public:
  static Tile* create() { return make<Tile>(); }
  bool init() override;

  using Look = std::function<void(bool pressed)>;
  /// Runs at once, and with every change.
  void setLook(Look look);
  void onEnter() override;

  void onPressStateChangedToNormal() override { show(false); }
  void onPressStateChangedToPressed() override { show(true); }
  void onPressStateChangedToDisabled() override { show(false); }

 protected:
  Widget* createCloneInstance() const override { return create(); }

 private:
  void show(bool pressed);

  Look look_;
  bool pressed_ = false;
};

/// Another picture in the view while it is pressed.
Tile::Look pictures(ImageView* view, std::string normal, std::string pressed);
/// Adds the ground of a row in a dialog, which glows beyond its size and above its neighbours while it is pressed.
Tile::Look risingRow(Tile* row, Point center, Size size);
