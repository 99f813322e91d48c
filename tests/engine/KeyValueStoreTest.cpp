/*
 * Puts the settings store through restarts, damaged files, slow and full disks, a lack of file
 * descriptors, kills and readers on other threads. The program's fsync is replaced by one that
 * counts its calls and can fail or wait, which lets a test stop a write halfway. Most tests open
 * stores of their own in the fixture's folder, while the slow and full disk tests use the shared
 * instance, whose writes run beside the test.
 */
#include "storage/KeyValueStore.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <future>
#include <thread>

#include "storage/Files.h"
#include "testing/Driver.h"

using namespace engine;

namespace {
/// While a test holds the disk up, nothing becomes durable.
std::shared_future<void> diskFree;
std::atomic<int> fsyncs = 0;
std::atomic<bool> isDiskFull = false;
}  // namespace

extern "C" int fsync(int) {
  // Settled before the count goes up: a test that sees the count may free the disk at once without
  // changing the answer of the call it has just seen.
  const int result = isDiskFull ? -1 : 0;
  ++fsyncs;
  // Waits after counting, so a test can tell that a write has begun and is held. The limit of 20
  // seconds turns a forgotten release into a failure instead of a hang.
  if (diskFree.valid()) EXPECT_EQ(diskFree.wait_for(std::chrono::seconds(20)), std::future_status::ready);
  return result;
}

class KeyValueStoreTest : public testing::Test {
 protected:
  void SetUp() override { files::createFolder(folder); }
  void TearDown() override { files::remove(folder); }
  const std::string folder = "/tmp/norva_store_" + std::to_string(getpid()) + "/";
  const std::string path = folder + "settings.json";
};

TEST_F(KeyValueStoreTest, KeepsTypesOverARestartAndIsTheOwnersOnly) {
  {
    KeyValueStore store(path);
    store.setString("名字", "诺瓦\n\"");
    store.setInt("count", -7);
    store.setBool("on", true);
    store.setInt("gone", 1);
    store.remove("gone");
    ASSERT_TRUE(store.flush());
  }
  KeyValueStore store(path);
  EXPECT_EQ(store.getString("名字"), "诺瓦\n\"");
  EXPECT_EQ(store.getInt("count"), -7);
  EXPECT_TRUE(store.getBool("on"));
  EXPECT_EQ(store.getInt("gone", 5), 5);
  EXPECT_EQ(store.getInt("on", 3), 3) << "another type reads as absent";
  struct stat status;
  ASSERT_EQ(::stat(path.c_str(), &status), 0);
  EXPECT_EQ(status.st_mode & 0777, 0600u);
}

TEST_F(KeyValueStoreTest, ADamagedFileIsKeptAside) {
  // An object cut short, nesting 5000 deep that could exhaust a recursive parser, and valid JSON
  // that isn't an object. From the second round on, the file set aside must replace the one of the
  // round before.
  for (const std::string& damaged : {std::string("{\"count\": 1"), std::string(5000, '['), std::string("[1]")}) {
    files::write(path, damaged);
    KeyValueStore store(path);
    EXPECT_EQ(store.getInt("count", 9), 9);
    store.setInt("count", 2);
    EXPECT_TRUE(store.flush());
    EXPECT_EQ(files::read(path + ".damaged"), damaged);
  }
}

TEST_F(KeyValueStoreTest, NobodyWaitsForASlowDiskThatGetsTheClientsSettings) {
  const Driver driver;  // with a folder of its own
  KeyValueStore& store = KeyValueStore::getInstance();
  // Gets earlier changes out of the way, so that the count from 0 belongs to this test.
  store.flush();
  fsyncs = 0;
  std::promise<void> free;
  diskFree = free.get_future().share();
  store.setInt("first", 1);
  while (fsyncs == 0) std::this_thread::sleep_for(std::chrono::milliseconds(10));
  store.setString("second", "value");
  EXPECT_EQ(store.getString("second"), "value");
  // Still 1: the second value was stored and read while the first write hung in fsync, and its own
  // write has to wait.
  EXPECT_EQ(fsyncs, 1);
  free.set_value();
  while (fsyncs == 1) std::this_thread::sleep_for(std::chrono::milliseconds(10));
  store.clear();
}

