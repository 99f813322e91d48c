/*
 * Feeds chat data to the functions that take it in, as JSON or through the Java entry points, and
 * checks the resulting lists, events and web queries. Account and chat lists are global, so the
 * fixture signs in as account 1, clears the conversations before and after a test and signs out at
 * the end. Its handlers note events in a list that heard() empties, so a check sees what came
 * since the last one. Logins and lookups get scripted web replies, and calls to Java methods
 * registered with stage.has are recorded in stage.calls.
 */
#include "core/screen/ChatIntake.h"

#include "cn_norva_client_im_ImCore.h"
#include "core/ChatLists.h"
#include "core/DBUtil.h"
#include "core/entries/Account.h"
#include "core/entries/Lobby.h"
#include "core/events/Social.h"
#include "core/text/NorvaLanguage.h"
#include "core/threads/Timing.h"
#include "core/threads/WorkThread.h"
#include "core/user/MyUser.h"
#include "net/http/ServiceTime.h"
#include "support/Worker.h"
#include "ui/SceneTest.h"
#include "ui/dialog/DialogMessage.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class ChatIntakeTest : public WebTest {
 protected:
  ChatIntakeTest() {
    MyUser::setAccountID(1);
    ChatLists::forgetAccount();
    ImChatClearConverstation();
    on(screen.get(), events::update_chat_converstation_list,
       [this] { events.emplace_back("update_chat_converstation_list"); });
    on(screen.get(), events::update_chat_message_list, [this](int isNew) {
      // Calls of this event with another value than 1 are left out and don't show up in heard().
      if (isNew == 1) events.emplace_back("update_chat_message_list");
    });
    on(screen.get(), events::update_chat_converstation_new_msg_unread,
       [this](int sender) { events.push_back("unread " + std::to_string(sender)); });
  }
  ~ChatIntakeTest() override {
    ImChatClearConverstation();
    MyUser::setAccountID(-1);
  }

  // Steps the stage once, so that events which are delivered late arrive too, and leaves the list
  // empty for the next check.
  std::vector<std::string> heard() {
    stage.run();
    return std::exchange(events, {});
  }
  static std::vector<int> partners() {
    std::vector<int> ids;
    for (const ptc::userinfo& user : ChatLists::ConverstationEntityList) ids.push_back(user.get_id());
    return ids;
  }

  void hasKit() {
    stage.has("cn/norva/client/im/ImCore", "Login", "(ILjava/lang/String;Ljava/lang/String;Ljava/lang/String;)V");
  }

  // Shares its name with the namespace of the event keys. In front of :: the language ignores
  // variables, so events::name still means the namespace.
  std::vector<std::string> events;
};

TEST_F(ChatIntakeTest, NewMessagesMoveTheirConversationUp) {
  ImChatMessageByJson(R"([{"from":5,"text":"a","timestamp":10}])");
  EXPECT_THAT(heard(), ElementsAre("update_chat_converstation_list", "unread 5", "update_chat_message_list"));
  ImChatMessageByJson(R"([{"from":6,"text":"b","timestamp":20}])");
  EXPECT_THAT(partners(), ElementsAre(6, 5));
  heard();
  // The conversation exists by now, so there is no list event, and two messages from one sender
  // make a single unread event.
  ImChatMessageByJson(R"([{"from":5,"text":"d","timestamp":40},{"from":5,"text":"c","timestamp":30}])");
  EXPECT_THAT(heard(), ElementsAre("unread 5", "update_chat_message_list"));
  EXPECT_THAT(partners(), ElementsAre(5, 6));
  std::string history;
  for (const auto& message : ChatLists::messagesOf(5)) history += message.get_text();
  // Within a packet the order of arrival is kept, not that of the timestamps: d with 40 stays
  // before c with 30.
  EXPECT_EQ(history, "adc");
  EXPECT_EQ(ChatLists::ChatMessageList.size(), 4u);

  // Empty and unreadable packets still raise the message event but leave the lists as they are.
  ImChatMessageByJson("[]");
  ImChatMessageByJson("broken");
  EXPECT_THAT(heard(), ElementsAre("update_chat_message_list", "update_chat_message_list"));
  EXPECT_EQ(partners().size(), 2u);
}

