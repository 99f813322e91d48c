#pragma once

#include <string>

enum class Currency {
  gold,  ///< recharged with money
  coin,  ///< earned
};

/// Why the service didn't sell.
enum class Refusal {
  none,
  balanceTooLow,
  coinsNeedMembership,
  membershipOffered,  ///< the service's message goes with a way to the memberships
  other,
};

constexpr Refusal refusalOf(int code) {
  switch (code) {
    case 0:
      return Refusal::none;
    case -108:
      return Refusal::balanceTooLow;
    case -600:
    case -121:
    case -120:
      return Refusal::coinsNeedMembership;
    case 100000003:
      return Refusal::membershipOffered;
    default:
      return Refusal::other;
  }
}

/// The service's answer to a purchase.
struct Purchase {
  int code = 0;
  std::string message;
  Currency currency = Currency::gold;  ///< that it was asked for with
  int vipValidTime = 0, svipValidTime = 0;
  /// The user's new point card, if one was bought.
  int pointCard = 0;

  bool succeeded() const { return code == 0; }
  Refusal refusal() const { return refusalOf(code); }
};
