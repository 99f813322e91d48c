// All can be done with fingers alone, with a remote alone and with a gamepad alone.

#include <gmock/gmock.h>

#include "core/user/UserProfile.h"
#include "ui/Stage.h"
#include "ui/controls/CHorizRollLayer.h"
#include "ui/controls/LayoutButtons.h"
#include "ui/controls/TextInput.h"
#include "ui/dialog/BigDialog.h"
#include "ui/dialog/BigDialogMessage.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/dialog/PopListDialog.h"
#include "ui/dialog/StartGameTipsDialog.h"
#include "ui/dialog/TvShareVideoQrDialog.h"
#include "ui/dialog/UseHevcTipsDialog.h"
#include "ui/tabs/TabWidget.h"

using testing::ElementsAre;

namespace {

enum Input { touch, remote, gamepad };

// Runs its tests once for each kind of input. They go through click, goBack and press, which
// choose the tap, key or button for the current kind, so a test seldom has to ask which one it is.
class WalkTest : public testing::TestWithParam<Input> {
 protected:
  WalkTest() {
    SpriteFrameCache::getInstance().addSheet("image/texturepacker.plist");
    stage.run(1);
  }

  /// As a person does it: towards the widget, and another way where that one is closed.
  void goTo(const Widget* to) {
    // The limit lets a widget that can't be reached fail the test instead of hanging it.
    for (int presses = 0; presses < 20 && !to->isFocused(); ++presses) {
      const Widget* from = FocusManager::GetFocusWidget();
      // Without a focus there is nothing to measure from, so the first press goes to the right.
      const Point way = from ? to->getWorldBoundingBox().center() - from->getWorldBoundingBox().center() : Point{1, 0};
      const Key across = way.x > 0 ? right : left, along = way.y > 0 ? up : down;
      // A target less than half its width to the side counts as above or below. For one 300 wide,
      // 100 to the right and 50 up, the first press is up, although the way across is longer.
      const bool isInColumn = std::abs(way.x) < to->getContentSize().width / 2;
      const bool acrossFirst = !isInColumn && std::abs(way.x) > std::abs(way.y);
      press(acrossFirst ? across : along);
      // The first direction was closed, as the focus hasn't moved, so the other one is tried in
      // the same round.
      if (FocusManager::GetFocusWidget() == from) press(acrossFirst ? along : across);
      stage.run(0.2);
    }
  }
  void scrollTo(const Widget* widget) {
    const auto* list = GetParentWithType<ListView>(widget);
    // A widget outside a list needs no scrolling. In a list it is dragged until its centre lies
    // within the view, ten times at most.
    for (int drags = 0; drags < 10 && list && !list->hitTest(widget->getWorldBoundingBox().center()); ++drags)
      dragUp(list);
  }
  void dragUp(const Widget* view) {
    const Point middle = view->getWorldBoundingBox().center();
    stage.drag(middle - Point{0, 100}, middle + Point{0, 100}, 0.5);
    // Lets the list come to rest, so that the next look at a position or the next tap meets it
    // standing still.
    stage.run(2);
  }
  void click(Widget* widget) {
    // Leaves this method alone and not the test, which goes on with a failure noted.
    ASSERT_TRUE(widget);
    stage.run();  // to see it
    if (GetParam() == touch) {
      scrollTo(widget);
      stage.tap(widget);
    } else {
      goTo(widget);
      press(enter);
    }
    stage.run(0.3);
  }
  void goBack() {
    // Near the left edge of the screen, beside the dialogs and fields of these tests.
    GetParam() == touch ? stage.tap(Point{20, 540}) : press(back);
    stage.run(0.3);
  }
  bool isDialogOpen() const { return stage.find<Dialog>() != nullptr; }

