#pragma once

// What others ask of tasks, rewards and adverts.

#include "core/Screens.h"

namespace ptc {
class BalanceAction;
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

}  // namespace screens
