/*
 * Plays the social side of the client against a demo service and checks the screens, the requests
 * that reach the service and the calls that go out to the messaging library. Incoming messages
 * enter as JSON, singly or as a whole history, are kept in ChatLists and show up in chats, lists
 * and notices. Outgoing ones are caught with record(), and a test then reports their result itself
 * through javaEvents::messageSent. Faults are queued for the next request to an address and so
 * must be set before the step that sends it. Much of the state is global, such as ChatLists,
 * UserProfile and the hooks in screens, which is why several tests first set the relation or
 * permission they depend on. InvitationTest adds the steps that lead into a running game.
 */
#include "social/SocialTest.h"

#include <regex>

#include "Android/incoming/JavaEvents.h"
#include "core/Global.h"
#include "core/NodeTools.h"
#include "core/NumberedActions.h"
#include "core/SocialShare.h"
#include "core/entries/Input.h"
#include "core/entries/Launch.h"
#include "core/entries/Stream.h"
#include "core/events/Catalog.h"
#include "core/events/Stream.h"
#include "core/events/Video.h"
#include "core/screen/ChatIntake.h"
#include "core/text/Texts.h"
#include "core/user/MyUser.h"
#include "core/user/SignOut.h"
#include "core/user/UserProfile.h"
#include "demo/world/Shop.h"
#include "demo/world/Skins.h"
#include "launch/rooms/RoomPasswdInputDialog.h"
#include "lobby/NLS.h"
#include "lobby/Server.h"
#include "social/Players.h"
#include "social/chat/ChatMessageListDialogItem.h"
#include "social/chat/ChatSender.h"
#include "social/chat/ConversationColumn.h"
#include "social/chat/ConversationItem.h"
#include "social/chat/MessageRows.h"
#include "social/chat/RightBottomMessageTips.h"
#include "social/chat/VoiceMessages.h"
#include "social/comments/GameCommentListItem.h"
#include "social/comments/GameCommentListScene.h"
#include "social/friends/FriendChatItem.h"
#include "social/messages/MessageDetail.h"
#include "social/profile/FollowDialog.h"
#include "social/profile/MoreDialog.h"
#include "social/profile/PlayerCards.h"
#include "social/profile/UserProfileScene.h"
#include "stream/GameSceneParam.h"
#include "streaming/demo/DemoService.h"
#include "support/EarlyPress.h"
#include "support/Finding.h"
#include "support/FriendsDevice.h"
#include "support/Heard.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/dialog/TvShareVideoQrDialog.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/NumberBadge.h"
#include "ui/picture/AnyImageView.h"
#include "ui/player/OnlineStatus.h"
#include "voice/LocalEngine.h"

using testing::Contains;
using testing::ElementsAre;

