/*
 * Declares a row that keeps its own copy of a skin, for the dialog to read back once the row is
 * clicked.
 */
#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/controls/Tile.h"

/// A skin to pick, or the way to the shop.
class SkinDialogItem : public Tile {
 public:
  // Takes the place of a skin id to mark the row, so no real skin may have it.
  static constexpr char shopId[] = "GoToShop";

  static SkinDialogItem* create(const ptc::skin& skin) { return make<SkinDialogItem>(skin); }
  explicit SkinDialogItem(ptc::skin skin) : skin_(std::move(skin)) {}
  bool init() override;

  const ptc::skin& getSkin() const { return skin_; }
  // Needs tick_, which is null until init() has run.
  void setTickVisible(bool visible) { tick_->setVisible(visible); }

 private:
  void becomeWayToShop();

  const ptc::skin skin_;
  ImageView* tick_ = nullptr;
};
