#pragma once

#include <fstream>
#include <limits>
#include <memory>
#include <set>

#include "net/http/Http.h"
#include "net/http/HttpProgress.h"

/// Downloads into a local file. Whatever does not arrive whole leaves no file behind.
class HttpFileDown : public Http {
 public:
  static constexpr int WRITE_FAILED = -4;
  static constexpr int TOO_LARGE = 23;  ///< libcurl's code for what the client doesn't take
  using CompleteFunc = std::function<void(int code, const std::string& path)>;

  static engine::RefPtr<HttpFileDown> create(const std::string& url, const std::string& path, CompleteFunc complete);
  ~HttpFileDown() override;

  void setCompleteFunc(CompleteFunc complete) { complete_ = std::move(complete); }
  void setProgressFunc(HttpProgress::Func progress) { progress_.setFunc(std::move(progress)); }
  /// Asks no others, not even when one of these leads there. As serverOf() names them; none: any may be asked.
  void setServers(std::set<std::string> servers) { servers_ = std::move(servers); }
  /// A larger file is a failure.
  void setLargest(int64_t bytes) { largest_ = bytes; }
  /// What has come outlives a failure, as long as this object does: async() then asks for the rest, and begins anew
  /// only if the server has another file by now.
  void setResumable() { resumable_ = true; }
  /// Bytes of the file, after a failure.
  int64_t getArrived() { return file_.is_open() ? static_cast<int64_t>(file_.tellp()) : 0; }
  /// With a negative code the completion callback hears -4.
  void stopByCode(int code);

  void OnInitCURL(void* curl) override;
  void OnComplete(int code) override;
  void OnCanceled() override;

 private:
  HttpFileDown(const std::string& url, const std::string& path, CompleteFunc complete);
  static size_t HttpFileDownWrite(char* data, size_t size, size_t count, HttpFileDown* self);
  void openFile();
  void noteVersion();
  void discardFile();
  bool mayAsk() const;

  std::string path_;
  CompleteFunc complete_;
  HttpProgress progress_{HttpProgress::Direction::Down};
  std::set<std::string> servers_;
  int64_t largest_ = std::numeric_limits<int64_t>::max();
  bool resumable_ = false;
  std::string version_;  // by which the server knows the file again
  std::unique_ptr<struct curl_slist, void (*)(struct curl_slist*)> headers_;
  void* curl_ = nullptr;
  std::ofstream file_;
};
