#pragma once

#include <functional>

namespace ptc {

/// While one lives, a request is under way whose answer may bring the login a new token. The service may refuse the old
/// one before that answer comes, so such refusals wait for it. Main thread only.
class TokenRenewal {
 public:
  TokenRenewal();
  ~TokenRenewal();
  TokenRenewal(const TokenRenewal&) = delete;
  TokenRenewal& operator=(const TokenRenewal&) = delete;

  static bool isUnderWay();
  /// At once when none is under way.
  static void whenOver(std::function<void()> function);
};

}  // namespace ptc
