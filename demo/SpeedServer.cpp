/*
 * Answers speed tests over WebSocket with raw sockets, as slowly or as badly as its Line says. An
 * acceptor thread gives each connection a thread of its own, which shakes hands and then takes one
 * text at a time: "ping" gets a "pong" after the line's delay, a download request gets paced
 * filler. mutex_ guards the received texts and the list of connections. The destructor stops the
 * acceptor first, so that no connection can join the list while it ends the others.
 */
#include "demo/SpeedServer.h"

#include <netinet/in.h>
#include <netinet/tcp.h>
#include <openssl/evp.h>
#include <openssl/sha.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cstdio>
#include <optional>
#include <stdexcept>

namespace demo {

namespace {

bool sendAll(int socket, const std::string& bytes) {
  return send(socket, bytes.data(), bytes.size(), MSG_NOSIGNAL) == std::ssize(bytes);
}

bool receiveAll(int socket, void* into, size_t size) {
  return size == 0 || recv(socket, into, size, MSG_WAITALL) == static_cast<ssize_t>(size);
}

bool shakeHands(int socket) {
  constexpr std::string_view kKey = "Sec-WebSocket-Key: ";
  std::string request;
  // Reads byte by byte, so that a frame sent right behind the blank line stays in the socket for
  // receiveText().
  for (char next; !request.ends_with("\r\n\r\n"); request += next)
    if (request.size() > 4096 || !receiveAll(socket, &next, 1)) return false;
  const size_t key = request.find(kKey);
  if (!request.starts_with("GET /ws ") || key == std::string::npos) return false;

  const std::string challenge = request.substr(key + kKey.size(), 24) + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";
  // The 20 bytes of the digest become 28 characters of Base64 and a NUL, which fit into the 32.
  unsigned char digest[SHA_DIGEST_LENGTH], accept[32] = {};
  SHA1(reinterpret_cast<const unsigned char*>(challenge.data()), challenge.size(), digest);
  EVP_EncodeBlock(accept, digest, sizeof(digest));
  return sendAll(
      socket,
      "HTTP/1.1 101 Switching Protocols\r\nUpgrade: websocket\r\nConnection: Upgrade\r\nSec-WebSocket-Accept: " +
          std::string(reinterpret_cast<char*>(accept)) + "\r\n\r\n");
}

/// A short text in one masked frame; anything else ends the connection.
std::optional<std::string> receiveText(int socket) {
  // Two bytes of header and four of mask. 0x81 is a whole text in one frame, and a length over 125
  // would need more header bytes than these.
  unsigned char head[6];
  if (!receiveAll(socket, head, sizeof(head)) || head[0] != 0x81 || head[1] < 0x80 || head[1] > 0x80 + 125) return {};
  std::string text(head[1] & 0x7f, '\0');
  if (!receiveAll(socket, text.data(), text.size())) return {};
  for (size_t i = 0; i < text.size(); ++i) text[i] = static_cast<char>(text[i] ^ head[2 + i % 4]);
  return text;
}

}  // namespace

SpeedServer::SpeedServer(const Line& line) : line_(line), listener_(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socklen_t size = sizeof(address);
  auto* generic = reinterpret_cast<sockaddr*>(&address);
  // sin_port is still 0, so the system picks a free port, and getsockname() tells which.
  if (bind(listener_, generic, size) != 0 || getsockname(listener_, generic, &size) != 0)
    throw std::runtime_error("No port for a speed-test server");
  port_ = std::to_string(ntohs(address.sin_port));
  if (line.isDown) return;  // the port stays taken, so nobody else answers there

  listen(listener_, SOMAXCONN);
  acceptor_ = std::thread([this] {
    for (int socket; (socket = accept4(listener_, nullptr, nullptr, SOCK_CLOEXEC)) >= 0;) {
      joinServed();
      const std::lock_guard lock(mutex_);
      // A list, because the thread keeps a reference to its entry while others come and go.
      Connection& connection = connections_.emplace_back(Connection{socket, {}});
      connection.thread = std::thread([this, &connection] {
        serve(connection.socket);
        const std::lock_guard lock(mutex_);
        close(std::exchange(connection.socket, -1));
      });
    }
  });
}

SpeedServer::~SpeedServer() {
  // Wakes accept4(), whose failure ends the acceptor's loop.
  shutdown(listener_, SHUT_RDWR);
  if (acceptor_.joinable()) acceptor_.join();
  close(listener_);
  {
    const std::lock_guard lock(mutex_);
    for (const Connection& connection : connections_)
      if (connection.socket >= 0) shutdown(connection.socket, SHUT_RDWR);
  }
  // Without the lock, which a thread still needs to close its socket.
  for (Connection& connection : connections_) connection.thread.join();
}

void SpeedServer::joinServed() {
  std::list<Connection> served;
  const std::lock_guard lock(mutex_);
  for (auto connection = connections_.begin(); connection != connections_.end();) {
    const auto next = std::next(connection);
    if (connection->socket < 0) served.splice(served.end(), connections_, connection);
    connection = next;
  }
  // Joining under the lock does not block for long: a thread sets its socket to -1 in its last
  // turn with the lock and will not ask for it again.
  for (Connection& connection : served) connection.thread.join();
}

std::vector<std::string> SpeedServer::received() const {
  const std::lock_guard lock(mutex_);
  return received_;
}

void SpeedServer::serve(int socket) {
  const int on = 1;
  setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &on, sizeof(on));
  if (!shakeHands(socket)) return;
  while (const auto text = receiveText(socket)) {
    {
      const std::lock_guard lock(mutex_);
      received_.push_back(*text);
    }
    if (*text == "ping") std::this_thread::sleep_for(line_.delay);
    if (!(*text == "ping" ? sendMessage(socket, "pong") : sendDownload(socket, *text))) return;
  }
}

