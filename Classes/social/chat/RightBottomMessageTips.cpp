/*
 * Shows a short notice with the sender's head, name and a preview of the message cut to two lines.
 * It starts its sound and its timer when it enters the stage, and fades out and removes itself
 * unless a click has led to the chat before. Clicks also set the flags that addHint reads to
 * decide whether a hint is still needed.
 */
#include "social/chat/RightBottomMessageTips.h"

#include "core/entries/Social.h"
#include "core/text/Texts.h"
#include "core/user/UserProfile.h"
#include "social/Players.h"
#include "ui/Build.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/HeldDevice.h"

/// As much of the text as two lines hold.
static std::string shortened(std::string text) {
  std::ranges::replace(text, '\n', ' ');
  const auto fits = [](const std::string& candidate) {
    return layoutText(candidate, {.fontSize = 26, .maxLineWidth = 400}).lines.size() <= 2;
  };
  if (fits(text)) return text;
  // Halves the range between a length taken to fit and one that doesn't. With 100 bytes it tries
  // 50, then 75 or 25, until the two are neighbours and low is the longest fit.
  size_t low = 0, high = text.size();  // no text has more units than bytes
  while (high - low > 1) {
    const size_t middle = (low + high) / 2;
    (fits(firstUnits(text, middle) + "... ") ? low : high) = middle;
  }
  return firstUnits(text, low) + "... ";
}

bool RightBottomMessageTips::init() {
  if (!Layout::init()) return false;
  setContentSize(Size{530, 175});
  addNineSlice(this, "new_message_tip_bg.png", {0, 0, anchor::bottomLeft, getContentSize()});
  addNineSlice(this, "danmu_item_bk_normal.png", {86, 13, anchor::bottomLeft, {434, 145}}, Rect{40, 20, 10, 10});
  showHead(add(this, Avatar::create(75, 85), {50, 120, anchor::center}), sender_);
  add(this, NameRow::create(26, 390), {115, 130, anchor::left})
      ->show(shownName(sender_.get_nickname()), membershipOf(sender_));
  addText(this, shortened(preview_), 26, {115, 25, anchor::bottomLeft, {400, 80}}, Color::white,
          HorizontalAlignment::left, VerticalAlignment::top);
  addHint();
  setCascadeOpacityEnabled(true);
  // The fade at the end acts on this node alone; nested parts follow it only if each node between
  // passes its opacity on.
  FindAllNodeWithNode(
      this, [](Node* part) { part->setCascadeOpacityEnabled(true); }, true);

  setTouchEnabled(true);
  addClickEventListener([this](Widget*) {
    inGame_ ? UserProfile::setNewMessageInGameLook(true) : UserProfile::setNewMessageTouchLook(true);
    screens::showChatWith(sender_);
  });
  return true;
}

/// Until the user has opened the chat that way once.
void RightBottomMessageTips::addHint() {
  const Place above{265, 190, anchor::bottom};
  if (inGame_) {
    if (!UserProfile::getNewMessageInGameLook()) addPicture(this, "new_message_game_look.png", {265, -10, anchor::top});
  } else if (FocusManager::getFocusMode() == FocusManager::FOCUS_MODE_KEY) {
    // Among the key devices only a gamepad gets a hint.
    if (heldDevice() == HeldDevice::gamepad && !UserProfile::getNewMessageRBLook())
      addPicture(this, "new_message_rb_look.png", above);
  } else if (!UserProfile::getNewMessageTouchLook()) {
    addPicture(this, "new_message_touch_look.png", above);
  }
}

void RightBottomMessageTips::onEnter() {
  Layout::onEnter();
  sound_ = sound::play("notify_new_message.mp3");
  // Four seconds in full, half a second of fading and 0.3 more while invisible: it is gone after
  // about 4.8 seconds.
  scheduleOnce("AutoExit", 4, [this](float) {
    // A tap that comes too late still means it, not what lies below.
    runAction(action::sequence({action::fadeOut(0.5f), action::delay(0.3f), action::removeSelf()}));
  });
}

void RightBottomMessageTips::onExit() {
  sound::stop(sound_);
  Layout::onExit();
}
