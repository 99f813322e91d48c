/*
 * Runs work on a thread behind a spinner and dismisses the dialog on the main thread afterwards.
 * The show listener calls start(), and parts_ counts what is still to end: the thread's function
 * and, for async work, also the call of done, in either order.
 */
#include "ui/dialog/DialogWaiting.h"

#include "ui/hints/Spinner.h"

DialogWaiting::~DialogWaiting() {
  if (thread_.joinable()) thread_.join();
}

bool DialogWaiting::init() {
  if (!Dialog::init()) return false;
  keptParent_ = parentNode();
  setBackgroundType(BACKGROUND_SHADE);
  setDismissOnBackKey(false)->setDismissOnTouchOutside(false);
  setOnShowListener([this](Dialog*) {
    if (!getContentNode()) setContentNode(makeSpinner(text_).widget);
    start();
    return true;
  });
  return true;
}

void DialogWaiting::setOnThreadFunc(std::function<void()> work) {
  work_ = std::move(work);
  isAsync_ = false;
}

void DialogWaiting::setOnAsyncFunc(std::function<void(std::function<void()> done)> work) {
  work_ = [this, work = std::move(work)] {
    // Counts done once. Of the 2 parts one belongs to the thread, and a second call would bring
    // the count to 0 while the thread may still be at work.
    const auto called = std::make_shared<std::atomic_flag>();
    work([this, called] {
      if (!called->test_and_set()) partDone();
    });
  };
  isAsync_ = true;
}

void DialogWaiting::start() {
  if (self_) return;  // shown again while the work goes on
  // The thread of an earlier showing has to be joined first, since assigning to a joinable
  // std::thread ends the program.
  if (thread_.joinable()) thread_.join();
  self_ = this;
  parts_ = isAsync_ ? 2 : 1;
  thread_ = std::thread([this] {
    if (work_) work_();
    partDone();
  });
}

void DialogWaiting::partDone() {
  if (--parts_ > 0) return;
  postToMainThread([this] {
    // The local reference keeps the dialog alive to the end of this function. If it is the last
    // one, the destructor runs here on the main thread and not on the worker, which could not join
    // itself.
    const RefPtr<Dialog> self = std::move(self_);
    dismiss();
    keptParent_.reset();
  });
}
