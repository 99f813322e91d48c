// What reaches the game server of the user's input, and that none of it stays held.

#include "SessionTest.h"
#include "app/ClientApplication.h"
#include "core/entries/Social.h"
#include "core/events/Input.h"
#include "core/events/Stream.h"
#include "core/user/UserProfile.h"
#include "ingame/menu/GameMenu.h"
#include "ingame/menu/GameTouchMenu.h"
#include "ingame/menu/GameTouchMenuDialog.h"
#include "ingame/overlays/GameControlImage.h"
#include "input/gamepad/JoystickManager.h"
#include "input/virtual/StoredLayouts.h"
#include "ui/dialog/DialogMessage.h"

using namespace DiriziDara::InputDev;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Feeds input in at the device end and reads the outcome at the server end, so whatever lies
// between is tested as a whole. Tests press through `Device`, `mouse()` or the client's own
// helpers and then ask `held()` or the last request.
class InputTest : public SessionTest {
 protected:
  struct Device {
    std::string name;
    int id;
    void button(int key, bool pressed = true) const { Controller::triggerButtonEvent(name, id, key, pressed, name); }
    void axis(int key, float value) const { Controller::triggerAxisEvent(name, id, key, value, name); }
    void unplug() const { Controller::triggerDisconnectEvent(name, id, name); }
  };
  /// How strongly the first player's pad does.
  std::shared_ptr<int> rumble() const {
    // The press gives the pad its place, so that slot 0 has a controller to take the callback.
    pad.button(BUTTON_A);
    const auto rumble = std::make_shared<int>();  // pads outlive the test
    // Only the left motor's strength is kept. The lambda owns a share of the number, so a late
    // call still writes to living memory.
    JoystickManager::getInstance()->getJoystick(0).controller->setRumble([rumble](int left, int) { *rumble = left; });
    return rumble;
  }
  // Slots follow the order in which devices are first used: once `pad` has played, it is slot 0
  // and `phone` slot 1. `onScreen` plays in the first player's slot.
  const Device pad{"pad", 5}, phone{"phone", -2}, onScreen{Global::NORVAJOYSTICK_NAME, 0};

  /// What the server has as pressed.
  std::set<std::string> held() const {
    // Replays the requests from the start, so the last one for a name decides. The kinds are read
    // one after another, which loses the order between them but does no harm, as their names never
    // collide.
    std::set<std::string> names;
    const auto set = [&](const std::string& name, bool down) {
      down ? void(names.insert(name)) : void(names.erase(name));
    };
    for (const auto& key : server.requests<game::Key>()) set(sf("key %d", key.key), key.action == kPress);
    for (const auto& click : server.requests<game::MouseClick>())
      set(sf("mouse %d", click.button), click.action == kPress);
    // A pad request is a whole state and not a change. Its slot counts as held while a single
    // button, stick or trigger differs from zero.
    for (const auto& [slot, s] : server.requests<game::GamePad>())
      set(sf("pad %d", slot),
          s.buttons || s.leftX || s.leftY || s.rightX || s.rightY || s.leftTrigger || s.rightTrigger);
    return names;
  }

  // Down and up are separate calls, so that a test can leave a button held.
  void mouse(MouseEvent::Kind kind, int button) {
    MouseEvent event(kind, {960, 540});
    event.button = button;
    EventDispatcher::getInstance().dispatch(event);
  }
};

