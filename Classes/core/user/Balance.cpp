/*
 * Brings the user's balance up to date from the service and writes it to MyUser, asking again if
 * it changed meanwhile.
 */
#include "core/user/Balance.h"

#include "core/entries/Account.h"
#include "core/entries/Catalog.h"
#include "core/events/Pay.h"
#include "core/user/DeviceRequest.h"
#include "core/user/MembershipRecord.h"
#include "core/user/SignOut.h"
#include "protocol/Send.h"

std::pair<int, int> knownBalance() {
  return {MyUser::getGold(), MyUser::getCoin()};
}

void readBelongings() {
  screens::forgetMyGames();
  screens::readOwnRecord(nullptr);
  emit(events::UPDATE_BUYGAMESCENE_INFO);
}

void readBalance(std::function<void(bool)> done) {
  const auto take = [done = std::move(done), before = knownBalance()](int, const std::string&, const auto* reply) {
    if (!reply || reply->get_ret() != 0) return done(false);
    const auto& own = reply->get_user_info();
    if (own.get_id() != MyUser::getAccountID() || !own.has_gold()) return screens::readOwnRecord(done);
    // With 100 gold on asking and 80 now, the answer may still say 100, so it is dropped.
    if (knownBalance() != before) return readBalance(done);
    // Goes before keepBalance, whose EndSet emits the event, so listeners find the memberships
    // already set.
    takeMemberships(own);
    keepBalance(own);
    done(true);
  };
  // A login would tell as much, but may end the token that other requests carry.
  ptc::send(loginRequests(), deviceRequest(), take);
}
