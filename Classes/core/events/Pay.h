#pragma once

#include "core/Events.h"

namespace ptc {
class chargepoint_entity;
}
struct Sale;

/// An order that money has just paid.
struct PaidOrder {
  std::string id, goodName;
};

namespace events {

/// Bought with the balance.
inline constexpr EventOf<Sale> buy_chargepoint_success_action{"buy_chargepoint_success_action"};
/// The offer with the coupon that the user has chosen for it, or without any.
inline constexpr EventOf<ptc::chargepoint_entity> update_buyvip_dialog_coupon{"update_buyvip_dialog_coupon"};
/// Something was bought, or a coupon that went into a price was spent elsewhere: who shows prices reads them anew.
inline constexpr EventOf<> UPDATE_BUYGAMESCENE_INFO{"UPDATE_BUYGAMESCENE_INFO"};
inline constexpr EventOf<> GET_FREE_FLUXER_TIME{"GET_FREE_FLUXER_TIME"};
/// A coupon or an invitation's reward was exchanged, here or, as a refusal tells, on another device: who shows them
/// reads them anew.
inline constexpr EventOf<> exchange_success_action{"exchange_success_action"};
/// The same for a point card.
inline constexpr EventOf<> USER_POINT_CARD_SUCCESS_ACTION{"USER_POINT_CARD_SUCCESS_ACTION"};

/// An order turned out to be paid. Whoever shows the order tells the user and stops the event; else a toast does.
inline constexpr EventOf<PaidOrder> orderPaid{"orderPaid"};

}  // namespace events
