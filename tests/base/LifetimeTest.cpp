/*
 * Checks when a Lifetime runs the functions it was given: on a reused key, on stop(), and at its
 * own end, newest first.
 */
#include "base/Lifetime.h"

#include <gmock/gmock.h>

using engine::Lifetime;
using testing::ElementsAre;

TEST(Lifetime, StopsWhatIsLeftWhenTheOwnerEnds) {
  std::vector<std::string> stopped;
  const auto stop = [&](const char* name) { return [&stopped, name] { stopped.push_back(name); }; };
  {
    Lifetime owner;
    owner.atEnd(stop("first"));
    const auto finished = owner.atEnd(stop("finished"));
    owner.atEnd(stop("page 1"), "page");
    owner.forget(finished);

    owner.atEnd(stop("page 2"), "page");
    EXPECT_THAT(stopped, ElementsAre("page 1"));
    owner.stop("page");
    EXPECT_FALSE(owner.isTaken("page"));
    stopped.clear();
    owner.atEnd(stop("last"), "page");
  }
  // "finished" is absent because it was forgotten before the end.
  EXPECT_THAT(stopped, ElementsAre("last", "first"));
}
