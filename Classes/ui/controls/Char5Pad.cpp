/*
 * Lets the user pick one of five characters laid out as a cross. Touches, keys, controller buttons
 * and the left stick all move the same selection through resetBright. Letting go leads to
 * dispatchKeyEvent, which sends the character of the selected key and takes the pad off the stage,
 * so a pad serves for one pick. The pictures have to be loaded before the pad is of use, since the
 * size of the centre's picture decides where labels sit and how far a finger must slide.
 */
#include "ui/controls/Char5Pad.h"

#include <numbers>

#include "ui/Build.h"
#include "ui/focus/FocusManager.h"

namespace {

enum Index { CENTER = 0, UP = 1, DOWN = 2, LEFT = 3, RIGHT = 4 };
// Clockwise degrees in the order of Index. The pictures point upwards, and each is turned to its
// side.
constexpr float angles[] = {0, 0, 180, 270, 90};
constexpr float half = 0.5f;  // of a stick's way

int indexOfKey(int key) {
  switch (key) {
    case KEY_RETURN:
    case KEY_KP_ENTER:
    case KEY_DPAD_CENTER:
    case KEY_ENTER:
      return CENTER;
    case KEY_UP_ARROW:
    case KEY_KP_UP:
    case KEY_DPAD_UP:
      return UP;
    case KEY_DOWN_ARROW:
    case KEY_KP_DOWN:
    case KEY_DPAD_DOWN:
      return DOWN;
    case KEY_LEFT_ARROW:
    case KEY_KP_LEFT:
    case KEY_DPAD_LEFT:
      return LEFT;
    case KEY_RIGHT_ARROW:
    case KEY_KP_RIGHT:
    case KEY_DPAD_RIGHT:
      return RIGHT;
    default:
      return -1;
  }
}

int indexOfButton(int key) {
  switch (key) {
    case BUTTON_A:
    case BUTTON_DPAD_CENTER:
      return CENTER;
    case BUTTON_DPAD_UP:
      return UP;
    case BUTTON_DPAD_DOWN:
      return DOWN;
    case BUTTON_DPAD_LEFT:
      return LEFT;
    case BUTTON_DPAD_RIGHT:
      return RIGHT;
    default:
      return -1;
  }
}

}  // namespace

bool Char5Pad::init() {
  if (!Layout::init()) return false;
  setContentSize(Director::designSize);
  background_ = add(this, ImageView::create(), {});
  cross_ = add(this, Node::create(), {});
  for (size_t i = 0; i < keys_.size(); ++i) {
    keys_[i].picture = add(cross_, ImageView::create(), {});
    keys_[i].picture->setRotation(angles[i]);
    keys_[i].label = addText(keys_[i].picture, "", 40, {0, 0, anchor::center});
    // Turned back by the same angle, so that the character stands upright.
    keys_[i].label->setRotation(-angles[i]);
  }
  pointer_ = add(cross_, ImageView::create(), {0, 0, {}, {}, 3});

  setTouchEnabled(true);
  addTouchEventListener([this](Widget*, TouchPhase phase) {
    // When a touch begins there is no move yet whose position could be asked for.
    handleTouch(phase, phase == TouchPhase::began ? getTouchBeganPosition() : getTouchMovePosition());
  });
  listenToKeys();
  listenToControllers();
  FocusManager::getInstance()->leaveKeysTo(this);
  return true;
}

void Char5Pad::onEnter() {
  Layout::onEnter();
  stickX_ = stickY_ = 0;
  // Entering the stage centres the cross, so a position set before that is lost.
  setPosition(Rect({}, Director::designSize).center());
}

void Char5Pad::setPosition(Point position) {
  background_->setPosition(position);
  cross_->setPosition(position);
}

void Char5Pad::loadTextures(const std::string& background, const std::string& pointer, const std::string& activePointer,
                            const std::array<KeyPictures, keyCount>& keys, PictureSource source) {
  source_ = source;
  pointerPicture_ = pointer;
  activePointerPicture_ = activePointer;
  background_->loadTexture(background, source);
  for (size_t i = 0; i < keys_.size(); ++i) keys_[i].pictures = keys[i];
  // Loads the pictures, and must therefore come after they are assigned and before the size is
  // read.
  resetBright(CENTER);
  showPointer(false, 0);
  const Size size = keys_[CENTER].picture->getContentSize();
  // Towards the outer end of its arm.
  for (const Key& key : keys_)
    key.label->setPosition(Point{size.width * half, size.height * (&key == &keys_[CENTER] ? half : 0.78f)});
}

void Char5Pad::setKeys(const std::array<char, keyCount>& characters) {
  for (size_t i = 0; i < keys_.size(); ++i) {
    keys_[i].character = characters[i];
    keys_[i].label->setString(characters[i] ? std::string(1, characters[i]) : "");
  }
}

