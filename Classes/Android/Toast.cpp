#include "Android/Toast.h"

Toast* Toast::setText(const std::string& text) {
  LOG(INFO) << "Toast:" << text;
  PopToast(text);
  return this;
}

Toast* Toast::show(int milliseconds) {
  displayTime_ = milliseconds;
  return this;
}
