/*
 * Plays simulated gamepads against the screens that order, check, repair and diagnose them. Pads
 * send their events straight to the controller layer under a name and an id, and the tests then
 * look at the toasts, the open screens, the joystick order and the key maps. Key maps are found by
 * the pad's name, so edits can reach beyond one pad object, and tests that change a map put the
 * defaults back or rely on the settings helper to do so. A small separate test covers the
 * shortening of pad names.
 */
#include "InputTest.h"
#include "core/entries/Input.h"
#include "input/gamepad/ControllerManagementScene.h"
#include "input/gamepad/ControllerTestLayer.h"
#include "input/gamepad/GamepadKeys.h"
#include "input/gamepad/JoystickManager.h"
#include "input/gamepad/KeyCaptureDialog.h"
#include "input/gamepad/KeyCodeMap.h"
#include "input/gamepad/PlayerSign.h"
#include "input/phone/HelperScene.h"

namespace {

using Mode = ControllerTestLayer::Mode;

struct Pad {
  std::string name;
  int id;
  void plug() const { Controller::triggerConnectEvent(name, id, name); }
  void unplug() const { Controller::triggerDisconnectEvent(name, id, name); }
  void button(int key, bool pressed) const { Controller::triggerButtonEvent(name, id, key, pressed, name); }
  void click(int key) const { button(key, true), button(key, false); }
  void axis(int key, float value) const { Controller::triggerAxisEvent(name, id, key, value, name); }
  // Looks the map up by name and not by id, so two pads of the same name share one.
  KeyCodeMap& map() const { return KeyCodeMapManager::getInstance()->loadKeyCodeMap(name); }
};

class GamepadTest : public InputTest {
 protected:
  bool openSettings() {
    if (!ready()) return false;
    first.plug();
    second.plug();
    // Clears edits that an earlier test may have left under this name.
    first.map().setDefault();
    return open(43) && choose(first.name) && waitFor<ControllerTestLayer>();
  }
  bool repair(const char* how) {
    return choose(tr("controller_advanced_key_config")) && choose(client.findByName(how));
  }
  // Needs an open ControllerTestLayer, as the result of the search isn't checked here.
  Mode mode() { return client.find<ControllerTestLayer>()->getMode(); }

