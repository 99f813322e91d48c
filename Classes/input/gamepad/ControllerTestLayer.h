#pragma once

#include <map>
#include <set>

#include "core/Base.h"

class TestControllerButton;
class TestControllerJoystick;

/// A drawn gamepad that shows what a real one sends, and on which its keys are repaired.
class ControllerTestLayer : public Layer {
 public:
  enum class Mode {
    diagnostics,  ///< any gamepad, with its name and values
    resting,
    keyCheck,
    allKeyRepair,     ///< asks for one key after the other
    singleKeyRepair,  ///< the user chooses the keys
  };

  /// Null for diagnostics.
  static ControllerTestLayer* create(Controller* pad = nullptr) { return make<ControllerTestLayer>(pad); }
  explicit ControllerTestLayer(Controller* pad) : pad_(pad) {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

  void setMode(Mode mode);
  Mode getMode() const { return mode_; }
  /// All keys were asked for; `saved`: they are stored.
  void setOnRepaired(std::function<void(bool saved)> repaired) { onRepaired_ = std::move(repaired); }

 private:
  void addButtons();
  void addStick(Point center, int xAxis, int yAxis, int button);
  void addIndicator(TestControllerButton* indicator, Point center);
  void listenToPads();
  void takeOverInput();

  bool showsLive(const Controller* pad) const;
  void showKey(const Controller& pad, int key, bool pressed);
  void showAxis(const Controller& pad, int axis);
  void clear();

  void repairByAxis(int axis);
  void assign(int sent);
  void showStep();

  const RefPtr<Controller> pad_;
  Mode mode_ = Mode::resting;
  std::map<int, TestControllerButton*> indicators_;  // by key
  std::map<int, TestControllerJoystick*> sticks_;    // by axis
  std::map<int, Text*> values_;                      // by axis
  Text *name_ = nullptr, *deviceId_ = nullptr, *tip_ = nullptr;
  size_t step_ = 0;
  std::set<int> heldAxes_;
  std::optional<int> usedAxis_;  // answered a step, and hasn't come back yet
  std::function<void(bool saved)> onRepaired_;
};