namespace {

using SocialWalk = ByEachInput<SocialTest>;
INSTANTIATE_FOR_EACH_INPUT(SocialWalk);

// One stranger goes through every stage in a single run: found, followed, given a remark, written
// to, reported and blocked. The steps build on each other, as the chat lies above the profile page
// that opened it, and the last check looks at that page again.
TEST_P(SocialWalk, FindsFollowsRemarksWritesReportsAndBlocks) {
  ASSERT_TRUE(open(52, R"({"social_type":4})"));
  ASSERT_TRUE(type("十一月"));
  ASSERT_TRUE(choose(tr("chat_find_friend_btn_title")));
  ASSERT_TRUE(waitForText(tr("chat_search_result_lab")));
  lookAt("search");
  ASSERT_TRUE(choose("十一月的雪"));
  ASSERT_TRUE(waitFor<UserProfileScene>());
  ASSERT_TRUE(choose(tr("userprofile_follow")));
  ASSERT_TRUE(choose(tr("userprofile_follow_selection")));
  lookAt("follow");
  // The same words were already chosen on the page to open this dialog, so the search is narrowed
  // to a Button that bears them as its title.
  ASSERT_TRUE(choose(client.findIf([](Node* node) {
    auto* button = dynamic_cast<Button*>(node);
    return button && button->getTitleText() == tr("userprofile_follow");
  })));
  ASSERT_TRUE(waitForText(tr("userprofile_chat")));
  EXPECT_EQ(std::ranges::count(stored(stranger), tr("userprofile_i_follow_you")), 1);

  ASSERT_TRUE(menu("userprofile_more", "userprofile_revise_remarks"));
  ASSERT_TRUE(waitForRequest("Friend/get_remark"));
  settle();
  // An ampersand separates fields in a form-encoded request. If it weren't escaped, the service
  // would read the remark as "雪". The message "a=b&c" further down puts the same question to the
  // report.
  ASSERT_TRUE(type("雪&1"));
  lookAt("remark");
  ASSERT_TRUE(choose(tr("userprofile_revise_remarks_save")));
  ASSERT_TRUE(waitForText("十一月的雪(雪&1)"));
  EXPECT_EQ(lastRequest("Friend/remark").text("remark"), "雪&1");

  ASSERT_TRUE(choose(tr("userprofile_chat")));
  ASSERT_TRUE(waitFor<ChatMessageDialog>());
  ASSERT_TRUE(type("a=b&c"));
  ASSERT_TRUE(menu("chat_send_more_lab", "chat_send_common"));
  lookAt("phrases");
  ASSERT_TRUE(choose("你好，一起玩吗？"));
  // The typed text was never sent by a step of its own; choosing the menu must not lose it, and it
  // must not be sent a second time along with the phrase.
  EXPECT_THAT(stored(stranger), Contains("a=b&c").Times(1));
  ASSERT_TRUE(menu("chat_send_more_lab", "userprofile_report_message"));
  ASSERT_TRUE(choose(tr("report_other_lab")));
  // Nothing but spaces and a line break counts as an empty reason. The text is set directly,
  // because what matters here is the check on submitting and not the typing.
  waitFor<TextInput>()->setText(" \n ");
  ASSERT_TRUE(choose(tr("common_submit")));
  ASSERT_TRUE(toasted(tr("report_custom_empty_tips")));
  ASSERT_TRUE(choose(tr("common_cancel")) && menu("chat_send_more_lab", "userprofile_report_message"));
  ASSERT_TRUE(choose("发布广告"));
  lookAt("report");
  client.web.spoilNext("Friend/set_report_message", demo::Fault::Nonsense);
  ASSERT_TRUE(choose(tr("common_submit")));
  ASSERT_TRUE(toasted(sf(tr("common_http_error"), -5))) << "the report stays to be sent again";
  ASSERT_TRUE(choose(tr("common_submit")));
  ASSERT_TRUE(waitForRequest("Friend/set_report_message", 2));
  EXPECT_THAT(lastRequest("Friend/set_report_message").text("message"), testing::HasSubstr("a=b&c"));

  ASSERT_TRUE(menu("chat_send_more_lab", "userprofile_put_blacklist"));
  ASSERT_TRUE(choose(tr("userprofile_pull_blacklist")));
  ASSERT_TRUE(toasted(tr("userprofile_add_blacklist_success")));
  // Two operations in all: the follow from the beginning and this block. The profile page under
  // the chat hears of the block as well and must take over the result without sending its own.
  EXPECT_EQ(client.web.count("Friend/operate"), 2) << "the page below the chat doesn't ask as well";
  EXPECT_FALSE(ChatLists::findConversation(stranger));
  settle();
  ASSERT_TRUE(choose(tr("my_flow_lab")));
  settle();
  // The remark is what the lists show for this player, so its absence tells that the blocked
  // player has gone from the tab.
  EXPECT_TRUE(waitFor([this] { return !shows("雪&1"); })) << "among those whom the chat offers";
  press(Press::back);
  EXPECT_TRUE(waitForText(tr("userprofile_cancel_blacklist")));
}

// Covers the way of a message from sending to storing: results out of order, a failure, a result
// that comes twice, batches for two conversations, and finally news for an account that has signed
// out.
TEST_F(SocialTest, NoMessageIsLostDoubledOrMisfiled) {
  const auto ids = std::make_shared<std::vector<std::string>>();
  record(java::im, "ImSendMessageToUser", 3, ids);
  ChatMessageDialog* chat = chatWith(stranger);
  for (const char* text : {"one", "two", "three", "four"}) chat->SendTextMessage(text);
  ASSERT_EQ(std::set(ids->begin(), ids->end()).size(), 4u);
  // The pairs are the index of the message and its status. "three" succeeds, "two" fails with
  // 6011, "one" succeeds, and then "three" is reported once more. Stored are therefore "three" and
  // "one", in the order of their results; the failed message and the repeated result add nothing.
  // "four" stays without a result until after the sign-out.
  for (const auto& [index, status] : {std::pair{2, 0}, {1, 6011}, {0, 0}, {2, 0}})
    javaEvents::messageSent(ids->at(index), status, "");
  // The second batch holds messages of two senders, so each has to be filed by its own sender and
  // not by the first one in the batch.
  for (const std::string& batch : {from(stranger, "a"), from(stranger, "b") + "," + from(inRoom, "c")})
    javaEvents::post(ImChatMessageByJson, "[" + batch + "]");
  client.run();
  EXPECT_THAT(stored(stranger), ElementsAre("three", "one", "a", "b"));
  EXPECT_THAT(stored(inRoom), ElementsAre("c"));
  EXPECT_EQ(ChatLists::findConversation(inRoom)->get_unreadnum(), 1);
  EXPECT_EQ(client.find<MessageRows>()->getItemCount(), 7) << "the time, four sent, two received";
  EXPECT_TRUE(client.findByName("failed"));
  lookAt("results");
  // Another conversation is opened and then the first one again, which builds its rows anew. The
  // failed message isn't in the store, so it must be kept somewhere else to show up with its mark.
  chat->AddFriendToChat(player(xiaoman));
  chat->AddFriendToChat(player(stranger));
  EXPECT_TRUE(shows("two") && client.findByName("failed")) << "it stays after another page was open";

  const int before = MyUser::getAccountID();
  signOut();
  MyUser::setAccountID(7);
  // The result for "four" and a message addressed to the former account arrive when account 7 is
  // signed in. Both must be dropped, or the new user would find somebody else's conversations.
  javaEvents::messageSent(ids->at(3), 0, "");
  ImChatMessageByJson(sf(R"([{"from":5,"to":%d,"text":"late"}])", before));
  client.run();
  EXPECT_TRUE(ChatLists::ChatMessageMap.empty());
  EXPECT_TRUE(ChatLists::RequestTimeMap.empty());
}

TEST_F(SocialTest, AHistoryThatComesLateShowsInTheOpenConversation) {
  ASSERT_TRUE(chatWith(stranger));
  ImChatMessageByJson("[" + from(inRoom, "of somebody else") + "]");
  // An open chat is listed among the partners even before the first message, and news from another
  // player must not push it out.
  EXPECT_THAT(accountsOf(client.find<ConversationColumn>()->getPartners()), Contains(stranger)) << "nobody has written";
  // The history reports one unread message for the conversation that is open at this moment. As
  // the user is looking at it, the count has to be zero afterwards.
  ImChaConverstationAndHistoryJsonV2(sf(R"([{"id":%d,"unreadnum":1}])", stranger),
                                     "[" + from(stranger, "long ago") + "]", false);
  EXPECT_TRUE(shows("long ago"));
  EXPECT_EQ(ChatLists::findConversation(stranger)->get_unreadnum(), 0);
}

// The service may deliver the same history again while the chat is open. If nothing in it is new,
// the rows must stay the very same objects, as a rebuilt row would lose the focus and stop the
// voice message that plays.
TEST_F(SocialTest, AHistoryWithoutNewsLeavesWhatPlaysAndTheFocus) {
  auto& engine = gcloud_voice::LocalEngine::getInstance();
  const int now = static_cast<int>(getCurrentTime());
  // The entries are kept without the surrounding brackets, so that the same history can be
  // delivered twice, the second time with one more entry at its end. 49 texts and one voice
  // message make 50.
  std::string history;
  for (int i = 0; i < 49; ++i)
    history += sf(R"({"from":%d,"type":"Text","text":"%d","timestamp":%d},)", stranger, i, now - 100 + i);
  history += sf(R"({"from":%d,"type":"Voice","uuid":"%s","text":"heard","duration":5,"timestamp":%d})", stranger,
                engine.publish(gcloud_voice::Speech(5 * gcloud_voice::kSpeechRate), ""), now);
  ImChatMessageByJson("[" + history + "]");
  ChatMessageDialog* chat = chatWith(stranger);
  auto* row = GetParentWithType<ChatMessageListDialogItem>(client.findByText("heard"));
  FocusManager::ChangeFocus(row);
  row->click();
  ASSERT_TRUE(waitFor([&] { return row->isPlaying(); }));
  const auto ids = std::make_shared<std::vector<std::string>>();
  record(java::im, "ImSendMessageToUser", 3, ids);
  chat->SendTextMessage("own");
  javaEvents::messageSent(ids->at(0), 0, "");
  client.run();
  // This is the message the user has just sent, as the service stored it. Its time differs from
  // the local one by a few seconds, so equal times can't be the condition for recognising it;
  // taken for a new message it would change the rows.
  history += sf(R"(,{"from":%d,"to":%d,"type":"Text","text":"own","timestamp":%d})", MyUser::getAccountID(), stranger,
                now + 3);  // by another clock
  ImChaConverstationAndHistoryJsonV2(sf(R"([{"id":%d}])", stranger), "[" + history + "]", false);
  // `row` is a plain pointer from before the history came. This check has to end the test when the
  // rows were rebuilt, because the next line reads through the pointer.
  ASSERT_EQ(GetParentWithType<ChatMessageListDialogItem>(client.findByText("heard")), row);
  EXPECT_TRUE(row->isPlaying() && row->isFocused());
}

// A message written on another device has the user as its sender and the partner as its receiver.
// It has to be filed under the partner and drawn on the user's side, whether it comes as news or
// within a history.
TEST_F(SocialTest, WhatTheUserHasWrittenElsewhereStandsOnTheRight) {
  ASSERT_TRUE(chatWith(stranger));
  const auto own = [](const char* text) {
    return sf(R"([{"from":%d,"to":%d,"type":"Text","text":"%s"}])", MyUser::getAccountID(), stranger, text);
  };
  const auto middleOf = [this](const char* text) { return client.findByText(text)->getWorldBoundingBox().center().x; };
  ImChatMessageByJson(own("new"));
  EXPECT_GT(middleOf("new"), 1000);
  ImChaConverstationAndHistoryJsonV2(sf(R"([{"id":%d}])", stranger), own("old"), false);
  EXPECT_GT(middleOf("old"), 1000);
}

TEST_F(SocialTest, TheConversationUnderTheFingerOpensAlsoWhenItMoves) {
  constexpr int held = 200013;
  // Each call takes a later time than the one before, so whoever writes moves to the top of the
  // column. After the three calls the order is xiaoman, inRoom, held.
  auto writes = [time = static_cast<int>(getCurrentTime())](int account) mutable {
    ImChatMessageByJson(sf(R"([{"from":%d,"type":"Text","text":"hi","timestamp":%d}])", account, ++time));
  };
  for (const int account : {held, inRoom, xiaoman}) writes(account);
  ChatMessageDialog* chat = chatWith(xiaoman);
  settle();
  const auto touchEntryOf = [this](int account, int finger) {
    const auto isMeant = [=](const auto& item) { return item.getConverstationData().get_id() == account; };
    client.touchDown(findWhere<ConversationItem>(client, isMeant)->getWorldBoundingBox().center(), finger);
    client.run(0.1);
  };
  touchEntryOf(held, 0);
  // The new conversation goes in at the top while the finger is down, so another entry now lies
  // under it. What counts is the entry that was touched first, or the user would open a chat they
  // didn't aim at.
  writes(stranger);  // all others move down by one
  client.touchUp();
  client.run(1);
  EXPECT_EQ(chat->getPartner(), held);

  // A second finger now rests on another entry while the menu opens. The partner must not change
  // under the menu, whose actions would otherwise go to the wrong player.
  touchEntryOf(xiaoman, 1);
  ASSERT_TRUE(choose(tr("chat_send_more_lab")));
  client.run(1);
  EXPECT_EQ(chat->getPartner(), held) << "whom the menu is about";
}

TEST_F(SocialTest, WhoScrollsTheConversationsOpensNone) {
  for (int i = 300000; i < 300040; ++i) ImChatMessageByJson("[" + from(i, "hi") + "]");
  const ChatMessageDialog* chat = chatWith(xiaoman);
  settle();
  client.drag({300, 300}, {300, 700}, 0.3);
  client.run(1);
  EXPECT_EQ(chat->getPartner(), xiaoman);
  client.touchDown({300, 300});  // slowly
  // 40 moves of 10 each, with a pause after every one, so the finger stays on the glass for about
  // two seconds. A slow scroll must be told from a tap by the distance and not by its speed.
  for (float y = 300; y < 700; y += 10) client.touchMove({300, y}), client.run(0.05);
  client.touchUp();
  client.run(1);
  EXPECT_EQ(chat->getPartner(), xiaoman);
  // The later time stamps put these two at the top and move the rest of the column. The chat must
  // stay with its partner although the entry of that partner has a new position.
  for (const int account : {stranger, inRoom})  // all others move down
    ImChatMessageByJson(sf(R"([{"from":%d,"type":"Text","text":"hi","timestamp":%d}])", account,
                           static_cast<int>(getCurrentTime()) + 9));
  client.run(1);
  EXPECT_EQ(chat->getPartner(), xiaoman) << "nor do news";
}

TEST_F(SocialTest, AConversationOutOfSightKeepsTheWayBackAndItsNews) {
  by = By::keys;
  constexpr int first = 300000;
  for (int i = first; i < first + 40; ++i) ImChatMessageByJson("[" + from(i, "hi") + "]");
  ASSERT_TRUE(chatWith(xiaoman));
  settle();
  // The item object stays in the column for good and only its children come and go with the
  // scrolling. That is why this pointer can be used throughout and why an empty list of children
  // means out of sight.
  const auto* last = client.find<ConversationItem>();
  const auto scroll = [this](float turns) {
    for (int i = 0; i < 30; ++i) client.wheel({300, 500}, turns), client.run(0.1);
  };
  scroll(1);
  EXPECT_FALSE(last->getChildren().empty());
  scroll(-1);
  EXPECT_TRUE(last->getChildren().empty());
  // The message comes while the entry has no children and therefore no badge to update. When it is
  // scrolled back into view, its content has to be built from the current data and show the unread
  // message.
  ImChatMessageByJson("[" + from(last->getConverstationData().get_id(), "again") + "]");
  scroll(1);
  const auto* unread = findWhere<NumberBadge>(client, [&](const auto& badge) { return ContainChild(last, &badge); });
  EXPECT_TRUE(unread && unread->getTitleText() == "1");

  press(Press::left, 3);  // the first shows the focus
  const Widget* current = FocusManager::GetFocusWidget();
  EXPECT_EQ(current, client.find<ConversationColumn>()->getCurrentItem());
  // Keys can lead to an entry that had been scrolled away. The focus would be on something
  // invisible if the entry didn't get its children back.
  EXPECT_FALSE(current->getChildren().empty());
}

// A recording passes through two stages after the finger is lifted: the upload, then the
// transcription. Leaving during the first would lose the sound, so the back key is held up; during
// the second the message can go out without its text, so the chat may close.
TEST_F(SocialTest, BackWaitsForTheUploadAndSendsWhatIsNotTranscribed) {
  auto& engine = gcloud_voice::LocalEngine::getInstance();
  ChatMessageDialog* chat = chatWith(stranger);
  ASSERT_TRUE(choose(client.findByName("voiceModeButton")));
  client.touchDown(client.findByText(tr("press_hold_voice_tips"))->getWorldBoundingBox().center());
  client.run(2.5);
  engine.stall(true);
  client.touchUp();
  client.key(KEY_BACK);
  ASSERT_TRUE(chat->isRunning()) << "the recording isn't with the service yet";
  // The engine is let go for a single frame, enough for the upload to finish, and then stopped
  // again before the transcription comes.
  engine.stall(false);
  client.frame(0.02);
  engine.stall(true);
  client.key(KEY_BACK);
  EXPECT_FALSE(client.find<ChatMessageDialog>());
  EXPECT_TRUE(waitFor([] { return stored(stranger).size() == 1; }));
  engine.stall(false);
}

TEST_F(SocialTest, WhoseChatIsClosedDuringTheUploadReadsThatTheMessageIsLost) {
  auto& engine = gcloud_voice::LocalEngine::getInstance();
  // Two ways to leave before the upload is done. The back key is held up at first, as the test
  // above shows, but after 11 seconds it has to work again. Opening another screen doesn't wait at
  // all. In both cases the user must be told that the message is lost.
  const std::function<void()> waysOut[] = {[this] { client.run(11), client.key(KEY_BACK); },
                                           [] { screens::openFriends(0); }};
  for (const auto& leave : waysOut) {
    // Without this the toast of the first round would satisfy the check in the second.
    toasts->clear();
    ASSERT_TRUE(chatWith(stranger) && choose(client.findByName("voiceModeButton")));
    client.touchDown(client.findByText(tr("press_hold_voice_tips"))->getWorldBoundingBox().center());
    client.run(2.5);
    engine.stall(true);
    client.touchUp();
    leave();
    client.run(1);
    EXPECT_FALSE(client.find<ChatMessageDialog>());
    engine.stall(false);
    EXPECT_TRUE(toasted(tr("chat_voice_upload_fail_tips")));
  }
}

// Fetching a voice message takes time, and by the time it arrives the user may have chosen another
// one, started to record or changed the conversation. Each arrival therefore has to be checked
// against what is wanted at that moment.
TEST_F(SocialTest, OnlyTheVoiceMessageThatWasChosenLastPlaysAndNoneIntoARecording) {
  auto& engine = gcloud_voice::LocalEngine::getInstance();
  std::string batch;
  for (const char* text : {"first", "second"})
    batch += sf(R"(%s{"from":%d,"type":"Voice","uuid":"%s","text":"%s","duration":5})", batch.empty() ? "" : ",",
                stranger, engine.publish(gcloud_voice::Speech(5 * gcloud_voice::kSpeechRate), ""), text);
  ImChatMessageByJson("[" + batch + "]");
  ASSERT_TRUE(chatWith(stranger));
  const auto row = [this](const char* text) {
    return GetParentWithType<ChatMessageListDialogItem>(client.findByText(text));
  };
  row("second")->click();
  ASSERT_TRUE(waitFor([&] { return row("second")->isPlaying(); }));
  const auto chooseFirst = [&] {  // which is slow to come
    engine.stall(true);
    row("first")->click();
    client.run(0.1);
  };
  const auto comes = [&] {
    engine.stall(false);
    client.run(0.2);
  };
  // "first" is still on its way when "second" is chosen again. When it arrives it must not take
  // over the playback.
  chooseFirst();
  row("second")->click();
  comes();
  EXPECT_TRUE(row("second")->isPlaying() && !row("first")->isPlaying());

  ASSERT_TRUE(choose(client.findByName("voiceModeButton")));
  client.touchDown(client.findByText(tr("press_hold_voice_tips"))->getWorldBoundingBox().center());
  client.run(2.5);
  // Holding the button must silence the message that plays, as the microphone would pick it up.
  EXPECT_TRUE(engine.isRecording() && !engine.isPlaying());
  engine.stall(true);
  client.touchUp();
  // The upload stays stopped for 70 seconds. There must be a limit after which it counts as
  // failed; since an unfinished upload holds up the back key, the chat could otherwise not be
  // left.
  client.run(70);
  EXPECT_TRUE(toasted(tr("chat_voice_upload_fail_tips"))) << "or the chat would stay shut in";
  engine.stall(false);

  // With the stored files gone, "first" must be fetched again. Played from the disk it would start
  // at once, and there would be no late arrival to test.
  for (const std::string& file : files::list(GetVoiceDirtory())) files::remove(GetVoiceDirtory() + file);
  chooseFirst();
  client.find<ChatMessageDialog>()->AddFriendToChat(player(xiaoman));
  comes();
  EXPECT_FALSE(engine.isPlaying()) << "its conversation isn't open any more";
}

TEST_F(SocialTest, AVoiceMessageThatWasStoredHalfIsFetchedAnew) {
  auto& engine = gcloud_voice::LocalEngine::getInstance();
  const std::string id = engine.publish(gcloud_voice::Speech(5 * gcloud_voice::kSpeechRate), "");
  // Four bytes are only the beginning of a WAV header. The file exists, so its mere presence must
  // not count as a stored message; it has to be fetched again, and the user shouldn't hear of it.
  files::write(voicePathOf(id), "RIFF");
  ImChatMessageByJson(sf(R"([{"from":%d,"type":"Voice","uuid":"%s","text":"half","duration":5}])", stranger, id));
  ASSERT_TRUE(chatWith(stranger));
  GetParentWithType<ChatMessageListDialogItem>(client.findByText("half"))->click();
  EXPECT_TRUE(waitFor([&] { return engine.isPlaying(); }));
  EXPECT_THAT(*toasts, testing::IsEmpty());
}

TEST_F(SocialTest, HostileMessagesDoNoHarmAndALongConversationShowsItsEnd) {
  std::string history;
  for (int i = 0; i < 1000; ++i) history += (i ? "," : "") + from(stranger, std::to_string(i));
  ImChatMessageByJson("[" + history + "]");
  ASSERT_TRUE(chatWith(stranger));
  // One row for the time and 50 for messages, although 1000 have come in. The list has to begin
  // with the newest ones and stand at its end.
  EXPECT_EQ(client.find<MessageRows>()->getItemCount(), 51);
  EXPECT_TRUE(shows("999") && client.find<MessageRows>()->getScrolledPercent() > 99);

  // Each entry breaks another expectation: a text of 1 << 20 = 1048576 characters, format
  // directives together with bytes that are no valid UTF-8, wrong types, numbers far beyond 32
  // bits, a uuid with a path in it, and an action. The fields are appended after sf has run, so
  // their percent signs arrive unchanged.
  for (const std::string& fields : std::initializer_list<std::string>{
           R"("text":")" + std::string(1 << 20, 'x') + '"', "\"text\":\"%s%n😀\xFF\xC3\"",
           R"("text":[1],"type":7,"timestamp":9e18)",
           R"("type":"Voice","uuid":"../../x","duration":9000000000000,"timestamp":-9000000000000000000)",
           R"("isInvite":1,"short_game_name":"%s%s","roompwd":"%n")",
           R"("action_type":59,"action_title":"t","action_tip":"click me")"})
    ImChatMessageByJson(sf(R"([{"from":%d,)", stranger) + fields + "}]");
  ImChatMessageByJson(R"([{"text":"nobody's"},7,null])");
  EXPECT_FALSE(ChatLists::ChatMessageMap.contains(-1));
  ASSERT_TRUE(choose("click me"));
  EXPECT_TRUE(client.find<ChatMessageDialog>()) << "a stranger's action is refused";
  lookAt("hostile");
}

// Recording borrows two things, the sound of the running game and the voice engine. Both have to
// be returned however it ends: by sliding away, by letting go or by closing the chat.
TEST_F(SocialTest, RecordsWhileHeldAndGivesTheSoundAndTheEngineBack) {
  Lifetime listening;
  std::vector<bool> sound;
  on(listening, events::GAME_SCENE_GAME_AUDIO, [&](bool isOn) { sound.push_back(isOn); });
  ChatMessageDialog* chat = chatWith(stranger);
  ASSERT_TRUE(choose(client.findByName("voiceModeButton")));
  const Point hold = client.findByText(tr("press_hold_voice_tips"))->getWorldBoundingBox().center();
  // In the first round the finger slides up by 300 before it is lifted, which discards the
  // recording, so nothing is stored. In the second it stays in place and one message is sent.
  for (const float slide : {300.f, 0.f}) {
    client.touchDown(hold);
    client.run(2.5);
    if (slide > 0) lookAt("recording");
    client.touchMove(hold + Point{0, slide});
    client.touchUp();
    client.run(0.2);
    EXPECT_EQ(stored(stranger).size(), slide > 0 ? 0u : 1u);
  }
  client.padDown(BUTTON_A);
  // A message from somebody else reorders the column while the gamepad button is held. The
  // recording must go on, even if focus or positions change around it.
  ImChatMessageByJson("[" + from(inRoom, "hi") + "]");  // moves the other conversations
  client.run(1.1);
  EXPECT_TRUE(gcloud_voice::LocalEngine::getInstance().isRecording());
  chat->dismiss();
  // Three recordings, each turning the sound off and then on again. The last "true" comes from
  // dismiss(), which ends a recording that is still running.
  EXPECT_THAT(sound, ElementsAre(false, true, false, true, false, true));
  EXPECT_EQ(gcloud_voice::LocalEngine::getInstance().status().notify, nullptr);
  EXPECT_EQ(gcloud_voice::LocalEngine::getInstance().status().mode, gcloud_voice::kRooms);
}

TEST_F(SocialTest, TheNoticeFollowsThePrivacySettingAndOpensTheChat) {
  KeyValueStore::getInstance().remove("UserProfile_CustomFriendMsgPermission");  // it didn't come with the login
  screens::showMessagePrivacy();
  // The service starts with all groups let in, so this choice takes strangers out, and "4,1,3" is
  // what remains. The stranger's message after it must bring no notice, while the one from
  // xiaoman, who is a friend, does.
  ASSERT_TRUE(choose(tr("stranger_lab")));
  lookAt("privacy");
  ASSERT_TRUE(choose(tr("common_submit")));
  ASSERT_TRUE(waitFor([] { return UserProfile::getFriendMsgPermission() == "4,1,3"; }));
  ASSERT_TRUE(open(26));
  lookAt("system");
  ImChatMessageByJson("[" + from(stranger, "unwanted") + "]");
  client.run(1);
  EXPECT_FALSE(client.find<RightBottomMessageTips>());
  ImChatMessageByJson("[" + from(xiaoman, "这条消息很长很长，长到两行也放不下，所以提示里只能看到它的开头而已") + "]");
  ASSERT_TRUE(waitFor<RightBottomMessageTips>());
  client.run(0.6);
  client.picture("looks/SocialTest/notice.png");
  client.tap(client.find<RightBottomMessageTips>());
  ASSERT_TRUE(client.find<ChatMessageDialog>());
  EXPECT_EQ(client.find<ChatMessageDialog>()->getPartner(), xiaoman);
}

// The same dialog is tried in two places, within the top screen and above all screens. The notice
// has to be reachable over both and open the chat there, and the dialog must still be there when
// the chat is closed.
TEST_F(SocialTest, TheNoticeOpensTheChatAlsoAboveADialog) {
  UserProfile::setFriendMsgPermission("4,1,3");
  ASSERT_TRUE(open(26));
  for (const bool aboveScreens : {false, true}) {
    DialogMessage* dialog =
        tellUser(aboveScreens ? aboveAll() : DialogPlace(Director::getInstance().getSceneStack().back().get()), "?");
    client.run(0.5);
    ImChatMessageByJson("[" + from(xiaoman, "在吗") + "]");
    ASSERT_TRUE(waitFor<RightBottomMessageTips>());
    client.run(0.6);
    client.picture(sf("looks/SocialTest/notice-%d.png", aboveScreens));
    client.tap(client.find<RightBottomMessageTips>());
    ASSERT_TRUE(client.find<ChatMessageDialog>()) << aboveScreens;
    client.find<ChatMessageDialog>()->dismiss();
    EXPECT_TRUE(dialog->getParent());
    dialog->dismiss();
    client.run(0.5);
  }
}

TEST_F(SocialTest, ATapThatComesJustAfterTheNoticeStillOpensTheChat) {
  UserProfile::setFriendMsgPermission("4,1,3");
  ImChatMessageByJson("[" + from(xiaoman, "在吗") + "]");
  // The reference keeps the notice alive after it has left the screen, so its opacity can still be
  // read. Its place is remembered before it fades for the same reason.
  const RefPtr<Widget> notice(waitFor<RightBottomMessageTips>());
  ASSERT_TRUE(notice);
  client.run(0.6);
  const Point place = notice->getWorldBoundingBox().center();
  // The notice is invisible from here on, but the finger may already be on its way. For a short
  // time after fading, a tap on its place still counts as meant for it.
  ASSERT_TRUE(waitFor([&] { return notice->getOpacity() == 0; }));
  client.run(0.2);
  client.tap(place);
  EXPECT_TRUE(client.find<ChatMessageDialog>());
}

// Pins down which numbered actions a message may start. The list is exact, so any action below 100
// whose permission changes, in either direction, fails here. The assistant's messages may run them
// all. Action 59 in the refused list is the one that the message "click me" in an earlier test
// tries to start.
TEST_F(SocialTest, AStrangersMessageOpensScreensOnly) {
  std::vector<int> refused;
  for (int action = 0; action < 100; ++action) {
    if (!mayRunAction(action, stranger)) refused.push_back(action);
    EXPECT_TRUE(mayRunAction(action, assistantAccount));
  }
  EXPECT_THAT(refused, ElementsAre(9, 18, 34, 35, 36, 41, 51, 59, 60, 62));
}

TEST_F(SocialTest, EachMessageIsAnnouncedByItself) {
  const auto isAnnounced = [this](const std::string& text) { return waitFor([&] { return shows(text); }); };
  constexpr int unknownFan = 200013;
  UserProfile::setFriendMsgPermission("4,1,3");
  ChatLists::setRelation(stranger, 0);
  // Both messages come in one batch. The decision has to be made for each of them, or the unwanted
  // first one would silence the second.
  ImChatMessageByJson("[" + from(stranger, "unwanted") + "," + from(xiaoman, "wanted") + "]");
  EXPECT_TRUE(isAnnounced("wanted"));
  const int user = MyUser::getAccountID();
  // The user is entered as their own friend, so that the relation alone would allow a notice. The
  // message must then be kept back because the user wrote it.
  ChatLists::setRelation(user, 4);
  ImChatMessageByJson(sf(R"([{"from":%d,"to":%d,"type":"Text","text":"on another device"}])", user, xiaoman));
  client.run(0.3);
  EXPECT_FALSE(shows("on another device"));
  ImChatMessageByJson("[" + from(unknownFan, "first") + "]");
  EXPECT_TRUE(isAnnounced("first")) << "the relation is asked for";

  // A missing setting and an empty one are different things. With none stored, messages are
  // announced and the service is asked for the setting; with an empty one, nobody is let in and
  // nothing is announced.
  KeyValueStore::getInstance().remove("UserProfile_CustomFriendMsgPermission");
  const size_t asked = client.web.count("Friend/get_friend_privacy");
  ImChatMessageByJson("[" + from(xiaoman, "before any setting") + "]");
  EXPECT_TRUE(isAnnounced("before any setting"));
  EXPECT_TRUE(waitForRequest("Friend/get_friend_privacy", asked + 1));
  UserProfile::setFriendMsgPermission("");
  ImChatMessageByJson("[" + from(xiaoman, "to nobody") + "]");
  client.run(1);
  EXPECT_FALSE(shows("to nobody"));
}

// Only messages newer than a starting time are announced, which keeps old ones quiet after a
// login. That time has to come from the service's answer. Taken from a device whose clock is 30 or
// 900 seconds ahead, it would make fresh messages look old.
TEST_F(SocialTest, NewMessagesAreAnnouncedAlsoWhenTheDevicesClockIsAhead) {
  ChatLists::setRelation(xiaoman, 4);
  for (const int seconds : {30, 900}) {
    Clock::advance(seconds * 1000);
    // Zero takes the starting time back, so the wait below can tell when the answer to the new
    // login has set it.
    ChatLists::announceFrom(0);
    loginToChat();
    ASSERT_TRUE(waitFor([] { return ChatLists::s_StartTime > 0; })) << "with the answer";
    ImChatMessageByJson(sf(R"([{"from":%d,"type":"Text","text":"news %d","timestamp":%d}])", xiaoman, seconds,
                           static_cast<int>(std::time(nullptr)) + 1));
    EXPECT_TRUE(waitForText(sf("news %d", seconds)));
  }
}

// A picture is shown when, without the markup around it, the content is a single address that may
// be loaded. Words beside the address, two addresses in a row, another host and an empty content
// all leave it as text. One detail view serves all cases, so the picture of the first must be
// hidden again in the following ones.
TEST_F(SocialTest, ASystemMessageIsAPictureOnlyWhenItIsAnAddress) {
  const std::pair<const char*, bool> cases[] = {{"<p> http://127.0.0.1/a.png</p><br>", true},
                                                {"请看 http://127.0.0.1/a 这里", false},
                                                {"http://127.0.0.1/a.png http://127.0.0.1/b.png", false},
                                                {"https://a.example/a.png", false},
                                                {"", false}};
  auto* detail = make<MessageDetail>();
  Director::getInstance().getRunningVirtualScene()->addChild(detail);
  for (const auto& [content, isPicture] : cases) {
    SystemMessage message;
    message.set_content(content);
    detail->show(message);
    const Node* picture = client.findIf([&](Node* node) {
      return dynamic_cast<AnyImageView*>(node) && node->getParent() == detail && node->isVisible();
    });
    EXPECT_EQ(picture != nullptr, isPicture) << content;
  }
}

TEST_F(SocialTest, AfterARefusalAPageShowsHowThePlayerStandsNow) {
  screens::openProfile(stranger);
  ASSERT_TRUE(waitForText(tr("userprofile_follow")));
  // The refusal has no message of its own, so the general text with the code 4 is shown. The
  // relation is then asked for again, and the prepared answer 1 means that the user follows the
  // player already; the page has to show that instead of its earlier state.
  client.web.refuseNext("Friend/operate", 4, "");
  client.web.answerNext("Friend/relation", R"({"ret":0,"content":{"rel":1}})");
  uploadRelationAction(nullptr, {RelationChangeAction::follow, stranger}, RelationPlace::profile);
  EXPECT_TRUE(toasted(sf(tr("common_refused"), 4)));
  EXPECT_TRUE(waitForText(tr("userprofile_chat")));

  // This refusal hides in a reply whose ret is 0: the inner res of 5 says that it failed. No
  // answer is prepared for the relation this time, so the demo service gives its own, in which the
  // user doesn't follow the stranger.
  client.web.answerNext("Friend/operate", R"({"ret":0,"content":{"res":5,"msg":""}})");
  uploadRelationAction(nullptr, {RelationChangeAction::unfollow, stranger}, RelationPlace::profile);
  EXPECT_TRUE(toasted(sf(tr("common_refused"), 5)));
  EXPECT_TRUE(waitForText(tr("userprofile_follow"))) << "as the service has it";
}

// A block has a second half, telling the messaging service and removing the conversation. It must
// not happen when the service refuses or when its answer can't be read, since the block isn't
// known to exist then.
TEST_F(SocialTest, ARefusedBlockChangesNothing) {
  const auto blocked = std::make_shared<std::vector<std::string>>();
  record(java::im, "AddToBlackList", 1, blocked);
  client.web.refuseNext("Friend/operate", 1, "no");
  uploadRelationAction(nullptr, {RelationChangeAction::block, xiaoman}, RelationPlace::card);
  ASSERT_TRUE(toasted("no"));
  client.web.spoilNext("Friend/operate", demo::Fault::Nonsense);
  uploadRelationAction(nullptr, {RelationChangeAction::block, xiaoman}, RelationPlace::card);
  ASSERT_TRUE(toasted(sf(tr("common_http_error"), -5)));
  EXPECT_TRUE(blocked->empty());
  EXPECT_TRUE(ChatLists::findConversation(xiaoman));
}

TEST_F(SocialTest, TheMessagingServiceHearsOfABlockWhoseAnswerGotLost) {
  const auto blocked = std::make_shared<std::vector<std::string>>(),
             unblocked = std::make_shared<std::vector<std::string>>();
  record(java::im, "AddToBlackList", 1, blocked);
  // The service carries out the request and only the answer is lost. The client has to find that
  // out by asking for the relation, and then do the second half of the block after all.
  client.web.spoilNext("Friend/operate", demo::Fault::LoseAnswer);
  uploadRelationAction(nullptr, {RelationChangeAction::block, xiaoman}, RelationPlace::card);
  EXPECT_TRUE(waitFor([&] { return blocked->size() == 1; }));
  EXPECT_FALSE(ChatLists::findConversation(xiaoman));

  record(java::im, "RemoveByBlackList", 1, unblocked);
  client.web.spoilNext("Friend/operate", demo::Fault::LoseAnswer);
  // Here the question about the relation gets an unreadable answer as well, so the result of the
  // unblocking stays unknown at first. The messaging service must not be told on a guess. The
  // client has to ask again later, and tell it then.
  client.web.spoilNext("Friend/relation", demo::Fault::Nonsense);
  uploadRelationAction(nullptr, {RelationChangeAction::unblock, xiaoman}, RelationPlace::card);
  ASSERT_TRUE(waitForRequest("Friend/relation", 2));
  settle();
  EXPECT_TRUE(unblocked->empty());
  EXPECT_TRUE(waitFor([&] { return unblocked->size() == 1; })) << "once the line is back";
}

TEST_F(SocialTest, ListsAndPagesShowThePlayers) {
  ASSERT_TRUE(open(52, R"({"social_type":1})"));
  ASSERT_TRUE(waitForText(sf(tr("chat_current_online_lab"), 7, 8)));
  lookAt("friends");
  ASSERT_TRUE(choose("阿树"));
  ASSERT_TRUE(waitFor<UserProfileScene>());
  lookAt("profile");
  ASSERT_TRUE(open(50));
  ASSERT_TRUE(choose(tr("userprofile_revise_skin")));
  ASSERT_TRUE(choose(tr("userprofile_skin_forever")));
  lookAt("skins");
  // The choice was made but not saved. Opening the dialog again has to begin with the skin in use,
  // so that saving at once sends nothing.
  ASSERT_TRUE(choose(tr("common_cancel")));
  ASSERT_TRUE(choose(tr("userprofile_revise_skin")));
  ASSERT_TRUE(choose(tr("userprofile_save")));
  settle();
  EXPECT_EQ(client.web.count("Skin/checkout_user_skin"), 0) << "what was ticked in a cancelled dialog";
  ASSERT_TRUE(choose(tr("userprofile_revise_skin")));
  ASSERT_TRUE(choose(tr("userprofile_skin_forever")));
  ASSERT_TRUE(choose(tr("userprofile_save")));
  ASSERT_TRUE(waitForRequest("Skin/checkout_user_skin"));
  settle();
  lookAt("skinned");
  ASSERT_TRUE(choose(tr("userprofile_revise_skin")));
  // Leads from the dialog to another screen. The dialog has to close on the way, or it would lie
  // over the page when the user comes back.
  ASSERT_TRUE(choose(tr("userprofile_skin_goto_shop")));
  ASSERT_TRUE(waitUntilGone<UserProfileScene>());
  settle();
  press(Press::back);
  ASSERT_TRUE(waitFor<UserProfileScene>());
  EXPECT_FALSE(client.find<PanelDialog>());
  screens::showPlayerCard(player(xiaoman));
  ASSERT_TRUE(waitForText(tr("userprofile_chat")));
  lookAt("card");
}

TEST_F(SocialTest, AnInvitationCountsAsSentWhenItHasArrived) {
  const auto ids = std::make_shared<std::vector<std::string>>();
  record(java::im, "ImSendMessageToUser", 3, ids);
  screens::inviteFriendsToRoom({});
  ASSERT_TRUE(waitForText(sf(tr("friend_mulitgame_lab"), "暮色骑士团")));
  lookAt("picker");
  ASSERT_TRUE(choose("阿树"));
  // The client believes in a ban, so it logs in again to see whether it still holds. The changed
  // reply says yes once; the reply after it is untouched and lifts the ban. The question stays
  // open meanwhile, so the second press on the same button can send the invitation.
  MyUser::setChatDisEnable(1);
  client.web.tamperNext("User/login", [](const std::string& reply) {
    return std::regex_replace(reply, std::regex(R"("forbidden_speak"\s*:\s*0)"), R"("forbidden_speak":1)");
  });
  ASSERT_TRUE(choose(tr("common_sure")));
  ASSERT_TRUE(waitForText(tr("welcome_chat_ban_title")));
  press(Press::back);
  EXPECT_TRUE(ids->empty());
  ASSERT_TRUE(choose(tr("common_sure"))) << "the question has stayed, and the ban is over by now";
  ASSERT_TRUE(waitFor([&] { return !ids->empty(); }));
  // Handing the message over isn't a success yet. The toast may come only after the messaging
  // service has reported the result, which the test does in the next step.
  EXPECT_TRUE(toasts->empty());
  javaEvents::messageSent(ids->at(0), 0, "");
  EXPECT_TRUE(toasted(tr("chat_message_invite_send_success_tips")));
  EXPECT_EQ(ChatLists::messagesOf(inRoom).at(0).get_isInvite(), 1);
}

// A message written during a ban waits for the user's record to be read again. The record is
// delayed here and the user writes a second time before it arrives; when it does, one message may
// go out and not one for each attempt.
TEST_F(SocialTest, AfterABanAMessageGoesOutOnceHoweverLateTheRecordIs) {
  const auto ids = std::make_shared<std::vector<std::string>>();
  record(java::im, "ImSendMessageToUser", 3, ids);
  ASSERT_TRUE(chatWith(xiaoman));
  MyUser::setChatDisEnable(1);
  client.web.spoilNext("User/login", demo::Fault::Late);
  const auto write = [] { emit(events::USER_PROFILE_SEND_MSG_ON_CHATTING, std::string("你好")); };
  write();
  client.run(13);
  write();
  client.run(1);
  client.web.endFaults();
  ASSERT_TRUE(waitFor([&] { return !ids->empty(); }));
  // Gives a second message the time to appear before they are counted. Checked right after the
  // first, the number would prove nothing.
  settle();
  EXPECT_EQ(ids->size(), 1u);
}

TEST_F(SocialTest, AfterABanPlayersCanBeFollowedAgain) {
  screens::openProfile(stranger);
  ASSERT_TRUE(choose(tr("userprofile_follow")) && waitFor<FollowDialog>());
  MyUser::setChatDisEnable(1);
  const auto follow = [this] { waitFor<FollowDialog>()->getButton(1)->click(); };
  follow();
  ASSERT_TRUE(toasted(tr("chat_send_msg_disenable_tips")));
  ASSERT_TRUE(waitFor([] { return MyUser::getChatDisEnable() == 0; }));
  // The first press only told the user of the ban and had the record read again. The dialog must
  // still be usable, so that the second press sends the request.
  follow();
  EXPECT_TRUE(waitForRequest("Friend/operate"));
}

TEST_F(SocialTest, WhoFollowsAgainBeforeTheAnswerWritesNothingTwice) {
  const auto ids = std::make_shared<std::vector<std::string>>();
  record(java::im, "ImSendMessageToUser", 3, ids);
  screens::openProfile(stranger);
  ASSERT_TRUE(waitForText(tr("userprofile_follow")));
  // No time passes between the two rounds, so the answer to the first follow can't have arrived
  // when the second dialog is used. The greeting that goes with a follow must be sent once, which
  // is why the count is 1 in both rounds.
  for (int press = 0; press < 2; ++press) {
    FollowDialog* dialog = FollowDialog::create(stranger, false);
    dialog->show();
    dialog->getButton(1)->click();
    EXPECT_EQ(ids->size(), 1u);
  }
  EXPECT_TRUE(waitForText(tr("userprofile_chat")));
}

TEST_F(SocialTest, NobodyIsInvitedToARoomThatTheUserHasLeft) {
  const auto ids = std::make_shared<std::vector<std::string>>();
  record(java::im, "ImSendMessageToUser", 3, ids);
  DiriziDara::NlsRoomList::Room room;
  room.roomId = 77;
  GameSceneParam session;
  session.setRoomGame(room);
  GameSceneParam* running = nullptr;
  // The hook reads the local pointer each time it is called, so the test can end the session at
  // any point by setting the pointer to null.
  screens::runningSession = [&running] { return running; };
  ptc::ChatMessageEntity invitation;
  invitation.set_room_id(room.roomId);
  Global::setGameState(Global::GAME_PLAYING);
  screens::showChatInRoom(invitation);
  ASSERT_TRUE(waitFor<ChatMessageDialog>());
  client.find<ChatMessageDialog>()->AddFriendToChat(player(xiaoman));
  settle();

  // The session ends at two different moments. In the first round it ends while the menu is open,
  // and choosing the entry must bring the toast and no question. In the second it ends while the
  // question is open, and agreeing must bring the toast. Both rounds together give two toasts and
  // no message.
  for (const bool endsBelowTheMenu : {true, false}) {
    running = &session;
    ASSERT_TRUE(choose(tr("chat_send_more_lab")) && waitForText(tr("chat_room_master_invite_item_str")));
    if (endsBelowTheMenu) running = nullptr;
    ASSERT_TRUE(choose(tr("chat_room_master_invite_item_str")));
    EXPECT_EQ(shows(tr("common_sure")), !endsBelowTheMenu);
    running = nullptr;
    if (!endsBelowTheMenu) ASSERT_TRUE(choose(tr("common_sure")));
    EXPECT_FALSE(shows(tr("common_sure")));
  }
  EXPECT_THAT(*toasts, ElementsAre(tr("chat_message_invite_room_gone_tips"), tr("chat_message_invite_room_gone_tips")));
  EXPECT_TRUE(ids->empty());
  Global::setGameState(Global::GAME_NONE);
}

TEST_F(SocialTest, WhatAPageOpensComesAboveTheChatWhichKeepsWhatWasTyped) {
  ASSERT_TRUE(chatWith(xiaoman) && choose(client.find<TextInput>()));
  client.type("等一下");
  // A page that is opened from elsewhere has to be visible, so the chat above the old screen gives
  // way. What was typed is kept with the conversation: it must be missing in the stranger's chat
  // and back in xiaoman's.
  screens::doForPage(6, "");
  ASSERT_TRUE(waitUntilGone<ChatMessageDialog>());
  settle();
  ASSERT_TRUE(chatWith(stranger));
  EXPECT_FALSE(shows("等一下")) << "it was for somebody else";
  press(Press::back);
  ASSERT_TRUE(chatWith(xiaoman));
  EXPECT_TRUE(shows("等一下"));

  Director::getInstance().popScene();
  settle();
  EXPECT_TRUE(client.find<ChatMessageDialog>()) << "a screen that ends below it is none that comes";
}

TEST_F(SocialTest, AScreenThatLiesBelowTheChatAndIsAskedForShows) {
  constexpr int games = 19, home = 20;
  ASSERT_TRUE(open(games));
  // The first action asks for the screen that already lies right below the chat, and so does the
  // third, as the second has just opened it. No new screen comes in those two cases, so the chat
  // has to close because of the request itself.
  for (const int action : {games, home, home}) {
    ASSERT_TRUE(chatWith(xiaoman));
    screens::GoAnyWhere(action, "");
    EXPECT_TRUE(waitUntilGone<ChatMessageDialog>()) << action;
    settle();
  }
}

// The card stays below a chat that was opened from it, and the back key returns to it. When the
// chat then leads to the full profile, the card has to go, as it would otherwise cover the page
// about the same player.
TEST_F(SocialTest, ACardStaysBelowItsChatAndCoversNoProfile) {
  screens::showPlayerCard(player(xiaoman));
  ASSERT_TRUE(choose(tr("userprofile_chat")) && waitFor<ChatMessageDialog>());
  press(Press::back);
  ASSERT_TRUE(client.find<UserProfileInGameDialog>());
  ASSERT_TRUE(choose(tr("userprofile_chat")) && menu("chat_send_more_lab", "chat_see_profile"));
  ASSERT_TRUE(waitFor<UserProfileScene>());
  EXPECT_FALSE(client.find<UserProfileInGameDialog>());
}

TEST_F(SocialTest, AChatThatIsOpenIsNotOpenedTwice) {
  // One press on back must be enough. A second chat on top of the first would leave one behind.
  ASSERT_TRUE(chatWith(stranger) && open(54));
  press(Press::back);
  EXPECT_FALSE(client.find<ChatMessageDialog>());
}

TEST_F(SocialTest, AResultThatComesLateBringsNoBlockedPlayerBack) {
  const auto ids = std::make_shared<std::vector<std::string>>();
  record(java::im, "ImSendMessageToUser", 3, ids);
  chatWith(stranger)->SendTextMessage("bye");
  ASSERT_TRUE(menu("chat_send_more_lab", "userprofile_put_blacklist") && choose(tr("userprofile_pull_blacklist")));
  ASSERT_TRUE(toasted(tr("userprofile_add_blacklist_success")));
  // The result of "bye" comes after the block. The message is still filed, since it was sent, but
  // filing it must not bring the conversation back into the list.
  javaEvents::messageSent(ids->at(0), 0, "");
  client.run();
  EXPECT_THAT(stored(stranger), ElementsAre("bye"));
  EXPECT_FALSE(ChatLists::findConversation(stranger));
}

TEST_F(SocialTest, TheOwnPageShowsWhatTheUserHasEdited) {
  ASSERT_TRUE(open(50) && choose(tr("userprofile_edit_info")) && waitUntilGone<UserProfileScene>());
  // The name changes at the service while another screen covers the page. The page has to read the
  // record again when it comes back, as no event tells it.
  client.web.withState([](demo::State& state) { state.nickname = "新名字"; });
  settle();
  press(Press::back);
  EXPECT_TRUE(waitForText("新名字"));
}

TEST_F(SocialTest, TheOwnPageWearsWhatWasPutOnWhereItHasLed) {
  const Heard<ptc::skin> worn(events::USER_PROFILE_UPDATE_SKIN);
  // The listener collects the announced skins from its creation on. The count is checked before
  // the last value is taken, because the list may still be empty.
  const auto wears = [&](const std::string& id) {
    return waitFor([&] { return worn.count > 0 && worn.values.back().get_skin_id() == id; });
  };
  const auto putOn = [this](const char* id) {
    client.web.withState([id](demo::State& state) { state.part<demo::OwnSkins>().inUse = id; });
    settle();
    press(Press::back);
  };
  ASSERT_TRUE(open(50) && choose(tr("userprofile_revise_skin")) && choose(tr("userprofile_skin_goto_shop")));
  ASSERT_TRUE(waitUntilGone<UserProfileScene>());
  putOn("1");
  EXPECT_TRUE(wears("1"));
  ASSERT_TRUE(choose(tr("userprofile_edit_info")) && waitUntilGone<UserProfileScene>());
  // Going back to the default skin is the harder case: the record then names no skin, and the page
  // must read that as "default" and not as "unchanged".
  putOn("default");
  EXPECT_TRUE(wears("default")) << "the record names none then";
}

TEST_F(SocialTest, WhoSavesWithoutAChoiceKeepsTheSkinInUse) {
  // The service may report no skin as an empty id or as "0", and both must be saved as "default".
  // A real id such as "1" is handed back as it is, even though the user has chosen nothing.
  for (const auto& [inUse, saved] : {std::pair("", "default"), {"0", "default"}, {"1", "1"}}) {
    client.web.answerNext("Skin/get_user_skin_list", sf(R"({"ret":0,"content":{"now_skin_id":"%s"}})", inUse));
    std::string skin;
    screens::pickProfileSkin("save", [&](const std::string& id) { skin = id; });
    ASSERT_TRUE(choose("save"));
    EXPECT_EQ(skin, saved) << inUse;
    settle();
  }
}

TEST_F(SocialTest, ANewAvatarShowsBesideTheOwnMessages) {
  MyUser::setAvatar("http://127.0.0.1/new.png");
  ptc::userinfo own;
  own.set_id(MyUser::getAccountID());
  // A record of the user that carries nothing but the account must be completed with the avatar
  // just set, and not with an older stored one.
  EXPECT_EQ(bestRecordOf(own).get_avatar(), MyUser::getAvatar());
}

TEST_F(SocialTest, ARemarkThatCannotBeReadIsNotErasedBySaving) {
  ASSERT_TRUE(chatWith(xiaoman));
  ASSERT_TRUE(menu("chat_send_more_lab", "userprofile_revise_remarks") && waitForRequest("Friend/get_remark"));
  settle();
  ASSERT_TRUE(type("满") && choose(tr("userprofile_revise_remarks_save")) && waitForText("与 小满(满) 聊天中"));
  // The remark is changed at the service, but the client gets no answer. The heading can show the
  // new remark only if the client reads it again afterwards.
  client.web.spoilNext("Friend/remark", demo::Fault::LoseAnswer);
  ASSERT_TRUE(menu("chat_send_more_lab", "userprofile_revise_remarks") && waitForRequest("Friend/get_remark", 2));
  settle();
  client.find<TextInput>()->setText("满满");
  ASSERT_TRUE(choose(tr("userprofile_revise_remarks_save")) && waitForRequest("Friend/remark", 2));
  settle();
  press(Press::back);
  ASSERT_TRUE(waitForText("与 小满(满满) 聊天中")) << "the answer got lost";
  // With the remark unreadable, the field must not start out empty, because saving would then
  // erase it. The last request has to carry the remark that the client already knows.
  client.web.refuseNext("Friend/get_remark", 3, "no");
  ASSERT_TRUE(menu("chat_send_more_lab", "userprofile_revise_remarks") && toasted("no(3)"));
  ASSERT_TRUE(choose(tr("userprofile_revise_remarks_save")) && waitForRequest("Friend/remark", 3));
  EXPECT_EQ(lastRequest("Friend/remark").text("remark"), "满满");
}

TEST_F(SocialTest, AFriendWhoIsPickedAgainHasTheRemarkThatWasMadeInTheChat) {
  by = By::keys;
  ChatMessageDialog* chat = chatWith(xiaoman);
  // Goes from the current conversation one entry up, to the one that offers friends, and picks by
  // the name shown there. It returns false when a step fails, so the caller's check names the
  // right place.
  const auto pickAgain = [&](const std::string& name) {
    if (!moveFocusTo(client.find<ConversationColumn>()->getCurrentItem())) return false;
    press(Press::up), press(Press::enter);
    return choose(name);
  };
  ASSERT_TRUE(pickAgain("小满"));  // the list is there before the remark
  ASSERT_TRUE(menu("chat_send_more_lab", "userprofile_revise_remarks") && waitForRequest("Friend/get_remark"));
  settle();
  ASSERT_TRUE(type("满") && choose(tr("userprofile_revise_remarks_save")) && waitForText("与 小满(满) 聊天中"));
  // The player is now listed by the remark. The list was built before the remark existed, so it
  // must have been refreshed, and picking from it must not put the older record without a remark
  // back into the chat.
  ASSERT_TRUE(pickAgain("满"));
  EXPECT_EQ(chat->getPartner(), xiaoman);
  EXPECT_TRUE(waitForText("与 小满(满) 聊天中"));
}

TEST_F(SocialTest, LikesACommentAndSharesAVideo) {
  openScreen<GameCommentListScene>("灰塔守夜人", 1);
  ASSERT_TRUE(waitForText(tr("game_comment_new_lab")));
  lookAt("comments");
  ASSERT_TRUE(choose("60"));
  lookAt("comment");
  ASSERT_TRUE(choose(tr("game_comment_support_lab")));
  EXPECT_TRUE(waitForText("61"));

  const auto link = std::make_shared<std::string>();
  // The host keeps the link for the check below. It differs from the one handed in: the platform's
  // own ending is added to it, so that visits can be told apart.
  getUmSocialSdk()->setHost([link](const Share::Request& shared) {
    *link = shared.link;
    getUmSocialSdk()->complete(shared.platform, 200, "");
  });
  screens::showShareVideo(5, "video", "game", "", "http://site/v");
  lookAt("share");
  EXPECT_TRUE(choose(tr("sinaweibo_lab")));
  getUmSocialSdk()->setHost(nullptr);
  EXPECT_EQ(*link, "http://site/v/type/sina");
  ASSERT_TRUE(waitForRequest("video/share_video"));
  EXPECT_EQ(lastRequest("video/share_video").number("video_id"), 5);
}

TEST_F(SocialTest, ASkinThatTheServiceRefusesIsTakenOffAgain) {
  ASSERT_TRUE(open(50));
  // The skin is put on at once and the service is asked afterwards. A refusal therefore has to be
  // undone, which shows as a later event with "default".
  const Heard<ptc::skin> worn(events::USER_PROFILE_UPDATE_SKIN);
  client.web.refuseNext("Skin/checkout_user_skin", 1, "皮肤已过期");
  ASSERT_TRUE(choose(tr("userprofile_revise_skin")) && choose(tr("userprofile_skin_forever")));
  ASSERT_TRUE(choose(tr("userprofile_save")) && toasted("皮肤已过期"));
  EXPECT_TRUE(waitFor([&] { return worn.count > 0 && worn.values.back().get_skin_id() == "default"; }));
  settle();

  // Now the service accepts and only the answer is lost. Taking the skin off as after a refusal
  // would be wrong here, so the client has to find out first what the service has.
  client.web.spoilNext("Skin/checkout_user_skin", demo::Fault::LoseAnswer);
  ASSERT_TRUE(choose(tr("userprofile_revise_skin")) && choose(tr("userprofile_skin_forever")));
  ASSERT_TRUE(choose(tr("userprofile_save")) && waitForRequest("Skin/checkout_user_skin", 2));
  client.run(1);
  EXPECT_TRUE(waitFor([&] { return worn.values.back().get_skin_id() != "default"; })) << "the service has heard";
}

TEST_F(SocialTest, ATriedSkinIsBoughtAndWorn) {
  const auto [skin, offer] = client.web.withState(
      [](demo::State& state) { return std::pair(demo::skins(state)[1], demo::skinOffer(2, state)); });
  screens::tryProfileSkin(skin, offer);
  ASSERT_TRUE(waitFor<UserProfileScene>());
  settle();
  const Heard<ptc::GoodsType> bought(events::updata_skip_status);
  // The lobby reports a purchase of another skin, the first in the list, while the second is being
  // tried. The page must compare the two, or it would congratulate the user on something they
  // haven't bought here.
  client.web.withState([](demo::State& state) {
    ptc::NLSType13 notice;
    notice.set_ret(0);
    notice.set_charge_point(demo::skinOffer(1, state));
    notice.set_user_skin(demo::skins(state)[0]);
    state.push(13, notice.to_json(ptc::Unset::LeaveOut));
  });
  ASSERT_TRUE(waitFor([&] { return bought.count == 1; }));
  client.run(1);
  ASSERT_FALSE(client.find<DialogMessage>()) << "another one, bought on another device";

  client.tap(Point{960, 540});
  lookAt("trial");
  // The purchase is held back so that its answer comes while another screen lies above the page.
  // The success message must wait until the page is on top again, and it must come just once
  // although both the answer and the lobby tell of it.
  client.web.spoilNext("money/purchase", demo::Fault::Stall);
  ASSERT_TRUE(choose(tr("test_skin_buy_confirm")) && waitForRequest("money/purchase"));
  Director::getInstance().pushScene(make<NorvaScene>());  // as the one that takes money
  client.run(0.1);
  client.web.endFaults();
  settle();
  EXPECT_FALSE(shows(tr("test_skin_buy_success_go")));
  Director::getInstance().popScene();
  ASSERT_TRUE(waitForText(tr("test_skin_buy_success_go")));
  press(Press::back);  // or the same skin would be on offer again
  ASSERT_TRUE(choose(tr("test_skin_buy_success_go")));
  EXPECT_FALSE(client.findByName("TestSkinShade"));
  ASSERT_TRUE(waitForRequest("Skin/checkout_user_skin"));
  EXPECT_EQ(lastRequest("Skin/checkout_user_skin").text("skin_id"), "2");
  settle();
  EXPECT_FALSE(client.find<DialogMessage>()) << "the lobby tells of it, too";
}

TEST_F(SocialTest, ATriedSkinIsBoughtAlsoWhenTheLobbyDoesNotTell) {
  const auto [skin, offer] = client.web.withState([](demo::State& state) {
    // Without a lobby no notice can be pushed, so the answer to the purchase alone has to bring
    // the success message.
    state.lobby = nullptr;
    return std::pair(demo::skins(state)[1], demo::skinOffer(2, state));
  });
  screens::tryProfileSkin(skin, offer);
  ASSERT_TRUE(waitFor<UserProfileScene>());
  settle();
  client.tap(Point{960, 540});
  ASSERT_TRUE(choose(tr("test_skin_buy_confirm")));
  EXPECT_TRUE(waitForText(tr("test_skin_buy_success_go")));
}

TEST_F(SocialTest, ADeletedCommentGoesFromTheListOfAll) {
  client.web.answerNext("GameList/get_select_comment_list", R"({"ret":0})");
  // Both prepared lists are used up by the first opening. After the deletion the list is asked for
  // a second time and gets the demo service's own answer, so "我的" can remain on the screen only if
  // an old row was kept.
  client.web.answerNext("GameList/get_comment_list",
                        sf(R"({"ret":0,"comment":{"comment_list":[{"id":5,"account_id":%d,"content":"我的"}]}})",
                           MyUser::getAccountID()));
  openScreen<GameCommentListScene>("灰塔守夜人", 1);
  client.web.answerNext("GameList/get_game_comment_by_detail",
                        R"({"ret":0,"comment":{"comment":{"id":5,"content":"我的"}}})");
  ASSERT_TRUE(choose("我的") && choose(tr("gameinfo_del_comment_lab")));
  ASSERT_TRUE(waitForText(tr("game_comment_new_lab")) && waitForRequest("GameList/get_comment_list", 2));
  settle();
  EXPECT_FALSE(shows("我的"));
}

TEST_F(SocialTest, BulletCommentsLeadToTheCardOrAreDeleted) {
  const auto rows = std::make_shared<std::vector<ptc::userinfo>>(2, player(xiaoman));
  rows->at(0).set_danmu_msg("这一段太精彩了，我已经反复看了三遍还想再看");
  rows->at(1).set_danmu_msg("mine");
  // The account decides what a tap does: the first row belongs to another player and leads to the
  // card, the second is the user's own and offers to delete it. The id 9 has to reach the listener
  // of the deletion.
  rows->at(1).set_id(MyUser::getAccountID());
  rows->at(1).set_danmu_id(9);
  Lifetime listening;
  int deleted = 0, ends = 0;
  on(listening, events::del_danmaku, [&](int id) { deleted = id; });
  screens::showDanmuList(rows, 101, "short")->setOnDismissListener([&](Dialog*) { return ++ends; });
  client.run(1);
  lookAt("danmu");
  ASSERT_TRUE(choose(rows->at(0).get_danmu_msg()));
  client.run(1);
  // Opening the card must not count as closing the list; its listener may run only when the list
  // itself is closed.
  EXPECT_EQ(ends, 0);
  ASSERT_TRUE(choose(tr("common_cancel")));
  EXPECT_EQ(ends, 1);
  screens::showDanmuList(rows, 101, "short");
  client.run(1);
  ASSERT_TRUE(choose("mine"));
  ASSERT_TRUE(choose(tr("myvideo_del_video_lab")));
  EXPECT_EQ(deleted, 9);
}

TEST_F(SocialTest, ALongListOfBulletCommentsGoesOnWhenItIsOpenedAgain) {
  // 40 rows are two pages of 20, so the next one to ask for is 40 / 20 + 1 = 3. The dialog has to
  // work this out from the rows it is given, as it has loaded none of them itself.
  const auto rows = std::make_shared<std::vector<ptc::userinfo>>(40, player(xiaoman));
  screens::showDanmuList(rows, 101, "short");
  client.run(1);
  client.find<ListView>()->jumpToBottom();
  ASSERT_TRUE(waitForRequest("video/danmaku_list"));
  EXPECT_EQ(lastRequest("video/danmaku_list").number("page"), 3);
}

TEST_F(SocialTest, AnExpiredLoginTakesItsDialogsAlong) {
  screens::showMessagePrivacy();
  // The code -1024 stands for an expired login here. After the user agrees, the welcome screen
  // comes, and the settings dialog must not be left hanging above it.
  client.web.refuseNext("Friend/set_friend_privacy", -1024, "expired");
  ASSERT_TRUE(choose(tr("common_submit")) && waitForText("expired"));
  ASSERT_TRUE(choose(tr("common_sure")));
  ASSERT_TRUE(waitFor([] { return runningScreenKind() == ScreenKind::welcome; }));
  settle();
  EXPECT_FALSE(shows(tr("adv_push_set_dialog_title")));
}

TEST_F(SocialTest, KeepsTheLastThreeLinesOfTheRoomChatAndResetsTheBackground) {
  UserProfile::setGameRoomChatLocal({"a", "b", "c"});
  std::string said;
  // The comma first stores the line and then returns true, which tells the dialog that the line
  // was accepted.
  screens::askRoomChatLine([&](const std::string& line) { return said = line, true; });
  ASSERT_TRUE(type("b"));
  lookAt("line");
  ASSERT_TRUE(choose(tr("common_sure")));
  EXPECT_EQ(said, "b");
  // "b" was already in the list, so it moves to the front and isn't entered twice. The order of
  // the others stays, and the list keeps its length of three.
  EXPECT_THAT(UserProfile::getGameRoomChatLocal(), ElementsAre("b", "a", "c"));

  screens::showSetBackground();
  lookAt("background");
  ASSERT_TRUE(choose(tr("recovery_lab")));
  EXPECT_TRUE(waitUntilGone<PanelDialog>());
  EXPECT_EQ(lastRequest("User/set_background_image").number("is_default"), 1);
}

TEST_F(SocialTest, APlayersStateLeadsIntoTheirRoomAndNoOther) {
  const auto joined = std::make_shared<std::vector<int>>();
  screens::joinPlayersRoom = [joined](const DiriziDara::NlsRoomList::Room& room, int) {
    joined->push_back(room.roomId);
  };
  by = By::keys;
  screens::openProfile(inRoom);
  ASSERT_TRUE(waitFor<UserProfileScene>());
  const std::string state = sf(tr("friend_mulitgame_lab"), "暮色骑士团");
  ASSERT_TRUE(waitForText(state));
  press(Press::right, 6);
  ASSERT_TRUE(moveFocusTo(client.findByText(state)));
  lookAt("state");

  // Joining first asks the lobby for the room. Before that answer arrives, news of a different
  // room is sent through the same event. Its id doesn't match the player's room, so it must be
  // ignored; the real answer then leads to exactly one join.
  emit(events::USER_PROFILE_CLICK_COUNT_INFO_ITEM, StateClick::join);
  DiriziDara::NlsRoomInfo other{.code = 0, .roomId = 1};
  emit(Messages<I_NlsNotify::MSG_DATA_TYPE>::event, NLSEventData(I_NlsNotify::kRoomInfo, &other));
  EXPECT_TRUE(joined->empty());
  EXPECT_TRUE(waitFor([&] { return joined->size() == 1; }));
}

// Adds what is needed to get into a game through an invitation. `host` and inRoom are two players
// with rooms of their own, so a test can play in one room and be invited to the other. The steps
// return false on failure and can be chained in one check.
class InvitationTest : public SocialTest {
 protected:
  static constexpr int host = 200010;

