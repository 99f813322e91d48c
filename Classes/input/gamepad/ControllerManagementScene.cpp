#include "input/gamepad/ControllerManagementScene.h"

#include "Android/Apps.h"
#include "core/Analytics.h"
#include "core/NumberedActions.h"
#include "core/events/Input.h"
#include "core/events/Ui.h"
#include "core/text/NorvaLanguage.h"
#include "input/PlainBackground.h"
#include "input/gamepad/ControlleManagementDialog.h"
#include "input/gamepad/ControllerManagementAdvancedSettingsScene.h"
#include "input/gamepad/ControllerManagementItem.h"
#include "input/gamepad/GamepadKeys.h"
#include "input/phone/HelperScene.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/JoystickTipsWidget.h"

bool ControllerManagementScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  addPlainBackground(this);
  addScreenTitle(this, tr("controller_management_title"), 42, colors::title, 1000);
  addHintBar(this, {BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER});
  addSlots();
  addEmptyState();
  listenToPads();
  // The places change hands, and a dialog keeps releases from the screen.
  on(this, events::JOYSTICKMANAGER_EVENTCUSCOMNAME, [this] { showSlots(); });
  on(this, events::DIALOG_ENTER_EVENT, [this] { showSlots(); });
  NorvaAnalytics(40);
  return true;
}

void ControllerManagementScene::onEnter() {
  NorvaScene::onEnter();
  showSlots();
}

void ControllerManagementScene::addSlots() {
  constexpr Size size{400, 225};
  slotLayer_ = add(this, Node::create(), {});
  slotLayer_->setVisible(false);
  for (const Point corner : {Point{520, 620}, {1000, 620}, {520, 315}, {1000, 315}}) {
    const int position = static_cast<int>(slots_.size());
    Button* button = addButton(slotLayer_, {"rechargeitem_bk.png", "image/gamelist_item_select.png", ""}, "",
                               {corner.x, corner.y, anchor::bottomLeft, size},
                               [position] { openScreen<ControllerManagementAdvancedSettingsScene>(position); });
    slots_.push_back(
        {button, add(button, make<ControllerManagementItem>(position), {size.width / 2, size.height / 2}), {}});
  }
  addText(slotLayer_, tr("controller_management_advanced_tip"), 30, {960, 900});
  const std::string title = tr("controller_management_dialog_title");
  addButton(slotLayer_, plainButton, title, {960, 80, anchor::bottom, dialogButtonSize(title)},
            [this] { make<ControlleManagementDialog>(this)->show(); });
}

void ControllerManagementScene::addEmptyState() {
  emptyLayer_ = add(this, Node::create(), {});
  emptyLayer_->setVisible(false);
  addPicture(emptyLayer_, "image/list_empty_img.png", {960, 421, anchor::bottom});
  addText(emptyLayer_, tr("controller_management_not_detected"), 42, {960, 370, anchor::bottom});
  addText(emptyLayer_, tr("controller_management_not_detected_tip"), 36, {960, 270, anchor::bottom}, {200, 200, 200});
  const std::string title = tr("controller_management_none");
  usePhone_ = addButton(emptyLayer_, plainButton, title, {960, 110, anchor::bottom, dialogButtonSize(title)}, [] {
    AnalyticsEvent("JoyStickManagerNoGamePadToHelper");
    openScreen<HelperScene>();
  });
}

void ControllerManagementScene::showSlots() {
  Widget* first = nullptr;
  bool focusIsLost = false;
  for (int position = 0; Slot & slot : slots_) {
    const Joystick& pad = JoystickManager::getInstance()->getJoystick(position++);
    slot.held.clear();
    slot.item->setTitleString(pad.valid() ? shortPadName(pad.name) : tr("controller_management_null"));
    slot.item->setPlayerSignHightLight(false);
    slot.button->setFocusEnabled(pad.valid());
    slot.button->setTouchEnabled(pad.valid());
    focusIsLost |= !pad.valid() && slot.button->isFocused();
    if (!pad.valid()) FocusManager::ClearFocus(slot.button);
    if (pad.valid() && !first) first = slot.button;
  }
  const bool changes = !(first ? slotLayer_ : emptyLayer_)->isVisible();
  slotLayer_->setVisible(first);
  emptyLayer_->setVisible(!first);
  if (changes || focusIsLost) FocusManager::ChangeFocus(first ? first : usePhone_);
}

void ControllerManagementScene::listenToPads() {
  auto* pads = ControllerListener::create();
  pads->onKeyDown = [this](Controller* pad, int key, Event&) { hold(pad, key, true); };
  pads->onKeyUp = [this](Controller* pad, int key, Event&) { hold(pad, key, false); };
  pads->onAxis = [this](Controller* pad, int axis, Event&) { hold(pad, axis, isAxisHeld(*pad, axis)); };
  EventDispatcher::getInstance().addListener(pads, this);
}

void ControllerManagementScene::hold(const Controller* pad, int key, bool held) {
  const Joystick* player = JoystickManager::getInstance()->getJoystickByController(pad);
  if (!player) return;
  Slot& slot = slots_[player->index];
  if (held) {
    slot.held.insert(key);
    slot.item->setPlayerSignHightLight(true);
  } else if (slot.held.erase(key) && slot.held.empty()) {
    slot.item->fadeOut();
  }
}
