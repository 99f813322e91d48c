#pragma once

#include "net/http/Http.h"

/// A GET of a text.
class HttpGet : public HttpText {
 public:
  /// Appends the device id and the language to the URL, which carries a query already. From any thread.
  static engine::RefPtr<HttpGet> create(const std::string& url, CompleteFunc complete, int timeoutMilliseconds);
  /// After its end. Whoever stops the transfer stops this, too.
  void repeat(const std::string& url, CompleteFunc complete);

 private:
  using HttpText::HttpText;
  void setQuery(const std::string& url);
};
