/*
 * Checks a dialog that runs a piece of work and closes by itself when that work ends, either when
 * a function returns or when a callback is called. Promises let the test decide when the work may
 * end, and runUntil() gives the stage frames until the dialog has gone.
 */
#include "ui/dialog/DialogWaiting.h"

#include <gtest/gtest.h>

#include <future>

#include "ui/Stage.h"

namespace {

bool isOpen(Driver& stage) {
  return stage.find<DialogWaiting>() != nullptr;
}

TEST(DialogWaitingTest, StaysUntilItsWorkIsDone) {
  UiStage stage;
  std::promise<void> mayEnd;
  DialogWaiting* dialog = DialogWaiting::create();
  dialog->setText("One moment");
  dialog->setOnThreadFunc([&] { mayEnd.get_future().wait(); });
  dialog->show();
  stage.run(3);
  // Neither the back key nor a tap beside it may close the dialog while the work still waits.
  stage.key(KEY_BACK);
  stage.tap({100, 100});
  EXPECT_TRUE(isOpen(stage));
  EXPECT_TRUE(stage.findByText("One moment"));
  mayEnd.set_value();
  EXPECT_TRUE(stage.runUntil([&] { return !isOpen(stage); }));
}

TEST(DialogWaitingTest, WaitsForWorkThatEndsElsewhere) {
  UiStage stage;
  std::promise<std::function<void()>> started;
  DialogWaiting* dialog = DialogWaiting::create();
  dialog->setOnAsyncFunc([&](std::function<void()> done) { started.set_value(done); });
  dialog->show();
  // Blocks without running a frame, so the work has to start without one, or this would hang.
  const std::function<void()> done = started.get_future().get();
  stage.run(1);
  EXPECT_TRUE(isOpen(stage));
  done();
  EXPECT_TRUE(stage.runUntil([&] { return !isOpen(stage); }));
  stage.run();
  done();  // once more: nothing is left that it could touch
  stage.run();
}

TEST(DialogWaitingTest, OutlivesItsScreen) {
  UiStage stage;
  std::promise<void> mayEnd;
  std::atomic<bool> ended = false;
  RefPtr<Layout> page = Layout::create();
  const auto pageAlive = page->aliveFlag();
  stage.screen->addChild(page.get());
  DialogWaiting* dialog = DialogWaiting::create(page.get());
  dialog->setOnThreadFunc([&] {
    mayEnd.get_future().wait();
    ended = true;
  });
  dialog->show();
  page->removeFromParent();
  page.reset();
  stage.run(1);
  // The test has dropped its reference, so the page must be kept alive until the work ends.
  EXPECT_TRUE(*pageAlive);
  mayEnd.set_value();
  EXPECT_TRUE(stage.runUntil([&] { return !*pageAlive; }));
  EXPECT_TRUE(ended);
}

TEST(DialogWaitingTest, WorksAgainWhenItIsShownAgain) {
  UiStage stage;
  std::atomic<int> runs = 0;
  const RefPtr<DialogWaiting> dialog = DialogWaiting::create();
  dialog->setOnThreadFunc([&] { ++runs; });
  // The function set once has to survive the first round and run again.
  for (const int time : {1, 2}) {
    dialog->show();
    EXPECT_TRUE(stage.runUntil([&] { return !isOpen(stage); }));
    EXPECT_EQ(runs, time);
  }
}

}  // namespace
