/*
 * Shows a task as a row and acts on it. setTaskInfo builds the widgets, showState sets them by the
 * state that stateOf reads from task_, and a press on the row or its button ends in act, which
 * claims a complete task or leads to an open one. The answer to a claim reaches takeClaim, which
 * marks task_ itself and emits tasks_event_refreshtasklist, on which TasksScene loads its lists
 * anew. A row must therefore bear being removed while it handles its own claim.
 */
#include "tasks/list/TaskItem.h"

#include "Android/Apps.h"
#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/Global.h"
#include "core/NumberedActions.h"
#include "core/entries/Catalog.h"
#include "core/events/Pay.h"
#include "core/events/Tasks.h"
#include "core/screen/AdChecks.h"
#include "core/screen/GoAnyWhere.h"
#include "core/text/NorvaLanguage.h"
#include "ui/Build.h"
#include "ui/Spending.h"

// An empty message with the fallback "Failed" and ret 7 gives "Failed(code:7)".
std::string taskRefusalText(const std::string& message, const std::string& fallback, int ret) {
  return sf("%s(code:%d)", message.empty() ? fallback : message, ret);
}

/// The caption, and behind it the rewards in lines.
static Layout* makeRewards(const Task& task) {
  constexpr float lineHeight = 48, widest = 700;
  Layout* lines = addLayout(nullptr, {});
  const float start =
      addText(lines, tr("tasks_taskitem_rewardtitle"), 30, {0, 0, anchor::left})->getContentSize().width;
  Point pen{start, 0};
  for (const auto& [picture, text] : rewardsOf(task)) {
    Layout* entry = addLayout(nullptr, {});
    const float words = addPicture(entry, picture, {0, 0, anchor::left})->getContentSize().width + 8;
    const Text* label = addText(entry, text, 30, {words, 0, anchor::left})->setOneLine(widest - words);
    // The width is set by hand because the wrap test and the bounding box below read it.
    entry->setContentSize(label->getBoundingBox().right(), 0);
    // An entry wraps when it would reach 700. After one of 300 the pen stands 346 behind the
    // caption, so 353 more still fit and 354 wrap. The first entry of a line never wraps, as that
    // would leave the line empty.
    if (pen.x > start && pen.x - start + entry->getContentSize().width >= widest) pen = {start, pen.y - lineHeight};
    pen.x = add(lines, entry, {pen.x, pen.y, anchor::left})->getBoundingBox().right() + 46;
  }
  Layout* box = addLayout(nullptr, {0, 0, {}, {start + widest, lineHeight - pen.y}});
  // pen.y is 0 for one line and -48 for two. Two lines make the box 96 high and are raised to 72,
  // so their centres lie at 72 and 24.
  add(box, lines, {0, lineHeight / 2 - pen.y});
  return box;
}

// Call it once per row, as each call adds a button, a label and a click listener. showState comes
// last because it needs these and the row's height.
void TaskItem::setTaskInfo(const Task& task) {
  task_ = task;
  // 127 is half the button's width, so 40 stay free to its right.
  constexpr float x = width - 40 - 127;
  button_ = addButton(this, {"tasksscene_taskitem_do_normal.png", "tasksscene_taskitem_do_press.png", ""}, "",
                      {x, 0, anchor::center, {254, 80}}, [this] { act(); });
  button_->setFocusEnabled(false);  // the row has it
  status_ = addText(this, "", 30, {x, 0});
  setTexts(task.get_task_name(), task.get_task_goal(), makeRewards(task), 294);
  addClickEventListener([this](Widget*) { act(); });
  showState();
}

void TaskItem::showState() {
  const TaskState state = getState();
  const std::string progress = state == TaskState::open ? progressText(task_) : "";
  // An open task has a button only if the client knows its action; atoi turns a page that is no
  // number into 0.
  const bool hasButton = state != TaskState::open || clientActions().find(std::atoi(task_.get_action_page().c_str()));
  // Button and progress move 40 down and 40 up from the middle if both are there; one alone stays
  // in the middle.
  const float middle = getContentSize().height / 2, shift = hasButton && !progress.empty() ? 40 : 0;
  button_->setVisible(hasButton);
  button_->setPositionY(middle - shift);
  button_->setEnabled(state != TaskState::rewarded);
  button_->setOpacity(state == TaskState::rewarded ? 169 : 255);
  button_->setTitleText(tr(state == TaskState::open       ? "tasks_taskitem_todo"
                           : state == TaskState::complete ? "tasks_taskitem_gainreward"
                                                          : "tasks_taskitem_gained"));
  status_->setPositionY(middle + shift);
  status_->setString(progress.empty() && !hasButton ? tr("tasks_taskitem_unfinished") : progress);
  showHighlight(isHighlighted());
}

void TaskItem::showHighlight(bool on) {
  const TaskState state = getState();
  button_->setHighlighted(on && state != TaskState::rewarded);
  button_->setTitleColor(state == TaskState::rewarded          ? colors::grey
                         : state == TaskState::complete && !on ? Color{58, 232, 68, 255}
                                                               : Color::white);
}

// For an open task the visible button stands for a known action, as showState has decided. A
// rewarded task passes neither test.
void TaskItem::act() {
  if (getState() == TaskState::complete) claim();
  if (getState() == TaskState::open && button_->isVisible()) goToTask();
}

void TaskItem::goToTask() {
  constexpr int memberships = 5, recharge = 8;
  const int action = std::atoi(task_.get_action_page().c_str());
  GoAnyWhere(action, task_.get_action_params());
  if (action == recharge) AnalyticsEvent("EnterRechargeSceneWithTask");
  if (action == memberships) AnalyticsEvent("EnterBuyvipSceneWithTask");
}

void TaskItem::claim() {
  NorvaAnalytics(49, task_.get_id());
  ptc::taskreward request;
  request.set_task_id(task_.get_id());
  request.set_version(Global::getVersionCode());
  const auto refused = [this](const ServerFailure& failure) {
    const bool isToldElsewhere = failure.ret == ptc::LOGIN_EXPIRED;
    // Code 0 with another ret is a refusal by the service, which takeClaim tells the user. An
    // expired login and other failures leave row and list alone.
    if (failure.code == 0 && !isToldElsewhere) takeClaim(failure.ret, failure.message);
  };
  spend(
      this, request, [this](const auto& reply) { takeClaim(0, reply.get_msg()); }, FAILURE_SILENT, refused);
}

void TaskItem::takeClaim(int ret, const std::string& message) {
  // The refresh or removeFromParent may drop the last other reference to this row, and task_ is
  // still read after the event.
  const RefPtr<TaskItem> self(this);
  if (ret != 0) {
    PopToast(taskRefusalText(message, tr("tasks_taskitem_gainrewardfailed"), ret));
  } else {
    PopToast(tr("tasks_taskitem_gainrewardok"));
    // A date that is neither empty nor "0" makes stateOf say rewarded, so the row changes without
    // waiting for the new list.
    task_.set_get_reward_date("1");
    // It may have brought a coupon or time in a game. No login for it: that may end the token of the next claim.
    screens::forgetMyGames();
    emit(events::UPDATE_BUYGAMESCENE_INFO);
    showState();
  }
  CheckSpotAd("receive_task");
  // Goes out after a refusal too, so the rows catch up with what the service knows.
  emit(events::tasks_event_refreshtasklist);
  // TaskList leaves out rewarded growth tasks; this takes the row away now instead of at the next
  // reply.
  if (ret == 0 && task_.get_task_type() == std::to_string(GROWTH_TASK)) removeFromParent();
}
