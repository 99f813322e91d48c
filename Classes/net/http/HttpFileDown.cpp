#include "net/http/HttpFileDown.h"

#include <curl/curl.h>
#include <glog/logging.h>

#include <boost/algorithm/string/replace.hpp>
#include <filesystem>

#include "net/http/Address.h"
#include "net/http/ClientInfo.h"
#include "net/http/HttpThread.h"

engine::RefPtr<HttpFileDown> HttpFileDown::create(const std::string& url, const std::string& path,
                                                  CompleteFunc complete) {
  return engine::RefPtr<HttpFileDown>::adopt(new HttpFileDown(url, path, std::move(complete)));
}

HttpFileDown::HttpFileDown(const std::string& url, const std::string& path, CompleteFunc complete)
    : Http(url), path_(path), complete_(std::move(complete)) {
  const ClientInfo& client = ClientInfo::get();
  if (!client.imageHost.empty() && client.isProxiedPartner())
    boost::replace_all(url_, client.imageHost, client.partnerImageHost);
}

HttpFileDown::~HttpFileDown() {
  if (file_.is_open()) discardFile();
}

void HttpFileDown::stopByCode(int code) {
  HttpThread::getInstance()->removeHttpClient(this, code);
}

void HttpFileDown::OnInitCURL(void* curl) {
  file_.open(path_, std::ios::binary | std::ios::trunc);
  Http::OnInitCURL(curl);
  curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, &HttpFileDown::HttpFileDownWrite);
  curl_easy_setopt(curl, CURLOPT_WRITEDATA, this);
  progress_.attach(curl);
  if (servers_.empty()) return;
  const auto check = [](void* self, char*, char*, int, int) {
    return static_cast<HttpFileDown*>(self)->mayAsk() ? CURL_PREREQFUNC_OK : CURL_PREREQFUNC_ABORT;
  };
  curl_ = curl;
  curl_easy_setopt(curl, CURLOPT_PREREQFUNCTION, +check);  // before each request, also after a redirection
  curl_easy_setopt(curl, CURLOPT_PREREQDATA, this);
}

bool HttpFileDown::mayAsk() const {
  const char* url = nullptr;
  curl_easy_getinfo(curl_, CURLINFO_EFFECTIVE_URL, &url);
  return url && servers_.contains(serverOf(url));
}

size_t HttpFileDown::HttpFileDownWrite(char* data, size_t size, size_t count, HttpFileDown* self) {
  if (self->file_.write(data, static_cast<std::streamsize>(size * count))) return size * count;
  LOG(ERROR) << "HttpClient HttpFileDownWrite exception";
  self->stopByCode(WRITE_FAILED);
  return static_cast<size_t>(-1);
}

void HttpFileDown::OnComplete(int code) {
  file_.close();
  if (code == 0 && !file_) code = WRITE_FAILED;  // never opened, or its last bytes found no room
  if (code != 0) discardFile();
  if (const auto complete = std::exchange(complete_, nullptr)) complete(code, path_);
}

void HttpFileDown::OnCanceled() {
  discardFile();
}

void HttpFileDown::discardFile() {
  file_.close();
  std::error_code ignored;
  std::filesystem::remove(path_, ignored);
}
