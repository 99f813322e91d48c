#include "net/http/Http.h"

#include <curl/curl.h>

#include "net/http/ClientInfo.h"
#include "net/http/HttpThread.h"

namespace {
constexpr size_t longestReply = 32 << 20;  // no longer one would be read as JSON

size_t HttpGetWrite(char* data, size_t size, size_t count, std::string* body) {
  if (body->size() + size * count > longestReply) return 0;  // which ends the transfer with an error
  body->append(data, size * count);
  return size * count;
}
}  // namespace

int Http::async() {
  return HttpThread::getInstance()->postHttpClient(this);
}

void Http::stop() {
  if (HttpThread::isRunning()) HttpThread::getInstance()->removeHttpClient(this, 0);
}

void Http::OnInitCURL(void* curl) {
  const ClientInfo& client = ClientInfo::get();
  curl_easy_setopt(curl, CURLOPT_URL, url_.c_str());
  // Addresses come from replies too: a file:// must not read the device's own files.
  curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(curl, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, 1L);
  curl_easy_setopt(curl, CURLOPT_MAXREDIRS, 30L);
  curl_easy_setopt(curl, CURLOPT_SSL_VERIFYPEER, 1L);
  curl_easy_setopt(curl, CURLOPT_SSL_VERIFYHOST, 2L);
  curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
  // Uploads and downloads may take any time, but a connection that has died would never end them.
  curl_easy_setopt(curl, CURLOPT_CONNECTTIMEOUT, client.longestSilence);
  curl_easy_setopt(curl, CURLOPT_LOW_SPEED_LIMIT, 1L);
  curl_easy_setopt(curl, CURLOPT_LOW_SPEED_TIME, client.longestSilence);
  if (!client.certificates.empty()) curl_easy_setopt(curl, CURLOPT_CAINFO, client.certificates.c_str());
  if (!client.partnerProxy.empty() && client.isProxiedPartner())
    curl_easy_setopt(curl, CURLOPT_PROXY, client.partnerProxy.c_str());
}

void HttpText::keepContents(void* curl) const {
  curl_easy_setopt(curl, CURLOPT_POSTREDIR, long{CURL_REDIR_POST_301 | CURL_REDIR_POST_302});
  if (url_.starts_with("https:")) curl_easy_setopt(curl, CURLOPT_REDIR_PROTOCOLS_STR, "https");
}

void HttpText::OnInitCURL(void* curl) {
  Http::OnInitCURL(curl);
  if (!repeatable_) {
    // Connections of its own, which aren't kept: CURLOPT_FRESH_CONNECT is forgotten behind a redirect. The callback
    // holds them, so that they go after the transfer.
    const Connections connections = makeConnections();
    curl_easy_setopt(curl, CURLOPT_SHARE, connections.get());
    curl_easy_setopt(curl, CURLOPT_FORBID_REUSE, 1L);
    complete_ = [connections, complete = std::move(complete_)](int code, const std::string& body) {
      if (complete) complete(code, body);
    };
  }
  body_.clear();
  curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, HttpGetWrite);
  curl_easy_setopt(curl, CURLOPT_WRITEDATA, &body_);
  if (timeout_ > 0) curl_easy_setopt(curl, CURLOPT_CONNECTTIMEOUT_MS, timeout_);
  curl_easy_setopt(curl, CURLOPT_TIMEOUT_MS, timeout_);
}

void HttpText::OnComplete(int code) {
  // Taken out, so that what the callback holds ends here, on the main thread.
  if (const auto complete = std::exchange(complete_, nullptr)) complete(code, body_);
}
