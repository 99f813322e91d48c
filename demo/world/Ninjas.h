#pragma once

// The ninjas of the card arena, and what the user has of them.

#include <array>
#include <map>
#include <set>
#include <string>

#include "demo/State.h"

namespace ptc {
class NinjaTeamConfig;
}

namespace demo {

struct Ninja {
  int id;
  const char* name;
  const char* skill;
  const char* ultraSkill;
  int skins;  ///< the first is its own, the others are sold
  bool onlyHelps = false;
};

/// A ninja's id is its place from 1.
inline constexpr std::array<Ninja, 12> kNinjas = {{
    {1, "赤焰", "火花手里剑", "燎原之舞", 3},
    {2, "霜月", "冰针", "千里封霜", 2},
    {3, "疾风", "回旋镖", "九天龙卷", 2},
    {4, "雷牙", "电光一闪", "万钧落雷", 3},
    {5, "青苔", "藤蔓缠绕", "古木参天", 1},
    {6, "夜枭", "影缝", "无月之夜", 2},
    {7, "岩丸", "碎石拳", "不动山崩", 1},
    {8, "樱吹雪", "花瓣飞刃", "落樱缤纷", 2, true},
    {9, "水镜", "水遁", "镜花水月", 2},
    {10, "金蝉", "脱壳", "金光万道", 3},
    {11, "紫烟", "迷雾弹", "雾锁千山", 1, true},
    {12, "白鹤", "羽刃", "鹤唳长空", 2},
}};

constexpr int kMostStars = 5;

/// `state.part<NinjaHoldings>()`
struct NinjaHoldings {
  /// By ninja; one without stars isn't recruited.
  std::map<int, int> stars = {{1, 3}, {2, 5}, {3, 1}, {4, 4}, {5, 2}, {6, 1}, {7, 2}, {8, 3}};
  std::map<int, int> souls = {{1, 46}, {3, 8}, {4, 12}, {5, 30}, {9, 10}, {10, 4}};
  std::set<int> skins = {41};  ///< those bought or won, by skinId()
  int tokens = 0;
};

constexpr int skinId(int ninja, int place) {
  return ninja * 10 + place;
}

inline std::string skinName(int ninja, int place) {
  constexpr const char* dresses[] = {"", "·夜行", "·庆典"};
  return std::string(kNinjas.at(ninja - 1).name) + dresses[place];
}

/// Full length on a clear ground, 300 x 440.
inline std::string ninjaPicture(const State& state, int ninja, int skinPlace = 0) {
  return state.picture("ninja/" + std::to_string(skinId(ninja, skinPlace)));
}

/// The user's playground, substitute and teams; the last one is that of the latest request for a battle.
ptc::NinjaTeamConfig ninjaTeams(State& state);
bool canUpgradeAnyNinja(const State& state);

}  // namespace demo
