/*
 * Offers a fast test or a test of all regions; either choice opens what comes next and then
 * dismisses this dialog. The regions decide whether the fast test is available, and they go on to
 * the full test together with the scene.
 */
#include "lobby/speed/SpeedTestSelectDialog.h"

#include "core/text/NorvaLanguage.h"
#include "lobby/speed/RegionSpeed.h"
#include "lobby/speed/SpeedAllTestDialog.h"
#include "lobby/speed/SpeedIntelligentDialog.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

bool SpeedTestSelectDialog::init() {
  if (!Dialog::init()) return false;
  // Must come before the buttons are set up, since allowsFastTest() and the full test both work on
  // this list.
  if (regions_.empty()) regions_ = Server::getInstance()->GetRegionArray();
  Layout* panel = addFrame(this, {1100, 735}, tr("speed_test_one_key"));
  addPicture(panel, "image/speed_fast_test.png", {275, 430});
  addPicture(panel, "image/speed_all_test.png", {825, 430});
  addText(panel, tr("speed_test_one_key_tips1"), 36, {275, 250, anchor::center, {390, 85}});
  addText(panel, tr("speed_test_one_key_tips2"), 36, {825, 250, anchor::center, {390, 85}});

  Button* fast =
      addButton(panel, {"button_normal.png", "button_select.png", "button_disenable.png"},
                tr(scene_ == SPEED_FOR_FLUXER ? "speed_fluxer_test" : "speed_test_fast"), {275, 150}, [this] {
                  SpeedIntelligentDialog::create(nullptr, SPEED_FOR_REGIONS)->show();
                  dismiss();
                });
  Button* all = addButton(panel, plainButton, tr("speed_test_all"), {825, 150}, [this] {
    offerTestOfAllRegions(regions_, scene_);
    dismiss();
  });
  fast->setEnabled(allowsFastTest(regions_));
  // The focus must not start on a disabled button, so it falls to the full test.
  FocusManager::ChangeFocus(fast->isEnabled() ? fast : all);
  return true;
}
