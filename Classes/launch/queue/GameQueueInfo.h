#pragma once

#include "core/Base.h"
#include "streaming/LobbyRecords.h"

class QueueInfoTipsLabel;
class QueueInfoStatusLabel;

/// The middle panel: the game, the user's place, what a membership changes, and the ways to get there sooner.
class GameQueueInfo : public Layout {
 public:
  bool init() override;
  void onEnter() override;

 private:
  void addGameName();
  void showPlace(const DiriziDara::NlsUserQueueInfo& info);

  QueueInfoTipsLabel* position_ = nullptr;
  QueueInfoStatusLabel* status_ = nullptr;
};
