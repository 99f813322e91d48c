#include "net/http/Address.h"

#include <curl/curl.h>

#include <algorithm>
#include <memory>

std::string serverOf(const std::string& url) {
  const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parsed(curl_url(), curl_url_cleanup);
  const auto part = [&](CURLUPart which) {
    char* found = nullptr;
    if (curl_url_get(parsed.get(), which, &found, CURLU_DEFAULT_PORT) != CURLUE_OK) return std::string();
    const std::unique_ptr<char, decltype(&curl_free)> text(found, curl_free);
    return std::string(found);
  };
  // No scheme is assumed: "example.com/x" fails here and gives an empty text.
  if (curl_url_set(parsed.get(), CURLUPART_URL, url.c_str(), CURLU_ALLOW_SPACE) != CURLUE_OK) return "";
  if (const std::string scheme = part(CURLUPART_SCHEME); scheme != "http" && scheme != "https") return "";
  std::string server = part(CURLUPART_HOST) + ":" + part(CURLUPART_PORT);
  std::ranges::transform(server, server.begin(), [](unsigned char c) { return std::tolower(c); });
  return server;
}

std::string shownServerOf(const std::string& url) {
  constexpr size_t longest = 60;
  std::string server = serverOf(url);
  // Of 70 characters the first 10 give way to the dots, so 63 are shown.
  if (server.size() > longest) server.replace(0, server.size() - longest, "...");
  return server;
}

std::string percentEncoded(const std::string& text) {
  const std::unique_ptr<char, decltype(&curl_free)> encoded(
      curl_easy_escape(nullptr, text.data(), static_cast<int>(text.size())), curl_free);
  // libcurl gives null when it fails, which becomes an empty text.
  return encoded ? encoded.get() : "";
}
