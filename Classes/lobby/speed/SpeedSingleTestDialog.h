/*
 * Lets a caller have one region tested and act on a good result through two buttons whose titles
 * and functions it sets beforehand.
 */
#pragma once

#include "lobby/speed/SpeedTestDialog.h"

/// Tests one region.
class SpeedSingleTestDialog : public SpeedTestDialog {
 public:
  using ResultFunc = std::function<void(const ptc::Region&, SpeedTest::SpeedTestResult)>;

  static SpeedSingleTestDialog* create(const ptc::Region& region, Node* parent = nullptr) {
    return make<SpeedSingleTestDialog>(region, parent);
  }
  SpeedSingleTestDialog(ptc::Region region, Node* parent) : SpeedTestDialog(parent), region_(std::move(region)) {}
  bool init() override;

  // Called at the start of stop(), before the job is told to end; it may stay empty.
  void setOnStopFunc(std::function<void()> onStop) { onStop_ = std::move(onStop); }
  /// The left and the right button under a good result; without a function one only closes it.
  void setOnComplete1Func(const std::string& title, ResultFunc function = nullptr) {
    // Read only when the result is shown, so it must be set before the test ends.
    left_ = {title, std::move(function)};
  }
  void setOnComplete2Func(const std::string& title, ResultFunc function = nullptr) {
    right_ = {title, std::move(function)};
  }

  void stop() override;

 private:
  struct Answer {
    std::string title;
    ResultFunc function;
  };
  void showResult(const TestedRegion& tested) const;

  const ptc::Region region_;
  std::function<void()> onStop_;
  Answer left_, right_;
};
