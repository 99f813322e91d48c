/*
 * Walks through the account security and device screens with a client that talks to a demo
 * service. A typical test prepares the service's account, logs in, opens a page by its number and
 * then taps, types and waits as a user would. A fault or refusal is queued before the press that
 * sends the request, because it applies to the next request of that action. The outcome is read
 * from what the screen shows, the toasts, the number of requests and the account held by the
 * service. Tests on SafetyWalkTest repeat for the different inputs, those on SafetyTest don't.
 */
#include <thread>

#include "Android/Device.h"
#include "account/AccountTest.h"
#include "account/devices/MyDeviceItem.h"
#include "account/devices/MyDeviceScene.h"
#include "account/security/SafetyBindWechatDialog.h"
#include "account/security/SafetyChooseCheckInfoDialog.h"
#include "account/security/SafetyScene.h"
#include "account/security/change/ChangeBindingInputLayouts.h"
#include "account/security/change/ChangeBindingScene.h"
#include "account/security/change/ChangePasswordScene.h"
#include "account/security/change/ChangeQuestionScene.h"
#include "core/ChatLists.h"
#include "core/NumberedActions.h"
#include "core/entries/Account.h"
#include "core/entries/Input.h"
#include "core/events/Account.h"
#include "core/text/Encoding.h"
#include "core/user/SignOut.h"
#include "core/user/UserProfile.h"
#include "storage/Files.h"
#include "ui/dialog/Dialog.h"

