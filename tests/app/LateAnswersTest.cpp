// Answers that come when the user is elsewhere.

#include "core/NumberedActions.h"
#include "core/entries/Settings.h"
#include "core/text/NorvaLanguage.h"
#include "support/WholeClientTest.h"
#include "ui/dialog/Dialog.h"

namespace {

using LateAnswersTest = WholeClientTest;

// Each case leaves for the advanced settings while an answer is held back. What the answer opens
// must stay away from there and come up once the settings are popped.
TEST_F(LateAnswersTest, WhatTheyOpenComesUpOnItsOwnScreen) {
  by = By::keys;
  ASSERT_TRUE(loggedIn());
  const struct {
    int action;
    std::string parameters;
    std::vector<std::string> steps;
    std::string request, opens;
  } cases[] = {
      {50, R"({"account_id":0})", {tr("userprofile_revise_skin")}, "Skin/get_user_skin_list", "SkinDialog"},
      {38, "", {"按游戏", "极光公路"}, "video/share_video_list_by_game_id", "GameShortVideoScene"},
      {36,
       R"({"chargepoint_id":73,"paytype_id":0,"gold_method":2})",
       {},
       "payment/get_payment_methods_for_cp",
       "AliPayRechargeScene"},
      {9, R"({"chargepoint_id":71,"paytype_id":1})", {}, "payment/get_rmb_by_chargepoint_id", "WeiXinRechargeScene"},
      {8,
       R"({"paytype_id":4,"moneycode":"NORVADEMO2020888"})",
       {tr("exchange_btn_title")},
       "money/use_card",
       "RechargeSuccessScene"},
      {3, R"({"game_id":1})", {}, "GameList/game_info_with_point", "SaveScene"},
      {13, "", {tr("advset_msg_push_private_set_title")}, "Friend/get_friend_privacy", "SetFriendPermissionDialog"},
      {44,
       R"({"room_type":0,"game_id":10,"fight_game_id":110})",
       {tr("arena_reselect_server_lab")},
       "Fight/fight_game_record",
       "ArenaServerDialog"},
      {55, R"({"advert_type":2})", {}, "Video/get_encourage_video_info", "ShowVideoAdTipsDialog"},
      {56, R"({"video_type":"video","video_id":"701"})", {}, "video/get_video_info", "PlayGameShortVideoScene"},
  };
  for (const auto& [action, parameters, steps, request, opens] : cases) {
    SCOPED_TRACE(request);
    const auto isOpen = [&, opens = opens] {
      return client.findIf([&](Node* node) { return typeName(*node) == opens; }) != nullptr;
    };
    // The request may have been sent before, by the login or an earlier case, so the count is
    // taken just before the step that asks, and asked + 1 waits for the new one.
    int asked = 0;
    const auto delayAnswer = [&, request = request] {
      asked = client.web.count(request);
      client.web.spoilNext(request, demo::Fault::Late);
    };
    // Without steps the action itself asks, so the fault has to be set before it runs.
    if (steps.empty()) delayAnswer();
    ASSERT_TRUE(clientActions().run(action, parameters));
    for (const std::string& step : steps) {
      settle();
      // Addresses are compared, not texts, so an earlier step with the same text as the last
      // wouldn't set the fault too soon.
      if (&step == &steps.back()) delayAnswer();
      ASSERT_TRUE(choose(step));
    }
    ASSERT_TRUE(waitForRequest(request, asked + 1));
    screens::openAdvancedSettings();
    client.run(0.1);
    client.web.endFaults();
    // The search goes by type name through the whole client, and half a second without a match
    // means that nothing came up over the settings. The dialog check after it catches one of any
    // other class.
    EXPECT_FALSE(client.runUntil(isOpen, 0.5));
    settle();
    EXPECT_FALSE(client.find<Dialog>());
    Director::getInstance().popScene();
    EXPECT_TRUE(waitFor(isOpen));
    ASSERT_TRUE(goHome());
  }
}

}  // namespace
