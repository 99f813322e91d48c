/*
 * Drives small controls by touch, keys, gamepad and direct calls, and checks their look, layout,
 * focus and callbacks. Each control is put on a stage that turns simulated input into events; its
 * callbacks write into vectors or counters, so a test can tell both what was reported and in which
 * order. Where something slides, the stage has to run until it rests before an exact position can
 * be compared.
 */
#include <gmock/gmock.h>

#include "ui/Build.h"
#include "ui/Stage.h"
#include "ui/controls/CHorizRollLayer.h"
#include "ui/controls/Char5Pad.h"
#include "ui/controls/CheckBoxItem.h"
#include "ui/controls/LayoutButtons.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/tabs/TabWidget.h"

using testing::ElementsAre;

namespace {

TEST(NorvaButtonTest, ItsTitleFollowsTheLook) {
  UiStage stage;
  LayoutButtons* row = add(stage.screen.get(), LayoutButtons::create(), {0, 0, {}, {1000, 0}});
  Button* button = row->setNorvaButton("Start", {}, true);
  const Color green{0, 255, 0, 255};
  EXPECT_EQ(button->getTitleColor(), green);
  button->setHighlighted(true);
  EXPECT_EQ(button->getTitleColor(), Color::white);
  button->setEnabled(false);
  // The highlight was never taken back, yet the disabled look wins over it and the title is green
  // again.
  EXPECT_EQ(button->getTitleColor(), green);
}

TEST(LayoutButtonsTest, SpreadsItsButtonsAndTheFirstThatAsksHasTheFocus) {
  UiStage stage;
  LayoutButtons* row = add(stage.screen.get(), LayoutButtons::create(), {0, 0, {}, {1206, 0}});
  EXPECT_EQ(row->getContentSize().height, 128);
  row->setButton("A", {}, false);
  row->setButton("B", {}, true);
  row->setButton("C", {}, true);
  // The positions fit equal gaps around three buttons 303 wide: (1206 - 909) / 4 = 74.25, and the
  // third begins at 74.25 + 2 * 377.25 = 828.75.
  EXPECT_EQ(row->getButton(0)->getPosition().x, 74.25f);
  EXPECT_EQ(row->getButton(2)->getPosition().x, 828.75f);
  // A did not ask for the focus. B was the first to do so, and C, asking later, does not take it
  // away.
  EXPECT_EQ(FocusManager::GetFocusWidget(), row->getButton(1));
  EXPECT_EQ(row->getButton(3), nullptr);
}

TEST(LayoutButtonsTest, OnlyLongCaptionsAreCut) {
  UiStage stage;
  LayoutButtons* row = add(stage.screen.get(), LayoutButtons::create(), {0, 0, {}, {1000, 0}});
  // Measured before the long caption is added, so the comparison below shows that a long neighbour
  // does not squeeze a short button.
  const float shortWidth = row->setButton("A", {}, false)->getContentSize().width;
  const Button* longOne = row->setButton(std::string(300, 'x'), {}, false);
  EXPECT_EQ(row->getButton(0)->getContentSize().width, shortWidth);
  EXPECT_LE(longOne->getBoundingBox().right(), 1000);
}

TEST(CheckBoxItemTest, TicksAndLeadsBackUpWithinItsDialog) {
  UiStage stage;
  std::vector<bool> heard;
  CheckBoxItem* box = add(stage.screen.get(), CheckBoxItem::create("Remember me"), {100, 100});
  Button* above = addButton(stage.screen.get(), plainButton, "", {1500, 900, anchor::center, {100, 100}});
  box->setOnChangeLisnister([&](bool ticked) { heard.push_back(ticked); });
  stage.tap(box);
  stage.tap(box);
  // Setting the tick in code changes the state but is not reported: only the two taps are heard.
  box->setCheck(true);
  EXPECT_TRUE(box->isCheck());
  EXPECT_THAT(heard, ElementsAre(true, false));
  FocusManager::ChangeFocus(above);
  FocusManager::ChangeFocus(box);
  // Up leads back to where the focus came from.
  EXPECT_EQ(box->getNextFocus(Widget::Direction::up), above);
  // Coming from below, or back from its neighbour, would close the way up.
  FocusManager::ChangeFocus(addButton(stage.screen.get(), plainButton, "", {100, 0, {}, {100, 50}}));
  FocusManager::ChangeFocus(box);
  FocusManager::ChangeFocus(add(stage.screen.get(), CheckBoxItem::create("Log in at once"), {500, 100}));
  FocusManager::ChangeFocus(box);
  EXPECT_EQ(box->getNextFocus(Widget::Direction::up), above);

  Dialog* dialog = Dialog::create();
  CheckBoxItem* inside = CheckBoxItem::create("Don't ask again");
  dialog->setContentNode(inside);
  dialog->show();
  FocusManager::ChangeFocus(inside);
  // The button above lies outside the dialog, so the way up ends here instead of leaving it.
  EXPECT_EQ(inside->getNextFocus(Widget::Direction::up), nullptr);
}

class TabWidgetTest : public testing::Test {
 protected:
  TabWidgetTest() {
    // Set before the tabs are added, so the selection of the first one, from -1 to 0, is heard
    // too.
    tabs->setOnIndexChanged([this](int from, int to) { changes.emplace_back(from, to); });
    for (int i = 0; i < 3; ++i)
      tabs->AddTab(addButton(nullptr, plainButton, "", {0, 0, {}, {200, 80}}), Layout::create());
  }

