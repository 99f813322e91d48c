/*
 * Plays phones against the client's helper server over loopback sockets, so that framing, login,
 * places and joystick input are tested through a real connection. A Phone turns JSON into frames
 * and reads without blocking; PhoneTest polls it through waitFor and looks at what the phone hears
 * and what the client does. Reading throws away the messages before the one asked for, so a test
 * must ask for answers in the order they arrive. Before checking an effect, or that there is none,
 * tests often call sync(), whose answer shows that the earlier messages have been handled.
 */
#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include "InputTest.h"
#include "account/devices/MyDeviceScene.h"
#include "arena/join/ArenaJoin.h"
#include "core/NumberedActions.h"
#include "core/entries/Input.h"
#include "core/entries/Social.h"
#include "core/events/Core.h"
#include "core/events/Social.h"
#include "input/gamepad/JoystickManager.h"
#include "input/phone/HelperDialogs.h"
#include "input/phone/HelperProtocol.h"
#include "input/phone/HelperServer.h"
#include "social/Relations.h"
#include "social/profile/MoreDialog.h"
#include "ui/WhenShown.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/PressRules.h"

using testing::HasSubstr;

namespace {

// Each message carries the whole state, so a button is released by sending a mask without it.
// 0x1000 is A, 0x8 is right, and 0x4010 is X with Start. The right trigger is always at 51, which
// is 0.2 of 255.
std::string joystick(int buttons, int leftX = 0) {
  return sf(R"({"Type":"Joystick","Buttons":%d,"LeftTrigger":0,"RightTrigger":51,"ThumbLX":%d,"ThumbLY":0,)"
            R"("ThumbRX":0,"ThumbRY":0})",
            buttons, leftX);
}
// The raw string keeps the backslashes, so the JSON parser makes four line breaks of them; the
// question must show these as four spaces.
const std::string login = R"({"Type":"LoginRequest","Name":"Lin's\n\n\n\n"})",
                  askStatus = R"({"Type":"RequestJoystickStatus"})";

// One connection for the lifetime of the object. Destroying a Phone is how a test makes it
// disconnect.
class Phone {
 public:
  explicit Phone(const char* own = "127.0.0.1") {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    inet_pton(AF_INET, own, &address.sin_addr);
    EXPECT_EQ(bind(socket_, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
    address.sin_port = htons(static_cast<uint16_t>(Global::getHelperPort()));
    inet_pton(AF_INET, Global::getHelperAddress().c_str(), &address.sin_addr);
    EXPECT_EQ(connect(socket_, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
  }
  ~Phone() { close(socket_); }
  // The server may have closed the connection already. Without MSG_NOSIGNAL such a send would
  // raise SIGPIPE and end the whole test program.
  void sendBytes(const std::string& bytes) const { ::send(socket_, bytes.data(), bytes.size(), MSG_NOSIGNAL); }
  void send(const std::string& text) const { sendBytes(helperFrame(text)); }
  /// The next message of this type; empty while there is none.
  std::string take(const std::string& type) {
    char bytes[4096];
    ssize_t count = 0;
    // One recv may bring several frames or part of one, so all that is waiting is read and parsed
    // before the inbox is searched.
    while ((count = recv(socket_, bytes, sizeof bytes, MSG_DONTWAIT)) > 0)
      for (std::string& text : frames_.parse({bytes, static_cast<size_t>(count)})) inbox_.push_back(std::move(text));
    // recv gives 0 when the server has ended the stream and -1 when there is merely nothing to
    // read, so only 0 counts.
    closed = closed || count == 0;
    // Messages in front of the match are dropped for good, those behind it stay for the next call.
    // A type that no message has, such as "any", empties the inbox and serves just to update
    // closed.
    while (!inbox_.empty()) {
      const std::string text = inbox_.front();
      inbox_.erase(inbox_.begin());
      if (text.find('"' + type + '"') != std::string::npos) return text;
    }
    return "";
  }
  // Changes only inside take(), so a test has to keep calling that to notice the end.
  bool closed = false;

 private:
  const int socket_ = socket(AF_INET, SOCK_STREAM, 0);
  // Keeps the beginning of a frame whose rest has not arrived yet, so it must live as long as the
  // connection.
  HelperFrames frames_;
  std::vector<std::string> inbox_;
};

class PhoneTest : public InputTest {
 protected:
  void SetUp() override {
    // Phones are bound to loopback and can reach nothing else, so the server's address has to be a
    // loopback one too.
    setLocalAddress("127.0.0.1");
    ASSERT_TRUE(ready());
  }
  // take() removes what it returns, so the text is kept once found and not asked for again. The
  // result is empty if the wait fails.
  std::string next(Phone& phone, const std::string& type) {
    std::string text;
    waitFor([&] { return !text.empty() || !(text = phone.take(type)).empty(); });
    return text;
  }
  /// Until the client has dealt with all that the phone sent.
  void sync(Phone& phone) {
    // Messages of one connection are answered in order, so this answer means the earlier ones are
    // done. Whatever the phone received before the answer is dropped, so read a result you need
    // first.
    phone.send(R"({"Type":"SwapPosition","NewPosition":9})");
    next(phone, "SwapPositionResult");
  }
  // Press and release are two messages; the half second afterwards gives the client time to act on
  // them.
  void pressA(Phone& phone) {
    for (const int buttons : {0x1000, 0}) phone.send(joystick(buttons));
    sync(phone);
    client.run(0.5);
  }
  static int players() { return JoystickManager::getInstance()->getValidCount(); }
};

TEST(HelperFramesTest, FramesAreWholeWhereverTheStreamIsSplit) {
  // The empty frame yields no text, and a text ends at its first zero byte, so "two\0rest" arrives
  // as "two". The 300 characters exceed what a single byte can count.
  const std::string stream = helperFrame("one") + helperFrame("") + helperFrame(std::string("two\0rest", 8)) +
                             helperFrame(std::string(300, 'x'));
  // Splits at 0 and at the full size hand one of the two calls an empty string, which must do no
  // harm either.
  for (size_t split = 0; split <= stream.size(); ++split) {
    HelperFrames frames;
    auto texts = frames.parse(stream.substr(0, split));
    for (const std::string& text : frames.parse(stream.substr(split))) texts.push_back(text);
    ASSERT_THAT(texts, ElementsAre("one", "two", std::string(300, 'x'))) << split;
  }
}

TEST_F(PhoneTest, APhoneGetsAPlacePlaysAndLeavesNothingHeld) {
  auto phone = std::make_unique<Phone>();
  EXPECT_THAT(next(*phone, "LoginResult"), HasSubstr(R"("Code":0,)"));
  Global::setGameState(Global::GAME_PLAYING);
  Director::getInstance().pushScene(make<NorvaVirtualScene>());
  client.run(0.1);
  // A cut-off object, an array, a type that is no string and buttons that are no number. The
  // answer to sync() shows that the connection survives them, the empty axes that nothing was
  // passed on.
  for (const char* junk : {"{", "[]", R"({"Type":7})", R"({"Type":"Joystick","Buttons":{}})"}) phone->send(junk);
  sync(*phone);
  EXPECT_THAT(axes, IsEmpty());
  // Single bytes make the server put the frame together from many reads. The stick's 32767 is full
  // deflection and becomes 1.
  for (const char byte : helperFrame(joystick(0x4010, 32767))) phone->sendBytes({byte});
  sync(*phone);
  EXPECT_THAT(held, testing::IsSupersetOf<int>({BUTTON_X, BUTTON_START}));
  EXPECT_EQ(axes[JOYSTICK_LEFT_X], 1);
  EXPECT_NEAR(axes[AXIS_RIGHT_TRIGGER], 0.2, 0.001);

  // The move to place 2 succeeds once; repeating it, or swapping a place with itself, gives -2,
  // and swapping 4 with 1, where nobody plays, gives -1. The status follows refusals as well and
  // still names place 2.
  for (const auto& [request, answer] : {std::pair(R"("NewPosition":2)", R"("Code":0,"Position":2)"),
                                        {R"("NewPosition":2)", R"("Code":-2,"Position":2)"},
                                        {R"("Position1":1,"Position2":1)", R"("Code":-2,"Position":-1)"},
                                        {R"("Position1":4,"Position2":1)", R"("Code":-1,"Position":-1)"}}) {
    phone->send(std::string(R"({"Type":"SwapPosition",)") + request + "}");
    EXPECT_THAT(next(*phone, "SwapPositionResult"), HasSubstr(answer));
    EXPECT_THAT(next(*phone, "ResponseJoystickStatus"), HasSubstr(R"("Position":2,"Type":3)"));
  }

  // X, Start, stick and trigger are still on, as no release was sent. The server itself has to let
  // go of them when the connection ends.
  phone.reset();
  EXPECT_TRUE(waitFor([] { return players() == 0; }));
  EXPECT_THAT(held, IsEmpty());
  EXPECT_EQ(axes[JOYSTICK_LEFT_X], 0);
  EXPECT_THAT(*toasts, ElementsAre(tr("helper_connect"), tr("helper_disconnect")));
  // The game state is global and would otherwise carry over into the next test.
  Global::setGameState(Global::GAME_NONE);
}

TEST_F(PhoneTest, OnlyTheUserCanGiveAPhoneTheLogin) {
  Phone phone, accomplice;
  const std::string nothing = R"("LoginToken":"")";
  EXPECT_THAT(next(phone, "LoginResult"), HasSubstr(nothing));
  phone.send(login);
  ASSERT_TRUE(waitForText(tr("helper_pair_accept")));
  client.tap(client.findByText(tr("helper_pair_accept")));  // meant for what was there before
  settle();
  EXPECT_TRUE(shows(sf(tr("helper_pair_question"), "Lin's    ")));
  lookAt("question");
  // Neither the phone asking nor another one may answer the question. Had either moved to a button
  // and pressed it, there would be nothing left to decline below.
  for (Phone* each : {&phone, &accomplice}) {
    for (const int buttons : {0, 0x8, 0, 0x1000, 0}) each->send(joystick(buttons));  // right, then A
    sync(*each);
  }
  ASSERT_TRUE(choose(tr("helper_pair_decline")));
  EXPECT_THAT(next(phone, "LoginResult"), testing::AllOf(HasSubstr(nothing), HasSubstr(R"("AccountID":-1)")));

  // The same address is refused unasked for a while; another one waits its turn behind a third.
  for (int i = 0; i < 3; ++i) {
    phone.send(login);
    EXPECT_THAT(next(phone, "LoginResult"), HasSubstr(nothing));
  }
  EXPECT_FALSE(shows(tr("helper_pair_accept")));
  Phone second("127.0.0.2"), third("127.0.0.3");
  for (Phone* each : {&second, &third}) {
    // Takes the result sent on connecting, so that the next LoginResult is the one that follows
    // the user's choice.
    next(*each, "LoginResult");
    each->send(login);
    sync(*each);
  }
  for (Phone* each : {&second, &third}) {
    ASSERT_TRUE(choose(tr("helper_pair_accept")));
    EXPECT_THAT(next(*each, "LoginResult"), HasSubstr('"' + UserProfile::getLoginToken() + '"'));
  }
  // Long enough for the refusal to expire, so the first phone brings up the question again.
  client.run(30);

  phone.send(login);
  ASSERT_TRUE(choose(tr("helper_pair_accept")));
  EXPECT_THAT(next(phone, "LoginResult"), HasSubstr('"' + UserProfile::getLoginToken() + '"'));
  {
    // It has the address and name of the phone just allowed and is asked about all the same.
    // Leaving the block disconnects it, which must take its question away.
    Phone gone;
    gone.send(login);
    ASSERT_TRUE(waitForText(tr("helper_pair_accept")));
    client.run(1);
  }
  EXPECT_TRUE(waitUntilGone<Dialog>() && comesTooSoon()) << "a press that was meant for it";
}

TEST_F(PhoneTest, OnlyAPhoneThatTheUserHasAllowedRecordsOrSpendsSomething) {
  by = By::keys;
  ASSERT_TRUE(open(54) && choose(client.findByName("voiceModeButton")));
  ASSERT_TRUE(moveFocusTo(client.findByText(tr("press_hold_voice_tips"))));
  Phone phone;
  next(phone, "LoginResult");
  // A is held on the button that records while pressed. Instead of recording, the press of an
  // unknown phone brings up the question, which is declined next.
  phone.send(joystick(0x1000));
  sync(phone);
  EXPECT_FALSE(shows(tr("loosen_send_voice_tips")));
  ASSERT_TRUE(choose(tr("helper_pair_decline")));
  phone.send(joystick(0));
  ASSERT_TRUE(goHome() && open(57, R"({"Vtype":1})") && waitForText(tr("buy_now_lab")));
  // The refusal still holds, so these presses bring a toast and no purchase.
  for (int i = 0; i < 6; ++i) pressA(phone);
  EXPECT_EQ(client.web.count("money/purchase"), 0);
  EXPECT_THAT(*toasts, testing::Contains(tr("phone_not_allowed")));

  // It needn't ask for the login: it may have been allowed before its connection broke.
  client.run(30);
  pressA(phone);
  ASSERT_TRUE(choose(tr("helper_pair_accept")));
  settle();
  pressA(phone);
  EXPECT_TRUE(waitForRequest("money/purchase"));
}

TEST_F(PhoneTest, OnlyAPhoneThatTheUserHasAllowedDestroysOrGivesAwaySomething) {
  // Each entry pairs a request with the steps that lead to it; the function returns false if a
  // step can't be taken.
  const std::pair<const char*, std::function<bool()>> ways[] = {
      {"video/del_video",
       [this] { return open(37) && choose(tr("myvideo_del_video_lab")) && choose(tr("common_sure")); }},
      {"Client/device_unbind",
       [this] {
         openScreen<MyDeviceScene>();
         return choose("卧室电视") && choose(tr("mydevice_unbind")) && choose(tr("mydevice_sure_to_unbind"));
       }},
      {"Friend/operate",
       [] {
         return uploadRelationAction(topScreen(), {RelationChangeAction::block, 200002}, RelationPlace::card), true;
       }},
      {"Fight/fight_game_record",
       [] { return add(topScreen(), ArenaJoin::create({}, {}), {})->StartGame(R"({"use_token":1})"), true; }},
      {"User/set_background_image", [this] { return screens::showSetBackground(), choose(tr("recovery_lab")); }},
      {"video/complain_video",
       [this] {
         std::vector<ptc::ReportEntity> reasons(1);
         reasons[0].set_id(3), reasons[0].set_content("spam");
         return screens::showReportVideo(reasons, 101, [] {}), choose("spam") && choose(tr("common_submit"));
       }},
  };
  // The refused round comes first. The count is still expected to be 0 at the start of the second
  // round, which proves that none of the refused presses sent its request late.
  for (const bool isAllowed : {false, true})
    for (const auto& [request, press] : ways) {
      EXPECT_EQ(client.web.count(request), 0) << request;
      // Stands in for the phone's permission, so these steps need no connection.
      screens::refusesPress = [=] { return !isAllowed; };
      ASSERT_TRUE(press()) << request;
      settle();
      if (isAllowed) EXPECT_TRUE(waitForRequest(request)) << request;
      while (Dialog* open = client.find<Dialog>()) open->dismiss();
    }
}

TEST_F(PhoneTest, AHeldDirectionClicksNothingUntilThePhoneLetsGo) {
  Lifetime listening;
  int closed = 0;
  on(listening, events::USER_PROFILE_CLOSE, [&] { ++closed; });
  Phone phone;
  next(phone, "LoginResult");
  MoreDialog::create(topScreen(), {"chat_close_current_conversition"}, 200002, "")->show();
  client.run(1);
  // With right held the dialog must not close, even after a second; the release then closes it
  // exactly once.
  for (const int buttons : {0x8, 0}) {
    phone.send(joystick(buttons));
    sync(phone);
    client.run(1);
    EXPECT_EQ(closed, buttons == 0);
  }
}

TEST_F(PhoneTest, WhatIsUrgentIsAnsweredBeforeTheQuestion) {
  Phone phone;
  next(phone, "LoginResult");
  int answers = 0;
  // In the first round the urgent dialog is there before the login request, so the question has to
  // wait. In the second the question is already open and the urgent dialog comes on top. Both
  // times A answers the urgent one, giving 1 and then 2 answers, and leaves the question open.
  for (const bool isAsked : {false, true}) {
    askUser(urgently(), "now", {{"yes", [&] { ++answers; }}});
    phone.send(login);
    sync(phone);
    client.run(1);
    EXPECT_EQ(shows(tr("helper_pair_accept")), isAsked);
    pressA(phone);
    EXPECT_EQ(answers, isAsked + 1);
    EXPECT_TRUE(waitForText(tr("helper_pair_accept")));
  }
  EXPECT_TRUE(choose(tr("helper_pair_accept")));
}

TEST_F(PhoneTest, WhatIsPressedWhileNothingShowsIsLost) {
  Phone phone;
  next(phone, "LoginResult");
  // The same stick position is sent twice. In the background it is lost, so the axis stays 0; in
  // the foreground it must count, though the phone has sent it before.
  for (const bool isSeen : {false, true}) {
    emit(isSeen ? events::GLOBAL_APPLICATION_ENTER_FOREGROUND : events::GLOBAL_APPLICATION_ENTER_BACKGROUND);
    phone.send(joystick(0, 32767));
    sync(phone);
    EXPECT_EQ(axes[JOYSTICK_LEFT_X], isSeen);
  }
}

TEST_F(PhoneTest, CrowdsFloodsAndOversizedFramesDoNoHarm) {
  std::vector<std::unique_ptr<Phone>> phones;
  for (int i = 0; i < 50; ++i) {
    phones.push_back(std::make_unique<Phone>());
    // Four phones get a place. The others are told -2 but stay connected, and bring no toast.
    ASSERT_THAT(next(*phones.back(), "LoginResult"), HasSubstr(i < 4 ? R"("Code":0)" : R"("Code":-2)"));
  }
  EXPECT_EQ(toasts->size(), 4u);
  std::vector<std::unique_ptr<Phone>> tooMany;
  // With these the connections would number 65, and the last one is closed by the server.
  for (int i = 50; i < 65; ++i) tooMany.push_back(std::make_unique<Phone>());
  EXPECT_TRUE(waitFor([&] { return tooMany.back()->take("any"), tooMany.back()->closed; }));
  tooMany.clear();
  // One byte over the limit costs the phone its connection, which frees its place and leaves three
  // players.
  phones[0]->send(std::string(HelperFrames::longest + 1, ' '));
  EXPECT_TRUE(waitFor([&] { return phones[0]->take("any"), phones[0]->closed; }));
  EXPECT_EQ(players(), 3);

  std::string flood;
  for (int i = 0; i < 500; ++i)
    flood += helperFrame(R"({"Type":"SwapPosition","NewPosition":-1,"Position1":1,"Position2":2})");
  // The 500 swaps gather while the client sleeps, so a single frame meets them together and must
  // still end within a second.
  phones[3]->sendBytes(flood);
  std::this_thread::sleep_for(std::chrono::milliseconds(200));  // as long as the client may not listen
  const auto start = std::chrono::steady_clock::now();
  client.frame(0.03);
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(1)) << "each hears of each swap";

  flood.clear();
  // A bare number is valid JSON but no message. The status request and sync() behind 2000 of them
  // show that the phone is still served.
  for (int i = 0; i < 2000; ++i) flood += helperFrame("1");
  phones[1]->sendBytes(flood + helperFrame(askStatus));
  sync(*phones[1]);
  phones[2]->sendBytes(flood);  // the client ends meanwhile
  client.end();
}

TEST_F(PhoneTest, ACrowdLeavesARestingClientItsDescriptors) {
  std::vector<std::unique_ptr<Phone>> phones;
  for (int i = 0; i < 70; ++i) phones.push_back(std::make_unique<Phone>());
  Phone& last = *phones.back();
  // Nothing runs the client in this loop, so the surplus connection has to be closed without its
  // frames. The wait is limited to about ten seconds.
  for (int i = 0; i < 1000 && !last.closed; ++i) {
    last.take("any");
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  }
  EXPECT_TRUE(last.closed);
  EXPECT_THAT(next(*phones.front(), "LoginResult"), HasSubstr(R"("Code":0)"));
}

TEST_F(PhoneTest, TheServerIsAnnouncedOnlyWhileItListens) {
  // The handler goes to the JavaHost singleton, which may keep it beyond this test, so it shares
  // ownership of the counter.
  const auto announcements = std::make_shared<int>(0);
  JavaHost::getInstance().set("app/activity/Util", "JmDNSStart", "()V", [announcements](const JavaHost::Call&) {
    ++*announcements;
    return JavaHost::none();
  });
  // The address is set before the new server starts, since it decides whether there is anything to
  // listen on.
  const auto restartAt = [](const std::string& address) {
    setLocalAddress(address);
    HelperServer::Destroy();
    HelperServer::getInstance()->Start();
  };
  restartAt("no address");
  EXPECT_EQ(*announcements, 0);
  restartAt("127.0.0.1");
  EXPECT_EQ(*announcements, 1);
  setLocalAddress("127.0.0.2");
  // A change of network moves the running server to the new address and announces it again,
  // without a restart by hand.
  emit(events::NetworkStateFlag);
  EXPECT_EQ(Global::getHelperAddress(), "127.0.0.2");
  EXPECT_EQ(*announcements, 2);
}

TEST_F(PhoneTest, TheScreenShowsTheWayToTheClient) {
  // The parts are separated by #. Dots in the address become underscores and the space in the name
  // becomes %20; without values, zeros and a default name are used.
  EXPECT_THAT(helperQrText("192.168.1.23", 40123, "TV 1"), testing::EndsWith("?p=NorvaGame#192_168_1_23#40123#TV%201"));
  EXPECT_THAT(helperQrText("", 0, ""), testing::EndsWith("#0_0_0_0#0#NorvaClient2.0"));
  by = By::keys;
  ASSERT_TRUE(loggedIn());
  setLocalAddress("127.0.0.2");  // another network than at the start
  ASSERT_TRUE(open(12));
  // Losing the address briefly must not take the server down: the phone below still connects at
  // 127.0.0.2.
  setLocalAddress("no address"), HelperServer::getInstance()->followNetwork();  // for a moment
  Phone phone;
  EXPECT_THAT(next(phone, "LoginResult"), HasSubstr(R"("Code":0)"));
  EXPECT_EQ(Global::getHelperAddress(), "127.0.0.2");
  lookAt("helper");
  press(Press::enter);
  ASSERT_TRUE(client.find<HelperQRDialog>());
  lookAt("address");
  press(Press::enter);
  ASSERT_TRUE(choose(tr("helper_down_helper_title")));
  lookAt("download");
}

}  // namespace
