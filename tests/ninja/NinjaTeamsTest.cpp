/*
 * Walks the client from the arena hall through choosing a lead, skins and helpers to saving a team
 * and joining a fight, with a demo service answering its requests. The fixture opens the arena and
 * finds cards, and what the client last sent to the lobby is parsed back into a team, so a test
 * compares the taps made with the data that went out. Prepared answers and refusals wait for the
 * next request of their name, so they are queued before the tap that sends it. The first test
 * needs no client and checks the rules for candidates on plain objects.
 */
#include "arena/hall/GameCardArenaScene.h"
#include "arena/join/ArenaWaitDialog.h"
#include "core/entries/Input.h"
#include "core/entries/Ninja.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "demo/world/Ninjas.h"
#include "lobby/NLS.h"
#include "lobby/join/BuyTokenDialog.h"
#include "ninja/cards/NinjaListItemLayout.h"
#include "ninja/teams/FirestEnterSelectNinjaDialog.h"
#include "ninja/teams/NinjaArenaSelectPlaygroudSubstituteDialog.h"
#include "ninja/teams/NinjaSelectRoleScene.h"
#include "ninja/teams/NinjaSelectSkinDialog.h"
#include "ninja/teams/NinjaTeamDialog.h"
#include "ninja/teams/SelectItemDialog.h"
#include "ninja/teams/SelectNinjaHelperTypeDialog.h"
#include "ninja/teams/SelectSpecialNinjaScene.h"
#include "streaming/demo/DemoService.h"
#include "support/Finding.h"
#include "support/WholeClientTest.h"
#include "ui/focus/FocusManager.h"

using testing::ElementsAre;

