#pragma once

#include "core/Base.h"

class ControllerManagementItem;

/// The four players' places, and the way to order them anew.
class ControllerManagementLayer : public Layer {
 public:
  bool init() override;

  /// A focus whose place has become empty goes to the first player.
  void refresh();
  void takeFocus();

 private:
  std::vector<ControllerManagementItem*> items_;
};

/// What shows without a gamepad: the way to use a phone as one.
class ControllerManagementNullLayer : public Layer {
 public:
  bool init() override;
  void takeFocus();

 private:
  Button* usePhone_ = nullptr;
};
