#pragma once

#include "ui/list/RowPopup.h"

/// Slides into a player's row: invite them, or look at their page.
class LanPlayPopup : public RowPopup {
 public:
  LanPlayPopup(std::function<void()> invite, std::function<void()> showProfile)
      : invite_(std::move(invite)), showProfile_(std::move(showProfile)) {}
  bool init() override;

 private:
  const std::function<void()> invite_, showProfile_;
};
