#pragma once

#include "core/Base.h"

/// A moment at which an advertisement may come: the service says whether, and from whom. "exit_game", after a game,
/// first offers what the service itself promotes. "ad_show" tells that none will come.
void CheckSpotAd(const std::string& checkPoint);
/// The user clicked the advertisement that came then.
void ClickSpotAd();

/// Asks what a rewarded video of this kind brings, and offers it.
void GetVideoAdDialogInfos(int advertType);
