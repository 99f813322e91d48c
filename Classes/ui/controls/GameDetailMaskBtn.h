#pragma once

#include "ui/controls/Tile.h"

/// A plain button that can wear a lock and a red point. Locked it still takes clicks, which its screen ignores.
class GameDetailMaskBtn : public Tile {
 public:
  static GameDetailMaskBtn* create() { return make<GameDetailMaskBtn>(); }
  bool init() override;

  void setTitleText(const std::string& text) { title_->setString(text); }
  void showRedPoint(bool show) { redPoint_->setVisible(show); }
  void showLockIcon(bool locked);
  bool isLock() const { return lock_->isVisible(); }

 private:
  ImageView* background_ = nullptr;
  Text* title_ = nullptr;
  ImageView* lock_ = nullptr;
  ImageView* redPoint_ = nullptr;
};
