/*
 * Sends custom events, touches and controller input, and compares who hears them and in what
 * order. Most listeners write into the fixture's `heard`, which dispatch() empties before it
 * sends; the touch test keeps a log of its own. The dispatcher is shared by the whole process, so
 * the fixture takes all listeners off it at the end.
 */
#include <gmock/gmock.h>

#include "event/Controller.h"
#include "event/EventDispatcher.h"
#include "scene/Director.h"
#include "scene/VirtualScene.h"
#include "testing/Driver.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Leaves `heard` alone, unlike dispatch(), so a listener can call it to send an event within an
// event.
void send() {
  CustomEvent event("event");
  EventDispatcher::getInstance().dispatch(event);
}

class EventTest : public testing::Test {
 protected:
  EventTest() {
    Director::getInstance().runWithScene(make<NorvaVirtualScene>());
    // A frame passes before the running screen is asked for, since screens change with a frame.
    driver.run();
    screen = Director::getInstance().getRunningVirtualScene();
  }
  // The listeners hold `this` and would outlive the fixture in the dispatcher, so they have to go
  // before its members do.
  ~EventTest() override { dispatcher.removeAllListeners(); }

  Node* add(Node* parent, int zOrder = 0) {
    Node* node = Node::create();
    parent->addChild(node, zOrder);
    return node;
  }
  /// A listener that writes down its name.
  template <class Place>
  CustomListener* log(const std::string& name, Place place) {
    // `place` is a node or a fixed priority and is passed on as it is. The listener is returned
    // for tests that later move or remove it.
    auto* listener = CustomListener::create("event", [this, name](CustomEvent&) { heard.push_back(name); });
    dispatcher.addListener(listener, place);
    return listener;
  }
  std::vector<std::string> dispatch() {
    heard.clear();
    send();
    return heard;
  }

  Driver driver;
  EventDispatcher& dispatcher = EventDispatcher::getInstance();
  Node* screen = nullptr;
  std::vector<std::string> heard;
};

TEST_F(EventTest, ListenersHearInDrawingOrderBetweenFixedPriorities) {
  Node* below = add(screen);
  Node* above = add(screen);
  Node* inner = add(below, -5);
  log("after 2", 2);
  log("below", below);
  log("inner", inner);
  log("before -1", -1);
  log("above", above);
  log("after 1", 1);
  log("before -2", -2);
  log("below again", below);
  // Negative priorities come first, then listeners on nodes from the topmost down, then positive
  // priorities. "inner" hears before its parent in spite of its order of -5, and two listeners on
  // one node keep the order in which they were added.
  EXPECT_THAT(dispatch(),
              ElementsAre("before -2", "before -1", "above", "inner", "below", "below again", "after 1", "after 2"));

  // Raising a node takes its child along: "inner" and "below" now come before "above" without
  // being added again.
  below->setLocalZOrder(1);
  Node* top = add(screen, 2);
  log("top", top);
  EXPECT_THAT(dispatch(), ElementsAre("before -2", "before -1", "top", "inner", "below", "below again", "above",
                                      "after 1", "after 2"));
}

TEST_F(EventTest, ABoundListenerRestsOffStageAndEndsWithItsNode) {
  RefPtr<Node> node = add(screen);
  // The listener's function holds a copy. When the count is back to 1, the function and what it
  // captured have been freed.
  const auto held = std::make_shared<int>();
  dispatcher.addListener(CustomListener::create("event", [this, held](CustomEvent&) { heard.push_back("node"); }),
                         node.get());
  node->setVisible(false);
  // An invisible node still hears; only leaving the stage silences it.
  EXPECT_THAT(dispatch(), ElementsAre("node"));
  node->removeFromParent();
  EXPECT_THAT(dispatch(), IsEmpty());
  screen->addChild(node.get());
  EXPECT_THAT(dispatch(), ElementsAre("node"));
  node->removeFromParent();
  node.reset();
  // The listener has to be gone after a frame, not at the moment its node is let go.
  driver.run();
  EXPECT_EQ(held.use_count(), 1);
}

