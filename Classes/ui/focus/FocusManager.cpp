/*
 * Turns keys, touches and gamepad buttons into moves of the focus and clicks. A press notes the
 * device, goes to the filters of the focused widget and may start repeating; the release goes
 * through the filters again and ends in FocusCheck(), which clicks or looks for the next widget.
 * ChangeFocus() is the way for code to place the focus, and moveFocus() does the change for both.
 * The mode and the repeating are kept in gSceneInfo, which StartWorking() sets back.
 */
#include "ui/focus/FocusManager.h"

#include <algorithm>

#include "core/Global.h"
#include "core/OnScreenKeys.h"
#include "core/Utils.h"
#include "core/events/Ui.h"
#include "ui/dialog/Dialog.h"
#include "ui/focus/FocusScroll.h"
#include "ui/focus/HeldDevice.h"
#include "ui/focus/HideMenuCheck.h"
#include "ui/focus/PressRules.h"
#include "ui/focus/SceneInfo.h"

namespace {

FocusManager* instance = nullptr;

// A null `from` leaves nothing to unmark, and a null `to` leaves nobody with the focus.
void moveFocus(Widget* from, Widget* to) {
  if (from) FocusManager::ClearFocus(from);
  if (!to) return Widget::clearFocusHolder();
  // Whoever hears of it may move the focus on, so all is set before.
  to->setFocused(true);
  // After a touch the widget has the focus without showing it; the highlight belongs to keys and
  // gamepads.
  to->setHighlighted(FocusManager::getFocusMode() == FocusManager::FOCUS_MODE_KEY);
  to->requestFocus();
}

bool isBelowAnotherScreen(const Widget* widget) {
  if (widget->isRunning()) return false;
  const auto& stack = Director::getInstance().getSceneStack();
  const auto screen =
      std::ranges::find(stack, GetParentWithType<NorvaVirtualScene>(widget), &RefPtr<NorvaVirtualScene>::get);
  // In a stack of three the top screen has a distance of 1 and the one below it 2. A widget that
  // is on no screen yet gives 0 and counts as not below.
  return std::distance(screen, stack.end()) > 1;
}

// Repeats arrive as releases, too. Taken for the real one, the first would stop the repeating that
// it comes from.
bool isRepeat(const Event& event) {
  return event.source == SceneInfo::repeatName;
}

std::optional<FocusMoveAction> actionOfKey(int key) {
  switch (key) {
    case KEY_TAB:
      return FOCUS_TAB;
    case KEY_RETURN:
    case KEY_KP_ENTER:
    case KEY_DPAD_CENTER:
    case KEY_ENTER:
      return FOCUS_ENTER;
    case KEY_LEFT_ARROW:
      return FOCUS_LEFT;
    case KEY_RIGHT_ARROW:
      return FOCUS_RIGHT;
    case KEY_UP_ARROW:
      return FOCUS_UP;
    case KEY_DOWN_ARROW:
      return FOCUS_DOWN;
    default:
      return {};
  }
}

std::optional<FocusMoveAction> directionOfButton(int key) {
  switch (key) {
    case BUTTON_DPAD_UP:
      return FOCUS_UP;
    case BUTTON_DPAD_DOWN:
      return FOCUS_DOWN;
    case BUTTON_DPAD_LEFT:
      return FOCUS_LEFT;
    case BUTTON_DPAD_RIGHT:
      return FOCUS_RIGHT;
    default:
      return {};
  }
}

// Tab and the arrows repeat. Enter does not, or holding it would click again and again.
bool repeatsWhileHeld(int key) {
  const auto action = actionOfKey(key);
  return action && *action != FOCUS_ENTER;
}

Lifetime dialogs;  // as long as their coming is heard

/// All filters hear of it: by now what has come may have the focus, and not the widget that the press was for.
template <class Listener, class Registrations, class... Arguments>
void cancelInFilters(const Registrations& registrations, Event& event, const Arguments&... arguments) {
  // Collected first, because a listener may register or end nodes and so change the map during the
  // loop. The references keep the listeners alive until their turn.
  std::vector<RefPtr<EventListener>> filters;
  for (const auto& [node, registration] : registrations)
    filters.insert(filters.end(), registration.listeners.begin(), registration.listeners.end());
  for (const auto& filter : filters)
    if (auto* listener = dynamic_cast<Listener*>(filter.get()); listener && listener->onKeyCancelled)
      listener->onKeyCancelled(arguments..., event);
}

}  // namespace

