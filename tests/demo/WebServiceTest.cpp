/*
 * Starts the demo web service inside the test program and talks to it over HTTP as the client
 * does, parsing the JSON replies into protocol types. Where a reply doesn't show enough, withState
 * reaches into the service's state, either to prepare it or to compare it with what was answered.
 * The fixture is built anew for each test, so each has a service of its own. Within a test the
 * order of requests matters, since purchases, logins and planned faults change what later requests
 * get.
 */
#include "demo/WebService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>

#include "demo/Actions.h"
#include "demo/Lobby.h"
#include "demo/world/Account.h"
#include "demo/world/Sessions.h"
#include "demo/world/Shop.h"
#include "demo/world/SignIn.h"
#include "net/http/HttpGet.h"
#include "protocol/AllProtocols.h"
#include "streaming/demo/World.h"
#include "support/LocalServer.h"

namespace {

struct WebServiceTest : testing::Test {
  struct Answer {
    int code = 0;
    std::string body;
  };

  // Makes a blocking call of an asynchronous one: runUntil waits until the callback has filled the
  // local answer. The tests of faults recognise a failed request by a code other than 0.
  Answer get(const std::string& path, int timeout = 15'000) {  // passwords are slow to hash under a sanitizer
    Answer answer;
    bool isOver = false;
    HttpGet::create(
        service.url() + path,
        [&](int code, const std::string& body) {
          answer = {code, body};
          isOver = true;
        },
        timeout)
        ->async();
    EXPECT_TRUE(runUntil([&] { return isOver; }));
    return answer;
  }

  // Request chooses only how the reply is parsed; the action is named by the query. So user_login
  // also serves for other actions of which a test needs no more than the return code. A reply that
  // can't be parsed fails the test but doesn't stop it.
  template <class Request>
  typename Request::response ask(const std::string& query) {
    typename Request::response reply;
    EXPECT_TRUE(reply.from_json(get("/api.php?" + query).body)) << query;
    return reply;
  }

  std::vector<int> ownGames() {
    std::vector<int> ids;
    const auto reply = ask<ptc::get_gamelist>("m=GameList&a=mygames&cat=8");
    for (const auto& game : reply.get_games()) ids.push_back(game.get_game_id());
    return ids;
  }

  demo::WebService service;
};

}  // namespace

TEST_F(WebServiceTest, EveryPictureThatItNamesIsThere) {
  std::set<std::string> pictures;
  const auto games = ask<ptc::get_gamelist>("m=GameList&a=game_cat&cat=1");
  for (const auto& game : games.get_games()) pictures.insert(game.get_title_pic());
  // The set counts a picture shared by two games once, so this asks for 40 different ones.
  EXPECT_EQ(pictures.size(), 40);
  const auto home = ask<ptc::homepage_content>("m=Banner&a=index");
  for (const auto& tab : home.get_content().get_tabpage()) {
    EXPECT_FALSE(tab.has_show_after());  // would hide it
    for (const auto& module : tab.get_module())
      for (const auto& item : module.get_item()) pictures.insert({item.get_image(), item.get_lock_image()});
  }
  pictures.insert(ask<ptc::user_login>("m=User&a=login").get_user_info().get_avatar());
  // Items without a picture or a lock image have put an empty string into the set, which is
  // nothing to fetch.
  pictures.erase("");
  for (const std::string& picture : pictures) {
    // Must hold before the next line cuts off the address by its length; get puts it back in
    // front.
    ASSERT_TRUE(picture.starts_with(service.url())) << picture;
    EXPECT_TRUE(get(picture.substr(service.url().size()) + "?").body.starts_with("\x89PNG")) << picture;
  }
}

