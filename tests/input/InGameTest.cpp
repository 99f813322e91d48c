/*
 * Drives the on-screen controller, keyboard, touch pad and keypad with simulated touches, keys and
 * gamepad buttons, and checks what they send. SetUp() logs in, pushes a scene that stands for the
 * game and puts the globals into the playing state; the tests of InGameTest then add their own
 * input view to that scene. Input goes in through `client` and comes out in `held`, `axes` and
 * `typed`, which the listeners of ready() fill, or in a Heard for mouse and keypad events. Modes
 * are switched and dialogs opened with emit().
 */
#include "InputTest.h"
#include "core/NumberedActions.h"
#include "core/Utils.h"
#include "core/events/Input.h"
#include "core/events/Stream.h"
#include "input/editor/SettingDialogs.h"
#include "input/gamepad/KeyCodeMap.h"
#include "input/keyboard/GameKeyboard.h"
#include "input/keyboard/KeyboardTopRow.h"
#include "input/keyboard/SoftPad.h"
#include "input/keyboard/TouchPad.h"
#include "input/virtual/GameVirtualController.h"
#include "stream/GameSceneParam.h"
#include "support/Heard.h"
#include "ui/Build.h"
#include "ui/controls/ProgressBar.h"
#include "ui/controls/TextInput.h"

namespace {

/// The input views above a screen that stands for a running game.
class InGameTest : public InputTest {
 protected:
  // The input views get a pointer to `session`, so it is kept in the scene that they are shown in.
  struct Game : NorvaVirtualScene {
    GameSceneParam session;
  };

  // ready() comes first, as it waits for the layouts and registers the listeners. With the tip
  // flags set like this, showController() leaves no question on the screen; a test that wants the
  // dialogs sets the flags to false before it shows the controller.
  void SetUp() override {
    ASSERT_TRUE(ready());
    game = make<Game>();
    addPicture(game, "image/homepage_background.jpg", {960, 540, {}, Director::designSize});
    Director::getInstance().pushScene(game);
    client.run(0.1);
    Global::setGameState(Global::GAME_PLAYING);
    s_joystickMapDpadFlagRef = 0;
    UserProfile::setForceRightJoyTouchModeTip(true);
    UserProfile::setRightJoystickTip(true);
    UserProfile::setFirstEnterVirtualGameControllerCustom(false);
  }
  // The game state and the flag are global and outlive the test, so they are put back for the
  // tests that follow.
  void TearDown() override {
    Global::setGameState(Global::GAME_NONE);
    s_joystickMapDpadFlagRef = 1;
  }
  void showController() {
    host = add(game, GameVirtualController::create(&game->session), {});
    client.tap({960, 700});
    client.run(0.5);
  }
  GameKeyboard* showKeyboard() {
    auto* keyboard = GameKeyboard::create(game, &game->session);
    keyboard->show();
    client.run();
    return keyboard;
  }
  // The run after the move lets the client act on it before the next check or the next move.
  void slide(Point to, int finger = 0) {
    client.touchMove(to, finger);
    client.run();
  }