namespace {

// Bad JSON marks the test as failed, with the text in the message, yet a team is still returned.
// EXPECT is needed here because ASSERT can't be used in a function that returns a value.
ptc::NinjaCardArenaEntity teamOf(const std::string& json) {
  ptc::NinjaCardArenaEntity team;
  EXPECT_TRUE(team.from_json(json)) << json;
  return team;
}

TEST(NinjaTeamTest, OffersLeadsFirstAndThenOtherGroupsAndCarriesTheWornSkins) {
  std::vector<Ninja> all(4);
  // The ids 1 to 4 get the groups 0, 0, 1, 1, and only ninja 4 is a support. Each wears the skin
  // at pos 7, which is second in its list, so code that took the first skin or the list index
  // would be found out.
  for (int i = 0; i < 4; ++i)
    all[i].from_json(
        sf(R"({"ninja_id":%d,"self_group":%d,"is_support":%d,"skins":[{"pos":1},{"pos":7}],"skin":{"pos":7}})", i + 1,
           i / 2, i == 3 ? 1 : 0));
  NinjaTeam team;
  const auto offered = [&] {
    std::vector<int> ids;
    for (const Ninja& ninja : team.candidatesAmong(all)) ids.push_back(ninja.get_ninja_id());
    return ids;
  };
  // Without a lead the support ninja 4 is held back. Once ninja 1 leads, ninja 2 drops out for
  // sharing group 0, and ninja 4 may join as a helper.
  EXPECT_THAT(offered(), ElementsAre(1, 2, 3));
  team.add(all[0]);
  EXPECT_THAT(offered(), ElementsAre(3, 4));
  team.add(all[3]);
  // The round trip through JSON shows that both members keep skin 7 and that unsaid arrives as -1
  // in use_token, which differs from the 0 and 1 that real fights send.
  const auto saved = teamOf(team.json({}, NinjaTeam::unsaid));
  EXPECT_THAT((std::array{saved.get_lead().get_Skin(), saved.get_teammate().at(0).get_Skin(), saved.get_use_token()}),
              ElementsAre(7, 7, -1));
}

struct NinjaTeamsTest : WholeClientTest {
  bool openArena(bool guided = false) {
    client.lobby->setPace(DiriziDara::DemoService::Pace::kStill);
    if (!open(44, R"({"room_type":1,"game_id":19,"fight_game_id":119})")) return false;
    // Set in both cases, so that no test depends on what the profile held before. It has to happen
    // before the ninja screen opens.
    UserProfile::setFirestEnterSelectNinjaDialog(guided);
    return true;
  }
  /// The uppermost card of the ninja in this skin.
  NinjaListItemLayout* card(int id, int skin = 0) {
    // Looked up anew on each poll, so the result is the card of the last poll, or null once the
    // wait has run out. The skin's id is compared, not the ninja's, which lets the same search
    // find a ninja's other skins in the skin dialog.
    NinjaListItemLayout* found = nullptr;
    waitFor([&] {
      found = findWhere<NinjaListItemLayout>(client, [=](const NinjaListItemLayout& card) {
        return card.getOrignData().get_skin().get_skin_id() == demo::skinId(id, skin);
      });
      return found;
    });
    settle();
    return found;
  }
  // The type is a text key, not the shown text. The steps are chained, so a card that doesn't
  // appear ends the chain and the caller's ASSERT reports it.
  bool chooseHelper(int id, const char* type) { return choose(card(id)) && choose(tr(type)) && next(); }
  bool next() { return choose(tr("common_next")); }
  bool chooseRegions() { return choose(tr("arena_select_server_finish_lab")); }
  // Holds the team of this test only after a join has been sent, so callers wait for the
  // ArenaWaitDialog first.
  static ptc::NinjaCardArenaEntity fighters() { return teamOf(NLS::getInstance()->GetLastJoin().text3); }
};

using NinjaTeamsWalk = ByEachInput<NinjaTeamsTest>;
INSTANTIATE_FOR_EACH_INPUT(NinjaTeamsWalk);

TEST_P(NinjaTeamsWalk, BuildsATeamSavesItAndFightsWithItOnAnotherPlayground) {
  ASSERT_TRUE(openArena() && choose(tr("ninja_car_team_btn_title")) && card(4));
  lookAt("empty");
  // For the lead, going on leads to the skins, where card(4, 1) is the same ninja in another skin.
  // For helpers the choice of a type comes instead.
  ASSERT_TRUE(choose(card(4)) && next() && client.find<NinjaSelectSkinDialog>());
  ASSERT_TRUE(choose(card(4, 1)));
  lookAt("skin");
  ASSERT_TRUE(next() && choose(card(1)) && choose(tr("ninja_helper_defense_lab")));
  lookAt("type");
  // Reselecting takes back the helper chosen last: ninja 2 goes, ninja 1 stays, and ninja 8 fills
  // the place. That is why the fight below has two teammates with 8 as the second.
  ASSERT_TRUE(next() && chooseHelper(2, "ninja_helper_attack_lab") && choose(tr("ninja_reselect_role_btn_title")));
  ASSERT_TRUE(chooseHelper(8, "ninaj_helper_balance_lab"));
  lookAt("full");
  ASSERT_TRUE(choose(tr("ninja_setdefault_btn_title")) && choose(tr("ninja_team_b_lab")));
  ASSERT_TRUE(waitFor<GameCardArenaScene>());
  EXPECT_EQ(lastRequest("G16/save_team").text("team"), "b_team");

  ASSERT_TRUE(choose(tr("ninja_startgame_btn_title")) && waitFor<NinjaTeamDialog>());
  lookAt("teams");
  ASSERT_TRUE(choose(tr("ninja_moresetting_btn_title")) && waitFor<NinjaArenaSelectPlaygroudSubstituteDialog>());
  // The two slots are told apart by their width alone: 610 for the playground and 310 for the
  // substitute.
  const auto slot = [&](float width) {
    return findWhere<Tile>(client, [=](const Tile& tile) { return tile.getContentSize().width == width; });
  };
  ASSERT_TRUE(choose(slot(610)) && waitFor<SelectPlaygroudDialog>());
  lookAt("playgrounds");
  ASSERT_TRUE(choose("云顶山门") && choose(slot(310)) && choose("稻草人") && choose(tr("common_sure")));
  ASSERT_TRUE(waitForText(tr("ninja_playgroud_perpetual_lab")));
  lookAt("substitutes");
  // The substitute is pressed a second time: the first press led to a confirmation, after which
  // the perpetual label appeared, and this one picks it for the setting.
  ASSERT_TRUE(choose("稻草人"));
  lookAt("setting");
  ASSERT_TRUE(choose(tr("common_sure")) && waitUntilGone<NinjaArenaSelectPlaygroudSubstituteDialog>());

  ASSERT_TRUE(choose(tr("ninja_team_b_lab")) && chooseRegions() && waitFor<ArenaWaitDialog>());
  const auto team = fighters();
  const auto& lead = team.get_lead();
  // Role 4 and skin 1 come from the cards, map 1 and substitution 1 from the setting made in the
  // dialog just before.
  EXPECT_THAT((std::array{lead.get_RoleIndex(), lead.get_Skin(), lead.get_Map(), lead.get_Substitution()}),
              ElementsAre(4, 1, 1, 1));
  ASSERT_EQ(team.get_teammate().size(), 2u);
  EXPECT_EQ(team.get_teammate()[1].get_RoleIndex(), 8);
  EXPECT_EQ(team.get_teammate()[1].get_AttackType(), 2);
}

TEST_F(NinjaTeamsTest, LookingAtTheSettingKeepsWhatAnotherDeviceHasChosen) {
  ASSERT_TRUE(openArena() && choose(tr("ninja_startgame_btn_title")) && waitFor<NinjaTeamDialog>());
  // Queued once the team dialog is up, so that the setting dialog is the one that reads it. Saving
  // must send back 2 and 3 unchanged although nothing was touched.
  client.web.answerNext("G16/select_ninjas", R"({"ret":0,"info":{"setting":{"bg_id":2,"sub_id":3}}})");
  ASSERT_TRUE(choose(tr("ninja_moresetting_btn_title")) && waitFor<NinjaArenaSelectPlaygroudSubstituteDialog>());
  client.web.refuseNext("G16/save_setting", 1, "已过期");
  ASSERT_TRUE(choose(tr("common_sure")) && waitForRequest("G16/save_setting"));
  EXPECT_EQ(lastRequest("G16/save_setting").number("bg_id"), 2);
  EXPECT_EQ(lastRequest("G16/save_setting").number("sub_id"), 3);
  EXPECT_TRUE(waitForRequest("G16/select_ninjas", 2)) << "what has expired isn't offered any more";
}

TEST_F(NinjaTeamsTest, ADoubleTapTakesOneNinja) {
  ASSERT_TRUE(openArena() && choose(tr("ninja_car_team_btn_title")) && card(1));
  // Read once, because after the first tap another card may lie at this place, and the second tap
  // has to hit the same spot.
  const Point place = card(1)->getWorldBoundingBox().center();
  // No time passes between the taps, so the second must be ignored. Half a second later a tap at
  // the same place counts again and opens the dialog for the next ninja.
  client.tap(place), client.tap(place);
  EXPECT_FALSE(client.find<Dialog>()) << "the choice of the next one's skin or type";
  client.run(0.5);
  client.tap(place);
  EXPECT_TRUE(client.find<Dialog>());
}

TEST_F(NinjaTeamsTest, TheGuideLeadsToAFullTeamAndHasNoWayBack) {
  by = By::keys;
  ASSERT_TRUE(openArena(true) && choose(tr("ninja_startgame_btn_title")) && waitFor<FirestEnterSelectNinjaDialog>());
  lookAt("guide-lead");
  UserProfile::setFirestEnterSelectNinjaDialog(false);  // another screen's guide has ended
  for (const int helper : {0, 1}) {
    // The first round needs one press more, to take the lead. In both rounds the back press must
    // leave the type dialog standing.
    if (helper == 0) press(Press::enter);
    press(Press::enter);
    press(Press::back);
    ASSERT_TRUE(client.find<SelectNinjaHelperTypeDialog>());
    lookAt("guide-type");
    ASSERT_TRUE(next());
  }
  client.run(0.5);
  lookAt("guide-done");
  // Turned on again so that the last checks can see that leaving the finished guide is what clears
  // it.
  UserProfile::setFirestEnterSelectNinjaDialog(true);
  press(Press::back);
  EXPECT_FALSE(client.find<FirestEnterSelectNinjaDialog>());
  EXPECT_FALSE(UserProfile::isFirestEnterSelectNinjaDialog());
  EXPECT_TRUE(client.find<NinjaSelectRoleScene>() && shows(tr("ninja_cutom_team_lab")));
}

TEST_F(NinjaTeamsTest, TheGuideEndsWhereItPointsAtNobodyWhoCanJoin) {
  by = By::keys;
  ASSERT_TRUE(openArena());
  // The guide's second card leads to the special ninjas, or to a third ninja who has no skin.
  for (const std::string third : {"", R"(,{"ninja_id":3,"self_group":3})"}) {
    UserProfile::setFirestEnterSelectNinjaDialog(true);
    client.web.answerNext("G16/select_ninjas", R"({"ret":0,"info":{"ninjas":[
        {"ninja_id":1,"self_group":1,"is_support":0,"skins":[{"default":1}]},{"ninja_id":2,"self_group":2})" +
                                                   third + "]}}");
    ASSERT_TRUE(choose(tr("ninja_car_team_btn_title")) && waitFor<FirestEnterSelectNinjaDialog>());
    settle();
    press(Press::enter, 2);
    // The two waits return pointers to unrelated types, so each is made a bool before the
    // conditional operator can join them.
    ASSERT_TRUE(third.empty() ? !!waitFor<SelectSpecialNinjaScene>() : !!waitFor<NinjaSelectSkinDialog>());
    settle();
    press(Press::back);
    ASSERT_TRUE(waitFor<NinjaSelectRoleScene>());
    ASSERT_FALSE(client.find<Dialog>());
    // Goes back to the hall, so that the second round starts from the same screen as the first.
    press(Press::back);
    ASSERT_TRUE(waitFor<GameCardArenaScene>());
  }
}

