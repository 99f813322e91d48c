// The login page in a person's hands, against the demo service.

#include <gmock/gmock.h>

#include "account/register/RegisterConfigButton.h"
#include "account/welcome/WelcomScene.h"
#include "account/welcome/WxQrCodeDialog.h"
#include "core/Global.h"
#include "core/Screens.h"
#include "core/entries/Account.h"
#include "core/screen/GoAnyWhere.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "support/ClientRun.h"
#include "ui/controls/TextInput.h"
#include "ui/dialog/LoadingDialog.h"
#include "ui/dialog/PopListDialog.h"
#include "ui/focus/FocusManager.h"

namespace {

const std::string phone = "13800000001", password = "123456";

/// A remote control or a gamepad.
struct Device {
  void (Driver::*press)(int);
  int down, left, confirm, back;
};
const Device devices[] = {{&Driver::key, KEY_DOWN_ARROW, KEY_LEFT_ARROW, KEY_ENTER, KEY_BACK},
                          {&Driver::pad, BUTTON_DPAD_DOWN, BUTTON_DPAD_LEFT, BUTTON_A, BUTTON_B}};

// Each TEST_P runs once for every entry of devices. The touch tests use the same class through
// TEST_F and have no parameter, so they must not call press or takeUp, which need GetParam.
class LoginPageTest : public testing::TestWithParam<Device> {
 protected:
  // The build setting and the hook are global. The hook may also refer to a local list of the test
  // that set it.
  ~LoginPageTest() override {
    Global::setBuildSetting("InternationalChannel", "");
    screens::openRegistration = nullptr;
  }

  void open(bool withAreas = false) {
    // The areas are offered when this setting names the client's own channel, so it has to be set
    // before the page is made.
    if (withAreas) Global::setBuildSetting("InternationalChannel", Global::getChannelName());
    client.run();
    Director::getInstance().replaceScene(make<WelcomScene>(true));
    client.run();
    ASSERT_TRUE(client.runUntil([&] { return !client.find<LoadingDialog>(); }));
  }
  // Takes the field and not its code: press(&Device::down, 4) sends KEY_DOWN_ARROW or
  // BUTTON_DPAD_DOWN four times, depending on the parameter, and then runs once for 0.3.
  void press(int Device::*key, int times = 1) {
    for (int i = 0; i < times; ++i) (client.*GetParam().press)(GetParam().*key);
    client.run(0.3);
  }
  /// The first move only shows where the focus is.
  void takeUp() { press(&Device::down); }
  /// They are for the picture alone.
  void waitForFlags() {
    // The condition never holds, so this always uses up its 0.3, and the result says nothing.
    client.runUntil([] { return false; }, 0.3);
  }
  void type(const std::string& text) {
    // Without an attached field the text would have nowhere to go.
    ASSERT_TRUE(TextField::getAttached());
    client.type(text);
    // Enter ends the typing, and it goes through the keyboard for the gamepad as well.
    client.key(KEY_ENTER);
    client.run(0.3);
  }
  /// The name under which the user got in.
  std::string loggedIn() {
    // Home not reached in time gives "nobody". Home reached without any username in a query, as a
    // visitor may do, gives an empty name, which still differs from it.
    if (!client.runUntil([] { return runningScreenKind() == ScreenKind::home; })) return "nobody";
    std::string name;
    // The last query with a username wins, so a corrected login counts rather than the first
    // attempt.
    for (const demo::Query& query : client.web.queries())
      if (query.fields.contains("username")) name = query.text("username");
    return name;
  }

