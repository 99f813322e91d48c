/*
 * Fits the video layer to the display when a game starts, and switches a Java-side mode on and off
 * around the game if the user's setting asks for it. The result of SetVideoWindow isn't used at
 * the start, so a device without such a layer goes on as usual.
 */
#include "Android/GameHooks.h"

#include <fcntl.h>
#include <unistd.h>

#include "Android/Device.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"

void OnGameStart() {
  const int height = GetDisplayModeHeight();
  int width = GetDeviceDisplayWidth();
  // The display's width doesn't belong to a mode of another height, so it is worked out as 16:9: a
  // height of 720 gives 1280.
  if (GetDeviceDisplayHeight() != height) width = static_cast<int>(static_cast<float>(height) * 1.7777778f);
  // The getters give 0 when Java has no answer.
  if (width > 0 && height > 0) SetVideoWindow(0, 0, width, height);

  static constexpr java::Method<void()> takeBFMode(java::util, "TakeBFMode");
  if (UserProfile::getBFMOn()) takeBFMode();
}

void OnGameEnd() {
  static constexpr java::Method<void()> releaseBFMode(java::util, "ReleaseBFMode");
  if (UserProfile::getBFMOn()) releaseBFMode();
}

int SetVideoWindow(int x, int y, int width, int height) {
  static constexpr char path[] = "/sys/class/video/axis";
  if (access(path, F_OK) != 0) return -2;
  // Asked after existence, so that -1 means a file that is there but closed to the app.
  if (access(path, R_OK | W_OK) != 0) return -1;
  const std::string place = sf("[X:%d][Y:%d][W:%d][H:%d]", x, y, width, height);
  const std::string axis = sf("%d %d %d %d", x, y, width, height);
  const int file = open(path, O_RDWR | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
  // A write that takes only part of the text counts as a failure too.
  const bool written = file >= 0 && write(file, axis.data(), axis.size()) == static_cast<ssize_t>(axis.size());
  if (file >= 0) close(file);
  if (!written) {
    LOG(WARNING) << "Android SetVideoWindow Failure" << place;
    return -3;
  }
  LOG(INFO) << "Android SetVideoWindow Success" << place;
  return 0;
}
