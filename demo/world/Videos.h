#pragma once

#include <string>

#include "core/Capped.h"
#include "demo/State.h"

namespace ptc {
class ArenaVideoListItemEntity;
class GameShortVideoEntity;
}  // namespace ptc

namespace demo {

constexpr int kVideoSeconds = 24;

/// Videos are numbered by their game: its n-th has this id, and its trailer that of 0.
constexpr int videoId(int game, int n) {
  return cappedSum(int64_t{game} * 100, n);
}
/// All videos of a game show the same.
std::string videoUrl(int id, const State& state);
ptc::GameShortVideoEntity shortVideo(int id, const State& state);
/// With an owner other than 0 it is that account's own, and he is the first player.
ptc::ArenaVideoListItemEntity battleVideo(int id, const State& state, int owner = 0);

/// A battle that the user has saved joins his videos.
void keepBattleVideo(int game, const std::string& name, State& state);
/// So does what he saves in a game, not published yet.
void keepShortVideo(int game, State& state);

}  // namespace demo
