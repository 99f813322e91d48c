#pragma once

#include "Android/JavaCall.h"
#include "core/Base.h"

// What the app's Java side knows of the device, and what it does with it.

// --- Who the device is

inline constexpr java::Method<std::string()> CreateDeviceID(java::util, "GenerateDeviceID");
inline constexpr java::Method<std::string()> CreateNewDeviceID(java::util, "GenerateNewDeviceID");
inline constexpr java::Method<std::string()> GetDeviceModel(java::util, "GetDeviceModel");
inline constexpr auto GetDeviceType = GetDeviceModel;
inline constexpr java::Method<std::string()> GetDeviceProduct(java::util, "GetDeviceProduct");
inline constexpr java::Method<std::string()> GetUA(java::util, "getUserAgent");
/// The client kind that the H.264 decoders allow.
inline constexpr java::Method<std::string()> GetAvcDec(java::util, "judgeClientTypeByMediaCodec");
inline constexpr java::Method<std::string()> GetManu(java::util, "getManu");
inline constexpr java::Method<std::string()> GetDisPlay(java::util, "getDisplay");
inline constexpr java::Method<std::string()> GetHardWare(java::util, "getHardWare");
/// As the service numbers them.
constexpr int GetClientType() {
  return 0;
}
/// At most 10.
int GetCPUCoreNumber();

// --- Display and orientation

// In pixels.
inline constexpr java::Method<int()> GetDeviceDisplayWidth(java::util, "getDisplayWidth");
inline constexpr java::Method<int()> GetDeviceDisplayHeight(java::util, "getDisplayHeight");
inline constexpr java::Method<int()> GetDisplayModeHeight(java::util, "getDisplayModeHeight");
/// A UserProfile::DisplaySize: smaller on phones.
int GetDefaultDisplaySize();
inline constexpr java::Method<void(int)> HideAndroidNavButton(java::activity, "HideAndroidNavButton");
inline constexpr java::Method<void(bool)> SetScreenAutoOrientation(java::activity, "SetScreenAutoOrientation");

void SetQuitVRButtonVisible(bool visible);
inline constexpr java::Method<void()> ShowRemindQuitVRDialog(java::util, "ShowRemindQuitVRDialog");

// --- Network. Changes are reported from the registration on, and once more when asked for.

inline constexpr java::Method<std::string()> GetLocalIP(java::util, "getLocalAddressIP");
inline constexpr java::Method<void()> RegistNetworkStateListener(java::util, "RegistNetworkStateListener");
inline constexpr java::Method<void()> UnregistNetworkStateListener(java::util, "UnregistNetworkStateListener");
inline constexpr java::Method<void()> setNetWorkStatus(java::activity, "setNetWorkStatus");

// --- Sound, vibration, keys

inline constexpr java::Method<void(int)> SetSystemVol(java::activity, "setSystemVol");
inline constexpr java::Method<void(int)> SetMediaVol(java::activity, "setMediaVol");
inline constexpr java::Method<void(int)> SetTelVol(java::activity, "setTelVol");
inline constexpr java::Method<int()> GetSystemVol(java::activity, "getSystemVol", 100);
inline constexpr java::Method<int()> GetMediaVol(java::activity, "getMediaVol", 100);
inline constexpr java::Method<int()> GetTelVol(java::activity, "getTelVol", 100);
/// Captured volume keys arrive as the event "VOLUME_KEY_CAPTURE".
inline constexpr java::Method<void(bool)> setVolumeKeyCapture(java::activity, "setVolumeKeyCapture");
inline constexpr java::Method<void(int milliseconds)> ShockClient(java::activity, "ShockClient");

// --- Notifications in the system's bar

void ShowNotification();
inline constexpr java::Method<void()> CancelNotification(java::activity, "CancelNotification");

// --- Files

/// Without "." and "..". Empty when the folder can't be read.
std::vector<std::string> GetFilesFromDirtory(const std::string& path);
// Between UTF-8 and the encoding of the system's file names, which is the same.
inline std::string UTF8_Local(const std::string& text) {
  return text;
}
inline std::string Local_UTF8(const std::string& text) {
  return text;
}
