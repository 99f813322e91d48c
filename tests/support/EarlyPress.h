#pragma once

#include "support/ClientRun.h"

/// Taps what shows this text as it comes, like somebody who means what was there before. False if that did anything.
inline bool outlastsEarlyTap(ClientRun& client, const std::string& text) {
  if (!client.runUntil([&] { return client.findByText(text) != nullptr; })) return false;
  client.run(0.05);  // it has shown
  client.tap(client.findByText(text));
  client.run(0.5);
  return client.findByText(text) != nullptr;
}
