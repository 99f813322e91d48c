/*
 * Finds by geometry where the focus can go. FindAllWidgets walks the tree below the uppermost
 * dialog, or below the root without one, and on request drops what can't be seen or scrolled to.
 * findNextFocus then lays a range beside the current box, and GetFitWidget takes the nearest
 * centre among the boxes that fit it. World coordinates have y growing upward. No results are
 * stored: a search reads the running scene and the boxes as they stand.
 */
#include "ui/focus/FocusSearch.h"

#include "ui/dialog/Dialog.h"

namespace {

constexpr Size screen = Director::designSize;

bool isUpright(FocusMoveAction action) {
  return action == FOCUS_UP || action == FOCUS_DOWN;
}

// Children are visited even when their parent can't take the focus itself, so a plain container
// doesn't hide them.
void collect(Node* node, std::vector<Widget*>& widgets) {
  for (const auto& child : node->getChildren()) {
    auto* widget = dynamic_cast<Widget*>(child.get());
    if (widget && widget->isEnabled() && widget->isFocusEnabled()) widgets.push_back(widget);
    collect(child.get(), widgets);
  }
}

void collectFocused(Node* node, std::vector<Widget*>& widgets) {
  for (const auto& child : node->getChildren()) {
    // Only children are tested, so a search that starts at a dialog covers that one but none
    // nested in it.
    if (dynamic_cast<Dialog*>(child.get())) continue;
    if (auto* widget = dynamic_cast<Widget*>(child.get()); widget && widget->isFocused()) widgets.push_back(widget);
    collectFocused(child.get(), widgets);
  }
}

/// Whether a widget belongs to the range: all of it, or more than half of it or of the range. Beside each other they
/// are compared across the direction; a range as large as the screen is measured along it.
bool fits(FocusMoveAction action, const Rect& box, const Rect& range) {
  Rect common;
  if (!GetContainRange(range, box, &common)) return false;
  if (box.x >= range.x && box.right() <= range.right() && box.y >= range.y && box.top() <= range.top()) return true;
  if (action > FOCUS_RIGHT) return false;
  // Clipping comes first because a band may run a whole screen past the edge, and by its full
  // length would pass for a whole side.
  const Rect shown = range.overlap(Rect({}, screen));
  const bool isWholeSide = shown.width >= screen.width || shown.height >= screen.height;
  // Going up, a band is compared by width: one 200 wide takes a box that shares 120 of it, while
  // sharing 90 is enough only for a box less than 180 wide. A whole side turns this round, so
  // going up compares heights.
  const bool byHeight = isUpright(action) == isWholeSide;
  const float part = byHeight ? common.height : common.width;
  return part > 0.5f * (byHeight ? shown.height : shown.width) || part > 0.5f * (byHeight ? box.height : box.width);
}

/// Not on a page beside the one that shows.
bool isOnShownPage(const Node* list) {
  const Rect box = list->getWorldBoundingBox();
  for (const Node* node = list->getParent(); node; node = node->getParent())
    if (dynamic_cast<const PageView*>(node) && !box.intersects(node->getWorldBoundingBox())) return false;
  return true;
}

/// A table's cells beyond its edges can be reached from its other cells.
bool holdsFocus(const Layout* layout) {
  if (!dynamic_cast<const TableView*>(layout)) return false;
  const Node* node = Widget::getFocusHolder();
  while (node && node != layout) node = node->getParent();
  return node;
}

}  // namespace

std::vector<Widget*> FindAllWidgets(Node* root, bool skipChecks) {
  std::vector<Widget*> widgets;
  if (!root) return widgets;
  Dialog* topDialog = findTopDialog(root);
  collect(topDialog ? topDialog : root, widgets);
  if (!skipChecks)
    std::erase_if(widgets, [](const Widget* widget) { return !AttributeVisible(widget) || !CameraVisible(widget); });
  return widgets;
}

