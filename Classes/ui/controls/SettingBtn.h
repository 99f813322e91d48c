#pragma once

#include "ui/Build.h"

namespace colors {
inline constexpr Color chosen{49, 237, 77, 255};
}

/// A button of a game's settings, with a tick while it is chosen. It has a margin for the glow of the focus, in
/// which neighbours overlap.
class SettingBtn : public Button {
 public:
  static SettingBtn* create() { return make<SettingBtn>(); }
  bool hitTest(Point world) const override;

  void setTickVisible(bool visible);
  bool isChosen() const { return tick_ && tick_->isVisible(); }
  /// Says which membership the choice needs; the tick takes its place.
  void setBadge(const std::string& picture);

 private:
  ImageView* addMark(const std::string& picture);

  ImageView* tick_ = nullptr;
  ImageView* badge_ = nullptr;
};

/// Dresses the button, and puts it into the parent with a ground below it.
void addOnGround(Node* parent, SettingBtn* button, const std::string& title, const Place& place);
SettingBtn* addSettingButton(Node* parent, const std::string& title, const Place& place, OnClick onClick);

struct SettingOption {
  std::string title;
  int value;
};
/// Buttons of which the one with the value is chosen, else the first. `first` is the place of the first, the others
/// follow at `step`. A click asks `choose`, and moves the tick unless that refuses.
std::vector<SettingBtn*> addOptions(Node* parent, const std::vector<SettingOption>& options, int value, Place first,
                                    float step, std::function<bool(int value)> choose);
/// A heading with a smaller explanation behind it.
void addCaption(Node* parent, const std::string& caption, const std::string& explanation, Point corner);
