#pragma once

#include <string>
#include <vector>

#include "core/Base.h"
#include "support/ActionRows.h"

/// The top-most node that passes the test; null when there is none.
Node* findLast(const std::function<bool(Node*)>& test);
Node* findLast(const std::string& className);
template <class T>
T* findLast() {
  return static_cast<T*>(findLast([](Node* node) { return dynamic_cast<T*>(node) != nullptr; }));
}
/// Also of a class that only its own file knows.
bool isA(const Node& node, const std::string& className);

/// Whether there was anything above the home page.
bool closeTopMost();
/// Closes all that is. Gives the longest frame by that clock, in milliseconds.
double goHome(double (*clock)());

/// The numbered actions that open a screen or a dialog.
std::vector<ActionRow> numberedScreens();

/// From the home page: opens each, lets it load, and closes it. Gives each one's longest frame in milliseconds.
std::vector<double> visitNumberedScreens(const std::string& webAddress);