TEST_F(InputTest, NothingIsSentBeforeTheGameRunsAndTheFirstKeyOnlyTakesThePictureAway) {
  ASSERT_TRUE(start(record(single)));
  client.key(KEY_W);
  // The pad's press is released again, whereas nothing of either device may be kept and sent
  // later, once the game is online.
  pad.button(BUTTON_A), pad.button(BUTTON_A, false);
  ASSERT_TRUE(waitForText("点屏幕上方的按钮、按 Esc 或长按 START，随时打开菜单"));
  lookAt("starting");
  EXPECT_EQ(count<game::Key>() + count<game::GamePad>(), 0u);
  ASSERT_TRUE(goOnline());
  EXPECT_TRUE(shows(tr("game_press_any_key")));
  Director::getInstance().pushScene(make<NorvaVirtualScene>());  // the tips go on afterwards
  client.run(0.1);
  Director::getInstance().popScene();
  client.run(7.5);
  EXPECT_TRUE(shows("画面卡顿时，可以在菜单的设置里降低画质"));
  // The key stays down here, and still the server must not have it: the press is used up by
  // removing the picture.
  client.keyDown(KEY_W);
  EXPECT_FALSE(client.find<GameControlImage>());
  EXPECT_THAT(held(), IsEmpty());
}

TEST_F(InputTest, EachSlotHasItsOwnStateAndTriggersHaveOneScale) {
  ASSERT_TRUE(play());
  pad.button(BUTTON_A);
  pad.axis(JOYSTICK_LEFT_X, -32768);
  phone.button(BUTTON_B);
  EXPECT_EQ(last<game::GamePad>().slot, 1);
  EXPECT_EQ(last<game::GamePad>().state.buttons, 0x2000u);
  // The phone's press came in between, yet this state must still carry the pad's earlier A
  // (0x1000) and its left stick, without the phone's B (0x2000).
  pad.axis(JOYSTICK_RIGHT_Y, 1000);
  const auto [slot, state] = last<game::GamePad>();
  EXPECT_THAT((std::vector<int>{slot, int(state.buttons), state.leftX, state.rightY}),
              ElementsAre(0, 0x1000, -32768, 1000));

  // The pad reports a half pull as 127, the other two report it as 16384. All must reach the
  // server as 127. The pull is taken back each time, so the next device can't profit from the
  // value before.
  for (const auto& [device, halfPull] : {std::pair{pad, 127.f}, {phone, 16384.f}, {onScreen, 16384.f}}) {
    device.axis(AXIS_RIGHT_TRIGGER, halfPull);
    EXPECT_EQ(last<game::GamePad>().state.rightTrigger, 127) << device.name;
    device.axis(AXIS_RIGHT_TRIGGER, 0);
  }
}

TEST_F(InputTest, WhateverTakesTheInputLetsGoOfAll) {
  // Each entry takes the input away in its own manner. They are called only after the loop has
  // something held on every kind of device.
  const std::pair<const char*, std::function<void()>> takers[] = {
      {"the menu", [&] { client.key(KEY_BACK); }},
      {"Ctrl+Alt", [&] { client.keyDown(KEY_LEFT_CTRL), client.key(KEY_LEFT_ALT), client.keyUp(KEY_LEFT_CTRL); }},
      {"a dialog", [&] { send<Gs::kMessageBox>("维护通知"); }},
      {"another screen", [&] { Director::getInstance().pushScene(make<NorvaVirtualScene>()); }},
      {"the end", [&] { Director::getInstance().popScene(); }},
  };
  for (const auto& [name, take] : takers) {
    ASSERT_TRUE(play());
    client.keyDown(KEY_W);
    pad.button(BUTTON_X);
    phone.axis(JOYSTICK_LEFT_Y, 32767);
    mouse(MouseEvent::Kind::down, 1);
    emit(events::GAME_STANDARD_MOUSE_CLICK, {.button = 2});
    // Five are the key W, one pad state for each of the two slots, and two mouse buttons, of which
    // the second comes as an event instead of from the mouse.
    EXPECT_EQ(held().size(), 5u) << name;
    take();
    client.run(0.1);
    EXPECT_THAT(held(), IsEmpty()) << name;
    // The real releases come only after the check, so they can't be what emptied the list. They
    // leave the devices at rest for the next round.
    client.keyUp(KEY_W), pad.button(BUTTON_X, false), phone.axis(JOYSTICK_LEFT_Y, 0);
  }
}

