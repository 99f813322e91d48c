#pragma once

#include "app/ClientApplication.h"
#include "catalog/home/HomepageTabItem.h"
#include "client/Frames.h"
#include "client/Screens.h"
#include "core/user/UserProfile.h"
#include "desktop/StandIns.h"

/// The client with its stand-ins, up to its first frame.
struct StartedClient {
  StartedClient() {
    CHECK(application.applicationDidFinishLaunching());
    UserProfile::setPreVersionName(Global::getVersionName());  // no guide
    playFrame(0);
  }

  StandIns standIns;
  ClientApplication application;
};

/// Of the home page.
inline bool showsTiles() {
  return findLast<HomepageTabItem>();
}

inline void awaitPictures(double since) {
  runUntil([=] { return milliseconds() > since + 1500; });
}
