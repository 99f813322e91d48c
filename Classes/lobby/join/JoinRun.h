#pragma once

#include "lobby/NLS.h"

enum class JoinOutcome;

/// From the request to join a queue to its outcome. The user waits for a few seconds, in which a free server may come;
/// after them the queue's screen opens. For a battle nobody waits: the arena shows how the matching goes.
class JoinRun : public Node {
 public:
  static void start(const NLS::Join& join);

  explicit JoinRun(bool isBattle) : isBattle_(isBattle) {}
  bool init() override;
  void onExit() override;

 private:
  void takeResult(const DiriziDara::ResultMessage& result);
  void finish(JoinOutcome outcome);

  const bool isBattle_;
};
