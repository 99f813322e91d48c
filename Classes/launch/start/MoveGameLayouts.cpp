/*
 * Builds the two contents of the dialog about a game that runs already, and turns the buttons into
 * events. Final choices go through choose(), which also dismisses the dialog. Going on with a game
 * in MoveGameLayout passes up to three checks: whether it runs on this device, whether its region
 * is known, and whether that region's speed has been measured.
 */
#include "launch/start/MoveGameLayouts.h"

#include "core/Analytics.h"
#include "core/events/Launch.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "launch/start/Starts.h"
#include "lobby/RunningGames.h"
#include "lobby/speed/RegionSpeed.h"
#include "lobby/speed/SpeedSingleTestDialog.h"
#include "protocol/WebProtocol9.h"
#include "ui/ServerRequest.h"
#include "ui/controls/LayoutButtons.h"
#include "ui/dialog/DialogMessage.h"

static void choose(const EventOf<>& choice) {
  // The choice is emitted first, so it is out before the dialog is told to go.
  emit(choice);
  emit(events::MOVEGAMEDIALOG_DISMISS);
}

static std::string runningText(const std::string& game) {
  return game.empty() ? tr("nls_move_game_tips_unnamed") : sf(tr("nls_move_game_tips"), game);
}

bool MoveGameContentBase::setUp(Size size) {
  if (!Layout::init()) return false;
  setContentSize(size);
  addNineSlice(this, "dialog_content_background.png", {0, 0, anchor::bottomLeft, size});
  return true;
}

// The focus is set on entering and not in init(), since the layout isn't part of a running scene
// before. The subclasses' init() has to fill firstFocus_ by then.
void MoveGameContentBase::onEnter() {
  Layout::onEnter();
  FocusManager::ChangeFocus(firstFocus_);
}

bool MoveGameLayout::init() {
  if (!setUp({856, 500})) return false;
  addText(this, runningText(gameName_), 36, {50, 185, anchor::bottomLeft, {756, 275}});
  LayoutButtons* buttons = add(this, LayoutButtons::create(), {0, 60, anchor::bottomLeft, {856, -1}});
  // In a battle the first button only closes the dialog, so stopping isn't offered there.
  // Otherwise its text depends on whether the account plays or just watches.
  if (NLSRunningGames_BattleGaming(&games_))
    buttons->setButton(
        tr("common_cancel"), [] { emit(events::MOVEGAMEDIALOG_DISMISS); }, false);
  else
    buttons->setButton(
        tr(isPlaying(games_) ? "nls_move_game_stop_game" : "nls_move_game_stop_watching"), [this] { confirmStop(); },
        false);
  // Going on gets the first focus, so a hasty press doesn't lead towards stopping the game.
  firstFocus_ = buttons->setButton(
      tr("nls_move_game_receive"), [this] { receive(); }, false);
  return true;
}

void MoveGameLayout::confirmStop() {
  NorvaAnalytics(174);
  // The stop event is sent only after the second question; cancelling leaves this dialog as it
  // was. The handler captures nothing of the layout, so it doesn't depend on the layout still
  // being there.
  askUser(aboveAll(this), tr(isPlaying(games_) ? "exit_game_tips" : "game_menu_exit_observe_tips"),
          {{tr("common_cancel")}, {tr("common_sure"), [] { choose(events::MOVEGAMEDIALOG_STOP_GAME); }}});
}

/// The stream's quality follows from the region's speed. After the test the user starts the move again.
static void continueIn(const ptc::Region& region) {
  // A negative value means not measured, and both are needed: a speed of 20000 with a ping of -1
  // still leads to the test, while 0 counts as a result.
  if (speedOf(region) >= 0 && pingOf(region) >= 0) return choose(events::MOVEGAMEDIALOG_CONTINUE_GAME);
  // The region is copied, because the question stays open after the dialog and the reply that the
  // reference may come from are gone.
  const auto test = [region] {
    SpeedSingleTestDialog* dialog = SpeedSingleTestDialog::create(region);
    dialog->setOnComplete1Func(tr("common_cancel"));
    dialog->setOnComplete2Func(tr("common_complete"));
    dialog->show();
  };
  askUser(aboveAll(), sf(tr("nls_move_game_no_kbps"), region.get_name()),
          {{tr("common_cancel")}, {tr("nls_goto_speed_test"), test, true}});
  // No choice is sent along with this dismissal, so the game stays where it is.
  emit(events::MOVEGAMEDIALOG_DISMISS);
}

