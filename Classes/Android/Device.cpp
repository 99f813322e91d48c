/*
 * Answers questions about the device from its file system and the user's settings, and passes two
 * requests for the screen on to Java.
 */
#include "Android/Device.h"

#include <filesystem>

#include "core/Utils.h"
#include "core/user/UserProfile.h"

// Counts the folders cpu0, cpu1 and so on up to the first that is absent: with cpu0 to cpu3 there,
// the fourth step finds no cpu4 and the result is 4.
int GetCPUCoreNumber() {
  int cores = 0;
  std::error_code error;
  while (cores < 10 && std::filesystem::exists("/sys/devices/system/cpu/cpu" + std::to_string(cores), error)) ++cores;
  return cores;
}

int GetDefaultDisplaySize() {
  return Utils::ISPHONE ? UserProfile::DISPLAY_480P : UserProfile::DISPLAY_576P;
}

void SetQuitVRButtonVisible(bool visible) {
  static constexpr java::Method<void()> show(java::util, "setQuitImageViewVisible");
  static constexpr java::Method<void()> hide(java::util, "setQuitImageViewInvisible");
  visible ? show() : hide();
}

void ShowNotification() {
  static constexpr java::Method<void(bool)> show(java::activity, "ShowNotification");
  show(UserProfile::getConnectGsTipsPostion() == 1);
}

std::vector<std::string> GetFilesFromDirtory(const std::string& path) {
  std::vector<std::string> names;
  std::error_code error;
  // The error code stands in for exceptions; a failure midway ends the loop and keeps the names
  // found so far.
  for (std::filesystem::directory_iterator entry(path, error), end; !error && entry != end; entry.increment(error))
    names.push_back(entry->path().filename());
  return names;
}
