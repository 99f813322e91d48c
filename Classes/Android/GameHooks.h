#pragma once

#include "core/Base.h"

// What the device does while a game runs.

void OnGameStart();
void OnGameEnd();
/// Places the video layer of TV boxes that have one, in pixels. 0: done; -2: there is none; -1 and -3: it refuses.
int SetVideoWindow(int x, int y, int width, int height);

// Windows that tell of the queue while the client is covered; a device has its notifications for that.
inline void StartQueueTipService() {}
inline void RefreshQueueTipService(bool /*vip*/, const std::string& /*region*/, int /*position*/, int, int) {}
inline void StopQueueTipService() {}
inline void StartArenaTipService() {}
