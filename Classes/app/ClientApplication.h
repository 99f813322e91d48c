#pragma once

#include <memory>
#include <mutex>
#include <thread>

#include "core/Base.h"
#include "core/threads/Timing.h"
#include "host/Application.h"

class HttpServerUtils;

/// The one application object: brings up all services in their order, shows the first screen, and takes everything down
/// when it is destroyed.
class ClientApplication : public Application {
 public:
  ClientApplication();
  ~ClientApplication() override;

  SurfaceAttributes surfaceAttributes() override { return {8, 8, 8, 8, 24, 8}; }
  bool applicationDidFinishLaunching() override;
  void applicationDidEnterBackground() override;
  void applicationWillEnterForeground() override;

 private:
  void startServices();
  void countStart();
  /// Serves pages in the web view, on a thread of its own.
  void StartService();
  void StopService();
  /// Ends a process that nobody has looked at for a quarter of an hour.
  void endIfForgotten();

  std::thread serverThread_;
  std::mutex serverMutex_;
  std::shared_ptr<HttpServerUtils> server_;
  bool serverStopped_ = false;

  // Held while the job is posted, so it goes before the worker's own lock.
  std::mutex backgroundMutex_;
  std::shared_ptr<GTimer> inBackground_;
};
