#include "Android/Toast.h"
#include "core/Global.h"
#include "core/entries/Pay.h"
#include "core/text/NorvaLanguage.h"
#include "lobby/NLS.h"
#include "lobby/join/BuyTokenDialog.h"
#include "protocol/WebProtocol7.h"
#include "ui/ServerRequest.h"

void NLS::getBuyTokenInfo() {
  askServer(Director::getInstance().getRunningScene(), {Global::WEB_M_G16, Global::WEB_A_SPECIAL_NINJA},
            ptc::getSpecialNinjaList(), [this](const ptc::getSpecialNinjaList::response& reply) {
              const auto& offers = reply.get_info().get_chargepoint();
              const bool hasOne = offers.get_one().get_id() > 0, hasTen = offers.get_ten().get_id() > 0;
              if (!hasOne && !hasTen) return PopToast(tr("gameshop_list_empty_tips"));
              BuyTokenDialog* dialog = BuyTokenDialog::create();
              const auto buying = [this, dialog](const ptc::chargepoint_entity& offer) {
                return [this, dialog, offer] {
                  BuyToken(offer);
                  dialog->dismiss();
                };
              };
              if (hasOne) dialog->addBuyOneTokenClickCallback(buying(offers.get_one()), offers.get_one());
              if (hasTen) dialog->addBuyTenTokenClickCallback(buying(offers.get_ten()), offers.get_ten());
              dialog->show();
            });
}

void NLS::BuyToken(const ptc::chargepoint_entity& offer) {
  screens::BuyChargePointUtils(plainSaleOf(offer), Director::getInstance().getRunningScene(), Currency::gold,
                               [](const Purchase& purchase) {
                                 if (purchase.succeeded()) PopToast(tr("buy_token_success_tips"));
                               });
}
