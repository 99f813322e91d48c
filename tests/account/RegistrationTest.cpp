/*
 * Walks through registration, binding, password recovery, bans and changes of account against a
 * demo service, and checks both what the screens show and what the service received. A test
 * usually starts from the login page or a logged-in state, opens a flow with begin() and goes on
 * with askForCode() and fillPassword(). Faults, refusals and canned answers are armed on
 * client.web ahead of the step that sends the request, because they apply to the next request of
 * that name. MyUser and UserProfile show the client's side of the outcome, while account(),
 * count() and lastRequest() show the service's.
 */
#include "account/AccountTest.h"
#include "account/ban/BanTipDialog.h"
#include "account/register/FindPwdLayer.h"
#include "account/register/RegisterBindLayer.h"
#include "account/register/RegisterBindOtherLayer.h"
#include "account/register/RegisterConfigButton.h"
#include "account/register/RegisterSetPwdLayer.h"
#include "account/welcome/WeChatIdentity.h"
#include "account/widgets/ResendButton.h"
#include "core/ChatLists.h"
#include "core/Global.h"
#include "core/text/Encoding.h"
#include "core/user/UserContacts.h"
#include "core/user/UserProfile.h"
#include "streaming/demo/DemoService.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"

namespace {

using screens::Registration;

class RegistrationTest : public AccountTest {
 protected:
  // Returns whether the scene came up, so that callers can chain it with the steps that need it.
  bool begin(Registration mode) {
    screens::openRegistration(mode);
    return waitFor<RegisterScene>();
  }
  // The name may be a phone number or an e-mail address. Success means only that it was typed and
  // the button chosen, not that the service sent a code.
  bool askForCode(const std::string& name) {
    return fill(tr("register_input_hint"), name) && choose(tr("register_getcode_lab"));
  }
  bool fillPassword(const std::string& typedCode, const std::string& password) {
    return fill(tr("register_inputcode_hint"), typedCode) && fill(tr("register_inputpwd_hint"), password);
  }
};
using RegistrationWalkTest = ByEachInput<RegistrationTest>;
// Tests of RegistrationWalkTest are repeated for each way of input; those of RegistrationTest run
// once.
INSTANTIATE_FOR_EACH_INPUT(RegistrationWalkTest);

TEST_P(RegistrationWalkTest, FromAPhoneToAQuestionAndAnAddress) {
  // These characters have a meaning in form data. Unescaped, the password would end at the
  // ampersand; decoded once too often, its %41 would become A.
  const std::string password = "a&b%41c", answer = "小 学&1%";
  ASSERT_TRUE(onLoginPage());
  // Taken before registering, because the test expects the region list to be fetched once more
  // afterwards.
  const int regionLists = count("Client/region_list");
  ASSERT_TRUE(choose(buttonAt(client, {760, 400})));
  ASSERT_TRUE(waitFor<RegisterBindLayer>());
  lookAt("account");
  ASSERT_TRUE(askForCode("139 1234 5678"));
  ASSERT_TRUE(fillPassword(code, password));
  lookAt("password");
  ASSERT_TRUE(choose(tr("register_btn_title")));
  ASSERT_TRUE(waitForText(tr("register_success_tips")));
  lookAt("success");
  // A new account must not be registered under the token of someone who was logged in before.
  EXPECT_FALSE(lastRequest("User/reg").fields.contains("logintoken"));
  EXPECT_EQ(MyUser::getAccountID(), account().id);
  EXPECT_EQ(MyUser::getMotto(), "");
  EXPECT_FALSE(UserContacts::_ContactList.empty()) << "the short reply has no contacts";
  EXPECT_TRUE(waitForRequest("Client/region_list", regionLists + 1));

  // The list of questions is unreadable the first time, so opening the chooser has to fetch it
  // again instead of staying empty.
  client.web.spoilNext("User/all_safe_question", demo::Fault::Nonsense);
  ASSERT_TRUE(choose(tr("register_continue_set_btn_title")));
  ASSERT_TRUE(choose(tr("changequestion_changequestionbindquestion_chooseaquestion")));  // asks again
  ASSERT_TRUE(choose("你最喜欢的游戏是什么？"));
  lookAt("questions");
  ASSERT_TRUE(choose("你的小学叫什么名字？"));
  ASSERT_TRUE(fill(tr("register_setanswer_hint"), answer));
  lookAt("question");
  ASSERT_TRUE(choose(tr("next_lab")));
  ASSERT_TRUE(choose(tr("common_sure")));
  ASSERT_TRUE(waitFor<RegisterBindOtherLayer>());
  // Compared on the service's side, which shows that the space, the ampersand and the percent sign
  // arrived as typed.
  EXPECT_TRUE(account().answer.is(answer));
  EXPECT_EQ(MyUser::getSafetyQuestion(), "你的小学叫什么名字？");

  ASSERT_TRUE(fill(tr("register_inputmail_hint"), "new@example.com"));
  ASSERT_TRUE(choose(tr("register_getcode_lab")));
  ASSERT_TRUE(fill(tr("register_inputcode_hint"), code));
  lookAt("other");
  ASSERT_TRUE(choose(tr("bind_finish_btn_title")));
  ASSERT_TRUE(waitForScreen(ScreenKind::home));
  EXPECT_EQ(MyUser::getBindEmail(), "new@example.com");
  // Binding the address brings a newer record of the user, which must not lose the question set
  // one step earlier.
  EXPECT_EQ(MyUser::getSafetyQuestion(), "你的小学叫什么名字？");

  screens::openLogin(false);
  // Logging in with the new address and the first password proves that both were stored unchanged.
  EXPECT_TRUE(logIn("new@example.com", password));
}

TEST_P(RegistrationWalkTest, AVisitorBindsAndKeepsWhatTheyHad) {
  ASSERT_TRUE(open(21));
  EXPECT_TRUE(screens::inviteVisitor());
  lookAt("invitation");
  ASSERT_TRUE(choose(tr("common_register")));
  ASSERT_TRUE(askForCode("me@example.com"));
  ASSERT_TRUE(fillPassword(code, "secret"));
  ASSERT_TRUE(choose(tr("register_btn_title")));
  ASSERT_TRUE(waitForScreen(ScreenKind::home));
  EXPECT_EQ(Director::getInstance().getSceneStack().size(), 1u) << "no way leads back to the visitor's page";
  // Binding adds a contact to the visitor's own account; a new account would have another ID and
  // lose the motto checked next.
  EXPECT_EQ(MyUser::getAccountID(), demo::kDeviceAccount);
  EXPECT_EQ(MyUser::getMotto(), account().motto);
  EXPECT_EQ(MyUser::getBindEmail(), "me@example.com");
  // With a contact bound the user is no visitor any more, so there is nothing to invite them to.
  EXPECT_FALSE(screens::inviteVisitor());
}

TEST_F(RegistrationTest, WhatGetsNoAnswerCountsAllTheSame) {
  // An empty end means that the flow goes home by itself; only a new account stops at a success
  // page, which has to be left first.
  const struct {
    Registration mode;
    std::string account, request, submit, end = {};
  } cases[] = {
      {Registration::bindVisitor, "me@example.com", "User/Bind", "register_btn_title"},
      {Registration::newAccount, "13912345678", "User/reg", "register_btn_title", "register_gomain_btn_title"},
      {Registration::forgottenPassword, otherPhone, "User/set_password", "finish_lab"},
  };
  for (const auto& [mode, account, request, submit, end] : cases) {
    SCOPED_TRACE(request);
    // Binding needs a visitor who is logged in, while the other two modes start from the login
    // page.
    ASSERT_TRUE(mode == Registration::bindVisitor ? loggedIn() : onLoginPage());
    ASSERT_TRUE(begin(mode) && askForCode(account) && fillPassword(code, "secret"));
    // The service carries out the request and only its answer is lost, so the client has to find
    // out by other means that it succeeded.
    client.web.spoilNext(request, demo::Fault::LoseAnswer);
    ASSERT_TRUE(choose(tr(submit)));
    if (!end.empty()) ASSERT_TRUE(choose(tr(end)));
    ASSERT_TRUE(waitForScreen(ScreenKind::home));
    EXPECT_EQ(mode == Registration::bindVisitor ? MyUser::getBindEmail() : MyUser::getBindPhone(), account);
  }
}

TEST_F(RegistrationTest, AQuestionWhoseAnswerIsLostIsKnown) {
  ASSERT_TRUE(loggedInWithPhone());
  ASSERT_TRUE(begin(Registration::newAccount));
  // Jumps past the registration itself; the logged-in account is the one that gets the question.
  waitFor<RegisterScene>()->goTo(RegisterScene::Step::question);
  ASSERT_TRUE(waitForText("你最喜欢的游戏是什么？"));
  ASSERT_TRUE(fill(tr("register_setanswer_hint"), "x"));
  ASSERT_TRUE(choose(tr("next_lab")));
  client.web.spoilNext("User/set_account_info", demo::Fault::LoseAnswer);
  ASSERT_TRUE(choose(tr("common_sure")));
  EXPECT_TRUE(waitFor<RegisterBindOtherLayer>());
  EXPECT_EQ(MyUser::getSafetyQuestion(), "你最喜欢的游戏是什么？");
}

TEST_F(RegistrationTest, WithoutACodeNothingIsBound) {
  ASSERT_TRUE(loggedInWithPhone());
  ASSERT_TRUE(begin(Registration::newAccount));
  waitFor<RegisterScene>()->goTo(RegisterScene::Step::bindOther);
  // A code is typed though none was asked for, so there is no contact it could belong to and
  // nothing may be sent.
  ASSERT_TRUE(fill(tr("register_inputcode_hint"), code) && choose(tr("bind_finish_btn_title")));
  EXPECT_TRUE(toasted(tr("register_inputcode_hint")));
  EXPECT_EQ(count("User/Bind"), 0);
}

TEST_F(RegistrationTest, WhatAnotherDeviceHasBoundEndsTheRegistration) {
  constexpr int accountExists = -107;
  const std::string askingForCode = "User/get_verify_code", binding = "User/Bind";
  ASSERT_TRUE(loggedIn());
  // The refusal may come when the code is asked for, with either number, or only when the contact
  // is bound. All three have to end the same way.
  for (const auto& [action, refusal] :
       {std::pair(askingForCode, 9), std::pair(askingForCode, accountExists), std::pair(binding, 9)}) {
    SCOPED_TRACE(action + ' ' + std::to_string(refusal));
    // The round before left a phone on both sides. Service and client are cleared together, or the
    // next round would not begin with a visitor.
    client.web.withState([](demo::State& state) { state.phone = ""; });
    MyUser::setBindPhone("");
    ASSERT_TRUE(begin(Registration::bindVisitor));
    // Set after the page has opened, as if another device had bound the phone meanwhile; the
    // client's own record still has none.
    client.web.withState([](demo::State& state) { state.phone = otherPhone; });
    client.web.refuseNext(action, refusal, "不能绑定");
    ASSERT_TRUE(askForCode("me@example.com"));
    if (action == binding) ASSERT_TRUE(fillPassword(code, "secret") && choose(tr("register_btn_title")));
    EXPECT_TRUE(toasted(tr("register_bound_elsewhere")));
    ASSERT_TRUE(waitForScreen(ScreenKind::home));
    // The refusal does not name the phone, so the client knows it only by having read its record
    // again.
    EXPECT_EQ(MyUser::getBindPhone(), otherPhone);
  }
}

TEST_F(RegistrationTest, AWrongCodeForASecondContactCanBeCorrected) {
  ASSERT_TRUE(loggedInWithPhone());
  ASSERT_TRUE(begin(Registration::newAccount));
  waitFor<RegisterScene>()->goTo(RegisterScene::Step::bindOther);
  ASSERT_TRUE(fill(tr("register_inputmail_hint"), "new@example.com") && choose(tr("register_getcode_lab")));
  ASSERT_TRUE(fill(tr("register_inputcode_hint"), "9999") && choose(tr("bind_finish_btn_title")));
  EXPECT_TRUE(toasted("验证码不正确"));
  ASSERT_TRUE(choose(tr("common_sure")));
  // The right code is accepted without asking for another, so a wrong try must leave the contact
  // and the page as they were.
  ASSERT_TRUE(fill(tr("register_inputcode_hint"), code) && choose(tr("bind_finish_btn_title")));
  ASSERT_TRUE(waitForScreen(ScreenKind::home));
  EXPECT_EQ(MyUser::getBindEmail(), "new@example.com");
}

TEST_F(RegistrationTest, ARecordThatCannotBeReadUndoesNoRegistration) {
  // Zero stands for a connection that breaks off instead of a refusal. It also varies the number,
  // giving 13912345677 and 13912345670, so the second round does not meet an account that exists
  // already.
  for (const int refusal : {7, 0}) {
    ASSERT_TRUE(onLoginPage());
    ASSERT_TRUE(begin(Registration::newAccount));
    ASSERT_TRUE(askForCode("139" + std::to_string(12345670 + refusal)));
    ASSERT_TRUE(fillPassword(code, "secret"));
    // The login follows the registration to fetch the full record; only this second step fails
    // here.
    refusal ? client.web.refuseNext("User/login", refusal, "No")
            : client.web.spoilNext("User/login", demo::Fault::HangUp);
    ASSERT_TRUE(choose(tr("register_btn_title")));
    ASSERT_TRUE(choose(tr("register_gomain_btn_title")));
    ASSERT_TRUE(waitForScreen(ScreenKind::home));
    // ID and token must therefore come from the answer to the registration itself.
    EXPECT_EQ(MyUser::getAccountID(), account().id);
    EXPECT_NE(UserProfile::getLoginToken(), "");
  }
}

TEST_F(RegistrationTest, ALoginThatIsAnsweredBelowAWebPageLeavesNoLoginPageBehind) {
  ASSERT_TRUE(onLoginPage());
  // Holds the answer back until the web page lies on top of the login page.
  client.web.spoilNext("User/login", demo::Fault::Late);
  ASSERT_TRUE(fill(tr("login_account_hit"), otherPhone) && fill(tr("login_pwd_hint"), demoPassword));
  const int before = count("User/login");
  ASSERT_TRUE(choose(tr("welcom_login")) && waitForRequest("User/login", before + 1));
  screens::openWebPage("http://a.example/help");
  ASSERT_TRUE(waitForScreen(ScreenKind::webPage));
  client.web.endFaults();
  ASSERT_TRUE(waitForScreen(ScreenKind::home));
  // One scene is left, so both the web page and the login page beneath it are gone, and going back
  // cannot reach either.
  EXPECT_EQ(Director::getInstance().getSceneStack().size(), 1u);
}

TEST_F(RegistrationTest, EachAccountHasItsOwnRemarksAndPhrases) {
  ASSERT_TRUE(loggedInWithPhone());
  ptc::userinfo player;
  player.set_id(200001);
  player.set_remark_name("bad loser");
  ChatLists::SaveUserinfo(player);
  UserProfile::setCustomCommonSentence("my phrase");
  UserProfile::setGameRoomChatLocal({"a", "b"});
  screens::openLogin(false);
  ASSERT_TRUE(logIn(otherPhone, demoPassword));
  EXPECT_EQ(ChatLists::getUserinfoById(200001).get_remark_name(), "");
  EXPECT_EQ(UserProfile::getCustomCommonSentence(), "");
  // Written by the second account while the first has two phrases. A shared store would show here
  // or when the first account returns below.
  UserProfile::setGameRoomChatLocal({"c"});
  EXPECT_EQ(UserProfile::getGameRoomChatLocal().size(), 1u);

  screens::openLogin(false);
  // Back to the first account, whose phrases must have outlasted the other login. The second
  // account's "c" must not have replaced them.
  ASSERT_TRUE(logIn("13800000001", demoPassword));
  EXPECT_EQ(UserProfile::getCustomCommonSentence(), "my phrase");
  EXPECT_THAT(UserProfile::getGameRoomChatLocal(), testing::ElementsAre("a", "b"));
}

TEST_F(RegistrationTest, ReadingTheRecordKeepsScreenAndChatsAndAnExpiredTokenLeadsToTheLogin) {
  ASSERT_TRUE(loggedInWithPhone());
  ChatLists::takeConversations(ptc::userinfo::from_json_array(R"([{"id":100001}])"), {});
  client.web.withState([](demo::State& state) { demo::currentAccount(state).motto = "changed elsewhere"; });
  const auto* screen = Director::getInstance().getRunningVirtualScene();
  // Gives back an optional, so that a reading which never ended differs from one that failed and
  // matches neither true nor false.
  const auto read = [this] {
    std::optional<bool> outcome;
    screens::readOwnRecord([&outcome](bool succeeded) { outcome = succeeded; });
    waitFor([&] { return outcome.has_value(); });
    return outcome;
  };
  EXPECT_EQ(read(), true);
  EXPECT_EQ(MyUser::getMotto(), "changed elsewhere");
  EXPECT_NE(ChatLists::findConversation(100001), nullptr);
  // Compares the scene itself and not its kind, since a home page built anew would have lost its
  // state.
  EXPECT_EQ(Director::getInstance().getRunningVirtualScene(), screen);

  client.web.refuseNext("User/login", ptc::LOGIN_EXPIRED, "expired");
  EXPECT_EQ(read(), false);
  // The failed reading leaves the last known record in place; the way to the login page opens only
  // after the message is confirmed.
  EXPECT_EQ(MyUser::getMotto(), "changed elsewhere");
  ASSERT_TRUE(waitForText("expired"));
  ASSERT_TRUE(choose(tr("common_sure")));
  EXPECT_TRUE(waitForScreen(ScreenKind::welcome));
}

TEST_P(RegistrationWalkTest, AForgottenPasswordIsSetAnew) {
  ASSERT_TRUE(onLoginPage());
  ASSERT_TRUE(choose(buttonAt(client, {1160, 400})));
  ASSERT_TRUE(waitFor<FindPwdLayer>());
  lookAt("recovery");
  ASSERT_TRUE(askForCode(otherPhone));
  ASSERT_TRUE(waitFor<RegisterSetPwdLayer>());
  press(Press::back);
  ASSERT_TRUE(choose(tr("common_sure")));
  // Works without typing the number again, which shows that going back kept it in the field.
  ASSERT_TRUE(choose(tr("forget_pwd_code_btn")));  // the number is still there
  ASSERT_TRUE(fillPassword(code, "renewed"));
  lookAt("recovery_password");
  ASSERT_TRUE(choose(tr("finish_lab")));
  ASSERT_TRUE(waitForScreen(ScreenKind::home));
  // The request asks to be logged in as well, which is why the flow ends on the home page without
  // a password being typed again.
  EXPECT_EQ(lastRequest("User/set_password").number("is_login"), 1);
  EXPECT_EQ(MyUser::getBindPhone(), otherPhone);
  EXPECT_TRUE(account().password.is(MD5("renewed")));
}

TEST_P(RegistrationWalkTest, ABannedAccountCanAppeal) {
  const std::string reason = "我没有用外挂 & 100% 冤枉";
  ASSERT_TRUE(onLoginPage());
  EXPECT_FALSE(logIn("13800000009", demoPassword));
  ASSERT_TRUE(waitFor<BanTipDialog>());
  EXPECT_EQ(FocusManager::GetFocusWidget(), client.findByText(tr("common_sure")));
  lookAt("ban");
  ASSERT_TRUE(choose(tr("welcome_appeal")));
  EXPECT_TRUE(FocusManager::GetFocusWidget()) << "Enter begins to type";
  // Nine characters are too few. They are 27 bytes in UTF-8, so a limit that counted bytes would
  // see three times the length.
  ASSERT_TRUE(fill(tr("welcome_appeal_reason_placeholder"), "一二三四五六七八九"));
  ASSERT_TRUE(choose(tr("welcome_appeal_submit")));
  EXPECT_TRUE(toasted(tr("welcome_appeal_reason_not_enough_word")));
  ASSERT_TRUE(fill(tr("welcome_appeal_reason_placeholder"), reason));
  lookAt("appeal");
  client.web.spoilNext("Banned/appeal", demo::Fault::Nonsense);
  ASSERT_TRUE(choose(tr("welcome_appeal_submit")));
  EXPECT_TRUE(toasted(sf(tr("common_http_error"), -5))) << "what was typed stays";
  // Sent a second time without filling the field, so this succeeds only if the failed attempt kept
  // the reason.
  ASSERT_TRUE(choose(tr("welcome_appeal_submit")));
  EXPECT_TRUE(toasted(tr("welcome_appeal_submit_success")));
  const demo::Query appeal = lastRequest("Banned/appeal");
  EXPECT_EQ(appeal.text("reason"), reason);
  EXPECT_EQ(appeal.text("accountid") + "/" + appeal.text("type"), "100088/3");
  // The ban prevented the login, so there is no token to send and the account is named by its ID
  // instead.
  EXPECT_FALSE(appeal.fields.contains("logintoken"));
}

TEST_P(RegistrationWalkTest, ABannedUserCanLogInAsSomebodyElse) {
  client.web.withState([](demo::State& state) { state.phone = "13800000001"; });
  client.launch();
  UserProfile::setPreVersionName(Global::getVersionName());
  // With a token stored the client logs in by itself at the start, and the refusal below meets
  // that login.
  UserProfile::setLoginToken("stored");
  client.web.refuseNext("User/login", 100000005, "cheating");
  ASSERT_TRUE(waitFor<BanTipDialog>());
  client.run(3);
  lookAt("banned_start");
  ASSERT_TRUE(choose(tr("common_sure")));
  // The ban applies to one account only; closing its dialog must leave a login page that takes
  // another.
  EXPECT_TRUE(logIn(otherPhone, demoPassword));
}

TEST_F(RegistrationTest, ABanWithoutAReasonIsToldInOurOwnWords) {
  ASSERT_TRUE(loggedIn());
  // An empty reason would leave the dialog without a text, so the client's own wording takes its
  // place, a different one for chat and for login.
  screens::showBan(screens::Ban::chat, "");
  EXPECT_TRUE(shows(tr("chat_send_msg_disenable_tips")));
  press(Press::back);
  screens::showBanned("", "100086");
  EXPECT_TRUE(shows(tr("disenable_login_tips")));
}

TEST_F(RegistrationTest, ALongBanReasonScrollsByFifths) {
  by = By::gamepad;
  ASSERT_TRUE(loggedIn());
  screens::showBan(screens::Ban::chat, std::string(3000, 'x'));
  EXPECT_TRUE(shows(tr("welcome_chat_ban_title")));
  // Each press moves a fifth. Five reach 100 percent and the other two must stop there; the one
  // press up then gives 80. If the surplus were counted, the position would still be at the end.
  press(Press::down, 7);
  press(Press::up);
  // Lets the scrolling come to rest before the position is measured.
  client.run(1.1);
  EXPECT_NEAR(client.find<ScrollView>()->getScrolledPercent(), 80, 0.1);
}

TEST_P(RegistrationWalkTest, ARefusalStoresNothingAndTheInviteCodeCanBeCorrected) {
  ASSERT_TRUE(onLoginPage());
  // An identity waiting to be bound goes along with the registration. It has to survive the
  // refusal below, as the second attempt still sends it, and is emptied after success.
  weChatToBind = {"union", "app"};
  ASSERT_TRUE(begin(Registration::newAccount));
  ASSERT_TRUE(askForCode("new@example.com"));
  ASSERT_TRUE(fillPassword(code, "secret"));
  ASSERT_TRUE(choose(tr("register_add_invite_code")));
  ASSERT_TRUE(choose(tr("common_submit")));
  EXPECT_TRUE(toasted(tr("register_invite_code_empty_tips")));
  ASSERT_TRUE(fill(tr("register_invite_code_hint"), "AB 12"));
  lookAt("invite");
  client.web.refuseNext("User/reg", 7, "No");
  ASSERT_TRUE(choose(tr("common_submit")));
  ASSERT_TRUE(waitForText("No(7)"));
  // The refused attempt leaves the client as it was before: no token and no account ID.
  EXPECT_EQ(UserProfile::getLoginToken(), "");
  EXPECT_EQ(MyUser::getAccountID(), -1);

  ASSERT_TRUE(choose(tr("common_sure")));
  // The second attempt starts from the invite code page, without typing account, password or code
  // anew.
  ASSERT_TRUE(choose(tr("common_submit")));
  ASSERT_TRUE(choose(tr("register_gomain_btn_title")));
  ASSERT_TRUE(waitForScreen(ScreenKind::home));
  // Typed as "AB 12" and sent without the space.
  EXPECT_EQ(lastRequest("User/reg").text("invite_code"), "AB12");
  EXPECT_EQ(lastRequest("User/reg").text("unionid"), "union");
  settle();
  EXPECT_EQ(weChatToBind.unionId, "");
}

TEST_F(RegistrationTest, TheWayBackDependsOnTheMode) {
  ASSERT_TRUE(loggedIn());
  // A null question means that the page closes at once. The other modes ask first, each with its
  // own text. All of them return to the home page they were opened from.
  const std::pair<Registration, const char*> cases[] = {
      {Registration::newAccount, nullptr},
      {Registration::forgottenPassword, nullptr},
      {Registration::bindVisitorAtLogin, nullptr},
      {RegisterScene::insistentNewAccount, "register_exit_tips1"},
      {Registration::bindVisitor, "register_exit_tips2"},
  };
  for (const auto& [mode, question] : cases) {
    ASSERT_TRUE(begin(mode));
    press(Press::back);
    if (question) ASSERT_TRUE(shows(tr(question)) && choose(tr("common_sure"))) << question;
    EXPECT_EQ(runningScreenKind(), ScreenKind::home) << static_cast<int>(mode);
  }
}

TEST_F(RegistrationTest, OnceRegisteredTheWayBackLeadsHome) {
  ASSERT_TRUE(onLoginPage());
  ASSERT_TRUE(begin(Registration::newAccount));
  ASSERT_TRUE(askForCode("13912345678"));
  ASSERT_TRUE(fillPassword(code, "secret"));
  ASSERT_TRUE(choose(tr("register_btn_title")));
  ASSERT_TRUE(waitForText(tr("register_success_tips")));
  // Going back from the success page leads to the form without a question.
  press(Press::back);
  EXPECT_FALSE(client.find<Dialog>());
  ASSERT_TRUE(choose(tr("register_btn_title")));
  EXPECT_TRUE(waitForText(tr("register_success_tips")));
  // Choosing the button again only shows the success page once more; a second request would be for
  // an account that exists by now.
  EXPECT_EQ(count("User/reg"), 1);
  // The first press returns to the form and the second asks whether to leave. Since the user is
  // logged in by now, leaving leads home and not to the login page the flow began on.
  press(Press::back, 2);
  ASSERT_TRUE(shows(tr("register_exit_tips2")));
  ASSERT_TRUE(choose(tr("common_sure")));
  EXPECT_TRUE(waitForScreen(ScreenKind::home));
}

TEST_F(RegistrationTest, AKnownAccountLeadsToTheLoginPage) {
  ASSERT_TRUE(loggedIn());
  // First from the home page.
  for (const auto& [mode, known] :
       {std::pair(Registration::bindVisitor, otherPhone), {Registration::newAccount, "13800000009"}}) {
    ASSERT_TRUE(begin(mode));
    ASSERT_TRUE(askForCode(known) && waitFor<DialogMessage>());
    const auto warns = [](const Text& text) {
      // Searches within the text, because the warning may be only a part of the message.
      return text.getString().find(tr("safety_visitor_login_tips")) != std::string::npos;
    };
    // Only a visitor is warned, as only they have an account to leave behind by logging in to
    // another.
    EXPECT_EQ(findWhere<Text>(client, warns) != nullptr, mode == Registration::bindVisitor);
    if (mode == Registration::bindVisitor) lookAt("known_account");
    ASSERT_TRUE(choose(tr("common_sure")));
    ASSERT_TRUE(waitForScreen(ScreenKind::welcome));
    // The login page already has the number that was typed here.
    EXPECT_TRUE(shows(known));
  }
}

TEST_F(RegistrationTest, AnotherCodeCanBeAskedForAfterThreeMinutes) {
  ASSERT_TRUE(onLoginPage());
  ASSERT_TRUE(begin(Registration::newAccount));
  ASSERT_TRUE(askForCode("13912345678"));
  ResendButton* resend = waitFor<ResendButton>();
  // Waiting for the 170 mark gives the timing a fixed start. After 168.5 seconds about 1.5 are
  // left and the button is still off; two more seconds take it past zero.
  ASSERT_TRUE(waitForText(sf(tr("register_resend_btn_title"), 170)));
  client.run(168.5);
  EXPECT_FALSE(resend->isEnabled());
  client.run(2);
  ASSERT_TRUE(choose(tr("register_resend_btn_title2")));
  ASSERT_TRUE(waitFor([&] { return !resend->isEnabled(); }));
  EXPECT_EQ(count("User/get_verify_code"), 2);

  // The clock moves on 178 seconds without a frame being run, and two seconds of running complete
  // the three minutes. A countdown that added up frames would have counted only those two.
  Clock::advance(178'000);  // in the background, where the user reads the code
  client.run(2);
  EXPECT_TRUE(resend->isEnabled());
}

TEST_F(RegistrationTest, AVisitorWhoWentToTheLoginPageStillBindsTheirOwnAccount) {
  ASSERT_TRUE(open(16));
  lookAt("visitor_safety");
  ASSERT_TRUE(choose(tr("safety_safetytmpuserlayout_login")));
  ASSERT_TRUE(choose(tr("safety_visitor_login_dialog_sure_btn_title")));
  ASSERT_TRUE(waitForScreen(ScreenKind::welcome));
  // The way to the login page takes the token out of the profile, yet the binding below must still
  // name the visitor's account.
  EXPECT_EQ(UserProfile::getLoginToken(), "");
  ASSERT_TRUE(choose(buttonAt(client, {760, 400})));
  ASSERT_TRUE(askForCode("me@example.com"));
  ASSERT_TRUE(fillPassword(code, "secret"));
  ASSERT_TRUE(choose(tr("register_btn_title")));
  ASSERT_TRUE(choose(tr("register_continue_set_btn_title")));
  // The visitor's token was kept aside for this request; without it the contact could not go to
  // their own account.
  EXPECT_EQ(lastRequest("User/Bind").text("logintoken"), "demo-100086");

  // The second contact is a phone, which is sent without a hyphen where there is no area.
  ASSERT_TRUE(fill(tr("register_setanswer_hint"), "x"));
  ASSERT_TRUE(choose(tr("next_lab")));
  ASSERT_TRUE(choose(tr("common_sure")));
  // An address in the phone field is turned down by the client itself, before a code is asked for.
  ASSERT_TRUE(fill(tr("register_inputphone_hint"), "also@example.com"));
  ASSERT_TRUE(choose(tr("register_getcode_lab")));
  EXPECT_TRUE(toasted(tr("register_inputaccount_format_error_tips")));
  ASSERT_TRUE(fill(tr("register_inputphone_hint"), "13912345678"));
  ASSERT_TRUE(choose(tr("register_getcode_lab")));
  settle();
  EXPECT_EQ(lastRequest("User/get_verify_code").text("username"), "13912345678");
}

TEST_F(RegistrationTest, AVisitorWhoBindsOnTheLoginPageKeepsTheirTokenUnlessANewOneComes) {
  ASSERT_TRUE(loggedIn());
  screens::openLogin(true);
  ASSERT_TRUE(waitForScreen(ScreenKind::welcome) && begin(Registration::bindVisitorAtLogin));
  ASSERT_TRUE(askForCode("me@example.com") && fillPassword(code, "secret"));
  // This answer has no token, so the login that reads the record afterwards has to go on with the
  // visitor's.
  client.web.answerNext("User/Bind", R"({"ret":0,"user_info":{"id":100086,"bind_email":"me@example.com"}})");
  ASSERT_TRUE(choose(tr("register_btn_title")) && waitForText(tr("register_success_tips")));
  EXPECT_EQ(lastRequest("User/login").text("logintoken"), "demo-100086");
}

TEST_F(RegistrationTest, OnlyARefusalWithoutWordsEndsAVisitorsBindingOnTheLoginPage) {
  ASSERT_TRUE(loggedIn());
  screens::openLogin(true);
  ASSERT_TRUE(waitForScreen(ScreenKind::welcome) && begin(Registration::bindVisitorAtLogin));
  // This refusal is shown in the service's words and leaves the form usable, so the same button
  // can be chosen again. The one with -1024 shows the client's own text instead.
  client.web.refuseNext("User/get_verify_code", -1, "发送太频繁");
  ASSERT_TRUE(askForCode("me@example.com") && toasted("发送太频繁"));
  client.web.refuseNext("User/get_verify_code", -1024, "过期");
  ASSERT_TRUE(choose(tr("register_getcode_lab")) && waitForText(tr("game_start_error_2")));
}

TEST_F(RegistrationTest, AGameThatHasBegunMeanwhileStaysOnTop) {
  constexpr int watchAGame = 29;
  client.lobby->setPace(DiriziDara::DemoService::Pace::kHurried);
  ASSERT_TRUE(loggedIn());
  ASSERT_TRUE(begin(Registration::bindVisitor) && askForCode("me@example.com") && fillPassword(code, "secret"));
  // Holds the answer until the game is on top; it would otherwise lead to the home page.
  client.web.spoilNext("User/Bind", demo::Fault::Late);
  client.tap(client.findByText(tr("register_btn_title")));
  ASSERT_TRUE(waitForRequest("User/Bind"));
  // Opened before the game so that the test can see it disappear, since its register button must
  // not remain above the game.
  EXPECT_TRUE(screens::inviteVisitor());
  screens::GoAnyWhere(watchAGame, "");
  ASSERT_TRUE(waitFor([] { return runningScreenKind() == ScreenKind::game; }));
  EXPECT_FALSE(shows(tr("common_register"))) << "it leads out of the game";
  EXPECT_FALSE(screens::inviteVisitor()) << "as a late answer would";
  client.web.endFaults();
  // The late answer still updates the record, although it may no longer change the screen.
  ASSERT_TRUE(waitFor([] { return MyUser::getBindEmail() == "me@example.com"; }));
  settle();
  EXPECT_EQ(runningScreenKind(), ScreenKind::game);
  ASSERT_TRUE(goHome());
  // After the game only the home page is left, so the registration page does not come back from
  // beneath it.
  EXPECT_EQ(Director::getInstance().getSceneStack().size(), 1u);
}

TEST_F(RegistrationTest, AbroadASecondPhoneMayBeOfAnyArea) {
  ASSERT_TRUE(loggedIn());
  // Has a name so that it lasts to the end of the test; an unnamed object would be gone after this
  // statement.
  const PartnerEdition abroad;
  // With an e-mail address bound already, the step for the second contact asks for a phone.
  MyUser::setBindEmail("me@example.com");
  ASSERT_TRUE(begin(Registration::bindVisitorAtLogin));
  lookAt("account_abroad");
  client.find<RegisterScene>()->goTo(RegisterScene::Step::bindOther);
  ASSERT_TRUE(choose(waitFor<RegisterConfigButton>()));
  lookAt("areas");
  ASSERT_TRUE(choose("英国"));
  ASSERT_TRUE(fill(tr("register_inputphone_hint"), "7700900123"));
  ASSERT_TRUE(choose(tr("register_getcode_lab")));
  ASSERT_TRUE(waitForRequest("User/get_verify_code"));
  // The chosen area goes before the number with a hyphen between them.
  EXPECT_EQ(lastRequest("User/get_verify_code").text("username"), "+44-7700900123");
}

}  // namespace
