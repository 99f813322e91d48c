#pragma once

#include <atomic>
#include <thread>

#include "ui/dialog/Dialog.h"

/// Keeps the user waiting while work runs on a thread of its own, and goes by itself when the work is done. Nothing
/// else closes it.
class DialogWaiting : public Dialog {
 public:
  static DialogWaiting* create(Node* parent = nullptr) { return make<DialogWaiting>(parent); }
  explicit DialogWaiting(Node* parent = nullptr) : Dialog(parent) {}
  ~DialogWaiting() override;
  bool init() override;

  /// The line below the spinner. Before show().
  void setText(const std::string& text) { text_ = text; }

  /// Runs on the thread and may block.
  void setOnThreadFunc(std::function<void()> work);
  /// Starts on the thread and ends, from any thread, when it calls what it is given; it must do so on every path.
  void setOnAsyncFunc(std::function<void(std::function<void()> done)> work);

 private:
  void start();
  /// One of the parts that the dialog waits for has ended.
  void partDone();

  std::string text_;
  std::function<void()> work_;
  std::thread thread_;
  bool isAsync_ = false;
  std::atomic<int> parts_{0};
  // While the work goes on, also when the screen has gone.
  RefPtr<Dialog> self_;
  RefPtr<Node> keptParent_;
};
