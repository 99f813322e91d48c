/*
 * Shows pictures one after another in a single image view, which fills the screen, takes the
 * clicks and holds the focus. Clicks and the two arrow keys lead to turnTo(), which keeps the
 * position in shown_ and closes the guide behind the last picture.
 */
#include "ui/dialog/PictureGuide.h"

#include "core/events/Ui.h"
#include "core/text/NorvaLanguage.h"
#include "ui/Build.h"
#include "ui/Keys.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/HeldDevice.h"

bool PictureGuide::init() {
  if (!Dialog::init()) return false;
  setDismissOnControllerKey(BUTTON_B);
  // Tied to the dismissal and not to the last picture. The comma makes true the listener's result
  // after setDue_ has been called.
  setOnDismissListener([this](Dialog*) { return setDue_(false), true; });

  picture_ = addPicture(nullptr, "", {0, 0, anchor::bottomLeft, Director::designSize});
  picture_->setTouchEnabled(true);
  picture_->setFocusEnabled(true);
  picture_->addClickEventListener([this](Widget*) { turnTo(shown_ + 1); });
  Text* wayOn = addText(picture_, "", 32, {1860, 55, anchor::right}, colors::yellow);
  const auto nameKey = [wayOn] {
    wayOn->setString(tr(heldDevice() == HeldDevice::finger     ? "guide_tap_to_go_on"
                        : heldDevice() == HeldDevice::keyboard ? "guide_enter_to_go_on"
                                                               : "guide_a_to_go_on"));
  };
  // Called once here, because the event tells only of later changes of the device.
  nameKey();
  on(this, events::HELD_DEVICE_CHANGED, nameKey);
  setContentNode(picture_);
  turnTo(0);
  onFocusedKey(picture_, keys::right, [this] { turnTo(shown_ + 1); });
  // The index is unsigned: going below 0 would wrap to a huge number, which turnTo() takes for the
  // end and closes the guide.
  onFocusedKey(picture_, keys::left, [this] { turnTo(shown_ > 0 ? shown_ - 1 : 0); });
  FocusManager::ChangeFocus(picture_);
  return true;
}

void PictureGuide::turnTo(size_t index) {
  shown_ = index;
  // With three pictures the indexes 0 to 2 show one, and 3 closes the guide.
  if (index >= pictures_.size()) return dismiss();
  picture_->loadTexture(pictures_[index]);
  // Ahead, or the next press would wait while it is decoded.
  if (index + 1 < pictures_.size()) findPicture(pictures_[index + 1]);
}
