/*
 * Calls the native functions that Java calls and checks what the engine makes of them: events,
 * stored values, or a step back through the screens. The functions may be entered on a thread of
 * Java's, while listeners are to hear of it on the main thread, so the tests run the engine
 * between a call and its check. Listeners write what they hear as texts into one list, which shows
 * the order across several events. Global state such as the account is put back at the end of the
 * tests that set it.
 */
#include "Android/incoming/JavaEvents.h"

#include <gmock/gmock.h>

#include <thread>

#include "../support/Heard.h"
#include "Android/Apps.h"
#include "JavaSide.h"
#include "app_activity_AppActivity.h"
#include "app_activity_Util.h"
#include "cn_norva_client_ad_AdMobVideo.h"
#include "cn_norva_client_im_ImCore.h"
#include "cn_norva_client_wxapi_WXEntryActivity.h"
#include "core/Global.h"
#include "core/Screens.h"
#include "core/Utils.h"
#include "core/events/Core.h"
#include "core/events/Social.h"
#include "core/user/MyUser.h"
#include "streaming/LobbyRecords.h"
#include "ui/dialog/Dialog.h"

using testing::ElementsAre;
using testing::IsEmpty;

/// The engine and what its listeners heard, as texts.
struct JavaEventsTest : testing::Test {
  // Puts the channel before the text, as in "login code", so that one list can tell several events
  // apart.
  void hearText(const EventOf<std::string>& event) {
    on(listening, event,
       [=, this](const std::string& text) { heard.push_back(std::string(event.channel) + " " + text); });
  }
  jstring text(const char* text) { return side.env->NewStringUTF(text); }

  JavaSide side;
  Lifetime listening;
  std::vector<std::string> heard;
};

// Two askers share one answer from Java, the saved path, so the later one replaces the earlier:
// "head" hears nothing. The login has an answer of its own and isn't affected.
TEST_F(JavaEventsTest, AnswersGoToWhoeverAskedLast) {
  constexpr EventOf<std::string> head{"head"}, feedback{"feedback"}, login{"login"};
  hearText(head);
  hearText(feedback);
  hearText(login);
  selectCustomHead(head);
  SelectFeedBackPic(feedback);
  openWechat(login);
  std::thread([] {
    JNIEnv* env = JavaHost::getInstance().env();
    // An empty path is no answer: it is not announced, and it doesn't use up the request either,
    // since the next path still reaches "feedback".
    Java_app_activity_AppActivity_SavePath(env, nullptr, env->NewStringUTF(""));
    Java_app_activity_AppActivity_SavePath(env, nullptr, env->NewStringUTF("/photo.png"));
    Java_cn_norva_client_wxapi_WXEntryActivity_wechatCallback(env, nullptr, env->NewStringUTF("code"));
  }).join();
  EXPECT_THAT(heard, IsEmpty()) << "events belong to the main thread";
  side.run();
  EXPECT_THAT(heard, ElementsAre("feedback /photo.png", "login code"));
}

TEST_F(JavaEventsTest, VolumeKeysComeWithTheirNameAndState) {
  Heard up(events::VOLUME_KEY_UP), down(events::VOLUME_KEY_DOWN);
  // The number picks the event, 1 for up and 0 for down, and the flag travels on as its value.
  Java_app_activity_AppActivity_VolumeKeyCaptured(side.env, nullptr, 1, true);
  Java_app_activity_AppActivity_VolumeKeyCaptured(side.env, nullptr, 0, false);
  side.run();
  EXPECT_THAT(up.values, ElementsAre(true));
  EXPECT_THAT(down.values, ElementsAre(false));
}

TEST_F(JavaEventsTest, OnlyANewNetworkStateIsAnnounced) {
  on(listening, events::NetworkStateFlag, [this] { heard.push_back(std::to_string(Global::getNetworkState())); });
  // The state is global and may have any value by now, so the test works relative to it.
  const int state = Global::getNetworkState();
  Java_app_activity_Util_SetNetworkState(side.env, nullptr, state);
  side.run(0.1);
  EXPECT_THAT(heard, IsEmpty());
  Java_app_activity_Util_SetNetworkState(side.env, nullptr, state + 1);
  side.run(0.1);
  EXPECT_THAT(heard, ElementsAre(std::to_string(state + 1)));

  // Both reports arrive before a frame has run. The first one differs from the current state and
  // the second one doesn't, yet the last report must win.
  for (const int reported : {state, state + 1}) Java_app_activity_Util_SetNetworkState(side.env, nullptr, reported);
  side.run(0.1);
  EXPECT_EQ(Global::getNetworkState(), state + 1);
}

TEST_F(JavaEventsTest, AFailedMessageIsExplainedBeforeItsStatusChanges) {
  on(listening, events::update_chat_send_msg_status,
     [this](const ChatMessageStatus& status) { heard.push_back(status.name + " " + std::to_string(status.state)); });
  // Registered directly and not with has(), so that the toast lands in the same list as the status
  // events and their order can be compared.
  JavaHost::getInstance().set("app/activity/Util", "PopToast", "(Ljava/lang/String;)V", [this](const JavaHost::Call&) {
    heard.push_back("explained");
    return JavaHost::none();
  });
  MyUser::setAccountID(7);
  Java_cn_norva_client_im_ImCore_UpdateSendMsgStatus(side.env, nullptr, text("a"), 0, text(""));
  Java_cn_norva_client_im_ImCore_UpdateSendMsgStatus(side.env, nullptr, text("b"), 6013, text("offline "));
  side.run();
  // Status 0 brings no toast. With 6013 the toast comes first and the event after it.
  EXPECT_THAT(heard, ElementsAre("a 0", "explained", "b 6013"));
  MyUser::Reset();
}

