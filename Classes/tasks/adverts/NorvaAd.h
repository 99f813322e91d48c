#pragma once

#include "core/Base.h"
#include "protocol/WebProtocol1.h"

/// Between the Java side's advert kits, the service and the screens. Main thread: the kits' calls are posted there.
namespace NorvaAd {

// --- Adverts among the items of a list

void SetInfoListAdJson(const std::string& json);
/// The oldest that waits; an empty one when none does.
ptc::InfoListItem GetInfoAd();

// --- Videos that bring a reward

/// Started by its own dialog, or watched for time in a game.
enum VideoType { OFFERED_VIDEO = 1, VIDEO_FOR_GAME = 2 };
/// Asks the service whether one may be played. -1 for no game.
void GetPlayVideoAd(int videoType, int advertType, int gameId);
/// Without asking the service.
void LoadAdMobVideoAgain();

// What the kit says of the video that was asked for last.
void ShowVideoAd();
void DownVideoAdApk();
void CloseVideoAd();
void NoVideoAd();
void VideoAdAward(int supType);

}  // namespace NorvaAd