TEST_F(ChatIntakeTest, AClosedConversationComesBackButNotABlockedPartners) {
  constexpr int blocked = 2;
  ImChatMessageByJson(R"([{"from":5,"timestamp":10},{"from":6,"timestamp":20},{"from":7,"timestamp":5}])");
  ChatLists::removeConversation(5);
  ChatLists::removeConversation(6);
  ChatLists::setRelation(6, blocked);
  // 5 comes back with the later of its times, 30, and so stands above 7 with 5; with 1 it would be
  // below. 6 would lead with 40 but is blocked.
  ImChatMessageByJson(R"([{"from":5,"timestamp":1},{"from":5,"timestamp":30},{"from":6,"timestamp":40}])");
  EXPECT_THAT(partners(), ElementsAre(5, 7)) << "by the latest message of each";
  // Closing a conversation keeps its messages: one from before and two new ones.
  EXPECT_EQ(ChatLists::messagesOf(5).size(), 3u);
}

TEST_F(ChatIntakeTest, WhatComesAgainOrWithAWrongTimeKeepsTheOrder) {
  const std::string first = R"([{"from":5,"type":"Text","text":"once","timestamp":10}])";
  ImChaConverstationAndHistoryJsonV2(R"([{"id":5,"unreadnum":1}])", first, false);
  ImChatMessageByJson(first);
  // Neither a missing time nor one far in the future is taken over; both messages get a time that
  // is not later than the service's.
  ImChatMessageByJson(R"([{"from":5,"text":"without a time"},{"from":5,"text":"next year","timestamp":9e17}])");
  ASSERT_EQ(ChatLists::messagesOf(5).size(), 3u);
  for (const auto& message : ChatLists::messagesOf(5)) {
    EXPECT_GT(message.get_timestamp(), 0);
    EXPECT_LE(message.get_timestamp(), serviceTime());
  }
  // One from unreadnum and two new messages. The repeated one isn't counted again.
  EXPECT_EQ(ChatLists::unreadCount(), 3);
}

TEST_F(ChatIntakeTest, AMessageOnItsWayIsNotDoubledByTheHistory) {
  ptc::ChatMessageEntity mine;
  mine.from_json(R"({"from":1,"to":5,"type":"Text","text":"hi"})");
  const std::string id = messageIdOf(ChatLists::addSent(mine));
  // The partner's "hi" has another sender and is not mistaken for the user's own. The own one is
  // left out while it waits for its confirmation, which makes 1; confirming it makes 2.
  ImChaConverstationAndHistoryJsonV2(
      R"([{"id":5}])", R"([{"from":5,"text":"hi"},{"from":1,"to":5,"type":"Text","text":"hi","timestamp":9}])", false);
  EXPECT_EQ(ChatLists::messagesOf(5).size(), 1u);
  ChatLists::confirm(id, 0);
  EXPECT_EQ(ChatLists::messagesOf(5).size(), 2u);
}

TEST_F(ChatIntakeTest, WhatOvertakesAHistoryStaysAndComesOnce) {
  const int now = static_cast<int>(getCurrentTime());
  const auto said = [](int from, int to, const char* text, int time) {
    return sf(R"({"from":%d,"to":%d,"type":"Text","text":"%s","timestamp":%d})", from, to, text, time);
  };
  const auto take = [&](const std::string& history) {
    ImChaConverstationAndHistoryJsonV2(sf(R"([{"id":5,"unreadnum":1,"lastmsgtime":%d}])", now - 50),
                                       "[" + history + "]", false);
    std::string texts;
    for (const auto& message : ChatLists::messagesOf(5)) texts += message.get_text();
    return texts;
  };
  const std::string old = said(5, 1, "a", now - 99) + "," + said(5, 1, "b", now - 50);
  EXPECT_EQ(take(old), "ab");
  ImChatMessageByJson("[" + said(5, 1, "c", now - 3) + "]");
  ptc::ChatMessageEntity mine;
  mine.from_json(said(1, 5, "d", 0));
  ChatLists::confirm(messageIdOf(ChatLists::addSent(mine)), 0);
  // The old history lacks c and d, which came after it was drawn up, yet both stay and keep their
  // place at the end.
  EXPECT_EQ(take(old), "abcd");
  // The history counts 1, and c, which it doesn't know, is added to that.
  EXPECT_EQ(ChatLists::unreadCount(), 2);
  // Now the history has c and d as well. The time of d differs from the one it got here, but it
  // must still be recognised.
  EXPECT_EQ(take(old + "," + said(5, 1, "c", now - 3) + "," + said(1, 5, "d", now - 2)), "abcd")
      << "the service's clock isn't this one's";

  // The history is addressed to account 1 and arrives when 2 is signed in, so its message is not
  // taken.
  MyUser::setAccountID(2);
  EXPECT_EQ(take(said(5, 1, "to the user before", now)), "abcd");
}

