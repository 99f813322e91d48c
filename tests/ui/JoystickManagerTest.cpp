/*
 * Checks which of four places a gamepad gets, what the web service is told of them, and how
 * repaired key maps and the left stick change what listeners hear. Connections, buttons and axes
 * are fed in through the static trigger functions of Controller. The manager and the key maps
 * outlast a test, so the manager is destroyed after use, each key map test has a map of its own,
 * and changed flags are set back.
 */
#include "input/gamepad/JoystickManager.h"

#include <gmock/gmock.h>

#include "core/Global.h"
#include "core/events/Input.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "input/gamepad/KeyCodeMap.h"
#include "ui/Stage.h"
#include "ui/WebTest.h"
#include "ui/dialog/Dialog.h"

using testing::ElementsAre;

namespace {

class JoystickManagerTest : public testing::Test {
 protected:
  JoystickManagerTest() {
    manager->Start();
    on(stage.screen.get(), events::JOYSTICKMANAGER_EVENTCUSCOMNAME, [this] { ++changes; });
  }
  ~JoystickManagerTest() override { JoystickManager::Destory(); }

  static void connect(const std::string& name, int id) { Controller::triggerConnectEvent(name, id, name); }
  static void disconnect(const std::string& name, int id) { Controller::triggerDisconnectEvent(name, id, name); }
  std::vector<std::string> names() const {
    std::vector<std::string> names;
    for (int i = 0; i < manager->getCount(); ++i) {
      const Joystick& joystick = manager->getJoystick(i);
      // An empty place has index -1, a taken one its own number.
      EXPECT_EQ(joystick.index, joystick.valid() ? i : -1);
      names.push_back(joystick.name);
    }
    return names;
  }

  UiStage stage;
  JoystickManager* manager = JoystickManager::getInstance();
  int changes = 0;
};

TEST_F(JoystickManagerTest, APadTakesTheFirstFreePlaceAndKeepsIt) {
  connect("a", 1);
  connect(Global::NORVAJOYSTICK_NAME, 0);
  connect("b", 2);
  disconnect("a", 1);
  EXPECT_THAT(names(), ElementsAre("", "b", "", ""));
  // The coming of a and b and the leaving of a make three; the pad named NORVAJOYSTICK_NAME gets
  // no place and reports no change.
  EXPECT_EQ(changes, 3);

  connect("c", 3);
  connect("d", 4);
  connect("phone", -7);
  EXPECT_THAT(names(), ElementsAre("c", "b", "d", "phone"));
  EXPECT_EQ(manager->getJoystickByDeviceID(-7)->index, 3);
  changes = 0;
  // With four places taken a fifth pad is turned away, and neither its coming nor its going is a
  // change.
  connect("fifth", 5);
  disconnect("fifth", 5);
  EXPECT_EQ(changes, 0);
  EXPECT_EQ(manager->getValidCount(), 4);
}

TEST_F(JoystickManagerTest, PlayersChangePlaces) {
  connect("a", 1);
  connect("b", 2);
  changes = 0;
  manager->SwapPos(1, 1);
  EXPECT_EQ(changes, 0);
  manager->SwapPos(0, 2);
  EXPECT_THAT(names(), ElementsAre("", "b", "a", ""));
  manager->SwapPos(1, 2);
  EXPECT_THAT(names(), ElementsAre("", "a", "b", ""));
  EXPECT_EQ(changes, 2);
  EXPECT_EQ(manager->getJoystickByController(manager->getJoystick(2).controller), &manager->getJoystick(2));
  // A null controller finds no place, even though places 0 and 3 are empty.
  EXPECT_EQ(manager->getJoystickByController(nullptr), nullptr);
}

TEST_F(WebTest, TheServiceHearsOfTheGamepadsOfWhoeverIsLoggedIn) {
  JoystickManager::getInstance()->Start();
  // Connected before the login, this pad causes no query of its own, but the one sent after the
  // login names it too.
  Controller::triggerConnectEvent("first", 1, "");
  MyUser::setAccountID(7);
  UserProfile::setLoginToken("token");
  Controller::triggerConnectEvent("手 柄", 2, "");
  EXPECT_TRUE(waitForQueries(Global::WEB_A_JOYSTICK_INFOS));
  // The names are percent-encoded UTF-8, and empty places are sent as empty values.
  EXPECT_THAT(queries(Global::WEB_A_JOYSTICK_INFOS),
              ElementsAre(testing::HasSubstr("&p1=first&p2=%E6%89%8B%20%E6%9F%84&p3=&p4=&desc=")));
  UserProfile::setLoginToken("");
  MyUser::setAccountID(-1);
  JoystickManager::Destory();
}

class KeyCodeMapTest : public JoystickManagerTest {
 protected:
  KeyCodeMapTest() {
    auto* pads = ControllerListener::create();
    pads->onKeyDown = [this](Controller*, int key, Event&) { keys.push_back(key); };
    pads->onKeyUp = [this](Controller*, int key, Event&) { keys.push_back(-key); };
    EventDispatcher::getInstance().addListener(pads, stage.screen.get());
  }

  /// What screens hear of a key, or of the left stick.
  std::vector<int> heard(int key) {
    // Sends a press without a release. Emptying keys afterwards keeps each call to what it caused
    // itself.
    Controller::triggerButtonEvent("pad", 1, key, true, print);
    return std::exchange(keys, {});
  }
  std::vector<int> heardOfStick(float x) {
    Controller::triggerAxisEvent("pad", 1, JOYSTICK_LEFT_X, x, print);
    return std::exchange(keys, {});
  }
  static std::string path(const std::string& name) { return files::writablePath() + "keyCodeMap/" + name + ".json"; }