  UiStage stage;
  TabWidget* tabs = add(stage.screen.get(), TabWidget::create(), {100, 100, {}, {1000, 600}});
  std::vector<std::pair<int, int>> changes;
};

TEST_F(TabWidgetTest, SlidesPagesIn) {
  // Lets the first page come to rest, so that the slide measured next is that of page 2 alone.
  stage.run(0.3);
  stage.tap(tabs->getTab(2));
  EXPECT_THAT(changes, ElementsAre(std::pair(-1, 0), std::pair(0, 2)));
  EXPECT_FALSE(tabs->getNode(0)->isVisible());
  // A page with a higher index comes in from 300 on the right; the tolerance allows for what it
  // has moved since the tap. Going back to page 0 starts at -300 instead.
  EXPECT_NEAR(tabs->getNode(2)->getPosition().x, 300, 25);
  stage.run(0.3);
  EXPECT_EQ(tabs->getNode(2)->getPosition(), Point());
  tabs->setCurrentIndex(0, true);
  EXPECT_EQ(tabs->getNode(0)->getPosition().x, -300);
  // There are three tabs, so index 5 is out of range and changes nothing.
  tabs->setCurrentIndex(5, true);
  EXPECT_EQ(tabs->getCurrentIndex(), 0);

  // Covers the screen and uncovers it in the middle of the slide, which must still end at the
  // origin.
  Director::getInstance().pushScene(make<NorvaVirtualScene>());
  Director::getInstance().popScene();
  stage.run(0.3);
  EXPECT_EQ(tabs->getNode(0)->getPosition(), Point());
}

TEST_F(TabWidgetTest, HasItsStripOnAnySide) {
  // The widget covers 1000 by 600 from (100, 100), a tab is 200 by 80 and the margin is 10. With
  // the strip on top the page keeps 600 - 80 - 10 = 510 in height and the strip begins at 100 +
  // 510 + 10 = 620. On the left the page begins at 100 + 200 + 10 = 310 and is 790 wide. A strip
  // at the side fills from the top, so its first tab is at 700 - 80 = 620.
  const struct {
    TabWidget::TabPosition position;
    Rect page, firstTab;
  } cases[] = {
      {TabWidget::TAB_TOP, {100, 100, 1000, 510}, {100, 620, 200, 80}},
      {TabWidget::TAB_BOTTOM, {100, 190, 1000, 510}, {100, 100, 200, 80}},
      {TabWidget::TAB_LEFT, {310, 100, 790, 600}, {100, 620, 200, 80}},
      {TabWidget::TAB_RIGHT, {100, 100, 790, 600}, {900, 620, 200, 80}},
  };
  stage.run(0.3);
  tabs->setTabNodeMargin(10);
  for (const auto& [position, page, firstTab] : cases) {
    tabs->setTabPosition(position);
    tabs->RefreshLayout();
    EXPECT_EQ(tabs->getNode(0)->getWorldBoundingBox(), page) << position;
    EXPECT_EQ(tabs->getTab(0)->getWorldBoundingBox(), firstTab) << position;
  }
}

TEST_F(TabWidgetTest, TheFocusEntersAtTheCurrentTabAndMaySwitchPages) {
  // It stands over the first tab, which reaches from x 100 to 300. That the focus still enters at
  // tab 2 shows that the current tab counts and not the nearest.
  Button* above = addButton(stage.screen.get(), plainButton, "", {200, 900, anchor::center, {100, 100}});
  tabs->setCurrentIndex(2, false);
  stage.key(KEY_LEFT_CTRL);
  FocusManager::ChangeFocus(above);
  stage.key(KEY_DOWN_ARROW);
  EXPECT_TRUE(tabs->getTab(2)->isFocused());
  stage.key(KEY_LEFT_ARROW);
  EXPECT_TRUE(tabs->getTab(1)->isFocused());
  // Without auto switch the focus moves along the strip while the page stays. With it, the next
  // step to tab 0 also changes the page.
  EXPECT_EQ(tabs->getCurrentIndex(), 2);
  tabs->setAutoSwitch(true);
  stage.key(KEY_LEFT_ARROW);
  EXPECT_EQ(tabs->getCurrentIndex(), 0);
}

class RollerTest : public testing::Test {
 protected:
  RollerTest() {
    setting.setPageChangeCallback([this](int page, CHorizRollLayer*) { chosen.push_back(page); });
    // The default page is set after the callback, yet nothing is reported: the tests find the
    // vector empty until the user chooses.
    setting.setDefaultPage(1);
    row->setData(&setting);
    stage.key(KEY_LEFT_CTRL);
    FocusManager::ChangeFocus(above);
  }

