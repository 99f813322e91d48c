#pragma once

#include "net/http/Http.h"
#include "net/http/HttpProgress.h"

/// Uploads a picture with the account's credentials.
class HeadFileUpload : public HttpText {
 public:
  /// Without a path only the credentials are sent.
  static engine::RefPtr<HeadFileUpload> create(const std::string& url, const std::string& path, CompleteFunc complete);
  ~HeadFileUpload() override;

  void setProgressFunc(HttpProgress::Func progress) { progress_.setFunc(std::move(progress)); }
  void OnInitCURL(void* curl) override;

 private:
  HeadFileUpload(const std::string& url, const std::string& path, CompleteFunc complete)
      : HttpText(url, std::move(complete)), path_(path) {}

  std::string path_;
  struct curl_mime* form_ = nullptr;
  HttpProgress progress_{HttpProgress::Direction::Up};
};
