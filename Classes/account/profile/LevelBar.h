#pragma once

#include "account/profile/ProfileRules.h"
#include "core/Base.h"

/// Experience as a bar with its figures.
class LevelBar : public ImageView {
 public:
  /// The second picture is for a bar too short for the first one's ends.
  LevelBar(const char* fill, const char* shortFill) : fill_(fill), shortFill_(shortFill) {}
  bool init() override;
  void show(const LevelProgress& progress, float leastPercent);

 private:
  const char *const fill_, *const shortFill_;
  LoadingBar* bar_ = nullptr;
  Text* figures_ = nullptr;
};
