/*
 * Sorts the offered regions by speed and shows up to three as cards with ping, speed, quality and
 * queue. Polling starts with the dialog, and each card updates its own queue from the answers. A
 * click ends in choose, which closes the dialog and then either hands the region to the caller's
 * function or stores it as the scene asks.
 */
#include "lobby/speed/SpeedBestRegionSelectDialog.h"

#include "Android/Toast.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "lobby/speed/RegionQueues.h"
#include "lobby/speed/RegionSpeed.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/PressRules.h"

bool SpeedBestRegionSelectDialog::init() {
  if (!Dialog::init()) return false;
  setDismissOnTouchOutside(false);
  Layout* panel = addFrame(this, {1100, 735}, tr("speed_test_all"));
  addText(panel, tr(startsGame_ ? "speed_test_all_success_tips1_start_game" : "speed_test_all_success_tips1"), 36,
          {550, 580});
  addText(panel, tr(startsGame_ ? "speed_test_all_success_tips2_start_game" : "speed_test_all_success_tips2"), 36,
          {550, 515});

  std::ranges::stable_sort(regions_, std::greater(), speedOf);
  const int count = std::min(static_cast<int>(regions_.size()), 3);
  for (int i = 0; i < count; ++i) {
    // Centres the row on the panel, which is 1100 wide: one card stands at 550, two at 378 and
    // 723, three at 206, 551 and 896.
    Button* card = addCard(panel, regions_[i], static_cast<float>(722 - 172 * count + 345 * i));
    if (i == 0) FocusManager::ChangeFocus(card);
  }
  pollRegionQueues(this);
  noteUnaskedOffer();  // a region lies where the test was to be stopped
  return true;
}

Button* SpeedBestRegionSelectDialog::addCard(Node* panel, const ptc::Region& region, float x) {
  const int kbps = speedOf(region);
  // The click holds its own copy of the region, so it doesn't depend on the reference passed in.
  Button* card = addButton(panel, {"rechargeitem_bk.png", "speed_region_selected.png", ""}, "",
                           {x, 250, anchor::center, {305, 400}}, [this, region] { choose(region); });
  addText(card, region.get_name(), 36, {152.5, 335, anchor::center, {240, 90}});
  addText(card, sf(tr("speed_test_all_delay"), pingOf(region)), 26, {45, 230, anchor::left});
  addPicture(card, "speed_ms.png", {200, 230, anchor::left});
  addText(card, sf(tr("speed_test_all_speed"), kbps / 1024.0), 26, {45, 180, anchor::left});
  addPicture(card, "speed_mbps.png", {200, 180, anchor::left});
  Text* queue = addText(card, sf(tr("speed_test_all_queue"), 0), 26, {45, 130, anchor::left});
  addText(card, GetQualName(kbps), 36, {152.5, 45}, GetQualColor(kbps));
  onRegionQueue(card, region.get_id(), [queue](const auto* status) {
    queue->setString(sf(tr("speed_test_all_queue"), status ? status->queueLength : 0));
  });
  return card;
}

void SpeedBestRegionSelectDialog::choose(const ptc::Region& region) {
  // Keeps the dialog alive past dismiss, since onChoice_ and scene_ are still read after it.
  const RefPtr<Dialog> self(this);
  dismiss();
  reportRegionChoice(region.get_id(), speedOf(region));
  if (onChoice_) return onChoice_(region);
  PopToast(tr("speed_select_success"));
  // Without a function, a game's start stores nothing: neither of these two conditions covers its
  // scene.
  if (scene_ == SPEED_FOR_REGIONS || scene_ == SPEED_FOR_FLUXER) UserProfile::setSelectServer(region.get_id(), true);
  if (scene_ == SPEED_FOR_EXCLUSIVE) UserProfile::setSelectExclusiveServer(region.get_id());
}
