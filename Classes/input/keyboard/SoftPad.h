#pragma once

#include <array>
#include <optional>

#include "core/Events.h"

class Char5Pad;

/// A phone's keypad for typing with a remote, a gamepad or a finger: each key opens a cross of up to five characters.
class SoftPad : public Layout {
 public:
  static constexpr char backspace = 8;

  static SoftPad* create() { return make<SoftPad>(); }
  SoftPad();
  ~SoftPad() override;
  bool init() override;
  void onEnter() override;
  void onExit() override;

  /// The event that brings each character.
  void setKeyEventType(const EventOf<char>& event);
  bool isChar5PadVisible() const;
  void CloseChar5Pad();
  /// Whether the user worked with keys when the pad came on stage.
  bool getDefaultItemIsHeight() const { return defaultItemIsHeight_; }

 private:
  /// Centre, up, down, left, right; 0 where there is none.
  using Characters = std::array<char, 5>;

  void addKey(const std::string& name);
  void touched(Widget* key, const Characters& characters, TouchPhase phase);
  void showChar5Pad(const Characters& characters, Point point, bool byTouch);
  void type(char character) const;
  void showFrame();

  std::vector<Widget*> keys_;
  ImageView* frame_ = nullptr;
  RefPtr<Char5Pad> cross_;
  std::optional<EventOf<char>> event_;
  bool defaultItemIsHeight_ = false;
};
