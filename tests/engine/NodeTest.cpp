/*
 * Exercises the scene tree: entering and leaving, drawing order, measures, colours, timers,
 * actions and layers. The fixture shows a scene, and time moves only when a test says so:
 * driver.run goes on in frames of 1/60 s, Director::step makes one frame of any length. Witness
 * nodes write +, - and ~ with their name into a log as they enter, leave and die, so whole
 * sequences can be compared. A new node stays alive in a release pool until a frame has run; after
 * that the tree or a RefPtr must hold it.
 */
#include "scene/Node.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Lifetime.h"
#include "base/MainThread.h"
#include "scene/Action.h"
#include "scene/Director.h"
#include "scene/Layer.h"
#include "scene/VirtualScene.h"
#include "testing/Driver.h"
#include "widget/ListView.h"

using namespace engine;

namespace {

/// Notes what happens to it.
class Witness : public Node {
 public:
  static Witness* create(std::vector<std::string>& log, const std::string& name) {
    auto* node = make<Witness>(log);
    node->setName(name);
    return node;
  }
  explicit Witness(std::vector<std::string>& log) : log_(log) {}
  ~Witness() override { log_.push_back("~" + getName()); }
  // Writes its line before the base class lets the children enter, so a parent stands before its
  // children in the log; afterEnter runs when the children have entered.
  void onEnter() override {
    log_.push_back("+" + getName());
    Node::onEnter();
    if (afterEnter) afterEnter();
  }
  // Here beforeExit runs while the children are still on stage, since the base class takes them
  // out afterwards.
  void onExit() override {
    log_.push_back("-" + getName());
    if (beforeExit) beforeExit();
    Node::onExit();
  }
  std::function<void()> afterEnter, beforeExit;

 private:
  // Belongs to the test and must outlive the node, whose destructor still writes to it.
  std::vector<std::string>& log_;
};

void expectNear(Point a, Point b) {
  EXPECT_NEAR(a.x, b.x, 0.01);
  EXPECT_NEAR(a.y, b.y, 0.01);
}

}  // namespace

/// A screen on show.
class NodeTest : public testing::Test {
 protected:
  // The members below are all made by the time this body runs.
  NodeTest() { Director::getInstance().runWithScene(screen.get()); }

  // Declared before the screen and thus destroyed after it, so nodes that die with the screen can
  // still write.
  std::vector<std::string> log;
  Driver driver;
  RefPtr<NorvaVirtualScene> screen = make<NorvaVirtualScene>();
};

// --- Tree

TEST_F(NodeTest, EntersInsideAddChildAndChildrenBeforeTheBaseReturns) {
  auto* parent = Witness::create(log, "parent");
  auto* child = Witness::create(log, "child");
  parent->addChild(child);
  parent->afterEnter = [&] { EXPECT_TRUE(child->isRunning()); };
  EXPECT_FALSE(parent->isRunning());
  screen->addChild(parent);
  EXPECT_EQ(log, (std::vector<std::string>{"+parent", "+child"}));
  parent->removeFromParent();
  // Without a parent this does nothing, and no second - appears in the log.
  parent->removeFromParent();
  EXPECT_EQ(log, (std::vector<std::string>{"+parent", "+child", "-parent", "-child"}));
  driver.run();
  EXPECT_EQ(log.size(), 6u) << "the release pool frees both";
}

TEST_F(NodeTest, HandlersMayChangeTheTreeWhileItEntersAndLeaves) {
  auto* parent = Witness::create(log, "parent");
  auto* first = Witness::create(log, "first");
  auto* second = Witness::create(log, "second");
  parent->addChild(first);
  parent->addChild(second);
  // Runs while the parent is still letting its children enter. The added node enters at once,
  // first leaves again, and second is gone before its turn, so it has neither a + nor a - in the
  // log.
  first->afterEnter = [&] {
    parent->addChild(Witness::create(log, "added"));
    first->removeFromParent();
    second->removeFromParent();
  };
  // Removes a node that is already being removed: it must neither leave twice nor keep the added
  // child from leaving.
  parent->beforeExit = [&] { parent->removeFromParent(); };
  screen->addChild(parent);
  screen->removeAllChildren();
  driver.run();
  EXPECT_EQ(log, (std::vector<std::string>{"+parent", "+first", "+added", "-first", "-parent", "-added", "~parent",
                                           "~first", "~second", "~added"}));
}

