#pragma once

#include <memory>

#include "core/Base.h"
#include "java/JavaHost.h"

using Toasts = std::shared_ptr<std::vector<std::string>>;

/// From now on their texts go into the list and not onto the screen. The Java side holds it, too: it may outlive the
/// test.
inline Toasts catchToasts() {
  const auto toasts = std::make_shared<std::vector<std::string>>();
  JavaHost::getInstance().set("app/activity/Util", "PopToast", "(Ljava/lang/String;)V",
                              [toasts](const JavaHost::Call& call) {
                                toasts->push_back(call.text(0));
                                return JavaHost::none();
                              });
  return toasts;
}

/// The device's in its network.
inline void setLocalAddress(const std::string& address) {
  JavaHost::getInstance().set("app/activity/Util", "getLocalAddressIP", "()Ljava/lang/String;",
                              [address](const JavaHost::Call&) { return JavaHost::newString(address); });
}
