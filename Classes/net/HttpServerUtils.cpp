#include "net/HttpServerUtils.h"

#include <event2/buffer.h>
#include <event2/event.h>
#include <event2/http.h>
#include <event2/listener.h>
#include <event2/thread.h>
#include <netinet/in.h>
#include <sys/socket.h>

#include <csignal>
#include <cstring>
#include <memory>

#include "core/Screens.h"
#include "net/PageRequest.h"

namespace {

// Pages say all in their query, but any program on the device can connect.
constexpr int longestHead = 32 << 10;
constexpr int longestBody = 32 << 10;

constexpr int forbidden = 403;

event_base* makeLoop() {
  evthread_use_pthreads();  // before the loop is made, so that others can end it
  return event_base_new();
}

/// A page elsewhere whose name has been pointed at this device says its own name.
bool isAskedByItsName(evhttp_request* request) {
  const char* host = evhttp_find_header(evhttp_request_get_input_headers(request), "Host");
  const std::string port = ":" + std::to_string(localServerPort);
  return host && (host == "127.0.0.1" + port || strcasecmp(host, ("localhost" + port).c_str()) == 0);
}

/// As plain text: what it repeats of the request must not become a page.
void reply(evhttp_request* request, const std::string& body) {
  evhttp_add_header(evhttp_request_get_output_headers(request), "Content-Type", "text/plain; charset=utf-8");
  evbuffer_add(evhttp_request_get_output_buffer(request), body.data(), body.size());
  evhttp_send_reply(request, HTTP_OK, "OK", nullptr);
}

/// Without a free descriptor the connection stays pending, and trying again at once would never end.
void pauseListening(evconnlistener* listener, void*) {
  PLOG(WARNING) << "The local server can't accept a connection";
  evconnlistener_disable(listener);
  constexpr timeval pause{1, 0};
  const auto resume = [](evutil_socket_t, short, void* paused) {
    evconnlistener_enable(static_cast<evconnlistener*>(paused));
  };
  event_base_once(evconnlistener_get_base(listener), -1, EV_TIMEOUT, resume, listener, &pause);
}

}  // namespace

HttpServerUtils::HttpServerUtils(std::chrono::seconds idleLimit) : loop_(makeLoop()), idleLimit_(idleLimit) {}

HttpServerUtils::~HttpServerUtils() {
  if (loop_) event_base_free(loop_);
}

int HttpServerUtils::httpserverRegister() {
  const std::unique_ptr<evhttp, decltype(&evhttp_free)> server(loop_ ? evhttp_new(loop_) : nullptr, evhttp_free);
  evhttp_bound_socket* socket = server ? evhttp_bind_socket_with_handle(server.get(), "127.0.0.1", 0) : nullptr;
  if (!socket) {
    LOG(ERROR) << "The local server can't listen";
    return 0;
  }
  sockaddr_in address{};
  socklen_t size = sizeof(address);
  getsockname(evhttp_bound_socket_get_fd(socket), reinterpret_cast<sockaddr*>(&address), &size);
  localServerPort = ntohs(address.sin_port);
  LOG(INFO) << "Listener port: " << localServerPort;

  sigset_t brokenPipe;  // a page that hangs up is no reason to end
  sigemptyset(&brokenPipe);
  sigaddset(&brokenPipe, SIGPIPE);
  pthread_sigmask(SIG_BLOCK, &brokenPipe, nullptr);

  evhttp_set_max_headers_size(server.get(), longestHead);
  evhttp_set_max_body_size(server.get(), longestBody);
  evhttp_set_timeout(server.get(), static_cast<int>(idleLimit_.count()));
  evconnlistener_set_error_cb(evhttp_bound_socket_get_listener(socket), pauseListening);
  evhttp_set_cb(server.get(), "/", root_handler, nullptr);
  evhttp_set_gencb(server.get(), generic_handler, nullptr);
  event_base_dispatch(loop_);
  return 0;
}

void HttpServerUtils::httpserverUnRegister() {
  if (loop_) event_base_loopexit(loop_, nullptr);
}

void HttpServerUtils::root_handler(evhttp_request* request, void*) {
  if (!isAskedByItsName(request)) return evhttp_send_error(request, forbidden, nullptr);
  reply(request, "Hello World!");
}

void HttpServerUtils::generic_handler(evhttp_request* request, void*) {
  if (!isAskedByItsName(request)) return evhttp_send_error(request, forbidden, nullptr);
  reply(request, answerPage(evhttp_request_get_uri(request)));
}