  const Pad first{"First", 11}, second{"Second", 12};
};

TEST(PadNameTest, IsCutBetweenCharacters) {
  EXPECT_EQ(shortPadName("sixteen bytes 16"), "sixteen bytes 16");
  EXPECT_EQ(shortPadName("twenty bytes of name"), "twenty bytes of...");
  // One byte and six characters of three bytes make 19 bytes, which is over 16. The characters end
  // at bytes 4, 7, 10, 13 and 16, so keeping 15 bytes would split the fifth one, and the cut falls
  // back to 13.
  EXPECT_EQ(shortPadName("x无线游戏手柄"), "x无线游戏...");
}

TEST_F(GamepadTest, PlayersAreOrderedByPressingStart) {
  ASSERT_TRUE(ready() && open(43));
  lookAt("none");
  by = By::keys;
  ASSERT_TRUE(choose(tr("controller_management_none")) && waitFor<HelperScene>());
  press(Press::back);
  first.plug();
  second.plug();
  second.button(BUTTON_Y, true);
  lookAt("slots");

  ASSERT_TRUE(choose(tr("controller_management_dialog_title")));
  second.click(BUTTON_START);
  // A second press of Start by the same pad must not take another place. The first pad never
  // presses it and is given the remaining place automatically.
  second.click(BUTTON_START);
  lookAt("order");
  ASSERT_TRUE(choose(tr("common_sure")));
  EXPECT_THAT(*toasts, ElementsAre(sf(tr("controller_management_sorted"), "Second"),
                                   tr("controller_management_auto_allocation")));
  EXPECT_EQ(JoystickManager::getInstance()->getJoystick(0).name, "Second");
  EXPECT_EQ(JoystickManager::getInstance()->getJoystickByDeviceID(first.id)->index, 1);

  ASSERT_TRUE(choose(tr("controller_management_dialog_title")));
  first.click(BUTTON_START);
  // A pad that goes while the order is being made closes the dialog. The order begun by the first
  // pad isn't applied, so its index is still 1.
  second.unplug();
  EXPECT_FALSE(client.find<Dialog>());
  EXPECT_EQ(JoystickManager::getInstance()->getJoystickByDeviceID(first.id)->index, 1);

  ASSERT_TRUE(choose(tr("controller_management_dialog_title")));
  first.click(BUTTON_START);
  // Covers the dialog with another scene while the pad goes, to see that the change isn't missed
  // in the meantime.
  Director::getInstance().pushScene(make<NorvaVirtualScene>());
  client.run(0.1);
  first.unplug();
  Director::getInstance().popScene();
  client.run(0.1);
  EXPECT_FALSE(client.find<Dialog>()) << "the order names a pad that has gone";
}

TEST_F(GamepadTest, TheCheckShowsItsOwnPadUntilItIsLeft) {
  ASSERT_TRUE(openSettings());
  lookAt("settings");
  // The check is left in two ways, first by the pad itself and then by the back key.
  for (const bool byPad : {true, false}) {
    ASSERT_TRUE(choose(tr("controller_advanced_key_check")));
    first.button(BUTTON_B, true);
    first.axis(JOYSTICK_LEFT_X, 32767);
    second.button(BUTTON_X, true);
    EXPECT_TRUE(static_cast<Widget*>(client.findByName("[B]"))->isHighlighted());
    EXPECT_FALSE(static_cast<Widget*>(client.findByName("[X]"))->isHighlighted());
    if (byPad) lookAt("check");
    second.button(BUTTON_X, false);
    first.axis(JOYSTICK_LEFT_X, 0);
    first.button(BUTTON_B, false);
    // B was pressed and released during the check and must only have been shown, not taken as a
    // wish to leave.
    ASSERT_EQ(mode(), Mode::keyCheck);
    if (byPad)
      first.button(BUTTON_LEFT_SHOULDER, true), first.click(BUTTON_SELECT), first.button(BUTTON_LEFT_SHOULDER, false);
    if (!byPad) client.key(KEY_BACK);
    client.run(0.1);
    ASSERT_EQ(mode(), Mode::resting);
  }
  first.unplug();
  EXPECT_TRUE(waitFor<ControllerManagementScene>());
}

TEST_F(GamepadTest, AnotherPlayersPadClosesTheScreenAndKeepsTheEdits) {
  ASSERT_TRUE(openSettings() && repair("single keys"));
  // Edits both maps, although only the first pad's settings are open. After the second pad goes,
  // its own map is back at the default while the first one's edit stays.
  for (const Pad& pad : {first, second}) pad.map().setControllerKeyMap(BUTTON_A, BUTTON_B);
  second.unplug();
  EXPECT_THAT(*toasts, Contains(sf(tr("controller_advanced_disconnect"), 2)));
  ASSERT_TRUE(waitFor<ControllerManagementScene>());
  settle();
  EXPECT_EQ(first.map().getWorkingMap().at(BUTTON_A), BUTTON_B);
  EXPECT_EQ(second.map().getWorkingMap().at(BUTTON_A), BUTTON_A);
  first.map().setDefault();
}

TEST_F(GamepadTest, ASecondPadOfTheSameKindTakesNoEditsAlong) {
  const Pad twin{first.name, 13};
  ASSERT_TRUE(openSettings());
  twin.plug();
  ASSERT_TRUE(repair("single keys"));
  // The twin has the same name and so the same map. Its leaving mustn't discard the edits as it
  // does for a pad with a name of its own.
  first.map().setControllerKeyMap(BUTTON_A, BUTTON_B);
  twin.unplug();
  EXPECT_EQ(first.map().getWorkingMap().at(BUTTON_A), BUTTON_B);
  first.map().setDefault();
}

TEST_F(GamepadTest, AllKeysAreRepairedInTurn) {
  ASSERT_TRUE(openSettings() && choose(tr("controller_advanced_key_config")));
  lookAt("how");
  ASSERT_TRUE(choose(client.findByName("all keys")));
  // Gives A as the answer and checks the toast about a key that stays the same, then leaves and
  // starts the repair over. The loop below therefore begins again at the first step.
  first.click(BUTTON_A);
  EXPECT_EQ(toasts->back(), sf(tr("controller_advanced_config_tips_same"), "[A]", "[A]"));
  client.key(KEY_BACK);
  ASSERT_TRUE(choose(tr("controller_advanced_config_whole_restart_title")));
  EXPECT_EQ(first.map().getWorkingMap().at(BUTTON_START), BUTTON_START);

  for (size_t index = 0; const RepairStep& step : repairSteps) {
    ASSERT_TRUE(shows(askFor(index++))) << index;
    // Swaps A and B and answers every other step with its own key. Pressing B when A is asked for
    // makes B report A, and the other way round.
    const int key = step.key == BUTTON_A ? BUTTON_B : step.key == BUTTON_B ? BUTTON_A : step.key;
    if (index == 15) lookAt("all keys");
    if (!isStickAxis(key) && !isTrigger(key)) {
      first.click(key);
      continue;
    }
    // The sum gives the direction as long as one part of the push is 0: a push of {0, -1} leads to
    // -32767.
    const float full = isTrigger(key) ? 255 : 32767 * (step.push.x + step.push.y);
    if (isTrigger(key)) first.axis(JOYSTICK_RIGHT_X, 100);  // no stick rests at exactly 0
    // Comes up in parts, as a real axis does. A trigger sends 51, 229.5 and 255, and all three
    // together must answer one step only.
    for (const float part : {0.2f, 0.9f, 1.f}) first.axis(key, full * part);
    // This press must not answer the next step, which is why Y is checked below to report itself.
    first.click(BUTTON_Y);  // while an axis is held
    first.axis(key, 0);
  }
  EXPECT_TRUE(shows(sf(tr("controller_advanced_config_whole_config_whole_success"), 1)));
  // Builds a new map from the name instead of asking the loaded one, which shows that the result
  // was saved.
  EXPECT_EQ(KeyCodeMap(first.name).reportedKey(BUTTON_A), BUTTON_B) << "by its file";
  EXPECT_EQ(KeyCodeMap(first.name).reportedKey(BUTTON_Y), BUTTON_Y);

  ASSERT_TRUE(choose(tr("common_sure")) && choose(client.findByName("restore")) && choose(tr("common_sure")));
  EXPECT_EQ(first.map().reportedKey(BUTTON_A), BUTTON_A);
}

TEST_F(GamepadTest, SingleKeysCountOnceTheyAreSaved) {
  ASSERT_TRUE(openSettings());
  by = By::keys;
  // The same edits are first abandoned, which must leave the map as it was, and then saved.
  for (const bool save : {false, true}) {
    ASSERT_TRUE(repair("single keys") && choose(client.findByName("[X]")));
    // The other pad's press must be passed over, so that X is taken from the first pad's B.
    second.click(BUTTON_A);
    first.click(BUTTON_B);
    client.run(0.1);
    ASSERT_FALSE(client.find<Dialog>());
    ASSERT_TRUE(choose(client.findByName(getKeyOrJoystickName(BUTTON_LEFT_THUMBSTICK))));
    if (save) lookAt("capture");
    // Each axis is pushed and released twice. The dialog must still be open afterwards, waiting
    // for the stick's own button.
    for (const int axis : {JOYSTICK_RIGHT_Y, JOYSTICK_RIGHT_Y, JOYSTICK_LEFT_X, JOYSTICK_LEFT_X})
      for (const float value : {30000, 32000, 0}) first.axis(axis, value);
    ASSERT_TRUE(client.find<KeyCaptureDialog>());
    first.click(BUTTON_LEFT_THUMBSTICK);
    press(Press::back);
    ASSERT_TRUE(
        choose(tr(save ? "controller_advanced_config_custom_save" : "controller_advanced_config_custom_abandon")));
    // reportedKey goes from the key pressed to the key it counts as, while getWorkingMap goes from
    // the key wanted to the key pressed.
    EXPECT_EQ(first.map().reportedKey(BUTTON_B), save ? BUTTON_X : BUTTON_B);
    EXPECT_EQ(first.map().reportedKey(JOYSTICK_RIGHT_Y), save ? JOYSTICK_LEFT_Y : JOYSTICK_RIGHT_Y);
  }
  first.map().setDefault();
}

TEST_F(GamepadTest, ADirectionTakesAKeyAndATriggerOnlyAFirmPull) {
  ASSERT_TRUE(openSettings());
  by = By::keys;
  ASSERT_TRUE(repair("single keys") && choose(client.findByName(getKeyOrJoystickName(BUTTON_DPAD_UP))));
  lookAt("direction");
  first.click(BUTTON_Y);
  ASSERT_TRUE(choose(client.findByName("[LT]")));
  // A trigger doesn't accept a button, so the dialog stays open. The same goes for a pull of 77
  // and the stick's small drift, while 78 is enough.
  first.click(BUTTON_A);
  first.axis(AXIS_RIGHT_TRIGGER, 77);
  first.axis(JOYSTICK_LEFT_X, 500);  // no stick rests at exactly 0
  ASSERT_TRUE(client.find<KeyCaptureDialog>());
  first.axis(AXIS_RIGHT_TRIGGER, 78);
  EXPECT_FALSE(client.find<KeyCaptureDialog>());
  // Nothing has been saved here, so the edits are read from the working map.
  EXPECT_EQ(first.map().getWorkingMap().at(BUTTON_DPAD_UP), BUTTON_Y);
  EXPECT_EQ(first.map().getWorkingMap().at(AXIS_LEFT_TRIGGER), AXIS_RIGHT_TRIGGER);
}

TEST_F(GamepadTest, TheHelpTheDiagnosticsAndTheQuestionOfHowToPlay) {
  by = By::keys;
  ASSERT_TRUE(ready() && open(53));
  ASSERT_TRUE(moveFocusTo(client.findByText(tr("controller_instruction_game"))));
  EXPECT_EQ(static_cast<Button*>(client.findByText(tr("controller_instruction_game")))->getTitleColor().g, 158);
  lookAt("instructions");

  std::vector<int> modes;
  // Collects the answers in a list, which shows that the callback ran exactly once and not just
  // that the last answer was 1.
  screens::askOperatingMode(Director::getInstance().getRunningVirtualScene(), [&](int mode) { modes.push_back(mode); });
  lookAt("operating mode");
  press(Press::right);
  press(Press::enter);
  EXPECT_THAT(modes, ElementsAre(1));

  screens::openGamepadTest();
  ASSERT_TRUE(waitFor<ControllerTestLayer>());
  // No plug comes before this in the test. The pad's events have to bring its name and the raw
  // axis value to the screen.
  second.click(BUTTON_B);
  second.axis(JOYSTICK_RIGHT_Y, -1234);
  EXPECT_TRUE(shows("Second") && shows("-1234"));
  lookAt("diagnostics");
}

}  // namespace
