/*
 * Drives real widgets with simulated fingers and checks what they report, in which order and how
 * they look. Handlers and overridden hooks append short lines to one shared list, and each
 * expectation compares that list as a whole, so an extra, missing or misplaced call fails a test.
 * Taking the list also empties it, so an expectation covers only what came after the last take.
 * The fixture first clears the list, then starts a new scene and runs the driver before it asks
 * for the running scene, on which the tests build their widgets.
 */
#include <gmock/gmock.h>

#include "event/EventDispatcher.h"
#include "scene/Director.h"
#include "scene/VirtualScene.h"
#include "testing/Driver.h"
#include "widget/Layout.h"
#include "widget/Widget.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

std::vector<std::string> heard;

/// Writes down all that happens to it.
class Probe : public Widget {
 public:
  // The anchor at 0, 0 makes the origin of the box the probe's corner, so {100, 100, 100, 100}
  // covers 100 to 200 on both axes. The tests rely on this when they pick points just inside or
  // outside an edge.
  static Probe* create(const std::string& name, Node* parent, const Rect& box) {
    auto* probe = make<Probe>();
    probe->setName(name);
    probe->setAnchorPoint(0, 0);
    probe->setPosition(box.origin());
    probe->setContentSize(box.size());
    probe->setTouchEnabled(true);
    probe->addTouchEventListener([](Widget* widget, TouchPhase phase) {
      // The numeric value of the phase is the index, so the names must stay in the order of the
      // enum and a new phase needs a name here.
      static const char* const names[] = {"began", "moved", "ended", "cancelled", "dropped"};
      heard.push_back(widget->getName() + " " + names[static_cast<int>(phase)]);
    });
    probe->addClickEventListener([](Widget* widget) { heard.push_back(widget->getName() + " clicked"); });
    parent->addChild(probe);
    return probe;
  }
  void onPressStateChangedToNormal() override { look = "normal"; }
  void onPressStateChangedToPressed() override { look = "pressed"; }
  void onPressStateChangedToDisabled() override { look = "disabled"; }
  void onFocusStateChanged(bool focused) override { heard.push_back(getName() + (focused ? " focused" : " blurred")); }

  // Holds the last press state that a hook reported, and is empty until the first one.
  std::string look;

 protected:
  // Doesn't call the base version, yet "ended" or "cancelled" still follows "lifted" in the log,
  // so the outcome of a press doesn't depend on this hook.
  void onTouchEnded(const Touch&, Event&) override { heard.push_back(getName() + " lifted"); }
};

/// Scrolls, in its own way, with fingers that went 10 points up or down.
class Scroller : public Layout {
 public:
  static Scroller* create() { return make<Scroller>(); }
  float scrolled = 0;
  std::function<void()> onScrolled;

 protected:
  // Returning true takes the finger over for scrolling. Phases other than a move are only noted,
  // and whatever isn't a beginning is noted as "left".
  bool interceptTouch(TouchPhase phase, const Touch& touch, Widget*) override {
    if (phase != TouchPhase::moved) {
      heard.push_back(getName() + (phase == TouchPhase::began ? " offered" : " left"));
      return false;
    }
    if (std::abs(touch.point.y - touch.start.y) < 10) return false;
    // The threshold counts from where the finger landed, but only the latest step is added. A
    // finger going from 50 to 55 to 70 scrolls 15, not 20, because the first 5 points were below
    // the threshold.
    scrolled += touch.point.y - touch.previous.y;
    // Runs in the middle of the interception, which lets a test remove the touched child at that
    // very moment.
    if (onScrolled) onScrolled();
    return true;
  }
};

class WidgetTest : public testing::Test {
 protected:
  WidgetTest() {
    heard.clear();
    Director::getInstance().runWithScene(make<NorvaVirtualScene>());
    driver.run();
    screen = Director::getInstance().getRunningVirtualScene();
  }
  std::vector<std::string> take() { return std::exchange(heard, {}); }

  Driver driver;
  Node* screen = nullptr;
};