  struct Key {
    int ofRemote, ofGamepad;
  };
  static constexpr Key left{KEY_LEFT_ARROW, BUTTON_DPAD_LEFT}, right{KEY_RIGHT_ARROW, BUTTON_DPAD_RIGHT},
      up{KEY_UP_ARROW, BUTTON_DPAD_UP}, down{KEY_DOWN_ARROW, BUTTON_DPAD_DOWN}, enter{KEY_DPAD_CENTER, BUTTON_A},
      back{KEY_BACK, BUTTON_B};
  // Touch would get the pad's code here, so the callers turn to taps or drags before they come to
  // this.
  void press(Key key) { GetParam() == remote ? stage.key(key.ofRemote) : stage.pad(key.ofGamepad); }

  UiStage stage;
};

TEST_P(WalkTest, AScreenOfTwentyWidgets) {
  Node* screen = stage.screen.get();
  std::vector<Widget*> widgets;
  const auto addBox = [&](Node* parent, const Rect& box) {
    // Creates a box and notes it in one step. The order of the list is the order in which the
    // widgets are clicked later.
    return widgets.emplace_back(addButton(parent, plainButton, "", {box.x, box.y, anchor::bottomLeft, box.size()}));
  };
  auto* tabs = add(screen, TabWidget::create(), {60, 560, anchor::bottomLeft, {1100, 500}});
  Layout* page = Layout::create();
  // The third tab brings the page with the tiles. It is clicked last of the three and before the
  // tiles, so they are in sight when their turn comes.
  for (int i = 0; i < 3; ++i) tabs->AddTab(addBox(nullptr, {0, 0, 300, 80}), i == 2 ? page : Layout::create());
  for (const float y : {0.f, 200.f})
    for (const float x : {0.f, 360.f}) widgets.push_back(add(page, Tile::create(), {x, y, {}, {320, 160}}));
  for (const float x : {60.f, 410.f, 760.f}) widgets.push_back(add(screen, CheckBoxItem::create("Remember"), {x, 480}));
  widgets.push_back(addInput(screen, "Name", {60, 360, {}, {1300, 75}}));
  widgets.push_back(add(screen, CHorizRollLayer::create(), {20, 210}));
  auto* buttons = add(screen, LayoutButtons::create(), {60, 60, {}, {1000, 0}});
  widgets.push_back(buttons->setButton("Cancel", {}, false));
  widgets.push_back(buttons->setNorvaButton("Start", {}, false));
  auto* list = add(screen, ListView::create(), {1450, 200, anchor::bottomLeft, {400, 800}});
  // Six rows of 250 make 1500 in a list 800 high, so the lower ones have to be scrolled to.
  for (int i = 0; i < 6; ++i) addBox(list, {0, 0, 400, 250});  // half of them out of sight
  ASSERT_EQ(widgets.size(), 20u);

  std::vector<Widget*> clicked;
  // The listener that a widget already had is called after the new one. Otherwise the tabs would
  // no longer open their pages under the test.
  for (Widget* widget : widgets)
    widget->addClickEventListener([&clicked, before = widget->getClickEventListener()](Widget* sender) {
      clicked.push_back(sender);
      if (before) before(sender);
    });
  for (Widget* widget : widgets) {
    click(widget);
    // The text field has taken the keyboard, which has to be given back before the next widget is
    // clicked.
    if (TextField::getAttached()) goBack();
  }
  // Compares order and number too, so a widget that is pressed on the way to another fails the
  // test.
  EXPECT_EQ(clicked, widgets);
}

TEST_P(WalkTest, EveryDialogCanBeLeftWithoutAnAnswer) {
  // The references keep the dialogs alive after they close, so that the message below can still
  // name the one at fault.
  for (const RefPtr<Dialog>& dialog : std::vector<RefPtr<Dialog>>{
           DialogMessage::create(), BigDialog::create(), BigDialogMessage::create(nullptr, false),
           PopListDialog::create(), StartGameTipsDialog::create(), UseHevcTipsDialog::create(),
           TvShareVideoQrDialog::create(nullptr, "https://example.com")}) {
    dialog->show();
    stage.run(0.3);
    EXPECT_TRUE(isDialogOpen());
    goBack();
    ASSERT_FALSE(isDialogOpen()) << typeName(*dialog);
  }
}

TEST_P(WalkTest, AQuestionIsAnswered) {
  int answers = 0;
  askUser(stage.screen.get(), "Delete?", {{"No"}, {"Yes", [&] { ++answers; }}});
  click(stage.findByText("Yes"));
  EXPECT_EQ(answers, 1);
  EXPECT_FALSE(isDialogOpen());

  TvShareVideoQrDialog::create(nullptr, "https://example.com")->show();
  click(stage.findByText("common_sure"));
  EXPECT_FALSE(isDialogOpen());
}

TEST_P(WalkTest, ALongTextIsReadToItsEnd) {
  std::string text;
  for (int line = 0; line < 25; ++line) text += "A line of the terms\n";
  BigDialogMessage* dialog = BigDialogMessage::create();
  dialog->setScrollMessage(text);
  dialog->show();
  const RefPtr<ScrollView> view = stage.find<ScrollView>();
  // Keys scroll the text only while the frame around it has the focus; a finger drags it without
  // one.
  if (GetParam() != touch) goTo(static_cast<Widget*>(view->getParent()));
  // Ends at 100 percent, since a further press down would already go to the button.
  for (int step = 0; step < 10 && view->getScrolledPercent() < 100; ++step)
    GetParam() == touch ? dragUp(view.get()) : press(down);
  EXPECT_EQ(view->getScrolledPercent(), 100);
  click(stage.findByText("common_sure"));
  EXPECT_FALSE(isDialogOpen());
}

TEST_P(WalkTest, TipsAreSwitchedOff) {
  // Held so that its check box can be read after the dialog has closed.
  const RefPtr<StartGameTipsDialog> tips = StartGameTipsDialog::create();
  tips->checkBox->setContentSize(200, 36);  // as the translated text is
  tips->show();
  click(tips->checkBox);
  click(stage.findByText("common_sure"));
  EXPECT_TRUE(tips->checkBox->isCheck());
  EXPECT_FALSE(isDialogOpen());

  UseHevcTipsDialog::create()->show();
  stage.run(0.3);
  // The same box is clicked twice, and the setting has to follow at once, on and then off, while
  // the dialog stays open.
  for (const bool isOff : {true, false}) {
    click(stage.find<CheckBoxItem>());
    EXPECT_EQ(UserProfile::getH265TipsNotTips(), isOff);
  }
}

TEST_P(WalkTest, ARowFarDownAListIsPicked) {
  PopListDialog* dialog = PopListDialog::create();
  auto* list = add(nullptr, ListView::create(), {0, 0, {}, PopListDialog::usualSize});
  std::vector<int> picked;
  for (int i = 0; i < 12; ++i)
    addButton(list, plainButton, "", {0, 0, {}, {797, 100}}, [&, i] { picked.push_back(i); });
  dialog->setListView(list);
  dialog->show();
  click(list->getItem(10));
  // Exactly one row, so neither the drags nor the keys on the way down may pick another.
  EXPECT_THAT(picked, ElementsAre(10));
}

TEST_P(WalkTest, ATextIsTypedInItsBoxAndInACopy) {
  TextInput* input = addInput(stage.screen.get(), "Name", {960, 500, anchor::center, {500, 75}});
  // First typed in the field itself, then in a copy. Going back keeps the text both times, and the
  // second ab is added to the first, which makes abab.
  for (const bool direct : {true, false}) {
    input->setDirectInput(direct);
    click(input);
    ASSERT_TRUE(TextField::getAttached());
    stage.type("ab");
    goBack();
    EXPECT_FALSE(TextField::getAttached());
    EXPECT_FALSE(isDialogOpen());
    EXPECT_TRUE(input->isFocused());
  }
  EXPECT_EQ(input->getText(), "abab");
}

// The names of the inputs replace the plain numbers in the names of the tests.
INSTANTIATE_TEST_SUITE_P(By, WalkTest, testing::Values(touch, remote, gamepad), [](const auto& input) {
  return std::string(input.param == touch ? "touch" : input.param == remote ? "remote" : "gamepad");
});

}  // namespace
