#pragma once

#include "ui/dialog/Dialog.h"

/// There is no gamepad: how to get one, or to start all the same.
class GameDetailNoGamePadDialog : public Dialog {
 public:
  /// The picture is the game's.
  static GameDetailNoGamePadDialog* create(Node* parent, const std::string& picture, std::function<void()> start) {
    return make<GameDetailNoGamePadDialog>(parent, picture, std::move(start));
  }
  GameDetailNoGamePadDialog(Node* parent, std::string picture, std::function<void()> start)
      : Dialog(parent), picture_(std::move(picture)), start_(std::move(start)) {}
  bool init() override;

 private:
  void addCards(Node* content);
  void startAnyway();

  const std::string picture_;
  const std::function<void()> start_;
};
