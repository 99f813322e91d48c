// What the client does to know what the service holds of the user now.

#include "AccountTest.h"
#include "core/entries/Account.h"
#include "core/user/Balance.h"
#include "core/user/UserProfile.h"

namespace {

// Keeps the outcome of each reading in order of arrival, so a test can count the callers answered
// as well as the logins sent.
class OwnRecordTest : public AccountTest {
 protected:
  /// Has the next login's answer wait until endFaults(), and asks for the record.
  void beginReading() {
    // Counted before the request, since logging in has already sent some; the wait is for one more
    // than that.
    const int before = count("User/login");
    client.web.spoilNext("User/login", demo::Fault::Late);
    read();
    EXPECT_TRUE(waitForRequest("User/login", before + 1));
  }
  void read() {
    screens::readOwnRecord([this](bool read) { outcomes.push_back(read); });
  }
  // The count must match exactly, so a caller answered twice fails the test too.
  bool isRead(size_t times) {
    return waitFor([=, this] { return outcomes.size() == times; });
  }

  std::vector<bool> outcomes;
};

TEST_F(OwnRecordTest, OneMoreReadingServesAllWhoAskMeanwhile) {
  ASSERT_TRUE(loggedInWithPhone());
  const int before = count("User/login");
  beginReading();
  for (int i = 0; i < 5; ++i) read();
  MyUser::EndSet();  // the lobby tells of each login
  client.web.endFaults();
  ASSERT_TRUE(isRead(6));
  settle();
  // One login was under way and a single further one serves the five later callers and the lobby's
  // signal together: six outcomes for two logins.
  EXPECT_EQ(count("User/login"), before + 2);
}

TEST_F(OwnRecordTest, ABalanceThatNeverRestsHoldsUpNothingElse) {
  ASSERT_TRUE(loggedInWithPhone());
  client.web.withState([](demo::State& state) { demo::currentAccount(state).motto = "别处改的"; });
  const int before = count("User/login");
  // Gold changes to 99, 98 and 97 while each answer is held back, so no login agrees with the
  // balance around it. After the third the reading ends all the same, with the service's motto and
  // the gold set last.
  for (int i = 1; i <= 3; ++i) {
    client.web.spoilNext("User/login", demo::Fault::Late);
    if (i == 1) read();
    ASSERT_TRUE(waitForRequest("User/login", before + i));
    MyUser::setGold(100 - i);
    client.web.endFaults();
  }
  ASSERT_TRUE(isRead(1));
  EXPECT_EQ(count("User/login"), before + 3);
  EXPECT_EQ(std::pair(MyUser::getMotto(), MyUser::getGold()), std::pair(std::string("别处改的"), 97));
}

TEST_F(OwnRecordTest, AnOlderAnswerBringsNoOldTokenBack) {
  ASSERT_TRUE(loggedInWithPhone());
  beginReading();
  // The token changes while the login is under way, so the answer belongs to the token before it
  // and must not overwrite this one.
  UserProfile::setLoginToken("of a new password");
  client.web.endFaults();
  ASSERT_TRUE(isRead(1));
  EXPECT_EQ(UserProfile::getLoginToken(), "of a new password");
}

TEST_F(OwnRecordTest, BalanceAndMembershipsAreReadWithoutALogin) {
  ASSERT_TRUE(loggedInWithPhone());
  const int logins = count("User/login");
  client.web.withState([](demo::State& state) {
    state.gold = 77;
    // An hour ahead, so the membership is still valid when it is checked below.
    state.svipUntil = std::time(nullptr) + 3600;
  });
  std::optional<bool> known;
  readBalance([&](bool isKnown) { known = isKnown; });
  ASSERT_TRUE(waitFor([&] { return known.has_value(); }));
  EXPECT_EQ(std::tuple(*known, MyUser::getGold(), MyUser::getSVIPValid()), std::tuple(true, 77, true));
  EXPECT_EQ(count("User/login"), logins);
}

}  // namespace