TEST_F(WidgetTest, ATapClicksAndADragDoesNot) {
  Probe* probe = Probe::create("a", screen, {100, 100, 100, 100});
  driver.tap(Point{150, 150});
  EXPECT_THAT(take(), ElementsAre("a began", "a lifted", "a ended", "a clicked"));

  struct Case {
    const char* what;
    Point to;
    const char* lookBeforeLifting;
    bool clicks;
  };
  // Each press starts at {170, 150} in a probe that ends at 200. Going 10 points keeps the press,
  // going about 73 points loses it although the finger is still inside, and {201, 150} is one
  // point past the right edge.
  const Case cases[] = {{"a trembling finger", {180, 150}, "pressed", true},
                        {"dragged inside", {110, 191}, "normal", false},
                        {"lifted outside", {201, 150}, "normal", false}};
  for (const Case& c : cases) {
    SCOPED_TRACE(c.what);
    driver.touchDown({170, 150});
    EXPECT_EQ(probe->look, "pressed");
    driver.touchMove(c.to);
    EXPECT_EQ(probe->look, c.lookBeforeLifting);
    driver.touchUp();
    EXPECT_EQ(probe->look, "normal");
    if (c.clicks)
      EXPECT_THAT(take(), ElementsAre("a began", "a moved", "a lifted", "a ended", "a clicked"));
    else
      EXPECT_THAT(take(), ElementsAre("a began", "a moved", "a lifted", "a cancelled"));
  }
}

TEST_F(WidgetTest, OnlyWhatShowsAndIsSwitchedOnIsHit) {
  Probe::create("below", screen, {0, 0, 400, 400});
  auto* box = Layout::create();
  box->setContentSize(100, 100);
  screen->addChild(box);
  Probe* probe = Probe::create("a", box, {0, 0, 200, 200});
  // Returns the last entry only, since a full tap leaves four and the click comes last. An empty
  // string means that nobody was hit.
  const auto clicked = [&](Point point) {
    driver.tap(point);
    const auto log = take();
    return log.empty() ? "" : log.back();
  };
  // The point lies outside the box, which ends at 100, but inside the probe, which reaches to 200.
  // The probe gets it until the box clips, and then the touch falls through to the widget below.
  EXPECT_EQ(clicked({150, 50}), "a clicked");
  box->setClippingEnabled(true);
  EXPECT_EQ(clicked({150, 50}), "below clicked");
  EXPECT_EQ(clicked({50, 50}), "a clicked");
  box->setVisible(false);
  EXPECT_EQ(clicked({50, 50}), "below clicked");
  box->setVisible(true);
  probe->setTouchEnabled(false);
  EXPECT_EQ(clicked({50, 50}), "below clicked");
  probe->setTouchEnabled(true);
  probe->setEnabled(false);
  EXPECT_EQ(probe->look, "disabled");
  EXPECT_EQ(clicked({50, 50}), "below clicked");
  probe->setEnabled(true);
  // Being dark changes the look alone. Unlike a widget that isn't enabled, this one still takes
  // the click.
  probe->setBright(false);
  EXPECT_EQ(probe->look, "disabled");
  EXPECT_EQ(clicked({50, 50}), "a clicked");

  // Without swallowing, the touch goes on to the widget behind. The front one comes first in each
  // phase, and its click is reported before the one behind hears of the lifting.
  probe->setSwallowTouches(false);
  driver.tap(Point{50, 50});
  EXPECT_THAT(take(), ElementsAre("a began", "below began", "a lifted", "a ended", "a clicked", "below lifted",
                                  "below ended", "below clicked"));
}

TEST_F(WidgetTest, EachFingerWorksItsOwnWidget) {
  Probe::create("a", screen, {0, 0, 100, 100});
  Probe::create("b", screen, {200, 0, 100, 100});
  driver.touchDown({50, 50}, 0);
  driver.touchDown({250, 50}, 1);
  driver.touchDown({60, 60}, 2);  // a second one on "a" does nothing
  // Lifting the extra finger mustn't end the press that finger 0 still has on "a".
  driver.touchUp(2);
  driver.touchUp(0);
  driver.touchUp(1);
  EXPECT_THAT(take(), ElementsAre("a began", "b began", "a lifted", "a ended", "a clicked", "b lifted", "b ended",
                                  "b clicked"));
}

