/*
 * Checks message dialogs: where their buttons go, what an answer does, how they depend on an owner
 * and how they cope with long texts. Some are built step by step and then shown, others come ready
 * from askUser and tellUser, and the stage taps them or presses keys.
 */
#include <gmock/gmock.h>

#include "ui/Stage.h"
#include "ui/dialog/BigDialogMessage.h"
#include "ui/dialog/DialogMessage.h"

using testing::ElementsAre;

namespace {

std::vector<Point> placesOf(const PanelDialog& dialog, int buttons) {
  std::vector<Point> places;
  for (int i = 0; i < buttons; ++i) places.push_back(dialog.getButton(i)->getPosition());
  return places;
}

TEST(PanelDialogTest, SpreadsItsButtonsWhenItIsShown) {
  UiStage stage;
  RefPtr<DialogMessage> dialog = DialogMessage::create();
  dialog->setButton("Yes")->setContentSize(303, 128);
  dialog->setButton("No")->setContentSize(400, 128);
  dialog->show();
  // The gaps are equal: (856 - 303 - 400) / 3 = 51. The second button therefore begins at 51 + 303
  // + 51 = 405.
  EXPECT_THAT(placesOf(*dialog, 2), ElementsAre(Point{51, 70}, Point{405, 70}));
}

TEST(PanelDialogTest, WithoutAButtonItGetsOneThatClosesIt) {
  UiStage stage;
  DialogMessage* dialog = tellUser(aboveAll(), "Saved");
  ASSERT_EQ(dialog, stage.find<DialogMessage>());
  EXPECT_EQ(dialog->getButton(0)->getTitleText(), "common_sure");
  EXPECT_TRUE(dialog->getButton(0)->isFocused());
  stage.run();
  stage.tap(dialog->getButton(0));
  EXPECT_FALSE(stage.find<DialogMessage>());

  // Made with false, this one gets no button by itself.
  make<BigDialogMessage>(nullptr, false)->show();
  EXPECT_FALSE(stage.findByText("common_sure"));
}

TEST(PanelDialogTest, AnAnswerClosesTheQuestionFirst) {
  UiStage stage;
  std::vector<std::string> answers;
  // The answer looks for an open dialog when it runs, so "closed" shows that the dialog had gone
  // before.
  const auto ask = [&] {
    askUser(stage.screen.get(), "Delete?",
            {{"No"}, {"Yes", [&] { answers.push_back(stage.find<Dialog>() ? "open" : "closed"); }}});
    stage.run();
  };
  ask();
  stage.tap(stage.findByText("No"));
  EXPECT_FALSE(stage.find<Dialog>());
  ask();
  stage.tap(stage.findByText("Yes"));
  EXPECT_THAT(answers, ElementsAre("closed"));
}

TEST(PanelDialogTest, AQuestionAboveAllGoesWithItsOwner) {
  UiStage stage;
  int heard = 0;
  RefPtr<Node> owner = Node::create();
  stage.run();
  const RefPtr<DialogMessage> dialog = askUser(aboveAll(owner.get()), "Delete?", {{"Yes", [&] { ++heard; }}});
  dialog->setOnDismissListener([&](Dialog*) { return ++heard; });
  EXPECT_EQ(dialog->getParent(), Director::getInstance().getRunningScene());
  // Destroys the owner, which takes the dialog off the stage. The RefPtr keeps the dialog itself
  // alive, so the lines below can still click and show it; neither may bring it back or reach a
  // listener.
  owner.reset();
  EXPECT_FALSE(stage.find<Dialog>());
  dialog->getButton(0)->click();
  dialog->show();
  EXPECT_FALSE(stage.find<Dialog>());
  EXPECT_EQ(heard, 0);

  // The other way round, the owner must not look for a dialog that has ended.
  tellUser(aboveAll(stage.screen.get()), "Saved")->dismiss();
  stage.run();
}

TEST(PanelDialogTest, AMessageThatIsTooLongScrollsWithTheKeys) {
  UiStage stage;
  std::string message;
  for (int i = 0; i < 20; ++i) message += "A line of the message\n";
  DialogMessage* dialog = tellUser(stage.screen.get(), message);
  const auto* view = stage.find<ScrollView>();
  ASSERT_TRUE(view);
  EXPECT_GT(view->getBoundingBox().y, dialog->getButton(0)->getBoundingBox().center().y);
  stage.run();
  // Down scrolls the text although the button has the focus and keeps it.
  stage.key(KEY_DOWN_ARROW);
  EXPECT_GT(view->getScrolledPercent(), 0);
  EXPECT_TRUE(dialog->getButton(0)->isFocused());

  // The scroll view is only hidden, so the pointer to it can still be used.
  dialog->setMessage("Short");
  EXPECT_FALSE(view->isVisible());
  EXPECT_TRUE(stage.findByText("Short")->isVisible());
}

TEST(PanelDialogTest, GrowsForItsTitleAndCanBeFilledAnew) {
  UiStage stage;
  RefPtr<DialogMessage> dialog = DialogMessage::create();
  dialog->setTitle("Title");
  dialog->setMessage("Message");
  dialog->setButton("Yes");
  EXPECT_EQ(dialog->getContainer()->getContentSize(), (Size{856, 577}));
  // Takes out the button and the message, so show adds the default button again.
  dialog->reset();
  dialog->show();
  EXPECT_FALSE(stage.findByText("Yes"));
  EXPECT_FALSE(stage.findByText("Message"));
  EXPECT_TRUE(stage.findByText("common_sure"));
}

}  // namespace
