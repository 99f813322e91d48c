/*
 * Runs an HTTP server with libevent on a thread of its own and lets the caller spoil its answers.
 * Each request is noted in answer(), which also takes the next exception queued for its action;
 * without one, answerTruly() runs the action or looks for a file. Two locks divide the shared
 * data: Server::mutex guards the queries and exceptions, stateMutex_ the state, and neither is
 * held while an answer is sent. Requests held back belong to the loop's thread alone, so
 * endFaults() only schedules their release there.
 */
#include "demo/WebService.h"

#include <event2/buffer.h>
#include <event2/bufferevent.h>
#include <event2/event.h>
#include <event2/http.h>
#include <event2/thread.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>

#include <algorithm>
#include <csignal>
#include <deque>
#include <fstream>
#include <iterator>
#include <mutex>
#include <optional>
#include <set>
#include <stdexcept>
#include <thread>
#include <variant>

#include "demo/Actions.h"
#include "demo/Lobby.h"
#include "demo/world/Account.h"
#include "protocol/WebProtocol2.h"

namespace demo {

namespace {

/// A picture or a video that the build has made. "name~5.png" is another address of "name.png".
std::optional<State::File> readMade(std::string path) {
  // "/a~5.png" becomes "/a.png". Without a dot behind the mark the count comes out huge, and
  // erase() cuts to the end.
  if (const size_t mark = path.find('~'); mark != std::string::npos) path.erase(mark, path.rfind('.') - mark);
  const char* type = path.ends_with(".png")         ? "image/png"
                     : path.ends_with(".mp4")       ? "video/mp4"
                     : path.starts_with("/videos/") ? "application/octet-stream"
                                                    : nullptr;
  // The path is appended to a directory, so ".." could lead out of it.
  if (!type || path.find("..") != std::string::npos) return {};
  std::ifstream file(DEMO_PICTURES + path, std::ios::binary);
  if (!file) return {};
  return State::File{type, std::string(std::istreambuf_iterator<char>(file), {})};
}

}  // namespace

struct WebService::Server {
  using Change = std::function<std::string(const std::string&)>;
  using Exception = std::variant<Fault, std::string, Change>;  // the text is another answer

  explicit Server(WebService& service) : service(service) {}

  WebService& service;
  event_base* loop = nullptr;
  evhttp* http = nullptr;
  event* clock = nullptr;
  std::thread thread;
  const Actions actions = allActions();
  struct HeldBack {
    evhttp_request* request;
    Query query;
    std::optional<std::string> reply;  ///< unless nothing has been done yet
  };
  std::vector<HeldBack> heldBack;  // the thread's own
  size_t due = 0;                  // so many of them, from the first, were there when the faults ended

  std::mutex mutex;
  std::vector<Query> queries;
  std::map<std::string, std::deque<Exception>> exceptions;

  std::optional<Exception> note(Query& query) {
    const std::lock_guard lock(mutex);
    // The index in queries, which replyTo() records with a charge.
    query.place = static_cast<int>(queries.size());
    queries.push_back(query);
    // An action's own queue goes before the one for any action. Paths, which start with a slash,
    // do not draw on the latter, so a picture cannot use up a fault meant for the web API.
    const bool asAny = exceptions[query.action].empty() && !query.action.starts_with('/');
    auto& waiting = exceptions[asAny ? anyAction : query.action];
    if (waiting.empty()) return {};
    Exception next = std::move(waiting.front());
    waiting.pop_front();
    return next;
  }

  std::string replyTo(const Query& query) {
    const Action* action = actions.find(query.action);
    if (!action) return R"({"ret":1,"msg":"演示服务没有这项功能"})";
    // The lock lasts for the whole action, so the balances before and after can be compared. It is
    // not recursive: an action must not call withState().
    return service.withState([&](State& state) {
      const int gold = state.gold, coin = state.coin;
      const std::string reply = (*action)(query, state);
      // A balance that rose meanwhile is recorded as negative: gold from 100 to 80 and coin from
      // 50 to 60 give 20 and -10.
      if (state.gold < gold || state.coin < coin)
        state.charges.push_back({query.action, gold - state.gold, coin - state.coin, query.place});
      introduceUser(state);
      saveAccounts(state);
      return reply;
    });
  }

  std::optional<State::File> fileAt(const std::string& path) {
    // Copies the file, since another thread may change the map once the lock is gone.
    return service.withState([&](const State& state) {
      const auto file = state.files.find(path);
      return file == state.files.end() ? std::nullopt : std::optional(file->second);
    });
  }

  static void send(evhttp_request* request, int status, const char* type, const std::string& body) {
    evhttp_add_header(evhttp_request_get_output_headers(request), "Content-Type", type);
    evbuffer_add(evhttp_request_get_output_buffer(request), body.data(), body.size());
    evhttp_send_reply(request, status, nullptr, nullptr);
  }

