#pragma once

#include <map>

#include "core/ControllerKeyButtons.h"
#include "ui/focus/FocusSearch.h"

/// Makes every screen usable without touch: one widget on the uppermost dialog or the screen has the focus. Direction
/// keys and a gamepad's d-pad move it to the nearest widget that shows, Enter and A click it. It is highlighted while
/// the user works with keys.
///
/// A widget takes part by setFocusEnabled(true), and may name its neighbours.
class FocusManager {
 public:
  enum FocusMode { FOCUS_MODE_TOUCH = 0, FOCUS_MODE_KEY = 1 };

  static FocusManager* getInstance();
  static void Destroy();
  /// Listens to all input, before all screens.
  void StartWorking();
  void Stop();

  /// Null when nothing has the focus. Widgets below a dialog keep theirs until it goes.
  static Widget* GetFocusWidget() { return FindFocusWidget(); }
  /// The one that had it loses it, unless it lies in another dialog: each dialog has one focus, and what lies below
  /// them has one. Null: nothing has it then.
  static void ChangeFocus(Widget* widget);
  /// Null is ignored.
  static void ClearFocus(Widget* widget);
  /// "USER_CONTROLLER_CHANGE_ACTION" tells of its changes.
  static FocusMode getFocusMode();

  static Widget* GetNextFocusOnUp(const Widget* widget, bool side) { return findNextFocus(FOCUS_UP, widget, side); }
  static Widget* GetNextFocusOnDown(const Widget* widget, bool side) { return findNextFocus(FOCUS_DOWN, widget, side); }
  static Widget* GetNextFocusOnLeft(const Widget* widget, bool side) { return findNextFocus(FOCUS_LEFT, widget, side); }
  static Widget* GetNextFocusOnRight(const Widget* widget, bool side) {
    return findNextFocus(FOCUS_RIGHT, widget, side);
  }

  // What the keys do.
  void MoveUp() { FocusCheck(FOCUS_UP); }
  void MoveDown() { FocusCheck(FOCUS_DOWN); }
  void MoveLeft() { FocusCheck(FOCUS_LEFT); }
  void MoveRight() { FocusCheck(FOCUS_RIGHT); }
  void Tab() { FocusCheck(FOCUS_TAB); }
  void Enter() { FocusCheck(FOCUS_ENTER); }

  // --- For the life of the node.

  /// Hears keys, pads or touches before the focus moves, while the node has the focus. What it stops moves nothing: a
  /// key moves the focus when it is released.
  void RegisteEventFilter(Node* node, EventListener* listener);
  /// True keeps the focus from moving to the node. `from` may be null.
  using FocusFilter = std::function<bool(Widget* from, Widget* to)>;
  void RegisteFocusFilter(Node* node, FocusFilter filter);
  /// Exactly these gamepad keys together click the widget, in place of A. A list ends at the first value that is no
  /// key.
  template <class... Keys>
  void ChangeEnterControllerKey(Widget* widget, int first, Keys... others) {
    registrationOf(widget).enterKeys = controllerKeys({first, others...});
  }
  /// While the node is on stage, keys and pads are its own: they move no focus, click nothing and don't repeat.
  void leaveKeysTo(Node* node) { registrationOf(node).takesKeys = true; }

 private:
  struct Registration {
    std::vector<RefPtr<EventListener>> listeners;
    std::vector<FocusFilter> filters;
    std::set<int> enterKeys;
    bool takesKeys = false;
  };

  FocusManager() = default;
  ~FocusManager();
  Registration& registrationOf(Node* node);
  const Registration* find(const Node* node) const;
  bool areKeysTaken() const;

  void FocusCheck(FocusMoveAction action, const Controller* pad = nullptr);
  Widget* findTarget(FocusMoveAction action, Widget* current) const;
  template <class Listener, class Function, class... Arguments>
  void EventListenerInvoke(Event& event, Function Listener::*function, const Arguments&... arguments) const;

  void listenToKeys();
  void listenToTouches();
  void listenToControllers();
  void keyPressed(int key, Event& event);
  void keyReleased(int key, Event& event);
  void touchBegan(const Touch& touch, Event& event);
  void controllerKeyDown(Controller* controller, int key, Event& event);
  void controllerKeyUp(Controller* controller, int key, Event& event);

  std::vector<RefPtr<EventListener>> listeners_;
  std::map<const Node*, Registration> registrations_;
  ControllerListener* pads_ = nullptr;  // among them
};
