#pragma once

#include <array>

#include "core/Base.h"
#include "ninja/teams/NinjaTeam.h"

class AnyImageView;
class NinjaPortrait;

/// The right half of a team's building screen: the lead, its helpers, and how far the team is.
class TeamPanel : public Node {
 public:
  bool init() override;
  void onEnter() override;
  void show(const NinjaTeam& team);

 private:
  void ShowNinjaInfo(const Ninja& lead);
  void setProgress(int members);

  ImageView* ground_ = nullptr;
  Layout *lead_ = nullptr, *stars_ = nullptr;
  AnyImageView* picture_ = nullptr;
  Text *hint_ = nullptr, *name_ = nullptr, *ultraSkill_ = nullptr, *skill_ = nullptr;
  ProgressSprite* bar_ = nullptr;
  std::array<ImageView*, 3> steps_{};
  std::array<NinjaPortrait*, 2> helpers_{};
  ImageView* seal_ = nullptr;
};
