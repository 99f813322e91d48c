#include "net/http/HttpThread.h"

#include <curl/curl.h>
#include <glog/logging.h>

#include <algorithm>
#include <csignal>
#include <iterator>
#include <utility>

#include "base/MainThread.h"
#include "net/http/ServiceTime.h"

namespace {
constexpr int removedCode = -4;
constexpr int longestSleep = 60'000;

std::unique_ptr<HttpThread>& instance() {
  static std::unique_ptr<HttpThread> thread;
  return thread;
}
}  // namespace

Connections makeConnections() {
  Connections connections(curl_share_init(), curl_share_cleanup);
  curl_share_setopt(connections.get(), CURLSHOPT_SHARE, CURL_LOCK_DATA_CONNECT);
  return connections;
}

bool HttpThread::isRunning() {
  return instance() != nullptr;
}

HttpThread* HttpThread::getInstance() {
  if (!instance()) instance().reset(new HttpThread);
  return instance().get();
}

void HttpThread::Destroy() {
  instance().reset();
}

HttpThread::HttpThread() {
  curl_global_init(CURL_GLOBAL_ALL);
  multi_ = curl_multi_init();
  // By itself libcurl closes its connections as soon as a page's last pictures have arrived.
  curl_multi_setopt(multi_, CURLMOPT_MAXCONNECTS, 64L);
  connections_ = makeConnections();
  thread_ = std::thread([this] { run(); });
}

HttpThread::~HttpThread() {
  stopped_ = true;
  curl_multi_wakeup(multi_);
  thread_.join();
  for (auto& [request, transfer] : transfers_) {
    curl_multi_remove_handle(multi_, transfer.curl);
    curl_easy_cleanup(transfer.curl);
  }
  curl_multi_cleanup(multi_);
  // Forms, files and connections go before libcurl itself.
  transfers_.clear();
  connections_.reset();
  additions_.clear();
  removals_.clear();
  ended_.clear();
  dropped_.clear();
  curl_global_cleanup();
}

int HttpThread::postHttpClient(Http* request) {
  post(additions_, request);
  return 0;
}

void HttpThread::removeHttpClient(Http* request, int code) {
  if (code >= 0) request->setCanceled(true);
  post(removals_, request);
}

void HttpThread::post(Requests& list, Http* request) {
  bool isFirst = false;
  {
    std::lock_guard lock(mutex_);
    isFirst = additions_.empty() && removals_.empty();
    list.emplace_back(request);
  }
  if (isFirst) curl_multi_wakeup(multi_);  // otherwise it is awake already
}

void HttpThread::run() {
  // A server that hangs up must not end the process: CURLOPT_NOSIGNAL leaves this to us.
  sigset_t brokenPipe;
  sigemptyset(&brokenPipe);
  sigaddset(&brokenPipe, SIGPIPE);
  pthread_sigmask(SIG_BLOCK, &brokenPipe, nullptr);

  int running = 0;
  while (!stopped_) {
    if (const auto result = curl_multi_perform(multi_, &running); result != CURLM_OK) {
      LOG(ERROR) << "The HTTP worker ends: " << curl_multi_strerror(result);
      return;
    }
    applyPosted();  // before the finished ones: a failed file write ends with its own code
    endFinished();
    curl_multi_poll(multi_, nullptr, 0, longestSleep, nullptr);
  }
}

void HttpThread::applyPosted() {
  Requests additions, removals;
  {
    // Both at once: a removal always finds the request that was posted before it.
    std::lock_guard lock(mutex_);
    additions.swap(additions_);
    removals.swap(removals_);
  }
  if (forgets_.exchange(false)) connections_ = makeConnections();
  for (auto& request : additions) {
    const auto [transfer, isNew] = transfers_.try_emplace(request.get());
    if (!isNew) continue;
    void* curl = curl_easy_init();
    curl_easy_setopt(curl, CURLOPT_SHARE, connections_.get());
    request->OnInitCURL(curl);
    curl_easy_setopt(curl, CURLOPT_PRIVATE, request.get());
    curl_easy_setopt(curl, CURLOPT_QUICK_EXIT, 1L);  // or its end, and all others, would wait for a slow name look-up
    transfer->second = {std::move(request), connections_, curl};
    curl_multi_add_handle(multi_, curl);
  }
  for (const auto& request : removals)
    if (const auto transfer = transfers_.find(request.get()); transfer != transfers_.end()) end(transfer, removedCode);
  if (removals.empty()) return;
  {
    std::lock_guard lock(mutex_);
    std::ranges::move(removals, std::back_inserter(dropped_));
  }
  callMainThread();
}

void HttpThread::endFinished() {
  int left = 0;
  while (const CURLMsg* message = curl_multi_info_read(multi_, &left)) {
    if (message->msg != CURLMSG_DONE) continue;
    const int code = message->data.result;
    Http* request = nullptr;
    curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &request);
    if (const auto transfer = transfers_.find(request); transfer != transfers_.end()) end(transfer, code);
  }
}

void HttpThread::end(Transfers::iterator transfer, int code) {
  auto [request, connections, curl] = std::move(transfer->second);
  transfers_.erase(transfer);
  if (code == CURLE_OPERATION_TIMEDOUT && connections == connections_) forgetConnections();
  long bytesSent = 0;
  curl_easy_getinfo(curl, CURLINFO_REQUEST_SIZE, &bytesSent);
  request->setSent(bytesSent > 0);
  if (dynamic_cast<const HttpText*>(request.get())) noteServiceTime(curl);  // files may come from a cache in between
  curl_multi_remove_handle(multi_, curl);
  curl_easy_cleanup(curl);
  if (request->getCanceled())
    request->OnCanceled();
  else
    code = request->OnEnded(code);

  {
    std::lock_guard lock(mutex_);
    ended_.push_back({std::move(request), code});
  }
  callMainThread();
}

void HttpThread::callMainThread() {
  engine::postToMainThread([] {
    if (instance()) instance()->deliver();
  });
}

void HttpThread::deliver() {
  std::vector<Ended> ended;
  Requests dropped;
  {
    std::lock_guard lock(mutex_);
    ended.swap(ended_);
    dropped.swap(dropped_);
  }
  dropped.clear();  // before anything that was asked for later is told
  for (auto& [request, code] : ended) {
    if (!request->getCanceled()) request->OnComplete(code);
    request.reset();
  }
}
