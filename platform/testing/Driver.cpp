/*
 * Runs the engine without a person or a real clock: it feeds input into the event system, moves
 * the clock by hand and looks up nodes in the running scene. The constructor resets the state that
 * the process shares, such as clock, files and settings, and the destructor takes the engine down
 * again. In between, everything passes through frame(), which advances the clock and then steps
 * the director. Input calls change the stored fingers and keys and dispatch at once; the compound
 * ones, such as tap() and drag(), put frames between the parts.
 */
#include "testing/Driver.h"

#include <glog/logging.h>
#include <stdlib.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <thread>

#include "base/Clock.h"
#include "base/MainThread.h"
#include "event/Controller.h"
#include "event/EventDispatcher.h"
#include "graphics/PictureLoading.h"
#include "graphics/SpriteFrame.h"
#include "graphics/Texture.h"
#include "host/View.h"
#include "scene/Director.h"
#include "storage/Files.h"
#include "storage/KeyValueStore.h"
#include "widget/Button.h"
#include "widget/TextField.h"

namespace engine {

namespace {

constexpr double frameSeconds = 1.0 / 60;
const std::string padName = "Driver's pad";

/// The writable path. One for the whole process, because the settings keep their place.
class Folder {
 public:
  // The folder is made on the first call and kept; every call deletes the files left in it, so
  // each Driver starts with none.
  static const std::string& empty() {
    static const Folder folder;
    for (const std::string& name : files::list(folder.path_)) files::remove(folder.path_ + name);
    return folder.path_;
  }

