/*
 * Lets the user put the gamepads in a new order by pressing START on one after the other. Each
 * press appends a pad to order_ and fills the item of the same index, and the next free item then
 * asks for START. The manager keeps its old order until confirm() hands over the whole list, so
 * cancelling or losing a pad changes nothing.
 */
#include "input/gamepad/ControlleManagementDialog.h"

#include "Android/Apps.h"
#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/events/Input.h"
#include "core/text/NorvaLanguage.h"
#include "input/gamepad/PlayerSign.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

/// A place in the new order: empty, waiting for START, or taken.
class ControllerManagementDialogItem : public Layout {
 public:
  // The position counts from 0 and equals the item's index in the dialog's items_.
  explicit ControllerManagementDialogItem(int position) {
    setContentSize(410, 180);
    addNineSlice(this, "rechargeitem_bk.png", {0, 0, anchor::bottomLeft, getContentSize()});
    sign_ = add(this, make<PlayerSign>(position), {205, 90});
  }
  void askForStart() {
    sign_->setTitleString(tr("controller_management_dialog_press_start"));
    sign_->setPlayerSignHightLight(true);
  }
  void giveTo(const Joystick& pad) { sign_->showPad(pad.name); }

 private:
  PlayerSign* sign_;
};

bool ControlleManagementDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addFrame(this, {1150, 785}, tr("controller_management_dialog_title"));
  // The size before the insertion is the new item's position, so the corners are listed in player
  // order: upper left, upper right, lower left, lower right.
  for (const Point corner : {Point{144, 461}, {596, 461}, {144, 239}, {596, 239}})
    items_.push_back(add(panel, make<ControllerManagementDialogItem>(static_cast<int>(items_.size())),
                         {corner.x, corner.y, anchor::bottomLeft}));
  addText(panel, tr("controller_management_dialog_tip"), 32, {575, 188}, {200, 200, 200});
  addButton(panel, plainButton, tr("common_cancel"), {371, 104}, [this] { dismiss(); });
  FocusManager::ChangeFocus(addButton(panel, plainButton, tr("common_sure"), {779, 104}, [this] { confirm(); }));
  askForNext();

  auto* pads = ControllerListener::create();
  pads->onKeyDown = [this](Controller* pad, int key, Event&) {
    if (key == BUTTON_START) startPressed(pad);
  };
  // The order may already hold the lost pad, so it is given up instead of being repaired.
  pads->onDisconnected = [this](Controller* pad, Event&) {
    PopToast(sf(tr("controller_management_disconnect"), pad->getDeviceName()));
    dismiss();
  };
  setOnControllerListener(pads);
  on(lifetime(), events::JOYSTICKMANAGER_EVENTCUSCOMNAME, [this] { isRunning() ? void() : dismiss(); });
  AnalyticsEvent("JoySticiManagerSort");
  NorvaAnalytics(103);
  return true;
}

// Compares the controllers themselves and not their names, so two pads of one model are told
// apart.
bool ControlleManagementDialog::isAssigned(const Controller* pad) const {
  return std::ranges::find(order_, pad, &Joystick::controller) != order_.end();
}

void ControlleManagementDialog::assign(Joystick pad) {
  // Takes the next free place, whatever index the copy had in the manager. There must still be an
  // item for it, as the index is used for items_ as well.
  pad.index = static_cast<int>(order_.size());
  order_.push_back(pad);
  items_[pad.index]->giveTo(pad);
  askForNext();
}

void ControlleManagementDialog::askForNext() {
  // With every place taken there is nobody left to ask.
  if (order_.size() < items_.size()) items_[order_.size()]->askForStart();
}

void ControlleManagementDialog::startPressed(const Controller* pad) {
  if (isAssigned(pad)) return PopToast(sf(tr("controller_management_sorted"), pad->getDeviceName()));
  // A pad without a place in the manager is ignored.
  if (const Joystick* slot = JoystickManager::getInstance()->getJoystickByController(pad)) assign(*slot);
}

void ControlleManagementDialog::confirm() {
  JoystickManager& manager = *JoystickManager::getInstance();
  if (std::ssize(order_) < manager.getValidCount()) PopToast(tr("controller_management_auto_allocation"));
  // Pads that did not press START follow in their present order: with A, B and C connected and
  // START pressed on C alone, the result is C, A, B.
  for (int position = 0; position < JoystickManager::playerCount; ++position)
    if (const Joystick& pad = manager.getJoystick(position); pad.valid() && !isAssigned(pad.controller)) assign(pad);
  // The manager gets an entry for every player; places without a pad are filled with default ones.
  order_.resize(JoystickManager::playerCount);
  manager.setJoystickAll(order_);
  dismiss();
}
