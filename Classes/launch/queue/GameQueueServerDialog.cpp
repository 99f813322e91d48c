#include "launch/queue/GameQueueServerDialog.h"

#include "Android/Apps.h"
#include "Android/Toast.h"
#include "core/entries/Lobby.h"
#include "core/events/Launch.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/StreamParameters.h"
#include "launch/queue/QueueState.h"
#include "lobby/speed/RegionQueues.h"
#include "lobby/speed/RegionSpeed.h"
#include "ui/controls/Tile.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"

void GameQueueServerDialog::offer() {
  AnalyticsEvent("ChangeServerWithGameDetail");
  const DiriziDara::NlsUserQueueInfo& queue = gGameQueueRunningGames.queueInfo;
  if (queue.gameInfo.regionIds.empty()) return PopToast(tr("game_queue_not_in_queue_success"));
  const int game = queue.gameInfo.gameId;
  const bool isExclusive = !queue.otherQueues.empty();
  const Server::Regions regions =
      isExclusive ? Server::getInstance()->GetExclusiveRegionArray() : Server::getInstance()->GetRegionArray();
  const bool hasOwnRegions = isExclusive && std::ranges::count(regions, game, &ptc::Region::get_game_id) > 0;
  make<GameQueueServerDialog>(Director::getInstance().getRunningVirtualScene(), regionsToChangeTo(regions, game),
                              queue.gameInfo.regionIds.front(), !hasOwnRegions)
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
  for (const ptc::Region& region : regions_) list->pushBackItem(makeRow(region));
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

Widget* GameQueueServerDialog::makeRow(const ptc::Region& region) {
  static constexpr Color levelColors[] = {
      {39, 188, 58, 255}, {38, 138, 200, 255}, {232, 170, 23, 255}, {222, 93, 9, 255}};
  Tile* row = add(nullptr, Tile::create(), {0, 0, {}, {985, 78}});
  addPicture(row, "gamedetail_rank_line.png", {492.5, 1, anchor::center, {950, 2}});
  ImageView* mark = addNineSlice(row, "game_queue_item_press.png", {492.5, 39, anchor::center, {985, 78}});
  row->setLook([mark](bool pressed) { mark->setVisible(pressed); });
  if (region.get_id() == current_) addPicture(row, "speed_select_server.png", {40, 39});
  addText(row, region.get_name(), 36, {70, 39, anchor::left})->setMaxLineWidth(415);
  addText(row, megabitsText(speedOf(region)), 36, {515, 39, anchor::right},
          levelColors[NetQualityLevel(speedOf(region)) - 1]);
  addPicture(row, "speed_mbps.png", {525, 39, anchor::left});
  Text* ahead = addText(row, "-", 36, {895, 39, anchor::right});
  onRegionQueue(row, region.get_id(), [ahead](const auto* status) {
    ahead->setString(status ? std::to_string(usersAhead(*status, ownMembership())) : "-");
  });
  row->addClickEventListener([this, region, ahead](Widget*) { confirm(region, ahead->getString()); });
  return row;
}

void GameQueueServerDialog::confirm(const ptc::Region& region, const std::string& ahead) {
  if (region.get_id() == current_) return PopToast(tr("game_queue_aleady_in"));
  const auto again = [screen = parentNode(), regions = regions_, current = current_] {
    make<GameQueueServerDialog>(screen, regions, current, true)->show();
  };
  askUser(parentNode(),
          sf(tr("game_queue_change_server_question"), region.get_name(), megabitsText(speedOf(region)), ahead),
          {{tr("common_cancel"), again},
           {tr("common_sure"), [id = region.get_id()] { emit(events::GAMEQUEUE_CHANGESERVER, id); }, true}});
  dismiss();
}