  /// Players seek by asking for a range.
  static void send(evhttp_request* request, const State::File& file) {
    evkeyvalq* headers = evhttp_request_get_output_headers(request);
    evhttp_add_header(headers, "Accept-Ranges", "bytes");
    const char* range = evhttp_find_header(evhttp_request_get_input_headers(request), "Range");
    size_t first = 0, last = SIZE_MAX;
    if (!range || std::sscanf(range, "bytes=%zu-%zu", &first, &last) < 1)
      return send(request, HTTP_OK, file.type.c_str(), file.bytes);
    // Also catches an empty file, for which size() - 1 below would wrap around.
    if (first >= file.bytes.size() || last < first) return send(request, 416, "text/plain", "");
    // "bytes=100-199" of 150 bytes gives 100 to 149, told as "bytes 100-149/150"; "bytes=100-"
    // gives the same, as last stays SIZE_MAX until here.
    last = std::min(last, file.bytes.size() - 1);
    const std::string told =
        "bytes " + std::to_string(first) + "-" + std::to_string(last) + "/" + std::to_string(file.bytes.size());
    evhttp_add_header(headers, "Content-Range", told.c_str());
    send(request, 206, file.type.c_str(), file.bytes.substr(first, last - first + 1));
  }

  static evutil_socket_t socketOf(evhttp_request* request) {
    return bufferevent_getfd(evhttp_connection_get_bufferevent(evhttp_request_get_connection(request)));
  }

  static void answer(evhttp_request* request, void* server) {
    auto* self = static_cast<Server*>(server);
    const int on = 1;  // or the end of a picture waits 40 ms for its beginning to be acknowledged
    setsockopt(socketOf(request), IPPROTO_TCP, TCP_NODELAY, &on, sizeof(on));
    evbuffer* input = evhttp_request_get_input_buffer(request);
    std::string form(evbuffer_get_length(input), '\0');
    evbuffer_remove(input, form.data(), form.size());
    Query query = readQuery(evhttp_request_get_uri(request), form);

    // Before any fault strikes, so that spoiled requests are counted too.
    const auto exception = self->note(query);
    if (exception && std::holds_alternative<std::string>(*exception))
      return send(request, HTTP_OK, "application/json", std::get<std::string>(*exception));
    // replyTo() has released the state by the time the change runs, so the change may use
    // withState().
    if (exception && std::holds_alternative<Change>(*exception))
      return send(request, HTTP_OK, "application/json", std::get<Change>(*exception)(self->replyTo(query)));
    if (exception) {
      switch (std::get<Fault>(*exception)) {
        case Fault::Stall:
          // Without a reply, the action is only done when the request is released.
          return self->heldBack.push_back({request, query, {}});
        case Fault::Late:
          // The action runs now and its reply is kept. A path has nothing to do in advance, so its
          // file is looked up at the end.
          return self->heldBack.push_back(
              {request, query, query.action.starts_with('/') ? std::nullopt : std::optional(self->replyTo(query))});
        case Fault::LoseAnswer:
          self->replyTo(query);
          [[fallthrough]];
        case Fault::HangUp:
          // Not close(): the descriptor belongs to libevent, which notices the end of the
          // connection and cleans up.
          shutdown(socketOf(request), SHUT_RDWR);
          return;
        case Fault::Nonsense:
          return send(request, HTTP_OK, "text/html", "<html>502 Bad Gateway</html>");
      }
    }
    self->answerTruly(request, query);
  }

