#pragma once

#include "core/Base.h"

/// A short message in the platform's own way, which also decides how long it stays. Main thread.
class Toast : public ImageView {
 public:
  static Toast* create() { return make<Toast>(); }

  /// Shows the text at once.
  Toast* setText(const std::string& text);
  Toast* show(int milliseconds = 2000);
  int getDisplayTime() const { return displayTime_; }

  static void Start() {}
  static void Stop() {}

 private:
  int displayTime_ = 0;
};
