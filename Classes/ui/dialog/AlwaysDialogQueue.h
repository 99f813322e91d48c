#pragma once

#include "core/threads/LockQueue.h"
#include "ui/dialog/Dialog.h"

/// Dialogs that take turns: each is shown when the one before it has gone. Main thread only, but for push() once
/// the queue exists.
class AlwaysDialogQueue {
 public:
  static AlwaysDialogQueue* getInstance();
  /// Those that wait are never shown.
  static void Destroy();

  void push(Dialog* dialog) { waiting_.push(dialog); }
  /// Looks every half second whether it is the next one's turn. Needs a screen on show.
  void start();
  /// The dialog on show stays; the others wait for the next start.
  void stop();

 private:
  AlwaysDialogQueue() = default;
  ~AlwaysDialogQueue() { stop(); }
  void showNext();

  LockQueue<RefPtr<Dialog>> waiting_;
  RefPtr<Dialog> shown_;
};
