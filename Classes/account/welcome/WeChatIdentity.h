#pragma once

#include <string>

#include "core/threads/Timing.h"

/// Who the user is at WeChat.
struct WeChatIdentity {
  std::string unionId;
  std::string type;  ///< "website" or "app"
  GTimer chosen = {};
};

/// No account knows this identity yet: the next login with a password, or the next registration, binds it.
inline WeChatIdentity weChatToBind;
/// Not for long: whoever comes later may be somebody else.
inline bool hasWeChatToBind() {
  return !weChatToBind.unionId.empty() && weChatToBind.chosen.elapsed() < 300;
}
