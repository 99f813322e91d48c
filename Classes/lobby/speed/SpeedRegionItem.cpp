/*
 * Shows a region as a row with its speed, ping, queue and state, and opens a popup on a click to
 * test or choose it. Result events bring the row's region_ up to date, and showResult redraws the
 * figures from it. Choosing goes through chooseRegion, from the popup and from the test's dialog
 * alike; the mark then follows the profile's event, not the click.
 */
#include "lobby/speed/SpeedRegionItem.h"

#include "Android/Toast.h"
#include "core/entries/Tasks.h"
#include "core/events/Core.h"
#include "core/events/Lobby.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "lobby/speed/RegionQueues.h"
#include "lobby/speed/RegionSpeed.h"
#include "lobby/speed/SpeedSingleTestDialog.h"
#include "ui/Build.h"
#include "ui/list/RowPopup.h"

static constexpr Size rowSize{1815, 118};
static constexpr float middle = rowSize.height / 2;

/// False, and the user is told, when the region is too slow.
static bool chooseRegion(int region, int kbps) {
  // 1024 itself passes. A speed below 0 fails too, so a region whose test went wrong can't become
  // the default.
  if (kbps < usableSpeed) {
    PopToast(tr("speed_select_failure"));
    return false;
  }
  reportRegionChoice(region, kbps);
  UserProfile::setSelectServer(region, true);
  return true;
}

class SpeedRegionItem::Popup : public RowPopup {
 public:
  // The row must outlive the popup, since both choices read its region through this pointer.
  explicit Popup(SpeedRegionItem* row) : row_(row) {}

  bool init() override {
    if (!RowPopup::init()) return false;
    addChoice(tr("speed_test"), 205, [this] { test(); });
    addChoice(tr("speed_select"), 205, [this] { choose(); });
    return true;
  }

 private:
  void choose() {
    const ptc::Region& region = row_->region_;
    // An unmeasured region gets its own message. chooseRegion tells of a slow one itself, so no
    // branch for that follows.
    if (speedOf(region) < 0)
      PopToast(tr("speed_select_no_test"));
    else if (chooseRegion(region.get_id(), speedOf(region)))
      PopToast(tr("speed_select_success"));
    close();
  }

  void test() {
    SpeedSingleTestDialog* dialog = SpeedSingleTestDialog::create(row_->region_);
    dialog->setOnComplete1Func(tr("speed_set_to_default"),
                               [](const ptc::Region& region, SpeedTest::SpeedTestResult result) {
                                 // The return value is ignored, as chooseRegion shows the failure
                                 // message itself.
                                 chooseRegion(region.get_id(), result.kbps);
                               });
    dialog->setOnComplete2Func(tr("common_complete"));
    close();
    dialog->show();
  }

  SpeedRegionItem* const row_;
};

bool SpeedRegionItem::init() {
  if (!Tile::init()) return false;
  setContentSize(rowSize);
  ImageView* frame =
      addNineSlice(this, "adv_set_item_bk.png", {907.5, middle, anchor::center, {1815, 185}, -1}, Rect{36, 36, 25, 25});
  setLook([frame](bool pressed) { frame->setVisible(pressed); });
  ImageView* mark = addPicture(this, "speed_select_server.png", {105, middle});
  const Text* name = addText(this, region_.get_name(), 36, {140, middle, anchor::left})->setOneLine(400);
  // Stands 10 past the name's right edge, so the name must have its text and width first.
  quality_ = addPicture(this, "", {name->getBoundingBox().right() + 10, middle, anchor::left});
  speed_ = addText(this, "", 36, {750, middle, anchor::right});
  addPicture(this, "speed_mbps.png", {835, middle});
  ping_ = addText(this, "", 36, {1030, middle, anchor::right});
  addPicture(this, "speed_ms.png", {1115, middle});
  Text* queue = addText(this, "-", 36, {1390, middle, anchor::right});
  state_ = addPicture(this, "", {1610, middle});
  // At status 0 the text below takes the picture's place, and clicked opens no popup.
  state_->setVisible(region_.get_status() != 0);
  addText(this, tr("speed_test_fixing"), 36, {1610, middle}, colors::darkGrey)->setVisible(region_.get_status() == 0);
  dot_ = addPicture(this, "redpoint_img.png", {1650, 95});
  dot_->setVisible(isNew_);
  if (hasSeparator_) addPicture(this, "gamedetail_rank_line.png", {907.5, 1, anchor::center, {1645, 2}, -2});
  showResult();

  addClickEventListener([this](Widget*) { clicked(); });
  const auto showChoice = [this, mark] { mark->setVisible(UserProfile::getSelectServer() == region_.get_id()); };
  showChoice();
  on(this, events::UserProfile_EventCuscomName, showChoice);
  on(this, events::SPEEDSCENE_SPEEDEVENTNAME, [this](const RegionResult& result) {
    if (result.region != region_.get_id()) return;
    // Works on a copy and sets it back, so that what else the test holds stays as it was.
    auto test = region_.get_last_speed_test();
    test.set_ping(result.ping);
    test.set_kbps(result.kbps);
    region_.set_last_speed_test(test);
    showResult();
  });
  // The dash stands until the first answer; a region missing from an answer shows 0.
  onRegionQueue(this, region_.get_id(),
                [queue](const auto* status) { queue->setString(std::to_string(status ? status->queueLength : 0)); });
  return true;
}

void SpeedRegionItem::showResult() {
  const auto& test = region_.get_last_speed_test();
  const int kbps = test.get_kbps(), ping = test.get_ping();
  // A missing figure leaves the text empty, one below 0 gives a dash, and 5120 gives 5.00.
  speed_->setString(!test.has_kbps() ? "" : kbps < 0 ? "-" : megabitsText(kbps));
  ping_->setString(!test.has_ping() ? "" : ping < 0 ? "-" : std::to_string(ping));
  quality_->loadTexture(GetNetLevelImg(kbps));
  quality_->setVisible(kbps >= 0);
  state_->loadTexture(kbps == SpeedTest::UNREACHABLE ? "speed_unconnected.png" : "speed_operator.png");
}

void SpeedRegionItem::clicked() {
  if (region_.get_status() == 0) return PopToast(tr("speed_test_fixing_tips"));
  // The dot's visibility is what tells here that the region is still unseen, so it is read before
  // it is hidden; a second click doesn't call seeRegion again.
  if (dot_->isVisible()) screens::seeRegion(region_.get_id());
  dot_->setVisible(false);
  make<Popup>(this)->slideInto(this);
}