TEST_F(WebServiceTest, WhatIsBoughtIsPaidAndOwned) {
  const auto game = ask<ptc::get_gameinfo>("m=GameList&a=game_info_with_point&gameid=7").get_game();
  EXPECT_THAT(ownGames(), testing::Not(testing::Contains(7)));
  const auto& offer = game.get_chargepoints()[0];
  const int gold = ask<ptc::user_login>("m=User&a=login").get_user_info().get_gold();
  const std::string order = "m=money&a=purchase&money=gold&chargepointid=";
  // The new balance is checked twice, in the reply to the purchase and in a later login, so a
  // reply that only claims the payment would be noticed.
  EXPECT_EQ(ask<ptc::purchase_chargepoint>(order + std::to_string(offer.get_id())).get_account().get_gold(),
            gold - offer.get_gold());
  EXPECT_EQ(ask<ptc::user_login>("m=User&a=login").get_user_info().get_gold(), gold - offer.get_gold());
  EXPECT_THAT(ownGames(), testing::Contains(7));
  EXPECT_EQ(ask<ptc::get_gameinfo>("m=GameList&a=game_info&gameid=7").get_game().get_expired(), 0);

  service.withState([](demo::State& state) { state.gold = 100; });
  // Adding 60 leads from game 7 to game 13, six games on, which makes ten ids per game.
  const int dearest = game.get_chargepoints().back().get_id() + 60;  // of game 13
  EXPECT_EQ(ask<ptc::purchase_chargepoint>(order + std::to_string(dearest)).get_ret(), -108);
  EXPECT_THAT(ownGames(), testing::Not(testing::Contains(13)));
}

TEST_F(WebServiceTest, WhatIsOwnedForGoodIsSoldOnce) {
  constexpr int title = 21005, skin = 22002, ninjaSkin = 30011, playground = 30503, invitations = 40001;
  service.withState([&](demo::State& state) {
    for (const int goods : {title, skin, ninjaSkin, playground, invitations}) {
      EXPECT_EQ(demo::sell({goods}, state).code, 0) << goods;
      const int gold = state.gold;
      // The second sale has to be refused before anything is paid, hence the comparison of the
      // gold before and after it.
      EXPECT_NE(demo::sell({goods}, state).code, 0) << goods;  // as a second device asks that hasn't heard of it
      EXPECT_EQ(state.gold, gold) << goods;
    }
    // The user owns this title by now, yet it can still be bought for another receiver: what the
    // buyer owns doesn't stop a gift.
    EXPECT_EQ(demo::sell({.goods = title, .receiver = 2}, state).code, 0);
  });
}

TEST_F(WebServiceTest, WhoIsBlockedStaysSoUntilThatIsTakenBack) {
  const auto relationAfter = [&](int action) {
    const std::string query = "m=Friend&a=operate&account_id=7&action=" + std::to_string(action);
    return ask<ptc::ReportRelationChange>(query).get_content().get_rel();
  };
  // The first five are actions, the last two are relations that the service answers. The 2 of
  // block and the 2 of blocked belong to different scales.
  constexpr int follow = 1, unfollow = -1, removeFan = 0, block = 2, unblock = -2, none = 0, blocked = 2;
  relationAfter(follow);
  EXPECT_EQ(relationAfter(block), blocked);
  EXPECT_EQ(relationAfter(unfollow), blocked);
  EXPECT_EQ(relationAfter(removeFan), blocked);
  // Unblocking leads to no relation at all, not back to the follow that came before the block.
  EXPECT_EQ(relationAfter(unblock), none);
}

TEST_F(WebServiceTest, WhomTheUserMeetsInAQueueIsTheSameOnTheirPageAndCanBeFollowed) {
  DiriziDara::demo::World lobby(service.withState(demo::sceneryOf));
  const auto met = lobby.regionDetail(1).first;
  // With nobody in the queue, the loop below would pass without checking anything.
  ASSERT_FALSE(met.empty());
  for (const auto& one : met) {
    const std::string id = std::to_string(one.accountId);
    const ptc::userinfo shown =
        ask<ptc::GetUserInfo>("m=User&a=get_users_info&account_ids=" + id).get_users_info().at(0);
    // The queue and the user's page come by different ways, the lobby's World and the web service,
    // so they agree only if both draw on the same people.
    EXPECT_EQ(std::tuple(one.nickname, one.avatar, one.motto, one.vipLevel, one.svipLevel),
              std::tuple(shown.get_nickname(), shown.get_avatar(), shown.get_motto(), shown.get_vip_level(),
                         shown.get_svip_level()));
    ask<ptc::ReportRelationChange>("m=Friend&a=operate&action=1&account_id=" + id);
    const auto followed = ask<ptc::GetChatFriendList>("m=Friend&a=my_friend&type=2").get_content();
    // Exactly one: nobody may be missing after the follow or listed twice. Entries are matched by
    // nickname, so two followed people with the same one would break this.
    EXPECT_EQ(std::ranges::count(followed, one.nickname, &ptc::userinfo::get_nickname), 1);
  }
}

