#include "ui/SilentReading.h"

#include <map>

static std::map<const Node*, std::weak_ptr<void>> readings;

std::shared_ptr<void> readSilently(const Node* node) {
  std::erase_if(readings, [](const auto& reading) { return reading.second.expired(); });
  const auto reading = std::make_shared<char>();
  readings[node] = reading;
  return reading;
}

bool isReadSilently(const Node* owner) {
  for (; owner; owner = owner->getParent())
    if (const auto reading = readings.find(owner); reading != readings.end() && !reading->second.expired()) return true;
  return false;
}

void endSilence(const Node* owner) {
  for (; owner; owner = owner->getParent()) readings.erase(owner);
}
