/*
 * Runs jobs on the real worker thread and checks their order, their delays and what becomes of
 * them when the worker is destroyed. The fixture starts a worker before each test and destroys it
 * afterwards.
 */
#include "core/threads/WorkThread.h"

#include <gmock/gmock.h>

#include <future>

#include "core/threads/Timing.h"
#include "support/Worker.h"

using testing::ElementsAre;

class WorkThreadTest : public testing::Test {
 protected:
  void SetUp() override { WorkThread::getInstance(); }
  void TearDown() override { WorkThread::Destroy(); }
};

TEST_F(WorkThreadTest, RunsJobsByDueTimeThenInOrder) {
  std::vector<int> order;
  Clock::stop();
  WorkThread::post([&] { order.push_back(5); }, 5000);
  for (int i = 0; i < 3; ++i) WorkThread::post([&, i] { order.push_back(i); });
  // Due before the others, but the worker may have run some of them already when it is posted, so
  // its place isn't certain and it is taken out before comparing.
  WorkThread::post([&] { order.push_back(-1); }, -1000);
  waitForWorker();
  EXPECT_EQ(std::erase(order, -1), 1u);  // whenever it came first
  EXPECT_THAT(order, ElementsAre(0, 1, 2));
  Clock::advance(4999);
  waitForWorker();
  EXPECT_EQ(order.size(), 3u);
  Clock::advance(1);
  waitForWorker();
  EXPECT_THAT(order, ElementsAre(0, 1, 2, 5));
  Clock::resume();
}

TEST_F(WorkThreadTest, EndsWithTheRunningJobAndDropsTheRest) {
  std::promise<void> started, proceed;
  std::atomic<int> done = 0;
  WorkThread::post([&] {
    started.set_value();
    proceed.get_future().wait();
    WorkThread::post([&] { ++done; });
    ++done;
  });
  WorkThread::post([&] { done += 100; }, 20);
  started.get_future().wait();
  std::thread releaser([&] {
    norva::sleep(50);
    proceed.set_value();
  });
  // Called while the first job still waits for the releaser. A count of 1 right afterwards means
  // that Destroy waited for that job, and that neither the job posted from within it nor the
  // delayed one, which would add 100, was run.
  WorkThread::Destroy();
  EXPECT_EQ(done, 1);
  releaser.join();
  WorkThread::post([&] { ++done; });
  norva::sleep(20);
  EXPECT_EQ(done, 1) << "a job never starts the worker";
}
