/*
 * A POST that owns a copy of its body, so the caller's string may go at once.
 */
#pragma once

#include "net/http/Http.h"

/// A POST of a text.
class HttpPost : public HttpText {
 public:
  static engine::RefPtr<HttpPost> create(const std::string& url, const std::string& requestBody, CompleteFunc complete,
                                         int timeoutMilliseconds);
  void OnInitCURL(void* curl) override;

 private:
  HttpPost(const std::string& url, const std::string& requestBody, CompleteFunc complete, int timeoutMilliseconds)
      : HttpText(url, std::move(complete), timeoutMilliseconds), requestBody_(requestBody) {}

  // libcurl reads from here while the transfer runs, so it must not change before the end.
  std::string requestBody_;
};
