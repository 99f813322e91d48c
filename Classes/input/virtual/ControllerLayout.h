#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "base/Geometry.h"

/// The settings of a whole layout.
struct WidgetControlParameter {
  float opacityPercent = 100;
  bool isMovable = false;    ///< the left stick goes to the finger
  bool isTouchMode = false;  ///< swipes steer the right stick
  float sensitivity = 1.5f;  ///< of those swipes, 1 to 2
};

inline uint8_t opacityOf(float percent) {
  return static_cast<uint8_t>(std::clamp(percent, 0.f, 100.f) / 100 * 255);
}

/// One widget of a layout, in design points.
struct LayoutItem {
  enum class Type { button, joystick, dpad, trigger, image, toggle };

  Type type = Type::button;
  std::string name;                             ///< says what it presses
  std::map<std::string, std::string> pictures;  ///< paths by their role: "normal", "bg", "up_press"
  bool hidden = false;
  float mscale = 1;  ///< how far the user has resized it; the size includes that
  engine::Point center;
  engine::Size size;

  /// The path; empty when it has none.
  std::string picture(const std::string& role) const;
  /// The others can't be moved, and aren't saved.
  bool isEditable() const { return type == Type::button || type == Type::joystick || type == Type::dpad; }
};

/// What an on-screen controller is made of.
struct ControllerLayout {
  /// Nothing for a text that isn't a whole layout: these come from the web.
  static std::optional<ControllerLayout> parse(const std::string& text);
  std::string write() const;

  const LayoutItem* find(LayoutItem::Type type, const std::string& name) const;

  std::string background;
  engine::Size size;
  WidgetControlParameter settings;
  bool hasOpacity = false;
  std::vector<LayoutItem> editWidgets;
  std::vector<LayoutItem> items;  ///< the topmost last

 private:
  std::string source_;  // what isn't edited is written back as it came
};
