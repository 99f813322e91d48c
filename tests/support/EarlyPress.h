#pragma once

#include "support/ClientRun.h"

/// Taps what shows this text as it comes, and once more before anybody could have read it, like somebody who means what
/// was there before. False if that did anything.
inline bool outlastsEarlyTap(ClientRun& client, const std::string& text) {
  const auto target = [&] { return client.findByText(text); };
  if (!client.runUntil([&] { return target() != nullptr; })) return false;
  for (const double pause : {0.05, 0.6}) {
    client.run(pause);
    if (!target()) return false;
    client.tap(target());
  }
  client.run(0.5);
  return target() != nullptr;
}
