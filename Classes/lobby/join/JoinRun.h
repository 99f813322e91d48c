#pragma once

#include "lobby/NLS.h"
#include "ui/WhenShown.h"

enum class JoinOutcome;

/// From the request to join a queue to its outcome. The user waits for a few seconds, in which a free server may come;
/// after them the queue's screen opens, unless they have gone on to another one. For a battle nobody waits: the arena
/// shows how the matching goes.
class JoinRun : public Node {
 public:
  /// Once the lobby has confirmed that the queues of these regions are left.
  static void start(const NLS::Join& join, const std::vector<int>& left = {}, const ScreenMark& askedOn = {});

  JoinRun(NLS::Join join, const ScreenMark& askedOn) : join_(std::move(join)), askedOn_(askedOn) {}
  bool init() override;
  void onExit() override;

 private:
  bool isBattle() const { return join_.gameMode >= DiriziDara::kModeBattle; }
  void leave(const std::vector<int>& regions);
  void send();
  void takeResult(const DiriziDara::ResultMessage& result);
  void finish(JoinOutcome outcome);

  const NLS::Join join_;
  const ScreenMark askedOn_;
  bool isAnswered_ = false;
};
