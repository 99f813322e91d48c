#pragma once

#include <memory>

#include "core/Base.h"
#include "demo/WebService.h"
#include "testing/Driver.h"

class ClientApplication;
struct StandIns;
namespace DiriziDara {
class DemoService;
}

/// The whole client against its stand-ins, as the program for the desktop runs it, but frame by frame.
struct ClientRun : Driver {
  /// Without launching, only the application object is there.
  explicit ClientRun(bool launching = true);
  ~ClientRun();

  /// After end() this is the next start, which finds the settings and files of the last.
  void launch();
  /// As when the user closes the window.
  void end();

  const std::unique_ptr<StandIns> standIns;
  demo::WebService& web;
  DiriziDara::DemoService* const lobby;
  std::unique_ptr<ClientApplication> application;
};