TEST_F(InputTest, TheMenusCombinationLeavesNoKeyDownWhateverAnotherPlayerHolds) {
  ASSERT_TRUE(play());
  phone.button(BUTTON_A);
  pad.button(BUTTON_LEFT_SHOULDER), pad.button(BUTTON_SELECT);
  // The phone's X falls into the middle of the pad's combination. From the same pad it would spoil
  // the combination, from another player it must not.
  phone.button(BUTTON_X), phone.button(BUTTON_X, false);
  client.run(0.1);
  EXPECT_TRUE(client.find<GameMenu>());
  // Nobody has released the shoulder button, SELECT or the phone's A at this point, so the
  // releases have to come from the menu's opening.
  EXPECT_THAT(held(), IsEmpty());
}

TEST_F(InputTest, ADeviceThatGoesOrMovesTakesItsKeysWithIt) {
  ASSERT_TRUE(play());
  pad.button(BUTTON_A), phone.button(BUTTON_A);
  phone.unplug();
  EXPECT_THAT(held(), ElementsAre("pad 0"));
  // Slot 0 is empty after the move, and no later event of the pad would go there. The release must
  // therefore be sent for the old slot during the swap.
  JoystickManager::getInstance()->SwapPos(0, 2);
  EXPECT_THAT(held(), IsEmpty());

  session().setVirtualJoystickVisible(true);
  onScreen.button(BUTTON_A);
  EXPECT_THAT(held(), ElementsAre("pad 0"));
  // Hiding the controller is the only release that A gets here.
  session().setVirtualJoystickVisible(false);
  EXPECT_THAT(held(), IsEmpty());
}

TEST_F(InputTest, AFingerThatStaysWhenAGamepadTakesOverPressesNothingMore) {
  // The lambda leaves the game's record alone and uses the call to set an option of the user.
  ASSERT_TRUE(play(record(single, [](Game&) { UserProfile::setForceRightJoyTouchModeTip(true); })));
  emit(events::GAMESCENE_STANDARD_SOFTJOYSTICK, true);
  const Point a = client.findByName("a")->getWorldBoundingBox().center();
  client.touchDown(a);
  EXPECT_THAT(held(), ElementsAre("pad 0"));
  // 9000 is far enough from rest to take over from the fingers. Going back to 0 afterwards makes
  // sure that anything still held would come from the finger.
  pad.axis(JOYSTICK_LEFT_X, 9000);
  pad.axis(JOYSTICK_LEFT_X, 0);
  // The finger is still down and still on the button, so a move that was handled as usual would
  // press it again.
  client.touchMove(a + Point{5, 5});
  client.run();
  EXPECT_THAT(held(), IsEmpty());
}

TEST_F(InputTest, AStickAtRestTakesNothingFromTheFingers) {
  ASSERT_TRUE(play(record(single, [](Game&) { UserProfile::setForceRightJoyTouchModeTip(true); })));
  emit(events::GAMESCENE_STANDARD_SOFTJOYSTICK, true);
  pad.axis(JOYSTICK_LEFT_X, 300);
  // A small deflection is passed on to the game like any other; it just doesn't hide the
  // controller on the screen.
  EXPECT_EQ(last<game::GamePad>().state.leftX, 300);
  EXPECT_TRUE(session().getVirtualJoystickVisible());
  onScreen.axis(JOYSTICK_LEFT_X, 32767);
  // Pad and screen share the slot. The pad's 200 is mere drift and must not replace the finger's
  // full 32767.
  pad.axis(JOYSTICK_LEFT_X, 200);
  EXPECT_EQ(last<game::GamePad>().state.leftX, 32767);
  ASSERT_TRUE(client.find<GameTouchMenu>()->isVisible());
  client.tap(client.find<GameTouchMenu>());
  client.run(0.5);
  // The same limit protects the touch menu's dialog: 300 to either side leaves it open, and 9000
  // closes it.
  pad.axis(JOYSTICK_LEFT_X, -300);
  EXPECT_TRUE(client.find<GameTouchMenuDialog>());
  pad.axis(JOYSTICK_LEFT_X, -9000);
  EXPECT_FALSE(client.find<GameTouchMenuDialog>());
}