TEST_F(EventTest, ListenersMayChangeDuringADispatch) {
  Node* node = add(screen);
  CustomListener* removed = log("removed", 3);
  CustomListener* moved = log("moved", 4);
  auto* first = CustomListener::create("event", [&](CustomEvent&) {
    heard.push_back("first");
    dispatcher.removeListener(removed);
    dispatcher.addListener(moved, 5);  // waits for the next event, like one that is new
    log("added", 6);
    node->removeFromParent();  // the node of this very listener
    // The size is 1 only the first time, so the listener could not send without end even if it
    // heard its own event.
    if (heard.size() == 1) send();
    heard.push_back("still valid");
  });
  dispatcher.addListener(first, node);
  log("last", 7);
  // The inner event already finds the changed list and reaches "moved", "added" and "last". The
  // outer one then goes on with the listeners it began with, of which "removed" is gone and
  // "moved" has to wait, so only "last" follows.
  EXPECT_THAT(dispatch(), ElementsAre("first", "moved", "added", "last", "still valid", "last"));
  EXPECT_THAT(dispatch(), ElementsAre("moved", "added", "last"));
}

TEST_F(EventTest, AStoppedEventGoesNoFurther) {
  log("first", -1);
  auto* stopper = CustomListener::create("event", [](CustomEvent& event) { event.stop(); });
  dispatcher.addListener(stopper, 1);
  log("last", 2);
  // The stopper at 1 stands between the two, so only the listener at -1 has heard by then.
  EXPECT_THAT(dispatch(), ElementsAre("first"));
  stopper->setEnabled(false);
  EXPECT_THAT(dispatch(), ElementsAre("first", "last"));
  dispatcher.removeCustomListeners("event");
  EXPECT_THAT(dispatch(), IsEmpty());
}

TEST_F(EventTest, FingersStayWithThoseWhoClaimThem) {
  std::vector<std::string> log;
  const auto single = [&](const std::string& name, float from, bool swallow, int priority) {
    auto* listener = TouchListener::create();
    listener->swallowTouches = swallow;
    // Returning true claims the finger. Its moves and its end go only to those who claimed it.
    listener->onTouchBegan = [=](const Touch& touch, Event&) { return touch.point.x >= from; };
    listener->onTouchMoved = [=, &log](const Touch& touch, Event&) {
      log.push_back(name + " " + std::to_string(touch.id) + " by " +
                    std::to_string(int(touch.point.x - touch.previous.x)) + " of " +
                    std::to_string(int(touch.point.x - touch.start.x)));
    };
    listener->onTouchEnded = [=, &log](const Touch&, Event&) { log.push_back(name + " ended"); };
    listener->onTouchCancelled = [=, &log](const Touch&, Event&) { log.push_back(name + " cancelled"); };
    dispatcher.addListener(listener, priority);
    return listener;
  };
  // By where they start, finger 0 at x = 0 is claimed by "late" alone, finger 1 at 100 by "open"
  // and "late", and finger 2 at 200 by "open" and "greedy", which swallows it before "late" is
  // asked.
  single("open", 100, false, 1);
  TouchListener* greedy = single("greedy", 200, true, 2);
  single("late", 0, false, 3);
  auto* all = TouchesListener::create();
  all->onTouchesMoved = [&](const std::vector<Touch>& touches, TouchesEvent& event) {
    EXPECT_EQ(event.changedIndex, nullptr);
    std::string ids = "all";
    for (const Touch& touch : touches) ids += " " + std::to_string(touch.id);
    log.push_back(ids);
  };
  dispatcher.addListener(all, -9);

  dispatcher.touchBegan({Touch(0, {0, 0}), Touch(1, {100, 0}), Touch(2, {200, 0})});
  dispatcher.touchMoved({Touch(0, {10, 0}), Touch(1, {110, 0}), Touch(2, {210, 0}), Touch(7, {0, 0})});
  // Fingers are handled one by one, each in order of priority. The listener for all fingers comes
  // after them in spite of its -9 and does not get the swallowed finger 2. Finger 7 never began
  // and is ignored.
  EXPECT_THAT(log, ElementsAre("late 0 by 10 of 10", "open 1 by 10 of 10", "late 1 by 10 of 10", "open 2 by 10 of 10",
                               "greedy 2 by 10 of 10", "all 0 1"));
  log.clear();
  dispatcher.touchMoved({Touch(2, {205, 0})});
  dispatcher.removeListener(greedy);
  dispatcher.touchEnded({Touch(2, {205, 0})});
  dispatcher.touchEnded({Touch(2, {205, 0})});
  dispatcher.touchBegan({Touch(0, {0, 0})});  // landed twice: the first one ends
  // Finger 2 went from 210 to 205, which is -5, and is 5 from its start at 200. "greedy" hears no
  // end once removed, and the second end of the same finger reaches nobody. When finger 0 begins
  // again, its first touch is cancelled, not ended.
  EXPECT_THAT(log, ElementsAre("open 2 by -5 of 5", "greedy 2 by -5 of 5", "open ended", "late cancelled"));
}

