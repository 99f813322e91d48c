/*
 * Shows the live state of controllers, keyboard, mouse and touch on one page. The controller view
 * polls the first connected pad on every update, while keys, mouse and fingers arrive through
 * listeners registered with the event dispatcher for their panel. A made-up pad can be connected
 * by sending the same kind of events to the controller class, so the view has something to show
 * without hardware. Names, lamps and values share one index, which is the key code less the first
 * code.
 */
#include "Page.h"

namespace {

constexpr Color off{60, 68, 86, 255};
const char* const keyNames[] = {"左摇杆 X", "左摇杆 Y", "右摇杆 X", "右摇杆 Y", "A",  "B",    "C",    "X",
                                "Y",        "Z",        "上",       "下",       "左", "右",   "中",   "LB",
                                "RB",       "LT",       "RT",       "L3",       "R3", "开始", "选择", "暂停"};
// Names are looked up by key code less JOYSTICK_LEFT_X, so there must be one for each code. This
// checks the number only; the order has to be kept by hand.
static_assert(std::size(keyNames) == CONTROLLER_KEY_END - JOYSTICK_LEFT_X);

/// Every key of a controller with its value, lit while it is pressed, and the two sticks.
class PadView : public Layout {
 public:
  static PadView* create() { return make<PadView>(); }
  bool init() override {
    if (!Layout::init()) return false;
    name_ = addText(this, "", 28, {120, 464, anchor::left});
    // Lays the keys out in rows of eight. Key 9 is in column 1 of row 1, so x is 260 + 190 = 450
    // and y is 330 - 125 = 205.
    for (int i = 0; i < static_cast<int>(std::size(keyNames)); ++i) {
      const float x = 260 + 190.f * static_cast<float>(i % 8), y = 330 - 125.f * static_cast<float>(i / 8);
      lamps_.push_back(add(this, SolidBox::create(off, {175, 100}), {x, y}));
      addText(this, keyNames[i], 22, {x + 87, y + 66, anchor::center});
      values_.push_back(addText(this, "", 22, {x + 87, y + 28, anchor::center}));
    }
    for (int i = 0; i < 2; ++i) {
      // The disc is added before the knob so that the knob is drawn over it. Both share a centre,
      // at y 340 for the first stick and 150 for the second.
      addPicture(this, "sample_disc.png", {130, 340 - 190.f * static_cast<float>(i)})->setColor(off);
      sticks_[i] = addPicture(this, "sample_knob.png", {130, 340 - 190.f * static_cast<float>(i)});
    }
    scheduleUpdate();
    return true;
  }

  // Reads the whole state anew each time, so connecting or unplugging needs no event here. Without
  // a pad every key reads as the one default status, and the same code then resets lamps, values
  // and knobs.
  void update(float) override {
    const auto& all = Controller::getAll();
    const Controller* pad = all.empty() ? nullptr : all.front().get();
    name_->setString(pad ? pad->getDeviceName() + "　编号 " + std::to_string(pad->getDeviceId()) + "　共 " +
                               std::to_string(all.size()) + " 个"
                         : "没有手柄");
    static const Controller::KeyStatus none;
    const auto status = [pad](int key) { return pad ? pad->getKeyStatus(key) : none; };
    for (size_t i = 0; i < lamps_.size(); ++i) {
      const auto key = status(JOYSTICK_LEFT_X + static_cast<int>(i));
      lamps_[i]->setColor(key.pressed ? colors::green : off);
      // A value of exactly 0 shows as blank. Others lose their fraction, so 180.7 would read 180.
      values_[i]->setString(key.value == 0 ? "" : std::to_string(static_cast<int>(key.value)));
    }
    for (int i = 0; i < 2; ++i) {
      // The codes alternate X and Y, so adding 2 goes from the left stick's pair to the right
      // stick's.
      const Point stick{status(JOYSTICK_LEFT_X + 2 * i).value, status(JOYSTICK_LEFT_Y + 2 * i).value};
      // Maps a full throw of 32768 to 40 units around the disc's centre. The demo pad's 20000
      // moves the knob by about 24.4 on each axis.
      sticks_[i]->setPosition(Point{130, 340 - 190.f * static_cast<float>(i)} + stick * (40.f / 32768));
    }
  }