TEST_F(InputTest, AStickThatIsLetGoWhileAFingerPlaysTooComesToRest) {
  ASSERT_TRUE(play(record(single, [](Game&) { UserProfile::setForceRightJoyTouchModeTip(true); })));
  pad.axis(JOYSTICK_LEFT_X, 32767);
  emit(events::GAMESCENE_STANDARD_SOFTJOYSTICK, true);
  onScreen.button(BUTTON_A);
  // The stick passes 5000 on its way back. The final 0 must get through although a finger has
  // played since, or the character would keep running.
  for (const float value : {5000.f, 0.f}) pad.axis(JOYSTICK_LEFT_X, value);
  EXPECT_EQ(last<game::GamePad>().state.leftX, 0);
}

TEST_F(InputTest, ATriggerThatIsAButtonTakesOverFromTheFingers) {
  ASSERT_TRUE(play(record(single, [](Game&) { UserProfile::setForceRightJoyTouchModeTip(true); })));
  emit(events::GAMESCENE_STANDARD_SOFTJOYSTICK, true);
  ASSERT_TRUE(session().getVirtualJoystickVisible());
  // Some pads report a trigger as a plain button, so the axis code arrives here as a button event.
  pad.button(AXIS_LEFT_TRIGGER);
  EXPECT_FALSE(session().getVirtualJoystickVisible());
}

TEST_F(InputTest, APadStopsRumblingWhenTheServersWordToStopWouldntReachIt) {
  ASSERT_TRUE(play());
  const auto rumble = this->rumble();
  const int& strength = *rumble;
  send<Gs::kInputShock>({0, 40000, 40000});
  EXPECT_EQ(strength, 40000);
  // The server addresses slots. Once the pad sits in slot 1, a stop for slot 0 would miss it, so
  // the move itself has to end the rumbling.
  JoystickManager::getInstance()->SwapPos(0, 1);
  EXPECT_EQ(strength, 0) << "another player's place";
  const std::pair<const char*, std::function<void()>> ends[] = {
      {"another game", [&] { EXPECT_TRUE(play()); }},
      {"a lost link", [&] { kick(DiriziDara::KickedReason::kLocalDisconnected); }},
  };
  for (const auto& [name, end] : ends) {
    // Slot 1 from here on, because the pad keeps its new place, also across the game that the
    // first entry starts.
    send<Gs::kInputShock>({1, 40000, 40000});
    EXPECT_EQ(strength, 40000);
    end();
    EXPECT_EQ(strength, 0) << name;
  }
}

TEST_F(InputTest, APadRumblesNeitherBelowAnotherScreenNorInTheBackground) {
  ASSERT_TRUE(play());
  const auto strength = rumble();
  send<Gs::kInputShock>({0, 40000, 40000});
  screens::openFriends(0);
  client.run(0.1);
  EXPECT_EQ(*strength, 0);
  // Stopping once isn't enough: a new shock that arrives while the other screen is on top must be
  // dropped as well.
  send<Gs::kInputShock>({0, 40000, 40000});
  EXPECT_EQ(*strength, 0);
  Director::getInstance().popScene();
  client.run(0.1);
  send<Gs::kInputShock>({0, 40000, 40000});
  EXPECT_EQ(*strength, 40000);
  client.application->applicationDidEnterBackground();
  EXPECT_EQ(*strength, 0);
  client.application->applicationWillEnterForeground();
}

