#pragma once

// The sections of a profile page, from the player's record. Null where there is nothing to show.

#include "core/Base.h"
#include "protocol/WebProtocol1.h"

class CountInfoItem;

/// What lies on the card of the first section, above its buttons.
Layout* basicInfo(const ptc::userinfo& player);
Layout* achievementInfo(const ptc::userinfo& player);
Layout* recentPlay(const ptc::userinfo& player);
Layout* videosInfo(const ptc::userinfo& player);
/// `state` becomes the card that tells what the player does, if there is one.
Layout* countInfo(const ptc::userinfo& player, CountInfoItem*& state);
