#include "core/user/Balance.h"

#include "core/entries/Account.h"
#include "core/user/SignOut.h"
#include "protocol/Send.h"
#include "protocol/WebProtocol6.h"

std::pair<int, int> knownBalance() {
  return {MyUser::getGold(), MyUser::getCoin()};
}

void readBalance(std::function<void(bool)> done) {
  ptc::GetUserInfo request;
  request.set_account_ids(std::to_string(MyUser::getAccountID()));
  const auto take = [done = std::move(done), before = knownBalance()](int, const std::string&,
                                                                      const ptc::GetUserInfo::response* reply) {
    if (!reply || reply->get_ret() != 0 || reply->get_users_info().empty()) return done(false);
    const ptc::userinfo& own = reply->get_users_info().front();
    if (own.get_id() != MyUser::getAccountID()) return done(false);
    if (knownBalance() != before) return readBalance(done);
    if (!own.has_gold()) return screens::readOwnRecord(done);  // others see this one, too
    keepBalance(own);
    done(true);
  };
  ptc::send(loginRequests(), request, take);
}
