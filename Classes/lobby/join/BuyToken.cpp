/*
 * Sells the tokens that some joins use up: it asks the service for the offers, lets the user pick
 * in BuyTokenDialog, and hands the pick to the purchase for gold.
 */
#include "Android/Toast.h"
#include "core/Global.h"
#include "core/entries/Input.h"
#include "core/entries/Pay.h"
#include "core/text/NorvaLanguage.h"
#include "lobby/NLS.h"
#include "lobby/join/BuyTokenDialog.h"
#include "protocol/WebProtocol7.h"
#include "ui/ServerRequest.h"
#include "ui/focus/PressRules.h"

void NLS::getBuyTokenInfo() {
  askServer(Director::getInstance().getRunningScene(), {Global::WEB_M_G16, Global::WEB_A_SPECIAL_NINJA},
            ptc::getSpecialNinjaList(), [this](const ptc::getSpecialNinjaList::response& reply) {
              const auto& offers = reply.get_info().get_chargepoint();
              // The choice comes back with the offer itself, so the number of tokens isn't needed.
              BuyTokenDialog::offer(nullptr, offers.get_one(), offers.get_ten(),
                                    [this](const ptc::chargepoint_entity& offer, int) { BuyToken(offer); });
              noteUnaskedOffer();
            });
}

bool NLS::refusesTeam(const std::string& team) {
  // The text is searched, not parsed, so the key and its value must stand there without a space.
  // The press is checked only for a join that uses a token.
  return team.find(R"("use_token":1)") != std::string::npos && screens::refusesPress();
}

void NLS::BuyToken(const ptc::chargepoint_entity& offer) {
  screens::BuyChargePointUtils(plainSaleOf(offer), Director::getInstance().getRunningScene(), Currency::gold,
                               [](const Purchase& purchase) {
                                 if (purchase.succeeded()) PopToast(tr("buy_token_success_tips"));
                               });
}
