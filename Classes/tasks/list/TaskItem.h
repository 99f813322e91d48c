#pragma once

#include "tasks/list/TaskRules.h"
#include "ui/list/TextRow.h"

/// A task with its rewards. Its button leads to where it is done, or collects the reward.
class TaskItem : public TextRow {
 public:
  void setTaskInfo(const Task& task);
  TaskState getState() const { return stateOf(task_); }

 private:
  void showHighlight(bool on) override;
  void showState();
  void act();
  void goToTask();
  void claim();
  void takeClaim(int ret, const std::string& message);

  Task task_;
  Button* button_ = nullptr;
  Text* status_ = nullptr;
};

/// The service's refusal with its code; the fallback stands in for an empty message.
std::string taskRefusalText(const std::string& message, const std::string& fallback, int ret);