TEST_F(WebServiceTest, TheCountOfUnreadMessagesFollowsTheirList) {
  // Message 2 is read twice on purpose. The second time must not lower the count again, which a
  // plain counter that goes down with each request would do.
  for (const int read : {0, 1, 2, 2, 3}) {
    ask<ptc::user_login>("m=Message&a=read_msg&msgid=" + std::to_string(read));
    const auto messages =
        ask<ptc::get_messagelist>("m=Message&a=msg_list&page=1&rows=100").get_msg_list().get_msg_list();
    EXPECT_EQ(
        ask<ptc::get_reddot_list>("m=Banner&a=get_reddot_list").get_red_dot_list().get_type6(),
        std::ranges::count(messages, 1, &ptc::get_messagelist::response::messagelist::message_entity::get_unread));
  }
}

TEST_F(WebServiceTest, SigningInBringsTheExperienceThatItTells) {
  const auto experience = [this] { return ask<ptc::user_login>("m=User&a=login").get_user_info().get_exp(); };
  const int before = experience();
  const int added = ask<ptc::sign_in>("m=Checkin&a=checkin").get_record().get_add_exp();
  // Without this, a sign-in that brings nothing and says so would pass the comparison below.
  EXPECT_GT(added, 0);
  EXPECT_EQ(experience(), before + added);
}

TEST_F(WebServiceTest, AllThatIsPaidStandsInTheHistory) {
  const DiriziDara::demo::Till till = demo::openTill(service);
  const auto left = [this] { return service.withState([](demo::State& state) { return state.gold; }); };
  int gold = left();
  const std::pair<const char*, std::function<void()>> payments[] = {
      {"an item in a game", [&] { till.payItem(1, 3); }},
      {"a coin", [&] { till.payCoin(10); }},
      {"missed days", [&] { ask<ptc::renew_signin>("m=Checkin&a=renew_signin"); }},
      {"a video", [&] { ask<ptc::ReportSaveBattleVideo>("m=Fight&a=save_battle_video&video_name=x"); }}};
  for (const auto& [what, pay] : payments) {
    pay();
    // The exchange yields the gold from before the payment and keeps the present amount for the
    // next round. With 1000 before and 990 after, the price is 1000 - 990 = 10 and gold becomes
    // 990. Calling left twice does no harm, as nothing is paid in between.
    const int price = std::exchange(gold, left()) - left();
    EXPECT_GT(price, 0) << what;
    const auto purchases = service.withState([](demo::State& state) { return state.part<demo::Purse>().purchases; });
    // An empty history has no last entry to look at. It counts as 0, which can't equal a price
    // above 0.
    EXPECT_EQ(purchases.empty() ? 0 : purchases.back().gold, price) << what;
  }
}

TEST_F(WebServiceTest, AGameThatWasPlayedComesFirstWithNoSavesButItsOwn) {
  constexpr int arcade = 10, unknown = 999;
  const DiriziDara::demo::Till till = demo::openTill(service);
  till.notePlayed(arcade);
  till.notePlayed(unknown);
  // The unknown game was noted last and would be in front if it were listed. That game 10 is first
  // shows that ids without a game are left out.
  EXPECT_EQ(ask<ptc::get_played_list>("m=GameList&a=played_games").get_games().at(0).get_game_id(), arcade);
  const auto savesOf = [this](int game) {
    const std::string query = "m=GameSave&a=my_serial_list&gameid=" + std::to_string(game);
    return ask<ptc::get_my_serial_list>(query).get_serialssave().at(0).get_gamesaveinfo().size();
  };
  EXPECT_EQ(savesOf(arcade), 0u);
}

TEST_F(WebServiceTest, AGamesPageNamesTheDefaultSerial) {
  // Two serials in turn, so at least one of them differs from the default at the start and the
  // page has to follow a change.
  for (const auto& [serial, name] : {std::pair{"202", "第二周目"}, {"201", "原版游戏"}}) {
    ask<ptc::setDefaultSerial>(std::string("m=GameSave&a=serial_def&serialid=") + serial);
    EXPECT_EQ(ask<ptc::get_gameinfo>("m=GameList&a=game_info&gameid=20").get_game().get_default_serial(), name);
  }
}

TEST_F(WebServiceTest, AGamesRegionsAreOfTheList) {
  const auto game = ask<ptc::get_gameinfo>("m=GameList&a=game_info&gameid=4").get_game();
  const auto regions = ask<ptc::region_list>("m=Client&a=region_list").get_regions();
  ASSERT_FALSE(game.get_region_list().empty());
  for (const ptc::Region& region : game.get_region_list())
    EXPECT_EQ(region.get_name(), regions.at(region.get_id() - 1).get_name());
  EXPECT_EQ(regions.front().get_is_selected(), 1);
  EXPECT_GT(regions.front().get_last_speed_test().get_kbps(), game.get_min_speed_test_kbps());
}

