/*
 * Keeps the list of gallery pages and the helpers that pages are built with: panels, addresses of
 * sample pictures and scrolling by keys. Pages enter the list from their constructors, mostly
 * before main runs. Pictures come from a small local web server, so widgets that download can be
 * shown with real requests.
 */
#include "Page.h"

#include <algorithm>

#include "support/LocalServer.h"
#include "ui/focus/FocusManager.h"

namespace {
std::vector<const Page*>& pages() {
  // Local to the function, so it exists as soon as the first page registers. The order in which
  // static objects of different files are built is not fixed.
  static std::vector<const Page*> all;
  return all;
}

Point directionOf(int key) {
  switch (key) {
    case KEY_LEFT_ARROW:
    case BUTTON_DPAD_LEFT:
      return {-1, 0};
    case KEY_RIGHT_ARROW:
    case BUTTON_DPAD_RIGHT:
      return {1, 0};
    case KEY_UP_ARROW:
    case BUTTON_DPAD_UP:
      return {0, 1};
    case KEY_DOWN_ARROW:
    case BUTTON_DPAD_DOWN:
      return {0, -1};
    default:
      // No direction; scrolling then comes to 0 and lets the key pass.
      return {};
  }
}
}  // namespace

Page::Page(std::string name, std::string title, Fill fill)
    : name(std::move(name)), title(std::move(title)), fill(std::move(fill)) {
  const auto after = [](const Page* a, const Page* b) { return a->name < b->name; };
  // Stores the address, so a page must outlive the use of the list. Pages of equal name keep the
  // order in which they registered.
  pages().insert(std::upper_bound(pages().begin(), pages().end(), this, after), this);
}

const std::vector<const Page*>& Page::all() {
  return pages();
}

Layout* panel(Layout* page, const std::string& heading, const Rect& box) {
  addNineSlice(page, "sample_panel.png", {box.x, box.y, anchor::bottomLeft, box.size()}, Rect(20, 20, 24, 24));
  addText(page, heading, 24, {box.x + 20, box.top() - 26, anchor::left}, colors::grey);
  // Laid over the background and heading as their sibling, with its own origin at the panel's
  // lower left.
  return addLayout(page, {box.x, box.y, anchor::bottomLeft, box.size()});
}

std::string urlOf(const std::string& file) {
  // Starts with the first address asked for and then serves all later ones.
  static const LocalServer server([](const LocalServer::Request& request) -> LocalServer::Reply {
    const std::string name = request.uri.substr(1);
    if (name.find("..") != std::string::npos) return {.status = 404};
    // "samples/a.png" is read as it stands, while "covers/a.png" is looked up among the demo's
    // pictures.
    const auto bytes = files::read(name.starts_with("samples/") ? name : DEMO_PICTURES + name);
    return {.body = bytes.value_or(""), .status = bytes ? 200 : 404};
  });
  return server.url() + "/" + file;
}

std::string coverUrl(size_t number) {
  static const std::vector<std::string> covers = files::list(DEMO_PICTURES "covers");
  // Numbers wrap around: with 5 covers, number 7 gives the one at index 2.
  return urlOf("covers/" + covers.at(number % covers.size()));
}

void scrollWithKeys(ScrollView* view) {
  view->setFocusEnabled(true);
  const auto scroll = [view](int key, Event& event) {
    const Point direction = directionOf(key);
    const float forward = view->getDirection() == ScrollView::Axis::vertical ? -direction.y : direction.x;
    // Returning without stopping the event is what lets the focus move on at the end of the view.
    if (forward == 0 || view->getScrolledPercent() == (forward > 0 ? 100.f : 0.f)) return;
    event.stop();
    // As the wheel does, which every view understands.
    MouseEvent wheel(MouseEvent::Kind::scroll, view->getWorldBoundingBox().center());
    wheel.scrollY = forward;
    EventDispatcher::getInstance().dispatch(wheel);
  };
  auto* keys = KeyListener::create();
  keys->onKeyReleased = scroll;
  FocusManager::getInstance()->RegisteEventFilter(view, keys);
  auto* pads = ControllerListener::create();
  pads->onKeyUp = [scroll](Controller*, int key, Event& event) { scroll(key, event); };
  FocusManager::getInstance()->RegisteEventFilter(view, pads);
}
