/*
 * Shows queued dialogs one after another, and hands values from one thread to another through a
 * queue that can be stopped.
 */
#include "ui/dialog/AlwaysDialogQueue.h"

#include <gtest/gtest.h>

#include <future>

#include "ui/Stage.h"

namespace {

TEST(AlwaysDialogQueueTest, DialogsTakeTurnsWhileItRuns) {
  UiStage stage;
  AlwaysDialogQueue* queue = AlwaysDialogQueue::getInstance();
  for (const char* name : {"first", "second", "third"}) {
    Dialog* dialog = Dialog::create();
    dialog->setName(name);
    queue->push(dialog);
  }
  // The stage runs first, so that a dialog that is opening or closing can finish; an empty name
  // means that none is found.
  const auto shownLater = [&] {
    stage.run(2);
    const Dialog* dialog = stage.find<Dialog>();
    return dialog ? dialog->getName() : "";
  };
  EXPECT_EQ(shownLater(), "");
  queue->start();
  EXPECT_EQ(shownLater(), "first");
  stage.key(KEY_BACK);
  EXPECT_EQ(shownLater(), "second");
  queue->stop();
  stage.key(KEY_BACK);
  EXPECT_EQ(shownLater(), "");
  queue->start();
  AlwaysDialogQueue::Destroy();
  EXPECT_EQ(shownLater(), "");
}

TEST(LockQueueTest, HandsOverUntilItStops) {
  LockQueue<int> queue;
  std::promise<int> first;
  auto taken = std::async(std::launch::async, [&] {
    int count = 0;
    for (int value = 0; queue.pop(value); ++count)
      if (count == 0) first.set_value(value);
    return count;
  });
  queue.push(7);
  // Waiting here makes sure that 7 is taken before the queue stops, so the count of 1 doesn't
  // depend on which thread is faster.
  EXPECT_EQ(first.get_future().get(), 7);
  queue.stop();
  queue.push(8);
  EXPECT_EQ(taken.get(), 1);
  int value = 0;
  EXPECT_FALSE(queue.tryPop(value));
}

}  // namespace
