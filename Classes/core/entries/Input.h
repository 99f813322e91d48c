#pragma once

// What others ask of the controllers.

#include "core/Screens.h"

namespace screens {

/// The service's default layout; empty until it has come.
inline Entry<std::string()> serviceControllerLayout("serviceControllerLayout");
/// Asks the service for the user's layouts, unless it has sent them since the login.
inline Entry<void()> reloadControllerLayouts("reloadControllerLayouts");
inline Entry<void()> startPhoneHelper("startPhoneHelper");
/// Once for each start.
inline Entry<void()> stopPhoneHelper("stopPhoneHelper");

/// For what costs something, listens, tells others something or can't be undone. Whether it is pressed on a phone that
/// the user hasn't allowed: anybody in the network can connect one. Then the user is told, and may allow it.
inline Entry<bool()> refusesPress("refusesPress");

/// How to use a phone as a gamepad.
inline Entry<void()> openPhoneHelper("openPhoneHelper");
/// Shows what any gamepad sends.
inline Entry<void()> openGamepadTest("openGamepadTest");
/// Gamepad (0) or mouse (1)? The question closes with the answer, or with its owner.
inline Entry<void(Node* owner, std::function<void(int mode)> chosen)> askOperatingMode("askOperatingMode");

}  // namespace screens
