/*
 * Checks the two tables that turn engine keys and pad buttons into the game server's codes, and
 * the set of held buttons behind key combinations. A press adds a button to the set, and its
 * release is reported while the button is still in it, so a listener can compare the whole
 * combination at that moment.
 */
#include "core/KeyTables.h"

#include <gmock/gmock.h>

#include "core/ControllerKeyButtons.h"
#include "ui/Stage.h"
#include "ui/dialog/Dialog.h"

using testing::ElementsAre;

TEST(KeyTablesTest, TheGameServerHasItsOwnCodes) {
  // Code 0 stands for a key without a code, which includes -1, a value outside the table.
  struct {
    int key, code;
  } const keys[] = {
      {KEY_NONE, 0},
      {KEY_BACK, 27},
      {KEY_TAB, 9},
      {KEY_RETURN, 0},
      {KEY_RIGHT_ALT, 165},
      {KEY_MENU, 0},
      {KEY_RIGHT_ARROW, 39},
      {KEY_KP_ENTER, 0},
      {KEY_F12, 123},
      {KEY_SLASH, 191},
      {KEY_9, 57},
      {KEY_CAPITAL_A, 0},
      {KEY_BACK_SLASH, 220},
      {KEY_Z, 90},
      {KEY_ENTER, 13},
      {KEY_PLAY, 0},
      {-1, 0},
  };
  for (const auto& [key, code] : keys) EXPECT_EQ(EngineKey2DiriziDaraKey(key), code) << key;

  EXPECT_EQ(EngineKey2DiriziDaraXinput(BUTTON_A), 0x1000);
  EXPECT_EQ(EngineKey2DiriziDaraXinput(AXIS_RIGHT_TRIGGER), 0x200000);
  // int{} gives the braced list one element type, without which the loop wouldn't compile.
  for (const int key : {999, int{BUTTON_C}, int{JOYSTICK_LEFT_X}, int{BUTTON_PAUSE}})
    EXPECT_EQ(EngineKey2DiriziDaraXinput(key), 0) << key;
}

TEST(ControllerKeyButtonsTest, ComparesWholeCombinations) {
  ControllerKeyButtons buttons;
  // An empty combination doesn't match, even while no button is held.
  EXPECT_FALSE(buttons.EqualKey(std::set<int>{}));
  buttons.KeyDown(BUTTON_B);
  buttons.KeyDown(BUTTON_SELECT);
  EXPECT_FALSE(buttons.EqualKey(BUTTON_B));
  // Order doesn't matter, and a 0 ends the list, so BUTTON_A is not asked for.
  EXPECT_TRUE(buttons.EqualKey(BUTTON_SELECT, BUTTON_B, 0, BUTTON_A));
  buttons.KeyUp(BUTTON_SELECT);
  EXPECT_TRUE(buttons.EqualKey(BUTTON_B));
}

TEST(ControllerKeyButtonsTest, AReleasedKeyStillCountsUnlessADialogCameBetween) {
  UiStage stage;
  std::vector<std::set<int>> releases;
  auto* widget = ControllerKeyButtonsWidget::create();
  widget->SetKeyListener([&](const ControllerKeyButtons& buttons, bool pressed) {
    if (!pressed) releases.push_back(buttons.held());
  });
  stage.screen->addChild(widget);

  stage.padDown(BUTTON_LEFT_SHOULDER);
  stage.pad(BUTTON_B);
  stage.padUp(BUTTON_LEFT_SHOULDER);
  EXPECT_THAT(releases,
              ElementsAre(std::set<int>{BUTTON_B, BUTTON_LEFT_SHOULDER}, std::set<int>{BUTTON_LEFT_SHOULDER}));

  stage.padDown(BUTTON_B);
  Dialog* dialog = Dialog::create();
  dialog->show();
  dialog->dismiss();
  stage.padUp(BUTTON_B);
  EXPECT_EQ(releases.size(), 2u);
}

TEST(ControllerKeyButtonsTest, AKeyWhoseReleaseNeverCameSpoilsNoCombination) {
  UiStage stage;
  int backs = 0;
  auto* widget = ControllerKeyButtonsWidget::create();
  widget->SetKeyListener(
      [&](const ControllerKeyButtons& held, bool pressed) { backs += !pressed && held.EqualKey(BUTTON_B); });
  stage.screen->addChild(widget);
  auto* filter = ControllerListener::create();
  filter->onKeyUp = [](Controller*, int key, Event& event) {
    if (key == BUTTON_DPAD_RIGHT) event.stop();
  };
  // This priority lets the filter stop the release before the widget hears it, so the button would
  // seem to be held from then on.
  EventDispatcher::getInstance().addListener(filter, -1);

  stage.pad(BUTTON_DPAD_RIGHT);
  stage.pad(BUTTON_B);
  EXPECT_EQ(backs, 1);

  const auto other = [](int key, bool pressed) { Controller::triggerButtonEvent("other", 9, key, pressed, ""); };
  other(BUTTON_Y, true);
  stage.pad(BUTTON_B);
  EXPECT_EQ(backs, 2) << "another player's key";
  // On this pad B comes on top of the held Y, so it is no lone B. Disconnecting makes the widget
  // forget the Y.
  other(BUTTON_B, true), other(BUTTON_B, false);
  EXPECT_EQ(backs, 2);
  Controller::triggerDisconnectEvent("other", 9, "");
  other(BUTTON_B, true), other(BUTTON_B, false);
  EXPECT_EQ(backs, 3);
}
