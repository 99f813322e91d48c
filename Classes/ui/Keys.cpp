/*
 * Brings key releases from keyboard and gamepad, and touches beside a node, to one function.
 * onKey() hangs its listeners on a node through the dispatcher, while onFocusedKey() and
 * clickOnKey() register theirs as the FocusManager's filters for a widget. Stopping the event is
 * what marks a key as used.
 */
#include "ui/Keys.h"

#include "core/OnScreenKeys.h"
#include "ui/dialog/Dialog.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/SceneInfo.h"

namespace {

using Released = std::function<void(int key, Event&)>;

KeyListener* keyListener(const Released& released) {
  auto* listener = KeyListener::create();
  listener->onKeyReleased = released;
  return listener;
}

ControllerListener* padListener(const Released& released) {
  auto* listener = ControllerListener::create();
  listener->onKeyUp = [released](Controller*, int key, Event& event) { released(key, event); };
  return listener;
}

TouchListener* outsideListener(Node* node, const OnKey& function) {
  const auto isOutside = [node](Point point) {
    const auto* dialog = dynamic_cast<Dialog*>(node);
    return dialog ? dialog->isOutside(point) : !node->getWorldBoundingBox().contains(point);
  };
  auto* listener = TouchListener::create();
  listener->swallowTouches = true;
  // Claims the touch only if it begins outside, and swallows it then. It has to end outside as
  // well, so a finger that slides back in calls nothing.
  listener->onTouchBegan = [=](const Touch& touch, Event&) {
    return node->isVisibleInTree() && isOutside(touch.point);
  };
  listener->onTouchEnded = [=](const Touch& touch, Event&) {
    const RefPtr<Node> kept(node);
    if (isOutside(touch.point)) function(KeySet::TOUCH_OUTSIDE);
  };
  return listener;
}

}  // namespace

void onKey(Node* node, const KeySet& keys, OnKey function) {
  // A dialog ends all input itself; its children hear it first.
  Node* ear = node;
  if (dynamic_cast<Dialog*>(node)) node->addChild(ear = Node::create());

  const auto wants = [node, keys](int key, const Event& event) {
    return keys.contains(key) && node->isVisibleInTree() && !isFromScreenKeyboard(event);
  };
  const Released released = [=](int key, Event& event) {
    // The function may remove the node, as a popup does on Back. This reference keeps it alive
    // until the call is over.
    const RefPtr<Node> kept(node);
    if (wants(key, event) && function(key)) event.stop();
  };
  EventDispatcher& dispatcher = EventDispatcher::getInstance();
  dispatcher.addListener(keyListener(released), ear);
  dispatcher.addListener(padListener(released), ear);
  if (keys.contains(KeySet::TOUCH_OUTSIDE)) dispatcher.addListener(outsideListener(node, function), ear);
}

static void filterKeys(Widget* widget, const Released& released) {
  FocusManager::getInstance()->RegisteEventFilter(widget, keyListener(released));
  FocusManager::getInstance()->RegisteEventFilter(widget, padListener(released));
}

void onFocusedKey(Widget* widget, const KeySet& keys, OnKey function) {
  filterKeys(widget, [=](int key, Event& event) {
    const RefPtr<Node> kept(widget);
    if (keys.contains(key) && function(key)) event.stop();
  });
}

void clickOnKey(Widget* widget, const KeySet& keys) {
  filterKeys(widget, [=](int key, Event& event) {
    if (!keys.contains(key)) return;
    event.stop();
    // A repeated release is stopped like the first but doesn't click, so a key held down clicks
    // once.
    if (event.source != SceneInfo::repeatName) widget->click();
  });
}