  Game* game = nullptr;
  Node* host = nullptr;
};

// "{" can't be parsed, yet widget "a" shows, so another layout has taken its place. Accepting
// touch mode changes that layout in use, while the stored text must still be "{" afterwards.
TEST_F(InGameTest, ADamagedLayoutIsReplacedForTheGameOnly) {
  UserProfile::setForceRightJoyTouchModeTip(false);
  const std::string name = storedLayouts().getCurrentConfigName();
  storedLayouts().getCurrentCustomConfig()->text = "{";
  showController();
  EXPECT_TRUE(host->isVisible() && client.findByName("a"));
  ASSERT_TRUE(choose(tr("virtual_controller_touch_model_force_tip_use")));
  EXPECT_TRUE(currentLayout()->settings.isTouchMode);
  EXPECT_EQ(storedLayouts().getConfigByName(name), "{");
}

TEST_F(InGameTest, LayoutsThatComeDuringTheGameAreUsedAtOnce) {
  const std::string own = storedLayouts().getCurrentCustomConfig()->text;
  // This layout is valid but has no items, so the controller comes up without "a". The event alone
  // must then bring in the stored text, with no new controller made.
  storedLayouts().getCurrentCustomConfig()->text = R"({"vgc":{"w":"1","h":"1"},"items":[]})";
  showController();
  EXPECT_FALSE(client.findByName("a"));
  storedLayouts().getCurrentCustomConfig()->text = own;
  emit(events::VGC_MANAGEMENT_UPDATE_LIST);
  EXPECT_TRUE(client.findByName("a"));
}

TEST_F(InGameTest, TheControllerIsPlayedWithSeveralFingers) {
  showController();
  const Point stick = at("l"), pad = at("direction");
  // The finger is 45 units right of the middle and the axis gives 0.6, which is 45 / 75.
  client.touchDown(stick + Point{45, 0}, 0);
  client.touchDown(at("a"), 1);
  client.touchDown(at("rt"), 2);
  // An equal offset right and up lies on the diagonal, so two directions are held at once.
  client.touchDown(pad + Point{80, 80}, 3);
  EXPECT_NEAR(axes[JOYSTICK_LEFT_X], 0.6, 0.01);
  // `held` is a sorted set: the order here is that of the key codes, not that of the fingers.
  EXPECT_THAT(held, ElementsAre(BUTTON_A, BUTTON_DPAD_UP, BUTTON_DPAD_RIGHT, AXIS_RIGHT_TRIGGER));
  lookAt("controller");
  // 500 units is far outside the stick, so the axis stops at 1. Near its middle the direction pad
  // lets go of both directions, though the finger is still down. Button A stays held when its
  // finger slides off it, until that finger is lifted.
  slide(stick + Point{0, 500}, 0);
  slide(pad + Point{10, 10}, 3);
  slide({960, 540}, 1);
  EXPECT_NEAR(axes[JOYSTICK_LEFT_Y], 1, 0.01);
  EXPECT_THAT(held, ElementsAre(BUTTON_A, AXIS_RIGHT_TRIGGER));
  for (const int finger : {0, 1, 2, 3}) client.touchUp(finger);
  EXPECT_THAT(held, IsEmpty());
  EXPECT_EQ(axes[JOYSTICK_LEFT_Y], 0);

  // A second touch 0.2 s after a tap presses the stick, one after 0.5 s doesn't. The second of
  // rest at the start keeps the previous round's touch from counting as the first tap.
  for (const auto& [pause, presses] : {std::pair(0.5, false), {0.2, true}}) {
    client.run(1);
    client.tap(stick);
    client.run(pause);
    client.touchDown(stick);
    EXPECT_EQ(held.contains(BUTTON_LEFT_THUMBSTICK), presses);
    client.touchUp();
  }
  EXPECT_THAT(held, IsEmpty());
}

TEST_F(InGameTest, SwitchesStayOnAndTriggersSlide) {
  storedLayouts().saveCurrent(R"({"vgc":{"w":"1","h":"1"},"items":[
      {"type":"switch","name":"ry","x":"0.2","y":"0.5","w":"0.1","h":"0.1"},
      {"type":"trigger","name":"lt","press":"button_lt_normal.png","disable":"button_lt_press.png",
       "x":"0.8","y":"0.5","w":"0.1","h":"0.5"}]})");
  showController();
  // The first tap switches the axis to 1, where it stays without a finger, and the second switches
  // it back to 0.
  for (const float value : {1, 0}) {
    client.tap(at("ry"));
    EXPECT_EQ(axes[JOYSTICK_RIGHT_Y], value);
  }
  client.touchDown(at("lt"));
  // The trigger follows the finger: 111 units above its middle it stands at about 0.75, and it
  // falls back to 0 when the finger is lifted.
  slide(at("lt") + Point{0, 111});
  EXPECT_NEAR(axes[AXIS_LEFT_TRIGGER], 0.75, 0.01);
  client.touchUp();
  EXPECT_EQ(axes[AXIS_LEFT_TRIGGER], 0);
  // The switch is turned on again first, since after the loop it is off and the check below would
  // prove nothing.
  client.tap(at("ry"));
  emit(events::VIRTUAL_GAME_CONTROLLER_CHANGE_TO_WAITING_EDIT);
  EXPECT_EQ(axes[JOYSTICK_RIGHT_Y], 0) << "the layout is edited";
}

