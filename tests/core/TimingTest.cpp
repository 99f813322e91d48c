/*
 * Checks time-based helpers against a stopped clock that the tests advance by hand, so the last
 * millisecond of an interval can be hit exactly.
 */
#include "core/threads/Timing.h"

#include "ClientTest.h"

using TimingTest = ClientTest;  // stops the clock

TEST_F(TimingTest, AFilterLetsOneCallThroughInEachInterval) {
  BehaviorTimeFilter filter(1000);
  int calls = 0;
  const auto call = [&] { return filter.CallBehavior([&] { ++calls; }); };
  Clock::advance(500);
  EXPECT_FALSE(call());
  Clock::advance(500);
  EXPECT_TRUE(call());
  Clock::advance(999);
  EXPECT_FALSE(call());
  Clock::advance(1);
  EXPECT_TRUE(call());
  EXPECT_EQ(calls, 2);
}

TEST_F(TimingTest, AStopwatchMeasuresSinceItsRestart) {
  GTimer timer;
  Clock::advance(900'000);
  EXPECT_DOUBLE_EQ(timer.elapsed(), 900);
  timer.restart();
  EXPECT_DOUBLE_EQ(timer.elapsed(), 0);
}

TEST_F(TimingTest, RepeatsOncePerPassUntilDone) {
  int calls = 0;
  RepeatCallInMainThread([&] { return ++calls == 3; });
  // The first 1 is there before any pass, so the function already ran once inside
  // RepeatCallInMainThread. The second 3 shows that returning true ended the repetition.
  for (int expected : {1, 2, 3, 3}) {
    EXPECT_EQ(calls, expected);
    runPosted();
  }
}

TEST_F(TimingTest, AScopesLastFunctionMayFail) {
  bool ran = false;
  {
    AutoDestructBehavior last([&] {
      ran = true;
      // An exception that left a destructor would end the program, so this one has to be caught
      // inside.
      throw std::runtime_error("no");
    });
    AutoDestructBehavior cancelled([] { FAIL(); });
    cancelled.cancel = true;
  }
  EXPECT_TRUE(ran);
}
