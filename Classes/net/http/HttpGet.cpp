#include "net/http/HttpGet.h"

#include <glog/logging.h>

#include "net/http/ClientInfo.h"
#include "net/http/Secrets.h"

engine::RefPtr<HttpGet> HttpGet::create(const std::string& url, CompleteFunc complete, int timeoutMilliseconds) {
  const ClientInfo& client = ClientInfo::get();
  const char* language = client.isEnglishClient() ? "en" : client.isTibrexo() ? "en-4wq" : "zh";
  const std::string fullUrl = url + "&hwdeviceid=" + client.hardwareId() + "&language=" + language;
  LOG(INFO) << "HTTPGET:" << maskSecrets(fullUrl);
  return engine::RefPtr<HttpGet>::adopt(new HttpGet(fullUrl, std::move(complete), timeoutMilliseconds));
}
