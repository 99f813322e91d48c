#pragma once

#include <string>

/// Who the user is at WeChat.
struct WeChatIdentity {
  std::string unionId;
  std::string type;  ///< "website" or "app"
};

/// No account knows this identity yet: the next login with a password, or the next registration, binds it.
inline WeChatIdentity weChatToBind;
