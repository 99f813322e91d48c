/*
 * Follows a battle from the choice of regions into the queue and out of it again. Start checks
 * play time and regions, ArenaServerDialog lets the user tick regions, NLS joins a queue for each
 * of them, and ArenaWaitDialog stands until the user or the lobby's news ends the search. The
 * stored choice in UserProfile, the region list in Server and the queues in NLS are shared state,
 * which tests set directly before the step that reads them. Lobby messages come from the demo
 * lobby or are fed in through hear().
 */
#include "arena/ArenaTest.h"
#include "arena/Teams.h"
#include "arena/join/ArenaRegions.h"
#include "arena/join/ArenaServerDialog.h"
#include "arena/join/ArenaWaitDialog.h"
#include "core/entries/Arena.h"
#include "core/entries/Input.h"
#include "core/entries/Pay.h"
#include "core/events/Ui.h"
#include "core/screen/Pending.h"
#include "core/user/UserProfile.h"
#include "lobby/NLS.h"
#include "lobby/Server.h"
#include "pay/buy/BuyGameDialog.h"
#include "support/EarlyPress.h"
#include "support/Heard.h"

using testing::ElementsAre;

namespace {

// Built through from_json, like a region that the service describes. It serves just the one given
// game, and kbps is the figure of its last speed test.
ptc::Region region(int id, int kbps, int game = 10) {
  ptc::Region region;
  region.from_json(
      sf(R"({"id":%d,"name":"区%d","fight_game_list":[%d],"last_speed_test":{"kbps":%d}})", id, id, game, kbps));
  return region;
}

struct ArenaJoinTest : ArenaTest {
  // Counts by the lobby's last report, so after a join or a leave the new number has to be waited
  // for.
  static auto queues() { return NLS::getInstance()->GetLastUserQueueInfo().arenaQueues.size(); }
};

TEST_F(ArenaJoinTest, TheStoredChoiceFollowsTodaysCandidates) {
  ASSERT_TRUE(loggedIn());
  // Traced for game 10: 3 is one kbps short of 3072 and leaves the choice, 9 stays, 11 just
  // reaches 3072 and joins it, and 13 serves another game. 5 was unticked and stays so despite its
  // speed, while 12 with its -1 drops out of the unticked ones.
  const Regions all = {region(3, 3071),  region(5, 8000), region(9, 5000),
                       region(11, 3072), region(12, -1),  region(13, 9000, 4)};
  UserProfile::setSelectArenaServer("3,9");
  UserProfile::setUnSelectArenaServer("5,12");
  renewArenaRegions(all, 10);
  EXPECT_EQ(UserProfile::getSelectArenaServer(), "9,11");
  EXPECT_EQ(UserProfile::getUnSelectArenaServer(), "5");

  // True means that none of the given regions is fast enough: 9 with 5000 saves the first pair, 3
  // and 12 both fail, and 77 isn't in the list at all.
  EXPECT_FALSE(CheckRegion({3, 9}, all));
  EXPECT_TRUE(CheckRegion({3, 12}, all));
  EXPECT_TRUE(CheckRegion({77}, all));
}

TEST(NinjaTeamTextTest, CarriesCompleteTeamsOnly) {
  const std::string lead = R"("lead":{"ninja_id":4,"star_level":3,"x":1,"y":2,"skin":{"pos":6}})";
  const std::string mate = R"({"ninja_id":7,"AttackType":1})";
  ptc::NinjaTeamConfig teams;
  // a_team has four entries with an empty one among them, and two of its three complete teammates
  // are carried. b_team has an empty entry before a complete one and gives no text.
  ASSERT_TRUE(teams.from_json(R"({"bg_g_index":8,"sub_g_index":9,"last_team":{)" + lead +
                              R"(,"use_token":1,"teammate":[)" + mate + "]},\"a_team\":{" + lead + ",\"teammate\":[" +
                              mate + ",{}," + mate + "," + mate + "]},\"b_team\":{" + lead + ",\"teammate\":[{}," +
                              mate + "]}}"));
  ptc::NinjaCardArenaEntity last, a;
  ASSERT_TRUE(last.from_json(ninjaTeamText(teams, lastTeam).value()) &&
              a.from_json(ninjaTeamText(teams, teamA).value()));
  // Names change on the way: ninja_id becomes RoleIndex, star_level RoleLevel and the skin's pos
  // Skin. Map and Substitution come from bg_g_index and sub_g_index, which belong to the whole
  // configuration and not to the team.
  const auto& sent = last.get_lead();
  EXPECT_THAT((std::array{sent.get_RoleIndex(), sent.get_RoleLevel(), sent.get_Skin(), sent.get_Map(),
                          sent.get_Substitution()}),
              ElementsAre(4, 3, 6, 8, 9));
  EXPECT_EQ(last.get_use_token(), 1);
  // a_team says nothing of a token, which reads as -1 and not as 0.
  EXPECT_EQ(a.get_use_token(), -1);
  ASSERT_EQ(a.get_teammate().size(), 2u);
  EXPECT_EQ(a.get_teammate()[1].get_RoleIndex(), 7);
  EXPECT_FALSE(ninjaTeamText(teams, teamB));
  // The same team gave a text above; with its teammates removed, the lead alone is not enough.
  ptc::NinjaTeamEntity alone = teams.get_last_team();
  alone.get_teammate().clear();
  teams.set_last_team(alone);
  EXPECT_FALSE(ninjaTeamText(teams, lastTeam));
}

using ArenaJoinWalk = ByEachInput<ArenaJoinTest>;
INSTANTIATE_FOR_EACH_INPUT(ArenaJoinWalk);

TEST_P(ArenaJoinWalk, ChoosesRegionsWaitsAndLeavesTheQueuesThatTheLobbyNames) {
  ASSERT_TRUE(open(44, arena) && choose(tr("arena_start_btn_title")));
  ASSERT_TRUE(waitFor<ArenaServerDialog>() && choose("华东"));
  lookAt("regions");
  ASSERT_TRUE(choose(tr("arena_select_server_finish_lab")));
  ASSERT_TRUE(waitFor<ArenaWaitDialog>() && waitFor([] { return queues() == 3; }));
  const NLS::Join& join = NLS::getInstance()->GetLastJoin();
  EXPECT_THAT(join.regionIds, ElementsAre(1, 3, 4));
  // Game 10, fight game 110 and room type 0 are those of the entry that opened the arena.
  EXPECT_THAT((std::array<int, 5>{join.gameId, join.gameMode, join.payment, join.fightGameId, join.roomType}),
              ElementsAre(10, 5, 4, 110, 0));
  lookAt("waiting");
  press(Press::back);
  // Back must not close this dialog, or the search would go on unseen.
  ASSERT_TRUE(client.find<ArenaWaitDialog>());

  // Changes the stored choice to a region that isn't queued for. Quitting has to leave 1, 3 and 4
  // as the lobby reports them; going by the stored choice would miss all three.
  UserProfile::setSelectArenaServer("2");
  ASSERT_TRUE(choose(tr("arean_quit_queue")));
  EXPECT_TRUE(waitFor([] { return queues() == 0; }));
  // The pending battle must go with the queues, seen here by a game id below 1.
  EXPECT_LT(Pending::_arenaGameEntity.get_game_id(), 1);
}

TEST_F(ArenaJoinTest, QuittingBeforeTheLobbyHasNamedTheQueuesLeavesThoseJustJoined) {
  ASSERT_TRUE(open(44, arena));
  // An older report that names region 2 alone. It is what NLS still knows when the quit comes, so
  // the quit can't rely on it for regions 1 and 3.
  DiriziDara::NlsUserQueueInfo earlier;
  earlier.arenaQueues.emplace_back().regionId = 2;
  hear<I_NlsNotify::kQueueInfo>(earlier);
  ASSERT_EQ(queues(), 1u);

  NLS::getInstance()->JoinQueue({.regionIds = {1, 3}, .gameId = 10, .gameMode = DiriziDara::kModeBattle});
  screens::showArenaWait(1, 2);
  // Clicked directly and with no client.run() since the join, as running the client could bring
  // the lobby's new report first.
  auto* quit = dynamic_cast<Widget*>(client.findByText(tr("arean_quit_queue")));
  ASSERT_TRUE(quit);
  quit->click();
  // Asks the lobby itself instead of reading the stored report. The optional tells "not answered
  // yet" from an answer of zero queues.
  std::optional<size_t> left;
  NLS::getInstance()->WhetherAtQueue([&](const auto& games) { left = games.queueInfo.arenaQueues.size(); });
  ASSERT_TRUE(waitFor([&] { return left.has_value(); }));
  EXPECT_EQ(left, 0u);
}

TEST_F(ArenaJoinTest, WithoutTheLobbyTheSearchGoesOn) {
  ASSERT_TRUE(open(44, arena));
  screens::showArenaWaitFor(1, 1, "游戏");
  const auto lobby = DiriziDara::GetService();
  DiriziDara::SetService(nullptr);  // or the client would be back in the lobby at once
  NLS::getInstance()->Stop();
  ASSERT_TRUE(choose(tr("arean_quit_queue")));
  // Without a link the lobby can't be told of the quit, so the search still counts as running and
  // its dialog stays.
  EXPECT_TRUE(client.find<ArenaWaitDialog>());
  DiriziDara::SetService(lobby);
}

TEST_F(ArenaJoinTest, AsksBeforeItJoins) {
  ASSERT_TRUE(open(44, arena));
  // Presses back whether or not the question came, so that the next call starts from the arena
  // again.
  const auto asks = [this](const std::string& button, const std::string& question) {
    const bool asked = choose(button) && waitForText(question);
    press(Press::back);
    return asked;
  };
  UserProfile::setSelectArenaServer("1");
  // One region chosen out of three fast ones counts as few. Below, a lone region at 100 kbps
  // counts as bad, and an empty list leaves nothing to choose from.
  Server::getInstance()->SetRegionArray({region(1, 9000), region(2, 9000), region(3, 9000)});
  EXPECT_TRUE(asks(tr("arena_start_btn_title"), tr("arena_testserver_less_tips")));
  Server::getInstance()->SetRegionArray({region(2, 100)});
  EXPECT_TRUE(asks(tr("arena_start_btn_title"), tr("arena_server_status_bad_tips")));
  Server::getInstance()->SetRegionArray({});
  EXPECT_TRUE(asks(tr("arena_reselect_server_lab"), tr("arena_noselect_server_tips")));
  EXPECT_EQ(queues(), 0u);
}

TEST_F(ArenaJoinTest, TwoQuickTapsAskForTheRegionsOnce) {
  ASSERT_TRUE(open(44, arena));
  // Read before the first tap, which may change the screen. No client.run() stands between the
  // taps, so the second comes before the client has moved on.
  const Point regions = client.findByText(tr("arena_reselect_server_lab"))->getWorldBoundingBox().center();
  for (int tap = 0; tap < 2; ++tap) client.touchDown(regions), client.touchUp();
  ASSERT_TRUE(waitFor<ArenaServerDialog>());
  EXPECT_EQ(count<ArenaServerDialog>(), 1);
}

TEST_F(ArenaJoinTest, NoPressThatWaitedForTheQuestionLeavesTheQueues) {
  ASSERT_TRUE(loggedIn());
  NLS::getInstance()->JoinQueue({.regionIds = {1, 3}, .gameId = 10, .gameMode = DiriziDara::kModeBattle});
  ASSERT_TRUE(waitFor([] { return queues() == 2; }) && open(44, arena));
  // With two queues running, this button brings the question whether to leave them. A tap that was
  // already on its way must not answer it.
  client.tap(client.findByText(tr("arena_reselect_server_lab")));
  EXPECT_TRUE(outlastsEarlyTap(client, tr("arean_quit_queue")));
}

TEST_F(ArenaJoinTest, APhoneThatIsNotAllowedLeavesNoQueueForABattleThatCostsAToken) {
  ASSERT_TRUE(loggedIn());
  const NLS::Join fight{.regionIds = {1}, .gameId = 10, .gameMode = DiriziDara::kModeBattle};
  NLS::getInstance()->JoinQueue(fight);
  ASSERT_TRUE(waitFor([] { return queues() == 1; }));
  // Differs from the first battle in game and token, so the game id in the lobby's report tells
  // which of the two stands: 10 at the end means that the first queue wasn't left.
  NLS::Join other = fight;
  other.gameId = 11;
  other.text3 = R"({"use_token":1})";
  NLS::getInstance()->JoinQueue(other);
  ASSERT_TRUE(waitForText(tr("arean_quit_queue")));
  // Refuses every press from here on, so choosing to quit may neither leave the queue nor join the
  // other battle.
  screens::refusesPress = [] { return true; };
  ASSERT_TRUE(choose(tr("arean_quit_queue")));
  settle();
  EXPECT_EQ(NLS::getInstance()->GetLastUserQueueInfo().gameInfo.gameId, 10);
}

TEST_F(ArenaJoinTest, TimeThatHasRunOutIsBoughtFirst) {
  client.web.withState([](demo::State& state) { state.owned[10] = 1; });
  ASSERT_TRUE(open(44, arena));
  // Replaces the purchase dialog and picks the first offer for gold at once, so that the test sees
  // just what follows a choice.
  screens::showBuyGame = [](Node*, const ChargePoints& offers, auto onChoice, bool, bool) {
    onChoice(saleOf(offers.at(0)), Currency::gold);
  };
  ASSERT_TRUE(choose(tr("arena_start_btn_title")) && choose(tr("game_trail_buy_buy_buy")));
  ASSERT_TRUE(waitForRequest("money/purchase"));
  // The purchase has to be answered before the second start, which then leads on to the regions.
  settle();
  ASSERT_TRUE(choose(tr("arena_start_btn_title")));
  EXPECT_TRUE(waitFor<ArenaServerDialog>());
}

TEST_F(ArenaJoinTest, AnotherGamesQueueIsNoBattles) {
  ASSERT_TRUE(open(44, arena));
  UserProfile::setSelectArenaServer("1");
  // A queue for a single game. Its successful result must not open the waiting dialog, although a
  // region for battles is stored.
  NLS::getInstance()->SendJoin({.regionIds = {1}, .gameId = 1, .gameMode = DiriziDara::kModeSingle});
  const Heard dialogs(events::DIALOG_ENTER_EVENT);
  hear<I_NlsNotify::kJoinQueueResult>({0, ""});
  EXPECT_EQ(dialogs.count, 0);
}

TEST_F(ArenaJoinTest, TheRecordThatAStartReadsNamesTheGame) {
  ASSERT_TRUE(loggedIn());
  // The refusal leaves the arena without its record at opening, so start has to read it before
  // there is a game to buy.
  client.web.refuseNext("Fight/fight_game_record", 1, "维护中");
  client.web.withState([](demo::State& state) { state.owned[10] = 1; });
  ASSERT_TRUE(open(44, arena) && choose(tr("arena_start_btn_title")) && choose(tr("game_trail_buy_buy_buy")));
  EXPECT_TRUE(waitFor<BuyGameDialog>());
}

TEST_F(ArenaJoinTest, OnlyOneWaitingDialogStands) {
  ASSERT_TRUE(loggedIn());
  for (int attempt = 0; attempt < 3; ++attempt) {
    screens::showArenaWaitFor(77, 1, "游戏");
    client.run(0.1);  // the refused one ends
  }
  EXPECT_EQ(count<ArenaWaitDialog>(), 1);
  // Code 0 makes this a valid answer: with a queue in it the dialog stays, with none it closes.
  DiriziDara::NlsRunningGames games;
  games.code = 0;
  games.queueInfo.arenaQueues.emplace_back();
  hear<I_NlsNotify::kRunningGames>(games);
  EXPECT_EQ(count<ArenaWaitDialog>(), 1);
  hear<I_NlsNotify::kRunningGames>();
  EXPECT_EQ(count<ArenaWaitDialog>(), 1) << "an error says nothing of the queue";
  games.queueInfo.arenaQueues.clear();
  hear<I_NlsNotify::kRunningGames>(games);
  EXPECT_EQ(count<ArenaWaitDialog>(), 0);
  // The rule of one dialog has to let go when the dialog closes, or no later search could show.
  screens::showArenaWaitFor(1, 1, "游戏");
  EXPECT_EQ(count<ArenaWaitDialog>(), 1);
}

TEST_F(ArenaJoinTest, ARegionThatIsGoneHasNoSpeedAndNothingTickedIsRefused) {
  ASSERT_TRUE(loggedIn());
  // Region 77 is ticked though no list knows it. Its row is found by the dash in place of a speed,
  // and choosing it takes away the only tick.
  ArenaServerDialog::create({77}, {})->show();
  ASSERT_TRUE(choose("-") && choose(tr("arena_select_server_finish_lab")));
  EXPECT_TRUE(waitForText(tr("arena_noselect_server_toast_tips")));
  EXPECT_TRUE(client.find<ArenaServerDialog>());
}

}  // namespace
