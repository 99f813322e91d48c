/*
 * Finds nodes of the running scene by test or class, and uses that to open numbered screens one
 * after another, wait until they have loaded and close them again. Opening and closing are posted
 * to the main thread, while longestFrameUntil() plays the frames and times them. A visit relies on
 * the one before it having come back to the home page.
 */
#include "client/Screens.h"

#include <boost/core/demangle.hpp>
#include <fstream>

#include "client/Frames.h"
#include "core/NodeTools.h"
#include "core/screen/GoAnyWhere.h"
#include "ui/dialog/Dialog.h"
#include "ui/dialog/LoadingDialog.h"

namespace {

/// A clock that stands still while this thread is ready and other programs have the processors.
double ownMilliseconds() {
  // The second figure is the time this thread waited for a processor, in nanoseconds. Only
  // differences between two calls mean anything.
  double running = 0, queued = 0;
  std::ifstream("/proc/thread-self/schedstat") >> running >> queued;
  return milliseconds() - queued / 1e6;
}

}  // namespace

Node* findLast(const std::function<bool(Node*)>& test) {
  Node* found = nullptr;
  // Each match replaces the one before, so the last in the walk's order remains.
  FindAllNodeWithNode(
      Director::getInstance().getRunningScene(), [&](Node* node) { found = test(node) ? node : found; }, true);
  return found;
}

Node* findLast(const std::string& className) {
  return findLast([&](Node* node) { return isA(*node, className); });
}

bool isA(const Node& node, const std::string& className) {
  // With "::" before both names, "Item" doesn't match "RoomItem", but a class in a namespace, even
  // an unnamed one, is found by its bare name.
  return ("::" + boost::core::demangle(typeid(node).name())).ends_with("::" + className);
}

bool closeTopMost() {
  Director& director = Director::getInstance();
  Dialog* dialog = findLast<Dialog>();
  if (dialog)
    dialog->dismissDialog();
  else if (director.getSceneStack().size() > 1)
    director.popScene();
  else
    return false;
  return true;
}

double goHome(double (*clock)()) {
  bool closing = true;
  // Each check posts one more close, until closeTopMost() finds nothing left.
  const auto isHome = [&] {
    if (closing) postToMainThread([&] { closing = closeTopMost(); });
    return !closing;
  };
  return longestFrameUntil(isHome, clock);
}

namespace {

class Visit {
 public:
  Visit(const ActionRow& row, const std::string& webAddress) {
    postToMainThread([&] { GoAnyWhere(row.number, row.parametersFor(webAddress)); });
    run([&] { return findLast(row.opens) && !findLast<LoadingDialog>(); });
    // False for 20 checks, so 20 more frames are played.
    run([frames = 20]() mutable { return frames-- == 0; });  // for lists and pictures
    longestFrame = std::max(longestFrame, goHome(ownMilliseconds));
  }

  double longestFrame = 0;

 private:
  void run(const std::function<bool()>& until) {
    longestFrame = std::max(longestFrame, longestFrameUntil(until, ownMilliseconds));
  }
};

}  // namespace

std::vector<ActionRow> numberedScreens() {
  std::vector<ActionRow> rows = actionRows;
  std::erase_if(rows, [](const ActionRow& row) { return row.opens.empty() || row.caller == ActionRow::pagesOnly; });
  return rows;
}

std::vector<double> visitNumberedScreens(const std::string& webAddress) {
  std::vector<double> longest;
  for (const ActionRow& row : numberedScreens()) longest.push_back(Visit(row, webAddress).longestFrame);
  return longest;
}
