#pragma once

#include "widget/Layout.h"

/// A screen as the scene stack holds it. The client's screens derive from it through their own base class.
class NorvaVirtualScene : public engine::Layout {
 public:
  /// What happens when a screen of the same exact type is on the stack already.
  enum StackMode { always = 0, reuse = 1, replace = 2 };

  bool init() override;

  int stackMode = always;
};
