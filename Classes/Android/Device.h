#pragma once

#include "core/Base.h"

// What the app's Java side knows of the device and does with it. From any thread.

std::string CreateDeviceID();
std::string CreateNewDeviceID();
std::string GetDeviceModel();
/// A UserProfile::DisplaySize: smaller on phones.
int GetDefaultDisplaySize();

void SetScreenAutoOrientation(bool automatic);
void SetQuitVRButtonVisible(bool visible);
void ShowRemindQuitVRDialog();
/// Other apps of the service take the login token from this one.
void UpdateOtherClientToken();
void ImLogout();