TEST_F(ChatIntakeTest, AStrangersStateIsAskedForWhenTheyWrite) {
  std::vector<int> asked;
  screens::queryAccountStatus = [&](const std::vector<int>& accounts) { asked = accounts; };
  ImChatMessageByJson(R"([{"from":5,"text":"a"}])");
  EXPECT_THAT(std::exchange(asked, {}), ElementsAre(5));
  // The sender is known by now, so this message causes no further question.
  ImChatMessageByJson(R"([{"from":5,"text":"b"}])");
  EXPECT_THAT(asked, IsEmpty());
  EXPECT_TRUE(waitForQueries("online_status"));
  screens::queryAccountStatus = nullptr;
}

TEST_F(ChatIntakeTest, TheLoginIsTriedAgainUnlessTheAccountIsBanned) {
  hasKit();
  const std::string action = "test_login_to_tim";
  replies[action] = "<html>";
  loginToChat();
  ASSERT_TRUE(waitForQueries(action, 1));
  // Four seconds are short of the pause of five; two more go past it.
  stage.run(4);
  EXPECT_EQ(queries(action).size(), 1u);
  stage.run(2);
  ASSERT_TRUE(waitForQueries(action, 2));
  replies[action] = R"({"ret":0,"result":{"user_sig":"s"}})";
  // The comma runs the stage for a second before each check, so the pause until the next try
  // passes in stage time.
  EXPECT_TRUE(stage.runUntil([this] { return stage.run(1), stage.calls.size() == 1; })) << "signed in";

  replies[action] = R"({"ret":7,"msg":"busy"})";
  loginToChat();
  ASSERT_TRUE(stage.runUntil([this] { return stage.findByText("busy"); }));
  // Closed so that a "busy" found later could only be a new dialog.
  findTopDialog()->dismiss();
  const size_t refused = queries(action).size();
  stage.run(6);
  ASSERT_TRUE(waitForQueries(action, refused + 1));
  // A newly scheduled try shows that the second refusal has been dealt with. Looking for the
  // dialog before that would prove nothing.
  stage.runUntil([] { return Director::getInstance().getRunningScene()->isScheduled("chat login"); });
  EXPECT_FALSE(stage.findByText("busy")) << "it was told";

  replies[action] = R"({"ret":100000005,"msg":"no chat"})";
  loginToChat();
  ASSERT_TRUE(stage.runUntil([this] { return stage.findByText("no chat"); }));
  const size_t asked = queries(action).size();
  // This code ends the series of tries: ten minutes, far more than the pauses, bring no further
  // query.
  stage.run(600);
  EXPECT_EQ(queries(action).size(), asked);

  stage.has("app/activity/Util", "PopToast", "(Ljava/lang/String;)V");
  Director::getInstance().pushScene(make<ScreenOf<ScreenKind::game>>());
  loginToChat();
  EXPECT_TRUE(stage.runUntil([this] { return stage.calls.back() == "PopToast no chat"; })) << "over a game";
}