Widget* FindFocusWidget() {
  // The checks are skipped so that a focused widget which is scrolled out of view is still found.
  for (Widget* widget : FindAllWidgets(Director::getInstance().getRunningScene(), true))
    if (widget->isFocused()) return widget;
  return nullptr;
}

std::vector<Widget*> findFocusedBeside(Widget* widget) {
  Node* top = widget;
  while (top->getParent() && !dynamic_cast<Dialog*>(top)) top = top->getParent();
  std::vector<Widget*> widgets;
  // Disabled widgets count here too, unlike in FindFocusWidget.
  collectFocused(top, widgets);
  return widgets;
}

bool CameraVisible(const Widget* widget) {
  const Rect box = widget->getWorldBoundingBox();
  bool shows = box.intersects(Rect({}, screen));
  for (const Node* node = widget->getParent(); node; node = node->getParent()) {
    const auto* layout = dynamic_cast<const Layout*>(node);
    if (!layout || !layout->isClippingEnabled()) continue;
    // The nearest clipping list settles the answer and drops what was found so far, since a row
    // off the screen can be scrolled in. Only a list on a page that doesn't show rules its rows
    // out.
    if (dynamic_cast<const ListView*>(layout) && !dynamic_cast<const PageView*>(layout)) return isOnShownPage(layout);
    if (holdsFocus(layout)) return true;
    shows = shows && box.intersects(layout->getWorldBoundingBox());
  }
  return shows;
}

bool GetContainRange(const Rect& a, const Rect& b, Rect* common) {
  const Rect overlap = a.overlap(b);
  if (common) *common = overlap;
  return overlap.width > 0 && overlap.height > 0;
}

double GetFactorWithPoint(float x, float y, const Widget* widget) {
  const Point way = widget->getWorldBoundingBox().center() - Point{x, y};
  // Squares sort like the distances themselves and need no root: 30 across and 40 up give 2500.
  return static_cast<double>(way.x) * way.x + static_cast<double>(way.y) * way.y;
}

Widget* GetFitWidget(FocusMoveAction action, const std::vector<Widget*>& candidates, const Widget* current,
                     const Rect& range, Point from) {
  Widget* best = nullptr;
  double shortest = 0;
  for (Widget* widget : candidates) {
    if (widget == current || !fits(action, widget->getWorldBoundingBox(), range)) continue;
    const double distance = GetFactorWithPoint(from.x, from.y, widget);
    // On a tie the earlier candidate stays. Testing best first lets the first one in while
    // shortest is still 0.
    if (best && distance >= shortest) continue;
    best = widget;
    shortest = distance;
  }
  return best;
}

Widget* findNextFocus(FocusMoveAction direction, const Widget* widget, bool wholeSide) {
  const Rect box = widget->getWorldBoundingBox();
  // The first range goes on beyond the screen, to the rows of lists that are out of sight.
  Rect band, side;
  switch (direction) {
    case FOCUS_UP:
      band = {box.x, box.top(), box.width, 2 * screen.height - box.top()};
      side = {0, box.top(), screen.width, screen.height - box.top()};
      break;
    case FOCUS_DOWN:
      // With a screen 720 high and a box at y 600, the band runs from -720 to 600, so it is 1320
      // high; the side runs only from 0 to 600.
      band = {box.x, -screen.height, box.width, screen.height + box.y};
      side = {0, 0, screen.width, box.y};
      break;
    case FOCUS_LEFT:
      band = {-screen.width, box.y, screen.width + box.x, box.height};
      side = {0, 0, box.x, screen.height};
      break;
    case FOCUS_RIGHT:
      band = {box.right(), box.y, 2 * screen.width - box.right(), box.height};
      side = {box.right(), 0, screen.width - box.right(), screen.height};
      break;
    default:
      return nullptr;
  }
  const auto candidates = FindAllWidgets(Director::getInstance().getRunningScene(), false);
  // A fit in the band wins even over a nearer centre elsewhere on that side.
  Widget* next = GetFitWidget(direction, candidates, widget, band, box.center());
  return next || !wholeSide ? next : GetFitWidget(direction, candidates, widget, side, box.center());
}