void Char5Pad::resetBright(int index) {
  // An index past the last key falls back to the centre. A negative one is kept and leaves all
  // keys unpicked.
  selected_ = index < keyCount ? index : CENTER;
  for (int i = 0; i < keyCount; ++i) {
    const Key& key = keys_[static_cast<size_t>(i)];
    const bool isSelected = i == selected_;
    key.picture->loadTexture(isSelected ? key.pictures.selected : key.pictures.normal, source_);
    // The pictures overlap, as each covers the whole cross, so the picked one goes on top of the
    // others but below the pointer.
    key.picture->setLocalZOrder(isSelected ? 2 : 1);
  }
}

void Char5Pad::dispatchKeyEvent() {
  const RefPtr<Char5Pad> alive(this);
  const char character = keys_[static_cast<size_t>(std::max(selected_, 0))].character;
  // A key without a character sends nothing, yet the pad closes all the same.
  if (event_ && character) emit(*event_, character);
  removeFromParent();
}

// --- Fingers

void Char5Pad::showPointer(bool active, float angle) {
  pointer_->loadTexture(active ? activePointerPicture_ : pointerPicture_, source_);
  pointer_->setRotation(angle);
}

void Char5Pad::handleTouch(TouchPhase phase, Point point) {
  // A dropped touch closes the pad without sending, whereas a cancelled one sends like one that
  // ended.
  if (phase == TouchPhase::dropped) return removeFromParent();
  if (phase == TouchPhase::ended || phase == TouchPhase::cancelled) {
    showPointer(false, 0);
    return dispatchKeyEvent();
  }
  constexpr float threshold = 0.3f;  // of half the diagonal
  constexpr float diagonal = 0.70710677f;
  const Size size = keys_[CENTER].picture->getContentSize();
  const Point way = point - cross_->convertToWorldSpace({});
  const float distance = way.length();
  int index = CENTER;
  // With a picture of 300 by 400 half the diagonal is 250, so the finger must be more than 75 away
  // from the middle to leave the centre key.
  if (distance > threshold * std::hypot(size.width, size.height) / 2) {
    const Point direction = way * (1 / distance);
    // Compares with the sine of 45 degrees, which splits the plane into four equal quarters: 60
    // right and 80 up gives 0.8 and picks up, 80 right and 60 up gives 0.6 and picks right.
    index = direction.y > diagonal ? UP : direction.y < -diagonal ? DOWN : direction.x > 0 ? RIGHT : LEFT;
    // atan2 counts anticlockwise from the right and setRotation clockwise, hence the minus:
    // straight up becomes -90.
    showPointer(true, -std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>);
  } else {
    showPointer(false, 0);
  }
  if (index != selected_) resetBright(index);
}

// --- Keys

void Char5Pad::pressed(int index) {
  if (index >= 0) resetBright(index);
}

void Char5Pad::released(int index) {
  // Only the key picked last sends. With up held and right pressed after it, letting go of up does
  // nothing, and letting go of right sends. The centre is picked from the start, so its release
  // counts even without a press here.
  if (index >= 0 && index == selected_) dispatchKeyEvent();
}

void Char5Pad::listenToKeys() {
  auto* keys = KeyListener::create();
  keys->onKeyPressed = [this](int key, Event& event) {
    event.stop();
    pressed(indexOfKey(key));
  };
  keys->onKeyReleased = [this](int key, Event& event) {
    // Stopped before the key is looked at, so keys that pick nothing do not reach others either.
    event.stop();
    released(indexOfKey(key));
  };
  EventDispatcher::getInstance().addListener(keys, this);
}

void Char5Pad::listenToControllers() {
  auto* pads = ControllerListener::create();
  pads->onKeyDown = [this](Controller*, int key, Event& event) {
    event.stop();
    pressed(indexOfButton(key));
  };
  pads->onKeyUp = [this](Controller*, int key, Event& event) {
    event.stop();
    released(indexOfButton(key));
  };
  pads->onKeyRepeat = [](Controller*, int, Event& event) { event.stop(); };
  pads->onAxis = [this](Controller* controller, int axis, Event& event) {
    event.stop();
    const float value = controller->getKeyStatus(axis).value / 32767;
    if (axis == JOYSTICK_LEFT_X) stickMoved(value, stickX_, stickY_, LEFT, RIGHT);
    if (axis == JOYSTICK_LEFT_Y) stickMoved(value, stickY_, stickX_, DOWN, UP);
  };
  EventDispatcher::getInstance().addListener(pads, this);
}

void Char5Pad::stickMoved(float value, float& last, float other, int low, int high) {
  // Only crossing the half counts: from 0.2 to 0.6 picks the high side, from 0.6 to 0.8 changes
  // nothing. A jump from 0.9 to -0.9 picks the low side without sending.
  const float before = std::exchange(last, value);
  if (value >= half && before < half) resetBright(high);
  if (value <= -half && before > -half) resetBright(low);
  const bool cameBack = std::abs(value) < half && std::abs(before) >= half;
  // Sends once both axes are back within half. If x returns while y is still at 0.6, the pick
  // waits for y.
  if (cameBack && std::abs(other) < half && selected_ > CENTER) dispatchKeyEvent();
}