TEST_F(NodeTest, AChildThatLeavesMayTakeItsParentAlong) {
  auto* list = ListView::create();
  auto* row = Widget::create();
  auto* last = Witness::create(log, "last");
  row->addChild(last);
  list->addChild(row);
  screen->addChild(list);
  driver.run();  // from now on only the tree holds them
  // The row is leaving the list when its child throws out the list itself, which nothing else
  // holds any more. The list must last until removeItem has returned.
  last->beforeExit = [&] { list->removeFromParent(); };
  list->removeItem(0);
  EXPECT_TRUE(screen->getChildren().empty());
  EXPECT_EQ(log, (std::vector<std::string>{"+last", "-last", "~last"}));

  log.clear();
  auto* dialog = Witness::create(log, "dialog");
  auto* button = Witness::create(log, "button");
  dialog->addChild(button);
  screen->addChild(dialog);
  button->beforeExit = [&] { dialog->removeFromParent(); };
  button->removeFromParent();
  // The button leaves once although both removals reach it. No ~ follows, as no frame has run and
  // the release pool still holds both.
  EXPECT_EQ(log, (std::vector<std::string>{"+dialog", "+button", "-button", "-dialog"}));
}

TEST_F(NodeTest, DrawingOrderIsZOrderThenOrderOfAddingAndLeavesTheChildrenAlone) {
  Node* nodes[4];
  // The second node gets the largest int as its order and the others 0; the tags are 0, 1, 0, 1,
  // so nodes 1 and 3 share a tag.
  for (int i = 0; i < 4; ++i) screen->addChild(nodes[i] = Node::create(), i == 1 ? 2147483647 : 0, i % 2);
  nodes[0]->setLocalZOrder(1);
  EXPECT_EQ(screen->childrenInDrawingOrder(), (std::vector<Node*>{nodes[2], nodes[3], nodes[0], nodes[1]}));
  // Back among equals it stands first again, because the order of adding counts and not the time
  // of the last change.
  nodes[0]->setLocalZOrder(0);
  EXPECT_EQ(screen->childrenInDrawingOrder(), (std::vector<Node*>{nodes[0], nodes[2], nodes[3], nodes[1]}));
  EXPECT_EQ(screen->getChildren()[1].get(), nodes[1]);
  EXPECT_EQ(screen->getChildByTag(1), nodes[1]) << "the first added wins";
}

TEST_F(NodeTest, TellsWhenItEnds) {
  Node* gone = nullptr;
  bool stopped = false;
  // Shared with the node, so it can still be asked when the node is gone.
  std::shared_ptr<const bool> alive;
  {
    const auto node = RefPtr<Node>::adopt(new Node);
    alive = node->aliveFlag();
    node->setDestructionHook([&](Node* node) { gone = node; });
    node->lifetime().atEnd([&] { stopped = true; });
    EXPECT_TRUE(node->hasDestructionHook() && *alive);
  }
  EXPECT_TRUE(gone && !*alive && stopped);
}

// --- Measures

TEST(NodeMeasures, GoThroughAllParentsAtOnce) {
  const RefPtr<Node> parent = Node::create(), child = Node::create();
  parent->addChild(child.get());
  parent->setContentSize(200, 100);
  parent->setAnchorPoint(0.5, 0.5);
  parent->setPosition(500, 300);
  parent->setScale(2);
  child->setContentSize(10, 20);
  child->setAnchorPoint(1, 0);
  child->setPosition(50, 40);
  EXPECT_EQ(child->getBoundingBox(), Rect(40, 40, 10, 20));
  // Scaled by 2 around its middle at (500, 300), the parent has its corner at (300, 200). The
  // child's box at (40, 40) therefore starts at 300 + 2 * 40 = 380 and 200 + 2 * 40 = 280 and
  // doubles its size. In the window y counts from the top: 1080 - 280 - 40 = 760.
  EXPECT_EQ(child->getWorldBoundingBox(), Rect(380, 280, 20, 40));
  EXPECT_EQ(child->getWindowBoundingBox(), Rect(380, 760, 20, 40));
  parent->setRotation(90);  // clockwise: what lay to the right lies below
  // The point lies 100 to the right of the anchor, 200 after scaling; the quarter turn puts it 200
  // below (500, 300).
  expectNear(parent->convertToWorldSpace({200, 50}), {500, 100});
  expectNear(child->convertToNodeSpace(child->convertToWorldSpace({3, 4})), {3, 4});
  child->setScale(0);
  // A scale of 0 can't be undone, so the point must land outside the node, or something invisible
  // could be hit.
  EXPECT_FALSE(Rect({}, child->getContentSize()).contains(child->convertToNodeSpace({1, 1})));
}