TEST_F(NinjaTeamsTest, ATeamForAnEmptySlotIsSavedThoughItsScreenLeavesAtOnce) {
  ASSERT_TRUE(openArena() && choose(tr("ninja_startgame_btn_title")) && choose(tr("ninja_team_a_lab")));
  UserProfile::setSelectArenaServer("1");
  ASSERT_TRUE(choose(card(1)) && chooseHelper(2, "ninja_helper_attack_lab"));
  ASSERT_TRUE(choose(tr("ninja_startgame_btn_title")));
  press(Press::back);                           // it asks again the next time
  // Replaced for the whole program, hence put back right after the one press that has to be
  // refused.
  screens::refusesPress = [] { return true; };  // by a phone that the user hasn't allowed
  ASSERT_TRUE(choose(tr("ninja_startgame_btn_title")) && choose(tr("common_sure")));
  screens::refusesPress = [] { return false; };
  ASSERT_TRUE(choose(tr("ninja_startgame_btn_title")) && choose(tr("common_sure")));
  ASSERT_TRUE(waitFor<ArenaWaitDialog>() && waitForRequest("G16/save_team"));
  EXPECT_FALSE(client.find<NinjaSelectRoleScene>());
  // An ordinary team costs no token, so 0 is sent, not the -1 of an unsaid choice.
  EXPECT_EQ(fighters().get_use_token(), 0);
  client.web.withState([](demo::State& state) {
    const ptc::NinjaTeamConfig teams = demo::ninjaTeams(state);
    // The demo service must hold the team twice: in slot A, from which the screen was opened, and
    // as the last team that fought.
    EXPECT_EQ(teams.get_a_team().get_lead().get_ninja_id(), 1);
    EXPECT_EQ(teams.get_last_team().get_lead().get_ninja_id(), 1);
  });
}

