/*
 * Lists what each numbered action should do, as data that a test can walk through: which
 * parameters to pass, which screen should then be on top and which further effects to look for. A
 * test picks the rows that fit its caller, gets the JSON from parametersFor() and compares the
 * outcome with `opens` and `effects`. Row 2, for instance, passes a pack_id of 2, expects
 * PackageScene and wants the service to have been asked for packid=2. The table is inline, so the
 * files that include it share one copy.
 */
#pragma once

#include <string>
#include <vector>

/// A numbered action with parameters that make sense in the demo, and what comes of it for the demo's visitor.
struct ActionRow {
  // Not a unique key: the table covers 0 to 65 in ascending order, but several numbers have more
  // than one row, because the outcome depends on parameters or caller. Number 9 opens
  // WeiXinRechargeScene for chargepoint_id 71 and nothing for 0. A lookup that stops at the first
  // match would miss the others.
  int number;
  // Not ready for use where it holds "$web", as in the rows for 18, 35 and 41; go through
  // parametersFor(). The raw string literals in the table spare the quotes their backslashes.
  std::string parameters;  ///< in JSON; "$web" stands for the service's address
  // Belongs to the row and not to the number. For 36, gold_method 1 leads to DialogMessage and
  // gold_method 2 to AliPayRechargeScene. Where no screen opens, `effects` may still name
  // something to check, such as the tab for number 20 or the toast for 60.
  std::string opens;       ///< the class of the screen or dialog on top; empty when the home page stays there
  /// "ask Module/action field=value", "java Method argument", "toast KEY"; on show: "text PART", "key KEY", "focus
  /// PART" for the text of what has the focus, "tab NUMBER" for the home page's.
  std::vector<std::string> effects = {};
  // Says from where the action must be called for the row to hold. Number 17 opens SafetyScene for
  // callers other than pages and MyDeviceScene for pages, so it takes two rows. A notPages row
  // without a pagesOnly partner, like that for 64, leaves open what a page would get. As this
  // comes after `effects`, a row that names a caller has to write its effects as well, if only as
  // {}.
  enum Caller { anybody, notPages, pagesOnly } caller = anybody;

  // Leaves the row as it is and returns a new string, so the shared table serves any number of
  // tests, each with a service at its own address.
  std::string parametersFor(const std::string& webAddress) const {
    std::string json = parameters;
    // Replaces the four characters of "$web" until none are left, since a row may hold several:
    // the one for 41 has them in share_pic and share_url. With W as the address, "$web/news"
    // becomes "W/news". Each search starts from the beginning again, so the address must not
    // contain "$web" itself. It goes in unescaped and must therefore have no quotes or
    // backslashes, or the JSON would break.
    for (size_t at; (at = json.find("$web")) != std::string::npos;) json.replace(at, 4, webAddress);
    return json;
  }
};

