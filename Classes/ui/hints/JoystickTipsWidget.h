#pragma once

#include <set>

#include "core/Base.h"

/// The bar at the foot of a screen that says what the gamepad's buttons do there, or the keys of a keyboard that do the
/// same. While the user works by touch it shows pictures of its own; a tap on one does the same as the button.
class JoystickTipsWidget : public Layout {
 public:
  /// By which a screen finds its bar.
  static constexpr char nodeName[] = "JOYSTICK_WIDGET_NAME";

  static JoystickTipsWidget* create() { return make<JoystickTipsWidget>(); }
  bool init() override;
  void onEnter() override;

  /// Keys that have no picture of their own here are left out, and messages where there is no chat.
  void AddJoystickButton(int key, const std::string& picture = "");
  /// For a button that acts on what has the focus: a finger chooses nothing before.
  void addPadButton(int key, const std::string& picture);
  bool HasKey(int key) const { return keys_.contains(key); }

 protected:
  bool onTouchBegan(const Touch& touch, Event& event) override;

 private:
  void addHint(Layout* row, int key, const std::string& picture);
  void layOut();
  void showRow();

  std::set<int> keys_;
  Layout* padRow_ = nullptr;
  Layout* keyRow_ = nullptr;
  Layout* touchRow_ = nullptr;
  Layout* shownRow_ = nullptr;
  Layout* seenRow_ = nullptr;
  int touchedKey_ = 0;
};

/// The bar with these hints, in its usual place.
JoystickTipsWidget* addHintBar(Node* screen, std::initializer_list<int> keys);
