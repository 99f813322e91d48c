#pragma once

// Which widgets the focus can go to, and which of them lies where a key points.

#include "core/Base.h"

enum FocusMoveAction {
  FOCUS_UP = 0,
  FOCUS_DOWN = 1,
  FOCUS_LEFT = 2,
  FOCUS_RIGHT = 3,
  FOCUS_TAB = 4,  ///< to the next in the order of adding
  FOCUS_ENTER = 5,
};

/// The widgets below the root that can have the focus, in the order of adding; while a dialog is open, only those in
/// the uppermost. Unless the checks are skipped, only those that show.
std::vector<Widget*> FindAllWidgets(Node* root, bool skipChecks);
/// The one that has the focus on the uppermost dialog or the screen, or null.
Widget* FindFocusWidget();
/// Those that count as having the focus where the widget lies: in its dialog, or else outside all dialogs.
std::vector<Widget*> findFocusedBeside(Widget* widget);
/// Neither the node nor anything above it is hidden.
inline bool AttributeVisible(const Node* node) {
  return node->isVisibleInTree();
}
/// On the screen, and not cut off by what it lies in. Lists count as showing all they hold: the focus scrolls them.
bool CameraVisible(const Widget* widget);

/// Whether two boxes overlap by more than an edge, and where.
bool GetContainRange(const Rect& a, const Rect& b, Rect* common = nullptr);
/// The square of the distance to the widget's centre.
double GetFactorWithPoint(float x, float y, const Widget* widget);
/// Of those that lie in the range, by more than half, the one whose centre is nearest to the point.
Widget* GetFitWidget(FocusMoveAction action, const std::vector<Widget*>& candidates, const Widget* current,
                     const Rect& range, Point from);
/// The nearest one in a direction that shares the widget's row or column; with `wholeSide`, or else anywhere on that
/// side.
Widget* findNextFocus(FocusMoveAction direction, const Widget* widget, bool wholeSide);

/// The nearest node above that is a T, or exactly a T.
template <class T>
T* GetParentWithType(const Node* node, bool exactType = false) {
  for (Node* parent = node->getParent(); parent; parent = parent->getParent())
    if (exactType ? typeid(*parent) == typeid(T) : dynamic_cast<T*>(parent) != nullptr) return dynamic_cast<T*>(parent);
  return nullptr;
}
