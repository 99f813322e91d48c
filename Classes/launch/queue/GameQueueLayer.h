#pragma once

#include "lobby/NLS.h"

/// The three panels of the queue's screen, of which two are in view, and the change from one queue to another.
class GameQueueLayer : public Layer {
 public:
  bool init() override;
  void onEnter() override;
  void update(float seconds) override;

 private:
  void load();
  void ask();
  void giveUp(const char* why);
  void takeRunningGames(const DiriziDara::NlsRunningGames& games);
  void changeServer(int region);

  Node* panels_ = nullptr;
  int game_ = -1;  // that the panels show
};