  UiStage stage;
  AdvSetEntity setting{"Resolution", "Sharper needs a better network", {"720p", "1080p", "1440p"}};
  CHorizRollLayer* row = add(stage.screen.get(), CHorizRollLayer::create(), {200, 400});
  // Centred at x 100 while the row is at x 200, so the right arrow leads from here into the row.
  Button* above = addButton(stage.screen.get(), plainButton, "", {100, 459, anchor::center, {100, 100}});
  std::vector<int> chosen;
};

TEST_F(RollerTest, KeysChooseOnlyWhileItHasTheFocus) {
  EXPECT_THAT(chosen, ElementsAre());
  stage.key(KEY_RIGHT_ARROW);  // brings the focus
  EXPECT_TRUE(row->isFocused());
  EXPECT_THAT(chosen, ElementsAre());
  // From page 1 the keys lead to 2, stay at that end, and go back to 1. The gamepad then goes to 0
  // and stays there, so five presses report 2, 1, 0, and the presses at the ends do not move the
  // focus away.
  for (const int key : {KEY_RIGHT_ARROW, KEY_RIGHT_ARROW, KEY_LEFT_ARROW}) stage.key(key);
  stage.pad(BUTTON_DPAD_LEFT);
  stage.pad(BUTTON_DPAD_LEFT);
  EXPECT_THAT(chosen, ElementsAre(2, 1, 0));
  EXPECT_TRUE(row->isFocused());
}

TEST_F(RollerTest, AKeyThatAsksAQuestionAnswersNothingInIt) {
  DialogMessage* question = nullptr;
  row->setPageChangeCallBack([&](int, CHorizRollLayer*) {
    question = askUser(stage.screen.get(), "Buy a membership?", {{"No"}, {"Yes"}});
  });
  FocusManager::ChangeFocus(row);
  // The dialog opens while this key is still being handled. If the same press also reached the
  // dialog, the focus would move from the first button to the second.
  stage.key(KEY_RIGHT_ARROW);
  ASSERT_TRUE(question);
  EXPECT_TRUE(question->getButton(0)->isFocused());
}

TEST_F(RollerTest, ItsCallbackMayRemoveIt) {
  // The roller leaves its parent while it is still handling the tap, so it must cope with being
  // removed within its own callback.
  row->setPageChangeCallBack([](int, CHorizRollLayer* roller) { roller->removeFromParent(); });
  stage.tap(Point{1555, 460});  // its right arrow
  EXPECT_FALSE(stage.find<CHorizRollLayer>());
}

TEST_F(RollerTest, BesideASingleChoiceTheArrowBelongsToTheRow) {
  const AdvSetEntity action("Privacy", "Who may see my page", {"Change"});
  int clicks = 0;
  row->setData(&action);
  row->addClickEventListener([&](Widget*) { ++clicks; });
  // With several choices this point is the right arrow; with just one there is nothing to turn,
  // and the tap counts as a click on the row.
  stage.tap(Point{1555, 460});
  EXPECT_EQ(clicks, 1);
}

TEST_F(RollerTest, SwipesOfMoreThan200TurnAPage) {
  // Exactly 200 is not enough. The next drag covers 250 sideways but 350 upwards, so it is no
  // swipe either.
  stage.drag({900, 450}, {1100, 450});
  stage.drag({900, 450}, {1150, 800});  // as one scrolls a list
  EXPECT_THAT(chosen, ElementsAre());
  // 201 to the right goes back from page 1 to 0, and 300 to the left goes on to 1 again.
  stage.drag({900, 450}, {1101, 450});
  stage.drag({900, 450}, {600, 450});
  EXPECT_THAT(chosen, ElementsAre(0, 1));
}

constexpr EventOf<char> typedEvent{"typed"};

class Char5PadTest : public testing::Test {
 protected:
  Char5PadTest() {
    const std::vector<uint8_t> pixels(100 * 100 * 4);
    SpriteFrameCache::getInstance().addFrame("key", SpriteFrame::create(Texture::create(pixels.data(), 100, 100)));
    on(stage.screen.get(), typedEvent, [this](char character) { typed += character; });
  }
  /// Opens the pad and gives what the input typed.
  std::string after(const std::function<void()>& input) {
    // The fixture keeps a reference, so a pad that has closed can still be asked for its parent.
    // The next call replaces it.
    pad = Char5Pad::create();
    pad->loadTextures("", "", "", {{{"key", "key"}, {"key", "key"}, {"key", "key"}, {"key", "key"}, {"key", "key"}}});
    // The order is centre, up, down, left, right, so index 1 in the tests is up.
    pad->setKeys({'c', 'u', 'd', 'l', 'r'});
    pad->setDpadEventType(typedEvent);
    Director::getInstance().getRunningScene()->addChild(pad.get(), 9);
    pad->setPosition(Point{500, 500});
    typed.clear();
    input();
    return typed;
  }

