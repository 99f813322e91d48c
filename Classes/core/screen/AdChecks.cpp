/*
 * Decides what promotion or advertisement the user sees at a given moment, and offers rewarded
 * videos. After a game the service's own promotion is asked for first; if it is refused or not yet
 * due, the check runs again under a second name and asks for an ordinary advert. Both replies are
 * dropped once another game has begun.
 */
#include "core/screen/AdChecks.h"

#include "Android/Advertisements.h"
#include "core/Analytics.h"
#include "core/Global.h"
#include "core/Screens.h"
#include "core/Utils.h"
#include "core/entries/Tasks.h"
#include "core/events/Core.h"
#include "core/user/SignOut.h"
#include "protocol/WebProtocol6.h"
#include "protocol/WebProtocol9.h"
#include "ui/ServerRequest.h"
#include "ui/WhenShown.h"
#include "ui/focus/PressRules.h"

// The same moment in the service's words and in the client's, where the service's own promotion is done with.
constexpr char gameEnded[] = "exit_game", gameEndedWithoutPromotion[] = "ExitGame";

/// Whether a game has begun since the call: no late advert covers it.
static std::function<bool()> isNewGame() {
  // The alive flag backs up the pointer: a new scene could be allocated at the old one's address
  // and pass for it.
  const Node* before = Director::getInstance().getRunningVirtualScene();
  return [before, alive = before ? before->aliveFlag() : nullptr] {
    const bool isSame = alive && *alive && Director::getInstance().getRunningVirtualScene() == before;
    return runningScreenKind() == ScreenKind::game && !isSame;
  };
}

/// Not more often than it asks for itself.
static bool isDue(const ptc::BalanceAction& promotion) {
  // With a spacing of 600 and the last promotion noted at 1000, a service time of 1600 is due,
  // 1599 is not.
  return promotion.get_action() > 0 &&
         promotion.get_now_time() - int64_t{Global::_GameEndTime} >= promotion.get_space_time();
}

static void checkPromotion() {
  const auto take = [isLate = isNewGame()](int code, const std::string&, const auto* reply) {
    if (code != 0 || isLate()) return;
    const ptc::BalanceAction& promotion = reply->get_content();
    if (reply->get_ret() != 0 || !isDue(promotion)) return CheckSpotAd(gameEndedWithoutPromotion);
    Global::_GameEndTime = static_cast<uint32_t>(promotion.get_now_time());
    screens::showPromotion(promotion);
    noteUnaskedDialog();
  };
  ptc::send(loginRequests(), ptc::GetNorvaAdHttp(), take);
}

// The second name skips the promotion, so the call from checkPromotion can't loop, yet the service
// still receives "exit_game" for it.
void CheckSpotAd(const std::string& checkPoint) {
  Utils::AdCheckPoint = checkPoint;
  if (checkPoint == gameEnded) return checkPromotion();
  ptc::CheckAdShow request;
  request.set_checkpoint(checkPoint == gameEndedWithoutPromotion ? gameEnded : checkPoint);
  request.set_pid(Global::getChannelName());
  const auto take = [isLate = isNewGame()](int code, const std::string&, const auto* reply) {
    if (isLate()) return;
    if (code != 0 || reply->get_ret() != 0 || reply->get_show_ad() == 0)
      emit(events::ad_show, 0);
    else if (reply->get_show_type() == 1)
      ShowSpotAd();
    else
      ShowAdMobSpotAd();
  };
  ptc::send(loginRequests(), request, take);
}

// Reports the checkpoint that the latest CheckSpotAd stored, so a newer check replaces it.
void ClickSpotAd() {
  ptc::ReportClickAdCheckPoint request;
  request.set_checkpoint(Utils::AdCheckPoint);
  request.set_pid(Global::getChannelName());
  sendReport(request);
}

// The inner callback keeps its own copy of the offer and doesn't depend on the reply.
void GetVideoAdDialogInfos(int advertType) {
  ptc::GetVideoAdDialogInfo request;
  request.set_advert_type(advertType);
  Node* screen = topScreen();
  askServer(screen, request, [screen, advertType](const ptc::GetVideoAdDialogInfo::response& reply) {
    whenShown(screen, "advert", [advertType, offer = reply.get_advert_data()] {
      screens::showVideoAdOffer(advertType, offer.get_advert_img(), offer.get_advert_text());
    });
  });
}
