/*
 * Keeps the root and the nodes to serve. remove() only nulls entries, so nodes can come and go
 * while serve() walks by index; it erases the gaps afterwards.
 */
#include "scene/Stage.h"

#include <algorithm>

#include "scene/Node.h"

namespace engine {

Stage& Stage::getInstance() {
  static auto* instance = new Stage;  // outlives every node
  return *instance;
}

void Stage::setRoot(RefPtr<Node> root) {
  if (root_) root_->onExit();
  root_ = std::move(root);
  if (root_) root_->onEnter();
}

void Stage::serve() {
  for (size_t i = 0; i < nodes_.size(); ++i) {
    // Held, so that its own callbacks can't destroy the node while it is served.
    const RefPtr<Node> node = nodes_[i];
    if (node) node->serveSchedule();
  }
  std::erase_if(nodes_, [](Node* node) { return !node || node->dropIdleSchedule(); });
}

void Stage::add(Node* node) {
  nodes_.push_back(node);
}

void Stage::remove(Node* node) {
  std::replace(nodes_.begin(), nodes_.end(), node, static_cast<Node*>(nullptr));
}

}  // namespace engine
