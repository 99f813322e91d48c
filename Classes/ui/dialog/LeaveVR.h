#pragma once

#include "core/Base.h"
#include "ui/dialog/DialogMessage.h"

/// Before the user is led away to another screen: leaves at once, or in VR mode asks first and ends it.
void CheckVRQuitMessageDialog(std::function<void()> cancel, std::function<void()> leave);
inline void CheckVRQuitMessageDialog(std::function<void()> leave) {
  CheckVRQuitMessageDialog(nullptr, std::move(leave));
}

void askWhetherToEnterVR(DialogPlace place);
