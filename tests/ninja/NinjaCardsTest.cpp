/*
 * Tests the ninja collection from its plain rules up to whole walks through the client. The first
 * tests call functions on ninjas parsed from JSON. The others log in to a demo server, open the
 * collection and press, touch or move the focus as a player would, then check what is shown, asked
 * for or focused. Many change the server's state or queue a reply behind the client's back, and
 * such a change has to come before the request that should meet it.
 */
#include "core/NodeTools.h"
#include "core/entries/Ninja.h"
#include "core/events/Pay.h"
#include "core/screen/NorvaScene.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "demo/world/Ninjas.h"
#include "ninja/cards/BuyPlaygroudOrSubstituteDialog.h"
#include "ninja/cards/NinjaListItemLayout.h"
#include "ninja/collection/BuyNinjaSelectSkinDialog.h"
#include "ninja/collection/LevelUpDialog.h"
#include "ninja/collection/NinjaSkinItem.h"
#include "ninja/collection/RecruitDialog.h"
#include "ninja/collection/ShatterSprite.h"
#include "ninja/store/OfferLists.h"
#include "ninja/store/PurchaseDialogs.h"
#include "support/Finding.h"
#include "support/WholeClientTest.h"
#include "ui/dialog/PictureGuide.h"
#include "ui/focus/FocusManager.h"

using testing::ElementsAre;

namespace {

// A parse failure marks the test as failed but does not end it; the caller still gets the ninja as
// far as it was filled.
Ninja ninjaOf(const std::string& json) {
  Ninja ninja;
  EXPECT_TRUE(ninja.from_json(json));
  return ninja;
}

TEST(NinjaRulesTest, OneGameCountsItsStarsInTiers) {
  // In game 16 the level is both tier and star count. In game 166 the stars start again after
  // every five: level 7 shows 2, level 10 shows 5. The tier rises only with the fifth star, so 5
  // and 7 are both tier 1 and 10 is tier 2. There an upgrade recruits from 0, 5 and 10, where a
  // row of stars is empty or full.
  const struct {
    int game, level, tier, stars;
    bool recruits;
  } cases[] = {{16, 0, 0, 0, true},   {16, 5, 5, 5, false}, {16, 6, 6, 6, false},  {166, 0, 0, 0, true},
               {166, 4, 1, 4, false}, {166, 5, 1, 5, true}, {166, 7, 1, 2, false}, {166, 10, 2, 5, true}};
  for (const auto& [game, level, tier, stars, recruits] : cases)
    EXPECT_EQ(std::tuple(starTier(game, level), starsShown(game, level), upgradeRecruits(game, level)),
              std::tuple(tier, stars, recruits))
        << game << " " << level;
}

TEST(NinjaRulesTest, SkinsThatAreOwnedLongestComeFirst) {
  std::vector<int> order, usable;
  // The default skin leads, then the permanent one, then the others by falling valid_time: 50, 1,
  // 0. The one with 0 is still listed but not usable.
  for (const NinjaSkin& skin : skinsInDisplayOrder(ninjaOf(
           R"({"skins":[{"pos":0,"valid_time":0},{"pos":1,"valid_time":1},{"pos":2,"permanent":1},
                        {"pos":3,"valid_time":50},{"pos":4,"default":1}]})"))) {
    order.push_back(skin.get_pos());
    if (isUsable(skin)) usable.push_back(skin.get_pos());
  }
  EXPECT_THAT(order, ElementsAre(4, 2, 3, 1, 0));
  EXPECT_THAT(usable, ElementsAre(4, 2, 3, 1));
}

TEST(NinjaRulesTest, ASkinWithoutAPriceIsNeitherUsableNorForSale) {
  const Ninja ninja = ninjaOf(R"({"skins":[{"chargepoint":{"gold":20}},{}]})");
  for (const NinjaSkin& skin : ninja.get_skins()) {
    EXPECT_FALSE(isUsable(skin));
    // Covers both skins at once: the first has a price and must be for sale, the empty one must
    // not.
    EXPECT_EQ(isForSale(skin), skin.has_chargepoint());
  }
}