TEST_F(WidgetTest, AHandlerMayEndItsOwnWidget) {
  Probe* probe = Probe::create("a", screen, {0, 0, 100, 100});
  // Takes the place of the logging listener from create, which is why no "a began" or "a ended" is
  // expected. The click must still arrive although the widget has just been taken out of its
  // parent.
  probe->addTouchEventListener([](Widget* widget, Widget::TouchPhase phase) {
    if (phase == Widget::TouchPhase::ended) widget->removeFromParent();
  });
  probe->addClickEventListener([name = std::string("a long name that needs memory")](Widget* widget) {
    // Clears the very handler that is running. Its captured string is used afterwards, so the
    // handler has to stay alive until it returns.
    widget->addClickEventListener(nullptr);
    heard.push_back(name);
  });
  driver.tap(Point{50, 50});
  EXPECT_THAT(take(), ElementsAre("a lifted", "a long name that needs memory"));
}

TEST_F(WidgetTest, AHandlerRemembersFromClickToClick) {
  Probe* probe = Probe::create("a", screen, {0, 0, 100, 100});
  // The count lives inside the handler. If each click ran a fresh copy of it, both would report 1.
  probe->addClickEventListener([count = 0](Widget*) mutable { heard.push_back(std::to_string(++count)); });
  probe->click();
  probe->click();
  EXPECT_THAT(take(), ElementsAre("1", "2"));
}

TEST_F(WidgetTest, AWidgetThatLeavesTheStageLetsGoOfItsFinger) {
  // The reference keeps the probe alive while it has no parent, as it is added again below.
  const RefPtr<Probe> probe = Probe::create("a", screen, {0, 0, 100, 100});
  driver.touchDown({50, 50});
  probe->removeFromParent();
  EXPECT_EQ(probe->look, "normal");
  // It is back under the finger before the lifting, which must nevertheless go unheard. The tap
  // after that shows that the probe isn't left stuck with the old finger.
  screen->addChild(probe.get());
  driver.touchUp();
  EXPECT_THAT(take(), ElementsAre("a began"));
  driver.tap(Point{50, 50});
  EXPECT_THAT(take(), ElementsAre("a began", "a lifted", "a ended", "a clicked"));
}

TEST_F(WidgetTest, AFingerThatIsTakenAwayFinishesNothing) {
  Probe* probe = Probe::create("a", screen, {0, 0, 100, 100});
  // Ends the presses from outside. The widget hears "dropped" instead of "cancelled", and the
  // later lifting reaches it no more.
  const auto takeAway = [this] { EventDispatcher::getInstance().endPresses(screen); };
  driver.touchDown({50, 50});
  driver.touchMove({50, 95});
  takeAway();
  driver.touchUp();
  EXPECT_THAT(take(), ElementsAre("a began", "a moved", "a dropped"));

  // Also while it lands, as by a dialog that its own handler opens.
  const Widget::TouchHandler log = probe->getTouchEventListener();
  // Adding a listener replaces the one before, so the old one was fetched first and is called from
  // here. It runs before the press is ended, which puts "a began" ahead of "a dropped".
  probe->addTouchEventListener([=](Widget* widget, TouchPhase phase) {
    log(widget, phase);
    if (phase == TouchPhase::began) takeAway();
  });
  driver.tap(Point{50, 50});
  EXPECT_THAT(take(), ElementsAre("a began", "a dropped"));
  EXPECT_EQ(probe->look, "normal");
}

