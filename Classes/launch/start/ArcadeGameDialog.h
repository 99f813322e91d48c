#pragma once

#include "ui/dialog/Dialog.h"

/// Alone or with others? Whoever opens it gives the two buttons their functions.
class ArcadeGameDialog : public Dialog {
 public:
  static ArcadeGameDialog* create(Node* parent = nullptr) { return make<ArcadeGameDialog>(parent); }
  explicit ArcadeGameDialog(Node* parent) : Dialog(parent) {}
  bool init() override;

  Button* getSingleBtn() const { return single_; }
  Button* getMulitBtn() const { return multi_; }

 private:
  Button *single_ = nullptr, *multi_ = nullptr;
};

/// Asks so, and joins the game's queue in the user's region.
void startArcadeGame(int game);
