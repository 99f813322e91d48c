#pragma once

#include <memory>
#include <string>
#include <vector>

#include "scene/Action.h"
#include "scene/Node.h"

namespace engine {

/// The timers and actions of one node, by a clock of their own that stands while the node is off stage.
///
/// What has ended stays in its list, empty, until the frame's end.
struct Node::Schedule {
  struct TimerEntry {
    std::string key;
    Timer function;
    double last = 0;  // when it was called last, or began
    double wait = 0;  // from then to the next call; 0: each frame
    double interval = 0;
    unsigned repeats = 0;
    bool called = false;
    bool ended = false;

    void end() {
      ended = true;
      function = nullptr;
    }
  };
  struct ActionEntry {
    RefPtr<Action> action;  // null when it has ended
    double last = 0;
  };

  double time(const Node* node) const;
  void resume(Node* node);
  void rest(Node* node);
  TimerEntry* find(const std::string& key) const;

  std::vector<std::unique_ptr<TimerEntry>> timers;
  std::vector<std::unique_ptr<ActionEntry>> actions;
  double behind = 0;   // engine time less this clock's, on stage
  double resting = 0;  // this clock's time, off stage
};

}  // namespace engine
