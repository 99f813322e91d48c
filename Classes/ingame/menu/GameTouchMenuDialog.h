#pragma once

#include "core/Events.h"
#include "ui/dialog/Dialog.h"

class GameSceneParam;

/// The strip of tiles under the touch menu's button. Each asks something of the game scene.
class GameTouchMenuDialog : public Dialog {
 public:
  /// `onKeys`: the user has turned to keyboard or gamepad, which closes the strip.
  static GameTouchMenuDialog* create(GameSceneParam* session, std::function<void()> onKeys) {
    return make<GameTouchMenuDialog>(session, std::move(onKeys));
  }
  GameTouchMenuDialog(GameSceneParam* session, std::function<void()> onKeys);
  bool init() override;

 private:
  void addTiles();
  void addTile(const std::string& label, const std::string& icon, std::function<void()> request);
  void addTile(const std::string& label, const std::string& icon, const EventOf<>& request);

  GameSceneParam* const session_;
  const std::function<void()> onKeys_;
  Layout* strip_ = nullptr;
};
