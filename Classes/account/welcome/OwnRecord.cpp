#include "account/welcome/OwnRecord.h"

#include <deque>

#include "account/welcome/EnterService.h"
#include "core/Screens.h"
#include "core/entries/Account.h"
#include "core/events/Account.h"
#include "core/user/Balance.h"
#include "core/user/SignOut.h"
#include "core/user/UserProfile.h"
#include "protocol/Send.h"
#include "protocol/WebProtocol2.h"

namespace {

using Readers = std::deque<std::function<void(bool read)>>;

// The slot of the login that is taken while a reading is under way.
constexpr char underWay[] = "reading the own record";

/// Who waits for the present reading, and who came later.
struct Waiting {
  Readers now, next;
};
Waiting& waiting() {
  static auto& readers = *new Waiting;  // they may hold nodes, and outlive main()
  return readers;
}

void begin(int repeats = 0);

void end(bool read) {
  auto& [now, next] = waiting();
  while (!now.empty()) {
    const auto reader = std::move(now.front());
    now.pop_front();
    if (reader) reader(read);  // it may end the login, and so all who wait
  }
  if (next.empty()) return loginRequests().stop(underWay);
  now.swap(next);
  begin();
}

/// The user as the client knows him. What changes here, or by the lobby, while the answer is on its way is newer than
/// what that tells.
class Known {
 public:
  Known() {
    on(contacts_, events::userinfoscene_event_modify_contact, [this] { hasNewContacts_ = true; });
  }
  bool isOutdated() const { return hasNewContacts_ || MyUser::known() != user_; }

 private:
  const decltype(MyUser::known()) user_ = MyUser::known();
  Lifetime contacts_;
  bool hasNewContacts_ = false;
};

void begin(int repeats) {
  constexpr int mostRepeats = 2;
  const auto take = [=, token = UserProfile::getLoginToken(), known = std::make_shared<Known>(),
                     renewal = std::make_shared<ptc::TokenRenewal>()](int, const std::string&, const auto* reply) {
    if (reply && reply->get_ret() == ptc::ACCOUNT_BANNED) {
      screens::showBanned(reply->get_msg(), reply->get_account_id());
      return end(true);  // or who needs the record would ask again, and the user read it again
    }
    if (!reply || reply->get_ret() != 0 || reply->get_user_info().get_id() <= 0) return end(false);
    ptc::userinfo user = reply->get_user_info();
    const auto& device = user.get_device_info();
    if (UserProfile::getLoginToken() == token) storeLogin(device.get_device_uuid(), device.get_login_token());
    if (known->isOutdated()) {
      if (repeats < mostRepeats) return begin(repeats + 1);
      const auto [gold, coin] = knownBalance();  // a game that is paid by the minute changes it all the time
      user.set_gold(gold);
      user.set_coin(coin);
    }
    if (user.get_level() != MyUser::getLevel()) homeTabsOutdated = true;
    takeRecord(user);
    end(true);
  };
  ptc::send(loginRequests(), tokenLoginRequest(), take);
}

}  // namespace

void readOwnRecord(std::function<void(bool)> then) {
  auto& [now, next] = waiting();
  if (loginRequests().isTaken(underWay)) return next.push_back(std::move(then));
  loginRequests().atEnd([] { waiting() = {}; }, underWay);
  now.push_back(std::move(then));
  begin();
}
