/*
 * Shows one player's place and tracks which keys and axes of the pad seated there are held. Each
 * item hears all pads and hold() keeps only the events of its own place. The sign is lit from the
 * first held key until the last one is let go.
 */
#include "input/gamepad/ControllerManagementItem.h"

#include "core/NumberedActions.h"
#include "input/gamepad/ControllerManagementAdvancedSettingsScene.h"
#include "input/gamepad/GamepadKeys.h"
#include "input/gamepad/JoystickManager.h"
#include "input/gamepad/PlayerSign.h"
#include "ui/Build.h"
#include "ui/focus/FocusManager.h"

bool ControllerManagementItem::init() {
  if (!Button::init()) return false;
  constexpr Size size{400, 225};
  dressButton(this, {"rechargeitem_bk.png", "image/gamelist_item_select.png", ""}, "", {.size = size});
  setContentSize(size);
  sign_ = add(this, make<PlayerSign>(position_), {size.width / 2, size.height / 2});
  addClickEventListener([this](Widget*) { openScreen<ControllerManagementAdvancedSettingsScene>(position_); });

  auto* pads = ControllerListener::create();
  pads->onKeyDown = [this](Controller* pad, int key, Event&) { hold(pad, key, true); };
  pads->onKeyUp = pads->onKeyCancelled = [this](Controller* pad, int key, Event&) { hold(pad, key, false); };
  // An axis has no down or up event, so its value decides on each change whether it counts as
  // held.
  pads->onAxis = [this](Controller* pad, int axis, Event&) { hold(pad, axis, isAxisHeld(*pad, axis)); };
  EventDispatcher::getInstance().addListener(pads, this);
  return true;
}

void ControllerManagementItem::refresh() {
  const Joystick& pad = JoystickManager::getInstance()->getJoystick(position_);
  // A key held while the place changes hands may be released under another place, and would
  // otherwise stay in the set.
  held_.clear();
  sign_->showPad(pad.valid() ? std::optional(pad.name) : std::nullopt);
  setFocusEnabled(pad.valid());
  setTouchEnabled(pad.valid());
  if (!pad.valid()) FocusManager::ClearFocus(this);
}

void ControllerManagementItem::hold(const Controller* pad, int key, bool held) {
  const Joystick* player = JoystickManager::getInstance()->getJoystickByController(pad);
  if (!player || player->index != position_) return;
  if (held) {
    held_.insert(key);
    // erase() returns 0 for a key that wasn't held, so an axis moving below its threshold doesn't
    // start the fade again.
    sign_->setPlayerSignHightLight(true);
  } else if (held_.erase(key) && held_.empty()) {
    sign_->fadeOut();
  }
}
