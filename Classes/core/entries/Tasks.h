#pragma once

// What others ask of tasks, rewards and adverts.

#include "core/Screens.h"

namespace ptc {
class BalanceAction;
class GainCoupon;
class HomePageAd;
class InfoListItem;
}  // namespace ptc
class Dialog;

namespace screens {

inline Entry<Dialog*(const ptc::HomePageAd& advert)> createAdvert("createAdvert");
/// What the service itself promotes.
inline Entry<void(const ptc::BalanceAction& promotion)> showPromotion("showPromotion");
inline Entry<void(int advertType, const std::string& picture, const std::string& text)> showVideoAdOffer(
    "showVideoAdOffer");
inline Entry<void(const std::string& json)> SetInfoListAdJson("SetInfoListAdJson");
/// The next advert for a place in a list; an empty one when there is none.
inline Entry<ptc::InfoListItem()> GetInfoAd("GetInfoAd");
inline Entry<void()> ShowVideoAd("ShowVideoAd");
inline Entry<void(int subType)> VideoAdAward("VideoAdAward");
inline Entry<void()> DownVideoAdApk("DownVideoAdApk");
inline Entry<void()> CloseVideoAd("CloseVideoAd");
inline Entry<void()> NoVideoAd("NoVideoAd");
/// Asks the service whether a rewarded video may be played; `game` -1 for none.
inline Entry<void(int videoType, int advertType, int game)> GetPlayVideoAd("GetPlayVideoAd");
/// `ShowYoumiAdTipsDialog`
inline Entry<void(Node* parent)> showOfferWall("showOfferWall");
/// `SignWardDialog`: the coupons that came with a reward or a purchase.
inline Entry<void(const ptc::GainCoupon& gained)> showGainedCoupons("showGainedCoupons");
/// `TasksScene`. `type` 1 to 3 is the kind of task to show first; any other leaves that to the screen.
inline Entry<void(int type)> openTasks("openTasks");
/// `GameAchievementScene`
inline Entry<void(int account)> openAchievements("openAchievements");
/// `ReddotManager`: the user has never opened this region's row.
inline Entry<bool(int region)> isRegionUnseen("isRegionUnseen");
inline Entry<void(int region)> seeRegion("seeRegion");

}  // namespace screens