FocusManager* FocusManager::getInstance() {
  if (!instance) instance = new FocusManager;
  return instance;
}

void FocusManager::Destroy() {
  // The pointer is null before the destructor runs, so that a node ending meanwhile does not reach
  // into a manager that is going.
  delete std::exchange(instance, nullptr);
}

FocusManager::~FocusManager() {
  Stop();
}

void FocusManager::StartWorking() {
  // A second call while working must not add the listeners twice or set the state back.
  if (!listeners_.empty()) return;
  gSceneInfo = SceneInfo();
  noteHeldDevice(HeldDevice::finger);
  listenToKeys();
  listenToTouches();
  listenToControllers();
  on(dialogs, events::DIALOG_ENTER_EVENT, [](const Dialog* dialog) {
    if (dialog->isUrgent()) noteUnaskedDialog();
  });
  for (const auto& listener : listeners_) EventDispatcher::getInstance().addListener(listener.get(), -1);
}

// What nodes have registered stays. The emptied list lets StartWorking() begin again.
void FocusManager::Stop() {
  for (const auto& listener : listeners_) EventDispatcher::getInstance().removeListener(listener.get());
  listeners_.clear();
  dialogs.end();
  gSceneInfo.StopAllTurbos();
}

// --- The focus

FocusManager::FocusMode FocusManager::getFocusMode() {
  return gSceneInfo.getFocusMode();
}

void FocusManager::ChangeFocus(Widget* widget) {
  // After a late reply: the screen on show keeps its focus, and the one below shows its own when it is back.
  if (widget && isBelowAnotherScreen(widget)) {
    // Only one widget beside it may keep the mark, or the screen would come back with two.
    for (Widget* other : findFocusedBeside(widget)) ClearFocus(other);
    return widget->setFocused(true);
  }
  Widget* current = GetFocusWidget();
  const auto dialogOf = [](const Widget* inside) { return inside ? GetParentWithType<Dialog>(inside) : nullptr; };
  // The old holder counts as current only if both are in the same dialog or both in none.
  // Otherwise it keeps its mark, so a dialog that opens does not unmark the widget below it.
  if (dialogOf(current) != dialogOf(widget)) current = nullptr;
  // Below a waiting dialog, or in one that is being built, the one that had it is not the current one.
  if (widget)
    for (Widget* other : findFocusedBeside(widget))
      if (other != current) ClearFocus(other);
  moveFocus(current, widget);
}

void FocusManager::ClearFocus(Widget* widget) {
  if (!widget) return;
  widget->setFocused(false);
  widget->setHighlighted(false);
}

// Enter acts on the current widget. For a move the order matters: a skipped move ends it first,
// then scrolling inside the current widget, then the filters of the target, and only then does the
// focus go over.
void FocusManager::FocusCheck(FocusMoveAction action, const Controller* pad) {
  // Held because a click or a filter may remove the widget while it is still needed here.
  const RefPtr<Widget> current(GetFocusWidget());
  if (action == FOCUS_ENTER) {
    if (!current || !AttributeVisible(current.get()) || isKeyForLastView(pad)) return;
    // A widget out of sight is only brought back into view, so that nobody clicks what they cannot
    // see; the next press clicks it.
    return isScrolledAway(current.get()) ? scrollIntoView(current.get()) : current->click();
  }
  const RefPtr<Widget> target(findTarget(action, current.get()));
  // The first move may serve only to show the user where the focus is.
  if (gSceneInfo.takeSkippedMove()) return current ? scrollIntoView(current.get()) : void();
  if (scrollWithin(current.get(), action) || !target) return;
  // The target's filters decide, and the first that returns true keeps the focus where it is. They
  // are copied since a filter may register another one.
  if (const Registration* registration = find(target.get()))
    for (const FocusFilter& filter : std::vector(registration->filters))
      if (filter(current.get(), target.get())) return;
  scrollIntoView(target.get());
  moveFocus(current.get(), target.get());
}

