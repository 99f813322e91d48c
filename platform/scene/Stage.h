#pragma once

#include <vector>

namespace engine {

class Node;

/// The nodes on stage that have timers or actions running, served once a frame in the order in which they came.
/// Node and Director use it; nobody else needs to.
class Stage {
 public:
  static Stage& getInstance();

  void add(Node* node);
  void remove(Node* node);
  void step(float seconds);

 private:
  std::vector<Node*> nodes_;
  bool stepping_ = false;
};

}  // namespace engine