TEST_F(KeyValueStoreTest, WhatAFullDiskHasRefusedIsWrittenOnceThereIsRoom) {
  const auto awaitWrites = [](int count) {
    for (int i = 0; i < 1000 && fsyncs < count; ++i) std::this_thread::sleep_for(std::chrono::milliseconds(10));
    // Equal, not at least: one write too many fails as well. The loop gives up after 1000 rounds
    // of 10 ms, about ten seconds.
    return fsyncs == count;
  };
  const Driver driver;  // with a folder of its own
  KeyValueStore& store = KeyValueStore::getInstance();
  store.flush();
  fsyncs = 0;
  isDiskFull = true;
  store.setString("token", "new");
  // One change leads to two refused writes, so the store tries again by itself. The third try,
  // with room again, succeeds.
  EXPECT_TRUE(awaitWrites(2));
  isDiskFull = false;
  EXPECT_TRUE(awaitWrites(3));
  store.clear();
}

TEST_F(KeyValueStoreTest, SettingsThatCannotBeOpenedNowAreReadBeforeTheyAreWritten) {
  files::write(path, R"({"kept": 1, "changed": 1})");
  rlimit limit{};
  getrlimit(RLIMIT_NOFILE, &limit);
  // With no descriptors allowed, opening fails although the file is there. The hard limit stays as
  // it was, or the soft one couldn't be raised again.
  const rlimit none{0, limit.rlim_max};
  setrlimit(RLIMIT_NOFILE, &none);
  KeyValueStore store(path);
  setrlimit(RLIMIT_NOFILE, &limit);
  EXPECT_EQ(store.getInt("kept"), 0);
  store.setInt("changed", 2);
  // The flush must first read what it couldn't read before: the file's kept 1 and changed 1, with
  // the new 2 on top, give 1 and 2. Writing the memory alone would lose kept.
  ASSERT_TRUE(store.flush());
  const KeyValueStore next(path);
  EXPECT_EQ(next.getInt("kept"), 1);
  EXPECT_EQ(next.getInt("changed"), 2);
}

TEST_F(KeyValueStoreTest, SurvivesAKillAtAnyMoment) {
  for (int round = 0; round < 20; ++round) {
    const pid_t child = fork();
    if (child == 0) {
      KeyValueStore store(path);
      for (int i = store.getInt("a");; ++i) {
        store.setInt("a", i);
        store.setString("b", std::string(5000, 'x') + std::to_string(i));
        store.flush();
      }
    }
    // The kill comes after 3 ms in the first round and 12.5 ms in the last, to hit different
    // moments of the child's loop.
    usleep(3000 + 500 * round);
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    KeyValueStore store(path);
    EXPECT_FALSE(files::exists(path + ".damaged"));
    // A child killed before its first write leaves no file, and that is fine.
    if (files::exists(path)) {
      EXPECT_EQ(store.getString("b"), std::string(5000, 'x') + std::to_string(store.getInt("a")));
    }
  }
}

TEST_F(KeyValueStoreTest, OtherThreadsReadWhileOneWrites) {
  KeyValueStore store(path);
  std::atomic<bool> done{false};
  std::thread reader([&] {
    int last = 0;
    while (!done) {
      const int now = store.getInt("n");
      // The writer only counts up from 1 to 300 and a missing number reads as 0, so a smaller
      // value than the last would be a stale or torn read.
      EXPECT_GE(now, last);
      last = now;
    }
  });
  for (int i = 1; i <= 300; ++i) {
    store.setInt("n", i);
    if (i % 50 == 0) store.flush();
  }
  done = true;
  reader.join();
}
