// The client as each of its editions, used with what that device has. NORVA_LOOKS=1 draws every screen on the way.

#include <boost/core/demangle.hpp>

#include "account/register/RegisterConfigButton.h"
#include "catalog/detail/GameDetailButtons.h"
#include "catalog/detail/GameDetailNoGamePadDialog.h"
#include "catalog/home/HomepageTabItem.h"
#include "core/NumberedActions.h"
#include "core/Screens.h"
#include "core/entries/Account.h"
#include "core/entries/Pay.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "demo/world/Offers.h"
#include "demo/world/Orders.h"
#include "desktop/Edition.h"
#include "ingame/menu/GameMenu.h"
#include "ingame/menu/GameTouchMenu.h"
#include "ingame/overlays/GameControlImage.h"
#include "launch/start/DialogConnectGS.h"
#include "pay/recharge/GameNoEnoughMoneyDialog.h"
#include "pay/recharge/RechargeSuccessScene.h"
#include "streaming/demo/DemoService.h"
#include "support/ActionRows.h"
#include "support/Finding.h"
#include "support/WholeClientTest.h"
#include "ui/hints/ProcessWidget.h"

namespace {

// How a row logs in. passwordWithArea picks a country before the account is typed, so the name is
// sent with an area code in front; weChatApp types nothing and presses the WeChat button.
enum Login { password, passwordWithArea, weChatApp };
/// Where an offer leads that the balance doesn't cover.
enum WhenShort { methods, goldPackages, partnerOrder };

// One edition and what the tests expect of it. Rows are filled by position and members left out
// keep these defaults: "box" stops after offersWeChat, so the shop must still be named in its
// no-gamepad dialog. A new member in the middle would shift the values of the rows.
struct Row {
  const char* name;
  Edition edition;
  By by;
  Login login = password;
  const char* language = "zh";      ///< that the service is asked to speak
  const char* payButton = nullptr;  ///< on the order's page; null where the kit starts by itself
  WhenShort whenShort = methods;
  bool offersWeChat = false;
  bool namesShop = true;
};
// GoogleTest prints a Row through this, and PrintToStringParamName() turns the result into the
// test's name. Names in rows must therefore be unique and made of letters, digits and underscores;
// "one-game" may have its hyphen because it isn't a parameter.
void PrintTo(const Row& row, std::ostream* out) {
  *out << row.name;
}

constexpr bool phone = true;
// Text keys, not texts: recharge() passes them through tr() to find the button in the language on
// show.
constexpr char byApp[] = "recharge_phoneuser_click_btn_title", byPartner[] = "recharge_lab";

// "dariradad" is as "vudodid"; "zimor", "wembral", "dravelontikusa" and "holbrek" are as "palvotrenix".
const Row rows[] = {
    {"phone", {"", phone}, By::touch, weChatApp, "zh", byApp, methods, true},
    {"box", {""}, By::keys, password, "zh", byApp, methods, true},
    {"tibrexo", {"tibrexo"}, By::keys, passwordWithArea, "en-4wq", byApp, goldPackages, false, false},
    {"zoruzaz", {"zoruzaz"}, By::gamepad, passwordWithArea, "en", byApp, goldPackages},
    {"googleplay", {"googleplay", phone}, By::touch, passwordWithArea, "en", nullptr, goldPackages},
    {"dorix", {"dorix", phone}, By::touch, passwordWithArea, "zh", byApp, methods},
    {"vudodid", {"vudodid"}, By::gamepad, password, "zh", byApp, methods},
    {"palvotrenix", {"palvotrenix"}, By::keys, password, "zh", byApp, methods, true, false},
    {"vemuro", {"vemuro"}, By::keys, password, "zh", nullptr, partnerOrder, true, false},
    {"quorvane", {"quorvane"}, By::gamepad, password, "zh", byPartner, partnerOrder, true},
    {"kelmorastudin", {"kelmorastudin"}, By::keys, password, "zh", byPartner, goldPackages, true},
    {"merux", {"merux"}, By::gamepad, password, "zh", byPartner, partnerOrder, true},
};

// The steps of a visit to one edition. Each starts where the one before it ends: logIn() and
// recharge() end at home, startGame() in the running stream, leaveGame() on the game's page. A
// failed ASSERT returns from its own step only, so a test that goes on afterwards wraps the call
// in ASSERT_NO_FATAL_FAILURE.
class EditionTest : public WholeClientTest {
 protected:
  // The parameter hides the member of the same name here; both hold the same values. The inherited
  // member by decides whether the steps drag and tap or press keys and buttons.
  explicit EditionTest(const Row& row) : row(row), kit_(row.edition, client.web) {
    by = row.by;
    client.lobby->setPace(DiriziDara::DemoService::Pace::kHurried);
    // Done before a test launches the client; the number is the one that logIn() types.
    client.web.withState([](demo::State& state) {
      state.phone = "13800000001";
      state.part<demo::Orders>().secondsToPay = 3600;  // only a kit pays
    });
  }
  // This body runs before kit_ is destroyed, and the base class goes after both, so ending the
  // client in a base destructor would be too late.
  ~EditionTest() override { client.end(); }  // its threads read what the kit takes back

