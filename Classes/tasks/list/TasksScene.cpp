/*
 * Shows the tasks in three tabs, each with a list and a red dot. refreshTaskList asks for all
 * tasks on entry, on tasks_event_refreshtasklist and when the screen is in doubt; loadTasks
 * spreads the reply over the lists and restores tab, scroll position and focus. An opened tab that
 * has rows is reported as viewed, and after that the counts behind the dots are fetched. One tab
 * number indexes typeOfTab, lists_ and redDots_, so all three must keep the same order.
 */
#include "tasks/list/TasksScene.h"

#include "core/Analytics.h"
#include "core/Global.h"
#include "core/events/Tasks.h"
#include "core/text/NorvaLanguage.h"
#include "tasks/list/TaskList.h"
#include "ui/Spending.h"
#include "ui/controls/LoadState.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/focus/FocusManager.h"
#include "ui/tabs/TabColumn.h"

static constexpr std::array typeOfTab = {DAILY_TASK, GROWTH_TASK, PROMOTION_TASK};

bool TasksScene::init() {
  if (!NorvaScene::init()) return false;
  NorvaAnalytics(5);
  build(tr("tasks_title"));
  setTabs({tr("tasks_task_daily"), tr("tasks_task_grow"), tr("tasks_task_promotion")},
          {TaskList::create(), TaskList::create(), TaskList::create()}, "tasksscene_task_press.png");
  for (int tab = 0; tab < std::ssize(typeOfTab); ++tab)
    redDots_.emplace_back(addPicture(column_->getTabs()->getTab(tab), "redpoint_img.png", {210, 50}))
        ->setVisible(false);
  dailyTip_ = addText(this, tr("tasks_task_dailytip"), 30, {1150, 122}, colors::title);
  dailyTip_->setVisible(false);
  emptyHint_ = addEmptyHint(this, tr("tasks_notask"), {1150, 575});
  column_->focusTab(0);
  on(this, events::tasks_event_refreshtasklist, [this] { refreshTaskList(); });
  whenInDoubt(this, [this](std::function<void()> known) { refreshTaskList(std::move(known)); });
  return true;
}

void TasksScene::onEnter() {
  NorvaScene::onEnter();
  refreshTaskList();
}

// The focused row is noted when the request goes out, because by the time of the reply it may be
// gone, as a collected growth task is.
void TasksScene::refreshTaskList(std::function<void()> known) {
  ptc::tasklist request;
  request.set_version(Global::getVersionCode());
  request.set_pid(Global::getChannelName());
  askServer(
      this, request,
      [this, row = focusedRow(), known](const ptc::tasklist::response& reply) {
        loadTasks(reply.get_task_list(), row);
        if (known) known();
      },
      FAILURE_ON_PAGE);
}

// -1 stands for no list shown or no row with the focus.
int TasksScene::focusedRow() const {
  const ListView* list = shownList();
  if (!list) return -1;
  const auto row = std::ranges::find_if(list->getItems(), &Widget::isFocused);
  return row != list->getItems().end() ? row - list->getItems().begin() : -1;
}

void TasksScene::loadTasks(const std::vector<Task>& tasks, int row) {
  hasTasks_ = true;
  // Must be read before the loop below replaces the rows.
  const float scrolled = shownList() ? shownList()->getScrolledPercent() : 0;
  for (size_t tab = 0; tab < typeOfTab.size(); ++tab)
    static_cast<TaskList*>(lists_[tab])->loadTasks(typeOfTab[tab], tasks);

  // The tab with the focus opens by itself while a slow reply is on its way.
  const int shown = column_->getTabs()->getShown();
  // initialType_ counts once: exchange leaves 0, which is no task type, so later replies keep the
  // shown tab. GROWTH_TASK leads to tab 1, and with neither a type nor a shown tab max turns -1
  // into 0.
  const auto initial = std::ranges::find(typeOfTab, std::exchange(initialType_, 0));
  const int wanted = initial != typeOfTab.end() ? initial - typeOfTab.begin() : std::max(shown, 0);
  if (wanted != shown) return openTab(wanted);
  tabOpened(shown);
  // Rewards are collected one after another: the list stays where it is.
  ListView* list = shownList();
  list->jumpToPercent(scrolled);
  if (column_->getTabs()->hasFocus()) return;
  // The tab takes the focus first and keeps it if getItem finds no row.
  column_->focusTab(shown);
  // With growth tasks 0 to 4, collecting 2 moves the next one to 2, where it gets the focus; after
  // 4 the focus goes to 3.
  if (Widget* next = list->getItem(std::min(row, list->getItemCount() - 1))) FocusManager::ChangeFocus(next);
}

void TasksScene::tabOpened(int index) {
  dailyTip_->setVisible(typeOfTab[index] == DAILY_TASK);
  // Before the first reply an empty list proves nothing, so hasTasks_ holds the hint back.
  emptyHint_->setEmpty(hasTasks_ && lists_[index]->getItemCount() == 0);
  viewTaskList(index);
}

void TasksScene::viewTaskList(int tab) {
  // An empty tab has nothing to view, so its dot goes out and no request is sent.
  if (lists_[tab]->getItemCount() == 0) return redDots_[tab]->setVisible(false);
  ptc::taskviewed request;
  request.set_task_type(typeOfTab[tab]);
  // The counts are fetched only once the server has accepted the view; earlier they could still
  // include these tasks as unread.
  ptc::send(lifetime(), request, [this](int, const std::string&, const auto* reply) {
    if (reply && reply->get_ret() == 0) refreshRedPoint();
  });
}

void TasksScene::refreshRedPoint() {
  ptc::get_reddot_list request;
  request.set_type(ptc::REDDOTTYPE_TASK);
  const auto answered = [this](int code, const std::string&, const ptc::get_reddot_list::response* reply) {
    // A failure leaves the dots as they were.
    if (!reply || reply->get_ret() != 0) return toastFailure(serverRequest::endOf(code, reply));
    const auto& counts = reply->get_red_dot_list().get_type5();
    redDots_[0]->setVisible(counts.get_daily_task_unreward_count() > 0 || counts.get_daily_task_unread() > 0);
    redDots_[1]->setVisible(counts.get_grow_task_unreward_count() > 0 || counts.get_grow_task_unread() > 0);
    redDots_[2]->setVisible(counts.get_activity_task_unreward_count() > 0 || counts.get_activity_task_unread() > 0);
  };
  ptc::send(lifetime(), request, answered, "dots");
}