TEST_F(WidgetTest, AViewScrollsFromAnyChildEvenOneThatGoes) {
  auto* outer = Scroller::create();
  outer->setName("outer");
  outer->setContentSize(400, 400);
  screen->addChild(outer);
  auto* inner = Scroller::create();
  inner->setName("inner");
  inner->setContentSize(400, 400);
  inner->setTouchEnabled(true);
  outer->addChild(inner);
  Probe* row = Probe::create("row", inner, {0, 0, 400, 100});
  row->setSwallowTouches(false);  // the inner view then holds the finger too, and still hears it once

  driver.touchDown({50, 50});
  driver.touchMove({50, 55});
  EXPECT_EQ(row->look, "pressed");
  // The finger is now 20 points from its start, so the inner view takes it. The row loses its
  // pressed look at once, but hears "cancelled" only when the finger lifts. The outer view stays
  // at 0 because the inner one took the move.
  driver.touchMove({50, 70});
  EXPECT_EQ(row->look, "normal");
  driver.touchUp();
  EXPECT_EQ(inner->scrolled, 15);
  EXPECT_EQ(outer->scrolled, 0);
  EXPECT_THAT(take(), ElementsAre("inner offered", "outer offered", "row began", "row moved", "row moved", "inner left",
                                  "outer left", "row lifted", "row cancelled"));

  for (const bool swallows : {true, false}) {
    SCOPED_TRACE(swallows);
    row->removeFromParent();
    inner->scrolled = 0;
    row = Probe::create("row", inner, {0, 0, 400, 100});
    row->setSwallowTouches(swallows);
    // With steps of 10 the row goes on the third move, when the total reaches 30. The other two
    // moves must still scroll, up to 50.
    inner->onScrolled = [&] {
      if (inner->scrolled > 20) row->removeFromParent();
    };
    driver.touchDown({50, 50});
    for (float y = 60; y <= 100; y += 10) driver.touchMove({50, y});
    EXPECT_EQ(inner->scrolled, 50);
    EXPECT_EQ(outer->scrolled, 0);
    // Drops what the moves left, so that the lifting is checked alone: both views hear it, the
    // removed row doesn't.
    take();
    driver.touchUp();
    EXPECT_THAT(take(), ElementsAre("inner left", "outer left"));
  }
}

TEST_F(WidgetTest, FocusHasOneHolderAndTellsBoth) {
  Probe* a = Probe::create("a", screen, {0, 0, 100, 100});
  Probe* b = Probe::create("b", screen, {0, 0, 100, 100});
  // A null widget means that nobody holds the focus on that side of the change.
  const auto name = [](Widget* widget) { return widget ? widget->getName() : "none"; };
  for (Widget* widget : {a, b})
    widget->setFocusChangedCallback([=](Widget* lost, Widget* gained) {
      heard.push_back(widget->getName() + " sees " + name(lost) + " to " + name(gained));
    });
  auto* listener = FocusListener::create();
  listener->onFocusChanged = [=](Widget* lost, Widget* gained) {
    heard.push_back("event " + name(lost) + " to " + name(gained));
  };
  EventDispatcher::getInstance().addListener(listener, screen);

  a->requestFocus();
  // Asking again while holding the focus reports nothing. A real change tells the loser first,
  // then the gainer, and the listener last.
  a->requestFocus();
  b->requestFocus();
  EXPECT_THAT(take(),
              ElementsAre("a sees none to a", "event none to a", "a sees a to b", "b sees a to b", "event a to b"));
  EXPECT_EQ(Widget::getFocusHolder(), b);
  a->setLeftFocusWidget(b);
  // INVALIDP is a marker that comes back as it was set, distinct from null, which is what a
  // neighbour that has gone turns into.
  a->setRightFocusWidget(Widget::INVALIDP);
  EXPECT_EQ(a->getNextFocus(Widget::Direction::left), b);
  b->removeFromParent();
  driver.run();
  EXPECT_EQ(Widget::getFocusHolder(), nullptr);
  EXPECT_EQ(a->getNextFocus(Widget::Direction::left), nullptr);
  EXPECT_EQ(a->getNextFocus(Widget::Direction::right), Widget::INVALIDP);

  a->setFocused(true);
  // Unlike requestFocus, this calls the hook even when nothing changes, and neither the callbacks
  // nor the listener hear of it.
  a->setFocused(true);
  EXPECT_THAT(take(), ElementsAre("a focused", "a focused"));
  a->setHighlighted(true);
  EXPECT_EQ(a->look, "pressed");
  a->setHighlighted(false);
  EXPECT_EQ(a->look, "normal");
}

}  // namespace
}  // namespace engine
