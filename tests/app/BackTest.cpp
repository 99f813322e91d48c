/*
 * Drives the whole client and leaves screens by the back key or by javaEvents::popScene(), then
 * checks what is on show: home, or a question asked before input is lost. Two tests first log in
 * and bring a form or an editor into a state worth asking about.
 */
#include "Android/incoming/JavaEvents.h"
#include "core/Screens.h"
#include "core/Utils.h"
#include "core/entries/Account.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "support/WholeClientTest.h"

using BackTest = WholeClientTest;

TEST_F(BackTest, TwiceWithinAFrameClosesOneScreen) {
  constexpr int aboutUs = 31;
  ASSERT_TRUE(open(aboutUs));
  // The test runs no frame between the two presses; if each closed a screen, the second would take
  // home away too and end the Director.
  for (int i = 0; i < 2; ++i) client.keyDown(KEY_BACK), client.keyUp(KEY_BACK);
  ASSERT_FALSE(Director::getInstance().isEnding());
  client.run(0.1);
  EXPECT_EQ(runningScreenKind(), ScreenKind::home);
}

TEST_F(BackTest, TheSystemsWayBackAsksWhatTheKeyAsks) {
  ASSERT_TRUE(loggedIn());
  screens::openRegistration(screens::Registration::newAccount);
  ASSERT_TRUE(fill(tr("register_input_hint"), "13800000007"));
  ASSERT_TRUE(choose(tr("register_getcode_lab")) && waitForText(tr("register_inputcode_hint")));
  javaEvents::popScene();
  EXPECT_TRUE(waitForText(tr("register_exit_tips1")));
}

TEST_F(BackTest, TheSystemsWayBackAsksBeforeAnEditedControllerGoes) {
  ASSERT_TRUE(loggedIn());
  UserProfile::setFirstEnterVirtualGameControllerCustom(false);
  ASSERT_TRUE(open(40) && choose(tr("soft_controller_management_edit")));
  ASSERT_TRUE(waitFor([this] { return client.findByName("pencil") != nullptr; }));
  settle();
  javaEvents::popScene();
  EXPECT_TRUE(waitForText(tr("virtual_controller_cancel_warning")));
}

TEST_F(BackTest, LeavesAPhonesScreenAtOnceWhateverWasTouchedThere) {
  Utils::ISPHONE = true;
  for (const int action : {5, 19, 27, 38, 52, 58, 63}) {
    SCOPED_TRACE(action);
    ASSERT_TRUE(open(action));
    client.drag({900, 700}, {900, 500});
    client.key(KEY_BACK);
    client.run(0.5);
    EXPECT_EQ(runningScreenKind(), ScreenKind::home);
    // EXPECT_EQ lets the loop go on, so a screen that stayed open is left here and the next action
    // still starts from home.
    if (runningScreenKind() != ScreenKind::home) ASSERT_TRUE(goHome());
  }
  Utils::ISPHONE = false;
}