TEST(NodeMeasures, ALayerLiesByItsCornerWhateverItsAnchor) {
  const RefPtr<Layer> layer = Layer::create();
  layer->setAnchorPoint(0.5, 0.5);
  EXPECT_EQ(layer->getBoundingBox(), Rect(0, 0, 1920, 1080));
  layer->setScale(0.5);
  // The position names the corner, but scaling holds the middle (960, 540) in place: half of 1920
  // x 1080 starts at 960 - 480 and 540 - 270.
  EXPECT_EQ(layer->getBoundingBox(), Rect(480, 270, 960, 540)) << "but scales around it";
}

TEST(NodeLook, OpacityAndTintReachChildrenOnlyWhereSwitchedOn) {
  const RefPtr<Node> top = Node::create(), middle = Node::create(), leaf = Node::create();
  top->addChild(middle.get());
  middle->addChild(leaf.get());
  top->setOpacity(128);
  middle->setOpacity(128);
  // The fourth value doesn't count as opacity: the middle keeps its 128, as the 64 further down
  // shows.
  middle->setColor({255, 0, 0, 0});
  EXPECT_EQ(leaf->getDisplayedColor(), Color::white);
  top->setCascadeOpacityEnabled(true);
  EXPECT_EQ(leaf->getDisplayedColor(), Color::white) << "the middle passes nothing on";
  middle->setCascadeOpacityEnabled(true);
  // Two half opacities multiply: 128 * 128 / 255 is 64. The red isn't passed on yet, as colour has
  // a switch of its own.
  EXPECT_EQ(leaf->getDisplayedColor(), (Color{255, 255, 255, 64}));
  middle->setCascadeColorEnabled(true);
  EXPECT_EQ(leaf->getDisplayedColor(), (Color{255, 0, 0, 64}));
}

TEST_F(NodeTest, DrawingTellsWhatMoved) {
  struct Drawn : Node {
    void draw(Canvas&, const Transform&, uint32_t flags) override { moved.push_back(flags & movedFlag); }
    std::vector<bool> moved;
  };
  const RefPtr<Node> parent = Node::create();
  const RefPtr<Drawn> child = make<Drawn>();
  parent->addChild(child.get());
  screen->addChild(parent.get());
  driver.run();
  driver.run();
  parent->setPosition(1, 1);
  driver.run();
  parent->setVisible(false);
  parent->setPosition(2, 2);
  driver.run();
  parent->setVisible(true);
  driver.run();
  driver.run();
  // Six frames give five entries, since the hidden one draws nothing. The move made while hidden
  // isn't lost: the first drawing afterwards reports it.
  EXPECT_EQ(child->moved, (std::vector<bool>{true, false, true, true, false}));
}

// --- Timers

TEST_F(NodeTest, TimersKeepTheirRhythm) {
  std::vector<float> every, frames, once;
  screen->schedule(
      "every", [&](float seconds) { every.push_back(seconds); }, 0.1f);
  screen->schedule("frames", [&](float seconds) { frames.push_back(seconds); });
  screen->scheduleOnce("once", 0.5f, [&](float seconds) { once.push_back(seconds); });
  // 0.45 s are 27 frames, and intervals of 0.1 s end four times in them.
  driver.run(0.45);
  EXPECT_EQ(every.size(), 4u);
  EXPECT_EQ(frames.size(), 27u);
  // The same key at 0.45 s replaces the callback but keeps the running interval: the next call
  // comes at 0.5 s, not at 0.55 s.
  screen->schedule(
      "every", [&](float seconds) { every.push_back(seconds); }, 0.1f);
  driver.run(0.05);
  EXPECT_EQ(every.size(), 5u) << "scheduled again, neither double nor late";
  EXPECT_THAT(once, testing::ElementsAre(testing::FloatEq(0.5f)));

  // From 0.5 s to 1.5 s ten intervals end, which makes 15 calls. A timer without an interval gets
  // one call with the length of the whole frame.
  Director::getInstance().step(1);
  EXPECT_EQ(every.size(), 15u) << "one call for each interval of a long frame";
  EXPECT_EQ(frames.size(), 31u);
  EXPECT_FLOAT_EQ(frames.back(), 1);
  EXPECT_FALSE(screen->isScheduled("once"));
  screen->unschedule("every");
  driver.run(1);
  EXPECT_EQ(every.size(), 15u);
}

