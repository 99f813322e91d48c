#pragma once

#include "core/Base.h"
#include "tasks/list/TaskRules.h"

/// The rows of one type of task.
class TaskList : public ListView {
 public:
  static TaskList* create() { return make<TaskList>(); }

  /// In place of those that it has. A growth task is gone once it is rewarded.
  void loadTasks(TaskType type, const std::vector<Task>& tasks);
};
