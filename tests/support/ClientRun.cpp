#include "support/ClientRun.h"

#include "app/ClientApplication.h"
#include "core/NumberedActions.h"
#include "core/Screens.h"
#include "core/update/UpdateNotice.h"
#include "core/update/Updater.h"
#include "desktop/StandIns.h"

ClientRun::ClientRun(bool launching)
    : Driver(Renderer::picturesOnly),
      standIns(std::make_unique<StandIns>(0)),
      web(standIns->web),
      lobby(&*standIns->lobby) {
  homeTabsOutdated = UpdateNotice::updateTipsShown = false;  // as in a new process
  Updater::getInstance()->reset();                           // a screen of an earlier test has checked
  application = std::make_unique<ClientApplication>();
  if (launching) launch();
}

ClientRun::~ClientRun() {
  end();
  // For the tests that follow with tables of their own.
  clientActions() = {};
  pageActions() = {};
}

void ClientRun::launch() {
  runPosted();  // opens the queue that the last start closed
  if (!application) application = std::make_unique<ClientApplication>();
  CHECK(application->applicationDidFinishLaunching());
  Director::getInstance().setGraphicsDevice(nullptr);  // of a window that the client has opened itself
}

void ClientRun::end() {
  if (!application) return;
  Director::getInstance().end();
  Director::getInstance().shutDown();
  application.reset();
}
