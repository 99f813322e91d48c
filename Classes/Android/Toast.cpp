#include "Android/Toast.h"

#include "Android/JavaCall.h"

Toast* Toast::setText(const std::string& text) {
  LOG(INFO) << "Toast:" << text;
  java::call(java::util, "PopToast", text);
  return this;
}

Toast* Toast::show(int milliseconds) {
  displayTime_ = milliseconds;
  return this;
}
