/*
 * Rebuilds the rows of one type from the full list of tasks that the server sends, keeping the
 * order of that list.
 */
#include "tasks/list/TaskList.h"

#include "tasks/list/TaskItem.h"

void TaskList::loadTasks(TaskType type, const std::vector<Task>& tasks) {
  removeAllItems();
  for (const Task& task : tasks) {
    const bool over = type == GROWTH_TASK && stateOf(task) == TaskState::rewarded;
    if (over || task.get_task_type() != std::to_string(type)) continue;
    auto* row = make<TaskItem>();
    row->setTaskInfo(task);
    pushBackItem(row);
  }
}