  static bool playing() { return Global::getGameState() == Global::GAME_PLAYING; }
  void grantTime(int account, int seconds) {
    // Playing time is kept for the game, not for the player, so the player's current game is
    // looked up first. With 0 seconds the time runs out at this very moment, which means there is
    // none.
    client.web.withState(
        [=](demo::State& state) { state.owned[demo::findPlayer(account)->game] = std::time(nullptr) + seconds; });
  }
  /// A friend in a room answers the third message with an invitation.
  bool isInvitedBy(int account, int seconds = 3600) {
    grantTime(account, seconds);
    ChatMessageDialog* chat = chatWith(account);
    for (const char* text : {"1", "2", "3"}) {
      chat->SendTextMessage(text);
      client.run(2);
    }
    return waitForText(tr("chat_message_click_join_lab"));
  }
  bool playsByInvitationOf(int account) {
    return isInvitedBy(account) && choose(tr("chat_message_click_join_lab")) && agreeUntil(playing);
  }
  bool enterPassword(const std::string& symbols) {
    // The keys of the dialog are nodes named after their symbol, so "ABXY" becomes four choices,
    // each of a name with one character. all_of stops at the first key that can't be chosen.
    return waitFor<RoomPasswdInputDialog>() &&
           std::ranges::all_of(symbols, [this](char symbol) { return choose(client.findByName({symbol})); }) &&
           choose(tr("room_passwd_enter_room"));
  }
};

TEST_F(InvitationTest, EndsTheRunningGameAndLeadsIntoTheOtherRoom) {
  ASSERT_TRUE(playsByInvitationOf(inRoom));
  settle();

  // Without playing time the invitation must end with a message before the running game is
  // touched. The time is granted afterwards, and the same invitation then has to work.
  ASSERT_TRUE(isInvitedBy(host, 0) && choose(tr("chat_message_click_join_lab")));
  ASSERT_TRUE(waitForText(tr("room_no_time")) && choose(tr("common_cancel")));
  EXPECT_TRUE(playing());
  grantTime(host, 3600);
  client.tap(client.findByText(tr("chat_message_click_join_lab")));
  // A second tap of a hasty double tap falls where the question has just appeared. It must not
  // count as an answer, since that would end the running game unasked.
  ASSERT_TRUE(outlastsEarlyTap(client, tr("nls_move_game_stop_game")) && choose(tr("nls_move_game_stop_game")));
  ASSERT_TRUE(waitFor([] { return !playing(); }));
  ASSERT_TRUE(agreeUntil(playing));
  settle();
  EXPECT_FALSE(client.find<ChatMessageDialog>());
  // Counts the game screens on the whole stack. The old one has to be gone and not merely covered
  // by the new.
  EXPECT_EQ(std::ranges::count(Director::getInstance().getSceneStack(), ScreenKind::game,
                               [](const auto& scene) { return kindOf(scene.get()); }),
            1);
}

TEST_F(InvitationTest, ByAPhoneThatMayNotListenCostsNoGame) {
  ASSERT_TRUE(playsByInvitationOf(inRoom));
  settle();
  ASSERT_TRUE(isInvitedBy(host) && choose(tr("chat_message_click_join_lab")));
  // From here on presses are refused for the new game. This has to be found out before the running
  // game is ended, or the user would have neither.
  screens::refusesPress = [] { return true; };
  ASSERT_TRUE(choose(tr("nls_move_game_stop_game")));
  settle();
  EXPECT_TRUE(playing());
}

TEST_F(InvitationTest, LeadsIntoTheRoomAlsoWhenTheRunningGameEndsBeforeTheAnswer) {
  ASSERT_TRUE(playsByInvitationOf(inRoom));
  settle();
  ASSERT_TRUE(isInvitedBy(host) && choose(tr("chat_message_click_join_lab")));
  ASSERT_TRUE(waitForText(tr("nls_move_game_stop_game")));
  // The running game ends by itself while the question about it is still open. Agreeing must then
  // go straight on to the other room instead of waiting for an end that has already happened.
  emit(events::GAMESCENE_STANDARD_EXITSCENE, {});
  ASSERT_TRUE(waitFor([] { return !screens::runningSession(); }));
  ASSERT_TRUE(choose(tr("nls_move_game_stop_game")) && agreeUntil(playing));
  EXPECT_EQ(screens::runningSession()->getRoomID(), client.lobby->roomOf(host).roomId);
}

TEST_F(InvitationTest, IntoARegionThatTheClientDoesntKnowCostsNoGame) {
  ASSERT_TRUE(playsByInvitationOf(inRoom));
  settle();
  ASSERT_TRUE(isInvitedBy(host));
  // Without the list of servers the region in the invitation can't be found. That is enough to
  // refuse, so the question about the running game must not even come up.
  Server::Destroy();
  ASSERT_TRUE(choose(tr("chat_message_click_join_lab")) && toasted(tr("speed_not_found_region")));
  settle();
  EXPECT_TRUE(playing() && !shows(tr("nls_move_game_stop_game")));
}

// The invitation was written before the room got its password, so it says nothing of a lock. The
// room's present state has to be asked for, and the password comes first: whoever gives up at that
// point keeps the running game.
TEST_F(InvitationTest, IntoARoomThatWasLockedSinceAsksForThePasswordBeforeTheRunningGameEnds) {
  ASSERT_TRUE(playsByInvitationOf(inRoom));
  settle();
  ASSERT_TRUE(isInvitedBy(host));
  const int room = client.lobby->roomOf(host).roomId;
  FriendsDevice(host)->ChangeRoomPasswd(room, "ABXY");
  ASSERT_TRUE(choose(tr("chat_message_click_join_lab")) && waitFor<RoomPasswdInputDialog>());
  press(Press::back);
  ASSERT_TRUE(waitUntilGone<RoomPasswdInputDialog>());
  settle();
  EXPECT_TRUE(playing() && !shows(tr("nls_move_game_stop_game")));

  // Whether a password is right turns out on entering the room, and by then the old game has
  // ended. The wrong "BBA" must therefore lead back to the input, where the right one still gets
  // the user in.
  ASSERT_TRUE(choose(tr("chat_message_click_join_lab")) && enterPassword("BBA"));
  ASSERT_TRUE(choose(tr("nls_move_game_stop_game")) && waitFor([] { return !playing(); }));
  ASSERT_TRUE(choose(tr("common_sure")) && waitForText("房间密码不对") && choose(tr("room_passwd_input")));
  ASSERT_TRUE(enterPassword("ABXY") && agreeUntil(playing));
  EXPECT_EQ(screens::runningSession()->getRoomID(), room);
}

TEST_F(SocialTest, AnOldInvitationNamesTheRoomAsItIsNow) {
  const DiriziDara::NlsRoomInfo info = client.lobby->roomOf(inRoom);
  client.web.withState([&](demo::State& state) { state.owned[info.room.game.gameId] = std::time(nullptr) + 3600; });
  ptc::ChatMessageEntity old;
  old.set_from(inRoom);
  old.set_isInvite(1);
  old.set_room_id(info.roomId);
  old.set_region_id(info.room.regionId);
  old.set_game_id(info.room.game.gameId);
  old.set_game_name(info.room.game.gameName);
  // The name in the invitation is out of date on purpose. The question must show the name that the
  // lobby gives for the room now, made up of the player's name and the word for a room.
  old.set_room_name("yesterday's");
  ImChatMessageByJson("[" + old.to_json() + "]");
  ASSERT_TRUE(chatWith(inRoom));
  ASSERT_TRUE(choose(tr("chat_message_click_join_lab")));
  EXPECT_TRUE(waitForText(sf(tr("room_join_game_tips"), "阿树" + tr("room_room_name"), info.room.game.gameName)));
}

TEST_F(SocialTest, APlayersStateLeadsToWatching) {
  by = By::keys;
  screens::openProfile(200003);
  ASSERT_TRUE(waitFor<UserProfileScene>());
  const std::string state = sf(tr("friend_gameing_lab"), "灰塔守夜人");
  ASSERT_TRUE(waitForText(state));
  // The state lies beside other buttons of the page, so several presses to the right go before it
  // is chosen by its text. A player in a game without an open room can be watched, and agreeing
  // must end in a game screen.
  press(Press::right, 6);
  ASSERT_TRUE(choose(state));
  EXPECT_TRUE(agreeUntil([] { return runningScreenKind() == ScreenKind::game; }));
}

TEST_F(SocialTest, KeysReachTheFriendPageOwnPhrasesAndTheAssistant) {
  by = By::keys;
  ChatMessageDialog* chat = chatWith(xiaoman);
  ASSERT_TRUE(choose(tr("chat_send_more_lab")));
  ASSERT_TRUE(waitFor<MoreDialog>());
  lookAt("more");
  ASSERT_TRUE(choose(tr("chat_send_common")));
  ASSERT_TRUE(choose(tr("chat_custom_common_sentence")));
  ASSERT_TRUE(type("走起"));
  lookAt("phrase");
  ASSERT_TRUE(choose(tr("userprofile_revise_remarks_save")));
  ASSERT_TRUE(choose("走起"));
  EXPECT_TRUE(waitFor([] { return std::ranges::count(stored(xiaoman), "走起") == 1; }));

  ASSERT_TRUE(menu("chat_send_more_lab", "chat_close_current_conversition"));
  ASSERT_TRUE(waitForText("阿树"));
  lookAt("friend-page");
  press(Press::down);
  client.run(0.6);
  // Moving the focus in the column changes the conversation after a short delay, which is why time
  // passes before the partner is read.
  EXPECT_EQ(chat->getPartner(), demo::assistant().id);
  lookAt("assistant");
  // The stranger's message puts a new entry at the top and shifts the assistant's. Focus and
  // partner have to follow the entry and not its position.
  ImChatMessageByJson("[" + from(stranger, "news") + "]");
  client.run(0.6);
  EXPECT_EQ(chat->getPartner(), demo::assistant().id) << "the focus stays with whom it was on";
  EXPECT_EQ(FocusManager::GetFocusWidget(), client.find<ConversationColumn>()->getCurrentItem());
  press(Press::up, 2);
  press(Press::enter);
  ASSERT_TRUE(choose("阿树"));
  EXPECT_EQ(chat->getPartner(), inRoom);
}

TEST_F(SocialTest, TheKeyIntoAConversationLeadsIntoTheOneThatHadTheFocus) {
  by = By::keys;
  ChatMessageDialog* chat = chatWith(xiaoman);
  const auto* column = client.find<ConversationColumn>();
  ASSERT_TRUE(moveFocusTo(column->getCurrentItem()));
  // The two keys follow each other without a pause, so the delayed change of the conversation may
  // not have happened yet. Going right must carry it out at once, or the user would write to the
  // previous partner.
  press(Press::down), press(Press::right);
  EXPECT_EQ(chat->getPartner(), column->getPartners()[1].get_id());
}

// The phrases are loaded when the chat opens, and that request is refused here. The menu has to
// ask again. As the answer is late, the phrases appear under a finger that may still be tapping,
// and such an early tap must not send one.
TEST_F(SocialTest, PhrasesThatDidNotComeAreAskedForByTheirMenu) {
  ChatLists::setPhrases({});
  client.web.refuseNext("Friend/common_sentence", 3, "no");
  ASSERT_TRUE(chatWith(xiaoman) && waitForRequest("Friend/common_sentence"));
  settle();
  client.web.spoilNext("Friend/common_sentence", demo::Fault::Late);
  ASSERT_TRUE(menu("chat_send_more_lab", "chat_send_common"));
  client.web.endFaults();
  EXPECT_TRUE(outlastsEarlyTap(client, "你好，一起玩吗？") && client.findByName("CommonLanguageDialog"));
}

TEST_F(SocialTest, FansAndSystemMessagesComeInPages) {
  by = By::gamepad;
  ASSERT_TRUE(open(52, R"({"social_type":3})"));
  ASSERT_TRUE(moveFocusTo(client.findByText("山鬼")));
  // The loop stops as soon as the player from further down shows, with 14 rows as its limit.
  // settle() lets the next page load before the key is pressed again, since the focus can't go
  // beyond the rows that exist.
  for (int row = 0; row < 14 && !shows("桃子乌龙"); ++row) press(Press::down), settle();
  ASSERT_TRUE(shows("桃子乌龙"));
  lookAt("fans");
  press(Press::back);
  press(Press::down, 2);
  ASSERT_TRUE(waitForText("代练小王"));

  ASSERT_TRUE(open(26));
  ASSERT_TRUE(choose(tr("nexpage_lab")));
  ASSERT_TRUE(waitFor([this] { return lastRequest("Message/msg_list").number("page") == 2; }));
  settle();
  lookAt("system-2");
}

TEST_F(SocialTest, TheKeyFromASystemMessageLeadsToItsOwnButton) {
  by = By::keys;
  ASSERT_TRUE(open(26));
  press(Press::down);  // the first shows the focus
  // The keys are struck one after the other: down to the second message, right to its button,
  // enter. The id 2 in the request shows that the button belongs to the focused message and not to
  // the first one.
  for (const Press key : {Press::down, Press::right, Press::enter}) hit(key);
  ASSERT_TRUE(waitFor([this] { return lastRequest("Message/read_msg").number("isclick") == 1; }));
  EXPECT_EQ(lastRequest("Message/read_msg").number("msgid"), 2);
}

TEST_F(SocialTest, AGiftIsTriedForThePickedFriendAndPaidOnce) {
  const auto gold = [this] { return client.web.withState([](demo::State& state) { return state.gold; }); };
  const auto before = gold();
  ASSERT_TRUE(open(57));
  ASSERT_TRUE(choose(tr("buy_vip_gift_friend_lab")));
  ASSERT_TRUE(waitForText(sf(tr("friend_mulitgame_lab"), "暮色骑士团"))) << "the states reorder the list";
  settle();
  client.touchDown(client.findByText("阿树")->getWorldBoundingBox().center());
  client.run();
  // News of the players' states comes while the finger is down, and the list is sorted by them. If
  // the rows were rebuilt now, the touch would lose its target and lifting the finger would do
  // nothing.
  emit(events::update_friend_online_status, nullptr);
  client.touchUp();
  ASSERT_TRUE(waitForRequest("money/purchase")) << "news of the states doesn't swallow a tap";
  settle();
  lookAt("gift");
  EXPECT_EQ(lastRequest("money/purchase").number("to_account_id"), inRoom);
  // Picking a friend sends a purchase of the type "try", which asks whether the gift is possible
  // and takes no gold. The second purchase, after the agreement, is the one that pays.
  EXPECT_EQ(lastRequest("money/purchase").text("buy_type"), "try");
  EXPECT_EQ(gold(), before);
  ASSERT_TRUE(choose(tr("buy_vip_gift_friend_lab")));
  ASSERT_TRUE(agreeUntil([&] { return gold() < before; }));
  EXPECT_EQ(client.web.count("money/purchase"), 2);
  EXPECT_EQ(lastRequest("money/purchase").number("to_account_id"), inRoom);
}

TEST_F(SocialTest, ASecondTapOnAFriendPaysForNoGift) {
  ASSERT_TRUE(loggedIn());
  screens::giveToFriend({demo::offerOf(22, "周卡", 200)}, true);
  ASSERT_TRUE(waitForText(sf(tr("friend_mulitgame_lab"), "暮色骑士团"))) << "the states reorder the list";
  settle();
  client.tap(client.findByText("阿树"));
  // The question to buy appears where the friend was tapped. The second tap of a double tap must
  // leave it standing, so that nothing is paid without a choice.
  EXPECT_TRUE(outlastsEarlyTap(client, tr("gameinfo_buy_lab")));
}

TEST_F(SocialTest, KeysShareAnInvitationAndReportACommentAndAVideo) {
  by = By::keys;
  screens::showShareInvitation("AB12", {"title", "text", "", "http://site/?a=1"});
  lookAt("invitation");
  ASSERT_TRUE(choose(tr("myvideo_tvuser_btn_title")));
  ASSERT_TRUE(waitFor<TvShareVideoQrDialog>());
  press(Press::back);

  make<VideoUserinfoDialog>(player(inRoom))->show();
  lookAt("video-card");
  press(Press::back);

  std::vector<ptc::ReportEntity> reasons(1);
  reasons[0].set_id(3);
  reasons[0].set_content("spam");
  screens::showReportVideo(reasons, 101, [] {});
  ASSERT_TRUE(choose("spam"));
  ASSERT_TRUE(choose(tr("common_submit")));
  ASSERT_TRUE(toasted(tr("gamevideo_report_success_tips")));
  EXPECT_EQ(lastRequest("video/complain_video").number("complain_reason_id"), 3);

  openScreen<GameCommentListScene>("灰塔守夜人", 1);
  ASSERT_TRUE(choose("60"));
  ASSERT_TRUE(choose(client.findByName("report")));
  ASSERT_TRUE(waitForText(tr("game_comment_report_dialog_title")));
  settle();
  // The first reason has the focus when the dialog opens, so enter picks it. A content_id above 0
  // in the request shows that a reason was really chosen.
  press(Press::enter);
  lookAt("comment-report");
  ASSERT_TRUE(choose(tr("common_submit")));
  ASSERT_TRUE(waitForRequest("GameList/laud_report"));
  EXPECT_GT(lastRequest("GameList/laud_report").number("content_id"), 0);
  settle();
  // The report is remembered for this comment, so trying again brings a message and no second
  // dialog.
  ASSERT_TRUE(choose("60") && choose(client.findByName("report")));
  EXPECT_TRUE(toasted(tr("game_comment_reported_tips")));
}

TEST_F(SocialTest, APageKnowsTheRelationAfterAChangeElsewhereAndALostAnswer) {
  screens::openProfile(stranger);
  ASSERT_TRUE(choose(tr("userprofile_follow")) && waitFor<FollowDialog>());
  // The player is blocked from another place while the dialog to follow them is open. The dialog
  // was made for the old relation and has to close by itself, and the page below must show the new
  // one.
  relationChangesElsewhere(stranger, Relation::blocked);
  EXPECT_TRUE(waitUntilGone<FollowDialog>()) << "it would take them off the black list";
  EXPECT_TRUE(waitForText(tr("userprofile_cancel_blacklist")));
  relationChangesElsewhere(stranger, Relation::none);
  ASSERT_TRUE(waitForText(tr("userprofile_follow")));
  settle();

  // The follow is carried out but its answer is lost. The page has to ask how things stand and
  // then offer the chat.
  client.web.spoilNext("Friend/operate", demo::Fault::LoseAnswer);
  emit(events::USER_PROFILE_CHANGE_RELATION, RelationChange{RelationChangeAction::follow, stranger});
  EXPECT_TRUE(waitForText(tr("userprofile_chat")));
}

TEST_F(SocialTest, AListFollowsWhatWasChangedOnAProfile) {
  ASSERT_TRUE(open(52, R"({"social_type":2})"));
  ASSERT_TRUE(waitForText(sf(tr("chat_current_online_lab"), 4, 5)));
  ASSERT_TRUE(choose("风间"));
  ASSERT_TRUE(waitFor<UserProfileScene>());
  ASSERT_TRUE(unfollowAndGoBack());
  // The player was online, so the list goes from 4 of 5 to 3 of 4. The numbers alone would also
  // fit another player's leaving, hence the check of the name below.
  ASSERT_TRUE(waitForText(sf(tr("chat_current_online_lab"), 3, 4)));
  EXPECT_FALSE(shows("风间"));

  ASSERT_TRUE(choose("Maple"));
  ASSERT_TRUE(waitFor<UserProfileScene>());
  ASSERT_TRUE(menu("userprofile_more", "userprofile_revise_remarks"));
  ASSERT_TRUE(waitForRequest("Friend/get_remark"));
  settle();
  ASSERT_TRUE(type("枫"));
  ASSERT_TRUE(choose(tr("userprofile_revise_remarks_save")));
  ASSERT_TRUE(waitForText("Maple(枫)"));
  settle();
  press(Press::back);
  settle();
  // The profile shows the name with the remark in brackets, while the list shows the remark alone.
  // It has to be updated without loading the whole list again being asked for by the user.
  EXPECT_TRUE(shows("枫"));
}

TEST_F(SocialTest, AListFollowsAllThatChangesWhileItIsCovered) {
  ASSERT_TRUE(open(52, R"({"social_type":1})"));
  ASSERT_TRUE(waitForText(sf(tr("chat_current_online_lab"), 7, 8)));
  // Another screen covers the list, so both changes happen while it can't redraw. Blocking xiaoman
  // takes one friend away, from 7 of 8 to 6 of 7. The stranger who is now followed is no friend
  // and must not be counted.
  Director::getInstance().pushScene(make<NorvaScene>());
  client.run(0.1);
  uploadRelationAction(nullptr, {RelationChangeAction::block, xiaoman}, RelationPlace::card);
  ASSERT_TRUE(waitFor([] { return !ChatLists::_NlsType11.empty(); }));
  relationChangesElsewhere(stranger, Relation::followed);
  Director::getInstance().popScene();
  EXPECT_TRUE(waitForText(sf(tr("chat_current_online_lab"), 6, 7)));
}

TEST_F(SocialTest, TheFocusGoesAlongWithItsFriend) {
  by = By::keys;
  ASSERT_TRUE(open(52, R"({"social_type":1})"));
  ASSERT_TRUE(waitForText(sf(tr("chat_current_online_lab"), 7, 8)));
  ASSERT_TRUE(moveFocusTo(client.findByText("小满")));
  // A row widget belongs to a place in the list and not to a player. When xiaoman goes offline and
  // moves to the end, the focus has to pass to another widget to stay with the same friend, and
  // enter must open that friend's page.
  const Widget* before = FocusManager::GetFocusWidget();
  ChatLists::setActivity(xiaoman, "", false);
  emit(events::update_friend_online_status, nullptr);
  client.run(0.5);
  EXPECT_NE(FocusManager::GetFocusWidget(), before) << "who is offline comes last";
  press(Press::enter);
  ASSERT_TRUE(waitFor<UserProfileScene>());
  EXPECT_TRUE(waitForText("小满"));
}

TEST_F(SocialTest, TheFocusGoesAlongWithWhomTheUserHasJustWrittenTo) {
  by = By::keys;
  // As above, each message gets a later time. xiaoman writes last and stands first; then inRoom
  // writes again and moves up past the focus, which has to go along.
  auto writes = [time = static_cast<int>(getCurrentTime())](int account) mutable {
    ImChatMessageByJson(sf(R"([{"from":%d,"type":"Text","text":"hi","timestamp":%d}])", account, ++time));
  };
  for (const int account : {inRoom, xiaoman}) writes(account);
  ASSERT_TRUE(open(52) && waitForText("阿树"));
  settle();
  ASSERT_TRUE(moveFocusTo(client.findByText("阿树")));
  writes(inRoom);
  emit(events::update_chat_converstation_list);
  client.run(0.5);
  press(Press::enter);
  ASSERT_TRUE(waitFor<UserProfileScene>());
  EXPECT_TRUE(waitForText("阿树"));
}

TEST_F(SocialTest, AFloodIntoTheOpenConversationShowsItsEnd) {
  ASSERT_TRUE(chatWith(stranger));
  std::string flood;
  for (int i = 0; i < 1000; ++i) flood += (i ? "," : "") + from(stranger, std::to_string(i));
  ImChatMessageByJson("[" + flood + "]");
  // Of the 1000 messages the oldest 500 are dropped and 500 to 999 remain. The list shows even
  // fewer: the newest 50 and a row for the time.
  EXPECT_EQ(stored(stranger).size(), 500u) << "what nobody reads any more goes";
  EXPECT_EQ(client.find<MessageRows>()->getItemCount(), 51) << "a row for each would stall the frame";
  EXPECT_TRUE(shows("999") && client.find<MessageRows>()->getScrolledPercent() > 99);
}

TEST_F(SocialTest, APickedPhotoBecomesTheBackground) {
  const std::string photo = GetVoiceDirtory() + "photo.png";
  ASSERT_TRUE(client.picture(photo));
  screens::showSetBackground();
  ASSERT_TRUE(waitFor<PanelDialog>());
  // Stands in for the device's picture chooser, which reports the path of the chosen file with
  // this event. The dialog has to close by itself once the photo is in use.
  emit(events::set_custom_backggroud, photo);
  ASSERT_TRUE(waitUntilGone<PanelDialog>());
  EXPECT_NE(MyUser::getBackgroud(), "");
}

}  // namespace
