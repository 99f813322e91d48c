#pragma once

// What others ask of the controllers.

#include "core/Screens.h"

namespace screens {

/// The service's default layout; empty until it has come.
inline Entry<std::string()> serviceControllerLayout("serviceControllerLayout");
/// The account has changed: its layouts are others.
inline Entry<void()> reloadControllerLayouts("reloadControllerLayouts");
inline Entry<void()> startPhoneHelper("startPhoneHelper");
/// Once for each start.
inline Entry<void()> stopPhoneHelper("stopPhoneHelper");

/// How to use a phone as a gamepad.
inline Entry<void()> openPhoneHelper("openPhoneHelper", ScreenEntry::clicked);
/// Which gamepad is which player.
inline Entry<void()> openGamepads("openGamepads", ScreenEntry::clicked);
inline Entry<void()> openGamepadInstructions("openGamepadInstructions", ScreenEntry::clicked);
/// Shows what any gamepad sends.
inline Entry<void()> openGamepadTest("openGamepadTest", ScreenEntry::clicked);
/// The user's layouts of the on-screen controller.
inline Entry<void()> openControllerLayouts("openControllerLayouts", ScreenEntry::clicked);
/// Gamepad (0) or mouse (1)? The question closes with the answer, or with its owner.
inline Entry<void(Node* owner, std::function<void(int mode)> chosen)> askOperatingMode("askOperatingMode");

}  // namespace screens
