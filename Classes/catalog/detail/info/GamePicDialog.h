/*
 * Declares a dialog that keeps its own copy of the picture list, so the caller's list may change
 * or go while it is open.
 */
#pragma once

#include "catalog/detail/GameRecord.h"
#include "ui/dialog/Dialog.h"

/// A game's screenshots, each as large as the screen.
class GamePicDialog : public Dialog {
 public:
  static GamePicDialog* create(Node* parent, const std::vector<GameRecord::pic>& pictures, int first) {
    return make<GamePicDialog>(parent, pictures, first);
  }
  GamePicDialog(Node* parent, std::vector<GameRecord::pic> pictures, int first)
      : Dialog(parent), pictures_(std::move(pictures)), first_(first) {}
  bool init() override;

 private:
  const std::vector<GameRecord::pic> pictures_;
  // Index of the page to open with, from 0.
  const int first_;
};
