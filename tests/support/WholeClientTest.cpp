/*
 * Drives the whole client as a person would: waits until it is ready, looks for a node, then taps
 * it or steers the focus there. Waiting goes through waitFor(), which passes client time in small
 * steps and asks its condition after each; settle() builds on it and ends once no spinner shows.
 * choose() acts by touch or by focus, depending on `by`, and moveFocusTo() finds its way by the
 * widgets' places on the screen. Names of missing pictures gather in the background until
 * expectWhole() or lookAt() takes them. loggedIn() launches the client, so it or open() comes
 * before the rest.
 */
#include "support/WholeClientTest.h"

#include <chrono>
#include <mutex>
#include <regex>
#include <thread>

#include "core/Global.h"
#include "core/NodeTools.h"
#include "core/NumberedActions.h"
#include "core/Screens.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "graphics/Missing.h"
#include "lobby/NLS.h"
#include "ui/controls/LoadState.h"
#include "ui/controls/TextInput.h"
#include "ui/dialog/DialogWaiting.h"
#include "ui/dialog/LoadingDialog.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/PressRules.h"
#include "ui/picture/AnyImageView.h"
#include "ui/tabs/Tabs.h"

namespace {

// Client time that is passed after a press or a tap, and before pictures are looked at, for pages
// and lists to come to rest.
constexpr double slideSeconds = 0.4;

std::string textOf(Node* node) {
  if (const auto* text = dynamic_cast<Text*>(node)) return text->getString();
  if (const auto* button = dynamic_cast<Button*>(node)) return button->getTitleText();
  return "";
}

std::string allTexts(const ClientRun& client) {
  std::string texts;
  // The callback returns false for each node, so that findIf() goes on through the tree instead of
  // stopping at a match.
  client.findIf([&](Node* node) {
    if (const std::string text = textOf(node); !text.empty()) texts += "\n  " + text;
    return false;
  });
  return texts;
}

bool isPicture(Node* node, AnyImageView::Progress progress) {
  const auto* picture = dynamic_cast<AnyImageView*>(node);
  return picture && picture->progress() == progress;
}

// Begins with the node itself, then climbs: the text inside a button leads to the button that
// takes the focus.
Widget* focusableAround(Node* node) {
  for (; node; node = node->getParent())
    if (auto* widget = dynamic_cast<Widget*>(node); widget && widget->isFocusEnabled()) return widget;
  return nullptr;
}

/// Whether it is one of several tabs, one below the other.
bool isInColumnOfTabs(const Widget* widget) {
  bool found = false;
  const auto look = [&](Node* node) {
    const auto* tabs = dynamic_cast<Tabs*>(node);
    const int count = tabs ? tabs->getCount() : 0;
    // Tabs stand in a column when the first and the last share their left edge.
    const auto left = [&](int tab) { return tabs->getTab(tab)->getWorldBoundingBox().x; };
    for (int tab = 0; tab < count; ++tab) found |= tabs->getTab(tab) == widget && left(0) == left(count - 1);
  };
  FindAllNodeWithNode(Director::getInstance().getRunningScene(), look, true);
  return found;
}

/// The most promising first. Another tab of a column would lead into another page.
std::array<Press, 4> directions(const Widget* focused, const Widget* wanted) {
  const Rect from = focused->getWorldBoundingBox(), to = wanted->getWorldBoundingBox();
  const bool leavesTabs = isInColumnOfTabs(focused) && !isInColumnOfTabs(wanted);
  const bool above = to.center().y > from.center().y, toTheRight = to.center().x > from.center().x;
  const Press vertical = above ? Press::up : Press::down, horizontal = toTheRight ? Press::right : Press::left;
  const Press notVertical = above ? Press::down : Press::up, notHorizontal = toTheRight ? Press::left : Press::right;
  // y grows upwards. With the focus at y 100 to 150, a target to the right whose centre is at 120
  // lies in the same row and gives right, down, up, left. One whose centre is at 300 gives up,
  // right, left, down.
  const bool inOneRow = to.center().y <= from.top() && to.center().y >= from.y;
  if (inOneRow || leavesTabs) return {horizontal, vertical, notVertical, notHorizontal};
  return {vertical, horizontal, notHorizontal, notVertical};
}

}  // namespace

void PrintTo(By by, std::ostream* out) {
  *out << (by == By::touch ? "touch" : by == By::keys ? "keys" : "gamepad");
}

// Both the callback and take() lock, so a name may be reported while the test collects.
struct WholeClientTest::MissingPictures {
  MissingPictures() {
    watchMissing([this](const std::string& name) {
      const std::lock_guard lock(mutex);
      names.insert(name);
    });
  }
  // The callback holds `this` and must not outlive it.
  ~MissingPictures() { watchMissing(nullptr); }
  // Empties the set as well, so a name is blamed on the first look after it went missing and not
  // on later ones.
  std::set<std::string> take() {
    const std::lock_guard lock(mutex);
    return std::exchange(names, {});
  }

