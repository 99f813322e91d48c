/*
 * Sends the user's notices through the lobby, keeps work until its time comes, and publishes files
 * under the service's address.
 */
#include "demo/State.h"

#include "streaming/demo/DemoService.h"

namespace demo {

void State::push(int subType, const std::string& json, double afterSeconds) const {
  if (lobby) lobby->push(accountId, {subType, json}, afterSeconds);
}

void State::later(double seconds, std::function<void(State&)> work) {
  const std::chrono::milliseconds delay(static_cast<int64_t>(seconds * 1000));
  due_.emplace(std::chrono::steady_clock::now() + delay, std::move(work));
}

void State::doWhatIsDue() {
  // Taken out before it runs, so the work may itself call later(), which changes due_.
  while (!due_.empty() && due_.begin()->first <= std::chrono::steady_clock::now())
    due_.extract(due_.begin()).mapped()(*this);
}

std::string State::serve(const std::string& path, std::string type, std::string bytes) {
  files[path] = {std::move(type), std::move(bytes)};
  return url + path;
}

}  // namespace demo
