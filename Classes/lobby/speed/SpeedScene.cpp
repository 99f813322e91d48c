/*
 * Shows the regions as rows sorted by measured speed and offers to test them. The layer first
 * reloads the region list, then asks for the ids announced as new, and rebuilds the rows whichever
 * way that second request ends. An event for updating the list runs the same rebuild, so
 * showRegions() works everything out afresh and carries over only the focus. Regions handed to the
 * scene are shown in place of the server's list.
 */
#include "lobby/speed/SpeedScene.h"

#include "core/Analytics.h"
#include "core/entries/Tasks.h"
#include "core/events/Lobby.h"
#include "core/text/NorvaLanguage.h"
#include "lobby/speed/RegionQueues.h"
#include "lobby/speed/RegionSpeed.h"
#include "lobby/speed/SpeedRegionItem.h"
#include "lobby/speed/SpeedTestSelectDialog.h"
#include "protocol/WebProtocol5.h"
#include "ui/ServerRequest.h"
#include "ui/controls/LoadState.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/FocusScroll.h"
#include "ui/hints/JoystickTipsWidget.h"

bool SpeedScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  addChild(make<SpeedLayer>(regions_));
  NorvaAnalytics(38);
  return true;
}

// std::greater turns the whole tuple round, so true comes before false and a high speed before a
// low one; the name only settles ties. With speeds 9000, -1 and 20000, of which the one at -1 is
// new, the order is -1, 20000, 9000.
void sortRegions(Server::Regions& regions, const std::set<int>& newOnes) {
  std::ranges::sort(regions, std::greater(), [&](const ptc::Region& region) {
    return std::tuple(newOnes.contains(region.get_id()), speedOf(region), region.get_name());
  });
}

bool SpeedLayer::init() {
  if (!Layer::init()) return false;
  addHintBar(this, {BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER});
  addScreenTitle(this, tr("speed_name"), 36);
  addText(this, tr("speed_server"), 36, {200, 905, anchor::left}, colors::grey);
  addText(this, tr("speed_speed"), 36, {890, 905, anchor::right}, colors::grey);
  addText(this, tr("speed_ping"), 36, {1170, 905, anchor::right}, colors::grey);
  addText(this, tr("speed_queue_num"), 36, {1445, 905, anchor::right}, colors::grey);
  FocusManager::ChangeFocus(addButton(this, plainButton, tr("speed_test_one_key"), {1665, 905},
                                      [this] { SpeedTestSelectDialog::create(SPEED_FOR_REGIONS, regions_)->show(); }));
  addNineSlice(this, "advset_item_bk.png", {90, 150, anchor::bottomLeft, {1745, 710}});
  list_ = add(this, ListView::create(), {55, 150, anchor::bottomLeft, {1815, 710}});

  on(this, events::SPEEDSCENE_UPDATE_LIST, [this] { showRegions(); });
  // Comes after list_ is set, because the answers end in showRegions(), which fills it.
  LoadRegionList();
  pollRegionQueues(this);
  return true;
}

void SpeedLayer::LoadRegionList() {
  Server::getInstance()->reload(this, [this](const ServerFailure& failure) {
    loadRedDots();
    const auto retry = [this] { LoadRegionList(); };
    // Zero in both fields means that nothing went wrong, so a missing list is then reported as
    // merely empty. As long as there are regions to show, they stay, and a dialog offers the
    // retry; LoadState is told of a failure only when there are none.
    const bool isEmpty = failure.code == 0 && failure.ret == 0;
    const std::string why = isEmpty ? tr("list_empty_tips") : failureText(failure, Wording::numbered);
    if (regions_.empty() && Server::getInstance()->GetRegionArray().empty()) {
      LoadState::of(this)->failed("regions", why, retry);
    } else {
      LoadState::of(this)->arrived("regions");
      if (failure.ret != 0 && !why.empty())
        askUser(this, why, {{tr("common_retry"), retry}, {tr("common_sure"), nullptr, true}});
    }
  });
}

void SpeedLayer::loadRedDots() {
  ptc::get_reddot_list request;
  request.set_type(ptc::REDDOTTYPE_REGION);
  askServer(
      this, request,
      [this](const ptc::get_reddot_list::response& reply) {
        // The reply replaces the former ids, so a region that is no longer announced stops
        // counting as new.
        announced_.clear();
        for (const auto& region : reply.get_red_dot_list().get_type2()) announced_.insert(region.get_id());
        showRegions();
      },
      FAILURE_SILENT, [this] { showRegions(); });
}

void SpeedLayer::showRegions() {
  Server::Regions regions = regions_.empty() ? Server::getInstance()->GetRegionArray() : regions_;
  std::set<int> newOnes;
  for (const ptc::Region& region : regions)
    if (announced_.contains(region.get_id()) && speedOf(region) < 0 && screens::isRegionUnseen(region.get_id()))
      newOnes.insert(region.get_id());
  sortRegions(regions, newOnes);

  // The rebuild removes the rows, so the focus is remembered by region id. With -1 no row had it,
  // and it stays where it is.
  int focused = -1;
  for (const Widget* item : list_->getItems())
    if (const auto* row = dynamic_cast<const SpeedRegionItem*>(item); row && row->isFocused())
      focused = row->getRegionId();

  list_->removeAllItems();
  const auto addSpacer = [this] { addPicture(list_, "general_empty.png", {0, 0, {}, {5, 5}}); };
  addSpacer();
  Widget* kept = nullptr;
  for (const ptc::Region& region : regions) {
    // The address tells the last region, which gets no separator; this needs the loop to go by
    // reference.
    auto* row = SpeedRegionItem::create(region, newOnes.contains(region.get_id()), &region != &regions.back());
    list_->pushBackItem(row);
    if (region.get_id() == focused) FocusManager::ChangeFocus(kept = row);
  }
  addSpacer();
  if (kept) scrollIntoView(kept);
}
