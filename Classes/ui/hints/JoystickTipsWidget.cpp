/*
 * Keeps three rows of hints, for gamepad, keyboard and touch, and shows the one that fits the
 * device in hand. Adding a button puts a cell into the rows where it makes sense, tagged with its
 * key, and lays the bar out again. A touch looks for its cell in onTouchBegan, which stores the
 * key; the click that follows sends a press and a release of that key as if a gamepad had done it.
 */
#include "ui/hints/JoystickTipsWidget.h"

#include "core/Global.h"
#include "core/Utils.h"
#include "core/events/Ui.h"
#include "ui/Build.h"
#include "ui/focus/HeldDevice.h"

namespace {

constexpr float rowHeight = 75, hintMargin = 50;

/// Empty for a key that has none.
std::string standardPicture(int key) {
  switch (key) {
    case BUTTON_A:
      return "jotstick_a_ok.png";
    case BUTTON_B:
      return "jotstick_b_back.png";
    case BUTTON_X:
      return "jotstick_x_cancel.png";
    case BUTTON_Y:
      return "jotstick_y_refresh.png";
    case BUTTON_LEFT_SHOULDER:
      return "jotstick_lb_cancel.png";
    case BUTTON_RIGHT_SHOULDER:
      return "jotstick_rb_message.png";
    case AXIS_LEFT_TRIGGER:
      return "jotstick_lt_prepage.png";
    case AXIS_RIGHT_TRIGGER:
      return "jotstick_rt_nextpage.png";
    default:
      return "";
  }
}

void press(int key) {
  // Both halves are sent, so the button doesn't stay down.
  for (const bool pressed : {true, false})
    Controller::triggerButtonEvent(Global::NORVAJOYSTICK_NAME, 0, key, pressed, Global::NORVAJOYSTICK_NAME);
}

}  // namespace

bool JoystickTipsWidget::init() {
  if (!Layout::init()) return false;
  setName(nodeName);
  // The rows start with no width, since addHint takes a row's width as the place of the next cell.
  for (Layout** row : {&padRow_, &keyRow_, &touchRow_}) *row = addLayout(this, {0, 0, anchor::center, {0, rowHeight}});
  setTouchEnabled(true);
  addClickEventListener([this](Widget*) { press(touchedKey_); });
  on(this, events::HELD_DEVICE_CHANGED, [this] {
    showRow();
    // The first touch changes the rows before it arrives here. It is meant for the one that the user saw.
    scheduleOnce("seen", 0, [this](float) { seenRow_ = shownRow_; });
  });
  showRow();
  seenRow_ = shownRow_;
  layOut();
  return true;
}

void JoystickTipsWidget::onEnter() {
  Layout::onEnter();
  showRow();
  // Set at once here, unlike after a change of device: on entering there is no earlier row that a
  // touch could mean.
  seenRow_ = shownRow_;
}

void JoystickTipsWidget::AddJoystickButton(int key, const std::string& picture) {
  const std::string standard = standardPicture(key);
  if (standard.empty() || (key == BUTTON_RIGHT_SHOULDER && NotSuportChat())) return;
  keys_.insert(key);
  const std::string shown = picture.empty() ? standard : picture;
  addHint(padRow_, key, shown);
  // What no key does is there for the mouse.
  const bool hasKey = picture.empty() && (key == BUTTON_A || key == BUTTON_B);
  // A without a picture of its own gives "k_jotstick_a_ok.png" here, while X gives
  // "t_jotstick_x_cancel.png".
  addHint(keyRow_, key, (hasKey ? "k_" : "t_") + shown);
  // Whoever touches the screen needs no button that confirms.
  if (key != BUTTON_A || !picture.empty()) addHint(touchRow_, key, "t_" + shown);
  layOut();
}

// Takes any key, as the picture is given and no standard one is looked up. The touch row gets
// nothing.
void JoystickTipsWidget::addPadButton(int key, const std::string& picture) {
  keys_.insert(key);
  addHint(padRow_, key, picture);
  addHint(keyRow_, key, "t_" + picture);
  layOut();
}

void JoystickTipsWidget::addHint(Layout* row, int key, const std::string& picture) {
  ImageView* view = ImageView::create(picture);
  const Size size{view->getContentSize().width + hintMargin, rowHeight};
  // Cells are appended to the right: after a picture 100 wide the row is 150 wide, and the next
  // cell starts at 150.
  const float x = row->getContentSize().width;
  Layout* cell = addLayout(row, {x, 0, anchor::bottomLeft, size});
  cell->setTag(key);
  add(cell, view, {size.width / 2, size.height / 2, anchor::center});
  row->setContentSize(x + size.width, rowHeight);
}

// The widest row sets the bar's width and the others are centred in it: with rows of 300 and 150,
// the narrow one spans 75 to 225. Hidden rows count too, so the bar keeps its size when the device
// changes.
void JoystickTipsWidget::layOut() {
  float width = 0;
  for (const Layout* row : {padRow_, keyRow_, touchRow_}) width = std::max(width, row->getContentSize().width);
  setContentSize(width, rowHeight);
  for (Layout* row : {padRow_, keyRow_, touchRow_}) row->setPosition(width / 2, rowHeight / 2);
}

void JoystickTipsWidget::showRow() {
  const HeldDevice device = heldDevice();
  shownRow_ = device == HeldDevice::finger ? touchRow_ : device == HeldDevice::keyboard ? keyRow_ : padRow_;
  for (Layout* row : {padRow_, keyRow_, touchRow_}) row->setVisible(row == shownRow_);
}

bool JoystickTipsWidget::onTouchBegan(const Touch& touch, Event&) {
  // Searches the row that the user saw, even if another is visible by now. Between the hints the
  // bar takes no touch.
  for (const RefPtr<Node>& hint : seenRow_->getChildren()) {
    if (!hint->getWorldBoundingBox().contains(touch.point)) continue;
    touchedKey_ = hint->getTag();
    return true;
  }
  return false;
}

JoystickTipsWidget* addHintBar(Node* screen, std::initializer_list<int> keys) {
  auto* bar = JoystickTipsWidget::create();
  for (const int key : keys) bar->AddJoystickButton(key);
  return add(screen, bar, {960, 90, anchor::top});
}
