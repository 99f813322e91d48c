#pragma once

#include "core/Events.h"

namespace ptc {
class WxLoginInfo;
}

namespace events {

inline constexpr EventOf<ptc::WxLoginInfo> wechat_qrcode_login{"wechat_qrcode_login"};
/// The authorisation code.
inline constexpr EventOf<std::string> wechat_app_login{"wechat_app_login"};
inline constexpr EventOf<std::string> NorvaWxLogin{"NorvaWxLogin"};

}  // namespace events
