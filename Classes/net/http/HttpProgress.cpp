/*
 * Hooks into libcurl's progress callback and passes on only changes of the whole percentage, with
 * the bytes of earlier attempts included.
 */
#include "net/http/HttpProgress.h"

#include <curl/curl.h>

void HttpProgress::attach(void* curl) {
  static_assert(sizeof(curl_off_t) == sizeof(int64_t));
  curl_easy_setopt(curl, CURLOPT_NOPROGRESS, 0L);
  curl_easy_setopt(curl, CURLOPT_XFERINFOFUNCTION, &HttpProgress::report);
  curl_easy_setopt(curl, CURLOPT_XFERINFODATA, this);
}

// With 500 bytes from before and 250 of another 500 now, it reports 750 of 1000, or 0.75. Any
// return value but 0 would abort the transfer.
int HttpProgress::report(HttpProgress* self, int64_t downTotal, int64_t downNow, int64_t upTotal, int64_t upNow) {
  const bool up = self->direction_ == Direction::Up;
  if ((up ? upTotal : downTotal) < 1) return 0;  // the length is not known
  const int64_t total = self->before_ + (up ? upTotal : downTotal);
  const int64_t now = self->before_ + (up ? upNow : downNow);
  const int percent = static_cast<int>(static_cast<float>(now) / static_cast<float>(total) * 100);
  if (percent == self->lastPercent_) return 0;
  self->lastPercent_ = percent;
  if (self->func_) self->func_(static_cast<int>(total), static_cast<int>(now), static_cast<float>(percent) / 100.0f);
  return 0;
}