TEST(RecruitPictureTest, IsGreyAndNeedsPicturesOfOneSize) {
  const auto ground = Image::fromPixels({255, 0, 0, 255, 255, 0, 0, 255}, 2, 1);
  const auto ninja = Image::fromPixels({0, 255, 0, 255, 0, 255, 0, 0}, 2, 1);
  // The ninja's first pixel is opaque green and covers the red; its second is transparent and lets
  // the red through. Weighted to grey, green gives 0.587 * 255, cut to 149, and red 0.299 * 255,
  // cut to 76. Alpha stays 255.
  EXPECT_THAT(RecruitDialog::CopoundImage(ground.get(), ninja.get())->pixels(),
              ElementsAre(149, 149, 149, 255, 76, 76, 76, 255));
  EXPECT_FALSE(RecruitDialog::CopoundImage(ground.get(), Image::fromPixels({0, 0, 0, 0}, 1, 1).get()));
  EXPECT_FALSE(RecruitDialog::CopoundImage(ground.get(), nullptr));
}

struct MyNinjasTest : WholeClientTest {
  // Returns false instead of asserting, because gtest's ASSERT macros work only in functions that
  // return void. The guide's flag is set before the page opens, since a guide would otherwise lie
  // over the list and take the presses.
  bool openCollection(int game = 16, bool guided = false) {
    if (!loggedIn()) return false;
    UserProfile::setFirestEnterMyNinjaDialog(guided);
    screens::openMyNinjas(game, 119);
    if (!waitFor<NinjaListItemLayout>()) return false;
    client.run(1);  // until then nobody is raised
    return true;
  }
  // Finds a card by the skin id in the data it was given. The skin dialog uses the same kind of
  // card, so card(1, 2) means a tile there. Tests look a card up again after the list may have
  // changed rather than keep the pointer.
  NinjaListItemLayout* card(int id, int skin = 0) {
    return findWhere<NinjaListItemLayout>(client, [=](const NinjaListItemLayout& card) {
      return card.getOrignData().get_skin().get_skin_id() == demo::skinId(id, skin);
    });
  }
  // The card's centre decides, so one cut off at the edge may still count. A missing card counts
  // as out of view.
  bool isInView(const Node* card) {
    return card && client.find<ListView>()->getWorldBoundingBox().contains(card->getWorldBoundingBox().center());
  }
};

TEST_F(MyNinjasTest, ACardKeepsNothingOfTheNinjaBefore) {
  ASSERT_TRUE(openCollection(166, true));
  lookAt("guide");
  press(Press::enter);
  lookAt("guide-skins");
  press(Press::enter);
  ASSERT_TRUE(waitUntilGone<PictureGuide>());
  EXPECT_FALSE(UserProfile::isFirestEnterMyNinjaDialog());
  EXPECT_TRUE(waitForRequest("G166/my_ninja"));
  lookAt("tiers");
  NinjaListItemLayout* reused = card(1);
  // Neither skin is marked as in use, so the card must report -1 and not the skin of the ninja it
  // showed before.
  reused->setData(ninjaOf(R"({"ninja_id":77,"skins":[{"skin_id":5},{"skin_id":6}]})"));
  EXPECT_EQ(reused->getData().get_skin().get_skin_id(), -1);
  // The second argument picks a skin by its index: 1 is skin 6, which then comes first in the
  // card's own data, while getOrignData() still supplies the whole ninja.
  reused->setData(reused->getOrignData(), 1);
  EXPECT_EQ(reused->getData().get_skins().at(0).get_skin_id(), 6);
}

TEST_F(MyNinjasTest, TheSoulsOfAnUnrecruitedNinjaCoverNoStar) {
  ASSERT_TRUE(openCollection(166) && card(9));
  // Takes the first matching node inside card 9, or an empty Rect if there is none; hence the
  // check below that the souls have a height.
  const auto boxOf = [&](auto isMeant) {
    const Node* part = client.findIf([&](Node* node) { return ContainChild(card(9), node) && isMeant(node); });
    return part ? part->getWorldBoundingBox() : Rect();
  };
  const auto star = findPicture("ninja_166_star_empty_icon.png");
  const Rect souls = boxOf([](Node* node) { return dynamic_cast<GlyphLabel*>(node); });
  const Rect stars = boxOf([&](Node* node) {
    const auto* picture = dynamic_cast<ImageView*>(node);
    return picture && picture->getSpriteFrame() == star;
  });
  EXPECT_GT(souls.height, 0);
  // y grows upwards, so the stars' lower edge has to lie above the upper edge of the label.
  EXPECT_GT(stars.y, souls.top());
}

