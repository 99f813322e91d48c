/*
 * Pushes SDL events and a virtual joystick into the library's queue and checks what comes out as
 * keys, touches, mouse events, text and controller events. Nothing is delivered when an event is
 * pushed: key() and mouse() fill the queue, and driver.run() lets the view read it and pass the
 * input on to listeners tied to the screen. Window points count y downwards and design points
 * count it upwards, which explains most of the expected numbers. The last test needs no devices
 * and follows the callbacks of a WebView through two loads.
 */
#include "host/View.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include "event/Controller.h"
#include "event/EventDispatcher.h"
#include "scene/Director.h"
#include "scene/VirtualScene.h"
#include "testing/Driver.h"
#include "widget/TextField.h"
#include "widget/WebView.h"

using namespace engine;

namespace {

/// What the devices do comes through the library's own queue.
class ViewTest : public testing::Test {
 protected:
  // Done here and not in a constructor, because a failed ASSERT in SetUp keeps the test's body
  // from running with a null view.
  void SetUp() override {
    // Without this SDL drops joystick events while the window lacks the focus, as it may in a test
    // run.
    SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1");
    view = View::getInstance();
    ASSERT_TRUE(view);
    screen = make<NorvaVirtualScene>();
    Director::getInstance().runWithScene(screen.get());
    driver.run();
  }

  void key(SDL_Keycode code, SDL_Scancode place, bool down, bool repeat = false, Uint16 modifiers = 0) {
    SDL_Event event{};
    event.type = down ? SDL_KEYDOWN : SDL_KEYUP;
    event.key.state = down;
    event.key.repeat = repeat;
    // SDL's order is scancode, keycode, modifiers, unused, so the place comes before the code
    // here, unlike in the parameters.
    event.key.keysym = {place, code, modifiers, 0};
    // SDL copies the event into its queue, so the local may go.
    SDL_PushEvent(&event);
  }
  void mouse(Uint32 type, int x, int y, int button = SDL_BUTTON_LEFT) {
    SDL_Event event{};
    event.type = type;
    // Motion and button events lie in the same union with different layouts, so just the member
    // that fits the type may be filled.
    if (type == SDL_MOUSEMOTION) {
      event.motion.x = x, event.motion.y = y;
    } else {
      event.button.x = x, event.button.y = y;
      event.button.button = static_cast<Uint8>(button);
      event.button.state = type == SDL_MOUSEBUTTONDOWN;
    }
    SDL_PushEvent(&event);
  }

  // Has to stand before the screen: it is ready when SetUp asks for the view, and it is destroyed
  // after the screen.
  Driver driver{Driver::Renderer::offscreen};
  View* view = nullptr;
  RefPtr<NorvaVirtualScene> screen;
};

}  // namespace

TEST_F(ViewTest, TheDesignAreaLiesInTheMiddleOfAnyWindow) {
  SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), 1000, 1000);
  const Point corner = view->toWindow({0, 0});
  EXPECT_NEAR(corner.x, 0, 0.01);
  // 1920 x 1080 scaled to a width of 1000 is 562.5 high, which leaves (1000 - 562.5) / 2 = 218.75
  // above and below. The design's lower left corner is therefore at 1000 - 218.75 = 781.25 from
  // the window's top.
  EXPECT_NEAR(corner.y, 781.25, 0.01);
  const Point back = view->toDesign({1000, 218.75f});
  EXPECT_NEAR(back.x, 1920, 0.01);
  EXPECT_NEAR(back.y, 1080, 0.01);
}

TEST_F(ViewTest, AnotherViewTakesThePlaceOfTheOpenOne) {
  screen->setBackgroundColor({0, 255, 0, 255});
  View::setInstance(View::open("", 800, 450));
  driver.run();
  const RefPtr<Image> picture = Director::getInstance().screenshot();
  ASSERT_TRUE(picture);
  EXPECT_EQ(picture->width(), 800);
  // The green byte of the first pixel. The background was set before the view changed, so the
  // scene is drawn again in the new one.
  EXPECT_EQ(picture->pixels()[1], 255);
}

