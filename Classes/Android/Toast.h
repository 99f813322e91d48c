#pragma once

#include "Android/JavaCall.h"
#include "core/Base.h"

/// From any thread.
inline constexpr java::Method<void(std::string text)> PopToast(java::util, "PopToast");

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
