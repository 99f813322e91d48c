#include "net/http/ServiceTime.h"

#include <curl/curl.h>

#include <atomic>
#include <cstdlib>

#include "base/Clock.h"

using engine::Clock;

/// The service's calendar at the start of the clock that nobody can set. 0: unknown.
static std::atomic<int64_t> beginning{0};

int64_t serviceTime() {
  constexpr int64_t inaccuracy = 60;  // of the answers' way, and of all clocks
  const int64_t now = Clock::unixTime(), begun = beginning;
  const int64_t time = begun + static_cast<int64_t>(Clock::seconds());
  return begun == 0 || std::abs(time - now) < inaccuracy ? now : time;
}

void noteServiceTime(void* curl) {
  curl_header *date = nullptr, *age = nullptr;
  if (curl_easy_header(curl, "Date", 0, CURLH_HEADER, -1, &date) != CURLHE_OK) return;
  const std::time_t sent = curl_getdate(date->value, nullptr);
  const bool isKept =  // an old answer; a cache may also say of a fresh one that it is 0 s old
      curl_easy_header(curl, "Age", 0, CURLH_HEADER, -1, &age) == CURLHE_OK && std::atoi(age->value) > 0;
  if (sent > 0 && !isKept) beginning = sent - static_cast<int64_t>(Clock::seconds());
}
