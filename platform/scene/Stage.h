#pragma once

#include <vector>

#include "base/Ref.h"

namespace engine {

class Node;

/// The root of all that is on stage, engine time, and the nodes whose timers and actions are served once a frame, in
/// the order in which they came. Node and Director use it; nobody else needs to.
class Stage {
 public:
  static Stage& getInstance();

  /// The old root and all below it leave the stage, still finding it there, then the new one enters.
  void setRoot(RefPtr<Node> root);
  Node* root() const { return root_.get(); }

  /// Seconds of all frames so far. Moves on at the start of a frame, so that whatever starts during the frame counts
  /// from the next one.
  double time() const { return time_; }
  void advance(double seconds) { time_ += seconds; }
  void serve();

  void add(Node* node);
  void remove(Node* node);

 private:
  RefPtr<Node> root_;
  std::vector<Node*> nodes_;  // null where one left
  double time_ = 0;
};

}  // namespace engine
