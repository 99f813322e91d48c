#pragma once

#include "protocol/WebProtocol2.h"
#include "streaming/GameServer.h"

// The numbers that a game's stream starts with, from the user's settings, the account's membership and the measured
// speed. Bitrates and speeds are in kbit/s.

/// What a display size (UserProfile::DisplaySize) and frame rate make of a bitrate.
float GetDisplaySizeBitrateRate(int displaySize, int fps);

/// Older games have bitrates for H.264 only; HEVC needs half of them.
void completeBitrates(ptc::get_gameinfo::response& game);

/// `quality` is a UserProfile::VideoQuality. `premium` allows the game's premium mode, where the user has it on.
int GetBitrate(const ptc::get_gameinfo::response* game, int quality, int region, bool hevc, bool premium);

/// Fills everything but the host and what says which game. The caller marks a watched game (`observe`) before. A game
/// without bitrates for HEVC gets them in `game`.
void ProcessBasicGameDescription(DiriziDara::GsConnect::Description& description, ptc::get_gameinfo::response* game,
                                 int tcpPort, int udpPort, int region, int gameMode);

/// From 1, the best, to 4.
int NetQualityLevel(int speed);
