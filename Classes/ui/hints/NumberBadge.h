#pragma once

#include "ui/Build.h"

/// A number on red: what the user hasn't seen yet. Hidden while there is nothing.
class NumberBadge : public Button {
 public:
  static NumberBadge* create() { return make<NumberBadge>(); }
  bool init() override;

  /// Above the largest number that it shows there are three dots.
  void show(int64_t number, int64_t largest = INT64_MAX);
};
