#pragma once

#include <set>

#include "core/Base.h"

/// A combination of gamepad keys. A list ends at the first value that is no key, but has at least one.
std::set<int> controllerKeys(std::initializer_list<int> keys);

/// Gamepad keys that are held together.
class ControllerKeyButtons {
 public:
  ControllerKeyButtons() = default;
  /// At a press or release of this key: it, and all others of the same pad whose press the listener has heard. What
  /// another player holds makes no combination with it.
  ControllerKeyButtons(const Controller& pad, const EventListener& listener, int key);

  void KeyDown(int key) { held_.insert(key); }
  void KeyUp(int key) { held_.erase(key); }
  void Clear() { held_.clear(); }
  const std::set<int>& held() const { return held_; }

  /// Exactly these keys are held, and at least one.
  bool EqualKey(const std::set<int>& keys) const { return !keys.empty() && keys == held_; }
  template <class... Keys>
  bool EqualKey(int first, Keys... others) const {
    return EqualKey(controllerKeys({first, others...}));
  }

 private:
  std::set<int> held_;
};

/// Tells of each gamepad key that is pressed or released while it is on stage. No combination outlasts a dialog or
/// screen that comes or goes.
class ControllerKeyButtonsWidget : public Layout {
 public:
  /// On a release the key is still among those that are held.
  using KeyListener = std::function<void(const ControllerKeyButtons& buttons, bool pressed)>;

  static ControllerKeyButtonsWidget* create() { return make<ControllerKeyButtonsWidget>(); }
  bool init() override;

  void SetKeyListener(KeyListener listener) { listener_ = std::move(listener); }

 private:
  KeyListener listener_;
};
