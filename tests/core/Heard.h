#pragma once

#include "core/Base.h"

/// The payloads of a custom event, as long as this lives.
class Heard {
 public:
  explicit Heard(const std::string& event)
      : listener_(CustomListener::create(event, [this](CustomEvent& e) { payloads.push_back(e.data); })) {
    EventDispatcher::getInstance().addListener(listener_.get(), 1);
  }
  ~Heard() { EventDispatcher::getInstance().removeListener(listener_.get()); }

  std::vector<const void*> payloads;

 private:
  RefPtr<CustomListener> listener_;
};
