#pragma once

#include <array>

#include "core/Base.h"

/// A player's place, and the gamepad that has it.
struct Joystick {
  int index = -1;  ///< the player, from 0; -1: nobody
  std::string name;
  int deviceId = -1;  ///< below 0 also for phones that act as gamepads
  Controller* controller = nullptr;

  bool valid() const { return index >= 0 && controller; }
};

/// The four players, 1P to 4P. A gamepad that connects takes the first free place and keeps it until it goes; the
/// on-screen controller never has one.
class JoystickManager {
 public:
  static constexpr int playerCount = 4;

  static JoystickManager* getInstance();
  /// Before screens listen, so that they find a new gamepad in its place. Its keys are repaired from then on, too.
  void Start();
  static void Destory();

  int getCount() const { return playerCount; }
  int getValidCount() const;
  const Joystick& getJoystick(int position) const { return joysticks_.at(position); }
  // Null when no place has it.
  const Joystick* getJoystickByController(const Controller* controller) const;
  const Joystick* getJoystickByDeviceID(int id) const;

  void SwapPos(int a, int b);
  void setJoystickAll(const std::vector<Joystick>& joysticks);

 private:
  JoystickManager() = default;
  void connected(Controller* controller);
  void disconnected(const Controller* controller);

  std::array<Joystick, playerCount> joysticks_;
  RefPtr<ControllerListener> listener_;
};

/// Tells the service which gamepads the user has.
void ReportJoystickInfo();
