#pragma once

#include <thread>

#include "lobby/speed/SpeedJob.h"
#include "ui/dialog/Dialog.h"

class SpeedTestDialogContent;

/// Gets the region that a speed test has ended with.
using RegionFunc = std::function<void(const ptc::Region&)>;

/// A speed test under way, with its progress and a button that stops it. It goes by itself when its job has ended;
/// when it has to go before that, as with the client, it takes the job with it.
class SpeedTestDialog : public Dialog {
 public:
  ~SpeedTestDialog() override;

  /// In place of what the button does, which is stop().
  void CloseBtnCallback(std::function<void()> onClick);
  virtual void stop() { job_.stop(); }

 protected:
  explicit SpeedTestDialog(Node* parent) : Dialog(parent) {}
  bool setUp(const std::string& title, const std::string& firstLine, int analyticsAction);

  /// Once the dialog shows, `work(SpeedJob&)` runs on a thread of its own, where it must not use the dialog. `then`
  /// gets its result on the main thread, after the dialog has gone from the screen.
  template <class Work, class Then>
  void setJob(Work work, Then then) {
    setOnShowListener([this, work, then](Dialog*) {
      thread_ = std::thread([this, work, then]() mutable {
        post([this, then, result = work(job_)] {
          const RefPtr<Dialog> self(this);
          dismiss();
          then(result);
        });
      });
      return true;
    });
  }
  bool isStopped() const { return job_.isStopped(); }

 private:
  /// For the job's threads: nothing arrives once the dialog has ended.
  void post(std::function<void()> function) const;

  const std::shared_ptr<const bool> alive_ = aliveFlag();
  Button* stopButton_ = nullptr;
  SpeedJob job_;
  std::thread thread_;
};
