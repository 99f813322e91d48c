#pragma once

#include "core/Events.h"

namespace events {

/// The path of the picture that the user has picked.
inline constexpr EventOf<std::string> set_feedback_pic_action{"set_feedback_pic_action"};

inline constexpr EventOf<> download_event_downloadfinish{"download_event_downloadfinish"};
inline constexpr EventOf<> download_event_downloadfailed{"download_event_downloadfailed"};

inline constexpr EventOf<> HIDEMENU_DIALOG_EXIT{"HIDEMENU_DIALOG_EXIT"};

}  // namespace events