TEST_F(InGameTest, FreeFingersCarryTheLeftStickAndSwipeForTheRight) {
  showController();
  const Point home = at("l");
  emit(events::VIRTUAL_GAME_CONTROLLER_JOYSTICK_MODE, {1, 1});
  EXPECT_TRUE(client.findByName("rs") && !client.findByName("r"));
  // A finger on empty ground brings the left stick along. Its middle stops at (700, 930), 140
  // units short of the finger both ways. The second finger lands in the left half too, but the
  // stick is taken, so it swipes for the right one.
  client.touchDown({840, 1070}, 0);
  client.touchDown({500, 600}, 1);
  EXPECT_NEAR(at("l").x, 700, 1);
  EXPECT_NEAR(at("l").y, 930, 1);
  // A swipe gives its distance times 25 / 150: 2 units make 0.33, while the next 20 would make
  // 3.33 and are cut to 1.
  slide({502, 600}, 1);
  EXPECT_NEAR(axes[JOYSTICK_RIGHT_X], 2 * 25 / 150.0, 0.01);
  slide({502, 620}, 1);
  EXPECT_EQ(axes[JOYSTICK_RIGHT_Y], 1);
  // The right axis stands for movement, not for a position, so it returns to 0 while the finger is
  // still down.
  client.run();
  EXPECT_EQ(axes[JOYSTICK_RIGHT_Y], 0) << "a finger at rest";
  client.touchUp(0);
  client.touchUp(1);
  EXPECT_EQ(at("l"), home);
  EXPECT_EQ(axes[JOYSTICK_LEFT_X], 0);

  UserProfile::setShowSoftGamePad(false);
  client.pad(BUTTON_Y);
  ASSERT_FALSE(host->isVisible());
  // The map keeps an entry for an axis that has gone back to 0, so it is emptied before the drags
  // over the hidden controller.
  axes.clear();
  client.drag({400, 700}, {600, 700});
  client.drag({1200, 700}, {1400, 700});
  EXPECT_THAT(axes, IsEmpty());
  EXPECT_FALSE(host->isVisible());
}

TEST_F(InGameTest, APhonesBackKeyIsNoKeyboard) {
  showController();
  // The phone comes first, because the other case hides the controller for good.
  for (const bool isPhone : {true, false}) {
    Utils::ISPHONE = isPhone;
    client.key(KEY_BACK);
    EXPECT_EQ(host->isVisible(), isPhone);
  }
}

TEST_F(InGameTest, TheSettingsShowAtOnceAndAreSavedWhenConfirmed) {
  // With both flags cleared two dialogs come one after the other: the suggestion to use touch
  // mode, then its explanation.
  UserProfile::setForceRightJoyTouchModeTip(false);
  UserProfile::setRightJoystickTip(false);
  showController();
  lookAt("suggestion");
  ASSERT_TRUE(choose(tr("virtual_controller_touch_model_force_tip_use")));
  lookAt("touch mode");
  ASSERT_TRUE(choose(tr("virtual_controller_know")));
  EXPECT_TRUE(currentLayout()->settings.isTouchMode);

  const int opacity = client.findByName("a")->getOpacity();
  emit(events::GAME_SCENE_CONTROLLER_SETTING);
  lookAt("settings");
  by = By::keys;
  ASSERT_TRUE(moveFocusTo(client.findByText(tr("vritual_controller_movable_rocker"))));
  // From the movable rocker, Up leads to the opacity. Two steps to the left fade the widgets while
  // the dialog is still open, and leaving with Back undoes that.
  press(Press::up);
  press(Press::left, 2);
  EXPECT_LT(client.findByName("a")->getOpacity(), opacity - 40);
  press(Press::back);
  EXPECT_EQ(client.findByName("a")->getOpacity(), opacity);

  emit(events::GAME_SCENE_CONTROLLER_SETTING);
  ASSERT_TRUE(choose(tr("vritual_controller_movable_rocker")) && choose(tr("virtual_controller_rocker_mode")));
  ASSERT_TRUE(choose(tr("common_sure")));
  EXPECT_TRUE(currentLayout()->settings.isMovable);
  EXPECT_FALSE(currentLayout()->settings.isTouchMode);
}

