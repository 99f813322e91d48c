#pragma once

#include "core/screen/NorvaScene.h"
#include "core/screen/Pending.h"

/// Shows on the screen what the rest of the client left for it; see Pending.
void showPending(NorvaScene* screen);

/// Opens the player with the video that the service described.
void playVideo(const ptc::GetVideoInfoById::response& video);
