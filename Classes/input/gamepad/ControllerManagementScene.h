#pragma once

#include "core/screen/NorvaScene.h"

class ControllerManagementItem;

/// Which gamepad is which player: a place lights up while its pad is used.
class ControllerManagementScene : public NorvaScene {
 public:
  bool init() override;
  void onEnter() override;

 private:
  struct Slot {
    Button* button;
    ControllerManagementItem* item;
    std::set<int> held;
  };

  void addSlots();
  void addEmptyState();
  void listenToPads();
  void showSlots();
  void hold(const Controller* pad, int key, bool held);

  std::vector<Slot> slots_;
  Node *slotLayer_ = nullptr, *emptyLayer_ = nullptr;
  Button* usePhone_ = nullptr;
};
