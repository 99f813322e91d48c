/*
 * Offers the regions to which a waiting user can move. offer() picks and sorts them from the
 * queue's last known state, init() makes a row for each, and a click leads through confirm() to a
 * question. A yes just emits GAMEQUEUE_CHANGESERVER with the region's id; the move itself is left
 * to whoever listens.
 */
#include "launch/queue/GameQueueServerDialog.h"

#include "Android/Apps.h"
#include "Android/Toast.h"
#include "core/entries/Lobby.h"
#include "core/events/Launch.h"
#include "core/text/NorvaLanguage.h"
#include "launch/queue/DialogGameQueueServerItem.h"
#include "launch/queue/QueueState.h"
#include "lobby/speed/RegionQueues.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"

void GameQueueServerDialog::offer() {
  AnalyticsEvent("ChangeServerWithGameDetail");
  const DiriziDara::NlsUserQueueInfo& queue = gGameQueueRunningGames.queueInfo;
  if (awaitedRegion() < 0) return PopToast(tr("game_queue_not_in_queue_success"));
  const int game = queue.gameInfo.gameId;
  // A wait in otherQueues is one in a game's own regions, so the choice comes from the exclusive
  // list.
  const bool isExclusive = !queue.otherQueues.empty();
  const Server::Regions regions =
      isExclusive ? Server::getInstance()->GetExclusiveRegionArray() : Server::getInstance()->GetRegionArray();
  // One region bearing this game's id is enough to drop the test button. If the exclusive list has
  // none for it, the button stays.
  const bool hasOwnRegions = isExclusive && std::ranges::count(regions, game, &ptc::Region::get_game_id) > 0;
  make<GameQueueServerDialog>(Director::getInstance().getRunningVirtualScene(), regionsToChangeTo(regions, game),
                              !hasOwnRegions)
      ->show();
}

bool GameQueueServerDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addFrame(this, {1100, 735}, tr("obverselist_select_region"));
  addText(panel, tr("game_queue_server_name"), 36, {235, 585});
  addText(panel, tr("game_queue_server_speed"), 36, {565, 585});
  const Text* count = addText(panel, tr("game_queue_user_count"), 36, {925, 585});
  if (ownMembership() != Membership::none)
    addPicture(panel, markOf(ownMembership()), {count->getBoundingBox().right() + 5, 585, anchor::left});

  const Place place{550, 160, anchor::bottom, {985, 390}};
  addNineSlice(panel, "advset_item_bk.png", place);
  ListView* list = add(panel, ListView::create(), place);
  for (const ptc::Region& region : regions_) {
    auto* row = make<DialogGameQueueServerItem>(region, region.get_id() == awaitedRegion());
    // The id is copied and the question is read from the row at the click, so the text is as the
    // row has it then.
    row->addClickEventListener([this, row, id = region.get_id()](Widget*) { confirm(id, row->question()); });
    list->pushBackItem(row);
  }
  // With no region fast enough the list is empty, and there is no item 0 to focus.
  if (!regions_.empty()) FocusManager::ChangeFocus(list->getItem(0));
  if (offersTest_) {
    addButton(panel, plainButton, tr("obverselist_test_all"), {550, 100}, [this] {
      dismiss();
      screens::openRegions();
      emit(events::GAMEQUEUESCENE_EXIT);
    });
  }
  pollRegionQueues(this);
  return true;
}

// The awaited region is read anew here, since it can have changed while the dialog was open.
// Choosing it keeps the dialog up; another choice replaces the dialog with the question.
void GameQueueServerDialog::confirm(int region, const std::string& question) {
  if (region == awaitedRegion()) return PopToast(tr("game_queue_aleady_in"));
  // This dialog is dismissed below, so a cancel builds a new one. It needs its own copies of the
  // screen and the regions, and shows them in the same order without measuring again.
  const auto again = [screen = parentNode(), regions = regions_] {
    make<GameQueueServerDialog>(screen, regions, true)->show();  // after a no the test is offered for any game
  };
  askUser(parentNode(), question,
          {{tr("common_cancel"), again},
           {tr("common_sure"), [region] { emit(events::GAMEQUEUE_CHANGESERVER, region); }, true}});
  dismiss();
}