  std::mutex mutex;
  std::set<std::string> names;
};

WholeClientTest::WholeClientTest() : missing_(std::make_unique<MissingPictures>()) {}

// The body runs before the members are destroyed, so the client's texts can still be read here,
// whichever way the test ended.
WholeClientTest::~WholeClientTest() {
  if (HasFailure()) ADD_FAILURE() << "In the end it showed, from the top:" << allTexts(client);
  EXPECT_THAT(client.web.unknownActions(), testing::IsEmpty()) << "The demo service has no row for these";
}

// --- Getting there

bool WholeClientTest::loggedIn() {
  // A running scene means that an earlier call has launched the client; a second launch is
  // skipped.
  if (Director::getInstance().getRunningScene()) return true;
  client.launch();
  UserProfile::setPreVersionName(Global::getVersionName());  // no guide
  if (!waitFor([] { return runningScreenKind() == ScreenKind::home; })) return false;
  settle();
  return waitFor([] { return NLS::getInstance()->WhetherRunning(); });
}

bool WholeClientTest::open(int action, const std::string& parameters) {
  if (!loggedIn() || !clientActions().run(action, parameters)) return false;
  settle();
  return true;
}

bool WholeClientTest::goHome() {
  // The condition acts too: each round that isn't home and isn't busy takes one step back.
  // choose() returns false for a text that isn't there, and then the back key is hit. The four
  // frames let that step show before the next round judges the screen.
  return waitFor([this] {
    if (runningScreenKind() == ScreenKind::home && !client.find<Dialog>()) return true;
    if (isBusy()) return false;
    const bool asked = shows(tr("game_menu_exit_observe_tips")) || shows(tr("virtual_controller_cancel_warning"));
    if (!choose(client.findByText(tr(asked ? "common_sure" : "game_menu_exit_observe")))) hit(Press::back);
    for (int i = 0; i < 4; ++i) client.frame(0.1);
    return false;
  });
}

// --- Waiting

bool WholeClientTest::waitFor(const std::function<bool()>& condition) {
  const auto comesTrue = [&] {
    constexpr double quickSeconds = 10, step = 1.0 / 60;
    // About 600 steps with 1.3 ms of sleep each: ten client seconds cost little more than 0.8 real
    // ones, and the sleep leaves time for other threads to answer.
    for (double passed = 0; passed < quickSeconds; passed += step) {
      client.run(step);
      if (condition()) return true;
      std::this_thread::sleep_for(std::chrono::microseconds(1300));
    }
    // Any faster, and the client's own limits would run out on a busy machine.
    return client.runUntil(condition, 60);
  };
  // A condition that already holds costs no waiting beyond the short pause below. It may be called
  // hundreds of times, so one with side effects must bear that.
  if (!condition() && !comesTrue()) return false;
  client.run(0.05);  // nobody acts in the very frame in which he sees it
  return true;
}

bool WholeClientTest::waitForText(const std::string& text) {
  return waitFor([&] { return shows(text); });
}

bool WholeClientTest::waitForRequest(const std::string& action, int count) {
  return waitFor([&] { return client.web.count(action) >= count; });
}

bool WholeClientTest::isBusy() const {
  const auto loads = [](Node* node) {
    const auto* page = dynamic_cast<LoadState*>(node);
    return page && page->isLoading();
  };
  return client.find<LoadingDialog>() || client.find<DialogWaiting>() || client.findIf(loads);
}

// FAIL() leaves this method only; the test itself runs on to its next check.
void WholeClientTest::settle() {
  client.run(0.05);
  // What slides in may start loading in its turn, so the spinners are looked for again after each
  // slide.
  do {
    if (!waitFor([this] { return !isBusy(); })) FAIL() << "The spinner stays";
    client.run(slideSeconds);
  } while (isBusy());
}

// --- Seeing

demo::Query WholeClientTest::lastRequest(const std::string& action) const {
  // Kept in a local so that both reverse iterators belong to the same container.
  const auto queries = client.web.queries();
  const auto last = std::find_if(queries.rbegin(), queries.rend(), [&](auto& query) { return query.action == action; });
  return last == queries.rend() ? demo::Query() : *last;
}

void WholeClientTest::expectWhole(const std::string& name) {
  const auto anyPicture = [this](AnyImageView::Progress progress) {
    return client.findIf([&](Node* node) { return isPicture(node, progress); }) != nullptr;
  };
  // First the slide, so that the pictures of an arriving page exist before they are asked about.
  client.run(slideSeconds);
  // In real time: what shows for a moment only is still there afterwards.
  EXPECT_TRUE(client.runUntil([&] { return !anyPicture(AnyImageView::Progress::underWay); }, 60)) << name;
  EXPECT_FALSE(anyPicture(AnyImageView::Progress::failed)) << name << " shows a picture that the service doesn't have";
  EXPECT_THAT(missing_->take(), testing::IsEmpty()) << "missing up to " << name;
  // The whole text has to match, with a letter first and at least one underscore: "common_sure" is
  // taken for a key, "VIP" and "3 of_5" are not.
  static const std::regex key("[A-Za-z][A-Za-z0-9]*(_[A-Za-z0-9]+)+");
  client.findIf([&](Node* node) {
    EXPECT_FALSE(std::regex_match(textOf(node), key)) << name << " shows " << textOf(node);
    return false;
  });
}

