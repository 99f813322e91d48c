#pragma once

#include <set>

#include "core/Base.h"

/// A combination of gamepad keys. A list ends at the first value that is no key, but has at least one.
std::set<int> controllerKeys(std::initializer_list<int> keys);

/// The gamepad keys that are held now.
class ControllerKeyButtons {
 public:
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

/// Follows the gamepads' keys while it is on stage. A dialog that opens takes them: no combination goes on behind it.
class ControllerKeyButtonsWidget : public Layout {
 public:
  /// On a release the key is still among those that are held.
  using KeyListener = std::function<void(const ControllerKeyButtons& buttons, bool pressed)>;

  static ControllerKeyButtonsWidget* create() { return make<ControllerKeyButtonsWidget>(); }
  bool init() override;
  void onEnter() override;

  void SetKeyListener(KeyListener listener) { listener_ = std::move(listener); }

 private:
  void tell(bool pressed);

  ControllerKeyButtons buttons_;
  KeyListener listener_;
};
