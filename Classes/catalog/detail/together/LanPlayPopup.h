#pragma once

#include "core/Base.h"

/// Slides into a player's row: invite them, or look at their page.
class LanPlayPopup : public Layout {
 public:
  static void open(Widget* row, std::function<void()> invite, std::function<void()> showProfile);
  /// For a row that passes to another player.
  static void removeFrom(Widget* row);

  LanPlayPopup(std::function<void()> invite, std::function<void()> showProfile)
      : invite_(std::move(invite)), showProfile_(std::move(showProfile)) {}
  bool init() override;

 private:
  void close();

  const std::function<void()> invite_, showProfile_;
  Button* profile_ = nullptr;
};
