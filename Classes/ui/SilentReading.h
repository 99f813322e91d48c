#pragma once

#include "core/Base.h"

/// For what a screen asks without anybody's wish. While somebody holds what this gives, failures of the node's requests
/// aren't told; a page still says in its place what is missing.
std::shared_ptr<void> readSilently(const Node* node);

/// Also for what lies on that node.
bool isReadSilently(const Node* owner);
/// From here on the user asks.
void endSilence(const Node* owner);