TEST_F(ChatIntakeTest, ALoginThatFailsIsTriedAgainUntilItSucceedsOrAnotherDeviceHasTheChat) {
  hasKit();
  const std::string action = "test_login_to_tim";
  replies[action] = R"({"ret":0,"result":{"user_sig":"s"}})";
  const auto fail = [this] { Java_cn_norva_client_im_ImCore_LoginError(stage.env, nullptr, 6208, nullptr); };
  // Checks that the next try comes neither before nor long after the pause: nothing up to half a
  // second before its end, then a login within small steps. Until then each login took one query,
  // so the number of calls also serves as the number of queries to compare with.
  const auto triedAfter = [&](float seconds) {
    const size_t before = stage.calls.size();
    stage.run(seconds - 0.5);
    const bool tooSoon = queries(action).size() > before;
    return !tooSoon && stage.runUntil([&] { return stage.run(0.1), stage.calls.size() > before; });
  };
  ImChatMessageByJson(R"([{"from":5,"text":"a"}])");
  ChatLists::addSent({});
  loginToChat();
  ASSERT_TRUE(stage.runUntil([this] { return stage.calls.size() == 1; }));
  EXPECT_THAT(partners(), ElementsAre(5)) << "without the service the chats are still there";
  EXPECT_EQ(ChatLists::Unconfirmed.size(), 1u) << "and what was written too soon";
  // The pause doubles with each failure in a row.
  for (const float pause : {5, 10, 20}) {
    fail();
    EXPECT_TRUE(triedAfter(pause)) << pause;
  }
  // A success starts the pauses over: the next failure waits 5 seconds again instead of continuing
  // from 20.
  Java_cn_norva_client_im_ImCore_LoginSuccess(stage.env, nullptr);
  fail();
  EXPECT_TRUE(triedAfter(5)) << "of the next series";
  const size_t logins = stage.calls.size();
  Java_cn_norva_client_im_ImCore_UserSigExpired(stage.env, nullptr);
  EXPECT_TRUE(stage.runUntil([&] { return stage.calls.size() > logins; })) << "without a pause";

  const size_t tries = queries(action).size();
  // Leaves a try pending, so that there is something to call off. Being forced offline does it the
  // first time, the end of the requests the second time; in neither case may a query follow.
  fail();
  stage.run();
  ImUserStatusOnForceOffline();
  stage.run(600);
  fail();
  stage.run();
  loginRequests().end();
  stage.run(600);
  EXPECT_EQ(queries(action).size(), tries);
}

TEST_F(ChatIntakeTest, TheProgramMayEndBetweenTwoTries) {
  replies["test_login_to_tim"] = "<html>";
  loginToChat();
  // A try has to be pending when the director shuts down, since it is scheduled on a scene that
  // goes away with it.
  ASSERT_TRUE(stage.runUntil([] { return Director::getInstance().getRunningScene()->isScheduled("chat login"); }));
  Director::getInstance().shutDown();
  loginRequests().end();  // reads freed memory if it still holds the stage
}

TEST_F(ChatIntakeTest, ConversationsAreMergedAndTheirPartnersLookedUp) {
  std::vector<int> asked;
  screens::queryAccountStatus = [&](const std::vector<int>& accounts) { asked = accounts; };
  replies["online_status"] = R"({"ret":0,"content":[{"id":6,"rel":4}]})";

  // Account 1 is the user, who is no partner of their own: no conversation and no event come of
  // it.
  ImChaConverstationAndHistoryJsonV2(R"([{"id":1,"lastmsgtime":9}])", "[]", true);
  EXPECT_THAT(heard(), ElementsAre());
  // With false as the last argument nothing is announced yet. The next call, with true, looks up
  // the partners of both calls in a single query.
  ImChaConverstationAndHistoryJsonV2(R"([{"id":5,"lastmsgtime":1},{"id":6,"lastmsgtime":2}])",
                                     R"([{"from":5,"text":"old"}])", false);
  EXPECT_THAT(heard(), ElementsAre());
  EXPECT_EQ(ChatLists::messagesOf(5).size(), 1u);
  EXPECT_TRUE(waitForEvent(events::update_friend_online_status, [] {
    // Merged into the entry that exists: the nickname is replaced, and the time of 3 lifts 5 above
    // 6 with its 2.
    ImChaConverstationAndHistoryJsonV2(R"([{"id":5,"lastmsgtime":3,"nickname":"new"}])", "[]", true);
  }));
  EXPECT_THAT(partners(), ElementsAre(5, 6));
  EXPECT_EQ(ChatLists::ConverstationEntityList.front().get_nickname(), "new");
  EXPECT_THAT(asked, ElementsAre(5, 6));
  EXPECT_THAT(queries("online_status"), ElementsAre(HasSubstr("account_ids=5,6")));
  EXPECT_EQ(ChatLists::statusOf(6).relation, 4);

  // The same accounts only after half a day; others at once.
  getUserOnlineStatus("5,6");
  // Asking for 6 alone counts as a different question from "5,6", so this is the second query.
  getUserOnlineStatus("6");
  EXPECT_TRUE(waitForQueries("online_status", 2));
  // The flag has to clear first, so that the next call depends on the time that has passed and not
  // on a query still under way.
  EXPECT_TRUE(stage.runUntil([] { return !Utils::_Mutex2; }));
  // In milliseconds this is 12.5 hours, just past the half day.
  Clock::advance(45'000'000);
  getUserOnlineStatus("5,6");
  EXPECT_TRUE(waitForQueries("online_status", 3));
  screens::queryAccountStatus = nullptr;
}