void WholeClientTest::lookAt(const std::string& name) {
  expectWhole(name);
  const std::string suite = testing::UnitTest::GetInstance()->current_test_info()->test_suite_name();
  // "By/TasksWalk" gives "TasksWalk". Without a slash find() returns npos, and npos + 1 is 0, so
  // the whole name stays.
  const std::string folder = "looks/" + suite.substr(suite.find('/') + 1);
  const std::string prefix = by == By::touch ? "" : testing::PrintToString(by) + "-";
  files::createFolder(folder);
  EXPECT_TRUE(client.picture(folder + "/" + prefix + name + ".png"));
  // Asked once more, because drawing can miss pictures that the check before it couldn't know of.
  EXPECT_THAT(missing_->take(), testing::IsEmpty()) << "missing when " << name << " is drawn";
}

// --- Doing

void WholeClientTest::hit(Press key) {
  // Both arrays are indexed by Press, so their order must follow the enum, and a new Press needs
  // an entry in each.
  constexpr int keys[] = {KEY_LEFT_ARROW, KEY_RIGHT_ARROW, KEY_UP_ARROW, KEY_DOWN_ARROW, KEY_ENTER, KEY_BACK};
  constexpr int buttons[] = {BUTTON_DPAD_LEFT, BUTTON_DPAD_RIGHT, BUTTON_DPAD_UP, BUTTON_DPAD_DOWN, BUTTON_A, BUTTON_B};
  by == By::gamepad ? client.pad(buttons[static_cast<int>(key)]) : client.key(keys[static_cast<int>(key)]);
}

void WholeClientTest::press(Press key, int times) {
  for (int i = 0; i < times; ++i) {
    hit(key);
    client.run(slideSeconds);
  }
}

bool WholeClientTest::moveFocusTo(Node* target) {
  // Holds a reference, since the client runs between the steps and may drop the widget from its
  // screen.
  const RefPtr<Widget> wanted = focusableAround(target);
  if (!wanted) return false;
  // After a touch the first direction only shows the focus.
  if (FocusManager::getFocusMode() == FocusManager::FOCUS_MODE_TOUCH) press(Press::down);
  std::map<const Widget*, size_t> visits;
  for (int steps = 0; steps < 60; ++steps) {
    const Widget* focused = FocusManager::GetFocusWidget();
    if (focused == wanted.get()) return true;
    if (!focused) {  // any direction brings it, unless the client is waiting
      isBusy() ? settle() : press(Press::down);
      continue;
    }
    // Whoever comes to a place again tries another way from there.
    const auto ways = directions(focused, wanted.get());
    // The first visit to a widget tries the best direction, the second the next best, and the
    // fifth starts over. This gets out of loops in which the focus jumps between two places, and
    // the 60 steps bound the rest.
    press(ways[visits[focused]++ % ways.size()]);
  }
  return false;
}

bool WholeClientTest::choose(Node* target) {
  if (!target) return false;
  if (findTopDialog())
    client.run(isOfferNew() || arePricesNew() ? 1.1 : comesTooSoon() ? 0.4 : 0.05);  // to see what has come
  if (by != By::touch) {
    if (!moveFocusTo(target)) return false;
    press(Press::enter);
    return true;
  }
  // A finger reaches only what is on the screen, so a target that is scrolled out of it gives
  // false. The focus has no such limit here.
  if (!Rect({}, Director::designSize).contains(target->getWorldBoundingBox().center())) return false;
  client.tap(target);
  client.run(slideSeconds);
  return true;
}

bool WholeClientTest::choose(const std::string& text) {
  // The node is looked up again after the wait, as the one that ended it may have been replaced.
  return waitFor([&] { return shows(text) && !isBusy(); }) && choose(client.findByText(text));
}

bool WholeClientTest::fill(const std::string& hint, const std::string& text) {
  TextInput* input = nullptr;
  const auto hasHint = [&](Node* node) {
    const auto* field = dynamic_cast<TextInput*>(node);
    return field && field->getPlaceHolder() == hint;
  };
  // An assignment, not a comparison: the condition stores the field that it finds. The cast holds
  // because hasHint accepts nothing but a TextInput, and null stays null.
  if (!waitFor([&] { return (input = static_cast<TextInput*>(client.findIf(hasHint))); })) return false;
  settle();
  input->setText("");
  if (!choose(input)) return false;
  client.type(text);
  client.key(KEY_BACK);
  client.run(0.3);
  // False as well when the field has changed or cut the text.
  return input->getText() == text;
}
