/*
 * Passes adverts from the kits to the lists, and leads a reward video from the request to the
 * award. For a video, expectVideo first notes its type, kit, game and account; the kit's later
 * calls carry next to nothing of this, so the reports are built from these shared variables.
 * Asking for another video overwrites them. Reports and awards are dropped once another account is
 * signed in.
 */
#include "tasks/adverts/NorvaAd.h"

#include <deque>

#include "Android/Advertisements.h"
#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/events/Catalog.h"
#include "core/events/Tasks.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "protocol/AllProtocols.h"
#include "ui/Spending.h"
#include "ui/dialog/DialogMessage.h"

namespace NorvaAd {
namespace {

constexpr int adMob = 2;  // of the two kits
enum Status { shown = 1, rewarded, downloading, closed, unavailable };

std::deque<ptc::InfoListItem> InfoListAd;
int VIDEOTYPE = OFFERED_VIDEO;
int VideoAdType = 1;
int GAMEID = -1;
int viewer = 0;  // the account
bool isAwardDue = false;

/// What the kit says after a sign-out concerns nobody any more, least of all the next user.
bool isViewerHere() {
  return MyUser::getAccountID() == viewer;
}

ptc::GetVideoAdAward report(Status status, int supType) {
  ptc::GetVideoAdAward request;
  request.set_type(VIDEOTYPE);
  request.set_status(status);
  request.set_sup_type(supType);
  return request;
}

void ReportVideoAdStatus(Status status) {
  if (!isViewerHere()) return;
  ptc::GetVideoAdAward request = report(status, VideoAdType);
  if (GAMEID != -1) request.set_game_id(GAMEID);
  ptc::send(clientRequests(), request, [](int, const std::string&, const auto* reply) {
    if (reply && reply->get_ret() != 0) toastFailure(serverRequest::endOf(0, reply));
  });
}

/// Where the kit reports by itself.
std::string reportAddress() {
  const ptc::WebAction action = ptc::GetVideoAdAward::webAction();
  return sf("%s/api.php?deviceid=%s&logintoken=%s&m=%s&a=%s%s", UserProfile::getWebURL(), UserProfile::getDeviceID(),
            UserProfile::getLoginToken(), action.module, action.action, GAMEID != -1 ? sf("&game_id=%d", GAMEID) : "");
}

}  // namespace

void SetInfoListAdJson(const std::string& json) {
  std::ranges::move(ptc::InfoListItem::from_json_array(json), std::back_inserter(InfoListAd));
  emit(events::infolist_update);
}

ptc::InfoListItem GetInfoAd() {
  if (InfoListAd.empty()) return {};
  // The item is moved out before pop_front destroys it. Only one with a picture is reported as
  // shown.
  const ptc::InfoListItem advert = std::move(InfoListAd.front());
  InfoListAd.pop_front();
  if (!advert.get_img().empty()) InfoItemShow(advert.get_img());
  return advert;
}

/// From now on the kit speaks of this one.
static void expectVideo(int videoType, int advertType, int gameId) {
  GAMEID = gameId;
  VIDEOTYPE = videoType;
  VideoAdType = advertType;
  viewer = MyUser::getAccountID();
  isAwardDue = true;
}

void GetPlayVideoAd(int videoType, int advertType, int gameId) {
  expectVideo(videoType, advertType, gameId);
  // This has to follow expectVideo, as reportAddress reads the GAMEID set there.
  ReportVideoStatus(videoType, reportAddress());

  ptc::GetCanPlayVideoAd request;
  request.set_type(videoType);
  if (advertType > 0) request.set_advert_type(advertType);
  if (gameId != -1) request.set_game_id(gameId);
  const auto allowed = [videoType](const ptc::GetCanPlayVideoAd::response& reply) {
    // Only an offered video is started from here; for a game the event alone brings the answer. A
    // show type of 1 picks one kit, any other value the other.
    if (videoType == OFFERED_VIDEO) reply.get_show_type() == 1 ? GetVideoAd() : GetAdMobVideoAd();
    emit(events::encourage_video_rules, reply.get_show_type());
  };
  const auto refused = [](const ServerFailure& failure) {
    constexpr int withReason = 100313016;
    if (failure.ret == withReason) PopToast(failure.message);
    // A failure with a code is toasted and ends here. One without a code is the service's own
    // refusal, which the screens learn of as show type 0.
    if (failure.code != 0) return toastFailure(failure);
    emit(events::encourage_video_rules, 0);
  };
  // The request belongs to the running scene, not to the dialog that caused it, which dismisses
  // itself right after the call.
  askServer(Director::getInstance().getRunningScene(), request, allowed, FAILURE_SILENT, refused);
}

void LoadAdMobVideoAgain() {
  expectVideo(OFFERED_VIDEO, adMob, -1);
  GetAdMobVideoAd();
}

void ShowVideoAd() {
  isAwardDue = true;  // the kit may show several in a row
  ReportVideoAdStatus(shown);
}

void DownVideoAdApk() {
  LOG(INFO) << "DownVideoAdApk...........";
  ReportVideoAdStatus(downloading);
}

// The award stays due after closing, so one that the kit announces only afterwards is still asked
// for.
void CloseVideoAd() {
  LOG(INFO) << "CloseVideoAd...........";
  ReportVideoAdStatus(closed);
}

void NoVideoAd() {
  ReportVideoAdStatus(unavailable);
  emit(events::no_video_ad);
  if (VideoAdType == adMob) PopToast(tr("no_video_ad_tips"));
}

/// It gives something: one whose answer got lost isn't sent again.
static void askForAward(const ptc::GetVideoAdAward& request) {
  // The request is copied into the dialog's button, so a retry sends the same type, status and
  // kit, even if another video has been asked for since.
  const auto offerAgain = [request](const std::string& reason) {
    askUser(aboveAll(), reason, {{tr("common_retry"), [request] { askForAward(request); }, true}, {tr("common_sure")}});
  };
  const auto answered = [offerAgain](int code, const std::string&, const ptc::GetVideoAdAward::response* reply) {
    // Nothing has left the device, or the login has got another token meanwhile.
    if (!reply || reply->get_ret() == ptc::NO_RESULT) return offerAgain(failureText(serverRequest::endOf(code, reply)));
    if (reply->get_ret() != 0) return toastFailure(serverRequest::endOf(0, reply), Wording::numbered);
    // A game is only told by event and shows the result itself; otherwise the red point is updated
    // and the service's message toasted.
    if (VIDEOTYPE == VIDEO_FOR_GAME) return emit(events::get_video_ad_award_success);
    emit(events::update_red_point);
    PopToast(spending::successText(reply->get_msg()));
  };
  // False means that the request wasn't taken on, so the user is offered another try.
  if (!spending::sendAndWait(nullptr, request, answered)) offerAgain(tr("spending_still_unknown"));
}

// exchange clears the flag while reading it: the first call gets true and asks, a second gets
// false and does nothing until ShowVideoAd or a new request sets it again. The account is checked
// first, so a call that comes while another one is signed in doesn't use the award up.
void VideoAdAward(int supType) {
  // The kit may tell of one award twice.
  if (isViewerHere() && std::exchange(isAwardDue, false)) askForAward(report(rewarded, supType));
}

}  // namespace NorvaAd
