/*
 * Checks the layout of two buttons in a tips dialog, and how up and down work in a dialog with a
 * long text. There the same key first scrolls and, once the end is reached, passes the focus on to
 * the button.
 */
#include <gmock/gmock.h>

#include "ui/Stage.h"
#include "ui/dialog/BigDialogMessage.h"
#include "ui/dialog/StartGameTipsDialog.h"
#include "ui/focus/FocusManager.h"

namespace {

TEST(TipsDialogTest, GameTipsLayOutTheirButtons) {
  UiStage stage;
  RefPtr<StartGameTipsDialog> dialog = StartGameTipsDialog::create();
  dialog->setTitle("Tip");
  dialog->setButton("One")->setContentSize(303, 128);
  dialog->setNorvaButton("Two")->setContentSize(403, 128);
  dialog->show();
  // Three equal gaps of 148.67 surround the buttons: the second starts at 148.67 + 303 + 148.67 =
  // 600.33, and its 403 and a last gap make 1152.
  EXPECT_NEAR(dialog->getButton(0)->getPosition().x, 148.67, 0.01);
  EXPECT_NEAR(dialog->getButton(1)->getPosition().x, 600.33, 0.01);
}

class LongMessageTest : public testing::TestWithParam<std::pair<int, int>> {};  // the keys for up and down

TEST_P(LongMessageTest, KeysScrollItAndThenMoveTheFocus) {
  const auto [up, down] = GetParam();
  UiStage stage;
  std::string text;
  for (int line = 0; line < 25; ++line) text += "A line of the terms\n";
  RefPtr<BigDialogMessage> dialog = BigDialogMessage::create();
  dialog->setScrollMessage(text);
  dialog->setButton("Agree", true);
  dialog->show();
  stage.run();
  // Codes from JOYSTICK_LEFT_X on belong to a gamepad, so one list of parameters serves both
  // devices.
  const auto press = [&stage](int key) { key < JOYSTICK_LEFT_X ? stage.key(key) : stage.pad(key); };
  const Button* agree = dialog->getButton(0);
  const auto* view = stage.find<ScrollView>();

  FocusManager::ChangeFocus(static_cast<Widget*>(view->getParent()));
  press(down);
  EXPECT_GT(view->getScrolledPercent(), 0);
  EXPECT_LT(view->getScrolledPercent(), 100);
  press(up);
  EXPECT_EQ(view->getScrolledPercent(), 0);
  // Stops as soon as the end is reached, because one more press would already leave the text. The
  // limit of five keeps a view that doesn't scroll from looping forever.
  for (int page = 0; page < 5 && view->getScrolledPercent() < 100; ++page) press(down);
  EXPECT_EQ(view->getScrolledPercent(), 100);
  EXPECT_FALSE(agree->isFocused());
  press(down);
  EXPECT_TRUE(agree->isFocused());
}

INSTANTIATE_TEST_SUITE_P(KeysAndPads, LongMessageTest,
                         testing::Values(std::pair(KEY_UP_ARROW, KEY_DOWN_ARROW), std::pair(KEY_DPAD_UP, KEY_DPAD_DOWN),
                                         std::pair(BUTTON_DPAD_UP, BUTTON_DPAD_DOWN)));

}  // namespace
