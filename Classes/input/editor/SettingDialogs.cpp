/*
 * Builds the dialogs that change the on-screen controller's settings and the tips about touch
 * mode. The dialogs keep the user's choices in their own members and pass them on as events when
 * confirmed; opacity is the exception, as it is sent while the slider moves and sent again with
 * its old value if the dialog closes unconfirmed. The tips write their check box to the user
 * profile, which decides whether the touch mode tip is shown again. Sensitivity is handled here as
 * a percentage above 1, so a setting of 1.5 shows as 50%.
 */
#include "input/editor/SettingDialogs.h"

#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "input/layouts/LayoutDialogs.h"
#include "input/virtual/StoredLayouts.h"
#include "ui/controls/CheckBoxItem.h"
#include "ui/controls/ProgressBar.h"

namespace {

constexpr Size rowSize{1015, 75};
constexpr Color chosen{49, 237, 77, 255};
const ButtonLook rowLook{"image/gamelist_item_normal.png", "image/gamelist_item_select.png", ""};

/// A slider with its percentage.
ProgressBar* addPercentBar(Node* parent, const Place& bar, Point label, float percent,
                           std::function<void(float)> moved) {
  // Rounded, not cut off: in float arithmetic a sensitivity of 1.29 becomes about 28.999996, which
  // a plain cast would show as 28%.
  const auto textOf = [](float value) { return sf("%d%%", static_cast<int>(std::lround(value))); };
  Text* text = addText(parent, textOf(percent), 30, {label.x, label.y, anchor::left});
  ProgressBar* slider = add(parent, ProgressBar::create(), bar);
  slider->setPercent(percent);
  // The label is updated here for every slider, so that callers only have to deal with the value.
  slider->setMoveFunc([=](float value) {
    text->setString(textOf(value));
    moved(value);
  });
  return slider;
}

/// One of two choices, ticked while it is chosen.
class moreSettingDialogItem : public Button {
 public:
  static constexpr Size size{491, 75};
  static moreSettingDialogItem* create() { return make<moreSettingDialogItem>(); }

  void setSelected(bool selected) {
    // The tick is made by the first call, so an item shows none until it has been selected or
    // deselected once.
    if (!tick_) tick_ = addPicture(this, "game_menu_tick.png", {115, size.height / 2});
    tick_->setVisible(selected);
    setTitleColor(selected ? chosen : Color::white);
  }

 private:
  Node* tick_ = nullptr;
};

// The caller reads the box with isCheck() when its tip is closed; nothing is stored on a click.
CheckBoxItem* addNoMoreTips(Layout* container, float y) {
  return add(container, CheckBoxItem::create(tr("virutal_controller_no_more_tip")),
             {container->getContentSize().width / 2, y, anchor::center});
}

}  // namespace

// --- All settings

bool moreSettingDialog::init() {
  if (!BigDialogMessage::init()) return false;
  setTitle(tr("virtual_controller_more_setting"));
  // The rows do not fit at once: even without the layout row there are eight, which take 8 * 75 +
  // 7 * 5 = 635 of the 505 visible.
  list_ = add(getContainer(), ListView::create(), {75, 160, anchor::bottomLeft, {rowSize.width, 505}});
  list_->setItemsMargin(5);

  // The layout row is left out when the dialog comes from the pencil menu, where a layout is
  // already being edited.
  if (entrance_ == Entrance::game) addLayoutRow();
  addHeading(tr("virtual_controller_opacity_title"), tr("virtual_controller_opacity_tip"));
  addSlider(settings_.opacityPercent, [](float percent) {
    emit(events::VIRTUAL_GAME_CONTROLLER_CHANGE_TO_OPACITY, percent);
  })->setHeldBall("vgc/game_controller_opacity_joystick.png");
  addHeading(tr("virtual_controller_left_rocker"), tr("virtual_controller_opacity_tip"));
  addChoices(tr("virtual_controller_fixed_rocker"), tr("vritual_controller_movable_rocker"), modes_.movable);
  addHeading(tr("virtual_controller_right_rocker"), tr("virtual_controller_right_rocker_tip"));
  addChoices(tr("virtual_controller_rocker_mode"), tr("virtual_controller_touch_mode"), modes_.touchMode);
  addHeading(tr("virtual_controller_sensitivity"), tr("virtual_controller_seneitivity_tip"));
  addSlider(sensitivity_, [this](float percent) { sensitivity_ = percent; });

  setButton(tr("common_cancel"));
  setButton(tr("common_sure"), [this] { confirm(); });
  setOnDismissListener([this](Dialog*) {
    // Undoes the preview. This also applies when the dialog is left through the layout row, as
    // confirm() alone sets confirmed_.
    if (!confirmed_) emit(events::VIRTUAL_GAME_CONTROLLER_CHANGE_TO_OPACITY, settings_.opacityPercent);
    return true;
  });
  return true;
}

Layout* moreSettingDialog::addRow() {
  return addLayout(list_, {0, 0, {}, rowSize});
}

void moreSettingDialog::addLayoutRow() {
  // Both actions close this dialog first and touch none of its members afterwards.
  const auto edit = [this] {
    dismiss();
    emit(events::VIRTUAL_GAME_CONTROLLER_ENTER_EDIT);
    emit(events::VIRTUAL_GAME_CONTROLLER_CHANGE_TO_WAITING_EDIT);
  };
  const auto manage = [this] {
    dismiss();
    showForScreen(make<CustomVGCGameDialog>());
  };
  // The button fills the whole row; the name and the arrow are its children, so a tap on them
  // counts for the row.
  Button* row = addButton(addRow(), rowLook, "", {0, 0, anchor::bottomLeft, rowSize}, [=, this] {
    askUser(aboveAll(this), tr("virtual_controller_management_title"),
            {{tr("virtual_controller_edit"), edit}, {tr("virtual_controller_manage"), manage}});
  });
  const float y = rowSize.height / 2;
  addText(row, sf(tr("virtual_controller_current_controller"), storedLayouts().getCurrentConfigName()), 36,
          {15, y, anchor::left})
      ->setOneLine(rowSize.width - 75);
  addPicture(row, "horizroll_arrow_right_icon.png", {rowSize.width - 20, y, anchor::right});
}

