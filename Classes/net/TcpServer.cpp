/*
 * Accepts TCP connections on a thread of its own and hands each to the subclass. start() binds,
 * publishes address and port, and only then starts the thread. stop() clears the flag, wakes
 * accept() by a shutdown, joins the thread and closes the socket, after which start() may be
 * called again.
 */
#include "net/TcpServer.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include "Android/Device.h"
#include "core/Global.h"
#include "core/threads/Timing.h"

namespace {
constexpr int backlog = 4;

std::string addressOf(const sockaddr_in& peer) {
  char text[INET_ADDRSTRLEN] = "";
  inet_ntop(AF_INET, &peer.sin_addr, text, sizeof text);
  return text;
}

/// Makes the socket listen at the address and fills in the port. Gives what failed, or null.
const char* listenAt(int socket, const std::string& ip, sockaddr_in& address) {
  auto* generic = reinterpret_cast<sockaddr*>(&address);
  socklen_t size = sizeof address;
  const int reuse = 1;
  // Lets the address be bound while old connections to it are still in TIME_WAIT.
  setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &reuse, sizeof reuse);
  address.sin_family = AF_INET;
  // The port is still 0 from the caller's initialisation, so bind() lets the system choose. A text
  // that is no IPv4 address, an empty one too, fails here as well.
  if (inet_pton(AF_INET, ip.c_str(), &address.sin_addr) != 1 || bind(socket, generic, size) != 0) return "bind socket";
  if (listen(socket, backlog) != 0) return "listen socket";
  // Reads back the port that was chosen; start() takes it from the same structure.
  if (getsockname(socket, generic, &size) != 0) return "getsockname";
  return nullptr;
}
}  // namespace

TcpServer::~TcpServer() {
  if (socket_ > 0) stop();
}

bool TcpServer::start() {
  LOG(WARNING) << "TcpServer::start";
  if (socket_ > 0) {
    LOG(INFO) << "TcpServer::start[aleady is running]";
    return true;
  }
  const int socket = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  if (socket < 0) {
    LOG(WARNING) << "TcpServer::start[create socket failure]";
    return false;
  }
  const std::string ip = GetLocalIP();
  LOG(INFO) << "TcpServer::start[ready to bind ip address => " << ip << "]";
  sockaddr_in address{};
  if (const char* failed = listenAt(socket, ip, address)) {
    LOG(WARNING) << "TcpServer::start[" << failed << " failure]";
    // socket_ is still 0 here, so a later start() tries again from the beginning.
    close(socket);
    return false;
  }
  // The port is in network byte order: 8080 is 0x1F90, which a little-endian device would read as
  // 0x901F.
  const int port = ntohs(address.sin_port);
  Global::setHelperAddress(addressOf(address));
  Global::setHelperPort(port);
  LOG(INFO) << "TcpServer::start[success on listen => " << addressOf(address) << ":" << port << "]";

  socket_ = socket;
  // Set before the thread starts, or its loop could end at once.
  running_ = true;
  listener_ = std::thread([this, socket] { acceptAll(socket); });
  return true;
}

void TcpServer::acceptAll(int socket) {
  while (running_) {
    LOG(INFO) << "TcpServer[Wait for a new connect]";
    sockaddr_in peer{};
    socklen_t size = sizeof peer;
    const int connection = accept4(socket, reinterpret_cast<sockaddr*>(&peer), &size, SOCK_CLOEXEC);
    if (connection > 0) {
      LOG(INFO) << "TcpServer[receive one connect => " << addressOf(peer) << ":" << ntohs(peer.sin_port) << "] "
                << connection;
      // Runs within the loop: until it returns, no further connection is accepted.
      onConnect(connection);
    } else if (running_) {
      PLOG(WARNING) << "TcpServer[accept failure]";
      norva::sleep(50);  // without free descriptors it would fail again at once
    }
  }
}

void TcpServer::stop() {
  LOG(INFO) << "TcpServer::stop";
  if (socket_ <= 0) {
    LOG(INFO) << "TcpServer::stop[server is not running]";
    return;
  }
  // Before the shutdown, so that the woken thread finds it false and leaves its loop.
  running_ = false;
  shutdown(socket_, SHUT_RDWR);  // ends the wait for a connection
  LOG(INFO) << "TcpServer::stop[waiting for listen thread stoped]";
  listener_.join();
  // Only after the join: a closed descriptor's number may be given to another file while the
  // thread still uses it.
  close(socket_);
  socket_ = 0;
  LOG(INFO) << "TcpServer::stop success";
}
