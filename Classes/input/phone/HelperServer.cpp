/*
 * Runs the server for phones, keeps it in step with the device's address and hands each accepted
 * socket to HelperController on the main thread. Start() and Destroy() are counted: the first
 * Start() begins to follow the network, and the Destroy() that matches the last one deletes the
 * server.
 */
#include "input/phone/HelperServer.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>

#include "Android/Apps.h"
#include "Android/Device.h"
#include "core/Global.h"
#include "core/events/Core.h"
#include "input/phone/HelperController.h"

namespace {

HelperServer* instance = nullptr;

/// A phone that leaves the network says nothing. This finds out within about ten seconds.
void keepAlive(int socket) {
  // 4 idle seconds and 3 probes 2 seconds apart make 4 + 3 * 2 = 10.
  constexpr int on = 1, idleSeconds = 4, intervalSeconds = 2, probes = 3;
  setsockopt(socket, SOL_SOCKET, SO_KEEPALIVE, &on, sizeof on);
  setsockopt(socket, IPPROTO_TCP, TCP_KEEPIDLE, &idleSeconds, sizeof idleSeconds);
  setsockopt(socket, IPPROTO_TCP, TCP_KEEPINTVL, &intervalSeconds, sizeof intervalSeconds);
  setsockopt(socket, IPPROTO_TCP, TCP_KEEPCNT, &probes, sizeof probes);
}

/// Closed unless it is taken: what is posted may never run.
struct Accepted {
  explicit Accepted(int socket) : socket(socket) { ++waiting; }
  ~Accepted() {
    if (socket > 0) close(socket);
    --waiting;
  }
  Accepted(const Accepted&) = delete;

  int socket;
  static inline std::atomic<int> waiting = 0;
};

}  // namespace

HelperServer* HelperServer::getInstance() {
  if (!instance) instance = new HelperServer;
  return instance;
}

void HelperServer::Start() {
  if (starts_++ > 0) return;
  followNetwork();
  on(started_, events::NetworkStateFlag, [this] { followNetwork(); });
}

void HelperServer::followNetwork() {
  const std::string address = GetLocalIP();
  in_addr parsed;
  const bool isAway = inet_pton(AF_INET, address.c_str(), &parsed) != 1;
  // Without a usable address a running server is left alone, so a short loss of the network
  // doesn't restart it.
  if (isRunning() && (isAway || address == Global::getHelperAddress())) return;
  end();
  if (start()) JmDNSStart();
}

void HelperServer::end() {
  if (!isRunning()) return;
  JmDNSStop();
  stop();
}

void HelperServer::Destroy() {
  // The pointer is cleared as well, so getInstance() can make a new server later.
  if (instance && --instance->starts_ <= 0) delete std::exchange(instance, nullptr);
}

HelperServer::~HelperServer() {
  end();
}

void HelperServer::onConnect(int socket) {
  constexpr int mostWaiting = 64;  // while the client rests in the background
  keepAlive(socket);
  const auto accepted = std::make_shared<Accepted>(socket);
  // The count includes this socket, so the 65th is turned away. Returning drops its only
  // reference, which closes it.
  if (Accepted::waiting > mostWaiting) return;
  postToMainThread([accepted] { HelperController::serve(std::exchange(accepted->socket, 0)); });
}