  // Labels carry the row's name, as in "box-login", so editions don't share one. The variable only
  // has to be set: its value isn't read.
  void see(const std::string& name) {
    const std::string label = std::string(row.name) + "-" + name;
    std::getenv("NORVA_LOOKS") ? lookAt(label) : expectWhole(label);
  }
  bool arrivesAt(ScreenKind kind) {
    const bool arrived = waitFor([kind] { return runningScreenKind() == kind; });
    settle();
    return arrived;
  }
  void passGuide();
  void logIn();
  void recharge();
  void buyBeyondTheBalance();
  void startGame();
  void leaveGame();
  void seeAndGoHome(const std::string& name);
  std::string screenFor(const std::string& usual) const;
  void tourNumberedScreens();
  void tourOtherScreens();

  // A copy, because StartedByAPartner passes a temporary.
  const Row row;

 private:
  const EditionKit kit_;
};

// Turns to the guide's last page and goes on to the login. Counting starts at 1 as the first page
// is already on show: four pages take three turns.
void EditionTest::passGuide() {
  const PageView* guide = waitFor<PageView>();
  ASSERT_TRUE(guide);
  for (int page = 1; page < guide->getPageCount(); ++page) {
    by == By::touch ? client.drag({1500, 700}, {300, 700}) : press(Press::right);
    client.run(1);
  }
  see("guide");
  ASSERT_TRUE(choose(tr("welcom_login_or_register")));
  ASSERT_TRUE(waitForText(tr("welcom_login")));
  settle();
}

void EditionTest::logIn() {
  see("login");
  // Found by its place on the screen, and null is the right result for rows without offersWeChat.
  // A weChatApp row needs offersWeChat as well, since this is the button it presses.
  Button* weChat = ::buttonAt(client, {960, 170});
  const bool withArea = row.login == passwordWithArea;
  EXPECT_EQ(weChat != nullptr, row.offersWeChat);
  EXPECT_EQ(client.find<RegisterConfigButton>() != nullptr, withArea);

  if (withArea) {  // the device's account is filled in, which has no area
    ASSERT_TRUE(choose(client.find<RegisterConfigButton>()));
    ASSERT_TRUE(choose("中国"));
  }
  if (row.login != weChatApp) {
    ASSERT_TRUE(fill(tr(withArea ? "register_inputphone_hint" : "login_account_hit"), "13800000001"));
    ASSERT_TRUE(fill(tr("login_pwd_hint"), "123456"));
  }
  ASSERT_TRUE(row.login == weChatApp ? choose(weChat) : choose(tr("welcom_login")));
  ASSERT_TRUE(arrivesAt(ScreenKind::home));
  // Shows that the choices reached the service: with the area chosen above, 13800000001 has to
  // arrive as +86-13800000001.
  const demo::Query login = lastRequest(row.login == weChatApp ? "WechatInfo/wechat_app_login" : "User/login");
  EXPECT_EQ(login.text("language"), row.language);
  if (withArea) EXPECT_EQ(login.text("username"), "+86-13800000001");
}

void EditionTest::recharge() {
  constexpr int rechargeScreen = 8;
  // Read before paying, so that the check for 600 more holds whatever the account starts with.
  const int before = MyUser::getGold();
  ASSERT_TRUE(open(rechargeScreen));
  ASSERT_TRUE(waitForText("6.00 元"));
  see("recharge");
  ASSERT_TRUE(choose(client.findByText("6.00 元")->getParent()));
  // Without a button there is no order page to see, and the success scene is awaited straight
  // after the package is chosen.
  if (row.payButton) {
    ASSERT_TRUE(waitForText("600 金币"));
    see("order");
    ASSERT_TRUE(choose(tr(row.payButton)));
  }
  ASSERT_TRUE(waitFor<RechargeSuccessScene>());
  see("paid");
  EXPECT_EQ(MyUser::getGold(), before + 600);
  ASSERT_TRUE(goHome());
}

void EditionTest::buyBeyondTheBalance() {
  const auto offer = demo::membershipOffers(demo::Membership::kVip).back();
  // Guards the step itself: if the balance covered the last offer, even after recharge() added its
  // 600, nothing here would be short.
  ASSERT_GT(offer.get_gold(), MyUser::getGold());
  screens::BlanceLess(saleOf(offer));
  if (row.whenShort == methods) {
    ASSERT_TRUE(waitFor<GameNoEnoughMoneyDialog>());
  } else {
    ASSERT_TRUE(choose(tr("recharge_lab")));
    ASSERT_TRUE(waitForText(row.whenShort == partnerOrder ? offer.get_name() : "6.00 元"));
  }
  // Here the order is for the offer itself, so it is paid to the end and uses up the balance. The
  // other two ways stop at the dialog or at the list of packages, with nothing bought.
  if (row.whenShort == partnerOrder) {
    if (row.payButton) ASSERT_TRUE(choose(tr(row.payButton)));
    ASSERT_TRUE(waitFor<RechargeSuccessScene>());
    EXPECT_TRUE(waitFor([] { return MyUser::getGold() == 0; })) << "the balance goes into the price";
  }
  settle();
  see("short-of-gold");
  ASSERT_TRUE(goHome());
}

void EditionTest::startGame() {
  ASSERT_TRUE(choose(waitFor<GameDetailStartGameBtn>()));
  settle();
  // Keys rows must get the dialog and start the game from it; touch and gamepad rows must not see
  // it.
  ASSERT_EQ(client.find<GameDetailNoGamePadDialog>() != nullptr, by == By::keys) << "a remote alone can't play";
  if (by == By::keys) {
    see("no-gamepad");
    EXPECT_EQ(shows(tr("gamdedetail_nogamepad_item_title1")), row.namesShop);
    ASSERT_TRUE(choose(tr("nls_start_game")));
  }
  ASSERT_TRUE(waitFor<DialogConnectGS>());
  ASSERT_TRUE(choose(client.find<DialogConnectGS>()->getButton(0)));
  ASSERT_TRUE(waitForText(tr("game_press_any_key")));
  by == By::touch ? client.tap(Point{960, 540}) : press(Press::enter);
  // While this image is up, showsStream could take its pixels for the stream's.
  ASSERT_TRUE(waitUntilGone<GameControlImage>());
  // Takes a new picture at each try, over the same file, and gives false when none could be taken
  // or loaded.
  const auto showsStream = [this, path = files::writablePath() + "game.png"] {
    const RefPtr<Image> window = client.picture(path) ? Image::load(path) : nullptr;
    // Four bytes a pixel in rows of 1920: row 540, column 960 is pixel 1037760, which starts at
    // byte 4151040, and 2 more leads to its third byte. Another window size would need other
    // numbers.
    const size_t blueInTheMiddle = 4 * (1920 * 540 + 960) + 2;
    return window && window->pixels().at(blueInTheMiddle) > 0;
  };
  ASSERT_TRUE(client.runUntil(showsStream, 60));
}

// Opens the game's menu in the way the device allows, then leaves through it and confirms. Both
// tests that call this go on from the game's page.
void EditionTest::leaveGame() {
  if (by == By::touch) {
    client.tap(Point{960, 540});  // brings the on-screen controller, and a question about its right stick
    ASSERT_TRUE(choose(tr("virtual_controller_touch_model_force_tip_cancel")));
    see("game");
    ASSERT_TRUE(choose(client.find<GameTouchMenu>()));
    ASSERT_TRUE(choose(tr("game_touch_menu_global_menu")));
  } else if (by == By::gamepad) {
    // Start is held while 1.6 seconds run, and let go afterwards so that it doesn't stay down for
    // later steps.
    client.padDown(BUTTON_START);
    client.run(1.6);
    client.padUp(BUTTON_START);
  } else {
    press(Press::back);
  }
  ASSERT_TRUE(waitFor<GameMenu>());
  see("game-menu");
  ASSERT_TRUE(choose(tr("game_menu_exit")));
  ASSERT_TRUE(choose(tr("common_exit")));
  ASSERT_TRUE(arrivesAt(ScreenKind::gamePage));
}

void EditionTest::seeAndGoHome(const std::string& name) {
  // Comes before the wait, which could otherwise pass before the loading sign has even appeared.
  settle();
  ASSERT_TRUE(waitUntilGone<NorvaShadeProcessWidget>()) << name << " loads without end";
  see(name);
  ASSERT_TRUE(goHome()) << "from " << name;
}

/// What the edition shows in place of the usual screen; empty when it has none.
std::string EditionTest::screenFor(const std::string& usual) const {
  const std::string& channel = row.edition.channel;
  if (channel == "tibrexo" && (usual == "BuyVipScene" || usual == "VipPrerogativeScene")) return "";
  // "kelmorastudin" is named because its row says goldPackages, yet its recharge screens are
  // replaced like those of partnerOrder rows.
  const bool partnerPays = row.whenShort == partnerOrder || channel == "kelmorastudin";
  // For "vemuro" a longer name ending in "RechargeScene" becomes "ChannelRechargeScene", while
  // plain "RechargeScene" stays as it is.
  return partnerPays && usual.ends_with("RechargeScene") && usual != "RechargeScene" ? "ChannelRechargeScene" : usual;
}

void EditionTest::tourNumberedScreens() {
  // Seeded with the two names to pass over; after that, the first row that opens a screen stands
  // for later rows with the same name.
  std::set<std::string> seen{"", "GameScene"};
  for (const ActionRow& action : actionRows) {
    if (!seen.insert(action.opens).second) continue;
    const NumberedActions& table = action.caller == ActionRow::pagesOnly ? pageActions() : clientActions();
    if (!table.run(action.number, action.parametersFor(client.web.url()))) continue;
    const std::string expected = screenFor(action.opens);
    // typeid looks at the object's real class, and the whole name has to match, so a subclass of
    // the expected screen doesn't count.
    const auto isIt = [&](Node* node) { return boost::core::demangle(typeid(*node).name()) == expected; };
    // The client stays at home and shows a text instead, so there is no screen to look at or to
    // leave.
    if (expected.empty()) {
      ASSERT_TRUE(waitForText(tr("homepage_not_implement")));
      settle();
      ASSERT_EQ(runningScreenKind(), ScreenKind::home);
      continue;
    }
    ASSERT_TRUE(waitFor([&] { return client.findIf(isIt); })) << expected;
    ASSERT_NO_FATAL_FAILURE(seeAndGoHome(expected));
  }
}

/// Those without a number that depend on the edition.
void EditionTest::tourOtherScreens() {
  for (const auto& [name, purpose] : {std::pair{"registration", screens::Registration::newAccount},
                                      {"forgotten-password", screens::Registration::forgottenPassword}}) {
    screens::openRegistration(purpose);
    ASSERT_NO_FATAL_FAILURE(seeAndGoHome(name));
  }
  constexpr int gamePage = 1, safety = 16, ownPage = 21;
  // Screens reached by pressing texts one after another. "avatars" opens action 21, presses
  // userinfo_editmotto, then userinfo_changehead, and is seen under its own name.
  const struct {
    const char* name;
    int action;
    std::vector<const char*> choices;
  } beyond[] = {{"avatars", ownPage, {"userinfo_editmotto", "userinfo_changehead"}},
                {"birthday", ownPage, {"userinfo_editmotto", "userinfo_modify_sex_and_constellation", "common_male"}},
                {"binding", safety, {"safety_bindphone", "safety_safetychoosecheckinfodialog_phonecheck"}},
                {"play-time", gamePage, {"gameinfo_buy_gametime_lab"}}};
  for (const auto& [name, action, choices] : beyond) {
    ASSERT_TRUE(open(action, R"({"game_id":18})"));
    for (const char* choice : choices) {
      ASSERT_TRUE(waitForText(tr(choice))) << choice;
      // Heights count from the bottom: a text at 100 is too low to tap, and dragging from 300 to
      // 700 pulls the list up by 400.
      const bool belowItsList = client.findByText(tr(choice))->getWorldBoundingBox().y < 150;
      if (by == By::touch && belowItsList) client.drag({960, 300}, {960, 700}), client.run(2);
      ASSERT_TRUE(choose(tr(choice))) << choice;
    }
    ASSERT_NO_FATAL_FAILURE(seeAndGoHome(name));
  }
}

class EachEdition : public EditionTest, public testing::WithParamInterface<Row> {
 protected:
  EachEdition() : EditionTest(GetParam()) {}
};

// The order counts. The tours start from home, hence goHome() after the game. Buying beyond the
// balance comes last, since partnerOrder rows end it with no gold, and it needs no wrapper because
// nothing follows.
TEST_P(EachEdition, LogsInPaysPlaysAndShowsEveryScreen) {
  client.launch();
  ASSERT_NO_FATAL_FAILURE(passGuide());
  ASSERT_NO_FATAL_FAILURE(logIn());
  ASSERT_NO_FATAL_FAILURE(recharge());
  // The tile is recognised by the end of its picture's path, and ones that can't take the focus
  // are passed over.
  ASSERT_TRUE(choose(findWhere<HomepageTabItem>(client, [](const HomepageTabItem& tile) {
    return tile.isFocusEnabled() && tile.getItem().get_image().ends_with("home/grey-tower.png");
  })));
  ASSERT_NO_FATAL_FAILURE(startGame());
  ASSERT_NO_FATAL_FAILURE(leaveGame());
  ASSERT_TRUE(goHome());
  ASSERT_NO_FATAL_FAILURE(tourNumberedScreens());
  ASSERT_NO_FATAL_FAILURE(tourOtherScreens());
  buyBeyondTheBalance();
}
INSTANTIATE_TEST_SUITE_P(As, EachEdition, testing::ValuesIn(rows), testing::PrintToStringParamName());

// Takes the first of rows, so "phone" has to stay there.
class OnAPhone : public EditionTest {
 protected:
  OnAPhone() : EditionTest(rows[0]) {}
};

TEST_F(OnAPhone, WeChatIsBoundThroughItsApp) {
  constexpr int safety = 16;
  client.launch();
  ASSERT_NO_FATAL_FAILURE(passGuide());
  ASSERT_NO_FATAL_FAILURE(logIn());
  ASSERT_TRUE(open(safety));
  ASSERT_TRUE(choose(tr("safety_bindwechat")));
  ASSERT_TRUE(waitForRequest("WechatInfo/get_bind_wechat_res"));
  // The tap below goes to a fixed place, so the screen has to be still by then.
  settle();
  client.tap(Point{1420, 592});  // the QR code
  ASSERT_TRUE(waitForRequest("WechatInfo/wechat_bind_app"));
  EXPECT_TRUE(waitForText(tr("safety_unbind")));
}

// Has its own Row: the channel is that of "quorvane", but it is played by keys, so startGame()
// expects the no-gamepad dialog.
class StartedByAPartner : public EditionTest {
 protected:
  StartedByAPartner() : EditionTest({"one-game", {.channel = "quorvane", .game = 1}, By::keys}) {}
};

// No guide and no login are passed here; the nickname shows that a user is known all the same.
// Back on the game's page asks first, and home comes after the answer.
TEST_F(StartedByAPartner, TheClientGoesStraightToThatGame) {
  client.launch();
  ASSERT_TRUE(arrivesAt(ScreenKind::gamePage));
  EXPECT_EQ(MyUser::getNickname(), "合作方玩家");
  ASSERT_NO_FATAL_FAILURE(startGame());
  ASSERT_NO_FATAL_FAILURE(leaveGame());
  press(Press::back);
  ASSERT_TRUE(shows(tr("go_norva_main_tips")));
  ASSERT_TRUE(choose(tr("common_sure")));
  EXPECT_TRUE(arrivesAt(ScreenKind::home));
}

}  // namespace
