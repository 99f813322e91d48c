/*
 * Builds GET requests whose URL also tells the device id and the language, both at creation and
 * before each repetition.
 */
#include "net/http/HttpGet.h"

#include <glog/logging.h>

#include "net/http/ClientInfo.h"
#include "net/http/Secrets.h"

engine::RefPtr<HttpGet> HttpGet::create(const std::string& url, CompleteFunc complete, int timeoutMilliseconds) {
  // The URL is empty at first because setQuery() replaces url_ as a whole.
  auto transfer = engine::RefPtr<HttpGet>::adopt(new HttpGet("", std::move(complete), timeoutMilliseconds));
  transfer->setQuery(url);
  return transfer;
}

void HttpGet::repeat(const std::string& url, CompleteFunc complete) {
  setQuery(url);
  setCompleteFunc(std::move(complete));
  async();
}

void HttpGet::setQuery(const std::string& url) {
  const ClientInfo& client = ClientInfo::get();
  const char* language = client.isEnglishClient() ? "en" : client.isTibrexo() ? "en-4wq" : "zh";
  // "…?a=1" becomes "…?a=1&hwdeviceid=…&language=zh"; without a query of its own the URL would be
  // malformed.
  url_ = url + "&hwdeviceid=" + client.hardwareId() + "&language=" + language;
  LOG(INFO) << "HTTPGET:" << maskSecrets(url_);
}
