#pragma once

#include "ui/dialog/Dialog.h"

/// Who has played a game lately, and what they do now.
class GameDetailLastPlayDialog : public Dialog {
 public:
  static GameDetailLastPlayDialog* create(int game) { return make<GameDetailLastPlayDialog>(game); }
  explicit GameDetailLastPlayDialog(int game) : game_(game) {}
  bool init() override;

 private:
  const int game_;
};
