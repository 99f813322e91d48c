#pragma once

#include <set>

#include "core/Base.h"

class PlayerSign;

/// A player's place. It lights up while his gamepad is used, and leads to that pad's settings.
class ControllerManagementItem : public Button {
 public:
  explicit ControllerManagementItem(int position) : position_(position) {}
  bool init() override;

  /// Whoever has the place now, with no key held. An empty place can't be chosen.
  void refresh();

 private:
  void hold(const Controller* pad, int key, bool held);

  const int position_;
  PlayerSign* sign_ = nullptr;
  std::set<int> held_;
};
