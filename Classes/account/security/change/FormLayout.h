#pragma once

#include "ui/controls/TextInput.h"

/// A form of a ChangeScene: lines and boxes down the middle of the screen. Its first box has the focus.
class FormLayout : public Layout {
 public:
  bool init() override;
  void onEnter() override;

 protected:
  static constexpr float middle = 960;

  Text* addLine(const std::string& text, float y, Color color = Color::white);
  /// `y` is its lower edge.
  TextInput* addBox(const std::string& hint, float y, const InputKind& kind = {});
  /// The hint for a TV's remote at this height, and below it the button that sends the form.
  void addFoot(float y, const std::string& title, OnClick onClick, float buttonDistance = 105);

 private:
  bool hasBox_ = false;
};