TEST_F(WebServiceTest, APasswordMakesTheVisitorAKnownUser) {
  const std::string login = "m=User&a=login&username=13800000001&password=";
  EXPECT_EQ(ask<ptc::user_login>(login + "wrong").get_ret(), -107);
  // A refused login must not change who is logged in: the device still belongs to a visitor
  // without a phone.
  EXPECT_EQ(ask<ptc::get_device_info>("m=User&a=get_device_info").get_user_info().get_bind_phone(), "");
  EXPECT_EQ(ask<ptc::user_login>(login + "e14fcd72fc01736928c70c08a0328de5").get_ret(), 0);
  EXPECT_EQ(ask<ptc::get_device_info>("m=User&a=get_device_info").get_user_info().get_bind_phone(), "13800000001");
}

TEST_F(WebServiceTest, AVisitorWhoHasRegisteredLeavesAnAccountToTheNext) {
  const auto logIn = [this](const std::string& query = "") {
    return ask<ptc::user_login>("m=User&a=login" + query).get_user_info();
  };
  const int visitor = logIn().get_id();
  ask<ptc::GetVerifyCode>("m=User&a=get_verify_code&type=4&username=13912345678");
  // Gives the visitor's own account a phone number. The rest makes sense only if that worked,
  // hence the ASSERT.
  ASSERT_EQ(ask<ptc::VerifyVerifyCode>("m=User&a=Bind&logintoken=1&verify_code=1234&password=mine&username=13912345678")
                .get_ret(),
            0);
  const ptc::userinfo known = logIn("&username=13800000001&password=e14fcd72fc01736928c70c08a0328de5");
  EXPECT_EQ(known.get_bind_phone(), "13800000001");
  // A login without a name asks for a visitor again. The first visitor's account now belongs to a
  // phone number, so a third account has to be made, as the three different ids show.
  const ptc::userinfo next = logIn();
  EXPECT_EQ(next.get_bind_phone(), "");
  EXPECT_EQ(std::set({visitor, known.get_id(), next.get_id()}).size(), 3u);
}

TEST_F(WebServiceTest, WhoHasRegisteredIsKnownToTheNextProgram) {
  const std::string phone = "13912345678";
  std::string kept;
  // Starts with nothing stored and lets each save replace kept with the whole text, so kept ends
  // up as what a file would hold.
  service.withState([&](auto& state) { demo::keepAccounts(state, "", [&](const std::string& all) { kept = all; }); });
  ask<ptc::GetVerifyCode>("m=User&a=get_verify_code&type=1&username=" + phone);
  ASSERT_EQ(ask<ptc::VerifyVerifyCode>("m=User&a=reg&verify_code=1234&password=mine&username=" + phone).get_ret(), 0);
  // The region and the controller layout are set after the registration, so they reach the next
  // program only if these actions save as well.
  ask<ptc::user_login>("m=Anony&a=accept_select_area&region_ids=2");
  ask<ptc::user_login>("m=setting&a=set_handle_setting&setting=mine");
  const demo::Account known = service.withState([](demo::State& state) { return demo::currentAccount(state); });

  // A fresh state that gets nothing but the saved text, as after a restart.
  demo::State next;
  demo::keepAccounts(next, kept, nullptr);
  EXPECT_EQ(demo::currentAccount(next).id, known.id);
  EXPECT_EQ(demo::currentAccount(next).phone, phone);
  EXPECT_EQ(demo::currentAccount(next).avatar, known.avatar);
  EXPECT_TRUE(demo::currentAccount(next).password.is("mine"));
  EXPECT_FALSE(demo::currentAccount(next).password.is("other"));
  EXPECT_EQ(next.region, 2);
  EXPECT_EQ(next.controllerLayouts, "mine");
}