  UiStage stage;
  RefPtr<Char5Pad> pad;
  std::string typed;
};

TEST_F(Char5PadTest, PicksByFingerKeysAndStick) {
  const Point center{500, 500};
  EXPECT_EQ(after([&] { stage.tap(center); }), "c");
  EXPECT_FALSE(pad->getParent());
  EXPECT_EQ(after([&] { stage.drag(center, {500, 560}); }), "u");
  EXPECT_EQ(after([&] { stage.drag(center, {440, 500}); }), "l");
  // A finger 21 from the centre still picks the centre, and at 22 it picks the side.
  EXPECT_EQ(after([&] { stage.drag(center, {521, 500}); }), "c");
  EXPECT_EQ(after([&] { stage.drag(center, {522, 500}); }), "r");
  EXPECT_EQ(after([&] { stage.key(KEY_DPAD_DOWN); }), "d");
  EXPECT_EQ(after([&] { stage.pad(BUTTON_DPAD_RIGHT); }), "r");
  EXPECT_EQ(after([&] { stage.pad(BUTTON_A); }), "c");
  EXPECT_EQ(after([&] {
              // At 30000 the stick has up selected, and 100 lets it go; the two moves together
              // type one u.
              stage.padAxis(JOYSTICK_LEFT_Y, 30000);
              EXPECT_EQ(pad->getSelected(), 1);
              stage.padAxis(JOYSTICK_LEFT_Y, 100);
            }),
            "u");
  EXPECT_EQ(after([&] {
              // With nothing selected, the pad types its centre key.
              pad->resetBright(-1);
              pad->dispatchKeyEvent();
            }),
            "c");
  EXPECT_EQ(after([&] {
              // The slot for down holds 0, so choosing it types no character.
              pad->setKeys({'5', 'k', 0, 'j', 'l'});
              stage.key(KEY_DOWN_ARROW);
            }),
            "");
}

TEST_F(Char5PadTest, LeavesTheFocusBelowAlone) {
  int clicks = 0;
  Button* opener = addButton(stage.screen.get(), plainButton, "", {100, 500}, [&] { ++clicks; });
  Button* beside = addButton(stage.screen.get(), plainButton, "", {900, 500, {}, {100, 100}});
  FocusManager::ChangeFocus(opener);
  // The button below has the focus, but Enter goes to the pad: it types c and the click count
  // stays 0.
  EXPECT_EQ(after([&] { stage.key(KEY_ENTER); }), "c");
  EXPECT_EQ(after([&] { stage.pad(BUTTON_DPAD_RIGHT); }), "r");
  EXPECT_EQ(after([&] {
              stage.keyDown(KEY_RIGHT_ARROW);
              stage.run(1);  // no repeat releases it
              EXPECT_EQ(typed, "");
              stage.keyUp(KEY_RIGHT_ARROW);
            }),
            "r");
  EXPECT_EQ(clicks, 0);
  EXPECT_TRUE(opener->isFocused());
  // With the pad closed, the arrows move the focus between the buttons again.
  for (int i = 0; i < 2; ++i) stage.key(KEY_RIGHT_ARROW);
  EXPECT_TRUE(beside->isFocused());
}

TEST_F(Char5PadTest, TakesAllKeysAndIgnoresAWrongOne) {
  int heard = 0;
  auto* keys = KeyListener::create();
  keys->onKeyReleased = [&](int, Event&) { ++heard; };
  // Listens on the screen under the pad, to prove that none of the releases below gets through.
  EventDispatcher::getInstance().addListener(keys, stage.screen.get());
  EXPECT_EQ(after([&] {
              stage.key(KEY_BACK);
              stage.keyDown(KEY_RIGHT_ARROW);
              stage.keyDown(KEY_LEFT_ARROW);
              // Left was pressed last, so releasing right picks nothing and the pad stays open.
              // Back does not close it either.
              stage.keyUp(KEY_RIGHT_ARROW);
            }),
            "");
  EXPECT_TRUE(pad->getParent());
  EXPECT_EQ(heard, 0);
}

}  // namespace