TEST_F(MyNinjasTest, ANinjaThatIsGoneLeavesThePanel) {
  // Queues a reply for the next request only, so it has to be called before the step that makes
  // the page ask.
  const auto answer = [this](const std::string& ninjas) {
    client.web.answerNext("G16/my_ninja", R"({"ret":0,"info":[)" + ninjas + "]}");
  };
  const std::string first = R"({"ninja_id":1,"star_level":1,"skins":[{"skin_id":1,"default":1,"name":"甲"}]})",
                    second = R"({"ninja_id":2,"star_level":1,"skins":[{"skin_id":2,"default":1,"name":"乙"}]})";
  // Covers the page with another scene and uncovers it again, upon which it reads its list anew.
  // The run in between lets the pushed scene take over first.
  const auto comeBack = [this] {
    Director::getInstance().pushScene(make<NorvaScene>());
    client.run();
    Director::getInstance().popScene();
    settle();
  };
  answer(first);
  ASSERT_TRUE(openCollection() && waitForText("甲"));
  answer(second);
  comeBack();
  EXPECT_TRUE(shows("乙") && !shows("甲"));
  // With an empty list the panel has no ninja left to show, so its name and its button must both
  // go.
  answer("");
  comeBack();
  EXPECT_FALSE(shows("乙") || shows(tr("my_ninja_getsoul_btn_title")));
}

TEST_F(MyNinjasTest, ANinjaThatAnotherDeviceHasRaisedShowsAfterTheRefusal) {
  ASSERT_TRUE(openCollection() && waitForText(tr("my_ninja_levelup_btn_title")));
  // Changed only after the list is on screen, so the client still offers an upgrade that the
  // server no longer grants.
  client.web.withState([](demo::State& state) {
    auto& holdings = state.part<demo::NinjaHoldings>();
    ++holdings.stars[1], holdings.souls[1] = 6;
  });
  // The 6 of 50 can come only from a list read after the refusal, as the client had not seen these
  // holdings before. They don't suffice for another star, so the button disappears.
  ASSERT_TRUE(choose(tr("my_ninja_levelup_btn_title")) && waitForText(sf(tr("my_ninja_ghost_lab"), 6, 50)));
  EXPECT_FALSE(shows(tr("my_ninja_levelup_btn_title")));
}

TEST_F(MyNinjasTest, WhoPressesOnWhileTheListComesRaisesNobody) {
  by = By::keys;
  client.web.withState([](demo::State& state) {
    auto& holdings = state.part<demo::NinjaHoldings>();
    // Enough souls for several stars in a row, so a press that raises nobody was ignored for its
    // timing and not for want of souls.
    holdings.stars[1] = 1, holdings.souls[1] = 999;
  });
  ASSERT_TRUE(loggedIn());
  UserProfile::setFirestEnterMyNinjaDialog(false);
  // Presses Enter and tells whether the dialog for raising opened. After a true result the dialog
  // is still open, and the next Enter goes to it.
  const auto raises = [this] {
    press(Press::enter);
    settle();
    return client.find<LevelUpDialog>() != nullptr;
  };
  screens::openMyNinjas(16, 119);
  ASSERT_TRUE(waitFor<NinjaListItemLayout>());
  // Only 0.4 seconds after the cards appear a press must do nothing; a second later the same press
  // works.
  client.run(0.4);
  EXPECT_FALSE(raises());
  client.run(1);
  ASSERT_TRUE(raises());

  // Enter confirms the star while the list that follows hangs for two seconds. Once it arrives the
  // wait starts afresh, so a press right afterwards is ignored again.
  client.web.spoilNext("G16/my_ninja", demo::Fault::Stall);
  press(Press::enter);
  client.run(2);
  client.web.endFaults();
  settle();
  EXPECT_FALSE(raises());
  client.run(1);
  ASSERT_TRUE(raises());

  hit(Press::enter);
  ASSERT_TRUE(client.runUntil([this] { return !client.find<Dialog>(); }));
  // The same 0.4 seconds that were too short after opening are enough here, because this time the
  // list was not held up.
  client.run(0.4);
  EXPECT_TRUE(raises()) << "on a quick line one star may follow the other";
}

TEST_F(MyNinjasTest, AFingerThatRestsOnTheButtonRaisesNoOtherNinja) {
  client.web.withState([](demo::State& state) { state.part<demo::NinjaHoldings>().souls[3] = 99; });
  ASSERT_TRUE(openCollection() && waitForText(tr("my_ninja_levelup_btn_title")));
  settle();
  // The first finger stays down on the button while another selects card 3. The button then stands
  // for ninja 3, so lifting the first finger must not send an upgrade.
  client.touchDown(client.findByText(tr("my_ninja_levelup_btn_title"))->getWorldBoundingBox().center(), 1);
  ASSERT_TRUE(choose(card(3)) && shows(tr("my_ninja_levelup_btn_title")));
  client.touchUp(1);
  settle();
  EXPECT_EQ(client.web.count("G16/upgrade_ninja"), 0);
}

