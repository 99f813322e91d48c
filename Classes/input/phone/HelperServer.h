#pragma once

#include "net/TcpServer.h"

/// Waits in the local network for phones that act as gamepads.
class HelperServer : private TcpServer {
 public:
  static HelperServer* getInstance();
  /// Counted: it listens from the first Start to the last Destroy. Phones that are connected stay so.
  void Start();
  static void Destroy();
  /// Listens at the address that the device has now.
  void followNetwork();

 private:
  HelperServer() = default;
  ~HelperServer() override;
  void onConnect(int socket) override;
  void end();

  int starts_ = 0;
  Lifetime started_;
};
