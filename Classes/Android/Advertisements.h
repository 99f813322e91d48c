#pragma once

#include "Android/JavaCall.h"

// Advertisements of other makers. What becomes of them arrives as events of the Java side.

namespace java {
inline constexpr char adMobSpot[] = "cn/norva/client/ad/AdMobSpotAd";
inline constexpr char infoList[] = "cn/norva/client/ad/InfoListAd";
inline constexpr char videoAd[] = "cn/norva/client/ad/VideoAd";
inline constexpr char adMobVideo[] = "cn/norva/client/ad/AdMobVideo";
}  // namespace java

// Over the whole screen, for a moment.
inline constexpr java::Method<void()> ShowYouMiAd(java::activity, "ShowYouMiAd");
inline constexpr java::Method<void()> ShowSpotAd(java::activity, "ShowSpotAd");
inline constexpr java::Method<void()> ShowAdMobSpotAd(java::adMobSpot, "ShowInterstitialAd");
inline constexpr auto ShowAdMobInterstitial = ShowAdMobSpotAd;
inline constexpr java::Method<void(int advert, std::string, std::string, std::string, std::string)> RunQxUiSdk(
    java::activity, "RunQxUiSdk");

// Among the items of a list.
inline constexpr java::Method<void()> GetInfoListAd(java::infoList, "GetInfoListAd");
inline constexpr java::Method<void(std::string item)> InfoItemShow(java::infoList, "ShowInfoItem");
inline constexpr java::Method<void(std::string, std::string)> InfoItemClick(java::infoList, "ClickInfoItem");

// Videos that bring the user a reward.
inline constexpr java::Method<void()> InitVideoAd(java::videoAd, "InitVideoAd");
inline constexpr java::Method<void()> GetVideoAd(java::videoAd, "ShowVideoAd");
inline constexpr java::Method<void(int status, std::string)> ReportVideoStatus(java::videoAd, "SetAdReportInfo");
inline constexpr java::Method<void()> InitAdMobVideoAd(java::adMobVideo, "InitVideoAd");
inline constexpr java::Method<void()> GetAdMobVideoAd(java::adMobVideo, "ShowVideoAd");
inline constexpr java::Method<bool()> GetAdMobVideoLoadFinish(java::adMobVideo, "GetAdMobVideoLoadFinish");
inline constexpr java::Method<bool()> GetAdMobVideoIsInit(java::adMobVideo, "GetAdMobVideoIsInit");
