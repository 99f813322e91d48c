#include "demo/WebService.h"

#include <event2/buffer.h>
#include <event2/event.h>
#include <event2/http.h>
#include <event2/thread.h>
#include <netinet/in.h>
#include <sys/socket.h>

#include <csignal>
#include <stdexcept>
#include <thread>

namespace demo {

struct WebService::Server {
  event_base* loop = nullptr;
  evhttp* http = nullptr;
  std::thread thread;

  static void answer(evhttp_request* request, void*) {
    evbuffer_add_printf(evhttp_request_get_output_buffer(request), R"({"ret":0,"msg":""})");
    evhttp_send_reply(request, HTTP_OK, "OK", nullptr);
  }
};

WebService::WebService() : server_(new Server) {
  evthread_use_pthreads();
  server_->loop = event_base_new();
  server_->http = evhttp_new(server_->loop);
  evhttp_set_gencb(server_->http, &Server::answer, nullptr);
  evhttp_bound_socket* socket = evhttp_bind_socket_with_handle(server_->http, "127.0.0.1", 0);
  if (!socket) throw std::runtime_error("No port for the demo service");
  sockaddr_in address{};
  socklen_t size = sizeof(address);
  getsockname(evhttp_bound_socket_get_fd(socket), reinterpret_cast<sockaddr*>(&address), &size);
  url_ = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
  server_->thread = std::thread([this] {
    sigset_t brokenPipe;  // a client that hangs up is no reason to end
    sigemptyset(&brokenPipe);
    sigaddset(&brokenPipe, SIGPIPE);
    pthread_sigmask(SIG_BLOCK, &brokenPipe, nullptr);
    event_base_dispatch(server_->loop);
  });
}

WebService::~WebService() {
  event_base_loopexit(server_->loop, nullptr);
  server_->thread.join();
  evhttp_free(server_->http);
  event_base_free(server_->loop);
}

}  // namespace demo
