#pragma once

#include "core/Base.h"
#include "streaming/LobbyRecords.h"

// How many wait in each region, kept fresh while something shows it.

/// Asks the lobby now, and every second while the node is on stage.
void pollRegionQueues(Node* node);
/// The function gets the region's entry of each answer; null where it has none.
void onRegionQueue(Node* node, int region, std::function<void(const DiriziDara::NlsRegionStatus*)> function);
