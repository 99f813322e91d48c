#pragma once

// What an invited player does for whoever has invited them, and what that one can buy with the points.

#include <array>

#include "protocol/WebProtocol1.h"

struct InviteTask {
  enum State { open, collectable, collected };
  State state;
  std::string icon;
};

/// Binding a phone, reaching a level, a membership, a game.
std::array<InviteTask, 4> tasksOf(const ptc::InviteAccountInfo& account);
bool hasCollectable(const ptc::InviteAccountInfo& account);
bool isAllCollected(const ptc::InviteAccountInfo& account);

using PointAward = ptc::InviteSelfInfo::InviteExchangeAward;
struct AwardLook {
  std::string picture, text;
};
AwardLook lookOf(const PointAward& award);
