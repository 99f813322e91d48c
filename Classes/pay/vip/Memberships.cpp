/*
 * Asks the server for the membership prices and decides whether a dialog has to change for them.
 * Each answer is packed into offers with a text that stands for all of them, so a comparison of
 * two texts is enough to tell old offers from new.
 */
#include "pay/vip/Memberships.h"

#include "Android/Toast.h"
#include "core/Global.h"
#include "core/Utils.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "protocol/WebProtocol3.h"
#include "ui/ServerRequest.h"
#include "ui/dialog/Dialog.h"
#include "ui/focus/PressRules.h"

void askForMemberships(Dialog* dialog, std::function<void(const MembershipOffers&)> onOffers) {
  ptc::get_buyvip_chargepoints request;
  request.set_ver(Global::getVersionCode());
  const auto take = [onOffers](const ptc::get_buyvip_chargepoints::response& reply, const std::string& body) {
    const auto& lists = reply.get_vip_info();
    const bool hasVip = MyUser::getVIPValid();
    // The text is the reply's body and the VIP state: when VIP begins or ends, the same body still
    // counts as new, because the upgrades come or go with it.
    onOffers({lists.get_svip_chargepoint_arr(), lists.get_vip_chargepoint_arr(),
              hasVip ? lists.get_update_vip_chargepoint_arr() : ChargePoints(), body + (hasVip ? "+" : "-")});
  };
  loadPage(dialog, request, take);
}

bool takeNewOffers(Dialog* dialog, MembershipOffers& shown, const MembershipOffers& read) {
  if (read.text == shown.text) return false;
  shown = read;
  EventDispatcher::getInstance().endPresses(dialog);
  noteNewPrices();
  return true;
}

void leaveIfNoMemberships() {
  if (hasMembershipScreens()) return;
  PopToast(tr("homepage_not_implement"));
  Director::getInstance().popScene();
}
