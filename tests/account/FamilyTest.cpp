// Several people share one device, each with an account of his own.

#include "account/AccountTest.h"
#include "core/entries/Account.h"
#include "core/user/UserProfile.h"
#include "input/virtual/StoredLayouts.h"
#include "lobby/Server.h"

namespace {

// Switches one running client between two phones. The layouts come from the service after a login,
// so the tests wait for hasLayouts before they read or set a layout's name.
class FamilyTest : public AccountTest {
 protected:
  static constexpr char fathersPhone[] = "13800000001", childsPhone[] = "13800000002";

  FamilyTest() {
    client.web.withState(
        [](demo::State& state) { state.controllerLayouts = R"({"data":[{"first":{}},{"father's":{}}]})"; });
  }
  bool change(const std::string& phone) {
    screens::openLogin(false);
    return logIn(phone, demoPassword);
  }
  static bool hasLayouts() { return storedLayouts().isDownloaded(); }
};

TEST_F(FamilyTest, EachHasOptionsOfHisOwn) {
  const auto options = [] {
    return std::tuple(UserProfile::getDisplaySize(), UserProfile::getVideoQuality(), UserProfile::getDefaultOpenMic(),
                      UserProfile::getDefaultOpenSpeaker(), UserProfile::getDefaultReceiveMsgType(),
                      storedLayouts().getCurrentConfigName());
  };
  ASSERT_TRUE(loggedInWithPhone() && waitFor(hasLayouts));
  UserProfile::setDisplaySize(UserProfile::DISPLAY_720P);
  UserProfile::setDefaultOpenMic(false);
  UserProfile::setDefaultReceiveMsgType(2);
  UserProfile::setCurrentVirtualGameControllerConfigName("father's");
  const auto fathers = options();

  ASSERT_TRUE(change(childsPhone) && waitFor(hasLayouts));
  // The child starts with what the father last set on this device: 720P, the microphone off and
  // message type 2. The name of the layout is not passed on and is the first one again.
  EXPECT_EQ(options(), std::tuple(UserProfile::DISPLAY_720P, 0, false, true, 2, "first"));
  UserProfile::setDisplaySize(UserProfile::DISPLAY_480P);
  UserProfile::setVideoQuality(UserProfile::QUALITY_LOW);
  UserProfile::setDefaultOpenMic(true);
  UserProfile::setDefaultOpenSpeaker(false);
  const auto childs = options();

  // Each returns once after the other has made changes, so a value written to the wrong account
  // would show in one of the two comparisons.
  ASSERT_TRUE(change(fathersPhone) && waitFor(hasLayouts));
  EXPECT_EQ(options(), fathers);
  ASSERT_TRUE(change(childsPhone) && waitFor(hasLayouts));
  EXPECT_EQ(options(), childs);
}

TEST_F(FamilyTest, NobodyPlaysWithTheRegionsAndControllersOfAnother) {
  ASSERT_TRUE(loggedInWithPhone() && waitFor(hasLayouts));
  ASSERT_FALSE(Server::getInstance()->GetRegionArray().empty());
  // Taken before the change of account, so that the father's own request does not satisfy the
  // wait.
  const int lists = count("Client/region_list");
  // With the new list refused, the array can only be empty if the father's regions were thrown
  // away, not merely replaced by the next answer.
  client.web.refuseNext("Client/region_list", 1, "no");
  ASSERT_TRUE(change(childsPhone) && waitForRequest("Client/region_list", lists + 1));
  settle();
  EXPECT_TRUE(Server::getInstance()->GetRegionArray().empty());
  EXPECT_FALSE(storedLayouts().isNameInConfig("father's"));

  ASSERT_TRUE(open(7));  // the regions, which come now
  EXPECT_TRUE(waitFor(hasLayouts));
}

}  // namespace