TEST_F(InputTest, ASwitchOnTheScreenLooksReleasedOnceTheGameHasLetGoOfIt) {
  ASSERT_TRUE(play(record(single, [](Game&) { UserProfile::setForceRightJoyTouchModeTip(true); })));
  // A layout with nothing but one switch. A switch stays pressed after the finger has gone, unlike
  // a button.
  storedLayouts().saveCurrent(R"({"vgc":{"w":"1","h":"1"},"items":[
      {"type":"switch","name":"ry","x":"0.2","y":"0.5","w":"0.1","h":"0.1"}]})");
  emit(events::VGC_MANAGEMENT_CHANGE_USE, nullptr);
  emit(events::GAMESCENE_STANDARD_SOFTJOYSTICK, true);
  client.tap(client.findByName("ry"));
  EXPECT_THAT(held(), ElementsAre("pad 0"));
  client.tap(client.find<GameTouchMenu>());
  client.run(0.5);
  EXPECT_TRUE(client.find<GameTouchMenuDialog>()) << "the release is no key that closes it";
  EXPECT_THAT(held(), IsEmpty());
  client.key(KEY_BACK);
  emit(events::GAMESCENE_STANDARD_SOFTJOYSTICK, true);
  // If the switch still looked pressed, this tap would turn it off, and the server would hold
  // nothing.
  client.tap(client.findByName("ry"));
  EXPECT_THAT(held(), ElementsAre("pad 0")) << "by one tap";
}

TEST_F(InputTest, TheStickPressesTheDpadOnlyInTheMenuAndAlwaysReleasesIt) {
  ASSERT_TRUE(play());
  ASSERT_TRUE(menu());
  pad.axis(JOYSTICK_LEFT_Y, -32768);
  const Controller* stick = JoystickManager::getInstance()->getJoystick(0).controller;
  EXPECT_TRUE(stick->getKeyStatus(BUTTON_DPAD_DOWN).pressed);
  // The menu goes while the stick is still pulled down, so the release of the D-pad has to happen
  // outside the menu, where the stick no longer presses it.
  client.key(KEY_BACK);
  ASSERT_TRUE(waitUntilGone<GameMenu>());
  pad.axis(JOYSTICK_LEFT_Y, 32767);
  EXPECT_FALSE(stick->getKeyStatus(BUTTON_DPAD_DOWN).pressed);
  EXPECT_EQ(last<game::GamePad>().state.buttons, 0u);
}

TEST_F(InputTest, TheLeftButtonIsOnlyAFingerOnTheControllerAndHasNoReleaseInRooms) {
  // Down and up together make two requests where both are sent, hence the steps of two in the
  // counts below.
  const auto click = [&](int button) { mouse(MouseEvent::Kind::down, button), mouse(MouseEvent::Kind::up, button); };
  ASSERT_TRUE(play());
  click(0);
  EXPECT_EQ(count<game::MouseClick>(), 2u);
  session().setVirtualJoystickVisible(true);
  click(0);
  EXPECT_EQ(count<game::MouseClick>(), 2u);
  click(1);
  EXPECT_EQ(count<game::MouseClick>(), 4u);

  ASSERT_TRUE(play(room));
  click(0);
  client.key(KEY_BACK);
  // In a room the left button arrives as 512 and without a release. It is thus still held after
  // the menu has opened, unlike everything else that a menu lets go of.
  EXPECT_THAT(held(), ElementsAre("mouse 512"));
}

TEST_F(InputTest, PartsOfATurnOfTheWheelAddUp) {
  ASSERT_TRUE(play());
  const auto turnsSent = [this] {
    int sum = 0;
    for (const auto& wheel : server.requests<game::MouseWheel>()) sum += wheel.steps;
    return sum;
  };
  for (int i = 0; i < 8; ++i) client.wheel({960, 540}, 0.25f);
  const int there = turnsSent();
  // Eight quarters make two turns. The sign depends on how the wheel's direction is passed on, so
  // only the size is checked.
  EXPECT_EQ(std::abs(there), 2);
  client.wheel({960, 540}, -3);
  // Three turns back from two leave one the other way: with `there` at 2 the sum is 2 - 3 = -1,
  // which is 2 / -2. With -2 it is 1.
  EXPECT_EQ(turnsSent(), there / -2) << "whole turns count at once";
}

