/*
 * Checks the queue of functions for the main thread: its order, posting from other threads, and
 * which thread destroys what is discarded.
 */
#include "base/MainThread.h"

#include <gtest/gtest.h>

#include <thread>
#include <vector>

using namespace engine;

TEST(MainThread, PostedFromTheQueueRunsInTheNextPass) {
  std::vector<int> order;
  postToMainThread([&] {
    order.push_back(1);
    postToMainThread([&] { order.push_back(3); });
  });
  postToMainThread([&] { order.push_back(2); });
  EXPECT_TRUE(order.empty());
  runPosted();
  // 3 was posted during this pass, so it waits for the next one.
  EXPECT_EQ(order, (std::vector{1, 2}));
  runPosted();
  EXPECT_EQ(order, (std::vector{1, 2, 3}));
}

TEST(MainThread, KeepsEachThreadsOrder) {
  // The vectors need no lock: the threads just post, and the functions that touch them run here,
  // in runPosted().
  std::vector<std::vector<int>> seen(4);
  std::vector<std::thread> threads;
  for (int t = 0; t < 4; ++t)
    threads.emplace_back([&, t] {
      for (int i = 0; i < 1000; ++i) postToMainThread([&, t, i] { seen[t].push_back(i); });
    });
  while (seen[0].size() + seen[1].size() + seen[2].size() + seen[3].size() < 4000) runPosted();
  for (auto& thread : threads) thread.join();
  for (auto& numbers : seen) EXPECT_TRUE(std::is_sorted(numbers.begin(), numbers.end()));
}

TEST(MainThread, WhatComesAfterTheShutdownIsDestroyedHere) {
  struct Node {
    explicit Node(std::thread::id* thread) : destroyedBy(thread) {}
    ~Node() { *destroyedBy = std::this_thread::get_id(); }
    std::thread::id* destroyedBy;
  };
  std::thread::id destroyedBy;
  runPosted();
  discardPosted(true);
  // Joined before the next pass, so a function destroyed at the post itself would leave the other
  // thread's id.
  std::thread([&] { postToMainThread([node = std::make_shared<Node>(&destroyedBy)] { FAIL(); }); }).join();
  runPosted();
  EXPECT_EQ(destroyedBy, std::this_thread::get_id());
}

TEST(MainThread, DiscardedFunctionsNeverRunAndMayPost) {
  struct PostsWhenDropped {
    ~PostsWhenDropped() {
      // This post arrives while discardPosted() is destroying the function, so the queue must
      // accept one in the middle of being emptied.
      postToMainThread([] {});
    }
  };
  bool ran = false;
  postToMainThread([&ran, last = std::make_shared<PostsWhenDropped>()] { ran = true; });
  discardPosted();
  runPosted();
  EXPECT_FALSE(ran);
}
