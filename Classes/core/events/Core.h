#pragma once

#include "core/Events.h"

class NorvaScene;

namespace events {

inline constexpr EventChannel GLOBAL_EVENTCUSCOMNAME{"GLOBAL_EVENTCUSCOMNAME"};
/// Global has the new state.
inline constexpr EventOf<> NetworkStateFlag{GLOBAL_EVENTCUSCOMNAME, "GLOBAL_NETWORKSTATE"};
inline constexpr EventOf<> GameStateFlag{GLOBAL_EVENTCUSCOMNAME, "GLOBAL_GAMESTATEFLAG"};
inline constexpr EventOf<> ObserveStateFlag{GLOBAL_EVENTCUSCOMNAME, "GLOBAL_OBSERVESTATEFLAG"};

inline constexpr EventOf<> GLOBAL_APPLICATION_ENTER_BACKGROUND{"GLOBAL_APPLICATION_ENTER_BACKGROUND"};
inline constexpr EventOf<> GLOBAL_APPLICATION_ENTER_FOREGROUND{"GLOBAL_APPLICATION_ENTER_FOREGROUND"};
inline constexpr EventOf<NorvaScene*> GLOBAL_SCENE_ONENTER{"GLOBAL_SCENE_ONENTER"};
inline constexpr EventOf<NorvaScene*> GLOBAL_SCENE_ONEXIT{"GLOBAL_SCENE_ONEXIT"};

/// An option has changed: one of UserProfile's keys.
inline constexpr EventOf<std::string_view> UserProfile_EventCuscomName{"UserProfile_EventCuscomName"};
/// The user's record has changed.
inline constexpr EventOf<> MyUser_EventCuscomName{"MyUser_EventCuscomName"};
inline constexpr EventOf<> UPDATE_USERINFO_ACTION{"UPDATE_USERINFO_ACTION"};
inline constexpr EventOf<> norva_custom_backgroud_action{"norva_custom_backgroud_action"};

/// Also when the service couldn't be asked.
inline constexpr EventOf<> updater_event_checkfinish{"updater_event_checkfinish"};
inline constexpr EventOf<> updater_event_downloadfinish{"updater_event_downloadfinish"};
inline constexpr EventOf<> updater_event_downloadfailed{"updater_event_downloadfailed"};
inline constexpr EventOf<> norvaupdatetips_event_yes{"norvaupdatetips_event_yes"};
inline constexpr EventOf<> norvaupdatetips_event_no{"norvaupdatetips_event_no"};

/// What became of the advertisement between two screens; 0 when there was none.
inline constexpr EventOf<int> ad_show{"ad_show"};
inline constexpr EventOf<> load_video_ad_finish{"load_video_ad_finish"};
inline constexpr EventOf<> load_video_ad_faile{"load_video_ad_faile"};

inline constexpr EventChannel VOLUME_KEY_CAPTURE{"VOLUME_KEY_CAPTURE"};
/// Whether the key is pressed.
inline constexpr EventOf<bool> VOLUME_KEY_UP{VOLUME_KEY_CAPTURE, "VOLUME_KEY_UP"};
inline constexpr EventOf<bool> VOLUME_KEY_DOWN{VOLUME_KEY_CAPTURE, "VOLUME_KEY_DOWN"};

}  // namespace events