void moreSettingDialog::addHeading(const std::string& title, const std::string& hint) {
  Layout* row = addRow();
  const Text* heading = addText(row, title, 36, {0, 10, anchor::bottomLeft});
  // The hint starts 10 behind the measured title, so it moves along with the length of a
  // translation: after a title 300 wide it stands at 310.
  addText(row, hint, 26, {heading->getContentSize().width + 10, 14, anchor::bottomLeft}, colors::grey);
}

ProgressBar* moreSettingDialog::addSlider(float percent, std::function<void(float)> moved) {
  // Moved left of the middle to leave room for the percentage: the bar runs from 45 to 870, and
  // the label starts at 905 in a row of 1015.
  const Point center{rowSize.width / 2 - 50, rowSize.height / 2 - 10};
  constexpr Size bar{825, 10};
  return addPercentBar(addRow(), {center.x, center.y, anchor::center, bar}, {center.x + bar.width / 2 + 35, center.y},
                       percent, std::move(moved));
}

// The click handlers keep the reference, so the value has to live as long as the rows; the callers
// pass members of modes_. It also serves as an index into the two items and must be 0 or 1 from
// the start.
void moreSettingDialog::addChoices(const std::string& left, const std::string& right, int& value) {
  using Item = moreSettingDialogItem;
  Layout* row = addRow();
  const std::array items{addButton<Item>(row, rowLook, left, {0, 0, anchor::bottomLeft, Item::size}),
                         addButton<Item>(row, rowLook, right, {rowSize.width, 0, anchor::bottomRight, Item::size})};
  const auto choose = [items, &value](int index) {
    value = index;
    for (Item* item : items) item->setSelected(item == items[index]);
  };
  for (const int index : {0, 1}) items[index]->addClickEventListener([=](Widget*) { choose(index); });
  // Shows the present choice by the same path as a click, which also creates both ticks.
  choose(value);
}

void moreSettingDialog::confirm() {
  // Set before dismiss(), or the dismiss listener would take the new opacity back.
  confirmed_ = true;
  emit(events::VIRTUAL_GAME_CONTROLLER_JOYSTICK_MODE, modes_);
  emit(events::VIRTUAL_GAME_CONTROLLER_SENSITIVITY, sensitivity_);
  // In a game the changes are saved at once. From the pencil menu they stay part of the edit,
  // which has a save command of its own.
  if (entrance_ == Entrance::game) emit(events::VIRTUAL_GAME_CONTROLLER_SAVE);
  if (modes_.touchMode == 1 && !UserProfile::getRightJoystickTip()) showForScreen(TouchModeTipDialog::create());
  dismiss();
}

// --- Touch mode

bool SensitivityDialog::init() {
  if (!DialogMessage::init()) return false;
  Layout* panel = getContainer();
  const float middle = panel->getContentSize().width / 2;
  addText(panel, tr("virtual_controller_sensitivity"), 30, {75, 350, anchor::left});
  // Moving the slider changes just the member; the controller hears of it when the user confirms.
  addPercentBar(panel, {middle, 350, anchor::center, {480, 10}}, {700, 350}, percent_,
                [this](float percent) { percent_ = percent; });
  addText(panel, tr("virtual_controller_seneitivity_tip"), 30, {middle, 250}, colors::grey);
  const auto confirm = [this] {
    emit(events::VIRTUAL_GAME_CONTROLLER_SENSITIVITY, percent_);
    dismiss();
  };
  setButton(tr("common_cancel"));
  setButton(tr("common_sure"), confirm, true);
  return true;
}

bool TouchModeTipDialog::init() {
  if (!DialogMessage::init()) return false;
  setMessage(tr("virtual_controller_right_joystick_touch_mode_tip"));
  // The box is added to the dialog while the lambda is being built, and its state is read when the
  // tip closes. A stored true means that the tip is not to come again.
  const auto close = [this, noMore = addNoMoreTips(getContainer(), 225)] {
    UserProfile::setRightJoystickTip(noMore->isCheck());
    dismiss();
  };
  setButton(tr("virtual_controller_know"), close, true);
  return true;
}

bool ForceTouchModeTipDialog::init() {
  if (!DialogMessage::init()) return false;
  setMessage(tr("virtual_controller_touch_model_force_tip"));
  // Shared by both buttons, so the box counts whether the proposal is accepted or declined.
  const auto close = [this, noMore = addNoMoreTips(getContainer(), 215)] {
    UserProfile::setForceRightJoyTouchModeTip(noMore->isCheck());
    dismiss();
  };
  setButton(tr("virtual_controller_touch_model_force_tip_cancel"), close, true);
  setButton(tr("virtual_controller_touch_model_force_tip_use"), [close] {
    emit(events::VIRTUAL_GAME_CONTROLLER_JOYSTICK_MODE, {.touchMode = 1, .movable = -1});
    emit(events::VIRTUAL_GAME_CONTROLLER_SAVE);
    // Has to run before the check below, which reads the flag written here: a user who ticked the
    // box is spared the explanation of touch mode too.
    close();
    if (!UserProfile::getForceRightJoyTouchModeTip() && !UserProfile::getRightJoystickTip())
      showForScreen(TouchModeTipDialog::create());
  });
  return true;
}