Widget* FocusManager::findTarget(FocusMoveAction action, Widget* current) const {
  Node* root = Director::getInstance().getRunningScene();
  if (!current) {
    // Without a focus the search starts from the whole screen, with its top left corner as the
    // point to start at.
    const Rect screen({}, Director::designSize);
    return GetFitWidget(action, FindAllWidgets(root, false), nullptr, screen, {0, screen.height});
  }
  if (action == FOCUS_TAB) {
    const auto widgets = FindAllWidgets(root, false);
    if (widgets.empty()) return nullptr;
    const auto place = std::find(widgets.begin(), widgets.end(), current);
    // Of A, B and C, Tab leads from B to C and from C back to A. A current widget that is not in
    // the list also leads to A.
    return place == widgets.end() || place + 1 == widgets.end() ? widgets.front() : place[1];
  }
  using Direction = Widget::Direction;
  // Indexed by the action, so the order has to match the values of FOCUS_UP, FOCUS_DOWN,
  // FOCUS_LEFT and FOCUS_RIGHT. Tab is dealt with above, and Enter does not come here.
  constexpr Direction directions[] = {Direction::up, Direction::down, Direction::left, Direction::right};
  Widget* neighbour = current->getNextFocus(directions[action]);
  // INVALIDP closes this direction. With no neighbour, or one that is hidden, disabled or not
  // running, the search by position goes on instead.
  if (neighbour == Widget::INVALIDP) return nullptr;
  const bool canHaveFocus =
      neighbour && neighbour->isRunning() && neighbour->isEnabled() && AttributeVisible(neighbour);
  return canHaveFocus ? neighbour : findNextFocus(action, current, true);
}

// --- What nodes register

FocusManager::Registration& FocusManager::registrationOf(Node* node) {
  // The map is keyed by plain pointers, so the hook has to take the entry out when the node ends.
  // It goes through `instance` and not `this`, because the node may outlive this manager and meet
  // another.
  if (!registrations_.contains(node) && !node->hasDestructionHook())
    node->setDestructionHook([](Node* ended) {
      // Takes the entry out before its filters are destroyed, so that whatever their end sets off
      // finds the map in order.
      if (instance) instance->registrations_.extract(ended);
    });
  return registrations_[node];
}

// A null node is just not found, which controllerKeyUp() relies on when nothing has the focus.
const FocusManager::Registration* FocusManager::find(const Node* node) const {
  const auto found = registrations_.find(node);
  return found == registrations_.end() ? nullptr : &found->second;
}

// While a running node takes the keys, they reach neither the filters nor the focus. An urgent
// dialog on top gets them back, or it could not be answered by key.
bool FocusManager::areKeysTaken() const {
  const auto takesKeys = [](const auto& entry) { return entry.second.takesKeys && entry.first->isRunning(); };
  if (std::ranges::none_of(registrations_, takesKeys)) return false;
  const Dialog* above = findTopDialog();
  return !above || !above->isUrgent();
}

void FocusManager::RegisteEventFilter(Node* node, EventListener* listener) {
  auto& listeners = registrationOf(node).listeners;
  // Registered twice, a listener would hear each event twice.
  if (std::find(listeners.begin(), listeners.end(), listener) == listeners.end()) listeners.emplace_back(listener);
}

void FocusManager::RegisteFocusFilter(Node* node, FocusFilter filter) {
  registrationOf(node).filters.push_back(std::move(filter));
}

// Hands the event to the focused widget's filters in the order of their registration until one
// stops it. One list holds listeners for keys, touches and gamepads, so those of another kind, or
// without this function, are passed over.
template <class Listener, class Function, class... Arguments>
void FocusManager::EventListenerInvoke(Event& event, Function Listener::*function,
                                       const Arguments&... arguments) const {
  // Sticks move all the time, and few nodes have filters: the screen is searched only for one that has the focus.
  for (const auto& [node, registration] : registrations_) {
    const auto* widget = registration.listeners.empty() ? nullptr : dynamic_cast<const Widget*>(node);
    // The mark alone does not settle it: widgets below a dialog or on a screen further down keep
    // theirs.
    if (!widget || !widget->isFocused() || widget != GetFocusWidget()) continue;
    for (const auto& filter : std::vector(registration.listeners)) {
      auto* listener = dynamic_cast<Listener*>(filter.get());
      if (!listener || !(listener->*function)) continue;
      (listener->*function)(arguments..., event);
      if (event.isStopped()) return;
    }
    // No other widget can have the focus, and the loop could not go on anyway: a filter may have
    // changed the map.
    return;
  }
}

