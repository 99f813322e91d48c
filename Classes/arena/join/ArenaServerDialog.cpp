/*
 * Lets the user tick the regions for a battle and stores the result. The dialog shows either an
 * empty page with a test button or a table with one row for each region, the fastest first.
 * Confirming reads the ticks back from the rows and writes both lists of the user profile; testing
 * clears the left-out list and starts a new speed test. A confirmed choice and a test both close
 * the dialog.
 */
#include "arena/join/ArenaServerDialog.h"

#include "Android/Toast.h"
#include "arena/join/ArenaJoin.h"
#include "arena/join/ArenaRegions.h"
#include "core/text/IdLists.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "lobby/Server.h"
#include "lobby/speed/RegionSpeed.h"
#include "ui/Listen.h"
#include "ui/controls/CheckBoxItem.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

bool DialogArenaServerItem::init() {
  constexpr int hot = 5;
  if (!TableRow::init()) return false;
  const int kbps = speedOfRegion(region);
  addText(this, nameOfRegion(region), 36, {100, middle, anchor::left})->setOneLine(300);
  addText(this, kbps < 0 ? "-" : megabitsText(kbps), 36, {515, middle, anchor::right}, speedColor(kbps));
  addPicture(this, "speed_mbps.png", {525, middle, anchor::left});
  // Ticked unless it was left out, so a region the user has never judged starts ticked.
  box_ = addCheckBox(!std::ranges::count(leftOutArenaRegions(), region));

  auto* mark = addPicture(this, "arena_server_hot_icon.png", {90, middle, anchor::right});
  mark->setVisible(false);
  // The mark stays hidden until a hall status names this region with the value 5. A status that
  // doesn't name the region leaves the mark as it was.
  on<I_NlsNotify::kArenaHallStatus>(this, [this, mark](const DiriziDara::NlsArenaHallStatus& hall) {
    for (const auto& one : hall.regions)
      if (one.regionId == region) return mark->setVisible(one.status == hot);
  });
  return true;
}

bool DialogArenaServerItem::isTicked() const {
  return box_->isCheck();
}

ArenaServerDialog* ArenaServerDialog::create(const ptc::gameentity& game) {
  return create(candidateRegions(Server::getInstance()->GetRegionArray(), game.get_game_id()), game);
}

bool ArenaServerDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addFrame(this, {1100, 735}, tr("arena_select_server_title"));
  // Without rows the button stands in the middle of the 1100 wide panel. With rows it moves to
  // 364, which mirrors the finish button at 736.
  Button* test = addButton(panel, plainButton, tr("arena_testall_server"), {regions_.empty() ? 550.f : 364.f, 110},
                           [this] { testAll(); });
  if (regions_.empty()) {
    addPicture(panel, "image/list_empty_img.png", {550, 414, anchor::center, {284.67, 321.33}});
    addText(panel, tr("arena_server_status_bad_tips"), 32, {550, 250, anchor::top});
    FocusManager::ChangeFocus(test);
    return true;
  }

  addText(panel, tr("arena_server_lab"), 36, {235, 585});
  addText(panel, tr("arena_testresult_lab"), 36, {565, 585});
  addText(panel, tr("arena_server_select_lab"), 36, {925, 585});
  auto* list = add(panel, ListView::create(), {550, 160, anchor::bottom, {985, 390}});
  list->setBackgroundImage("advset_item_bk.png");
  list->setBackgroundNineSlice(true);
  // The create() that takes a list accepts it in any order, so the rows are sorted here.
  sortFastestFirst(regions_, Server::getInstance()->GetRegionArray());
  for (const int region : regions_) list->pushBackItem(rows_.emplace_back(DialogArenaServerItem::create(region)));
  FocusManager::ChangeFocus(
      addButton(panel, plainButton, tr("arena_select_server_finish_lab"), {736, 110}, [this] { confirm(); }));
  return true;
}

void ArenaServerDialog::confirm() {
  // Holds the dialog until this method ends, because onSelected_ runs the opener's code before
  // dismiss() is called.
  const RefPtr<Dialog> self(this);
  std::vector<int> chosen, leftOut;
  for (const DialogArenaServerItem* row : rows_) (row->isTicked() ? chosen : leftOut).push_back(row->region);
  UserProfile::setUnSelectArenaServer(listOf(leftOut));
  // With no tick the dialog stays open and the stored choice keeps its old value; the left-out
  // list has been written by then.
  if (chosen.empty()) return PopToast(tr("arena_noselect_server_toast_tips"));
  UserProfile::setSelectArenaServer(listOf(chosen));
  PopToast(tr("arena_select_server_finish_tips"));
  if (onSelected_) onSelected_(chosen);
  dismiss();
}

void ArenaServerDialog::testAll() {
  // Cleared first, so that the candidates found by the test all start ticked.
  UserProfile::setUnSelectArenaServer("");
  SpeedAllServer(game_);
  dismiss();
}
