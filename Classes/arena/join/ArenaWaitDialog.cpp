/*
 * Stands for a running search and closes itself on the lobby's notifications. The user can
 * minimize it, which leaves the search running, or quit, which has to leave the queues first. The
 * static standing_ admits one dialog at a time: show() tests it, onEnter() sets it and onExit()
 * clears it.
 */
#include "arena/join/ArenaWaitDialog.h"

#include "Android/GameHooks.h"
#include "arena/join/ArenaRegions.h"
#include "core/screen/Pending.h"
#include "core/text/NorvaLanguage.h"
#include "launch/queue/QueueState.h"
#include "lobby/NLS.h"
#include "lobby/RunningGames.h"
#include "lobby/speed/RegionSpeed.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/ProcessWidget.h"

bool ArenaWaitDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addFrame(this, {1100, 735}, tr("arena_start_dialog_title"));
  setDismissOnBackKey(false)->setDismissOnTouchOutside(false);

  std::string where = nameOfRegion(region_);
  // With 3 regions the count is added to the first one's name; with 1 the name stands alone.
  if (regionCount_ > 1) where += sf(tr("arena_countserver_lab"), regionCount_);
  add(panel, ProcessWidget::create(ProcessWidget::PROCESS_SHADE), {550, 370, anchor::bottom});
  addText(panel, tr("arena_start_dialog_content"), 36, {550, 291, anchor::bottom});
  addText(panel, sf(tr("arean_start_game_gameshortname"), gameShortName_, where), 36, {550, 221, anchor::bottom})
      ->setOneLine(1000);
  addButton(panel, plainButton, tr("arean_quit_queue"), {221, 63, anchor::bottomLeft}, [this] { quit(); });
  addButton(panel, plainButton, tr("arena_minimize"), {579, 63, anchor::bottomLeft}, [this] {
    StartArenaTipService();
    dismiss();
  })->setName("minimize");

  on<I_NlsNotify::kGameServer>(this, [this] { dismiss(); });
  on<I_NlsNotify::kRunningGames>(this, [this](const DiriziDara::NlsRunningGames& games) {
    // An answer with another code than 0 tells nothing about the search, so the dialog stays.
    if (games.code == 0 && !NLSRunningGames_BattleMatching(&games)) dismiss();
  });
  return true;
}

void ArenaWaitDialog::show() {
  if (standing_) return;
  Dialog::show();
  FocusManager::ChangeFocus(static_cast<Widget*>(getContentNode()->getChildByName("minimize")));
}

void ArenaWaitDialog::onEnter() {
  standing_ = this;
  Dialog::onEnter();
}

void ArenaWaitDialog::onExit() {
  // Compared first, so that a dialog that leaves late doesn't clear the entry of another one.
  if (standing_ == this) standing_ = nullptr;
  Dialog::onExit();
}

void ArenaWaitDialog::quit() {
  // The stored choice may have changed since, or be another device's.
  std::vector<int> regions = regionsOf(NLS::getInstance()->GetLastUserQueueInfo().arenaQueues);
  // Used only when the lobby's last list names no region: the regions of the last join if that was
  // a battle, else the stored choice. The region shown in the dialog is the last resort.
  if (const NLS::Join& join = NLS::getInstance()->GetLastJoin(); regions.empty())
    regions = join.gameMode == DiriziDara::kModeBattle ? join.regionIds : chosenArenaRegions();
  if (regions.empty()) regions = {region_};
  // The pending arena and the tip service are cleared only after this succeeds, so a failed try
  // leaves them and the dialog in place.
  if (!leaveQueues(regions)) return;  // the search goes on
  Pending::_arenaGameEntity = {};
  StopQueueTipService();
  dismiss();
}
