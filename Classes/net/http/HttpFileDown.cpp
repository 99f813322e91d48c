/*
 * Streams a reply into a file on the worker thread and tells the result on the main thread.
 * OnInitCURL() opens the file or goes on with the open one, the write callback appends each chunk,
 * and OnComplete() closes, deletes or keeps the file. An open file_ marks unfinished work:
 * getArrived(), the resumption and the destructor go by it.
 */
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
    : Http(url), path_(path), complete_(std::move(complete)), headers_(nullptr, curl_slist_free_all) {
  const ClientInfo& client = ClientInfo::get();
  if (!client.imageHost.empty() && client.isProxiedPartner())
    boost::replace_all(url_, client.imageHost, client.partnerImageHost);
}

// A finished file was closed in OnComplete() and stays. One still open was cut short, waits for
// another attempt, or was canceled before its delivery.
HttpFileDown::~HttpFileDown() {
  if (file_.is_open()) discardFile();
}

void HttpFileDown::stopByCode(int code) {
  HttpThread::getInstance()->removeHttpClient(this, code);
}

void HttpFileDown::OnInitCURL(void* curl) {
  curl_ = curl;
  Http::OnInitCURL(curl);
  // An allowed silence of 30 s becomes 10 s here. Without the lower bound, 2 / 3 would give 0,
  // which switches libcurl's limit off.
  if (resumable_)  // it is tried again, and the sooner the better
    curl_easy_setopt(curl, CURLOPT_LOW_SPEED_TIME, std::max(1L, ClientInfo::get().longestSilence / 3));
  openFile();
  curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, &HttpFileDown::HttpFileDownWrite);
  curl_easy_setopt(curl, CURLOPT_WRITEDATA, this);
  progress_.attach(curl);
  if (servers_.empty()) return;
  const auto check = [](void* self, char*, char*, int, int) {
    return static_cast<HttpFileDown*>(self)->mayAsk() ? CURL_PREREQFUNC_OK : CURL_PREREQFUNC_ABORT;
  };
  curl_easy_setopt(curl, CURLOPT_PREREQFUNCTION, +check);  // before each request, also after a redirection
  curl_easy_setopt(curl, CURLOPT_PREREQDATA, this);
}

void HttpFileDown::openFile() {
  const int64_t arrived = getArrived();
  const bool goesOn = arrived > 0 && !version_.empty();
  progress_.setBefore(goesOn ? arrived : 0);
  if (!goesOn) {
    // open() fails on a file that is open already. If none was, close() sets the fail bit, which a
    // successful open() clears.
    file_.close();
    return file_.open(path_, std::ios::binary | std::ios::trunc);
  }
  // Anything but the rest of that very file is an error then, and not written.
  headers_.reset(curl_slist_append(nullptr, ("If-Range: " + version_).c_str()));
  // libcurl doesn't copy the list, so headers_ must keep it until the transfer has ended.
  curl_easy_setopt(curl_, CURLOPT_HTTPHEADER, headers_.get());
  curl_easy_setopt(curl_, CURLOPT_RESUME_FROM_LARGE, static_cast<curl_off_t>(arrived));
  curl_easy_setopt(curl_, CURLOPT_FAILONERROR, 1L);
}

// A strong ETag goes before the date. If neither is usable, version_ stays empty and the next
// attempt starts from byte 0.
void HttpFileDown::noteVersion() {
  version_.clear();
  for (const char* name : {"ETag", "Last-Modified"}) {
    curl_header* header = nullptr;
    if (curl_easy_header(curl_, name, 0, CURLH_HEADER, -1, &header) != CURLHE_OK) continue;
    if (std::string_view(header->value).starts_with("W/")) continue;  // only much the same
    version_ = header->value;
    return;
  }
}

bool HttpFileDown::mayAsk() const {
  const char* url = nullptr;
  curl_easy_getinfo(curl_, CURLINFO_EFFECTIVE_URL, &url);
  return url && servers_.contains(serverOf(url));
}

size_t HttpFileDown::HttpFileDownWrite(char* data, size_t size, size_t count, HttpFileDown* self) {
  if (self->resumable_ && self->getArrived() == 0) self->noteVersion();
  // With 900 bytes there and a limit of 1000, a chunk of 100 still passes; one of 101 ends the
  // transfer with TOO_LARGE.
  if (self->getArrived() + static_cast<int64_t>(size * count) > self->largest_) return 0;  // which ends the transfer
  if (self->file_.write(data, static_cast<std::streamsize>(size * count))) return size * count;
  LOG(ERROR) << "HttpClient HttpFileDownWrite exception";
  // The worker applies this removal before it reads libcurl's own result, so the transfer ends
  // with WRITE_FAILED and not with 23.
  self->stopByCode(WRITE_FAILED);
  return static_cast<size_t>(-1);
}

void HttpFileDown::OnComplete(int code) {
  // The server didn't send the rest that was asked for, so the next attempt must begin anew.
  if (code == CURLE_RANGE_ERROR) version_.clear();
  const bool mayGoOn = resumable_ && code != 0 && code != WRITE_FAILED;
  if (!mayGoOn) {
    file_.close();
    if (code == 0 && !file_) code = WRITE_FAILED;  // never opened, or its last bytes found no room
    if (code != 0) discardFile();
  }
  if (const auto complete = mayGoOn ? complete_ : std::exchange(complete_, nullptr)) complete(code, path_);
}

void HttpFileDown::OnCanceled() {
  discardFile();
}

void HttpFileDown::discardFile() {
  file_.close();
  std::error_code ignored;
  std::filesystem::remove(path_, ignored);
}
