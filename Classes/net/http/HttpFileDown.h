#pragma once

#include <fstream>

#include "net/http/Http.h"
#include "net/http/HttpProgress.h"

/// Downloads into a local file. Whatever does not arrive whole leaves no file behind.
class HttpFileDown : public Http {
 public:
  static constexpr int WRITE_FAILED = -4;
  using CompleteFunc = std::function<void(int code, const std::string& path)>;

  static engine::RefPtr<HttpFileDown> create(const std::string& url, const std::string& path, CompleteFunc complete);
  ~HttpFileDown() override;

  void setCompleteFunc(CompleteFunc complete) { complete_ = std::move(complete); }
  void setProgressFunc(HttpProgress::Func progress) { progress_.setFunc(std::move(progress)); }
  /// With a negative code the completion callback gets it.
  void stopByCode(int code);

  void OnInitCURL(void* curl) override;
  void OnComplete(int code) override;
  void OnCanceled() override;

 private:
  HttpFileDown(const std::string& url, const std::string& path, CompleteFunc complete);
  static size_t HttpFileDownWrite(char* data, size_t size, size_t count, HttpFileDown* self);
  void discardFile();

  std::string path_;
  CompleteFunc complete_;
  HttpProgress progress_{HttpProgress::Direction::Down};
  std::ofstream file_;
};
