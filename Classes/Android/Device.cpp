#include "Android/Device.h"

#include "Android/JavaCall.h"
#include "core/UserProfile.h"
#include "core/Utils.h"

std::string CreateDeviceID() {
  return java::ask<std::string>("", java::util, "GenerateDeviceID");
}
std::string CreateNewDeviceID() {
  return java::ask<std::string>("", java::util, "GenerateNewDeviceID");
}
std::string GetDeviceModel() {
  return java::ask<std::string>("", java::util, "GetDeviceModel");
}
int GetDefaultDisplaySize() {
  return Utils::ISPHONE ? UserProfile::DISPLAY_480P : UserProfile::DISPLAY_576P;
}

void SetScreenAutoOrientation(bool automatic) {
  java::call(java::activity, "SetScreenAutoOrientation", automatic);
}
void SetQuitVRButtonVisible(bool visible) {
  java::call(java::util, visible ? "setQuitImageViewVisible" : "setQuitImageViewInvisible");
}
void ShowRemindQuitVRDialog() {
  java::call(java::util, "ShowRemindQuitVRDialog");
}
void UpdateOtherClientToken() {
  java::call(java::activity, "PutToClientToken");
}
void ImLogout() {
  java::call("cn/norva/client/im/ImCore", "ImLogout");
}