TEST_F(InGameTest, LayoutsAreTriedAndEditedDuringAGame) {
  showController();
  const std::string current = storedLayouts().getCurrentConfigName();
  storedLayouts().getConfig().push_back({"bare", R"({"vgc":{"w":"1","h":"1"},"items":[]})"});
  // Looks for the entry that carries the name in `current`, so the later calls also prove that
  // trying "bare" hasn't changed which layout is current.
  const auto openFor = [&](const char* key) {
    emit(events::GAME_SCENE_CONTROLLER_SETTING);
    return choose(sf(tr("virtual_controller_current_controller"), current)) && choose(tr(key));
  };
  ASSERT_TRUE(openFor("virtual_controller_manage"));
  lookAt("manager");
  ASSERT_TRUE(choose("bare"));
  EXPECT_FALSE(client.findByName("a"));
  press(Press::back);
  EXPECT_TRUE(client.findByName("a"));

  emit(events::GAMESCENE_STANDARD_SOFTJOYSTICK, false);
  UserProfile::setShowSoftGamePad(false);
  ASSERT_TRUE(openFor("virtual_controller_edit"));
  // In the editor a touch moves the widget and presses nothing. Leaving with Back and confirming
  // drops the move: "a" is found right of 1500 again, not at 960. The controller, hidden before
  // the editing, stays hidden until the event shows it.
  client.drag(at("a"), {960, 540});
  EXPECT_THAT(held, IsEmpty());
  lookAt("editing");
  press(Press::back);
  ASSERT_TRUE(choose(tr("common_sure")));
  EXPECT_FALSE(host->isVisible());
  emit(events::GAMESCENE_STANDARD_SOFTJOYSTICK, true);
  EXPECT_GT(at("a").x, 1500);

  ASSERT_TRUE(openFor("virtual_controller_edit"));
  client.tap(at("pencil"));
  ASSERT_TRUE(choose(tr("virtual_controller_save_button")) && choose(tr("virtual_controller_save_as")));
  ASSERT_TRUE(choose(tr("soft_controller_management_new")));
  client.find<TextInput>()->setText("mine");
  ASSERT_TRUE(choose(tr("common_sure")));
  EXPECT_TRUE(waitFor([&] { return std::ranges::count(*toasts, tr("game_vgc_save_success")) == 1; }));
}

TEST_F(InGameTest, TheKeyboardPressesWhatAPcKeyboardWould) {
  showKeyboard();
  EXPECT_FALSE(client.find<GameKeyboardLBRB>()) << "for gamepads";
  lookAt("keyboard");
  ASSERT_TRUE(choose(tr("game_keyboard_mode_capital")) && choose("Q"));
  // A capital is typed as a PC would, with Shift held around the letter. std::exchange empties
  // `typed` for the next check.
  EXPECT_THAT(std::exchange(typed, {}), ElementsAre(KEY_LEFT_SHIFT, KEY_Q, -KEY_Q, -KEY_LEFT_SHIFT));
  by = By::gamepad;
  client.pad(BUTTON_RIGHT_SHOULDER);
  client.pad(BUTTON_RIGHT_SHOULDER);
  // One key may type several characters: ".cn" gives a press and a release for each of its three.
  ASSERT_TRUE(choose("Enter") && choose(".cn"));
  client.pad(BUTTON_X);
  EXPECT_THAT(typed, ElementsAre(KEY_ENTER, -KEY_ENTER, KEY_PERIOD, -KEY_PERIOD, KEY_C, -KEY_C, KEY_N, -KEY_N,
                                 KEY_BACKSPACE, -KEY_BACKSPACE));
  client.pad(BUTTON_Y);
  lookAt("symbols");
  client.pad(BUTTON_B);
  EXPECT_FALSE(game->session.getVirtualKeyboardVisible());
}

