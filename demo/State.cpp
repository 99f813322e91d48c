#include "demo/State.h"

#include "streaming/demo/DemoService.h"

namespace demo {

void State::push(int subType, const std::string& json, double afterSeconds) const {
  if (lobby) lobby->push(accountId, {subType, json}, afterSeconds);
}

std::string State::serve(const std::string& path, std::string type, std::string bytes) {
  files[path] = {std::move(type), std::move(bytes)};
  return url + path;
}

}  // namespace demo
