#pragma once

#include "protocol/AllProtocols.h"

using Task = ptc::tasklist::response::task;

enum TaskType { GROWTH_TASK = 1, DAILY_TASK, PROMOTION_TASK };
enum class TaskState { open, complete, rewarded };

TaskState stateOf(const Task& task);
/// Like 999/1.5K; empty for a task that counts nothing.
std::string progressText(const Task& task);

struct TaskReward {
  std::string picture, text;
  bool operator==(const TaskReward&) const = default;
};
std::vector<TaskReward> rewardsOf(const Task& task);