TEST_F(NodeTest, SchedulingAgainInEachFrameHoldsNothingUp) {
  int frames = 0, seconds = 0;
  for (int i = 0; i < 120; ++i) {
    postToMainThread([&] {
      screen->schedule("frames", [&](float) { ++frames; });
      screen->schedule(
          "seconds", [&](float) { ++seconds; }, 1);
    });
    driver.run();
  }
  // What is scheduled within a frame counts from the next one, so 120 counted frames take 121.
  // Scheduling again each time mustn't set the second back to its start, or it would never end.
  driver.run();
  EXPECT_EQ(frames, 120);
  EXPECT_EQ(seconds, 2);
}

TEST_F(NodeTest, ATimerMayRepeatAfterADelay) {
  std::vector<float> calls;
  // An interval of 1, two repeats and a delay of 0.25 s make three calls. The callback hears 0.25,
  // 1 and 1, its own intervals, even if one frame of 900 s covers them.
  screen->schedule(
      "k", [&](float seconds) { calls.push_back(seconds); }, 1, 2, 0.25f);
  Director::getInstance().step(0.25);
  EXPECT_EQ(calls.size(), 1u);
  Director::getInstance().step(900);
  EXPECT_EQ(calls, (std::vector<float>{0.25f, 1, 1}));
}

TEST_F(NodeTest, TimersRestOffStageAndEndWithCleanUp) {
  const RefPtr<Node> node = Node::create();
  int calls = 0;
  node->schedule(
      "k", [&](float) { ++calls; }, 1);
  driver.run(5);
  screen->addChild(node.get());
  driver.run(0.6);
  // Without cleaning up, the timer rests with 0.6 s counted and needs only 0.4 s more on stage.
  // The plain removal further down ends it for good.
  node->removeFromParent(false);
  driver.run(5);
  EXPECT_EQ(calls, 0);
  screen->addChild(node.get());
  driver.run(0.4);
  EXPECT_EQ(calls, 1) << "goes on where it rested";
  node->removeFromParent();
  screen->addChild(node.get());
  driver.run(5);
  EXPECT_EQ(calls, 1);
}

TEST_F(NodeTest, ATimerMayEndItselfAndItsNode) {
  RefPtr<Node> node = Node::create();
  screen->addChild(node.get());
  std::string log;
  // The texts are too long to be stored inside the string object, so a callback freed while it
  // runs would likely show when it reads text[99]. The node is captured as a plain pointer, so
  // that its timers don't keep it alive.
  node->scheduleOnce("k", 1, [&, node = node.get(), text = std::string(100, 'x')](float) {
    EXPECT_FALSE(node->isScheduled("k"));
    node->scheduleOnce("k", 1, [&, node, text = std::string(100, 'y')](float) {
      node->schedule("later", [&](float) { log += "never"; });
      node->removeFromParent();
      log += text[99];
    });
    // Takes away the timer with y before it was due, so the next one, with z, takes its key and is
    // the one that runs.
    node->unschedule("k");
    node->scheduleOnce("k", 1, [&, node, text = std::string(100, 'z')](float) {
      // Here the tree was the last to hold the node, and its timers end with it; the callback must
      // still be able to finish its next line.
      node->removeFromParent();
      log += text[99];
    });
    log += text[99];
  });
  node.reset();
  driver.run(1);
  EXPECT_EQ(log, "x");
  driver.run(5);
  EXPECT_EQ(log, "xz");
  EXPECT_TRUE(screen->getChildren().empty());
}

TEST_F(NodeTest, WhatStartsInALongFrameCountsFromTheNext) {
  int calls = 0;
  // Posted work runs inside the long frame, so its timer mustn't count those 900 s.
  postToMainThread([&] { screen->scheduleOnce("k", 1, [&](float) { ++calls; }); });
  Director::getInstance().step(900);
  EXPECT_EQ(calls, 0);
  Director::getInstance().step(1);
  EXPECT_EQ(calls, 1);
}

// --- Actions

