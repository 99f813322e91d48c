/*
 * Checks the static record of the logged-in user: how a nickname is cut, what absent counts
 * become, and what a logout clears. Changes between BeginSet() and EndSet() are announced
 * together.
 */
#include "core/user/MyUser.h"

#include "ClientTest.h"
#include "core/ChatLists.h"
#include "core/events/Core.h"
#include "support/Heard.h"

using MyUserTest = ClientTest;

// The units are those of UTF-16, and a pair is never split: "a" with six controllers has 13 units,
// and as the twelfth would be half a controller, 11 are kept.
TEST_F(MyUserTest, KeepsTwelveUnitsOfANickname) {
  const std::string controllers[] = {"🎮", "🎮🎮🎮🎮🎮🎮"};  // two units each
  const std::pair<std::string, std::string> cases[] = {
      {"", ""},
      {"short", "short"},
      {"abcdefghijklmnopqrst", "abcdefghijkl"},
      {"诺瓦诺瓦诺瓦诺瓦诺瓦诺瓦诺瓦", "诺瓦诺瓦诺瓦诺瓦诺瓦诺瓦"},
      {controllers[1] + controllers[1], controllers[1]},
      {"a" + controllers[1], "a🎮🎮🎮🎮🎮"},
  };
  for (const auto& [given, kept] : cases) {
    MyUser::setNickname(given);
    EXPECT_EQ(MyUser::getNickname(), kept);
  }
}

TEST_F(MyUserTest, CountsThatTheServiceLeavesOutAreNone) {
  ptc::userinfo record;
  // A default record goes through JSON and back, as if the service had sent no counts.
  ASSERT_TRUE(record.from_json(ptc::userinfo().to_json()));
  MyUser::BeginSet();
  MyUser::update(record);
  MyUser::EndSet();
  for (const int count : {MyUser::getGold(), MyUser::getCoin(), MyUser::getLevel(), MyUser::getFaithLevel()})
    EXPECT_EQ(count, 0);
}

TEST_F(MyUserTest, ALogOutForgetsTheAccountAndTellsOnce) {
  Heard changed(events::MyUser_EventCuscomName), background(events::norva_custom_backgroud_action);
  MyUser::BeginSet();
  MyUser::setAccountID(5);
  MyUser::setGold(100);
  MyUser::setBindPhone("13800000000");
  MyUser::setLastLoginDevice("TV");
  MyUser::setLastLoginDeviceModel("model");
  MyUser::setFluxerLevel(2);
  // Nothing is told while the block is open; EndSet() tells once for all the setters.
  EXPECT_TRUE(changed.values.empty());
  MyUser::EndSet();
  EXPECT_EQ(changed.values.size(), 1u);

  ptc::ChatMessageEntity message;
  message.set_from(9);
  ChatLists::takeMessages({message});
  // Announces one further change and also empties the chat lists, which live outside MyUser.
  MyUser::Reset();
  EXPECT_TRUE(ChatLists::ChatMessageMap.empty());
  EXPECT_EQ(MyUser::getAccountID(), -1);
  EXPECT_EQ(MyUser::getGold(), 0);
  EXPECT_EQ(MyUser::getBindPhone() + MyUser::getLastLoginDevice() + MyUser::getLastLoginDeviceModel(), "");
  EXPECT_EQ(MyUser::getFluxerLevel(), 2) << "the next login overwrites it";
  EXPECT_EQ(MyUser::getDecodeTimeMax(), 20);
  EXPECT_EQ(changed.values.size(), 2u);
  EXPECT_EQ(background.values.size(), 1u);
}