TEST_F(ViewTest, KeysHaveTheClientsCodes) {
  std::vector<int> pressed, released;
  KeyListener* listener = KeyListener::create();
  listener->onKeyPressed = [&](int key, Event&) { pressed.push_back(key); };
  listener->onKeyReleased = [&](int key, Event&) { released.push_back(key); };
  EventDispatcher::getInstance().addListener(listener, screen.get());
  // The code on the key decides where it is a known one: SDLK_a gives 124 even from the place of
  // Q. Otherwise the place decides: 0x444 on the place of A also gives 124, and '&' on the place
  // of 1 gives 77, in line with 85 for 9.
  const struct {
    SDL_Keycode code;
    SDL_Scancode place;
    int key;
  } cases[] = {
      {SDLK_LEFT, SDL_SCANCODE_LEFT, 26},    {SDLK_RIGHT, SDL_SCANCODE_RIGHT, 27},
      {SDLK_UP, SDL_SCANCODE_UP, 28},        {SDLK_DOWN, SDL_SCANCODE_DOWN, 29},
      {SDLK_ESCAPE, SDL_SCANCODE_ESCAPE, 6}, {SDLK_RETURN, SDL_SCANCODE_RETURN, 164},
      {SDLK_a, SDL_SCANCODE_Q, 124},         {SDLK_z, SDL_SCANCODE_Z, 149},
      {SDLK_9, SDL_SCANCODE_9, 85},          {SDLK_F12, SDL_SCANCODE_F12, 58},
      {0x444, SDL_SCANCODE_A, 124},          {'&', SDL_SCANCODE_1, 77},
  };
  std::vector<int> expected;
  for (const auto& one : cases) {
    key(one.code, one.place, true);
    // The repeat stands between press and release, as when a key is held, and must add nothing to
    // the pressed list.
    key(one.code, one.place, true, true);
    key(one.code, one.place, false);
    expected.push_back(one.key);
  }
  driver.run();
  EXPECT_EQ(pressed, expected) << "once each, whatever the system repeats";
  EXPECT_EQ(released, expected);
}

TEST_F(ViewTest, ATextFieldKeepsItsKeysToItself) {
  TextField* field = TextField::create();
  field->setContentSize({400, 50});
  screen->addChild(field);
  std::vector<int> heard;
  KeyListener* listener = KeyListener::create();
  listener->onKeyPressed = [&](int key, Event&) {
    heard.push_back(key);
    if (key == KEY_ENTER) field->attachKeyboard();
  };
  // A release is noted as the negative code, so one list shows presses, releases and their order.
  listener->onKeyReleased = [&](int key, Event&) { heard.push_back(-key); };
  EventDispatcher::getInstance().addListener(listener, screen.get());

  key(SDLK_RETURN, SDL_SCANCODE_RETURN, true);
  key(SDLK_RETURN, SDL_SCANCODE_RETURN, true, true);  // still held: not typed into the field
  // The listener heard the press before the field took the keyboard, so it must hear this release
  // too, or the key would seem held for good.
  key(SDLK_RETURN, SDL_SCANCODE_RETURN, false);
  driver.run();
  ASSERT_EQ(TextField::getAttached(), field);
  SDL_Event text{};
  text.type = SDL_TEXTINPUT;
  // The event's text is an array of fixed size, and SDL_strlcpy cuts what doesn't fit and always
  // ends it with a zero.
  SDL_strlcpy(text.text.text, "诺瓦x", sizeof text.text.text);
  SDL_PushEvent(&text);
  key(SDLK_BACKSPACE, SDL_SCANCODE_BACKSPACE, true);
  key(SDLK_BACKSPACE, SDL_SCANCODE_BACKSPACE, false);
  key(SDLK_ESCAPE, SDL_SCANCODE_ESCAPE, true);
  key(SDLK_ESCAPE, SDL_SCANCODE_ESCAPE, false);
  driver.run();
  // The backspace took the x and left the two characters before it.
  EXPECT_EQ(field->getString(), "诺瓦");
  EXPECT_EQ(TextField::getAttached(), nullptr);
  EXPECT_EQ(heard, (std::vector<int>{KEY_ENTER, -KEY_ENTER})) << "the escape that closed the field leaves no screen";
}

