#pragma once

#include "core/Events.h"

/// What an event brought, as long as this lives.
template <class T>
class Heard {
 public:
  explicit Heard(const EventOf<T>& event) {
    on(lifetime_, event, [this](const T& value) {
      values.push_back(value);
      ++count;
    });
  }

  std::vector<T> values;
  int count = 0;

 private:
  Lifetime lifetime_;
};
