/*
 * Counts the living TokenRenewal objects and holds functions back until the last of them is
 * destroyed, then posts them to the main thread in the order they were given.
 */
#include "protocol/TokenRenewal.h"

#include <utility>
#include <vector>

#include "base/MainThread.h"

namespace ptc {

static int underWay = 0;

static std::vector<std::function<void()>>& waiting() {
  static auto& functions = *new std::vector<std::function<void()>>;  // they may hold nodes, and outlive main()
  return functions;
}

TokenRenewal::TokenRenewal() {
  ++underWay;
}

TokenRenewal::~TokenRenewal() {
  if (--underWay > 0) return;
  // The list is emptied before the posting, so nothing in it can be posted twice.
  for (auto& function : std::exchange(waiting(), {})) engine::postToMainThread(std::move(function));
}

bool TokenRenewal::isUnderWay() {
  return underWay > 0;
}

void TokenRenewal::whenOver(std::function<void()> function) {
  isUnderWay() ? waiting().push_back(std::move(function)) : function();
}

}  // namespace ptc
