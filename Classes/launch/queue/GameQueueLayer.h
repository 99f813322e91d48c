#pragma once

#include <optional>

#include "lobby/NLS.h"

/// The three panels of the queue's screen, of which two are in view, and the change from one queue to another.
class GameQueueLayer : public Layer {
 public:
  bool init() override;
  void onEnter() override;
  void update(float seconds) override;

 private:
  void takeRunningGames(const DiriziDara::NlsRunningGames& games);
  void changeServer(int region);
  void takeLeaveResult(int code);
  static void closeBecause(const char* reason);

  std::optional<NLS::Join> change_;  // waits for the lobby's word that the old queue is left
  bool hasPanels_ = false;
  bool wasQueued_ = false, refused_ = false;
};