namespace {

/// All that is logged while it lives.
struct LogCopy : google::LogSink {
  // The sink is registered for exactly the lifetime of the object, so glog holds no pointer to it
  // afterwards.
  LogCopy() { google::AddLogSink(this); }
  ~LogCopy() override { google::RemoveLogSink(this); }
  // glog may call this from whichever thread logs, hence the lock. The message isn't
  // null-terminated, so its length has to be passed along.
  void send(google::LogSeverity, const char*, const char*, int, const google::LogMessageTime&, const char* message,
            size_t length) override {
    const std::lock_guard lock(mutex);
    lines.append(message, length) += '\n';
  }
  std::string text() {
    const std::lock_guard lock(mutex);
    return lines;
  }
  std::mutex mutex;
  std::string lines;
};

class SafetyTest : public AccountTest {
 protected:
  // The answer holds a space, a percent sign and Chinese characters, all of which have to be
  // escaped on the way to the service.
  static void withQuestion(demo::Account& account) {
    account.question = "A & B？";
    account.answer = "是 100%";
  }
  // The account is prepared as part of the login, so the page opens with the changed data. A
  // failed login short-circuits, and the page isn't opened.
  bool onSafetyPage(const std::function<void(demo::Account&)>& prepare = nullptr) {
    return loggedInWithPhone(prepare) && open(16);
  }
  /// The list scrolls, so a finger can't reach every row at once.
  bool chooseRow(const std::string& title) {
    // These two rows are out of a finger's reach until the list has been dragged. Other inputs get
    // to them without it. A new row further down has to be added here, or the touch run will miss
    // it.
    const bool isBelow = title == tr("safety_logout") || title == tr("safety_changesafetyquestion");
    if (by == By::touch && isBelow) client.drag({960, 300}, {960, 900});
    client.run(1);
    return choose(title);
  }
  /// Without a frame, so that the client hears no reply meanwhile.
  bool reachesService(const std::string& action, int times) {
    // Polls in real time, for at most 6000 times 10 ms, which is a minute. One request too many
    // ends the loop as well, and the comparison below then fails.
    for (int i = 0; i < 6000 && count(action) < times; ++i) std::this_thread::sleep_for(std::chrono::milliseconds(10));
    return count(action) == times;
  }
  /// With the code for the new phone typed.
  bool isAboutToBind(const std::string& phone) {
    // Two codes are needed, one for the proof and one for the new phone, and both fields have the
    // same placeholder. Waiting for the tip that names the new phone keeps the second code from
    // being typed into the first form.
    return onSafetyPage() && chooseRow(tr("safety_bindphone")) &&
           choose(tr("safety_safetychoosecheckinfodialog_phonecheck")) && fill(tr("common_inputcheckcode"), code) &&
           fill(tr("changebinding_changebindingcheckphonelayout_phoneplaceholder"), phone) &&
           choose(tr("common_next")) && waitForText(tr("changebinding_changebindingbindphonelayout_senttip") + phone) &&
           fill(tr("common_inputcheckcode"), code);
  }
  bool isBackOnSafetyPage() { return waitFor<SafetyScene>(); }
  /// What the open dialog lies over.
  Rect shade() const { return findTopDialog()->getWorldBoundingBox(); }
  inline static const Rect wholeScreen{0, 0, Director::designSize.width, Director::designSize.height};
};
using SafetyWalkTest = ByEachInput<SafetyTest>;
// Instantiates the TEST_P tests for the inputs. The fixture's helpers then act according to the
// input in use, as chooseRow does for touch.
INSTANTIATE_FOR_EACH_INPUT(SafetyWalkTest);

TEST_P(SafetyWalkTest, ABindingChangesAfterACode) {
  ASSERT_TRUE(onSafetyPage());
  lookAt("safety");
  ASSERT_TRUE(chooseRow(tr("safety_bindphone")));
  ASSERT_TRUE(waitFor<SafetyChooseCheckInfoDialog>());
  lookAt("proofs");
  ASSERT_TRUE(choose(tr("safety_safetychoosecheckinfodialog_phonecheck")));
  ASSERT_TRUE(waitForText(tr("changebinding_changebindingcheckphonelayout_senttip") + "13800000001"));
  // A wrong code is refused by the service and leaves the form open, so that further down just the
  // code is typed again and the phone number stays. Its spaces are dropped: "139 1234 5678" is
  // sent to as 13912345678.
  ASSERT_TRUE(fill(tr("common_inputcheckcode"), "9999"));
  ASSERT_TRUE(fill(tr("changebinding_changebindingcheckphonelayout_phoneplaceholder"), "139 1234 5678"));
  lookAt("binding_check");
  ASSERT_TRUE(choose(tr("common_next")));
  EXPECT_TRUE(toasted("验证码不正确"));
  ASSERT_TRUE(fill(tr("common_inputcheckcode"), code));
  ASSERT_TRUE(choose(tr("common_next")));
  ASSERT_TRUE(waitForText(tr("changebinding_changebindingbindphonelayout_senttip") + "13912345678"));
  // Going back asks for confirmation first. After a cancel the form must still be there to take
  // the code.
  press(Press::back);
  ASSERT_TRUE(choose(tr("common_cancel")));
  ASSERT_TRUE(fill(tr("common_inputcheckcode"), code));
  lookAt("binding");
  ASSERT_TRUE(choose(tr("changebinding_changebindingbindphonelayout_bind")));
  ASSERT_TRUE(isBackOnSafetyPage());
  EXPECT_TRUE(shows(tr("safety_binded") + "13912345678"));
}

TEST_P(SafetyWalkTest, ABindingWhoseAnswerIsLostIsReadFromTheService) {
  ASSERT_TRUE(isAboutToBind("13912345678"));
  // The service carries out the binding, but the client gets no answer. It has to look the account
  // up instead of sending again, which the count of 1 below proves.
  client.web.spoilNext("User/Bind", demo::Fault::LoseAnswer);
  ASSERT_TRUE(choose(tr("changebinding_changebindingbindphonelayout_bind")));
  ASSERT_TRUE(isBackOnSafetyPage());
  EXPECT_TRUE(shows(tr("safety_binded") + "13912345678"));
  EXPECT_EQ(count("User/Bind"), 1);
  // The full list of toasts is compared, so an additional error message would fail the test too.
  EXPECT_THAT(*toasts, testing::ElementsAre(tr("changebinding_changebindingbindphonelayout_bindok")));
}

TEST_F(SafetyTest, ABindingThatShowsOnlyLaterWasNotChangedElsewhere) {
  ASSERT_TRUE(isAboutToBind("13912345678"));
  client.web.spoilNext("User/Bind", demo::Fault::LoseAnswer);
  // The lookup that follows the lost answer fails as well, so the new phone is found by a later
  // one. By then the client must still know that the change was its own and report success, not a
  // change made elsewhere.
  client.web.spoilNext("User/login", demo::Fault::HangUp);
  ASSERT_TRUE(choose(tr("changebinding_changebindingbindphonelayout_bind")));
  ASSERT_TRUE(isBackOnSafetyPage());
  EXPECT_EQ(toasts->back(), tr("changebinding_changebindingbindphonelayout_bindok"));
}

TEST_F(SafetyTest, ABindingThatNeverReachedTheServiceCanBeSentAgainAtOnce) {
  ASSERT_TRUE(isAboutToBind("13912345678"));
  client.web.spoilNext("User/Bind", demo::Fault::HangUp);
  // Both lookups fail too, so the client can't tell whether the phone was bound. It has to say
  // something and leave the button usable.
  for (int i = 0; i < 2; ++i) client.web.spoilNext("User/login", demo::Fault::HangUp);
  ASSERT_TRUE(choose(tr("changebinding_changebindingbindphonelayout_bind")));
  ASSERT_TRUE(waitFor([this] { return !toasts->empty(); }));
  settle();
  ASSERT_TRUE(choose(tr("changebinding_changebindingbindphonelayout_bind")));
  ASSERT_TRUE(isBackOnSafetyPage());
  EXPECT_TRUE(shows(tr("safety_binded") + "13912345678"));
  // Leaves time for a late lookup from the first attempt. Success must have been told once, not
  // once per attempt.
  client.run(6);
  EXPECT_EQ(std::ranges::count(*toasts, tr("changebinding_changebindingbindphonelayout_bindok")), 1);
}

TEST_F(SafetyTest, ANewPhoneThatTheLobbyTellsFirstWasNotChangedElsewhere) {
  ASSERT_TRUE(isAboutToBind("13912345678"));
  // The answer is held back until endFaults(), so the pushed message is sure to overtake it.
  client.web.spoilNext("User/Bind", demo::Fault::Late);
  ASSERT_TRUE(choose(tr("changebinding_changebindingbindphonelayout_bind")));
  // The push must come after the request has gone out. Before that, the new phone really would be
  // a change from elsewhere.
  ASSERT_TRUE(waitForRequest("User/Bind"));
  client.web.withState([](demo::State& state) { state.push(1, R"({"bind_phone":"13912345678"})"); });
  ASSERT_TRUE(waitFor([] { return MyUser::getBindPhone() == "13912345678"; }));
  // Gives the client time to react wrongly to the push while its own answer is still outstanding.
  client.run(0.5);
  client.web.endFaults();
  ASSERT_TRUE(isBackOnSafetyPage());
  EXPECT_THAT(*toasts, testing::ElementsAre(tr("changebinding_changebindingbindphonelayout_bindok")));
}

TEST_P(SafetyWalkTest, TheNewPasswordCountsAndTheOldOneDoesNot) {
  // Tests the escaping: sent raw, the "&" would end the field after "n", and "%41" would be
  // decoded to "A".
  const std::string password = "n&w%41pw";
  ASSERT_TRUE(onSafetyPage());
  ASSERT_TRUE(chooseRow(tr("safety_changepassword")));
  ASSERT_TRUE(fill(tr("changepassword_changepasswordchangepasswordlayout_oldpasswordpaceholder"), demoPassword));
  ASSERT_TRUE(fill(tr("changepassword_changepasswordchangepasswordlayout_newpasswordpaceholder"), password));
  lookAt("password");
  ASSERT_TRUE(choose(tr("changepassword_changepasswordchangepasswordlayout_changepassword")));
  ASSERT_TRUE(isBackOnSafetyPage());
  ASSERT_TRUE(chooseRow(tr("safety_logout")));
  lookAt("logout");
  ASSERT_TRUE(choose(tr("common_exit")));
  // The old password has to be refused now. The refusal opens a dialog, which must be closed
  // before the form can be used again.
  EXPECT_FALSE(logIn("13800000001", demoPassword));
  ASSERT_TRUE(choose(tr("common_sure")));
  EXPECT_TRUE(logIn("13800000001", password));
}

TEST_F(SafetyTest, ANewPasswordWhoseAnswerIsLostIsTried) {
  const std::string password = "n&w%41pw";
  ASSERT_TRUE(onSafetyPage() && chooseRow(tr("safety_changepassword")));
  ASSERT_TRUE(fill(tr("changepassword_changepasswordchangepasswordlayout_oldpasswordpaceholder"), demoPassword));
  ASSERT_TRUE(fill(tr("changepassword_changepasswordchangepasswordlayout_newpasswordpaceholder"), password));
  // The fault is queued before the press, and the toast shows that the client has noticed the
  // missing answer.
  const auto change = [this](demo::Fault fault) {
    client.web.spoilNext("User/set_password", fault);
    return choose(tr("changepassword_changepasswordchangepasswordlayout_changepassword")) &&
           toasted(tr("changepassword_answer_lost"));
  };
  // Here the change didn't arrive, so logging in with the new password is refused and the screen
  // stays. The next attempt has to wait until that trial login has released its entry in
  // loginRequests().
  ASSERT_TRUE(change(demo::Fault::HangUp) && waitFor([] { return !loginRequests().isTaken("new password"); }));
  EXPECT_TRUE(findScreen<ChangePasswordScene>()) << "the old one still counts";

  client.web.spoilNext("User/login", demo::Fault::HangUp);  // the line isn't back yet
  // A recognisable token, so that the end of the test can tell whether a login with the new
  // password has replaced it.
  UserProfile::setLoginToken("ended by the service");
  ASSERT_TRUE(change(demo::Fault::LoseAnswer));
  // The service has the new password by now, but the client doesn't know. The next press must
  // therefore try to log in with it: another set_password would carry the old password and be
  // refused.
  const int sent = count("User/set_password");
  // This trial fails once more, and the six seconds below leave room for its repetition.
  client.web.spoilNext("User/login", demo::Fault::HangUp);
  ASSERT_TRUE(choose(tr("changepassword_changepasswordchangepasswordlayout_changepassword")));
  client.run(6);
  ASSERT_TRUE(isBackOnSafetyPage());
  EXPECT_EQ(count("User/set_password"), sent) << "the old one would be refused";
  EXPECT_EQ(lastRequest("User/login").text("password"), MD5(password));
  EXPECT_EQ(UserProfile::getLoginToken(), "demo-100086");
}

TEST_F(SafetyTest, APasswordThatTheUserHasReplacedMeanwhileIsNotSet) {
  ASSERT_TRUE(onSafetyPage() && chooseRow(tr("safety_changepassword")));
  const std::string change = tr("changepassword_changepasswordchangepasswordlayout_changepassword");
  const auto typeNew = [this](const std::string& password) {
    return fill(tr("changepassword_changepasswordchangepasswordlayout_newpasswordpaceholder"), password);
  };
  ASSERT_TRUE(fill(tr("changepassword_changepasswordchangepasswordlayout_oldpasswordpaceholder"), demoPassword));
  ASSERT_TRUE(typeNew("first1"));
  client.web.spoilNext("User/set_password", demo::Fault::HangUp);
  // With the trial logins failing too, it stays open whether "first1" was set.
  for (int i = 0; i < 2; ++i) client.web.spoilNext("User/login", demo::Fault::HangUp);
  ASSERT_TRUE(choose(change) && toasted(tr("changepassword_answer_lost")));
  const int sent = count("User/set_password");
  // The press starts another trial of "first1", and the text changes while that is under way. Its
  // outcome must not lead to "first1" being sent, as the user no longer wants it.
  ASSERT_TRUE(choose(change) && typeNew("second2"));
  ASSERT_TRUE(waitFor([] { return !loginRequests().isTaken("new password"); }));
  settle();
  EXPECT_EQ(count("User/set_password"), sent);
  // The next press sends what is in the field now.
  ASSERT_TRUE(choose(change) && isBackOnSafetyPage());
  EXPECT_EQ(lastRequest("User/set_password").text("password"), MD5("second2"));
}

TEST_P(SafetyWalkTest, AForgottenPasswordIsResetByTheQuestionAndNoSecretIsKept) {
  // Three characters are enough for a reset, whereas a change with the old password asks for six.
  const std::string password = "Zq7";
  ASSERT_TRUE(onSafetyPage(withQuestion));
  // Lets messages of the lowest severity through to the sink. Otherwise a secret in them would go
  // unnoticed.
  FLAGS_minloglevel = 0;
  LogCopy log;
  ASSERT_TRUE(chooseRow(tr("safety_changepassword")));
  ASSERT_TRUE(choose(client.findByName("forgotten")));
  EXPECT_EQ(shade(), wholeScreen);
  ASSERT_TRUE(choose(tr("safety_safetychoosecheckinfodialog_questioncheck")));
  ASSERT_TRUE(fill(tr("changepassword_changepasswordforgetpasswordcheckquestionlayout_answerplaceholder"), "是 100%"));
  ASSERT_TRUE(fill(tr("changepassword_changepasswordforgetpassword_npplaceholder"), password));
  lookAt("reset");
  ASSERT_TRUE(choose(tr("common_complete")));
  ASSERT_TRUE(isBackOnSafetyPage());
  EXPECT_TRUE(account().password.is(MD5(password)));

  std::string kept = log.text();
  // Proves that the request was logged at all. Without this, an empty log would pass the search
  // for secrets.
  EXPECT_THAT(kept, testing::HasSubstr("a=set_password"));
  // The search also covers the files the client has written and the action reports it has sent.
  for (const std::string& file : files::list(files::writablePath()))
    kept += files::read(files::writablePath() + file).value_or("");
  for (const demo::Query& query : client.web.queries()) kept += query.text("action_content");
  // The hash counts as a secret because it is what a login sends in place of the password. The
  // answer is looked for both plain and escaped.
  for (const std::string& secret : {MD5(password), std::string("是 100%"), UrlEncode("是 100%")})
    EXPECT_EQ(kept.find(secret), std::string::npos) << secret;
}

TEST_P(SafetyWalkTest, AQuestionIsSetOnce) {
  ASSERT_TRUE(onSafetyPage());
  ASSERT_TRUE(chooseRow(tr("safety_changesafetyquestion")));
  ASSERT_TRUE(choose(tr("safety_safetychoosecheckinfodialog_phonecheck")));
  ASSERT_TRUE(waitForText(tr("changequestion_changequestioncheckphone_senttip") + "13800000001"));
  ASSERT_TRUE(fill(tr("common_inputcheckcode"), code));
  lookAt("question_check");
  ASSERT_TRUE(choose(tr("common_next")));
  ASSERT_TRUE(choose("你最喜欢的游戏是什么？"));
  lookAt("questions");
  ASSERT_TRUE(choose("你出生在哪座城市？"));
  ASSERT_TRUE(fill(tr("changequestion_changequestionbindquestion_answerplaceholder"), "杭 州&%"));
  lookAt("question");
  ASSERT_TRUE(choose(buttonAt(client, {960, 355})));
  lookAt("question_confirm");
  EXPECT_EQ(shade(), wholeScreen);
  // The question is stored but the answer to the request is lost. The client has to find out by
  // itself that it succeeded and go back.
  client.web.spoilNext("User/set_account_info", demo::Fault::LoseAnswer);
  ASSERT_TRUE(choose(tr("common_sure")));
  ASSERT_TRUE(isBackOnSafetyPage());
  EXPECT_EQ(account().question, "你出生在哪座城市？");
  // Space, "&" and "%" must reach the service unchanged.
  EXPECT_TRUE(account().answer.is("杭 州&%"));
  ASSERT_TRUE(chooseRow(tr("safety_changesafetyquestion")));
  EXPECT_TRUE(toasted(tr("safety_changesafetyquestion_cantchange")));
}

TEST_P(SafetyWalkTest, DevicesAreRenamedAndUnbound) {
  ASSERT_TRUE(loggedInWithPhone());
  ASSERT_TRUE(open(17));
  ASSERT_TRUE(choose("卧室电视"));
  lookAt("devices");
  // Back closes the popup and leaves the list open, so the device can be chosen again.
  press(Press::back);
  EXPECT_FALSE(client.find<MyDevice::Popup>());
  ASSERT_TRUE(choose("卧室电视"));
  ASSERT_TRUE(choose(tr("mydevice_alias")));
  // Seven characters are too many and blanks don't count as a name. The name used below has six,
  // counting its spaces, and is accepted.
  for (const char* name : {"一二三四五六七", "  "}) {
    ASSERT_TRUE(fill(tr("mydevice_rename_alias_tips"), name));
    ASSERT_TRUE(choose(tr("userinfo_userinfochangenicknamedialog_change")));
    EXPECT_TRUE(toasted(tr("mydevice_rename_alias_tips")));
  }
  ASSERT_TRUE(fill(tr("mydevice_rename_alias_tips"), "书房 & 1"));
  lookAt("rename");
  // An unreadable answer is reported as a failure. The second press comes without typing, so it
  // works only if the dialog has kept the name.
  client.web.spoilNext("Client/device_rename", demo::Fault::Nonsense);
  ASSERT_TRUE(choose(tr("userinfo_userinfochangenicknamedialog_change")));
  EXPECT_TRUE(toasted(tr("mydevice_rename_alias_failure"))) << "what was typed stays";
  ASSERT_TRUE(choose(tr("userinfo_userinfochangenicknamedialog_change")));
  EXPECT_TRUE(toasted(tr("mydevice_rename_alias_success")));

  // The order matters: the second device is the one the client runs on, and unbinding it signs the
  // user out. The renamed one must go first, while the login still holds.
  for (const char* device : {"书房 & 1", "客厅"}) {
    ASSERT_TRUE(choose(device));
    ASSERT_TRUE(choose(tr("mydevice_unbind")));
    ASSERT_TRUE(choose(tr("mydevice_sure_to_unbind")));
    EXPECT_TRUE(toasted(tr("mydevice_sure_to_unbind_success")));
    EXPECT_FALSE(shows(device));
  }
  EXPECT_EQ(runningScreenKind(), ScreenKind::welcome);
  EXPECT_EQ(UserProfile::getLoginToken(), "");
}

TEST_F(SafetyTest, AnExpiredLoginIsToldOnceWhenADeviceIsUnbound) {
  ASSERT_TRUE(loggedInWithPhone() && open(17));
  client.web.refuseNext("Client/device_unbind", ptc::LOGIN_EXPIRED, "登录已过期");
  ASSERT_TRUE(choose("卧室电视") && choose(tr("mydevice_unbind")) && choose(tr("mydevice_sure_to_unbind")));
  EXPECT_TRUE(waitForText("登录已过期"));
  settle();
  // The message is shown by other means than a toast, so a toast on top of it would tell the user
  // twice.
  EXPECT_THAT(*toasts, testing::IsEmpty());
}

TEST_F(SafetyTest, ALongAddressEndsBeforeItsRowAndTheScreenDo) {
  // The letter W is wide, so 120 of them are far longer than the space available.
  ASSERT_TRUE(onSafetyPage([](demo::Account& account) { account.email = std::string(120, 'W') + "@example.com"; }));
  const auto endOfAddress = [this] {
    // Looking for the W's alone also finds the address inside a longer line. Zero means it isn't
    // on the screen, which the wait below relies on.
    const auto* address = findWhere<Text>(
        client, [](const Text& text) { return text.getString().find(std::string(120, 'W')) != std::string::npos; });
    return address ? address->getWorldBoundingBox().right() : 0;
  };
  EXPECT_NEAR(endOfAddress(), 1400, 20);
  ASSERT_TRUE(choose(tr("safety_bindphone")) && choose(tr("safety_safetychoosecheckinfodialog_emailcheck")));
  ASSERT_TRUE(waitFor([&] { return endOfAddress() > 0; })) << "it shows once the code has been sent";
  EXPECT_NEAR(endOfAddress(), 1870, 20);
}

TEST_F(SafetyTest, ADeviceShowsTheNameWhoseAnswerWasLost) {
  ASSERT_TRUE(loggedInWithPhone() && open(17));
  ASSERT_TRUE(choose("卧室电视") && choose(tr("mydevice_alias")));
  ASSERT_TRUE(fill(tr("mydevice_rename_alias_tips"), "书房"));
  // The service has taken the name although the client reports a failure, so the list has to be
  // read again to show it.
  client.web.spoilNext("Client/device_rename", demo::Fault::LoseAnswer);
  ASSERT_TRUE(choose(tr("userinfo_userinfochangenicknamedialog_change")));
  EXPECT_TRUE(toasted(tr("mydevice_rename_alias_failure")));
  press(Press::back);
  EXPECT_TRUE(waitForText("书房"));
}

TEST_F(SafetyTest, ThisDevicesNewNameShowsOnTheOwnPage) {
  ASSERT_TRUE(loggedInWithPhone() && open(17));
  // This entry stands for the device the client runs on, so its new name must also reach the page
  // opened below.
  ASSERT_TRUE(choose("客厅") && choose(tr("mydevice_alias")));
  ASSERT_TRUE(fill(tr("mydevice_rename_alias_tips"), "书房"));
  ASSERT_TRUE(choose(tr("userinfo_userinfochangenicknamedialog_change")));
  EXPECT_TRUE(toasted(tr("mydevice_rename_alias_success")));
  ASSERT_TRUE(open(21));
  EXPECT_TRUE(shows("书房"));
}

TEST_P(SafetyWalkTest, NothingOfTheFirstAccountFollowsTheSecond) {
  // Gives the first account a contact that can be recognised later, should it turn up for the
  // second.
  ASSERT_TRUE(loggedInWithPhone([](demo::Account& first) { first.contacts[first.shownContact = "qq"] = "424242"; }));
  constexpr int confidant = 299999;  // nobody whom the messaging kit lets write to a new account
  ptc::ChatMessageEntity secret;
  secret.set_from(confidant);
  ChatLists::takeMessages({secret});
  ASSERT_TRUE(open(21));
  ASSERT_TRUE(shows("QQ:424242"));
  ASSERT_TRUE(choose(tr("userinfo_manageaccount")));
  ASSERT_TRUE(isBackOnSafetyPage());
  ASSERT_TRUE(chooseRow(tr("safety_logout")));
  // While the press is refused, the login must survive a full second. Once it is allowed, the same
  // button has to end the login within that time.
  for (const bool isAllowed : {false, true}) {  // a phone as a gamepad
    screens::refusesPress = [=] { return !isAllowed; };
    ASSERT_TRUE(choose(tr("common_exit")));
    EXPECT_EQ(client.runUntil([] { return UserProfile::getLoginToken().empty(); }, 1), isAllowed);
  }
  ASSERT_TRUE(waitForScreen(ScreenKind::welcome));
  settle();
  EXPECT_EQ(UserProfile::getLoginToken(), "");
  size_t before;
  // Ends when 0.2 seconds pass without a new request. From then on "before" is the index of the
  // first request that belongs to the second account.
  do {  // until nothing of the first account is under way
    before = client.web.queries().size();
    client.runUntil([] { return false; }, 0.2);
  } while (client.web.queries().size() != before);

  ASSERT_TRUE(logIn(otherPhone, demoPassword));
  // A single scene means that no screen of the first account is left underneath.
  EXPECT_EQ(Director::getInstance().getSceneStack().size(), 1u);
  EXPECT_FALSE(ChatLists::ChatMessageMap.contains(confidant));
  ASSERT_TRUE(open(21));
  EXPECT_TRUE(shows("山间来客"));
  // Name, motto, contact, id and device name of the first account. The device falls back to its
  // model name.
  for (const char* first : {"云端旅人", "今晚也要通关", "QQ:424242", "100086", "客厅"})
    EXPECT_FALSE(shows(first)) << first;
  EXPECT_TRUE(shows(GetDeviceModel()));
  // Kept in a variable because the span below merely points into it.
  const auto queries = client.web.queries();
  for (const demo::Query& query : std::span(queries).subspan(before))
    for (const auto& [field, value] : query.fields)
      if (field != "deviceid")  // a device keeps its id until the next login
        EXPECT_THAT(value, testing::Not(testing::HasSubstr("100086"))) << query.action << " " << field;
  EXPECT_EQ(lastRequest("Tim/test_login_to_tim").text("identifier"), "100087");
}

TEST_F(SafetyTest, EachChangeHasAFormForAProofByMail) {
  ASSERT_TRUE(onSafetyPage([](demo::Account& account) { account.email = "me@example.com"; }));
  for (const auto& [row, name] :
       {std::pair{"safety_bindphone", "binding_by_mail"}, {"safety_changesafetyquestion", "question_by_mail"}}) {
    ASSERT_TRUE(chooseRow(tr(row)) && choose(tr("safety_safetychoosecheckinfodialog_emailcheck")));
    ASSERT_TRUE(waitForText(tr("changequestion_changequestioncheckemail_senttip") + "me@example.com"));
    lookAt(name);
    // Leaves the form directly, so the next row starts from the safety page again.
    Director::getInstance().popScene();
    ASSERT_TRUE(isBackOnSafetyPage());
  }
}

TEST_F(SafetyTest, NoProofIsNeededWhenTheServiceSaysSoButNotAfterAnExpiredLogin) {
  ASSERT_TRUE(onSafetyPage());
  // A refusal with code 1 means that no proof is needed, so the form for the new address opens
  // straight away.
  client.web.refuseNext("User/check_is_verify", 1, "");
  ASSERT_TRUE(chooseRow(tr("safety_bindemail")));
  ASSERT_TRUE(waitFor<ChangeBindingInputEmailLayout>());
  // Without an "@" the address is turned down. "a+b@c" passes, and its plus sign must survive the
  // transfer, since an unescaped one would be read as a space.
  ASSERT_TRUE(fill(tr("changebinding_changebindinginputemaillayout_emailplaceholder"), "nobody"));
  lookAt("new_address");
  ASSERT_TRUE(choose(tr("common_next")));
  EXPECT_TRUE(toasted(tr("changebinding_changebindinginputemaillayout_inputcorrectemail")));
  ASSERT_TRUE(fill(tr("changebinding_changebindinginputemaillayout_emailplaceholder"), "a+b@c"));
  ASSERT_TRUE(choose(tr("common_next")));
  ASSERT_TRUE(fill(tr("common_inputcheckcode"), code));
  lookAt("new_address_code");
  ASSERT_TRUE(choose(tr("changebinding_changebindingbindemaillayout_bind")));
  ASSERT_TRUE(isBackOnSafetyPage());
  EXPECT_EQ(account().email, "a+b@c");

  // An expired login is a refusal as well, but it must not be mistaken for "no proof needed".
  client.web.refuseNext("User/check_is_verify", -1024, "Log in");
  ASSERT_TRUE(chooseRow(tr("safety_bindemail")));
  ASSERT_TRUE(waitForText("Log in"));
  settle();
  EXPECT_FALSE(findScreen<ChangeBindingScene>());
}

TEST_F(SafetyTest, WhoDoesNotWaitForTheCheckIsNotAskedForAProof) {
  ASSERT_TRUE(onSafetyPage());
  // The check stays unanswered while the user closes the waiting dialog. When the answer arrives
  // after endFaults(), it must not open the choice of proofs.
  client.web.spoilNext("User/check_is_verify", demo::Fault::Late);
  ASSERT_TRUE(chooseRow(tr("safety_bindphone")));
  ASSERT_TRUE(client.find<Dialog>());
  press(Press::back);
  client.web.endFaults();
  settle();
  EXPECT_FALSE(client.find<Dialog>());
}

TEST_F(SafetyTest, AbroadANewPhoneGetsItsAreaAfterTheAnswer) {
  ASSERT_TRUE(onSafetyPage(withQuestion));
  // The other edition applies as long as this object lives, here until the end of the test.
  const PartnerEdition abroad;
  ASSERT_TRUE(chooseRow(tr("safety_bindphone")));
  ASSERT_TRUE(choose(tr("safety_safetychoosecheckinfodialog_questioncheck")));
  ASSERT_TRUE(fill(tr("changebinding_changebindingcheckquestionlayout_inputanswertip"), "是 100%"));
  ASSERT_TRUE(fill(tr("changebinding_changebindingcheckquestionlayout_phoneplaceholder"), "5551234"));
  lookAt("binding_abroad");
  ASSERT_TRUE(choose(tr("common_next")));
  // The area is put in front of the typed number with a hyphen: "5551234" becomes "+86-5551234".
  EXPECT_TRUE(waitForText(tr("changebinding_changebindingbindphonelayout_senttip") + "+86-5551234"));
}

TEST_F(SafetyTest, ACodeThatWasNotSentCanBeAskedForAtOnce) {
  ASSERT_TRUE(onSafetyPage());
  client.web.spoilNext("User/get_verify_code", demo::Fault::Nonsense);
  ASSERT_TRUE(chooseRow(tr("safety_changepassword")));
  ASSERT_TRUE(choose(client.findByName("forgotten")));
  ASSERT_TRUE(choose(tr("safety_safetychoosecheckinfodialog_phonecheck")));
  // No code was sent, so the button for another one must be usable at once. The countdown begins
  // after a successful request.
  EXPECT_TRUE(toasted(sf(tr("common_http_error"), -5)));
  ASSERT_TRUE(choose(tr("common_resend")));
  ASSERT_TRUE(waitForText(tr("common_resend") + "(110s)"));
  lookAt("reset_by_phone");
  ASSERT_TRUE(choose(client.findByName("appeal")));
  EXPECT_TRUE(shows(tr("safety_safetyappealdialog_content")));
  lookAt("appeal");
  EXPECT_EQ(shade(), wholeScreen);
  press(Press::back);
  // A space within the code does no harm, and a single character will do as the new password in a
  // reset.
  ASSERT_TRUE(fill(tr("common_inputcheckcode"), "12 34"));
  ASSERT_TRUE(fill(tr("changepassword_changepasswordforgetpassword_npplaceholder"), "x"));
  ASSERT_TRUE(choose(tr("common_next")));
  ASSERT_TRUE(isBackOnSafetyPage());
  EXPECT_TRUE(account().password.is(MD5("x")));
}

TEST_F(SafetyTest, ANewTokenArrivesAfterTheScreenWasLeftButNotAfterASignOut) {
  ASSERT_TRUE(loggedInWithPhone([](demo::Account& account) { account.email = "me@example.com"; }));
  // An ASSERT in here leaves the lambda, not the test.
  const auto sendReset = [this] {
    screens::openChangePassword();
    ASSERT_TRUE(waitFor<ChangePasswordScene>());
    emit(events::safetychoosecheckinfo_event_chooseinfo, Proof::email);
    ASSERT_TRUE(
        waitForText(tr("changepassword_changepasswordforgetpasswordcheckemaillayout_senttip") + "me@example.com"));
    ASSERT_TRUE(fill(tr("common_inputcheckcode"), code));
    ASSERT_TRUE(fill(tr("changepassword_changepasswordforgetpassword_npplaceholder"), "x"));
    client.findByText(tr("common_next"))->click();  // no frame passes, so no reply arrives
    // The second click comes before the reply to the first and must not send a second request,
    // which the count of 1 below checks.
    client.findByText(tr("common_next"))->click();
  };
  UserProfile::setLoginToken("old");
  sendReset();
  // The screen is gone before the reply arrives, yet the new token has to be stored, as the old
  // one no longer counts.
  Director::getInstance().popScene();
  EXPECT_TRUE(toasted("密码已重置"));
  EXPECT_EQ(UserProfile::getLoginToken(), "demo-100086");
  EXPECT_EQ(runningScreenKind(), ScreenKind::home);
  EXPECT_EQ(count("User/set_password"), 1);

  sendReset();
  // The service has handled the second reset, but without a frame the client hasn't seen the
  // reply. Signing out now makes that reply come too late, and its token must be dropped.
  ASSERT_TRUE(reachesService("User/set_password", 2));
  screens::openLogin(false);
  settle();
  EXPECT_EQ(UserProfile::getLoginToken(), "");
}

TEST_F(SafetyTest, AFailedListOfQuestionsIsAskedForAgainOnlyAfterAPause) {
  ASSERT_TRUE(onSafetyPage());
  // Refusals are used up in the order they were queued: the first request gets "Busy", the
  // repetition the expired login.
  client.web.refuseNext("User/all_safe_question", 1, "Busy");
  client.web.refuseNext("User/all_safe_question", -1024, "Log in");
  auto* screen = make<ChangeQuestionScene>();
  screen->setCheckInfo(Proof::none);
  Director::getInstance().pushScene(screen);
  EXPECT_TRUE(toasted("Busy"));
  EXPECT_EQ(count("User/all_safe_question"), 1);
  // The repetition falls within these seconds. The expired login then ends the attempts, so
  // another minute must leave the count at 2.
  client.run(15);
  EXPECT_TRUE(waitForText("Log in"));
  client.run(60);
  settle();
  EXPECT_EQ(count("User/all_safe_question"), 2);
}

TEST_F(SafetyTest, WeChatIsBoundByPollingAndUnbound) {
  ASSERT_TRUE(onSafetyPage());
  ASSERT_TRUE(chooseRow(tr("safety_bindwechat")));
  ASSERT_TRUE(waitFor<SafetyBindWechatDialog>());
  lookAt("wechat");
  emit(events::wechat_app_login, std::string("of another app"));  // nobody has asked WeChat yet
  settle();
  EXPECT_EQ(count("WechatInfo/wechat_bind_app"), 0);
  emit(events::safetybindwechat_event_openwechatcallback, std::string("code"));
  ASSERT_TRUE(waitForText(tr("safety_binded") + "追风少年"));
  EXPECT_FALSE(client.find<SafetyBindWechatDialog>());
  EXPECT_EQ(count("WechatInfo/wechat_bind_app"), 1);
  ASSERT_TRUE(chooseRow(tr("safety_bindwechat")));
  // The unbinding succeeds without an answer. The client has to see this from the account and not
  // offer a retry.
  client.web.spoilNext("WechatInfo/unbind_wechat", demo::Fault::LoseAnswer);
  ASSERT_TRUE(choose(buttonAt(client, {1130, 420})));
  ASSERT_TRUE(waitForText(tr("safety_bindwechat_tip")));
  settle();
  EXPECT_FALSE(shows(tr("common_retry"))) << "it has come through";

  // The service needs no words for "not yet". An expired login ends the polling.
  toasts->clear();
  // The first poll means "not yet" and is passed over silently. The second one stops the polling.
  client.web.refuseNext("WechatInfo/get_bind_wechat_res", 1, "");
  client.web.refuseNext("WechatInfo/get_bind_wechat_res", -1024, "Log in");
  ASSERT_TRUE(chooseRow(tr("safety_bindwechat")));
  ASSERT_TRUE(waitForText("Log in"));
  EXPECT_THAT(*toasts, testing::IsEmpty());
  // Counted after the message has appeared, so ten more seconds must add no poll.
  const int polls = count("WechatInfo/get_bind_wechat_res");
  client.run(10);
  settle();
  EXPECT_EQ(count("WechatInfo/get_bind_wechat_res"), polls);
}

TEST_F(SafetyTest, WhatAnotherDeviceHasSecuredShowsAfterTheRefusal) {
  ASSERT_TRUE(onSafetyPage([](demo::Account& account) { account.weChatName = "追风少年"; }));
  // Changes the service's account without telling the client, as another device would. The
  // parameter is generic so that it takes lambdas as well as withQuestion.
  const auto elsewhere = [this](auto change) {
    client.web.withState([change](demo::State& state) { change(demo::currentAccount(state)); });
  };
  elsewhere([](demo::Account& account) { account.weChatName = ""; });
  // The service refuses because nothing is bound any more. The client has to show its words,
  // reread the account and drop the stale name.
  client.web.refuseNext("WechatInfo/unbind_wechat", 9, "没有绑定微信");
  ASSERT_TRUE(chooseRow(tr("safety_bindwechat")) && choose(tr("mydevice_unbind")));
  ASSERT_TRUE(toasted("没有绑定微信") && waitForText(tr("safety_bindwechat_tip")));
  settle();
  EXPECT_FALSE(client.find<Dialog>()) << "there is nothing to try again";

  auto* screen = make<ChangeQuestionScene>();
  screen->setCheckInfo(Proof::none);
  Director::getInstance().pushScene(screen);
  ASSERT_TRUE(choose("你最喜欢的游戏是什么？") && choose("你出生在哪座城市？"));
  ASSERT_TRUE(fill(tr("changequestion_changequestionbindquestion_answerplaceholder"), "杭州"));
  // The question is set elsewhere after the form was filled in but before it is sent, so the form
  // can't know of it.
  elsewhere(withQuestion);
  client.web.refuseNext("User/set_account_info", 9, "已经设置过");
  ASSERT_TRUE(choose(buttonAt(client, {960, 355})) && choose(tr("common_sure")));
  EXPECT_TRUE(toasted(tr("safety_changed_elsewhere")));
  EXPECT_TRUE(waitForText(tr("safety_alreadyset")));
}

TEST_F(SafetyTest, TheTenLatestDevicesStayWhenTheListIsRefused) {
  ASSERT_TRUE(loggedInWithPhone([](demo::Account& account) {
    // The last number falls as the id rises: 11 for n4, 10 for n5, 3 for n12. So n4 drops out of
    // the list and n5 just stays.
    for (int id = 4; id <= 12; ++id) account.devices.push_back({id, "n" + std::to_string(id), "TV", 15 - id});
  }));
  ASSERT_TRUE(open(17));
  client.web.refuseNext("Client/device_list", 1, "Busy");
  emit(events::MYDEVICESCENE_UPDATE_DEVICELIST);
  ASSERT_TRUE(waitFor([this] { return !toasts->empty(); }));
  settle();
  // The refusal is told once, with its code in brackets, and the rows loaded earlier remain.
  EXPECT_THAT(*toasts, testing::ElementsAre("Busy(1)"));
  EXPECT_TRUE(shows("n5") && shows(tr("mydevice_my_device")));
  EXPECT_FALSE(shows("n4") || shows("卧室电视"));
}

TEST_F(SafetyTest, AVisitorGetsTheDevicesOnlyFromAWebPage) {
  ASSERT_TRUE(open(17));
  EXPECT_TRUE(client.find<SafetyTmpUserLayout>());
  // The same number leads a visitor to the notice when opened from within the app, but to the
  // devices when a web page's action runs it.
  ASSERT_TRUE(pageActions().run(17, ""));
  EXPECT_TRUE(waitFor<MyDeviceScene>());
}

}  // namespace
