#pragma once

#include <set>

#include "core/Base.h"

/// The bar at the foot of a screen that says what the gamepad's buttons do there. While the user works by touch it
/// shows pictures of its own; a tap on one does the same as the button.
class JoystickTipsWidget : public Layout {
 public:
  static JoystickTipsWidget* create() { return make<JoystickTipsWidget>(); }
  bool init() override;
  void onEnter() override;

  /// Keys that have no picture of their own here are left out, and messages where there is no chat.
  void AddJoystickButton(int key, const std::string& picture = "");
  bool HasKey(int key) const { return keys_.contains(key); }

 private:
  void addHint(Layout* row, int key, const std::string& picture);
  void layOut();
  void showRow();

  std::set<int> keys_;
  Layout* padRow_ = nullptr;
  Layout* touchRow_ = nullptr;
};

/// The bar with these hints, in its usual place.
JoystickTipsWidget* addHintBar(Node* screen, std::initializer_list<int> keys);