void MoveGameLayout::receive() {
  NorvaAnalytics(173);
  // A game on this device needs no new stream, so neither region nor speed matters.
  if (runsHere(games_)) return choose(events::MOVEGAMEDIALOG_CONTINUE_GAME);
  // The played game comes first. With a running gameId of 0 and a watched game in region 7, the
  // region is 7.
  const int id = games_.runningGame.gameId > 0 ? games_.runningGame.regionId : games_.watchedGame.regionId;
  // Only a region missing from the local list costs a request. Both ways end in continueIn().
  if (const auto region = Server::getInstance()->GetRegionByID(id)) return continueIn(*region);
  ptc::GetRegionInfo request;
  request.set_regionid(id);
  PerformHttpRequestInDialogWaiting(
      request,
      [](int, const std::string&, const ptc::GetRegionInfo::response* reply) {
        if (reply && reply->get_ret() == 0) continueIn(reply->get_data());
      },
      FAILURE_TOAST, getParent());
}

bool MoveObserveGameAndQueueLayout::init() {
  if (!setUp({1150, 785})) return false;
  addTitleBar(this, tr("nls_move_game_and_queue_title"), 682);
  const std::string& awaited = games_.queueInfo.gameInfo.shortGameName;
  // A place in a queue takes precedence over arena matching, so at most one of the two gets the
  // left column. The watched game always has the right one.
  if (const auto* queue = firstQueue(games_.queueInfo)) {
    firstFocus_ = addColumn(310, "image/move_game_queue.png", "image/move_game_queue_focus.png",
                            {awaited, sf(tr("nls_move_game_and_queue_server"), queue->regionName),
                             sf(tr("nls_move_game_and_queue_position"), queue->position)},
                            [] { choose(events::MOVEGAMEDIALOG_GOTO_QUEUE); });
  } else if (const auto& queues = games_.queueInfo.arenaQueues; !queues.empty()) {
    // The region's name stands alone for one queue. With three, the first region's name is
    // followed by the text with the number 3.
    const int count = static_cast<int>(queues.size());
    firstFocus_ = addColumn(
        310, "image/move_game_match.png", "image/move_game_match_focus.png",
        {awaited, queues.front().regionName + (count > 1 ? sf(tr("nls_move_game_and_arena_server"), count) : "")},
        [] { choose(events::MOVEGAMEDIALOG_GOTO_ARENA_QUEUE); });
  }
  addColumn(840, "image/move_game_obverse.png", "image/move_game_obverse_focus.png",
            {runningText(gameName_), tr("nls_move_game_tips2")}, [this] {
              // Going on here takes a valid SVIP, unless the game already runs on this device.
              // Without either, the choice opens the SVIP offer instead.
              choose(MyUser::getSVIPValid() || runsHere(games_) ? events::MOVEGAMEDIALOG_CONTINUE_GAME
                                                                : events::MOVEGAMEDIALOG_OPEN_SVIP);
            });
  return true;
}

Button* MoveObserveGameAndQueueLayout::addColumn(float x, const std::string& normal, const std::string& focused,
                                                 const std::vector<std::string>& lines, std::function<void()> onClick) {
  // Lowered before each line is placed: three lines stand at 200, 150 and 100, below the picture
  // at 421.
  float y = 250;
  for (const std::string& line : lines) addText(this, line, 28, {x, y -= 50})->setOneLine(510);
  return addButton(this, {normal, focused, ""}, "", {x, 421, anchor::center}, std::move(onClick));
}
