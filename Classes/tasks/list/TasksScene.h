#pragma once

#include "core/screen/RowPagesScene.h"
#include "tasks/list/TaskRules.h"

class LoadState;

/// The service's tasks by their kind.
class TasksScene : public RowPagesScene {
 public:
  bool init() override;
  void onEnter() override;
  /// A TaskType; any other number leaves the choice to the screen.
  void setInitialTaskType(int type) { initialType_ = type; }

 private:
  /// `known` may be empty.
  void refreshTaskList(std::function<void()> known = nullptr);
  /// In the list on show; -1 for none.
  int focusedRow() const;
  /// `row` had the focus.
  void loadTasks(const std::vector<Task>& tasks, int row);
  void tabOpened(int index) override;
  void viewTaskList(int tab);
  void refreshRedPoint();

  int initialType_ = 0;
  std::vector<ImageView*> redDots_;
  Text* dailyTip_ = nullptr;
  LoadState* emptyHint_ = nullptr;
  bool hasTasks_ = false;  // the service has told of them
};
