#pragma once

#include <array>
#include <map>
#include <set>

#include "core/events/Stream.h"
#include "stream/StreamWorker.h"

/// Sends keyboard, mouse, gamepads and touches to the game server, as far as nothing above its node takes them. What it
/// has sent as pressed gets its release, also when the device's own never comes here.
class InputRelay {
 public:
  InputRelay(const StreamWorker& worker, const StreamDescription& description)
      : worker_(worker), description_(description) {}

  /// To devices while the node is on stage, and to the requests for input.
  void listen(Node* node);
  /// Where this holds, the left mouse button is a finger only.
  void setMouseIsFinger(std::function<bool(Point)> test) { mouseIsFinger_ = std::move(test); }

  void releaseAll();
  /// A new connection holds nothing.
  void forget();
  /// Lets go of all, and gives every slot the resting state whether it needs that or not.
  void ClearKeyCode();
  void releaseScreenController();

 private:
  using Pad = DiriziDara::InputDev::XINPUT_GAMEPAD;
  using Action = DiriziDara::InputDev::Action;

  void listenToKeys(Node* node);
  void listenToMouse(Node* node);
  void listenToControllers(Node* node);
  void listenToTouches(Node* node);
  void listenToRequests(Node* node);

  void sendKey(int key, Action action);
  void sendClick(int button, Action action, MousePoint at);
  void releaseDeviceButton(int button);
  bool isAsideOfScreen(const Controller& pad, int axis) const;
  void changePad(Controller* controller, const std::function<bool(Pad&)>& change);
  void releasePads(const std::function<bool(const Controller*, int slot)>& which);
  void restPad(int slot);

  template <class... Parameters, class... Arguments>
  void send(void (DiriziDara::GsConnect::*call)(Parameters...), Arguments... arguments) const {
    if (const auto connection = worker_.connection()) (*connection.*call)(arguments...);
  }

  const StreamWorker& worker_;
  const StreamDescription& description_;
  std::function<bool(Point)> mouseIsFinger_ = [](Point) { return false; };
  MousePoint mousePos_;  // where the touch pad left it
  float wheel_ = 0;      // the part of a turn that the game hasn't got yet

  // What the game has as pressed.
  std::set<int> pressedKeys_;
  std::set<int> deviceButtons_, touchPadButtons_;
  std::array<Pad, 4> pads_;
  std::map<RefPtr<Controller>, int> slots_;  // those that have sent something, and for which slot
};
