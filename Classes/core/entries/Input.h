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

}  // namespace screens
