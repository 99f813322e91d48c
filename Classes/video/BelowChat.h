#pragma once

#include "core/Base.h"

/// Has a video stand still below the chat, also one that would only begin there. What stops more than the player gives
/// the function that goes on afterwards.
void standStillBelowChat(VideoPlayer* player, std::function<std::function<void()>()> interrupt = nullptr);