TEST_F(JavaEventsTest, AChatLoginThatIsReportedAfterSigningOutTakesNobodysName) {
  JavaHost::getInstance().set("cn/norva/client/im/ImCore", "ImSetSelfNickName", "(Ljava/lang/String;)V",
                              [this](const JavaHost::Call& call) {
                                heard.push_back(call.text(0));
                                return JavaHost::none();
                              });
  MyUser::setNickname("Nan");
  // The nickname stays set in both rounds, so only the account decides: with -1 no name is handed
  // to the chat, with 7 it is handed over once.
  for (const int account : {-1, 7}) {
    MyUser::setAccountID(account);
    Java_cn_norva_client_im_ImCore_LoginSuccess(side.env, nullptr);
    side.run();
    EXPECT_EQ(heard.size(), account > 0 ? 1u : 0u);
  }
  MyUser::Reset();
}

TEST_F(JavaEventsTest, StoresWhatTheDeviceSaysOfItself) {
  Java_app_activity_AppActivity_MediaCodecOmxName(side.env, nullptr, text("a,b"));
  EXPECT_THAT(Global::OmxList.get(), ElementsAre("a", "b"));
  Java_app_activity_AppActivity_StartSingleGame(side.env, nullptr, 7, text("Nick"), text("account"));
  EXPECT_EQ(singleGameStart.nickname, "Nick");
  EXPECT_EQ(singleGameStart.account, "account");
  Java_cn_norva_client_ad_AdMobVideo_VideoLoadFaile(side.env, nullptr);
  EXPECT_TRUE(Utils::VideoAdLoading);
  EXPECT_TRUE(Utils::VideoAdLoadFaile);
}

// Walks back from a home screen, a game and another screen. On the first two the step arrives as a
// back key and the screen stays, so that the screen itself can decide. Elsewhere it closes a
// dialog if one is open, and otherwise the screen.
TEST_F(JavaEventsTest, TheSystemsWayBackIsTheBackKeyWhereItWouldEndSomething) {
  struct Screen : NorvaVirtualScene, ScreenOfKind {
    explicit Screen(ScreenKind kind) : ScreenOfKind(kind) {}
  };
  Director& director = Director::getInstance();
  const RefPtr<NorvaVirtualScene> first = make<Screen>(ScreenKind::home), game = make<Screen>(ScreenKind::game),
                                  other = make<Screen>(ScreenKind::other);
  std::vector<int> keys;
  const RefPtr<KeyListener> listener(KeyListener::create());
  listener->onKeyReleased = [&](int key, Event&) { keys.push_back(key); };
  const auto goBack = [&] {
    Java_app_activity_Util_PopScene(side.env, nullptr);
    side.run(0.1);
    // Returns the keys since the last step and empties the list for the next one.
    return std::exchange(keys, {});
  };
  director.runWithScene(first.get());
  side.run(0.1);
  EventDispatcher::getInstance().addListener(listener.get(), 1);
  EXPECT_THAT(goBack(), ElementsAre(KEY_BACK));
  director.pushScene(game.get());
  side.run(0.1);
  EXPECT_THAT(goBack(), ElementsAre(KEY_BACK));
  EXPECT_EQ(director.getRunningVirtualScene(), game.get());
  director.pushScene(other.get());
  side.run(0.1);
  Dialog* dialog = Dialog::create();
  dialog->setContentNode(Layout::create());
  dialog->show();
  side.run(0.1);
  // The first step closes just the dialog and leaves its screen running. The next one closes the
  // screen, without sending a key.
  goBack();
  EXPECT_FALSE(side.find<Dialog>());
  EXPECT_EQ(director.getRunningVirtualScene(), other.get());
  EXPECT_THAT(goBack(), IsEmpty());
  EXPECT_EQ(director.getRunningVirtualScene(), game.get());
  // The listener holds references to locals of this test, so it must not stay registered after
  // them.
  EventDispatcher::getInstance().removeListener(listener.get());
}

TEST_F(JavaEventsTest, TheSystemsWayBackClosesOneScreenAtATimeAndNeverTheFirst) {
  struct Welcome : NorvaVirtualScene, ScreenOfKind {
    Welcome() : ScreenOfKind(ScreenKind::welcome) {}
  };
  const RefPtr<NorvaVirtualScene> welcome = make<Welcome>(), next = make<NorvaVirtualScene>(),
                                  last = make<NorvaVirtualScene>();
  Director& director = Director::getInstance();
  director.runWithScene(welcome.get());
  director.pushScene(next.get());
  director.pushScene(last.get());
  side.run(0.1);
  // Two steps before a frame has run count as one: the top screen goes and "next" stays. Otherwise
  // an impatient user would skip a screen.
  for (int i = 0; i < 2; ++i) Java_app_activity_Util_PopScene(side.env, nullptr);
  side.run(0.1);
  EXPECT_EQ(director.getRunningVirtualScene(), next.get());
  Java_app_activity_Util_PopScene(side.env, nullptr);
  side.run(0.1);
  EXPECT_EQ(director.getRunningVirtualScene(), welcome.get());
  // The welcome screen is the bottom of the stack, so this step changes nothing.
  Java_app_activity_Util_PopScene(side.env, nullptr);
  side.run(0.1);
  EXPECT_EQ(director.getRunningVirtualScene(), welcome.get());
}
