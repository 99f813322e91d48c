/*
 * Makes blocking calls with a time limit out of asynchronous operations. Each call starts an
 * operation and runs the context on the caller's own thread until the handler has left an outcome
 * or the deadline has passed. Connecting, the handshake and sending share one outcome and must
 * finish in time; a read has its own and may outlast its call.
 */
#include "net/WebSocketClient.h"

#include <array>
#include <boost/asio/connect.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/beast/websocket.hpp>
#include <optional>

namespace asio = boost::asio;
using asio::ip::tcp;
using Error = boost::system::error_code;
using Deadline = std::chrono::steady_clock::time_point;

static Deadline after(WebSocketClient::Duration limit) {
  return std::chrono::steady_clock::now() + limit;
}

struct WebSocketClient::Connection {
  /// Runs what is pending until it has left its outcome.
  template <class T>
  bool await(const std::optional<T>& outcome, Deadline deadline) {
    // A context that has run out of work stops, and would run nothing more without this.
    context.restart();
    while (!outcome && context.run_one_until(deadline) > 0) continue;
    return outcome.has_value();
  }

  /// For all but reads. What has failed or taken too long leaves the connection broken.
  auto note() {
    // Emptied before the operation starts, so that an earlier outcome isn't taken for the new one.
    error.reset();
    return [this](Error result, auto&&...) { error = result; };
  }
  // After a time-out there is no error to look at; await() is false and the right side isn't
  // evaluated.
  bool succeeds(Deadline deadline) { return usable = await(error, deadline) && !*error; }

  std::array<char, 1024> buffer{};
  std::optional<Error> error;
  std::optional<int> received;
  std::string sent;
  bool reading = false, usable = false;

  // Declared after the buffers and outcomes, so it is destroyed before them, along with handlers
  // that still refer to them. The socket needs it, and so comes last.
  asio::io_context context{1};
  boost::beast::websocket::stream<tcp::socket, false> socket{context};
};

WebSocketClient::WebSocketClient() : connection_(std::make_unique<Connection>()) {}
WebSocketClient::~WebSocketClient() = default;

bool WebSocketClient::connect(const std::string& host, const std::string& port, const std::string& path,
                              Duration limit) {
  Connection& c = *connection_;
  // One deadline for all three steps: of 5 seconds, a lookup that takes 2 leaves 3 for the rest.
  const Deadline deadline = after(limit);
  tcp::resolver resolver(c.context);
  tcp::resolver::results_type addresses;
  resolver.async_resolve(host, port, [&addresses, note = c.note()](Error error, tcp::resolver::results_type found) {
    addresses = std::move(found);
    note(error);
  });
  // After a time-out the handler may still be pending and refers to a local variable, so the
  // context must not run again. The other calls see to that by checking usable first.
  if (!c.succeeds(deadline)) return false;

  asio::async_connect(c.socket.next_layer(), addresses, c.note());
  if (!c.succeeds(deadline)) return false;
  Error ignored;
  c.socket.next_layer().set_option(tcp::no_delay(true), ignored);

  c.socket.read_message_max(0);  // nothing is kept, so a message may be of any size
  const bool isIPv6 = host.find(':') != std::string::npos;
  // An IPv6 address needs brackets before the port: "::1" and "80" become "[::1]:80".
  c.socket.async_handshake((isIPv6 ? "[" + host + "]" : host) + ":" + port, path, c.note());
  return c.succeeds(deadline);
}

bool WebSocketClient::sendText(const std::string& text, Duration limit) {
  Connection& c = *connection_;
  if (!c.usable) return false;
  // The operation reads these bytes until it ends, which may be after this call, so the caller's
  // text won't do.
  c.sent = text;
  c.socket.async_write(asio::buffer(c.sent), c.note());
  return c.succeeds(after(limit));
}

int WebSocketClient::skip(int bytes, Duration limit) {
  Connection& c = *connection_;
  if (!c.usable) return BROKEN;
  // A read that is cancelled takes the connection with it, so one that is late stays pending for the next call.
  if (!std::exchange(c.reading, true)) {
    // The buffer limits the read too: a call for 5000 bytes gets at most 1024.
    c.socket.async_read_some(asio::buffer(c.buffer, bytes), [&c](Error error, size_t count) {
      c.usable = !error;
      // Bytes that came with an error are still reported; the next call then gives BROKEN.
      c.received = error && count == 0 ? BROKEN : static_cast<int>(count);
    });
  }
  // sendText() runs the same context, so the outcome may already be there, and then nothing is
  // waited for.
  if (!c.await(c.received, after(limit))) return 0;
  c.reading = false;
  return *std::exchange(c.received, std::nullopt);
}