// Two fingers and a gamepad button are down at different times, and dismiss() comes while "a" and
// Backspace are still held. Each press must have exactly one release in the end, so neither
// dismiss() nor the late lift of finger 1 may add a second one.
TEST_F(InGameTest, NoKeyOfTheKeyboardStaysHeld) {
  GameKeyboard* keyboard = showKeyboard();
  const auto touch = [&](const char* name, int finger) {
    client.touchDown(client.findByText(name)->getWorldBoundingBox().center(), finger);
  };
  touch("w", 0);
  touch("a", 1);
  client.pad(BUTTON_RIGHT_SHOULDER);
  client.touchUp(0);
  client.padDown(BUTTON_X);
  keyboard->dismiss();
  client.touchUp(1);
  EXPECT_THAT(typed, ElementsAre(KEY_W, KEY_A, -KEY_W, KEY_BACKSPACE, -KEY_BACKSPACE, -KEY_A));
}

TEST_F(InGameTest, TheControllerCoversTheKeyboardAndIsPlayedThen) {
  showController();
  // Read now, because at() needs a widget that shows and the keyboard hides the controller.
  const Point a = at("a");
  const GameKeyboard* keyboard = showKeyboard();
  EXPECT_FALSE(host->isVisible());
  emit(events::GAMESCENE_STANDARD_SOFTJOYSTICK, true);
  EXPECT_FALSE(keyboard->isVisible());
  client.touchDown(a);
  EXPECT_THAT(held, ElementsAre(BUTTON_A));
  client.touchUp();
  emit(events::GAMESCENE_STANDARD_SOFTJOYSTICK, false);
  EXPECT_TRUE(keyboard->isVisible());
  EXPECT_THAT(typed, IsEmpty());
}