  // One for each test: maps last as long as the process.
  const std::string print = testing::UnitTest::GetInstance()->current_test_info()->name();
  KeyCodeMap& map = KeyCodeMapManager::getInstance()->loadKeyCodeMap(print);
  std::vector<int> keys;
};

TEST_F(KeyCodeMapTest, RepairedKeysCountOnceTheyAreSaved) {
  EXPECT_EQ(map.setControllerKeyMap(BUTTON_A, BUTTON_A), 0);
  // The second argument is the button pressed, the first what it shall report. The result is what
  // that button reported before: B here, and A when B is repaired again below. 0 means that
  // nothing changes; 200 gives -1, yet its repair counts too.
  EXPECT_EQ(map.setControllerKeyMap(BUTTON_A, BUTTON_B), BUTTON_B);
  EXPECT_THAT(heard(BUTTON_B), ElementsAre(BUTTON_B));
  EXPECT_TRUE(map.save());
  EXPECT_THAT(heard(BUTTON_B), ElementsAre(BUTTON_A));
  EXPECT_THAT(heard(BUTTON_A), ElementsAre(BUTTON_B));

  // A third key joins in: each press still does what the user asked for.
  EXPECT_EQ(map.setControllerKeyMap(BUTTON_X, BUTTON_B), BUTTON_A);
  EXPECT_EQ(map.setControllerKeyMap(BUTTON_START, 200), -1);
  EXPECT_TRUE(map.save());
  // B now gives X and has passed its former A on to X, so A is not lost.
  EXPECT_THAT(heard(BUTTON_B), ElementsAre(BUTTON_X));
  EXPECT_THAT(heard(BUTTON_X), ElementsAre(BUTTON_A));
  EXPECT_THAT(heard(200), ElementsAre(BUTTON_START));

  const KeyCodeMap next(print);
  EXPECT_EQ(next.reportedKey(BUTTON_X), BUTTON_A);
  EXPECT_EQ(next.reportedKey(BUTTON_C), 0);

  KeyCodeMapManager::getInstance()->captureRaw = true;
  EXPECT_THAT(heard(BUTTON_B), ElementsAre(BUTTON_B));
  KeyCodeMapManager::getInstance()->captureRaw = false;
}

TEST_F(KeyCodeMapTest, BrokenFilesAndForeignPathsDoNoHarm) {
  files::createFolder(files::writablePath() + "keyCodeMap/");
  map.setControllerKeyMap(BUTTON_A, BUTTON_B);
  // JSON that breaks off leaves the map as it was, including the repair that isn't saved.
  files::write(path(print), "{\"1004\":");
  map.setKeyCodeMapFromFile();
  EXPECT_EQ(map.getWorkingMap().at(BUTTON_A), BUTTON_B);
  // The good entry counts at once, without save(); the one that holds text leaves A reporting 0.
  files::write(path(print), R"({"1004": 1005, "1005": "text"})");
  map.setKeyCodeMapFromFile();
  EXPECT_THAT(heard(BUTTON_B), ElementsAre(BUTTON_A));
  EXPECT_THAT(heard(BUTTON_A), ElementsAre(0));
  files::remove(path(print));
  map.setKeyCodeMapFromFile();
  EXPECT_THAT(heard(BUTTON_A), ElementsAre(BUTTON_A));

  // save() reports success, but the name must not lead out of the map folder.
  EXPECT_TRUE(KeyCodeMap("../outside").save());
  EXPECT_FALSE(files::exists(files::writablePath() + "outside.json"));
}

TEST_F(KeyCodeMapTest, TheLeftStickIsADpadInMenus) {
  EXPECT_THAT(heardOfStick(32767), ElementsAre(BUTTON_DPAD_RIGHT));
  // Still well to the right, so there is no second press. The swing to the other side releases
  // right before it presses left.
  EXPECT_THAT(heardOfStick(25000), ElementsAre());
  EXPECT_THAT(heardOfStick(-32768), ElementsAre(-BUTTON_DPAD_RIGHT, BUTTON_DPAD_LEFT));
  EXPECT_THAT(heardOfStick(0), ElementsAre(-BUTTON_DPAD_LEFT));

  // Also on a pad whose d-pad was repaired.
  map.setControllerKeyMap(BUTTON_DPAD_RIGHT, BUTTON_A);
  EXPECT_TRUE(map.save());
  EXPECT_THAT(heardOfStick(32767), ElementsAre(BUTTON_DPAD_RIGHT));
  heardOfStick(0);
}

TEST_F(KeyCodeMapTest, OverAGameTheLeftStickIsADpadInDialogsOnly) {
  s_joystickMapDpadFlagRef = 0;
  EXPECT_THAT(heardOfStick(32767), ElementsAre());
  // The stick has to return to the middle, or the next push would be no new press.
  heardOfStick(0);

  Dialog* dialog = Dialog::create();
  auto* pads = ControllerListener::create();
  pads->onKeyDown = [this](Controller*, int key, Event&) { keys.push_back(key); };
  dialog->setOnControllerListener(pads);
  dialog->show();
  stage.run();
  // One entry: the dialog hears the stick, the screen below it doesn't.
  EXPECT_THAT(heardOfStick(32767), ElementsAre(BUTTON_DPAD_RIGHT));
  heardOfStick(0);
  dialog->setVisible(false);
  EXPECT_THAT(heardOfStick(32767), ElementsAre()) << "set aside while another way to play lies above it";
  s_joystickMapDpadFlagRef = 1;
}

}  // namespace
