/*
 * Seats connected gamepads in the players' places and installs the hook that translates their
 * keys. Connecting, disconnecting and reordering change joysticks_ first and then emit one event,
 * from which the screens read the places anew. Pads coming or going are also reported to the
 * server, if the user is logged in.
 */
#include "input/gamepad/JoystickManager.h"

#include "core/Analytics.h"
#include "core/Global.h"
#include "core/OnScreenKeys.h"
#include "core/events/Input.h"
#include "core/text/Encoding.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "input/gamepad/KeyCodeMap.h"
#include "protocol/WebProtocol5.h"

JoystickManager* JoystickManager::getInstance() {
  static auto* instance = new JoystickManager;
  return instance;
}

void JoystickManager::Start() {
  Controller::setKeyHook([](Controller& controller, int key, float value, bool isAxis) {
    return KeyCodeMapManager::getInstance()->translate(controller, key, value, isAxis);
  });
  listener_ = ControllerListener::create();
  listener_->onConnected = [this](Controller* controller, Event&) { connected(controller); };
  listener_->onDisconnected = [this](Controller* controller, Event&) { disconnected(controller); };
  EventDispatcher::getInstance().addListener(listener_.get(), -2);
}

void JoystickManager::Destory() {
  JoystickManager& manager = *getInstance();
  // The hook and the listener go first, because the assignment below drops listener_. The object
  // itself stays, so pointers from getInstance() remain valid and Start() can run again.
  Controller::setKeyHook(nullptr);
  EventDispatcher::getInstance().removeListener(manager.listener_.get());
  manager = JoystickManager();
}

int JoystickManager::getValidCount() const {
  return static_cast<int>(std::count_if(joysticks_.begin(), joysticks_.end(), std::mem_fn(&Joystick::valid)));
}

const Joystick* JoystickManager::getJoystickByController(const Controller* controller) const {
  for (const Joystick& joystick : joysticks_)
    if (controller && joystick.controller == controller) return &joystick;
  return nullptr;
}

const Joystick* JoystickManager::getJoystickByDeviceID(int id) const {
  for (const Joystick& joystick : joysticks_)
    if (joystick.deviceId == id) return &joystick;
  return nullptr;
}

void JoystickManager::connected(Controller* controller) {
  if (isFromScreenController(controller)) return;
  for (int position = 0; position < playerCount; ++position) {
    // Takes the first empty place. If players 0, 1 and 2 are seated and 1 leaves, the next pad
    // gets place 1 and nobody moves. With all places taken, the pad gets none and no event is
    // sent.
    if (joysticks_[position].controller) continue;
    joysticks_[position] = {position, controller->getDeviceName(), controller->getDeviceId(), controller};
    emit(events::JOYSTICKMANAGER_EVENTCUSCOMNAME);
    ReportJoystickInfo();
    return;
  }
}

void JoystickManager::disconnected(const Controller* controller) {
  for (Joystick& joystick : joysticks_) {
    if (joystick.controller != controller) continue;
    // Only this place is emptied; the others keep their numbers.
    joystick = {};
    emit(events::JOYSTICKMANAGER_EVENTCUSCOMNAME);
    ReportJoystickInfo();
    return;
  }
}

void JoystickManager::SwapPos(int a, int b) {
  if (a == b) return;
  // at() throws for a bad position before anything is exchanged.
  std::swap(joysticks_.at(a), joysticks_.at(b));
  for (const int position : {a, b})
    if (joysticks_[position].index != -1) joysticks_[position].index = position;
  emit(events::JOYSTICKMANAGER_EVENTCUSCOMNAME);
}

void JoystickManager::setJoystickAll(const std::vector<Joystick>& joysticks) {
  // A shorter list replaces only the first places, and entries beyond the last place are ignored.
  // Indexes are copied as given, so the caller must have them match the order.
  std::copy_n(joysticks.begin(), std::min(joysticks.size(), joysticks_.size()), joysticks_.begin());
  emit(events::JOYSTICKMANAGER_EVENTCUSCOMNAME);
}

void ReportJoystickInfo() {
  // A report needs both an account and a login token; without either, nothing is sent.
  if (MyUser::getAccountID() <= 0 || UserProfile::getLoginToken().empty()) return;
  const auto nameAt = [](int position) {
    return UrlEncode(JoystickManager::getInstance()->getJoystick(position).name);
  };
  ptc::report_joystick_info request;
  request.set_device_uuid(UserProfile::getDeviceID());
  request.set_client_ver(Global::getVersionCode());
  request.set_client_name(Global::getVersionName());
  request.set_client_pid(Global::getChannelName());
  request.set_p1(nameAt(0));
  request.set_p2(nameAt(1));
  request.set_p3(nameAt(2));
  request.set_p4(nameAt(3));
  request.set_desc("");
  sendReport(request);
}
