#pragma once

#include "core/Events.h"

namespace ptc {
class WxLoginInfo;
}

/// How the user shows that the account is theirs.
enum class Proof;

/// One of the service's avatars, or the user's picture at WeChat.
struct OfferedAvatar {
  std::string id = {}, weChatUrl = {};
};

namespace events {

inline constexpr EventOf<ptc::WxLoginInfo> wechat_qrcode_login{"wechat_qrcode_login"};
/// The authorisation code.
inline constexpr EventOf<std::string> wechat_app_login{"wechat_app_login"};
inline constexpr EventOf<std::string> NorvaWxLogin{"NorvaWxLogin"};

/// For what holds something of the user: it forgets it.
inline constexpr EventOf<> LOGIN_ENDED{"LOGIN_ENDED"};

// Safety
inline constexpr EventOf<Proof> safetychoosecheckinfo_event_chooseinfo{"safetychoosecheckinfo_event_chooseinfo"};
inline constexpr EventOf<std::string> safetybindwechat_event_openwechatcallback{
    "safetybindwechat_event_openwechatcallback"};
inline constexpr EventOf<> safetybindwechat_event_bindwechatok{"safetybindwechat_event_bindwechatok"};
inline constexpr EventOf<> safetybindwechat_event_getwechatbindresultok{"safetybindwechat_event_getwechatbindresultok"};
inline constexpr EventOf<> safetybindwechat_event_getwechatbindresultfailed{
    "safetybindwechat_event_getwechatbindresultfailed"};
inline constexpr EventOf<> MYDEVICESCENE_UPDATE_DEVICELIST{"MYDEVICESCENE_UPDATE_DEVICELIST"};

// Between the user's own page and the dialogs that edit the profile
inline constexpr EventOf<OfferedAvatar> userinfoscene_event_choosedefaulthead{"userinfoscene_event_choosedefaulthead"};
/// The path of a photo.
inline constexpr EventOf<std::string> userheaddialog_event_customheadselected{
    "userheaddialog_event_customheadselected"};
inline constexpr EventOf<std::string> userinfoscene_event_choosecustomhead{"userinfoscene_event_choosecustomhead"};
/// The service has taken the new avatar.
inline constexpr EventOf<> userinfoscene_event_changeheadok{"userinfoscene_event_changeheadok"};
inline constexpr EventOf<std::string> userinfoscene_event_changenickname{"userinfoscene_event_changenickname"};
inline constexpr EventOf<std::string> userinfoscene_event_changemotto{"userinfoscene_event_changemotto"};
inline constexpr EventOf<> userinfoscene_event_canchangenickname{"userinfoscene_event_canchangenickname"};
inline constexpr EventOf<> userinfoscene_event_cantchangenickname{"userinfoscene_event_cantchangenickname"};
inline constexpr EventOf<> userinfoscene_event_changenicknameok{"userinfoscene_event_changenicknameok"};
inline constexpr EventOf<> userinfoscene_event_changemottook{"userinfoscene_event_changemottook"};
inline constexpr EventOf<> userinfoscene_event_modify_contact{"userinfoscene_event_modify_contact"};
inline constexpr EventOf<> userinfoscene_event_change_skin{"userinfoscene_event_change_skin"};
inline constexpr EventOf<> userinfochangegenderbirthday_event_changeok{"userinfochangegenderbirthday_event_changeok"};

}  // namespace events
