/*
 * Checks that keys, pad buttons and touches outside go to the uppermost visible node that asked
 * for them, and that a dialog's handler can turn a key down.
 */
#include "ui/Keys.h"

#include <gmock/gmock.h>

#include "ui/Build.h"
#include "ui/Stage.h"
#include "ui/dialog/Dialog.h"

using testing::ElementsAre;

namespace {

TEST(KeysTest, TheUppermostNodeThatShowsGetsKeysPadAndTheTouchOutside) {
  UiStage stage;
  std::vector<int> heard, below;
  onKey(stage.screen.get(), KEY_BACK | BUTTON_Y, [&](int key) { below.push_back(key); });
  Layout* popup = addLayout(stage.screen.get(), {100, 100, anchor::bottomLeft, {200, 200}});
  onKey(popup, keys::back | keys::up | keys::touchOutside, [&](int key) { heard.push_back(key); });
  stage.key(KEY_BACK);
  stage.pad(BUTTON_DPAD_UP);
  // The popup didn't ask for this button, so it falls to the screen.
  stage.pad(BUTTON_Y);
  stage.tap(popup);
  stage.tap(Point{900, 900});
  popup->setVisible(false);
  stage.key(KEY_BACK);
  stage.tap(Point{900, 900});
  EXPECT_THAT(heard, ElementsAre(KEY_BACK, BUTTON_DPAD_UP, KeySet::TOUCH_OUTSIDE));
  EXPECT_THAT(below, ElementsAre(BUTTON_Y, KEY_BACK));
}

TEST(KeysTest, ADialogHearsItsKeysAndMayLeaveThemToItsBase) {
  UiStage stage;
  bool used = true;
  Dialog* dialog = Dialog::create();
  // False says that the key wasn't used; the dialog then does its own part and closes.
  onKey(dialog, keys::back, [&] { return used; });
  dialog->show();
  stage.run();
  stage.key(KEY_BACK);
  EXPECT_TRUE(stage.find<Dialog>());
  used = false;
  stage.key(KEY_BACK);
  EXPECT_FALSE(stage.find<Dialog>());
}

}  // namespace