TEST_F(NinjaTeamsTest, TheGridFollowsTheFocusAndKeepsItWhenItShrinks) {
  by = By::keys;
  client.web.withState([](demo::State& state) {
    // One star for each ninja fills the grid with enough rows to scroll.
    for (const demo::Ninja& ninja : demo::kNinjas) state.part<demo::NinjaHoldings>().stars[ninja.id] = 1;
  });
  ASSERT_TRUE(openArena() && choose(tr("ninja_car_team_btn_title")) && card(1));
  press(Press::down, 2);
  ASSERT_TRUE(card(10)->isFocused());
  // 125 is also the lower edge of the area checked below, so the focused row has been scrolled
  // fully into view. After the lead is taken the grid shrinks, and the focus must still lie within
  // that area.
  EXPECT_NEAR(card(10)->getWorldBoundingBox().y, 125, 1);
  press(Press::enter);
  press(Press::enter);
  ASSERT_TRUE(next());
  const Widget* focused = FocusManager::GetFocusWidget();
  ASSERT_TRUE(focused);
  EXPECT_TRUE(Rect(90, 125, 1030, 797).contains(focused->getWorldBoundingBox().center()));
}

TEST_F(NinjaTeamsTest, LongSkillsEndOnTheScreen) {
  // Eighty wide letters without a space give no place to break between words, the hardest case for
  // the right edge at 1920.
  const std::string skill(80, 'W'), ultraSkill(80, 'M');
  client.web.answerNext("G16/select_ninjas", sf(R"({"ret":0,"info":{"ninjas":[{"ninja_id":1,"is_support":0,"skins":[
                           {"skin_id":%d,"default":1,"skill":"%s","ultra_skill":"%s"}]}]}})",
                                                demo::skinId(1, 0), skill, ultraSkill));
  ASSERT_TRUE(openArena() && choose(tr("ninja_car_team_btn_title")) && choose(card(1)));
  for (const std::string& text : {skill, ultraSkill}) {
    ASSERT_TRUE(shows(text));
    EXPECT_LE(client.findByText(text)->getWorldBoundingBox().right(), 1920);
  }
}