// --- Keys: pressed they reach the filters, released they act

void FocusManager::listenToKeys() {
  auto* keys = KeyListener::create();
  keys->onKeyPressed = [this](int key, Event& event) {
    if (!endIfTooSoon(nullptr, key)) keyPressed(key, event);
  };
  keys->onKeyReleased = [this](int key, Event& event) {
    keyReleased(key, event);
    // Good for this release only. If it was not used up, as with Enter, it would swallow a later
    // move.
    gSceneInfo.takeSkippedMove();
  };
  // A cancelled key neither clicks nor moves; its repeating ends, and the filters are told.
  keys->onKeyCancelled = [this](int key, Event& event) {
    gSceneInfo.StopKeyTurbo(key);
    gSceneInfo.takeSkippedMove();
    cancelInFilters<KeyListener>(registrations_, event, key);
  };
  listeners_.emplace_back(keys);
}

void FocusManager::keyPressed(int key, Event& event) {
  if (isFromScreenKeyboard(event)) return;
  if (!Utils::ISPHONE || key != KEY_BACK) {  // phones have that one, too
    noteHeldDevice(HeldDevice::keyboard);
    gSceneInfo.setFocusMode(FOCUS_MODE_KEY);
  }
  if (areKeysTaken()) return gSceneInfo.StopAllTurbos();
  notePress(nullptr, key);
  EventListenerInvoke(event, &KeyListener::onKeyPressed, key);
  // A filter that stops the press also prevents the repeating, and so does a running game.
  if (!event.isStopped() && repeatsWhileHeld(key) && !Global::isPlaying()) gSceneInfo.StartKeyTurbo(key);
}

void FocusManager::keyReleased(int key, Event& event) {
  if (isFromScreenKeyboard(event)) return;
  gHideMenuCheck.keyReleased(key);
  if (!isRepeat(event)) gSceneInfo.StopKeyTurbo(key);
  const auto action = actionOfKey(key);
  // Moves count whatever isStillMeant() says, and repeats depend on that. For Enter and the keys
  // without an action its answer decides. It stands first, so it is asked for moves as well.
  const bool moves = action && *action != FOCUS_ENTER, isMeant = isStillMeant(nullptr, key) || moves;
  if (areKeysTaken() || !isMeant) return;
  EventListenerInvoke(event, &KeyListener::onKeyReleased, key);
  if (action && !event.isStopped()) FocusCheck(*action);
}

// --- Touches

void FocusManager::listenToTouches() {
  auto* touches = TouchListener::create();
  touches->onTouchBegan = [this](const Touch& touch, Event& event) {
    // A tap meant for the previous view goes no further: it changes neither the mode nor the
    // focus.
    isTapForLastView(touch.point) ? event.stop() : touchBegan(touch, event);
    return true;
  };
  touches->onTouchEnded = [](const Touch& touch, Event&) { noteLift(touch); };
  listeners_.emplace_back(touches);
}

void FocusManager::touchBegan(const Touch& touch, Event& event) {
  // Captures nothing, so one handler serves every widget. It acts when the touch begins, before
  // any click.
  static const Widget::TouchHandler takeFocus = [](Widget* widget, TouchPhase phase) {
    if (phase == TouchPhase::began && widget->isFocusEnabled()) moveFocus(GetFocusWidget(), widget);
  };
  noteHeldDevice(HeldDevice::finger);
  gSceneInfo.setFocusMode(FOCUS_MODE_TOUCH);
  gHideMenuCheck.touchBegan(touch.point);
  EventListenerInvoke(event, &TouchListener::onTouchBegan, touch);
  if (event.isStopped()) return;
  // Done at each touch because new widgets may have come since the last one. Those with a listener
  // are left alone, which includes the ones that got this handler before.
  for (Widget* widget : FindAllWidgets(Director::getInstance().getRunningScene(), true))
    if (!widget->getTouchEventListener()) widget->addTouchEventListener(takeFocus);
}