TEST_F(ChatIntakeTest, ConversationsOfOneTimeKeepTheirOrderWhenOthersMove) {
  const auto text = [this](const std::string& json) { return toJavaString(stage.env, json); };
  const auto handOver = [&](int account, int time) {
    Java_cn_norva_client_im_ImCore_ConverstionAndHistory(
        stage.env, nullptr, text(sf(R"([{"id":%d,"lastmsgtime":%d}])", account, time)), text("[]"), false);
  };
  for (const int account : {5, 6, 7, 8}) handOver(account, 10);
  handOver(9, 5);
  Java_cn_norva_client_im_ImCore_MessageJson(stage.env, nullptr, text(R"([{"from":7,"text":"a","timestamp":20}])"));
  // 9 rises from 5 to 10 and now ties with 5, 6 and 8. It stays behind them, and they keep their
  // order although 7 has left their midst.
  handOver(9, 10);
  stage.run();
  EXPECT_THAT(partners(), ElementsAre(7, 5, 6, 8, 9));
  // 6 ties with 7 at 20 and goes behind it. 5 drops to a time of 5 and falls below 8 and 9 with
  // 10.
  handOver(6, 20);
  handOver(5, 5);
  stage.run();
  EXPECT_THAT(partners(), ElementsAre(7, 6, 8, 9, 5));
}

TEST_F(ChatIntakeTest, ARelationThatChangesMeanwhileIsNewerThanTheAnswer) {
  constexpr int followed = 1, blocked = 2;
  replies["online_status"] = R"({"ret":0,"content":[{"id":5,"rel":1},{"id":6,"rel":1}]})";
  EXPECT_TRUE(waitForEvent(events::update_friend_online_status, [] {
    getUserOnlineStatus("5,6");
    // Comes after the question and before its answer. The answer's relation for 5 is then out of
    // date and ignored, while that for 6 is taken.
    ChatLists::setRelation(5, blocked);
  }));
  EXPECT_EQ(ChatLists::statusOf(5).relation, blocked);
  EXPECT_EQ(ChatLists::statusOf(6).relation, followed);
}

TEST_F(ChatIntakeTest, ProfilesAreLookedUpInTurn) {
  WorkThread::getInstance();
  DBUtil::getInstance()->openDB();
  replies["get_users_info"] = "<html>";
  getUserSInfo("5");
  getUserSInfo("6");
  // 6 is already waiting, so this adds no third query.
  getUserSInfo("6");
  EXPECT_TRUE(Utils::_Mutex);
  // The flag stays set until the waiting lookup is done too, and unreadable replies must not leave
  // it set.
  EXPECT_TRUE(stage.runUntil([] { return !Utils::_Mutex; }));
  EXPECT_THAT(queries("get_users_info"), ElementsAre(HasSubstr("account_ids=5"), HasSubstr("account_ids=6")));

  replies["get_users_info"] = R"({"ret":0,"users_info":[{"id":6,"nickname":"Six"}]})";
  std::string stored;
  // Reads the database inside the handler, so the profile has to be stored before the event is
  // raised.
  on(screen.get(), events::update_chat_avatar_action, [&] { stored = DBUtil::getInstance()->GetUserInfoJson(6); });
  // 6 is asked for again, as the unreadable reply from before doesn't count as an answer.
  EXPECT_TRUE(waitForEvent(events::update_chat_avatar_action, [] { getUserSInfo("6"); }));
  EXPECT_THAT(stored, HasSubstr("Six"));
  // The worker ends before the database closes, so that a job still running doesn't find it
  // closed.
  WorkThread::Destroy();
  DBUtil::getInstance()->closeDB();
}