TEST_F(NinjaTeamsTest, WithoutTheLobbyTheTeamStays) {
  ASSERT_TRUE(openArena() && choose(tr("ninja_car_team_btn_title")));
  ASSERT_TRUE(choose(card(1)) && chooseHelper(2, "ninja_helper_attack_lab") && choose(tr("ninja_startgame_btn_title")));
  // Kept to be put back later, since the client can only reconnect once there is a service again.
  const auto lobby = DiriziDara::GetService();
  DiriziDara::SetService(nullptr);  // or the client would be back in the lobby at once
  NLS::getInstance()->Stop();
  // The regions can be chosen, but the join has nowhere to go, so the team screen stays. After
  // reconnecting, the start button alone is enough to fight with the same lead.
  ASSERT_TRUE(chooseRegions());
  ASSERT_TRUE(client.find<NinjaSelectRoleScene>());
  DiriziDara::SetService(lobby);
  ASSERT_TRUE(waitFor([] { return NLS::getInstance()->WhetherRunning(); }));
  ASSERT_TRUE(choose(tr("ninja_startgame_btn_title")) && waitFor<ArenaWaitDialog>());
  EXPECT_EQ(fighters().get_lead().get_RoleIndex(), 1);
}

TEST_F(NinjaTeamsTest, SpecialNinjasFightForATokenAndBothScreensLeave) {
  ASSERT_TRUE(openArena() && choose(tr("ninja_car_team_btn_title")) && card(1));
  // The card with an id below 1 stands for no ninja but leads to the special ones.
  ASSERT_TRUE(choose(findWhere<NinjaListItemLayout>(
      client, [](const NinjaListItemLayout& card) { return card.getOrignData().get_ninja_id() < 1; })));
  ASSERT_TRUE(waitFor<SelectSpecialNinjaScene>() && choose(card(10)) && choose(card(10, 2)) && next());
  ASSERT_TRUE(chooseHelper(11, "ninja_helper_attack_lab"));
  ASSERT_TRUE(choose(tr("ninja_buy_token_btn_title")) && waitFor<BuyTokenDialog>());
  ASSERT_TRUE(choose(tr("spanspec_buy_ten_token_lab")) && waitForText("x10"));
  client.run(0.4);
  // Comes 0.4 seconds after the purchase shows, too soon to count, so no dialog may open.
  ASSERT_TRUE(choose(tr("ninja_startgame_btn_title")));  // meant for "buy"
  EXPECT_FALSE(client.find<Dialog>());
  lookAt("special");
  client.run(1);
  ASSERT_TRUE(choose(tr("ninja_reselect_role_btn_title")));
  // The press itself succeeds but starts nothing, because the helper has just been taken back.
  ASSERT_TRUE(choose(tr("ninja_startgame_btn_title")));  // locked, with the lead alone
  ASSERT_TRUE(chooseHelper(11, "ninja_helper_attack_lab") && choose(tr("ninja_startgame_btn_title")));
  ASSERT_TRUE(chooseRegions() && waitFor<ArenaWaitDialog>());
  // The hall is found again under the wait, so the special screen and the one below it have both
  // gone.
  EXPECT_TRUE(client.find<GameCardArenaScene>());
  EXPECT_EQ(fighters().get_use_token(), 1);
  EXPECT_EQ(fighters().get_lead().get_Skin(), 2);
}

}  // namespace