TEST_F(ViewTest, AKeyboardThatTheSystemHasPutAwayComesBackWithATap) {
  TextField* field = TextField::create();
  field->setContentSize({400, 50});
  screen->addChild(field);
  driver.tap(field);
  // Stands for a system that hides its keyboard without telling the field. The field may still
  // count as attached, so the second tap has to start the text input again all the same.
  SDL_StopTextInput();
  driver.tap(field);
  EXPECT_TRUE(SDL_IsTextInputActive());
}

TEST_F(ViewTest, TheMouseIsFingerZeroAndMovesOnceAFrame) {
  std::vector<std::string> heard;
  const auto note = [&](const std::string& name, Point at) {
    heard.push_back(name + " " + std::to_string(std::lround(at.x)) + "," + std::to_string(std::lround(at.y)));
  };
  TouchesListener* fingers = TouchesListener::create();
  fingers->onTouchesBegan = [&](const auto& touches, TouchesEvent&) { note("began", touches[0].point); };
  fingers->onTouchesMoved = [&](const auto& touches, TouchesEvent&) {
    EXPECT_EQ(touches.size(), 1u);
    EXPECT_EQ(touches[0].id, 0);
    note("moved", touches[0].point);
  };
  // Notes where the finger began and not where it left, so the expected end is at 100 although the
  // button was released at 120.
  fingers->onTouchesEnded = [&](const auto& touches, TouchesEvent&) { note("ended", touches[0].start); };
  EventDispatcher::getInstance().addListener(fingers, screen.get());
  MouseListener* mice = MouseListener::create();
  mice->onMouseDown = [&](MouseEvent& event) { note("button " + std::to_string(event.button), event.point); };
  mice->onMouseScroll = [&](MouseEvent& event) {
    note(event.scrollY > 0 ? "to the end" : "to the start", event.point);
  };
  EventDispatcher::getInstance().addListener(mice, screen.get());

  mouse(SDL_MOUSEBUTTONDOWN, 100, 80);
  mouse(SDL_MOUSEMOTION, 110, 80);
  // Two movements before one run: just the later place, 120, is reported.
  mouse(SDL_MOUSEMOTION, 120, 80);
  driver.run();
  mouse(SDL_MOUSEBUTTONUP, 120, 80);
  mouse(SDL_MOUSEBUTTONDOWN, 5, 5, SDL_BUTTON_RIGHT);
  SDL_Event wheel{};
  wheel.type = SDL_MOUSEWHEEL;
  wheel.wheel.preciseX = 1;  // sideways: neither to the end nor to the start
  SDL_PushEvent(&wheel);
  wheel.wheel.preciseY = -1;
  SDL_PushEvent(&wheel);
  driver.run();
  // y is turned over: 1080 - 80 = 1000 and 1080 - 5 = 1075. The mouse listener hears the left
  // button before the touch begins, the right button makes no touch, and a preciseY of -1 arrives
  // as a positive scrollY.
  EXPECT_EQ(heard, (std::vector<std::string>{"button 0 100,1000", "began 100,1000", "moved 120,1000", "ended 100,1000",
                                             "button 1 5,1075", "to the end 0,1080"}));
}