TEST(AccountsTest, WhatOlderFilesHoldInTheClearIsHashed) {
  std::string kept;
  demo::State state, next;
  demo::keepAccounts(state, R"([{"id":100087,"current":true,"password":"SECRET1","question":"?","answer":"SECRET2"}])",
                     [&](const std::string& all) { kept = all; });
  demo::saveAccounts(state);
  // Both the password and the answer contain SECRET, so one search covers the two.
  EXPECT_THAT(kept, testing::Not(testing::HasSubstr("SECRET")));

  demo::keepAccounts(next, kept, nullptr);
  const demo::Account& account = demo::currentAccount(next);
  // After a second load the plain words must still match. They wouldn't if a hash that was read
  // back were taken for a password and hashed again.
  EXPECT_TRUE(account.password.is("SECRET1") && account.answer.is("SECRET2"));
  EXPECT_FALSE(account.password.is(account.password.hash)) << "who has the file still needs the password";
}

TEST_F(WebServiceTest, AnUnknownActionIsRefusedAndADoubledOneIsAnError) {
  EXPECT_EQ(ask<ptc::user_login>("m=Anony&a=report").get_ret(), 0);
  EXPECT_NE(ask<ptc::user_login>("m=User&a=fly").get_ret(), 0);
  // Only the refused action is noted; Anony/report was answered with 0 and is missing here.
  EXPECT_THAT(service.unknownActions(), testing::ElementsAre("User/fly"));
  EXPECT_THROW(demo::allActions().acknowledge({"User/login"}), std::logic_error);
}

TEST_F(WebServiceTest, ServesTheFileOfAForm) {
  // The length is given because the text contains a zero byte, at which a plain C string would
  // end: a, CR, LF, zero and b make 5. The line break within it also must not be taken for the end
  // of the part.
  const std::string bytes("a\r\n\0b", 5);
  const demo::Query query = demo::readQuery("/upload",
                                            "--x\r\nContent-Disposition: form-data; name=\"id\"\r\n\r\n7\r\n--x\r\n"
                                            "Content-Disposition: form-data; name=\"file\"; filename=\"f\"\r\n\r\n" +
                                                bytes + "\r\n--x--\r\n");
  EXPECT_EQ(query.number("id"), 7);
  service.withState([&](demo::State& state) { state.serve("/files/7", "image/png", query.text("file")); });
  EXPECT_EQ(get("/files/7?").body, bytes);
}

TEST_F(WebServiceTest, MayActAndLoseItsAnswer) {
  const auto isSignedIn = [&] {
    return service.withState([](auto& state) { return state.template part<demo::SignIns>().today; });
  };
  ASSERT_FALSE(isSignedIn());
  service.spoilNext("Checkin/checkin", demo::Fault::LoseAnswer);
  // The client sees a failure although the service has done the work, so it can't conclude from a
  // missing answer that nothing happened.
  EXPECT_NE(get("/api.php?m=Checkin&a=checkin").code, 0);
  EXPECT_TRUE(isSignedIn());
}

TEST_F(WebServiceTest, TheEndOfFaultsAnswersWhatWaitsButNothingLater) {
  const std::string login = "/api.php?m=User&a=login";
  for (const bool isOver : {false, false, false, true}) {
    // By now three stalled requests are waiting and are released. The fault planned after this
    // call must still stall the fourth request, so endFaults is no lasting switch.
    if (isOver) service.endFaults();
    service.spoilNext("User/login", demo::Fault::Stall);
    EXPECT_NE(get(login, 100).code, 0);
  }
}

TEST_F(WebServiceTest, SpoilsOneRequestAndKeepsALog) {
  const std::string login = "/api.php?m=User&a=login&type=TV%20%26%20box";
  // Planned faults form a queue, and each request to the action uses up the first of them. The
  // requests below therefore meet them in this order, and the fifth is answered normally.
  service.spoilNext("User/login", demo::Fault::HangUp);
  service.spoilNext("User/login", demo::Fault::Stall);
  service.spoilNext("User/login", demo::Fault::Nonsense);
  service.refuseNext("User/login", -1024, "登录已过期");
  EXPECT_NE(get(login).code, 0);
  // A stalled request gets no answer, so the short timeout is what ends it.
  EXPECT_NE(get(login, 300).code, 0);
  EXPECT_FALSE(ptc::user_login::response().from_json(get(login).body));
  // Cuts off the nine characters of "/api.php?", which ask puts in front itself.
  EXPECT_EQ(ask<ptc::user_login>(login.substr(9)).get_ret(), -1024);
  EXPECT_EQ(ask<ptc::user_login>(login.substr(9)).get_ret(), 0);
  EXPECT_EQ(service.count("User/login"), 5);
  // The escaped %26 is an ampersand within the value. Splitting the query after decoding it would
  // leave only "TV ".
  EXPECT_EQ(service.queries().front().text("type"), "TV & box");
}
