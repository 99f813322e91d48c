#pragma once

#include <algorithm>

#include "core/Base.h"

/// Shows the node smaller when it is wider than its place: for figures, which can't end with "…".
inline void fitWidth(Node* node, float room) {
  node->setScale(std::min(1.f, room / std::max(1.f, node->getContentSize().width)));
}