TEST_F(InGameTest, TheTouchPadClicksDragsAndScrolls) {
  UserProfile::setTouchPadGuideTimes(3);
  TouchPad* pad = add(game, TouchPad::create(&game->session), {});
  std::string clicks;
  // Writes clicks as letters: capitals for a press, small ones for a release, L for button 0 and R
  // for button 1.
  on(pad, events::GAME_STANDARD_MOUSE_CLICK, [&](const GameMouseClick& click) {
    clicks += (click.action == DiriziDara::InputDev::kPress ? "LR" : "lr")[click.button];
  });
  Heard moves(events::GAME_STANDARD_MOUSE_RELATIVE_POS);
  Heard wheel(events::GAME_STANDARD_MOUSE_SCROLL);
  // Waits half a second after the gesture, so that clicks which come with a delay are counted,
  // then hands them over and starts afresh.
  const auto after = [&](const std::function<void()>& fingers) {
    fingers();
    client.run(0.5);
    return std::exchange(clicks, "");
  };
  const Point p{500, 500}, q{700, 500};
  const auto tapAndHold = [&] { client.tap(p), client.touchDown(p), client.run(0.15); };
  const auto landTwo = [&] { client.touchDown(p, 0), client.touchDown(q, 1); };
  const auto liftTwo = [&] { client.touchUp(0), client.touchUp(1); };

  EXPECT_EQ(after([&] { client.tap(p); }), "Ll");
  EXPECT_EQ(after([&] { client.tap(p), client.tap(p); }), "LlLl");
  const auto slowFrame = [&] { client.frame(0.15); };
  // Time is what makes a touch too long, not the number of frames: one long frame of 0.15 s still
  // leaves a click, while 0.2 s leaves none. With two fingers the second may land 0.15 s after the
  // first.
  EXPECT_EQ(after([&] { client.touchDown(p), slowFrame(), client.touchUp(); }), "Ll");
  EXPECT_EQ(after([&] { client.touchDown(p), slowFrame(), client.touchDown(q, 1), slowFrame(), liftTwo(); }), "Rr");
  EXPECT_EQ(after([&] { client.tap(p), client.touchDown(p), client.run(0.03), Clock::advance(100), client.touchUp(); }),
            "Ll");
  EXPECT_EQ(after([&] { client.touchDown(p), client.run(0.2), client.touchUp(); }), "");
  // A tap followed by a held touch is a drag: the button goes down once and comes up with the
  // finger. The movement arrives with y reversed, (10, 5) as (10, -5).
  EXPECT_EQ(after([&] { tapAndHold(), slide(p + Point{10, 5}); }), "L");
  EXPECT_EQ(after([&] { client.touchUp(); }), "l");
  ASSERT_EQ(moves.count, 1);
  EXPECT_EQ((Point{moves.values[0].x, moves.values[0].y}), (Point{10, -5}));
  EXPECT_EQ(after([&] { landTwo(), liftTwo(); }), "Rr");

  landTwo();
  client.run(0.2);
  // Both touches go into one event, as touchMove() moves a single finger. Nine units up turn the
  // wheel by 1, and one finger going down by 18 turns it by -1. Neither moves the mouse or ends in
  // a click.
  EventDispatcher::getInstance().touchMoved({Touch(0, p + Point{0, 9}), Touch(1, q + Point{0, 9})});
  client.touchMove(q + Point{0, -9}, 1);  // the other finger rests
  EXPECT_EQ(after(liftTwo), "");
  EXPECT_THAT(wheel.values, ElementsAre(1, -1));
  EXPECT_EQ(moves.count, 1);
  const auto tapAndTremble = [&] { client.tap(p), client.touchDown(p), client.run(0.03), slide(p + Point{1, 0}); };
  EXPECT_EQ(after(tapAndTremble), "L");
  EXPECT_EQ(after([&] { client.touchUp(); }), "l");
  // The two taps have become clicks of their own, so the third touch slides without pressing the
  // button.
  EXPECT_EQ(after([&] { client.tap(p), client.tap(p), client.touchDown(p), slide(p + Point{9, 0}); }), "LlLl");
  client.touchUp();
  const auto slideAtOnce = [&] { client.touchDown(p), slowFrame(), client.touchMove(q), client.touchUp(); };
  EXPECT_EQ(after(slideAtOnce), "") << "between two frames";
  // Hiding the pad in the middle of a drag must release the button once; the lift and the tap that
  // follow on the hidden pad add nothing.
  EXPECT_EQ(after([&] { tapAndHold(), pad->setVisible(false), client.touchUp(), client.tap(p); }), "Ll");
}

TEST_F(InputTest, TheKeypadTypesByKeysAndByFingers) {
  ASSERT_TRUE(ready());
  openScreen<NorvaVirtualScene>();
  client.run(0.1);
  static constexpr EventOf<char> event{"typed"};
  Heard heard(event);
  SoftPad* pad = add(Director::getInstance().getRunningVirtualScene(), SoftPad::create(), {700, 250});
  pad->setKeyEventType(event);
  by = By::gamepad;
  press(Press::up);  // the first key only shows the focus
  // Enter opens a small pad of characters for the key and types nothing yet, as the check below
  // finds just 'L' and '2'.
  press(Press::enter);
  ASSERT_TRUE(pad->isChar5PadVisible());
  lookAt("keypad");
  press(Press::right);
  press(Press::up);
  press(Press::enter, 2);
  EXPECT_THAT(std::exchange(heard.values, {}), ElementsAre('L', '2'));

  const auto centre = [&](const std::string& title) {
    return client.findByText(title)->getWorldBoundingBox().center();
  };
  // Dragging a key downwards types one of its letters, here 'Z' from "9". Backspace repeats while
  // it is held, three times in 0.95 s, and the last second shows that the lift ends it.
  client.drag(centre("9"), centre("9") + Point{0, -150});
  client.tap(centre(tr("softpad_space_title")));
  client.touchDown(centre(tr("softpad_backspace_title")));
  client.run(0.95);
  client.touchUp();
  client.run(1);
  EXPECT_THAT(heard.values, ElementsAre('Z', ' ', 8, 8, 8));
}

}  // namespace