  ClientRun client;
};
INSTANTIATE_TEST_SUITE_P(, LoginPageTest, testing::ValuesIn(devices),
                         [](const auto& device) { return device.index == 0 ? "Keys" : "Gamepad"; });
using LoginPageTouchTest = LoginPageTest;

TEST_F(LoginPageTouchTest, LogsIn) {
  open();
  client.picture("login_page.png");
  client.tap(client.findByText(tr("welcom_login")));
  // Both fields are still empty, so the page must answer with a hint instead of logging in.
  EXPECT_TRUE(client.runUntil([&] { return client.findByText(tr("login_account_pwd_empty_tips")); }));
  client.tap(Point{960, 770});
  client.type(phone);
  client.picture("login_typing.png");
  // A tap beside the fields ends the typing here, where the password below is finished with Enter.
  client.tap(Point{100, 900});
  client.run(0.3);
  client.tap(Point{960, 640});
  type(password);

  client.tap(client.findByText(tr("visitor_login")));
  EXPECT_TRUE(client.findByText(tr("visitor_login_tips"))) << "what was typed would be lost";
  client.picture("login_visitor_question.png");
  client.tap(client.findByText(tr("common_cancel")));
  client.run(0.3);  // or the next tap counts as the second of two quick ones
  client.tap(client.findByText(tr("welcom_login")));
  EXPECT_EQ(loggedIn(), phone);
  EXPECT_EQ(MyUser::getBindPhone(), phone);
}

TEST_P(LoginPageTest, LogsIn) {
  open();
  takeUp();
  press(&Device::back);
  EXPECT_TRUE(client.findByText(tr("homepage_sure_exit")));
  client.picture("login_exit_question.png");
  // Back closes the question that back has opened; it doesn't count as a yes.
  press(&Device::back);
  EXPECT_FALSE(client.findByText(tr("homepage_sure_exit")));

  // This also shows that the focus is on the number's field again after the question, because type
  // demands an attached field.
  press(&Device::confirm);
  type(phone);
  press(&Device::down);
  press(&Device::confirm);
  type(password);
  press(&Device::down);
  client.picture("login_filled.png");
  press(&Device::confirm);
  EXPECT_EQ(loggedIn(), phone);
}

TEST_P(LoginPageTest, ComesBackFromWeChatsCode) {
  open();
  takeUp();
  // Four moves lead from the number's field to the WeChat button; the widget is kept to compare
  // with later.
  press(&Device::down, 4);
  const Widget* weChat = FocusManager::GetFocusWidget();
  press(&Device::confirm);
  ASSERT_TRUE(client.find<WxQrCodeDialog>());
  EXPECT_EQ(FocusManager::GetFocusWidget(), client.find<WebView>()) << "its link opens by keys, too";
  press(&Device::back);
  EXPECT_FALSE(client.find<Dialog>());
  // Comes right after the dialog has closed, while the button doesn't respond yet.
  press(&Device::confirm);
  EXPECT_FALSE(client.find<Dialog>()) << "the button rests for a while";
  client.run(3);
  client.picture("login_wechat_focused.png");
  // The rest is over by now, and it must not have cost the button its focus.
  EXPECT_EQ(FocusManager::GetFocusWidget(), weChat);
}

TEST_P(LoginPageTest, ComesBackFromAWebPage) {
  open();
  GoAnyWhere(18, R"({"url":"http://a.example/help"})");
  client.run();
  ASSERT_EQ(runningScreenKind(), ScreenKind::webPage);
  press(&Device::back);
  EXPECT_EQ(runningScreenKind(), ScreenKind::welcome);
  // If the key had reached the login page too, the question about leaving would be open.
  EXPECT_FALSE(client.find<Dialog>()) << "the key was the page's alone";
}

TEST_P(LoginPageTest, IsTheOnlyWayOnAfterALoginHasExpired) {
  open();
  client.tap(client.findByText(tr("visitor_login")));
  ASSERT_NE(loggedIn(), "nobody");
  const std::string message = "登录已过期，请重新登录";
  // Two requests can be refused for the same reason, yet the user should see and answer one
  // message.
  for (int refusals = 0; refusals < 2; ++refusals) ptc::RequestRelogin(message);
  // Neither back nor a tap outside may close the message. The confirm that follows has to find it
  // still open to lead to the login page.
  press(&Device::back);
  client.tap(Point{10, 10});
  client.picture("login_expired.png");

  press(&Device::confirm);
  const NorvaVirtualScene* page = Director::getInstance().getRunningVirtualScene();
  ASSERT_EQ(kindOf(page), ScreenKind::welcome);
  // The visitor's data must be gone along with the login.
  EXPECT_EQ(MyUser::getNickname(), "");
  EXPECT_FALSE(client.find<Dialog>()) << "one answer is enough";
}

TEST_F(LoginPageTouchTest, LeadsToTheRightRegistration) {
  using enum screens::Registration;
  std::vector<screens::Registration> opened;
  // Only records the mode, so the login page stays and the next tap finds it.
  screens::openRegistration = [&](screens::Registration mode) { opened.push_back(mode); };
  const Point newUser{760, 400}, forgotten{1160, 400};
  open();
  client.tap(newUser);
  client.tap(forgotten);
  // The second argument makes the same button ask for the visitor's account to be bound instead of
  // a new one.
  Director::getInstance().replaceScene(make<WelcomScene>(true, true));
  client.run();
  client.tap(newUser);
  EXPECT_THAT(opened, testing::ElementsAre(newAccount, forgottenPassword, bindVisitorAtLogin));
}

TEST_P(LoginPageTest, ThePhoneAreaGoesBeforeTheNumber) {
  open(true);
  EXPECT_TRUE(client.findByText("+86")) << "the service's choice";
  takeUp();
  // The area's button lies to the left of the number's field.
  press(&Device::left);
  press(&Device::confirm);
  ASSERT_TRUE(client.find<PopListDialog>());
  press(&Device::back);
  EXPECT_FALSE(client.find<Dialog>());

  press(&Device::confirm);
  // Six moves reach the end of the list, whose area is the +65 expected below.
  press(&Device::down, 6);
  waitForFlags();
  client.picture("login_areas_end.png");
  press(&Device::confirm);
  EXPECT_EQ(FocusManager::GetFocusWidget(), client.find<RegisterConfigButton>());
  client.picture("login_area_chosen.png");

  // With an area the fields lie elsewhere than on the plain page, hence points of their own.
  client.tap(Point{1100, 660});
  type(phone);
  client.tap(Point{1100, 540});
  type(password);
  client.tap(client.findByText(tr("welcom_login")));
  // The area and a hyphen go in front, so the service gets +65-13800000001.
  EXPECT_EQ(loggedIn(), "+65-" + phone);
}

TEST_F(LoginPageTouchTest, AnAddressOrIdGoesWithoutAnArea) {
  open(true);
  client.tap(client.find<RegisterConfigButton>());
  waitForFlags();
  client.picture("login_areas.png");
  // This entry stands for no area, so the number typed below is sent without any prefix.
  client.tap(client.findByText(tr("mail_or_id_lab")));
  EXPECT_FALSE(client.find<Dialog>());
  client.picture("login_by_address.png");
  client.tap(Point{1100, 660});
  type("100086");
  client.tap(Point{1100, 540});
  type(password);
  client.tap(client.findByText(tr("welcom_login")));
  EXPECT_EQ(loggedIn(), "100086");
}

}  // namespace
