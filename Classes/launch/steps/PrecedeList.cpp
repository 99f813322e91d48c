/*
 * Runs steps one after the other and tells the starter how the chain ended. startGame() fills a
 * PrecedeList and calls Do(); goOn() hands the next step a PrecedeStep, whose report is posted
 * back to takeReport(), and that one goes on or ends the chain. The steps share one PrecedeParam,
 * kept in the list's helper. They must be added before Do(), which starts the first one at once.
 */
#include "launch/steps/PrecedeList.h"

#include "core/events/Launch.h"
#include "core/user/SignOut.h"
#include "ffmpeg/Preload.h"
#include "ui/dialog/LoadingDialog.h"
#include "ui/focus/FocusManager.h"

using namespace DiriziDara;

PrecedeParam handedOut(const NlsConnectGSInfo& server) {
  PrecedeParam param;
  param.gameId = server.gameId;
  param.session.setConnectGSInfo(server);
  return param;
}

PrecedeParam watchedGame(const GameSceneParam::ObservableGame& game, const GameSceneParam::ObserveGsInfo& seat) {
  PrecedeParam param;
  param.gameId = game.gameId;
  param.session.setObserveGame(game);
  param.session.setObserveGameGSInfo(seat);
  return param;
}

PrecedeParam roomGame(const GameSceneParam::Room& room, const std::string& password) {
  PrecedeParam param;
  param.gameId = room.game.gameId;
  param.session.setRoomGame(room);
  param.password = password;
  return param;
}

PrecedeParam runningGame(const NlsRunningGames& games) {
  return games.runningGame.gameId > 0 ? handedOut(games.runningGame) : watchedGame(games.watchedGame, games.watchGs);
}

// --- A step

struct PrecedeStep::Hold {
  explicit Hold(PrecedeList* list) : list(list), alive(list->aliveFlag()) {}
  ~Hold() { report(false); }

  /// The chain goes on in the next pass: the step may be in the middle of its dialog's end.
  void report(bool succeeded) {
    if (std::exchange(reported, true)) return;
    // The lambda holds copies of both pointers instead of `this`, because the Hold may be gone
    // when it runs. `alive` is read before `list` is touched.
    postToMainThread([list = list, alive = alive, succeeded] {
      if (*alive) list->takeReport(succeeded);
    });
  }

  PrecedeList* const list;
  const std::shared_ptr<const bool> alive;
  bool reported = false;
};

PrecedeStep::PrecedeStep(PrecedeList* list) : hold_(std::make_shared<Hold>(list)) {}

void PrecedeStep::report(bool succeeded) const {
  hold_->report(succeeded);
}

PrecedeParam& PrecedeStep::param() const {
  return hold_->list->param_.OnItemParam();
}

Node* PrecedeStep::owner() const {
  return hold_->list->stepOwner_;
}

void PrecedeStep::hideWaiting() const {
  hold_->list->waiting_->setVisible(false);
}

void PrecedeStep::waitAgain() const {
  hold_->list->waiting_->setVisible(true);
}

bool PrecedeStep::isElsewhere() const {
  return hold_->list->screen_.isCovered();  // a queue's screen has gone with the queue
}

// --- The chain

void PrecedeList::endWithScreen() {
  schedule("screen", [this](float) {
    // next_ is already one past the running step, so items_[next_ - 1] is that step, and next_ ==
    // items_.size() means that the last one runs.
    const bool goesOn = next_ == items_.size() || items_[next_ - 1].hasPrice;
    if (!screen_.isOnTop() && !goesOn) end();
  });
}

void PrecedeList::Do() {
  LOG(INFO) << "PrecedeList::START";
  addUntilSignOut(this);
  // Goes without end(), so END is not told and onStarted does not run.
  on(this, events::DIALOG_CONNECTGS_START_GAME, [this] { removeFromParent(); });  // that game it is now
  Dialog* waiting = LoadingDialog::create(this)->setBackgroundType(Dialog::BACKGROUND_SHADE);
  waiting->show();
  waiting_ = waiting;
  param_.OnItemComplete(START);
  goOn();
}

void PrecedeList::takeReport(bool succeeded) {
  std::exchange(stepOwner_, nullptr)->removeFromParent();
  if (!succeeded) return end();
  param_.OnItemComplete(items_[next_ - 1].NAME);
  goOn();
}

void PrecedeList::goOn() {
  if (next_ == items_.size()) return end();
  // The step may cause the removal of the list while its function still runs; this reference keeps
  // the list until then.
  const RefPtr<Node> self(this);
  const PrecedeListItem& item = items_[next_++];
  LOG(INFO) << "PrecedeList::Do[" << item.NAME << "]";
  waiting_->setVisible(true);
  addChild(stepOwner_ = Node::create());
  // The temporary holds the chain alone: a step that neither reports nor keeps a copy has failed
  // when Do returns.
  item.Do(PrecedeStep(this));
}

void PrecedeList::end() {
  LOG(INFO) << "PrecedeList::END";
  // removeFromParent() may drop the last reference, but param_ is still needed after it.
  const RefPtr<Node> self(this);
  removeFromParent();
  FocusManager::ChangeFocus(FocusManager::GetFocusWidget());
  param_.OnItemComplete(END);
}

PrecedeList* startGame(const PrecedeParam& source, const std::vector<PrecedeListItem>& steps, OnStarted onStarted) {
  // `left` starts at the number of steps and falls with each success. When the second of three
  // fails, END finds 2 left and onStarted is not called. Without any steps it is called before
  // startGame() returns.
  const auto count = [left = steps.size(), onStarted](const PrecedeParam& param, std::string_view name) mutable {
    if (name == PrecedeList::START) return;
    if (name != PrecedeList::END)
      --left;
    else if (left == 0 && onStarted)
      onStarted(param);
  };
  engine::media::preload();
  PrecedeList* list = PrecedeList::create({source, count});
  for (const PrecedeListItem& step : steps) list->AddItem(step);
  list->Do();
  return list;
}
