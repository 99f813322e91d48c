/*
 * Checks the shop, screen 58, from its lists of goods through the question dialogs to buying,
 * wearing and trying. A test usually finds a cell, chooses it, answers the dialog and then waits
 * for the cell's owned mark, for MyUser or for a request to change. The service's state is shared
 * with the client through pushes and fresh reads of the goods, so several tests count the goods
 * requests to prove that a list was read again or left alone. Faults and prepared answers apply to
 * the next matching request and must be set just before it.
 */
#include "CatalogTest.h"
#include "catalog/shop/GoodsCells.h"
#include "catalog/shop/ShopDialog.h"
#include "catalog/shop/ShopSkipDialog.h"
#include "core/NodeTools.h"
#include "core/entries/Social.h"
#include "core/events/Pay.h"
#include "core/user/MyUser.h"
#include "demo/world/Shop.h"
#include "ui/Spending.h"
#include "ui/controls/CheckBoxItem.h"
#include "ui/dialog/TvShareVideoQrDialog.h"
#include "ui/list/PagedGrid.h"
#include "ui/picture/AnyImageView.h"

namespace {

constexpr char goods[] = "Goods/get_goods_by_type", wearTitle[] = "User/set_account_info",
               wearSkin[] = "Skin/checkout_user_skin";

class ShopTest : public CatalogTest {
 protected:
  // Waits for a cell of the type and climbs to the grid that holds it. The result is null if no
  // such cell appears.
  template <class Cell>
  PagedGrid* gridOf() {
    const Cell* cell = waitFor<Cell>();
    return cell ? GetParentWithType<PagedGrid>(cell) : nullptr;
  }
  /// The first cell that is for sale.
  template <class Cell>
  Widget* forSale() {
    // Waits for an owned mark somewhere first. Before the marks are shown, an owned cell would
    // look as if it were for sale.
    const PagedGrid* grid = waitForText("已拥有") ? gridOf<Cell>() : nullptr;
    for (int index = 0; grid && grid->getItem(index); ++index)
      if (!isOwned(grid->getItem(index))) return grid->getItem(index);
    return nullptr;
  }
  // Looks for the owned text among the nodes on show and accepts it only inside this cell, because
  // other cells may carry the same text.
  bool isOwned(const Node* cell) const {
    return client.findIf([cell](Node* node) {
      const auto* text = dynamic_cast<Text*>(node);
      return text && text->getString() == tr("gameshop_haved") && ContainChild(cell, node);
    });
  }
};

using ShopByTest = ByEachInput<ShopTest>;
INSTANTIATE_FOR_EACH_INPUT(ShopByTest);

TEST(GoodsTest, ADiscountNeedsAFullPrice) {
  // A fraction is rounded up: 1 of 3 is 33.3 and gives 34. There is no percentage when the price
  // is not below the full price, when the full price is zero or negative, or when the price itself
  // is negative.
  const std::tuple<int, int, std::optional<int>> cases[] = {{85, 100, 85}, {1, 3, 34},  {2, 3, 67},   {50, 50, {}},
                                                            {60, 50, {}},  {50, 0, {}}, {50, -1, {}}, {-1, 50, {}}};
  for (const auto& [price, full, paid] : cases) {
    ptc::chargepoint_entity offer;
    offer.set_gold(price), offer.set_origin_gold(full);
    EXPECT_EQ(paidPercent(offer), paid) << price << " of " << full;
  }
}

TEST_P(ShopByTest, ATitleIsBoughtAndWorn) {
  ASSERT_TRUE(open(58));
  Widget* cell = forSale<GameShopListItemLayout>();
  // Remembered before buying, since wearing the new title is noticed only by the picture's address
  // changing.
  const std::string before = MyUser::getTitleImg();
  lookAt("frames");
  ASSERT_TRUE(choose(cell));
  lookAt("frame-question");
  ASSERT_TRUE(choose(tr("common_sure")));
  ASSERT_TRUE(waitFor([&] { return MyUser::getTitleImg() != before; }));
  EXPECT_TRUE(waitForRequest(goods, 2)) << "once more after the purchase";
  ASSERT_TRUE(waitFor([&] { return isOwned(cell); }));
  settle();  // a press while the list is read anew reaches nobody
  // Choosing the same cell again must now tell that the title is owned instead of offering it for
  // sale.
  ASSERT_TRUE(choose(cell));
  EXPECT_TRUE(waitForText(tr("gameshop_head_haved")));
}

TEST_F(ShopTest, LongPricesEndInsideTheirCell) {
  for (const char* tab : {"frames", "skins"}) {
    // One answer serves both tabs, as it carries a name and a skin_name. Seven digits in both
    // prices make the row of figures as wide as the test needs.
    client.web.answerNext(goods, R"({"ret":0,"goods":[{"goods_info":{"name":"名字","skin_name":"名字"},
                                     "chargepoint":{"gold":1234567,"origin_gold":7654321}}]})");
    // The comparison goes through std::string, because two const char pointers would be compared
    // by address.
    ASSERT_TRUE(open(58, tab == std::string("skins") ? R"({"id":"1"})" : "{}") && waitForText("7654321"));
    lookAt(std::string("long prices of ") + tab);
    const Rect cell = client.find<GoodsCell>()->getWorldBoundingBox();
    for (const char* price : {"1234567", "7654321"}) {
      const Rect figures = client.findByText(price)->getWorldBoundingBox();
      EXPECT_TRUE(cell.x < figures.x && figures.right() < cell.right()) << price;
    }
    // Leaves the shop so that the next round opens it anew and its goods request takes the next
    // prepared answer.
    ASSERT_TRUE(goHome());
  }
}