// --- Gamepads

void FocusManager::listenToControllers() {
  // Also kept in pads_, since controllerKeyUp() needs the listener to compare key combinations.
  ControllerListener* pads = pads_ = ControllerListener::create();
  pads->onConnected = [this](Controller* controller, Event& event) {
    EventListenerInvoke(event, &ControllerListener::onConnected, controller);
  };
  pads->onDisconnected = [this](Controller* controller, Event& event) {
    EventListenerInvoke(event, &ControllerListener::onDisconnected, controller);
  };
  pads->onKeyDown = [this](Controller* controller, int key, Event& event) {
    if (!endIfTooSoon(controller, key)) controllerKeyDown(controller, key, event);
  };
  pads->onKeyUp = [this](Controller* controller, int key, Event& event) {
    controllerKeyUp(controller, key, event);
    gSceneInfo.takeSkippedMove();
  };
  pads->onKeyCancelled = [this](Controller* controller, int key, Event& event) {
    gSceneInfo.StopControllerTurbo(key);
    gSceneInfo.takeSkippedMove();
    cancelInFilters<ControllerListener>(registrations_, event, controller, key);
  };
  pads->onKeyRepeat = [this](Controller* controller, int key, Event& event) {
    if (!isFromScreenController(controller))
      EventListenerInvoke(event, &ControllerListener::onKeyRepeat, controller, key);
  };
  pads->onAxis = [this](Controller* controller, int key, Event& event) {
    if (isFromScreenController(controller)) return;
    // Axis events come even without anybody playing, so touch mode ends only for a pad that is
    // really in use.
    if (getFocusMode() == FOCUS_MODE_TOUCH && isFromHeldPad(*controller, key)) {
      noteHeldDevice(HeldDevice::gamepad);
      gSceneInfo.setFocusMode(FOCUS_MODE_KEY);
      gSceneInfo.takeSkippedMove();  // there is no release that would end that
    }
    EventListenerInvoke(event, &ControllerListener::onAxis, controller, key);
  };
  listeners_.emplace_back(pads);
}

void FocusManager::controllerKeyDown(Controller* controller, int key, Event& event) {
  // Buttons drawn on the screen are worked by touch: the press is noted, but the device and the
  // mode stay, and so no highlight appears.
  if (isFromScreenController(controller)) return notePress(controller, key);
  noteHeldDevice(HeldDevice::gamepad);
  gSceneInfo.setFocusMode(FOCUS_MODE_KEY);
  if (areKeysTaken()) return gSceneInfo.StopAllTurbos();
  notePress(controller, key);
  EventListenerInvoke(event, &ControllerListener::onKeyDown, controller, key);
  // Only the four directions repeat; holding A does not click again.
  if (!event.isStopped() && directionOfButton(key) && !Global::isPlaying()) gSceneInfo.StartControllerTurbo(key);
}

void FocusManager::controllerKeyUp(Controller* controller, int key, Event& event) {
  gHideMenuCheck.controllerKeyUp(key);
  if (isFromScreenController(controller) && Global::isPlaying()) return;
  if (!isRepeat(event)) gSceneInfo.StopControllerTurbo(key);
  const auto direction = directionOfButton(key);
  // As with keys, a direction counts in any case, and another button only if its press is still
  // meant.
  const bool isMeant = isStillMeant(controller, key) || direction;
  if (areKeysTaken() || !isMeant) return;
  EventListenerInvoke(event, &ControllerListener::onKeyUp, controller, key);
  if (event.isStopped()) return;
  if (direction) return FocusCheck(*direction);

  const Registration* registration = find(GetFocusWidget());
  // A widget may name its own keys for Enter. Then A and the middle of the pad click it only if
  // they are among those; without such a list these two are the ones that do.
  const bool isEnter = registration && !registration->enterKeys.empty()
                           ? ControllerKeyButtons(*controller, *pads_, key).EqualKey(registration->enterKeys)
                           : key == BUTTON_A || key == BUTTON_DPAD_CENTER;
  if (isEnter) FocusCheck(FOCUS_ENTER, controller);
}
