/*
 * Runs the screen where play time for one game is bought, with tabs on the left and one panel of
 * offers for each tab. The tab column reports which tab is chosen, and the scene shows that panel
 * and hides the others. The game's data and the recommendations are read from the service
 * separately and passed on to all panels. Events keep the balances current and start the request
 * for free time.
 */
#include "pay/buy/BuyGameScene.h"

#include "Android/Apps.h"
#include "core/Global.h"
#include "core/Utils.h"
#include "core/entries/Pay.h"
#include "core/events/Core.h"
#include "core/events/Pay.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "pay/Look.h"
#include "pay/buy/BuyGameSceneInfoLayout.h"
#include "protocol/AllProtocols.h"
#include "ui/Spending.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/tabs/TabColumn.h"

bool BuyGameScene::init() {
  if (!NorvaScene::init()) return false;
  column_ = addTabbedFrame(this, tr("buygamescene_title"), [this](int tab, bool in) { SelectRechargeType(tab, in); });
  // Entering the column's current tab again leads into its panel.
  column_->getTabs()->setOnEnter([this] { SelectRechargeType(column_->getTabs()->getShown(), true); });
  column_->setListArea(270, 682.5);
  addText(this, sf(tr("account_id_lab"), MyUser::getAccountID()), 26, {230, 217, anchor::bottom}, colors::grey);
  gold_ = addColumnBalance(this, 170);
  coin_ = addColumnBalance(this, 123);
  // The top row has to come before the panels: choosing a tab uses both the VIP button and the
  // list of panels.
  addTopRow();
  addPanels();

  on(this, events::MyUser_EventCuscomName, [this] { showBalances(); });
  on(this, events::UPDATE_USERINFO_ACTION, [this] { showBalances(); });
  // Both requests get the callback, but only the reading of the game runs it; the recommendations
  // just keep a copy. The copy is made first, because the second call moves the callback away.
  whenOutdated(this, [this](std::function<void()> known) {
    GetRecommendList(known);
    RefreshGameinfo(std::move(known));
  });
  on(this, events::GET_FREE_FLUXER_TIME, [this] { GetFluxerFreeTime(); });
  // Only the recommendations are read at the start, since the game itself came with the
  // constructor.
  GetRecommendList();
  return true;
}

// The right side is laid out from the edge inwards: VIP button, rate, its mark. The game's name
// then gets what is left between its own start and that mark.
void BuyGameScene::addTopRow() {
  float nameX = 506;
  if (game_.get_vip_level() > 0) {
    const char* mark = game_.get_svip_level() < 1 ? "vip_icon.png" : "svip_icon.png";
    nameX = addPicture(this, mark, {506, 975, anchor::left})->getBoundingBox().right() + 12;
  }
  vip_ = addButton(this, {}, "", {1823, 975, anchor::right}, [] { screens::openBuyVip(); });
  dressVipButton(vip_);
  vip_->setVisible(hasMembershipScreens());
  // A hidden button leaves its place to the rate, which then ends at the button's right edge,
  // 1823.
  const float rateEnd = vip_->isVisible() ? vip_->getBoundingBox().x - 10 : vip_->getBoundingBox().right();
  const Text* rate = addText(this, Utils::BuyRateStr, 30, {rateEnd, 975, anchor::right}, {254, 247, 66, 255});
  Node* mark = addPicture(this, "svip_icon.png", {rate->getBoundingBox().x - 8, 975, anchor::right});
  mark->setVisible(!Utils::BuyRateStr.empty());
  // With the name at 506 and the mark's left edge at 1400, the name may be 1400 - 20 - 506 = 874
  // wide. The mark limits it even when hidden.
  addText(this, game_.get_game_name(), 30, {nameX, 975, anchor::left})
      ->setOneLine(mark->getBoundingBox().x - 20 - nameX);
}

