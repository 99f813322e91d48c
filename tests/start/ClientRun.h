#pragma once

#include "app/ClientApplication.h"
#include "core/Screens.h"
#include "core/update/UpdateNotice.h"
#include "desktop/StandIns.h"
#include "host/DesktopJava.h"
#include "testing/Driver.h"

/// The whole client against its stand-ins, as the program for the desktop runs it, but frame by frame.
struct ClientRun : Driver, StandIns {
  /// Without launching, only the application object is there.
  explicit ClientRun(bool launching = true) : Driver(Renderer::picturesOnly), StandIns(0) {
    installDesktopJava();
    homeTabsOutdated = UpdateNotice::updateTipsShown = false;  // as in a new process
    application = std::make_unique<ClientApplication>();
    if (launching) launch();
  }
  ~ClientRun() { end(); }

  /// After end() this is the next start, which finds the settings and files of the last.
  void launch() {
    runPosted();  // opens the queue that the last start closed
    if (!application) application = std::make_unique<ClientApplication>();
    CHECK(application->applicationDidFinishLaunching());
    Director::getInstance().setGraphicsDevice(nullptr);  // of a window that the client has opened itself
  }
  /// As when the user closes the window.
  void end() {
    if (!application) return;
    Director::getInstance().end();
    Director::getInstance().shutDown();
    application.reset();
  }

  std::unique_ptr<ClientApplication> application;
};
