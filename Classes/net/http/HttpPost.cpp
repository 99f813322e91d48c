/*
 * Sends its text as the body of a POST, on top of the options that HttpText sets.
 */
#include "net/http/HttpPost.h"

#include <curl/curl.h>

engine::RefPtr<HttpPost> HttpPost::create(const std::string& url, const std::string& requestBody, CompleteFunc complete,
                                          int timeoutMilliseconds) {
  return engine::RefPtr<HttpPost>::adopt(new HttpPost(url, requestBody, std::move(complete), timeoutMilliseconds));
}

void HttpPost::OnInitCURL(void* curl) {
  HttpText::OnInitCURL(curl);
  keepContents(curl);
  curl_easy_setopt(curl, CURLOPT_POST, 1L);
  // libcurl only keeps the pointer. The size is given apart, so a zero byte doesn't end the body
  // early.
  curl_easy_setopt(curl, CURLOPT_POSTFIELDS, requestBody_.data());
  curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(requestBody_.size()));
}
