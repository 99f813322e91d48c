#pragma once

#include "input/virtual/GameControlWidgetState.h"

class GameControllerJoystick;
struct StickModes;

/// The gamepad on the screen: the widgets of a layout, whose touches become the events of one controller. It fills the
/// screen, so that its widgets' places are those of the fingers.
class VirtualGameController : public ImageView {
 public:
  using Entrance = GameControllerDef::Entrance;
  using Widgets = std::vector<GameControlWidgetState*>;

  /// Without a name it shows the layout in use. A damaged one leaves the editor empty; a game gets the default.
  static VirtualGameController* create(Entrance entrance, const std::optional<std::string>& layoutName = {}) {
    return make<VirtualGameController>(entrance, layoutName);
  }
  VirtualGameController(Entrance entrance, std::optional<std::string> layoutName)
      : entrance_(entrance), layoutName_(std::move(layoutName)) {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

  bool isLoaded() const { return layout_.has_value(); }
  /// The least that a swipe deflects the right stick.
  void setThreshold(int percent);
  /// For a button named "close".
  void setOnCloseFunc(std::function<void()> close) { onClose_ = std::move(close); }

  // --- For the editor

  Entrance entrance() const { return entrance_; }
  /// Buttons, sticks and direction pads.
  const Widgets& editableWidgets() const { return editable_; }
  const WidgetControlParameter& settings() const { return settings_; }
  void setSettings(const WidgetControlParameter& settings);
  /// The state of the widgets that show.
  void setRestState(GameControllerDef::ControlState state);
  /// Each widget goes where the layout has it.
  void arrange(const ControllerLayout& layout);

 private:
  void build();
  void listenToSettings();
  void listenToFreeTouches();
  bool takeFreeTouch(const Touch& touch);
  void endFreeTouch(int finger);
  void setStickModes(StickModes modes);
  void onButtonEvent(GameControllerDef::OBJECT object, GameControllerDef::EVENT event, float value);
  void releaseSwitches();
  void save();
  GameControllerJoystick* stick(const char* name) const;
  /// Apart from the one stick.
  bool hitsWidget(Point point, const GameControllerJoystick* stick) const;

  const Entrance entrance_;
  const std::optional<std::string> layoutName_;
  std::optional<ControllerLayout> layout_;
  WidgetControlParameter settings_;
  Widgets editable_;
  GameControllerDef::ControlState restState_ = GameControllerDef::PLAY;
  std::optional<int> carryingFinger_, swipingFinger_;
  std::function<void()> onClose_;
};
