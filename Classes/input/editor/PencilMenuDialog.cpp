/*
 * Builds the editor's command bar and runs its commands. Which commands appear is decided once, in
 * init(), from the editor's state: restoring needs a hidden widget, and the separate sensitivity
 * command needs touch mode. Commands that open another dialog go through goOnTo(), which hands the
 * new dialog to the editor and closes this menu; resetting and saving ask the user first.
 */
#include "input/editor/PencilMenuDialog.h"

#include "Android/Apps.h"
#include "core/Analytics.h"
#include "core/entries/Input.h"
#include "core/events/Input.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "input/editor/ControllerEditor.h"
#include "input/editor/HiddenWidgetControlDialog.h"
#include "input/editor/SettingDialogs.h"
#include "input/layouts/LayoutDialogs.h"
#include "ui/dialog/DialogMessage.h"

namespace {

// The distance between two commands. It is less than a button's width of 250, so neighbors overlap
// by 45.
constexpr float commandWidth = 205;

class PencilMenuButtonLayout : public Layout {
 public:
  PencilMenuButtonLayout(const std::string& title, const std::string& icon) {
    // Lower than the commands' row, and narrower than their distance.
    ground_ = addNineSlice(this, "game_menu_button_background.png", {125, 125, {}, {190, 190}}, Rect{40, 40, 2, 2});
    focus_ = addNineSlice(this, "image/gamelist_item_select.png", {125, 125, {}, {190, 190}});
    addText(this, title, 30, {125, 69});
    addPicture(this, icon, {125, 151});
  }
  // Only the ground takes touches, since the layouts overlap. It spans x 30 to 220 of its button,
  // and the next one's ground begins at 205 + 30 = 235, so no point belongs to two commands.
  bool hitTest(Point world) const override { return ground_->hitTest(world); }
  void onPressStateChangedToNormal() override { focus_->setVisible(false); }
  void onPressStateChangedToPressed() override { focus_->setVisible(true); }

 private:
  ImageView *ground_, *focus_;
};

}  // namespace

bool PencilMenuDialog::init() {
  if (!Dialog::init()) return false;
  setDismissOnControllerKey(BUTTON_B);
  bar_ = Layout::create();
  bar_->setBackgroundImage("game_touch_menu_background.png");
  bar_->setBackgroundNineSlice(true);

  // A copy, which the commands below capture by value; the dialogs they open start from the
  // settings as they were when the menu was built.
  const WidgetControlParameter settings = editor_.controller().settings();
  if (editor_.hasHidden())
    addCommand(tr("virtual_controller_restore_button"), "vgc/game_controller_restore.png", [this] {
      AnalyticsEvent("VirtualReStore");
      goOnTo(make<HiddenWidgetControlDialog>(editor_));
    });
  if (settings.isTouchMode)
    addCommand(tr("virtual_controller_sensitivity"), "vgc/game_controller_sensitivity.png",
               [=, this] { goOnTo(make<SensitivityDialog>(settings)); });
  addCommand(tr("virtual_controller_opacity_button"), "vgc/game_controller_more.png",
             [=, this] { goOnTo(make<moreSettingDialog>(settings, moreSettingDialog::Entrance::pencilMenu)); });
  addCommand(tr("virtual_controller_default_button"), "vgc/game_controller_default.png", [this] { askToReset(); });
  addCommand(tr("virtual_controller_cancel_button"), "vgc/game_controller_cancel.png", [this] {
    // The editor decides whether to leave; the menu closes in the callback it is given.
    editor_.askToCancel([this] {
      NorvaAnalytics(186);
      dismiss();
    });
  });
  addCommand(tr("virtual_controller_save_button"), "vgc/game_controller_save.png", [this] { askToSave(); });

  setContentNode(bar_);
  bar_->setPosition(960, 790);
  return true;
}

void PencilMenuDialog::addCommand(const std::string& title, const std::string& icon, std::function<void()> run) {
  // The place follows from the number of children, so nothing but commands may be added to the
  // bar. The third one gets x = 410 and widens the bar to 410 + 205 + 25 = 640.
  const float x = static_cast<float>(bar_->getChildren().size()) * commandWidth;
  Widget* button = add(bar_, make<PencilMenuButtonLayout>(title, icon), {x + 115, 115, anchor::center, {250, 250}});
  button->setTouchEnabled(true);
  button->setFocusEnabled(true);
  button->addClickEventListener(OnClick(std::move(run)));
  bar_->setContentSize(x + commandWidth + 25, 231);
}

void PencilMenuDialog::goOnTo(Dialog* next) {
  // The editor becomes the owner, because this menu is about to close and the next dialog has to
  // outlast it.
  next->ownedBy(&editor_)->show();
  dismiss();
}

void PencilMenuDialog::askToReset() {
  AnalyticsEvent("VirtualToDefault");
  const auto reset = [this] {
    // Sent before the new menu is made, as the reset can change what is hidden and whether touch
    // mode is on.
    emit(events::VIRTUAL_GAME_CONTROLLER_CHANGE_TO_DEFAULT);
    goOnTo(make<PencilMenuDialog>(editor_));  // with the commands that fit now
  };
  askUser(aboveAll(this), tr("virtual_controller_default_warning"),
          {{tr("common_cancel")}, {tr("common_sure"), reset, true}});
}

void PencilMenuDialog::askToSave() {
  AnalyticsEvent("VirtualSaveConfig");
  const bool inGame = editor_.controller().entrance() == GameControllerDef::Entrance::game;
  const auto save = [this] {
    // A refused press stores nothing and leaves the menu open.
    if (screens::refusesPress()) return;
    // The edited layout becomes the one in use, and its name is set before the layout is saved.
    UserProfile::setCurrentVirtualGameControllerConfigName(editor_.layoutName());
    dismiss();
    saveEditedLayout();
  };
  // In a game the question is a fixed text; on the editor's own screen it names the layout.
  askUser(aboveAll(this),
          inGame ? tr("soft_controller_management_save_warning")
                 : sf(tr("virtual_controller_save_and_exit_warning"), editor_.layoutName()),
          {{tr("virtual_controller_save_as"), [this] { goOnTo(make<CustomVGCSaveDialog>()); }},
           {tr("virtual_controller_save"), save, !inGame}});
}