bool SpeedServer::sendDownload(int socket, const std::string& request) const {
  int rate = 0, total = 0;
  if (std::sscanf(request.c_str(), R"({"bytes_per_sec":%d,"bytes_total":%d})", &rate, &total) != 2 || rate <= 0)
    return false;
  // A kilobit is 1024 bits here, so 64 kbps make 8192 bytes per second.
  const double bytesPerSecond = std::min(rate, line_.kbps * 128);
  const bool breaks = line_.breaksAfter >= 0 && line_.breaksAfter < total;
  if (breaks) total = line_.breaksAfter;
  const auto start = std::chrono::steady_clock::now();
  for (int sent = 0; sent < total;) {
    const int size = std::min(8192, total - sent);
    sent += size;
    // Measured from the start, so that late wake-ups do not add up.
    std::this_thread::sleep_until(start + std::chrono::duration<double>(sent / bytesPerSecond));
    if (!sendMessage(socket, std::string(size, 'x'))) return false;
  }
  // True after a mere stall: serve() then waits for the next text with the connection open.
  return !breaks || !line_.closesThen;
}

bool SpeedServer::sendMessage(int socket, const std::string& payload) const {
  constexpr int kLast = 0x80, kText = 1;
  std::string frames;
  for (size_t begin = 0; begin < payload.size(); begin += line_.fragment) {
    const std::string part = payload.substr(begin, line_.fragment);
    // A payload of 8192 bytes in fragments of 4096 gives the heads 0x01 and 0x80; one that fits
    // into a single frame gives 0x81. The length 4096 is written as 126, 16, 0.
    frames += static_cast<char>((begin + part.size() == payload.size() ? kLast : 0) | (begin == 0 ? kText : 0));
    if (part.size() > 125) frames += {126, static_cast<char>(part.size() >> 8)};
    frames += static_cast<char>(part.size());
    frames += part;
  }
  return sendAll(socket, frames);
}

}  // namespace demo
