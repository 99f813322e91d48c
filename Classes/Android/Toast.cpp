#include "Android/Toast.h"

#include <glog/logging.h>

#include "Android/JavaCall.h"

void PopToast(const std::string& text) {
  static constexpr java::Method<void(std::string text)> show(java::util, "PopToast");
  LOG(INFO) << "Toast:" << text;
  if (!text.empty()) show(text);  // a reply may have no words
}
