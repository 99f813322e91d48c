#pragma once

#include <optional>

#include "stream/StreamDescription.h"

// The numbers of a running stream. Bitrates are in kbit/s, display sizes are UserProfile::DisplaySize.

/// Automatic steps go no lower.
int lowestBitrate(const StreamDescription& description);
/// Nothing when the bitrate is at the limit that the step leads to already.
std::optional<int> steppedBitrate(int current, int step, int floor, int ceiling);
/// For the same quality in a picture of another width.
int rescaledBitrate(int bitrate, int fromWidth, int toWidth, int fps);
/// The hidden menu's test value takes the place of every other.
int bitrateToSend(int bitrate);

DiriziDara::game::Resolution resolutionOfDisplaySize(int displaySize);