 private:
  Folder() {
    // An array and not a pointer to a literal, because mkdtemp writes the final name over the X's.
    char path[] = "/tmp/norva-XXXXXX";
    CHECK(mkdtemp(path)) << "No folder for the files of this run";
    path_ = std::string(path) + "/";
  }
  ~Folder() { files::remove(path_); }
  std::string path_;
};

EventDispatcher& events() {
  return EventDispatcher::getInstance();
}

void sendMouse(MouseEvent::Kind kind, Point point, int button = 0) {
  MouseEvent event(kind, point);
  event.button = button;
  events().dispatch(event);
}

/// Later siblings lie on top, children above their parents.
Node* topmost(Node* node, const std::function<bool(Node*)>& condition) {
  // An invisible node hides its whole subtree. Null comes in when no scene is running.
  if (!node || !node->isVisible()) return nullptr;
  const auto& children = node->childrenInDrawingOrder();
  for (auto child = children.rbegin(); child != children.rend(); ++child)
    if (Node* found = topmost(*child, condition)) return found;
  return condition(node) ? node : nullptr;
}

}  // namespace

Driver::Driver(Renderer renderer) : renderer_(renderer) {
  Clock::stop();
  Clock::advance(1000);  // whoever sits down in front of it has done with the last one
  files::setWritablePath(Folder::empty());
  KeyValueStore::getInstance().clear();
  files::clearSearchPaths();
  files::addSearchPath(NORVA_RESOURCES);
  runPosted();  // opens the queue that the last engine closed
  if (renderer != Renderer::none) {
    // Has to be set before the view opens, because SDL reads it when its video part starts.
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    View::setInstance(
        View::open("", static_cast<int>(Director::designSize.width), static_cast<int>(Director::designSize.height)));
  }
  pictureLoading::decodeLate(renderer == Renderer::picturesOnly);
  // The view stays open but the director loses its device, so frames draw nothing until picture()
  // lends it back.
  if (renderer == Renderer::picturesOnly) Director::getInstance().setGraphicsDevice(nullptr);
}

Driver::~Driver() {
  Director::getInstance().shutDown();
  events().removeAllListeners();
  while (!Controller::getAll().empty()) {
    // The reference keeps the pad alive while its own name and fingerprint are being passed to the
    // call that disconnects it.
    const RefPtr<Controller> pad = Controller::getAll().back();
    Controller::triggerDisconnectEvent(pad->getDeviceName(), pad->getDeviceId(), pad->getFingerprint());
  }
  SpriteFrameCache::getInstance().clear();
  TextureCache::getInstance().clear();
  View::setInstance(nullptr);
  pictureLoading::decodeLate(false);
  Clock::resume();
}

// The clock counts whole milliseconds, so the rest is carried over: three frames of 1/60 s move it
// by 16, 17 and 17 ms, 50 in all. The small addition keeps a sum like 16.9999999 from being cut to
// 16. The clock moves before the step, so the frame's code sees the new time.
void Driver::frame(double seconds) {
  clockSeconds_ += seconds;
  const auto milliseconds = static_cast<int64_t>(std::floor(clockSeconds_ * 1000 + 1e-6));
  Clock::advance(milliseconds);
  clockSeconds_ -= static_cast<double>(milliseconds) / 1000;
  Director::getInstance().step(seconds);
}

void Driver::run(double seconds) {
  // The subtraction keeps a rounding error from adding a frame: 0.2 s is 12 frames, not 13. Zero
  // seconds still gives one.
  const int frames = std::max(1, static_cast<int>(std::ceil(seconds / frameSeconds - 1e-6)));
  for (int i = 0; i < frames && !Director::getInstance().isEnding(); ++i) frame(frameSeconds);
}

bool Driver::runUntil(const std::function<bool()>& condition, double seconds) {
  using Steady = std::chrono::steady_clock;
  double passed = 0;
  // The condition is tested before the first frame, so one that already holds costs no time.
  for (auto last = Steady::now(); !condition();) {
    if (passed > seconds || Director::getInstance().isEnding()) return false;
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    const auto now = Steady::now();
    const double real = std::chrono::duration<double>(now - std::exchange(last, now)).count();
    // A frame that took 100 ms counts as 33 ms at most, both for the program and for the limit. At
    // that pace a limit of 10 s lasts about 30 s of real time.
    const double length = std::min(real, 2 * frameSeconds);
    frame(length);
    passed += length;
  }
  return true;
}

// --- Input

void Driver::touchDown(Point point, int finger) {
  // The touch is stored as well as sent, since touchMove() and touchUp() build on its last
  // position.
  events().touchBegan({fingers_[finger] = Touch(finger, point)});
}

void Driver::touchMove(Point point, int finger) {
  Touch& touch = fingers_[finger];
  touch.previous = std::exchange(touch.point, point);
  events().touchMoved({touch});
}

void Driver::touchUp(int finger) {
  // The finger lifts where it was last; to release it elsewhere, move it first.
  events().touchEnded({fingers_[finger]});
}

void Driver::tap(Point point) {
  touchDown(point);
  run();
  touchUp();
  run();
}

void Driver::tap(Node* node) {
  CHECK(node) << "Nothing to tap";
  // The touch goes to a position and not to the node, so whatever lies over the centre may take
  // it.
  tap(node->getWorldBoundingBox().center());
}

void Driver::drag(Point from, Point to, double seconds) {
  // The default 0.2 s makes 12 moves, one after each frame, and the last lands on the target. One
  // more frame shows that move before the finger lifts. With 0 seconds there is a single jump.
  const int steps = std::max(1, static_cast<int>(std::lround(seconds / frameSeconds)));
  touchDown(from);
  for (int i = 1; i <= steps; ++i) {
    run();
    touchMove(from + (to - from) * (static_cast<float>(i) / static_cast<float>(steps)));
  }
  run();
  touchUp();
  run();
}

void Driver::mouseMove(Point point) {
  sendMouse(MouseEvent::Kind::move, point);
  // Finger 0 follows the mouse only while the left button is down, and only when the position
  // changes.
  if (mouseIsFinger_ && fingers_[0].point != point) touchMove(point);
}

void Driver::mouseDown(Point point, int button) {
  sendMouse(MouseEvent::Kind::down, point, button);
  // A second press without a release sends another mouse event but no second touch.
  if (button == 0 && !std::exchange(mouseIsFinger_, true)) touchDown(point);
}

void Driver::mouseUp(Point point, int button) {
  sendMouse(MouseEvent::Kind::up, point, button);
  if (button != 0 || !std::exchange(mouseIsFinger_, false)) return;
  // touchUp() has no point of its own, so the finger first moves to where the button was released.
  if (fingers_[0].point != point) touchMove(point);
  touchUp();
}

void Driver::click(Point point, int button) {
  mouseMove(point);
  mouseDown(point, button);
  run();
  mouseUp(point, button);
  run();
}

void Driver::wheel(Point point, float turns) {
  MouseEvent event(MouseEvent::Kind::scroll, point);
  event.scrollY = turns;
  events().dispatch(event);
  run();
}

void Driver::key(int key) {
  keyDown(key);
  run();
  keyUp(key);
  run();
}

void Driver::keyDown(int key) {
  if (TextField* field = TextField::getAttached()) {
    // Remembers that the press went to the field and not to the dispatcher, so that keyUp() can
    // hold back the release too, even if the field has lost the keyboard by then.
    typed_.insert(key);
    return field->pressKey(key);
  }
  typed_.erase(key);  // its release got lost
  KeyEvent event(key, true);
  events().dispatch(event);
}

void Driver::keyUp(int key) {
  // A key pressed before a field got the keyboard isn't in the set, so its release is still
  // dispatched.
  if (typed_.erase(key)) return;
  KeyEvent event(key, false);
  events().dispatch(event);
}

void Driver::type(const std::string& text) {
  CHECK(TextField::getAttached()) << "No text field has the keyboard";
  TextField::getAttached()->insertText(text);
  run();
}

void Driver::pad(int key) {
  padDown(key);
  run();
  padUp(key);
  run();
}

void Driver::padDown(int key) {
  // Every pad event carries the same name and the id 0, so they all concern one pad.
  Controller::triggerButtonEvent(padName, 0, key, true, padName);
}

void Driver::padUp(int key) {
  Controller::triggerButtonEvent(padName, 0, key, false, padName, 0);
}

void Driver::padAxis(int key, float value) {
  Controller::triggerAxisEvent(padName, 0, key, value, padName);
}

// --- What is on the screen

Node* Driver::findIf(const std::function<bool(Node*)>& condition) const {
  return topmost(Director::getInstance().getRunningScene(), condition);
}

Node* Driver::findByName(const std::string& name) const {
  return findIf([&](Node* node) { return node->getName() == name; });
}

// Children are searched before parents, so a button's inner label is found before the button. For
// a button "OK" with a label "OK", the label matches first and its direct parent, the button, is
// returned.
Widget* Driver::findByText(const std::string& text) const {
  Node* found = findIf([&](Node* node) {
    if (const auto* label = dynamic_cast<Text*>(node)) return label->getString() == text;
    if (const auto* button = dynamic_cast<Button*>(node)) return button->getTitleText() == text;
    if (const auto* field = dynamic_cast<TextField*>(node)) return field->getString() == text;
    return false;
  });
  // A button or field may show its text with a label of its own.
  Node* owner = found ? found->getParent() : nullptr;
  if (dynamic_cast<Button*>(owner) || dynamic_cast<TextField*>(owner)) found = owner;
  return dynamic_cast<Widget*>(found);
}

bool Driver::picture(const std::string& path) {
  Director& director = Director::getInstance();
  const bool lend = renderer_ == Renderer::picturesOnly && View::getInstance();
  if (lend) director.setGraphicsDevice(&View::getInstance()->device());
  const RefPtr<Image> image = director.screenshot();
  // Taken back at once, or the following frames would be drawn as well.
  if (lend) director.setGraphicsDevice(nullptr);
  return image && image->savePng(path, false);
}

}  // namespace engine