TEST_F(ChatIntakeTest, APlayersRecordHoldsNoTokenAndEndsWithTheLogin) {
  WorkThread::getInstance();
  DBUtil::getInstance()->openDB();
  ptc::userinfo user;
  user.from_json(R"({"id":5,"remark_name":"bad loser","device_info":{"login_token":"secret","byname":"TV"}})");
  ChatLists::SaveUserinfo(user);
  EXPECT_EQ(ChatLists::getUserinfoById(5).get_remark_name(), "bad loser");
  // The token is dropped when the record is saved, while the rest of it stays.
  EXPECT_EQ(ChatLists::getUserinfoById(5).get_device_info().get_login_token(), "");
  // Saving may still be under way in the worker; without this wait the outcome could depend on its
  // speed.
  waitForWorker();
  ChatLists::forgetAccount();
  EXPECT_EQ(ChatLists::getUserinfoById(5).get_remark_name(), "bad loser") << "the same user comes back";
  ChatLists::forgetPlayers();
  // A negative id marks the record returned for a player who isn't known.
  EXPECT_LT(ChatLists::getUserinfoById(5).get_id(), 0);
  WorkThread::Destroy();
  DBUtil::getInstance()->closeDB();
}

TEST_F(ChatIntakeTest, AUserWhoIsThrownOutMayChooseAndIsNotKeptFromAGame) {
  hasKit();
  stage.has("app/activity/Util", "PopToast", "(Ljava/lang/String;)V");
  bool changesPassword = false;
  screens::openChangePassword = [&] { changesPassword = true; };
  ImUserStatusOnForceOffline();
  // The second notice adds no dialog on top of the first: one press of the back key leaves none.
  ImUserStatusOnForceOffline();
  stage.run(1);
  stage.key(KEY_BACK);
  stage.run(1);
  EXPECT_FALSE(stage.find<DialogMessage>());

  ImUserStatusOnForceOffline();
  stage.run(1);
  stage.tap(stage.findByText("safety_changepassword"));
  EXPECT_FALSE(stage.find<DialogMessage>());
  EXPECT_TRUE(changesPassword);
  EXPECT_EQ(stage.calls.size(), 1u);
  screens::openChangePassword = nullptr;

  Director::getInstance().pushScene(make<ScreenOf<ScreenKind::game>>());
  // The pushed scene becomes the running one with this step, and the running scene decides between
  // a dialog and a toast.
  stage.run();
  ImUserStatusOnForceOffline();
  EXPECT_FALSE(stage.find<DialogMessage>());
  EXPECT_EQ(stage.calls.back(), "PopToast im_forceoffline_tips");

  Director::getInstance().popScene();
  stage.run();
  MyUser::setAccountID(-1);
  ImUserStatusOnForceOffline();
  EXPECT_FALSE(stage.find<DialogMessage>()) << "over the login page";
}

TEST_F(ChatIntakeTest, SaysWhyAMessageWasNotSent) {
  hasKit();
  stage.has("app/activity/Util", "PopToast", "(Ljava/lang/String;)V");
  // The code chooses the words, and the text "why" isn't shown. The login comes between the two
  // toasts, and without a step of the stage.
  ImSendMessageError(6011, "why");
  ImSendMessageError(6013, "why");
  EXPECT_THAT(stage.calls, ElementsAre("PopToast chat_user_invalid_tips", HasSubstr("Login"),
                                       "PopToast chat_message_send_faile_tips1"));
  stage.calls.clear();
  // Without an account the same code leads to neither a toast nor a login.
  MyUser::setAccountID(-1);
  ImSendMessageError(6013, "why");
  EXPECT_THAT(stage.calls, IsEmpty()) << "signed out meanwhile";
}

}  // namespace