TEST_F(MyNinjasTest, ASkinThatTheGoldDoesNotSufficeForLeadsToRecharging) {
  // Less than the skin costs, so confirming leads to recharging. Going back from there must find
  // the purchase dialog still open.
  client.web.withState([](demo::State& state) { state.gold = 10; });
  ASSERT_TRUE(openCollection() && choose(tr("my_ninja_buyskin_btn_title")) && choose(card(1, 1)));
  ASSERT_TRUE(choose(tr("common_sure")) && waitForText(tr("recharge_lab")));
  press(Press::back);
  EXPECT_TRUE(client.find<BuyPlaygroudOrSubstituteDialog>());
}

TEST_F(MyNinjasTest, ASkinThatAnotherDeviceHasBoughtIsOwnedAfterTheRefusal) {
  ASSERT_TRUE(openCollection() && choose(tr("my_ninja_buyskin_btn_title")) && choose(card(1, 2)));
  // Granted after the purchase dialog has opened, so the client still takes the skin for unowned
  // and sends the purchase, which the next line has refused.
  client.web.withState([](demo::State& state) { state.part<demo::NinjaHoldings>().skins.insert(demo::skinId(1, 2)); });
  client.web.refuseNext("money/purchase", 1, "已经拥有");
  ASSERT_TRUE(choose(tr("common_sure")) && waitForText("永久"));
  EXPECT_TRUE(waitFor([this] { return !client.find<Dialog>(); }));
}

TEST_F(MyNinjasTest, WhatIsReadAnewLeavesTheFocusAlone) {
  by = By::keys;
  ASSERT_TRUE(openCollection() && waitForText(tr("my_ninja_buyskin_btn_title")));
  settle();
  const auto readAnew = [this] {
    // Counted before the event, so the wait below is for a new request and not satisfied by an
    // earlier one.
    const int asked = client.web.count("G16/my_ninja");
    emit(events::UPDATE_BUYGAMESCENE_INFO);
    ASSERT_TRUE(waitForRequest("G16/my_ninja", asked + 1));
    settle();
  };
  // Gives 0 when the focus is on something other than a card.
  const auto focused = [] {
    const auto* card = dynamic_cast<NinjaListItemLayout*>(FocusManager::GetFocusWidget());
    return card ? card->getOrignData().get_ninja_id() : 0;
  };
  ASSERT_TRUE(moveFocusTo(card(2)));
  readAnew();
  EXPECT_EQ(focused(), 2);

  ASSERT_TRUE(choose(card(1)) && choose(tr("my_ninja_buyskin_btn_title")) && waitFor<BuyNinjaSelectSkinDialog>());
  settle();
  const Widget* inDialog = FocusManager::GetFocusWidget();
  readAnew();
  // Compares the widgets themselves: rebuilding the dialog would fail here even if the focus
  // landed on an equal tile.
  EXPECT_EQ(FocusManager::GetFocusWidget(), inDialog);
}

TEST_F(MyNinjasTest, TheStripOfSkinsFollowsTheFocusToBothEnds) {
  by = By::keys;
  constexpr int skins = 12;
  std::string list;
  // valid_time falls from 99 to 88 as the number rises, so the order by remaining time is the
  // order of the numbers, and skin 0 and skin 11 are the two ends.
  for (int i = 0; i < skins; ++i)
    list += sf(R"(%s{"skin_id":%d,"name":"外观%d","str":"%d天","valid_time":%d})", i ? "," : "", i, i, i, 99 - i);
  client.web.answerNext("G16/my_ninja", R"({"ret":0,"info":[{"ninja_id":1,"star_level":1,"skins":[)" + list + "]}]}");
  ASSERT_TRUE(openCollection() && moveFocusTo(client.findByText("0天")));
  // Eleven presses lead from one end of the twelve tiles to the other. Enter then selects the
  // tile, and it has to lie fully between 1170 and 1920, so the strip must have scrolled along.
  const auto goTo = [this](Press direction, int skin) {
    press(direction, skins - 1);
    press(Press::enter);
    EXPECT_TRUE(shows(sf("外观%d", skin)));
    const Rect tile = FocusManager::GetFocusWidget()->getWorldBoundingBox();
    EXPECT_TRUE(tile.x >= 1170 && tile.right() <= 1920) << tile.x;
  };
  goTo(Press::right, skins - 1);
  lookAt("strip");
  goTo(Press::left, 0);
}

