/*
 * Offers ninjas the user doesn't own and lets a team of them fight for one token. init() builds
 * the common screen and asks the server for the ninjas, the token count and the two token offers;
 * the reply fills the count first and then the grid. The token count decides what the start button
 * does: with tokens it starts the fight, without them it opens the purchase dialog. A purchase
 * raises the count here without loading the list again.
 */
#include "ninja/teams/SelectSpecialNinjaScene.h"

#include "core/Global.h"
#include "core/entries/Pay.h"
#include "core/text/Figures.h"
#include "core/text/NorvaLanguage.h"
#include "lobby/join/BuyTokenDialog.h"
#include "ninja/cards/BuyPlaygroudOrSubstituteDialog.h"
#include "ninja/teams/NinjaSelectRoleScene.h"
#include "protocol/WebProtocol7.h"
#include "ui/Spending.h"
#include "ui/controls/GameDetailMaskBtn.h"

bool SelectSpecialNinjaScene::init() {
  if (!build(tr("specialninja_scene_title"), 158, true)) return false;
  addText(this, tr("specialninja_scene_tips"), 26, {1502, 125, anchor::bottom}, colors::grey);
  addPicture(this, "ninja_token_icon.png", {1690, 301.5, anchor::left, {44, 44}});
  count_ = addText(this, "x0", 26, {1740, 301.5, anchor::left}, {247, 184, 6, 255});
  getNinJaList();
  whenOutdated(this, [this](std::function<void()> known) { getNinJaList(std::move(known)); });
  return true;
}

void SelectSpecialNinjaScene::getNinJaList(std::function<void()> known) {
  askServer(
      this, ninjaAction(gameId(), Global::WEB_A_SPECIAL_NINJA), ptc::getSpecialNinjaList(),
      [this, known](const ptc::getSpecialNinjaList::response& reply) {
        const auto& info = reply.get_info();
        oneToken_ = info.get_chargepoint().get_one();
        tenTokens_ = info.get_chargepoint().get_ten();
        showTokens(countOf(info.get_token_num()));
        std::vector<Ninja> ninjas = info.get_ninjas();
        for (Ninja& ninja : ninjas)
          for (NinjaSkin& skin : ninja.get_skins()) skin.set_permanent(1);  // the token pays for them, too
        showNinjas(std::move(ninjas));
        // Comes last, when the count and the grid already hold the reply. A failed request doesn't
        // get here, so the caller isn't told that the data is fresh.
        if (known) known();
      },
      FAILURE_ON_PAGE);
}

void SelectSpecialNinjaScene::showTokens(int tokens) {
  noteOffer();  // "buy" may have become "start", which spends the token
  tokens_ = tokens;
  count_->setString("x" + std::to_string(tokens));
  start_->setTitleText(tr(tokens > 0 ? "ninja_startgame_btn_title" : "ninja_buy_token_btn_title"));
  lockButtons();
}

void SelectSpecialNinjaScene::lockButtons() {
  // The base class goes first, as it locks the start button for any team that can't fight. At 0
  // tokens that button buys instead, so even an empty team must leave it open. Before the first
  // reply it stays locked, because nothing has called this yet.
  TeamBuildingScene::lockButtons();
  if (tokens_ == 0) start_->showLockIcon(false);
}

void SelectSpecialNinjaScene::startClicked() {
  // Drops a click that was aimed at the button's former meaning, which showTokens() notes as
  // changed.
  if (hasNewOffer()) return;
  tokens_ > 0 ? StartGame(NinjaTeam::oneToken) : ShowBuyTokenDialog();
}

void SelectSpecialNinjaScene::ShowBuyTokenDialog() {
  BuyTokenDialog::offer(this, oneToken_, tenTokens_,
                        [this](const ptc::chargepoint_entity& offer, int tokens) { BuyToken(offer, tokens); });
}

void SelectSpecialNinjaScene::BuyToken(const ptc::chargepoint_entity& offer, int count) {
  const Sale sale = plainSaleOf(offer, SoldAt::balance);
  screens::BuyChargePointUtils(sale, this, Currency::gold, [=, this](const Purchase& purchase) {
    // Adds to the count held when the answer arrives: 0 tokens and an offer of 10 give "x10", and
    // the button turns from buying to starting.
    if (purchase.succeeded()) showTokens(tokens_ + count);
  });
}

void SelectSpecialNinjaScene::leave() {
  Director& director = Director::getInstance();
  // The loop walks a copy of the scene stack, because removeScene() changes the real one during
  // the walk. The role selection scenes go first, then the base class removes this scene.
  for (const auto& screen : std::vector(director.getSceneStack()))
    if (auto* builder = dynamic_cast<NinjaSelectRoleScene*>(&*screen)) director.removeScene(builder);
  TeamBuildingScene::leave();
}