void BuyGameScene::addPanels() {
  constexpr std::pair<BuyGameType, const char*> tabs[] = {{BuyGameType::gold, "buy_with_gold_lab"},
                                                          {BuyGameType::coin, "buy_with_coin_lab"},
                                                          {BuyGameType::pointCard, "buy_with_cardpoint_lab"},
                                                          {BuyGameType::fluxer, "buy_with_fluxer_lab"}};
  std::vector<std::string> titles;
  for (const auto& [type, title] : tabs) {
    if (!BuyGameSceneInfoLayout::isOffered(game_, type)) continue;
    titles.push_back(tr(title));
    // Titles and panels grow together, so a tab's number is also its panel's index. A game with
    // only gold and fluxer has them at 0 and 1, whatever their places in the table above.
    panels_.push_back(add(this, BuyGameSceneInfoLayout::create(game_, type), {473, 121}));
  }
  column_->setTitles(titles);
  // The nearest by distance would be an offer far down the page.
  if (Button* last = column_->getTabs()->getTab(static_cast<int>(titles.size()) - 1)) last->setDownFocusWidget(last);
  column_->getTabs()->open(0);
}

void BuyGameScene::onEnter() {
  AnalyticsEvent("BuyGameScene");
  NorvaScene::onEnter();
  dressVipButton(vip_);
  showBalances();
  Tabs* tabs = column_->getTabs();
  // The exchange clears the wish, so only the first entry jumps to the last tab; coming back from
  // another screen leaves the user's tab alone.
  if (std::exchange(onLastTab_, false)) tabs->open(tabs->getCount() - 1, true);
  focusUnlessTaken(tabs->getShownTab());
}

// `tab` has to be a valid index into the panels. Focus moves into the panel only if the tab was
// entered, not when it is merely shown.
void BuyGameScene::SelectRechargeType(int tab, bool entered) {
  vip_->setLeftFocusWidget(column_->getTabs()->getTab(tab));
  for (BuyGameSceneInfoLayout* panel : panels_) panel->setVisible(panel == panels_[tab]);
  if (entered) panels_[tab]->RegisterFirestFocuse();
}

void BuyGameScene::showBalances() {
  writeColumnBalance(gold_, sf(tr("goldblance_less_lab"), MyUser::getGold()), 26, Currency::gold);
  writeColumnBalance(coin_, sf(tr("coinblance_less_lab"), MyUser::getCoin()), 26, Currency::coin);
}

// Started by the event that a row emits when the user prefers free time to buying. On success the
// game is read again, which passes its new state to the panels.
void BuyGameScene::GetFluxerFreeTime() {
  ptc::HttpGetBase request;
  request.set_gameid(game_.get_game_id());
  request.set_ver(Global::getVersionCode());
  spend(this, request, [this](const auto&) {
    askUser(this, tr("fluxer_get_free_time_sueecss_tips"), {{tr("fluxer_ok_lab")}});
    RefreshGameinfo();
  });
}

void BuyGameScene::RefreshGameinfo(std::function<void()> then) {
  ptc::get_gameinfo request;
  request.set_gameid(std::to_string(game_.get_game_id()));
  askServer(this, {Global::WEB_M_GET_GAME_LIST, "game_info_with_point"}, request,
            [=, this](const ptc::get_gameinfo::response& reply) {
              // An answer without a game leaves the present data in place, and `then` doesn't run.
              if (reply.get_game().get_game_id() <= 0) return;
              game_ = reply.get_game();
              UserProfile::SetFluxerLevel(game_.get_game_id(), game_.get_in_fluxer_level());
              for (BuyGameSceneInfoLayout* panel : panels_) panel->RefreshChargepointCouponData(game_);
              if (then) then();
            });
}

void BuyGameScene::GetRecommendList(std::function<void()> reading) {
  ptc::GetBuyGameRecommendList request;
  request.set_gameid(game_.get_game_id());
  // `reading` isn't called. Capturing it is what keeps it alive until the handler is released.
  askServer(this, request, [this, reading = std::move(reading)](const ptc::GetBuyGameRecommendList::response& reply) {
    for (BuyGameSceneInfoLayout* panel : panels_) panel->AddRecommendLayout(reply.get_label(), reply.get_data());
  });
}