// clang-format off
inline const std::vector<ActionRow> actionRows = {
    {0, "", "DialogMessage", {"key homepage_not_implement"}},
    {1, R"({"game_id":7})", "GameDetailScene", {"text 雾岭猎人"}},
    {2, R"({"pack_id":2})", "PackageScene", {"ask GameList/game_pack packid=2"}},
    {3, R"({"game_id":1})", "SaveScene", {"ask GameSave/my_serial_list gameid=1"}},
    {4, "", ""},
    {5, R"({"v_id":1})", "BuyVipScene", {"java AnalyticsEvent EnterBuyVipSceneWithHome"}, ActionRow::notPages},
    {5, "", "BuyVipScene"},
    {6, "", "RoomScene", {"text 一起挖矿"}},
    {6, R"({"game_id":15,"region_id":[1]})", "RoomScene", {"text 密码是 ABXY"}, ActionRow::notPages},
    {7, "", "SpeedScene"},
    {8, "", "RechargeScene", {"java AnalyticsEvent EnterRechargeSceneWithHome"}, ActionRow::notPages},
    {8, R"({"paytype_id":4,"moneycode":"NORVA12345678901"})", "RechargeScene", {"text NORV"}},
    {9, R"({"chargepoint_id":71,"paytype_id":1})", "WeiXinRechargeScene", {"ask WxPay/get_pay_qrcode chargepoint_id=71"}},
    {9, R"({"chargepoint_id":0,"paytype_id":1})", ""},
    {10, "", "DialogMessage", {"key homepage_not_implement"}, ActionRow::notPages},
    {10, "", "", {}, ActionRow::pagesOnly},
    {11, "", "ObverseListScene"},
    {11, R"({"game_id":2,"region_id":[1]})", "ObverseListScene", {"text 风间", "text 指定游戏"}, ActionRow::notPages},
    {12, "", "HelperScene"},
    {13, "", "AdvancedSetScene"},
    {14, "", "AdviseScene"},
    {15, "", "FAQScene"},
    {15, R"({"sub_id":4})", "FAQContentDialog", {"text /questions/4"}, ActionRow::notPages},
    {16, "", "SafetyScene"},
    {17, "", "SafetyScene", {}, ActionRow::notPages},
    {17, "", "MyDeviceScene", {}, ActionRow::pagesOnly},
    {18, R"({"url":"$web/news"})", "WebViewScene", {"text /news"}, ActionRow::notPages},
    {18, R"({"url":"$web/news"})", "", {}, ActionRow::pagesOnly},
    {19, R"({"category":4})", "GameListScene", {"text 逆风车手"}},
    {20, R"({"tab_id":3})", "", {"tab 3"}, ActionRow::notPages},
    {20, R"({"tab_id":1})", "", {"tab 1"}, ActionRow::notPages},
    {21, "", "UserInfoScene"},
    {22, R"({"tasktype_id":1})", "TasksScene", {"text 初来乍到"}},
    {22, R"({"tasktype_id":2})", "TasksScene", {"text 每日登录"}},
    {23, R"({"vip_sub":3})", "VipPrerogativeScene", {"text /privileges/discount"}},
    {24, "", ""},
    {25, "", "PlayedScene"},
    {26, "", "MessageListScene"},
    {27, "", "PayHistoryScene"},
    {28, R"({"keyword":"茶馆","startlevel":0,"endlevel":0})", "SearchScene", {"text 龙与茶馆"}},
    {29, R"({"game_id":1,"region_id":[1]})", "GameScene"},
    {29, "", "GameScene", {}, ActionRow::notPages},
    {30, "", "CheckUpdateScene"},
    {31, "", "AboutUSScene"},
    {32, "", "AgreementScene"},
    {33, "", ""},
    {34, R"({"url":"https://a.example/b"})", "", {"java OpenURL https://a.example/b"}},
    {35, R"({"url":"$web/news","desc":"手柄助手"})", "DownLoadApkScene", {"text 手柄助手", "ask /news"}},
    {36, R"({"chargepoint_id":72,"paytype_id":0,"gold_method":1})", "DialogMessage", {"text 《雾岭猎人》周卡"}},
    {36, R"({"chargepoint_id":73,"paytype_id":0,"gold_method":2})", "AliPayRechargeScene", {"text 《雾岭猎人》月卡"}},
    {37, "", "MyShortVideoScene"},
    {38, R"({"video_sub":"hot"})", "GameVideoListScene", {"ask video/share_video_center type=hot"}},
    {39, "", "ArenaListScene"},
    {40, "", "SoftControllerManagementScene", {}, ActionRow::notPages},
    {40, "", "VirtualGameControllerCustomScene", {}, ActionRow::pagesOnly},
    {41, R"({"share_type":0,"share_title":"好游戏","share_content":"来玩","share_pic":"$web/shots/sea-1.png",)"
         R"("share_url":"$web/news?a=1","type":"game","id":"7"})", "ShareDialog"},
    {41, R"({"share_type":6})", "", {"toast homepage_not_implement"}},
    {42, "", "ShowYoumiAdTipsDialog"},
    {43, "", "ControllerManagementScene"},
    {44, R"({"room_type":0,"game_id":10,"fight_game_id":110})", "GameArenaScene", {"ask Fight/fight_game_rank fight_game_id=110"}},
    {44, R"({"room_type":1,"game_id":19,"fight_game_id":119})", "GameCardArenaScene", {"ask Fight/fight_game_rank fight_game_id=119"}},
    {44, R"({"room_type":2,"game_id":10,"fight_game_id":110})", "", {"toast homepage_not_implement"}},
    {45, R"({"game_id":10})", "ArenaVideoScene", {"ask video/fight_video_by_game game_id=10"}},
    {46, "", "NinjaStoreScene", {"ask G16/market"}},
    {47, "", "CardTickManagerScene"},
    {48, "", "InviteScene"},
    {49, R"({"game_id":1,"chargepoint_id":-1})", "SaveMarketScene", {"ask GameSave/my_serial_list gameid=1"}},
    {50, R"({"account_id":200003})", "UserProfileScene", {"text 北岛以北"}},
    {50, R"({"account_id":0})", "UserProfileScene", {"text 云端旅人"}},
    {51, R"({"code":"NORVADEMO2020888"})", "", {"ask money/use_card card=NORVADEMO2020888", "java PopToast"}},
    {52, R"({"social_type":3})", "MyFriendChatScene", {"text 云吞面"}},
    {53, "", "ControllerInstructionScene"},
    {54, "", "ChatMessageDialog"},
    {55, R"({"advert_type":2})", "ShowVideoAdTipsDialog", {"ask Video/get_encourage_video_info advert_type=2"}},
    {56, R"({"video_type":"video","video_id":"701"})", "PlayGameShortVideoScene", {"ask video/look_a_video video_id=701"}},
    {56, R"({"video_type":"compete","video_id":"702"})", "PlayGameShortVideoScene", {"ask video/look_a_video compete_video_id=702"}},
    {56, R"({"video_type":"fight","video_id":"1003"})", "PlayGameShortVideoScene", {"ask video/look_a_video fight_video_id=1003"}},
    {56, R"({"video_type":"other","video_id":"701"})", "", {"ask video/get_video_info video_type=other", "toast homepage_not_implement"}},
    {57, R"({"Vtype":1})", "BuyVipDialog", {"focus 开通 VIP"}},
    {57, R"({"Vtype":2})", "BuyVipDialog", {"focus SVIP"}},
    {58, R"({"id":"2"})", "GameShopListScene", {"ask Goods/get_goods_by_type goods_type=2"}},
    {59, "", "HideMenuDialog"},
    {60, R"({"advert_qx_id":5,"advert_qx_type":1,"qx_type_switch":1})", "", {"toast advertqx_support_devices_tips"}},
    {61, "", "MyPointCardManagerScene"},
    {62, R"({"url":"https://a.example/b.apk"})", "", {"java NativeDownFunction https://a.example/b.apk"}},
    {63, "", "GameAchievementScene", {"ask achievement/get_achievement_by_type account_id=100086"}},
    {64, R"({"banner_tab_id":2})", "", {"tab 2"}, ActionRow::notPages},
    {65, "", "DialogMessage", {"key homepage_not_implement"}},
};
// clang-format on