TEST_F(NodeTest, ActionsChangeTheirNode) {
  struct Case {
    const char* name;
    RefPtr<Action> action;
    std::function<float(Node&)> value;
    float half, whole;
  };
  const auto x = [](Node& node) { return node.getPosition().x; };
  const auto opacity = [](Node& node) { return float(node.getOpacity()); };
  // Each runs for 1 s from x = 10, and half is the value after 0.5 s. In the sequence the null is
  // skipped: 4 from the first move and a third of 6 from the second give 16. Repeat has done two
  // of its four rounds by then, 10 + 8 = 18. The eased move follows a sine: sin(45°) * 100 =
  // 70.71.
  const Case cases[] = {
      {"moveTo", action::moveTo(1, {20, 0}), x, 15, 20},
      {"moveBy", action::moveBy(1, {20, 0}), x, 20, 30},
      {"scaleTo", action::scaleTo(1, 3, 2), [](Node& node) { return node.getScaleX(); }, 2, 3},
      {"rotateBy", action::rotateBy(1, -90), [](Node& node) { return node.getRotation(); }, -45, -90},
      {"fadeOut", action::fadeOut(1), opacity, 128, 0},
      {"sequence", action::sequence({action::moveBy(0.25, {4, 0}), nullptr, action::moveBy(0.75, {6, 0})}), x, 16, 20},
      {"together", action::together({action::moveBy(0.25, {4, 0}), action::fadeTo(1, 55)}), opacity, 155, 55},
      {"repeat", action::repeat(action::moveBy(0.25, {4, 0}), 4), x, 18, 26},
      {"easeOut", action::easeOut(action::moveBy(1, {100, 0})), x, 10 + 70.71f, 110},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.name);
    const RefPtr<Node> node = Node::create();
    node->setPosition(10, 0);
    screen->addChild(node.get());
    node->runAction(c.action.get());
    driver.run(0.5);
    EXPECT_NEAR(c.value(*node), c.half, 0.5);
    EXPECT_TRUE(node->isRunningAction());
    driver.run(0.5);
    // At the end the value must be exact, with nothing left from adding up the frames.
    EXPECT_EQ(c.value(*node), c.whole);
    EXPECT_FALSE(node->isRunningAction());
  }
}

TEST_F(NodeTest, EndlessActionsCarryTimeOnAndStartFromWhereTheNodeStands) {
  const RefPtr<Node> node = Node::create();
  screen->addChild(node.get());
  int rounds = 0;
  node->runAction(action::repeatForever(
      action::sequence({action::moveBy(0.3f, {3, 0}), action::call([&] { ++rounds; }), action::delay(0.1f)})));
  // A round without length could go on forever inside one frame; the step below must return all
  // the same.
  node->runAction(action::repeatForever(action::call([] {})));
  // A round takes 0.4 s, so 4.15 s hold ten rounds of 3 and half of the next move: 31.5.
  Director::getInstance().step(4.15);
  EXPECT_EQ(rounds, 10);
  EXPECT_NEAR(node->getPosition().x, 31.5, 0.01);
  Director::getInstance().step(0.2);
  // At 4.35 s the node stands in the delay. The next move starts at 4.4 s from the new place, and
  // by 4.55 s it has gone half its way, from 0 to 1.5.
  node->setPosition(0, 7);  // between two moves
  Director::getInstance().step(0.2);
  expectNear(node->getPosition(), {1.5, 7});
}

TEST_F(NodeTest, AnActionMayEndItselfAndItsNode) {
  for (const bool remove : {false, true}) {
    RefPtr<Node> node = Node::create();
    screen->addChild(node.get());
    int calls = 0;
    const auto end = [&, node = node.get()] {
      ++calls;
      remove ? node->removeFromParent() : node->stopAllActions();
    };
    node->runAction(action::repeat(
        action::together({action::sequence({action::call(end), action::call(end)}), action::delay(1)}), 3));
    // Leaves the node to the tree, so in the second round its removal frees it while the action is
    // still under way.
    node.reset();
    driver.run(5);
    // Neither the second call in the sequence nor the other repeats may follow once the actions
    // have ended.
    EXPECT_EQ(calls, 1);
  }
  RefPtr<Node> node = Node::create();
  screen->addChild(node.get());
  node->runAction(action::sequence({action::delay(0.1f), action::removeSelf()}));
  driver.run(0.2);
  EXPECT_EQ(node->getParent(), nullptr);
}

// --- Layers

TEST_F(NodeTest, TheLayerSwitcherShowsOneLayer) {
  auto* switcher = LayerSwitcher::create();
  auto* first = Witness::create(log, "first");
  int ticks = 0;
  first->schedule(
      "k", [&](float) { ++ticks; }, 1);
  switcher->addLayer(first);
  switcher->addLayer(Witness::create(log, "second"));
  screen->addChild(switcher);
  driver.run(0.5);
  switcher->switchTo(1);
  // Switching to the layer that is shown already changes nothing, so second enters once.
  switcher->switchTo(1);
  // There is no layer 2: the shown one leaves and none takes its place.
  switcher->switchTo(2);
  driver.run(5);
  switcher->switchTo(0);
  driver.run(0.5);
  EXPECT_EQ(log, (std::vector<std::string>{"+first", "-first", "+second", "-second", "+first"}));
  // The hidden layer is off stage and its timer rests: 0.5 s before and 0.5 s after make the one
  // tick, and the 5 s between don't count.
  EXPECT_EQ(ticks, 1);
}