using MyNinjasWalk = ByEachInput<MyNinjasTest>;
// Runs each walk below once per kind of input; where touch and keys differ, the walks ask by.
INSTANTIATE_FOR_EACH_INPUT(MyNinjasWalk);

TEST_P(MyNinjasWalk, GetsSoulsInTheStoreAndComesBackToTheSameNinja) {
  ASSERT_TRUE(openCollection(166));
  UserProfile::setFirestEnterNinjaStroeDialog(false);
  settle();
  if (by == By::touch) client.find<ListView>()->jumpToBottom();
  ASSERT_TRUE(choose(card(10)));
  // A copy, since the card's data changes with the purchase and the souls are compared with their
  // old number plus one.
  const Ninja before = card(10)->getOrignData();
  ASSERT_TRUE(choose(tr("my_ninja_getsoul_btn_title")) && waitForRequest("G166/market") && waitForText("今日忍魂"));
  settle();
  ASSERT_TRUE(choose("今日忍魂"));
  ASSERT_TRUE(choose(client.find<NinjaStoreSoulList>()->getTile(0)) && choose(tr("ninja_store_buy_chip_one")));
  ASSERT_TRUE(waitForText("108"));
  settle();
  press(Press::back);
  ASSERT_TRUE(waitUntilGone<NinjaStroeBuyChipDialog>());
  press(Press::back);
  ASSERT_TRUE(waitForText(sf(tr("my_ninja_ghost_lab"), before.get_pieces() + 1, before.get_up_pieces())));
  settle();
  lookAt("back-from-store");
  EXPECT_TRUE(isInView(card(10)));
  // The rest concerns the focus, which has to return to the button that led to the store; the
  // touch walk ends here.
  if (by == By::touch) return;
  const auto* focused = dynamic_cast<Button*>(FocusManager::GetFocusWidget());
  ASSERT_TRUE(focused);
  EXPECT_EQ(focused->getTitleText(), tr("my_ninja_getsoul_btn_title"));
}

TEST_P(MyNinjasWalk, LevelsUpBuysASkinAndRecruits) {
  ASSERT_TRUE(openCollection());
  lookAt("collection");
  ASSERT_TRUE(choose(tr("my_ninja_levelup_btn_title")) && waitFor<LevelUpDialog>());
  client.run(0.7);
  lookAt("level-up");
  // The star has used up souls: 6 of the 50 for the next one remain, so the button to raise is
  // gone.
  ASSERT_TRUE(choose(tr("common_sure")) && waitForText(sf(tr("my_ninja_ghost_lab"), 6, 50)));
  EXPECT_FALSE(shows(tr("my_ninja_levelup_btn_title")));

  ASSERT_TRUE(choose(tr("my_ninja_buyskin_btn_title")) && waitFor<BuyNinjaSelectSkinDialog>());
  lookAt("skins");
  ASSERT_TRUE(choose(card(1, 2)) && waitFor<BuyPlaygroudOrSubstituteDialog>());
  lookAt("buy-skin");
  ASSERT_TRUE(choose(tr("common_sure")) && waitUntilGone<BuyNinjaSelectSkinDialog>() && choose("永久"));
  EXPECT_TRUE(shows(demo::skinName(1, 2)));
  client.web.withState([](demo::State& state) { EXPECT_EQ(state.gold, 2680 - 240); });

  if (by == By::touch) client.find<ListView>()->jumpToBottom();
  ASSERT_TRUE(choose(card(9)));
  lookAt("not-recruited");
  client.run(1);
  ASSERT_TRUE(choose(tr("my_ninja_compound_btn_title")) && waitFor<RecruitDialog>());
  // Fetched while the dialog is young, because the grey picture shatters over time; the wait below
  // asks this same sprite whether it is gone.
  ShatterSprite* grey = client.find<ShatterSprite>();
  ASSERT_TRUE(grey);
  client.run(0.8);
  lookAt("recruit");
  EXPECT_TRUE(waitFor([&] { return grey->isGone(); }));
  ASSERT_TRUE(choose(tr("common_sure")) && waitForText(sf(tr("my_ninja_ghost_lab"), 0, 20)));
  // Recruiting gives the first star and uses up the souls, hence 0 of 20 above. The card is looked
  // up anew and must still be in view after the list has changed.
  EXPECT_EQ(card(9)->getOrignData().get_star_level(), 1);
  EXPECT_TRUE(isInView(card(9)));
}

}  // namespace