TEST_F(InputTest, AClickOnTheTouchMenuIsNoneInTheGame) {
  ASSERT_TRUE(play(record(single, [](Game&) { UserProfile::setShowSoftGamePad(false); })));
  const Point button{960, 990};
  client.click(button);
  // The first click goes to the game as press and release and also brings up the touch menu at
  // this point. The second click then hits the menu, and the count must stay at two.
  ASSERT_EQ(count<game::MouseClick>(), 2u) << "where it doesn't show yet";
  client.click(button);
  ASSERT_TRUE(client.find<GameTouchMenuDialog>());
  client.click(client.findByText(tr("game_touch_menu_global_menu"))->getWorldBoundingBox().center());
  EXPECT_TRUE(waitFor<GameMenu>());
  EXPECT_EQ(count<game::MouseClick>(), 2u);
}

TEST_F(InputTest, TheScreensKeyboardTypesIntoTheGameAndTheTouchPadMovesItsMouse) {
  ASSERT_TRUE(play(record(single, [](Game& game) { game.set_share_mode(1); })));
  ASSERT_TRUE(menu({"game_setting_keyboard"}));
  // The row of the menu has opened the keyboard already. A second one would lie below the first
  // and remain when the next event hides only one.
  emit(events::GAME_SCENE_STANDARD_KEYBOARD, true);
  ASSERT_TRUE(choose("q"));
  EXPECT_EQ(last<game::Key>().key, 'Q');
  emit(events::GAME_SCENE_STANDARD_KEYBOARD, false);
  client.run(0.5);
  EXPECT_FALSE(client.find<Dialog>()) << "there was one keyboard";

  session().setVirtualJoystickVisible(true);
  emit(events::GAME_SCENE_SWITCH_KEYBOARD_MOUSE);
  lookAt("touch pad");
  client.click({960, 540});  // on its guide
  client.drag({600, 500}, {900, 500});
  EXPECT_GT(count<game::MousePos>(), 0u);
  // Neither the click that removes the guide nor the finger's start and end on the touch pad may
  // count as a mouse button.
  EXPECT_EQ(count<game::MouseClick>(), 0u);
}

TEST_F(InputTest, FiveIdleMinutesBringAWarningThatAnyKeyAnswers) {
  ASSERT_TRUE(play());
  client.run(200);
  client.key(KEY_W);
  // Together with the 200 seconds before the key this is 499, so the key must have started the
  // time anew. The three seconds below lead past 300.
  client.run(299);
  EXPECT_FALSE(client.find<DialogMessage>());
  client.run(3);
  EXPECT_TRUE(shows(tr("game_long_no_operator_tips")));
  client.key(KEY_BACK);
  client.run(1);
  EXPECT_FALSE(client.find<Dialog>());
  // Back is only the answer here: it opens no menu, and the server gets a single NullEvent for it.
  EXPECT_EQ(count<game::NullEvent>(), 1u);
}

TEST_F(InputTest, WhoTakesASeatAfterWatchingForLongHasNotBeenIdle) {
  ASSERT_TRUE(play(watchedRoom));
  client.run(400);
  send<Gs::kSwapPos>({0, 4, 1, false, 0, ""});
  // The 400 seconds of watching would be enough for a warning at once. Counted from the change of
  // seats there are 290, and 305 after the next step.
  client.run(290);
  EXPECT_FALSE(shows(tr("game_long_no_operator_tips")));
  client.run(15);
  EXPECT_TRUE(shows(tr("game_long_no_operator_tips")));
}

TEST_F(InputTest, TheWarningAlsoReachesAPlayerWhoReadsAnotherScreen) {
  ASSERT_TRUE(play());
  client.run(1);
  Director::getInstance().pushScene(make<NorvaVirtualScene>());
  client.run(303);
  EXPECT_TRUE(shows(tr("game_long_no_operator_tips")));
  client.key(KEY_BACK);
  client.run(1);
  EXPECT_FALSE(client.find<Dialog>());
  EXPECT_EQ(count<game::NullEvent>(), 1u);
  // The answer above starts the time again even though the game is still covered: 1 + 298 seconds
  // are too few, five more are enough.
  client.run(298);
  EXPECT_FALSE(client.find<Dialog>());
  client.run(5);
  EXPECT_TRUE(shows(tr("game_long_no_operator_tips"))) << "again";
}

}  // namespace