TEST_F(ViewTest, APadIsFoundHeardAndShaken) {
  struct Rumble {
    int left = 0, right = 0;
  } rumble;
  SDL_VirtualJoystickDesc device{};
  device.version = SDL_VIRTUAL_JOYSTICK_DESC_VERSION;
  device.type = SDL_JOYSTICK_TYPE_GAMECONTROLLER;
  device.naxes = SDL_CONTROLLER_AXIS_MAX;
  device.nbuttons = SDL_CONTROLLER_BUTTON_MAX;
  device.name = "Test pad";
  device.userdata = &rumble;
  // A C callback can't capture, so the result travels through userdata. It points to a local,
  // which has to live until the device is detached.
  device.Rumble = [](void* data, Uint16 left, Uint16 right) {
    *static_cast<Rumble*>(data) = {left, right};
    return 0;
  };
  std::vector<int> keys;
  ControllerListener* listener = ControllerListener::create();
  listener->onConnected = [&](Controller*, Event&) { keys.push_back(1); };
  listener->onDisconnected = [&](Controller*, Event&) { keys.push_back(-1); };
  listener->onKeyDown = [&](Controller*, int key, Event&) { keys.push_back(key); };
  listener->onKeyUp = [&](Controller*, int key, Event&) { keys.push_back(-key); };
  EventDispatcher::getInstance().addListener(listener, screen.get());

  Controller::startDiscovery();
  // Discovery gets a frame of its own before the pad appears, so the pad is met as a newly
  // attached one.
  driver.run();
  const int index = SDL_JoystickAttachVirtualEx(&device);
  ASSERT_GE(index, 0) << SDL_GetError();
  driver.run();
  ASSERT_EQ(Controller::getAll().size(), 1u);
  // Holds the controller beyond its disconnection, after which the list of all controllers is
  // empty.
  const RefPtr<Controller> pad = Controller::getAll()[0];
  // SDL knows a joystick by two numbers: the index from attaching, which detaching takes again,
  // and the instance id that events and this lookup use.
  SDL_Joystick* joystick = SDL_JoystickFromInstanceID(pad->getDeviceId());
  // Runs a frame for each value, because SDL keeps just the latest state of a virtual axis between
  // two updates.
  const auto set = [&](SDL_GameControllerAxis axis, Sint16 value) {
    SDL_JoystickSetVirtualAxis(joystick, axis, value);
    driver.run();
  };
  set(SDL_CONTROLLER_AXIS_TRIGGERLEFT, -32768);
  set(SDL_CONTROLLER_AXIS_LEFTY, -32768);
  // The sign is turned, and since -(-32768) doesn't fit into 16 bits, the result ends at 32767.
  EXPECT_EQ(pad->getKeyStatus(JOYSTICK_LEFT_Y).value, 32767) << "up is positive";
  set(SDL_CONTROLLER_AXIS_TRIGGERLEFT, 32767);
  // Triggers are scaled from SDL's range to 0 to 255.
  EXPECT_EQ(pad->getKeyStatus(AXIS_LEFT_TRIGGER).value, 255);
  SDL_JoystickSetVirtualButton(joystick, SDL_CONTROLLER_BUTTON_A, 1);
  // Press and release need a frame between them, or the button would be up again before anyone
  // looked.
  driver.run();
  SDL_JoystickSetVirtualButton(joystick, SDL_CONTROLLER_BUTTON_A, 0);
  driver.run();
  pad->shock(65535, 1000);
  // No run comes before this, so shock() reaches the device at once.
  EXPECT_EQ(rumble.left, 65535);
  EXPECT_EQ(rumble.right, 1000);
  SDL_JoystickSetVirtualButton(joystick, SDL_CONTROLLER_BUTTON_B, 1);  // held when it goes
  driver.run();
  SDL_JoystickDetachVirtual(index);
  driver.run();
  Controller::stopDiscovery();
  // The stick's movement raises no key, unlike the trigger's. When the pad goes, the held trigger
  // is released before the disconnection is told, while the list has no release for B.
  EXPECT_EQ(keys, (std::vector<int>{1, AXIS_LEFT_TRIGGER, BUTTON_A, -BUTTON_A, BUTTON_B, -AXIS_LEFT_TRIGGER, -1}));
  EXPECT_TRUE(Controller::getAll().empty());
}

TEST(WebViewTest, EveryLoadingEndsOnceAndAVetoLoadsNothing) {
  Driver driver;
  const RefPtr<WebView> page = WebView::create();
  std::vector<std::string> heard;
  page->setOnShouldStartLoading([&](WebView*, const std::string& url) {
    heard.push_back("start " + url);
    return url != "https://no";
  });
  page->setOnDidFinishLoading([&](WebView*, const std::string& url) { heard.push_back("finish " + url); });
  page->setOnDidFailLoading([&](WebView*, const std::string& url) { heard.push_back("fail " + url); });
  page->loadURL("https://no");
  page->loadURL("https://yes/page?logintoken=secret");
  // Both starts were asked about at once. The refused load adds nothing more, and the other one's
  // end waits for a frame.
  EXPECT_EQ(heard.size(), 2u) << "the end comes later";
  driver.run();
  // The failure gets the address as it was given, with its query.
  EXPECT_EQ(heard.back(), "fail https://yes/page?logintoken=secret");
  EXPECT_EQ(heard.size(), 3u);
}
