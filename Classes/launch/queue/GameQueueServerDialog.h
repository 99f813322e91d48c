#pragma once

#include "lobby/Server.h"
#include "ui/dialog/Dialog.h"

/// The regions to which the user can take the wait, with their speeds and queues. It lies on the queue's screen, so
/// that a game server that comes meanwhile is offered above it.
class GameQueueServerDialog : public Dialog {
 public:
  /// For the queue that the screen shows.
  static void offer();

  /// A game's own regions are tested on its page, not from here.
  GameQueueServerDialog(Node* screen, Server::Regions regions, bool offersTest)
      : Dialog(screen), regions_(std::move(regions)), offersTest_(offersTest) {}
  bool init() override;

 private:
  void confirm(int region, const std::string& question);

  const Server::Regions regions_;
  const bool offersTest_;
};
