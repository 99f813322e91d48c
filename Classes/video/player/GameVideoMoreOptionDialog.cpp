/*
 * Offers further actions for a video as a list, and shows a picture of how the player is used. The
 * first dialog reports the chosen option through onChoice_ and leaves its execution to the owner,
 * while the row for the bullet comments changes the user's setting directly. The second clears its
 * flag in the profile when it is dismissed.
 */
#include "video/player/GameVideoMoreOptionDialog.h"

#include "core/events/Video.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "ui/controls/GameVieoMoreOptionDilaogItem.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/HeldDevice.h"

bool GameVideoMoreOptionDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addFrame(this, {1154, 792}, tr("short_video_moreoption_lab"), 690);
  // SVT_COMPETE gets four rows (uploader, game, comments, switch), while SVT_FIGHT has a second
  // player and SVT_SHORT the report as a fifth, hence the lower list for the first.
  auto* list = add(panel, ListView::create(), {577, 162, anchor::bottom, {1016, type_ == SVT_COMPETE ? 405.f : 502.f}});
  list->setBackgroundImage("rechargeitem_bk.png");
  list->setBackgroundNineSlice(true);

  const auto addOption = [this, list](const std::string& text, Option option) {
    add(list, GameVieoMoreOptionDilaogItem::create(text), {})->addClickEventListener([this, option](Widget*) {
      // Reported before the dialog goes, so the owner's dismiss listener can already tell a choice
      // from a plain closing.
      onChoice_(option);
      dismiss();
    });
  };
  if (type_ == SVT_FIGHT) {
    addOption(tr("gamevideo_moreoption_dialog_1P_info_lab"), firstPlayer);
    addOption(tr("gamevideo_moreoption_dialog_2P_info_lab"), secondPlayer);
  } else {
    addOption(tr("gamevideo_moreoption_dialog_playerinfo_lab"), uploader);
  }
  addOption(tr("gamevideo_moreoption_dialog_gameinfo_lab"), game);
  addOption(tr("gamevideo_moreoption_dialog_comment_lab"), comments);
  if (type_ == SVT_SHORT) addOption(tr("gamevideo_moreoption_dialog_reportvideo_lab"), report);

  auto* row =
      add(list, GameVieoMoreOptionDilaogItem::create(tr("gamevideo_moreoption_dialog_switchdanmu_lab_win")), {});
  // The page number is the stored setting itself: page 0, "on", is the 0 that
  // BulletComments::applySwitch() tests for. Changing the order of the texts would turn the switch
  // round.
  row->setPageViewData({tr("advset_on_lab"), tr("advset_off_lab")}, UserProfile::getDanmuSwitch(),
                       [](int page) { UserProfile::setDanmuSwitch(page); });
  // A press toggles between the two pages, so the row can be used without the left and right keys.
  row->addClickEventListener([row](Widget*) { row->getShownValue() == 0 ? row->right() : row->left(); });

  addButton(panel, plainButton, tr("common_sure"), {577, 28, anchor::bottom, {340, 128}}, [this] { dismiss(); });
  FocusManager::ChangeFocus(list->getItem(0));
  setOnDismissListener([](Dialog*) {
    // BulletComments listens for this and shows or hides its view by the new setting.
    emit(events::show_hide_danmuview_action);
    return true;
  });
  return true;
}

bool FirestEnterPlayVideoSceneDialog::init() {
  if (!Dialog::init()) return false;
  setDismissOnControllerKey(BUTTON_B);
  Layout* content = addLayout(nullptr, {});
  ImageView* tips = addPicture(content, "", {0, 0});
  showForHeldDevice(
      tips, {"image/firest_enter_playvideoscene_tips.png", "image/firest_enter_playvideoscene_tips_keyboard.png",
             "image/firest_enter_playvideoscene_tips_gamepad.png"});
  tips->setFocusEnabled(true);
  // A picture takes no touches by itself, and the click on it closes the dialog.
  tips->setTouchEnabled(true);
  tips->addClickEventListener([this](Widget*) { dismiss(); });
  setContentNode(content);
  FocusManager::ChangeFocus(tips);
  setOnDismissListener([](Dialog*) {
    // Done in the listener and not in the click, so that closing with the B button counts as well.
    UserProfile::setFirestEnterPlayVideoSceneDialog(false);
    return true;
  });
  return true;
}
