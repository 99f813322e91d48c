#pragma once

#include "core/Base.h"

/// The function, for whoever may call it after its owner has ended: then it does nothing. Without an owner it always
/// runs.
template <class F>
auto whileAlive(const Node* owner, F function) {
  return [alive = owner ? owner->aliveFlag() : nullptr, function = std::move(function)](const auto&... arguments) {
    if (!alive || *alive) function(arguments...);
  };
}
