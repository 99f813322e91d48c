#pragma once

// The sections of a profile page, from the player's record.

#include "core/Base.h"
#include "protocol/WebProtocol1.h"

/// What lies on the card of the first section, above its buttons.
Layout* basicInfo(const ptc::userinfo& player);
Layout* achievementInfo(const ptc::userinfo& player);
Layout* recentPlay(const ptc::userinfo& player);
Layout* videosInfo(const ptc::userinfo& player);