TEST_F(ShopTest, ATitleNeedsGoldAndNeedNotBeWorn) {
  ASSERT_TRUE(open(58));
  Widget* cell = forSale<GameShopListItemLayout>();
  MyUser::setGold(120);
  // The refusal is scripted, and the tip must name 80 as the missing sum: with 120 gold in hand
  // that fits a price of 200.
  client.web.refuseNext("money/purchase", -108, "");
  ASSERT_TRUE(choose(cell) && choose(tr("common_sure")));
  ASSERT_TRUE(waitForText(sf(tr("buyvip_blance_tips"), 80)));
  press(Press::back);
  EXPECT_FALSE(isOwned(cell));

  // Choosing the check box before confirming turns off wearing, so the title becomes owned without
  // a request to wear it.
  ASSERT_TRUE(choose(cell) && choose(client.find<CheckBoxItem>()) && choose(tr("common_sure")));
  ASSERT_TRUE(waitFor([&] { return isOwned(cell); }));
  settle();
  EXPECT_EQ(client.web.count(wearTitle), 0);
}

TEST_F(ShopTest, WhatAnotherDeviceHasBoughtIsOwnedAfterTheRefusal) {
  ASSERT_TRUE(open(58) && waitForText("青草之环"));
  // Both are set after the shop has opened, so the prepared list is not spent on the first read.
  // The refused purchase must cause a second read, whose single item is the owned title.
  client.web.refuseNext("money/purchase", 9, "已拥有");
  client.web.answerNext(goods,
                        R"({"ret":0,"goods":[{"goods_info":{"name":"青草之环"},"chargepoint":{"type_weight":3}}]})");
  ASSERT_TRUE(choose("青草之环") && choose(tr("common_sure")) && waitForRequest(goods, 2));
  // The cell is looked up on each check, as the fresh list may put another cell in the place of
  // the first.
  EXPECT_TRUE(waitFor([this] { return isOwned(client.find<GameShopListItemLayout>()); }));
}

TEST_F(ShopTest, AQuestionGoesWhenAnotherDeviceBuys) {
  ASSERT_TRUE(open(58) && choose("青草之环") && client.find<ShopDialog>());
  // Changes the gold on the service's side and pushes the user to the client, as a purchase made
  // elsewhere would. The open question must close by itself.
  client.web.withState([](demo::State& state) {
    state.gold -= 200;
    demo::pushUser(state);
  });
  EXPECT_TRUE(waitUntilGone<ShopDialog>());
}

TEST_F(ShopTest, ATitleIsWornAlsoWhenTheAnswerIsLost) {
  ASSERT_TRUE(open(58));
  // The request to wear the title gets no answer, yet the client must end up showing the title
  // that was bought.
  client.web.spoilNext(wearTitle, demo::Fault::LoseAnswer);
  ASSERT_TRUE(choose("青草之环") && choose(tr("common_sure")));
  EXPECT_TRUE(waitFor([] { return MyUser::getTitleImg().ends_with("/titles/4.png"); }));
}

