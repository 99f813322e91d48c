#pragma once

#include "ui/dialog/Dialog.h"
#include "video/player/PlayList.h"

/// What else the player offers for a video, and the switch of the bullet comments.
class GameVideoMoreOptionDialog : public Dialog {
 public:
  enum Option { uploader = 0, game = 1, comments = 2, report = 3, firstPlayer = 8, secondPlayer = 9 };
  static GameVideoMoreOptionDialog* create(std::function<void(Option)> onChoice, ShortVideoType type) {
    return make<GameVideoMoreOptionDialog>(std::move(onChoice), type);
  }
  GameVideoMoreOptionDialog(std::function<void(Option)> onChoice, ShortVideoType type)
      : onChoice_(std::move(onChoice)), type_(type) {}
  bool init() override;

 private:
  const std::function<void(Option)> onChoice_;
  const ShortVideoType type_;
};

/// Shows how the player is used, until it has been closed once.
class FirestEnterPlayVideoSceneDialog : public Dialog {
 public:
  bool init() override;
};