  /// The latest first. Also when the client has hung up: only an answer frees the request.
  void answerHeldBack() {
    if (due == 0) return;
    // Counting down from due leaves alone what is held back later: with three held and a fourth
    // arriving meanwhile, the indices 2, 1 and 0 are answered and the fourth stays.
    const auto latest = heldBack.begin() + static_cast<ptrdiff_t>(--due);
    const auto [request, query, reply] = std::move(*latest);
    heldBack.erase(latest);
    reply ? send(request, HTTP_OK, "application/json", *reply) : answerTruly(request, query);
    constexpr timeval pause{0, 3'000};  // or they would arrive together
    const auto next = [](evutil_socket_t, short, void* server) { static_cast<Server*>(server)->answerHeldBack(); };
    event_base_once(loop, -1, EV_TIMEOUT, next, this, &pause);
  }

  void answerTruly(evhttp_request* request, const Query& query) {
    if (!query.action.starts_with('/') || actions.find(query.action))
      return send(request, HTTP_OK, "application/json", replyTo(query));
    // Files of the state go before built ones of the same path.
    if (const auto file = fileAt(query.action)) return send(request, *file);
    if (query.action == "/news")
      return send(request, HTTP_OK, "text/html; charset=utf-8",
                  "<title>演示</title><p>演示服务只有这一个网页，公告、规则和说明都指向它。</p>");
    if (const auto file = readMade(query.action)) return send(request, *file);
    send(request, HTTP_NOTFOUND, "text/plain", "");
  }
};

WebService::WebService(uint16_t port) : server_(new Server(*this)) {
  // Must precede event_base_new(), or the loop gets no locks and the calls from other threads, in
  // endFaults() and the destructor, could race with it.
  evthread_use_pthreads();
  server_->loop = event_base_new();
  server_->http = evhttp_new(server_->loop);
  evhttp_set_gencb(server_->http, &Server::answer, server_.get());
  evhttp_bound_socket* socket = evhttp_bind_socket_with_handle(server_->http, "127.0.0.1", port);
  if (!socket) socket = evhttp_bind_socket_with_handle(server_->http, "127.0.0.1", 0);
  if (!socket) throw std::runtime_error("No port for the demo service");
  sockaddr_in address{};
  socklen_t size = sizeof(address);
  getsockname(evhttp_bound_socket_get_fd(socket), reinterpret_cast<sockaddr*>(&address), &size);
  url_ = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
  // No lock yet: the thread that shares the state starts below.
  state_.url = url_;
  const auto tick = [](evutil_socket_t, short, void* service) {
    static_cast<WebService*>(service)->withState([](State& state) { state.doWhatIsDue(); });
  };
  // Work from State::later() may thus start some 200 ms late. It runs on the service's thread with
  // the state locked.
  constexpr timeval kTick{0, 200'000};
  server_->clock = event_new(server_->loop, -1, EV_PERSIST, tick, this);
  event_add(server_->clock, &kTick);
  server_->thread = std::thread([this] {
    sigset_t brokenPipe;  // a client that hangs up is no reason to end
    sigemptyset(&brokenPipe);
    sigaddset(&brokenPipe, SIGPIPE);
    pthread_sigmask(SIG_BLOCK, &brokenPipe, nullptr);
    event_base_dispatch(server_->loop);
    // Without an answer these requests would not be freed.
    for (const auto& held : server_->heldBack) evhttp_send_error(held.request, HTTP_SERVUNAVAIL, nullptr);
  });
}

WebService::~WebService() {
  event_base_loopexit(server_->loop, nullptr);
  // The loop must have ended before its parts are freed, and the base goes last because the clock
  // and the HTTP server hang on it.
  server_->thread.join();
  event_free(server_->clock);
  evhttp_free(server_->http);
  event_base_free(server_->loop);
}

std::vector<Query> WebService::queries() const {
  const std::lock_guard lock(server_->mutex);
  return server_->queries;
}

int WebService::count() const {
  const std::lock_guard lock(server_->mutex);
  return static_cast<int>(server_->queries.size());
}

int WebService::count(const std::string& action) const {
  const std::lock_guard lock(server_->mutex);
  return static_cast<int>(std::ranges::count(server_->queries, action, &Query::action));
}

std::vector<std::string> WebService::unknownActions() const {
  std::set<std::string> unknown;
  // Goes through a copy of the queries, so no lock is held here; actions is constant. The set
  // sorts the names and drops repeats.
  for (const Query& query : queries())
    if (!query.action.starts_with('/') && !server_->actions.find(query.action)) unknown.insert(query.action);
  return {unknown.begin(), unknown.end()};
}

void WebService::spoilNext(const std::string& action, Fault fault) {
  const std::lock_guard lock(server_->mutex);
  server_->exceptions[action].emplace_back(fault);
}

void WebService::refuseNext(const std::string& action, int code, const std::string& message) {
  ptc::user_login::response reply;  // all replies begin alike
  reply.set_ret(code);
  reply.set_msg(message);
  answerNext(action, reply.to_json(ptc::Unset::LeaveOut));
}

void WebService::answerNext(const std::string& action, const std::string& reply) {
  const std::lock_guard lock(server_->mutex);
  server_->exceptions[action].emplace_back(reply);
}

void WebService::tamperNext(const std::string& action, Server::Change change) {
  const std::lock_guard lock(server_->mutex);
  server_->exceptions[action].emplace_back(std::move(change));
}

void WebService::endFaults() {
  const std::lock_guard lock(server_->mutex);
  server_->exceptions.clear();
  const auto answer = [](evutil_socket_t, short, void* held) {
    auto* server = static_cast<Server*>(held);
    server->due = server->heldBack.size();
    server->answerHeldBack();
  };
  // Runs on the loop's thread, because heldBack has no lock. endFaults() may return before the
  // answers are out.
  event_base_once(server_->loop, -1, EV_TIMEOUT, answer, server_.get(), nullptr);
}

}  // namespace demo