TEST_P(ShopByTest, ASkinIsTriedBoughtAndUsed) {
  ASSERT_TRUE(open(58, R"({"id":"1"})"));
  Widget* cell = forSale<GameShopSkipListItemLayout>();
  lookAt("skins");
  ASSERT_TRUE(choose(cell));
  lookAt("skin-question");
  std::string tried;
  // Stands in for the real trial, so no other screen opens and the skin that is handed over can be
  // checked.
  replace(screens::tryProfileSkin,
          [&](const ptc::skin& skin, const ptc::chargepoint_entity&) { tried = skin.get_skin_id(); });
  ASSERT_TRUE(choose(tr("gameshop_test_skip")));
  EXPECT_EQ(tried, "2");

  ASSERT_TRUE(choose(cell) && choose(tr("gameshop_buy_skip")));
  ASSERT_TRUE(waitForText(tr("gameshop_skip_successTips")));
  // No further choice is made after the purchase: buying a skin must also ask the service to use
  // it.
  EXPECT_TRUE(waitForRequest(wearSkin));
  EXPECT_TRUE(isOwned(cell));
}

TEST_F(ShopTest, ASkinThatIsBoughtWhileItIsTriedIsOwnedInTheShop) {
  ASSERT_TRUE(open(58, R"({"id":"1"})"));
  Widget* cell = forSale<GameShopSkipListItemLayout>();
  // Here the real trial runs. Waiting until the shop's cells are gone makes sure that the
  // following steps act on the trial screen.
  ASSERT_TRUE(choose(cell) && choose(tr("gameshop_test_skip")) && waitUntilGone<GameShopSkipListItemLayout>());
  settle();
  lookAt("trying");
  client.tap(Point{960, 540});
  ASSERT_TRUE(choose(tr("test_skin_buy_confirm")) && choose(tr("test_skin_buy_success_go")));
  settle();  // the page loads anew
  lookAt("worn");
  press(Press::back);
  ASSERT_TRUE(waitFor<GameShopSkipListItemLayout>());
  // This is the cell found before the trial. The shop stays below the trial screen and must update
  // its cell when the purchase is made there.
  EXPECT_TRUE(isOwned(cell));
}

