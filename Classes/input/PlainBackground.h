#pragma once

#include "core/user/MyUser.h"
#include "ui/Build.h"

/// A calm ground for a screen full of small things, unless the user has a background of their own.
inline void addPlainBackground(Node* screen) {
  if (MyUser::getBackgroud().empty()) addPicture(screen, "image/aboutus_bg.webp", {960, 540, {}, Director::designSize});
}
