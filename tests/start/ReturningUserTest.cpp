/*
 * Starts the client with an account that has been away for long and expects the login to go
 * through.
 */
#include "demo/world/Account.h"
#include "support/WholeClientTest.h"

namespace {

struct ReturningUserTest : WholeClientTest {};

TEST_F(ReturningUserTest, WhoHasBeenAwayForLongCanStartTheClientAgain) {
  client.web.withState(
      [](demo::State& state) { state.accountId = demo::kReturningAccount; });  // kept from the last time
  EXPECT_TRUE(loggedIn()) << "an update that is forced at once ends the start";
}

}  // namespace