 private:
  Text* name_ = nullptr;
  std::vector<SolidBox*> lamps_;
  std::vector<Text*> values_;
  ImageView* sticks_[2]{};
};

/// A pad that nobody holds, for machines without one.
void connectDemoPad() {
  // This name and the number 99 identify the pad in each call below and in the unplug button's
  // disconnect, so they must agree. The pad is connected before its keys are sent, and no release
  // follows, so the two buttons stay pressed.
  const std::string name = "虚拟手柄";
  Controller::triggerConnectEvent(name, 99, name);
  Controller::triggerButtonEvent(name, 99, BUTTON_X, true, name);
  Controller::triggerButtonEvent(name, 99, BUTTON_LEFT_THUMBSTICK, true, name);
  Controller::triggerAxisEvent(name, 99, JOYSTICK_LEFT_X, 20000, name);
  Controller::triggerAxisEvent(name, 99, JOYSTICK_LEFT_Y, 20000, name);
  Controller::triggerAxisEvent(name, 99, AXIS_RIGHT_TRIGGER, 180, name);
}

void pads(Layout* panel) {
  add(panel, PadView::create(), {40, 90});
  addButton(panel, sampleButton, "接上虚拟手柄", {40, 55, anchor::left, {240, 66}}, connectDemoPad);
  addButton(panel, sampleButton, "拔掉", {300, 55, anchor::left, {140, 66}},
            [] { Controller::triggerDisconnectEvent("虚拟手柄", 99, "虚拟手柄"); });
  addButton(panel, sampleButton, "震动", {460, 55, anchor::left, {140, 66}}, [panel] {
    for (const auto& pad : Controller::getAll()) pad->shock(40000, 40000);
    // The controllers are fetched again when the timer fires, not kept from the click, since some
    // may have gone in those 0.4 seconds.
    panel->scheduleOnce("still", 0.4f, [](float) {
      for (const auto& pad : Controller::getAll()) pad->shock(0, 0);
    });
  });
  // The demo pad joins unasked only if no controller is there.
  if (Controller::getAll().empty()) connectDemoPad();
}

// Drops the fractions: 12.9 and 7.2 become "12, 7".
std::string show(Point point) {
  return std::to_string(static_cast<int>(point.x)) + ", " + std::to_string(static_cast<int>(point.y));
}

void keysAndMouse(Layout* panel) {
  Text* key = addText(panel, "键盘：按任意键", 28, {30, 270, anchor::left});
  Text* mouse = addText(panel, "鼠标：", 28, {30, 210, anchor::left});
  Text* wheel = addText(panel, "滚轮：", 28, {30, 150, anchor::left});

  // The handlers hold plain pointers to texts in the panel, and the listener is registered with
  // that same panel.
  auto* keys = KeyListener::create();
  keys->onKeyPressed = [key](int code, Event&) { key->setString("键盘：按下 " + std::to_string(code)); };
  keys->onKeyReleased = [key](int code, Event&) { key->setString("键盘：松开 " + std::to_string(code)); };
  EventDispatcher::getInstance().addListener(keys, panel);

  auto* mice = MouseListener::create();
  mice->onMouseMove = [mouse](MouseEvent& event) { mouse->setString("鼠标：" + show(event.point)); };
  mice->onMouseDown = [mouse](MouseEvent& event) { mouse->setString("鼠标：按下 " + std::to_string(event.button)); };
  mice->onMouseUp = [mouse](MouseEvent& event) { mouse->setString("鼠标：松开 " + std::to_string(event.button)); };
  mice->onMouseScroll = [wheel](MouseEvent& event) {
    wheel->setString(event.scrollY > 0 ? "滚轮：向页尾" : "滚轮：向页首");
  };
  EventDispatcher::getInstance().addListener(mice, panel);
}

/// A disc under each finger.
void fingers(Layout* panel) {
  addText(panel, "每根手指下一个圆点", 28, {30, 270, anchor::left});
  auto* touches = TouchesListener::create();
  const auto place = [panel](const std::vector<Touch>& touches, TouchesEvent&) {
    for (const Touch& touch : touches) {
      // The touch's id makes the name, which ties a finger to its disc across events without a
      // separate table.
      const std::string name = "finger" + std::to_string(touch.id);
      Node* disc = panel->getChildByName(name);
      // A disc is made at the first event that names a new finger, be it a touch or a move; later
      // events only move it.
      if (!disc) disc = add(panel, Sprite::create("sample_disc.png"), {});
      disc->setName(name);
      disc->setPosition(panel->convertToNodeSpace(touch.point));
    }
  };
  // Began and moved can share a handler because it both creates and places. Ended and cancelled
  // share the other, so that an interrupted touch leaves no disc behind.
  touches->onTouchesBegan = touches->onTouchesMoved = place;
  touches->onTouchesEnded = touches->onTouchesCancelled = [panel](const std::vector<Touch>& touches, TouchesEvent&) {
    for (const Touch& touch : touches) panel->removeChild(panel->getChildByName("finger" + std::to_string(touch.id)));
  };
  EventDispatcher::getInstance().addListener(touches, panel);
}

const Page page("input", "手柄、键盘、鼠标、触摸", [](Layout* page) {
  pads(panel(page, "手柄", {40, 400, 1840, 580}));
  keysAndMouse(panel(page, "键盘与鼠标", {40, 20, 900, 360}));
  fingers(panel(page, "触摸", {980, 20, 900, 360}));
});

}  // namespace