TEST_F(EventTest, ControllersReportWhatTheirDevicesSend) {
  auto* listener = ControllerListener::create();
  // Makes a handler that notes the key with its old and new value, such as "down 1004 0>1".
  const auto write = [this](const std::string& what) {
    return [this, what](Controller* controller, int key, Event&) {
      const auto& now = controller->getKeyStatus(key);
      heard.push_back(what + " " + std::to_string(key) + " " +
                      std::to_string(int(controller->getPreviousKeyStatus(key).value)) + ">" +
                      std::to_string(int(now.value)));
    };
  };
  listener->onConnected = [this](Controller* controller, Event&) {
    heard.push_back("connected " + controller->getDeviceName() + " " + controller->getFingerprint());
  };
  listener->onDisconnected = [this](Controller* controller, Event&) {
    heard.push_back("disconnected " + controller->getFingerprint());
  };
  listener->onKeyDown = write("down");
  listener->onKeyUp = write("up");
  listener->onAxis = write("axis");
  dispatcher.addListener(listener, 1);

  Controller::triggerDisconnectEvent("pad", 7, "unknown");
  Controller::triggerButtonEvent("pad", 7, BUTTON_A, true, "f1");
  Controller::triggerConnectEvent("pad", 7, "f2");
  Controller::triggerButtonEvent("pad", 7, BUTTON_A, false, "f2", 0);
  // Disconnecting an unknown device is silent. Its first button connects it before the press is
  // reported, so the later connect event adds nothing.
  EXPECT_THAT(heard, ElementsAre("connected pad f1", "down 1004 0>1", "up 1004 1>0"));

  heard.clear();
  for (float value : {100, 101, 255, 100}) Controller::triggerAxisEvent("pad", 7, AXIS_LEFT_TRIGGER, value, "f2");
  // Each new value is reported as an axis. The trigger also counts as a key that is down above
  // 100: 101 presses it and the return to 100 releases it.
  EXPECT_THAT(heard, ElementsAre("axis 1017 0>100", "axis 1017 100>101", "down 1017 100>101", "axis 1017 101>255",
                                 "axis 1017 255>100", "up 1017 255>100"));

  // The hook sees the old status, gives another code and raises events of its own first.
  heard.clear();
  Controller::setKeyHook([](Controller& controller, int key, float value, bool isAxis) {
    // Fires only when the axis leaves 0, which works because the hook runs before the new value is
    // stored. The button raised here comes back to the hook with isAxis false, so it does not
    // raise another.
    if (isAxis && controller.getKeyStatus(key).value == 0 && value > 0)
      Controller::triggerButtonEvent(controller.getDeviceName(), controller.getDeviceId(), BUTTON_DPAD_RIGHT, true, "");
    return key == BUTTON_X ? 0 : key;
  });
  Controller::triggerAxisEvent("pad", 7, JOYSTICK_LEFT_X, 30000, "f3");
  Controller::triggerButtonEvent("pad", 7, BUTTON_X, true, "f3");
  Controller::setKeyHook(nullptr);
  // The button raised by the hook, 1013, is reported before the axis that caused it. BUTTON_X
  // arrives as key 0, and the handler then reads the status of key 0, which has no value.
  EXPECT_THAT(heard, ElementsAre("down 1013 0>1", "axis 1000 0>30000", "down 0 0>0"));

  heard.clear();
  Controller::triggerDisconnectEvent("pad", 7, "f4");
  // The fingerprint is the one given with the disconnect, not the one from connecting.
  EXPECT_THAT(heard, ElementsAre("disconnected f4"));
}

}  // namespace
}  // namespace engine