TEST_F(ShopTest, OnlyASkinWithColoursCanBeTried) {
  ASSERT_TRUE(open(58));
  std::vector<std::string> tried;
  replace(screens::tryProfileSkin, [&](const ptc::skin& skin, const ptc::chargepoint_entity&) {
    tried.push_back(skin.get_color().get_base_info() + "," + skin.get_color().get_btn_normal() + "," +
                    skin.get_color().get_scene_title());
  });
  // An empty object is still a set of colours and gives three empty texts. In the second, the
  // number 7 becomes text and the array becomes empty. "red" is not JSON, so the trial must not
  // start.
  for (const char* colours : {"{}", R"({"base_info":7,"btn_normal":[1],"scene_title":"#fff"})", "red"}) {
    ptc::GoodsInfo info;
    info.set_color(colours);
    ptc::GoodsType skin;
    skin.set_goods_info(info);
    ShopSkipDialog::create(Director::getInstance().getRunningVirtualScene(), skin)->show();
    ASSERT_TRUE(choose(tr("gameshop_test_skip")));
  }
  EXPECT_THAT(tried, testing::ElementsAre(",,", "7,,#fff"));
  // The dialog for "red" stays open, since nothing was tried.
  EXPECT_TRUE(client.find<ShopSkipDialog>());
}

TEST_P(ShopByTest, OtherGoodsLeadElsewhereAndBack) {
  ASSERT_TRUE(open(58));
  ASSERT_TRUE(choose("周边"));
  ASSERT_TRUE(waitForText("无线手柄"));
  lookAt("merchandise");
  ASSERT_TRUE(choose("无线手柄"));
  ASSERT_TRUE(client.find<TvShareVideoQrDialog>());
  // A fresh view shows the placeholder, so a different texture means that the real picture has
  // arrived.
  const Texture* placeholder = AnyImageView::create()->getSpriteFrame()->getTexture();
  EXPECT_TRUE(waitFor([&] { return client.find<AnyImageView>()->getSpriteFrame()->getTexture() != placeholder; }));
  lookAt("link");
  press(Press::back);
  ASSERT_TRUE(choose("礼包"));
  // The third read: one for the opening, one for the merchandise and one for this tab.
  ASSERT_TRUE(waitForRequest(goods, 3));
  settle();
  lookAt("packs");

  ASSERT_TRUE(choose("游戏"));
  ASSERT_TRUE(waitForText("极光公路"));
  lookAt("games");
  const auto* newGame = GetParentWithType<GoodsCell>(client.findByText("极光公路"));
  const Size mark = ImageView::create("new_card_tick_flag_icon.png")->getContentSize();
  // Both the mark and the cover fit the condition. The size of the node that findIf returns tells
  // which of them it met first, and that must be the mark on top.
  const Node* onTop = client.findIf([&](Node* node) {
    const bool isMark = dynamic_cast<ImageView*>(node) && node->getContentSize() == mark;
    return ContainChild(newGame, node) && (isMark || dynamic_cast<AnyImageView*>(node));
  });
  EXPECT_EQ(onTop->getContentSize(), mark) << "and not its cover";
  PagedGrid* grid = gridOf<GameShopAboutListItemLayout>();
  ASSERT_TRUE(choose(grid->getItem(1)));
  ASSERT_EQ(runningScreenKind(), ScreenKind::gamePage);
  settle();
  press(Press::back);
  EXPECT_EQ(FocusManager::GetFocusWidget(), grid->getItem(1));

  // The first jump fetches the second page of games, which is the fifth read in all. The second
  // jump must not ask for a page beyond the last.
  for (int i = 0; i < 2; ++i) {
    grid->getTable()->jumpToBottom();
    ASSERT_TRUE(waitForRequest(goods, 5));
    settle();
  }
  // Scrolls to the bottom on each check, because the end moves down as items are added. The comma
  // makes the text the result.
  EXPECT_TRUE(waitFor([&] { return grid->getTable()->jumpToBottom(), shows("节拍鼓手"); }));
  EXPECT_EQ(client.web.count(goods), 5);
  press(Press::back);
  EXPECT_NE(runningScreenKind(), ScreenKind::home) << "from the goods to their tab first";
  press(Press::back);
  EXPECT_EQ(runningScreenKind(), ScreenKind::home);
}

TEST_F(ShopTest, ALongTabIsReadAnewWhereItIsScrolledTo) {
  ASSERT_TRUE(open(58) && choose("游戏") && waitForText("极光公路"));
  const PagedGrid* grid = gridOf<GameShopAboutListItemLayout>();
  // Losing the answer leaves the purchase in doubt, and that doubt must not block later purchases
  // for good.
  client.web.spoilNext("money/purchase", demo::Fault::LoseAnswer);
  ASSERT_TRUE(choose("头像框") && choose("青草之环") && choose(tr("common_sure")));
  ASSERT_TRUE(waitForText(tr("spending_answer_lost")));
  client.run(31);  // by then the doubt has ended in any case
  EXPECT_TRUE(waitFor([] { return !spending::isInDoubt(); })) << "or nothing can be bought";

  ASSERT_TRUE(choose(tr("common_sure")) && choose("游戏"));
  // The grid pointer from before is used again: changing tabs and back keeps the same grid. The
  // last game shows only once the second page is loaded.
  ASSERT_TRUE(waitFor([&] { return grid->getTable()->jumpToBottom(), shows("节拍鼓手"); }));
  const Point place = grid->getTable()->getContentOffset();
  const int before = client.web.count(goods);
  // Makes the loaded tabs read their goods again. The games must come back with both pages and at
  // the same offset, not from the top with one page.
  emit(events::UPDATE_BUYGAMESCENE_INFO);
  ASSERT_TRUE(waitForRequest(goods, before + 3)) << "two pages here, and the frames";
  settle();
  EXPECT_TRUE(shows("节拍鼓手"));
  EXPECT_EQ(grid->getTable()->getContentOffset(), place);
}

TEST_F(ShopTest, AnEmptyTabSaysSo) {
  client.web.answerNext(goods, R"({"ret":0,"goods":[]})");
  ASSERT_TRUE(open(58, R"({"id":"none"})"));
  EXPECT_TRUE(waitForText(tr("gameshop_list_empty_tips")));
}

}  // namespace
