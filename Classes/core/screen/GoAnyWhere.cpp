#include "core/screen/GoAnyWhere.h"

#include "Android/Advertisements.h"
#include "Android/Apps.h"
#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/Global.h"
#include "core/SocialShare.h"
#include "core/Utils.h"
#include "core/entries/Account.h"
#include "core/entries/Lobby.h"
#include "core/entries/Pay.h"
#include "core/entries/Settings.h"
#include "core/entries/Social.h"
#include "core/entries/Tasks.h"
#include "core/entries/Video.h"
#include "core/events/Catalog.h"
#include "core/screen/AdChecks.h"
#include "core/screen/NorvaScene.h"
#include "core/screen/Pending.h"
#include "core/screen/PendingDialogs.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "net/http/Secrets.h"
#include "protocol/WebProtocol1.h"
#include "protocol/WebProtocol7.h"
#include "ui/ServerRequest.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/dialog/LeaveVR.h"
#include "ui/picture/ImageHosts.h"

namespace {

/// Closes the web page when it is on top. What was left for the next screen is shown there.
bool closeWebPage() {
  // By the stack: a page that was closed in this frame still shows, and what lies below it must stay.
  const auto& stack = Director::getInstance().getSceneStack();
  if (stack.empty() || kindOf(stack.back().get()) != ScreenKind::webPage) return false;
  Director::getInstance().popScene();
  return true;
}

template <class R>
void ask(const ptc::WebAction& action, R request, std::function<void(const typename R::response&)> onReply) {
  askServer(Director::getInstance().getRunningScene(), action, request, std::move(onReply));
}

// --- Sharing

void shareDirectly(SharePlatform platform, const char* word, const ActionParams& share) {
  getUmSocialSdk()->directShare(platform, share.get_share_content(), share.get_share_title(),
                                sf("%s&type=%s", share.get_share_url(), word), share.get_share_pic(),
                                [](int, int status, const std::string&) {
                                  if (status == 200)
                                    ShareContentSuccess(Global::_ShareContentType, Global::_shareContentId);
                                });
}

void share(ActionParams share) {
  Global::_ShareContentType = share.get_type();
  Global::_shareContentId = share.get_id();
  if (imageHosts::isOnMain(share.get_share_pic())) share.set_share_pic(share.get_share_pic() + "@448w_90Q_1x.jpg");
  constexpr struct {
    SharePlatform platform;
    const char* word;
  } targets[] = {{SHARE_QQ, "qq"},
                 {SHARE_QZONE, "qzone"},
                 {SHARE_WECHAT, "wechat"},
                 {SHARE_WECHAT_MOMENTS, "wxcircle"},
                 {SHARE_WEIBO, "sina"}};
  const int type = share.get_share_type();  // 0 lets the user choose, from 1 on it is one of these
  if (type >= 1 && type <= std::ssize(targets))
    return shareDirectly(targets[type - 1].platform, targets[type - 1].word, share);
  if (type != 0) return;
  if (closeWebPage()) {
    Pending::_ActionParams = share;
    Pending::_ShowShareDialog = true;
  } else {
    screens::showShare(Director::getInstance().getRunningScene(), share.get_share_title(), share.get_share_content(),
                       share.get_share_pic(), share.get_share_url());
  }
}

// --- Others

/// In lower case; empty for a mere path.
std::string schemeOf(const std::string& url) {
  std::string scheme;
  for (const unsigned char c : url) {
    if (c == ':') return scheme;
    if (!std::isalnum(c) && c != '+' && c != '-' && c != '.') break;
    scheme += static_cast<char>(std::tolower(c));
  }
  return "";
}

bool isWebAddress(const std::string& url) {
  const std::string scheme = schemeOf(url);
  return scheme == "http" || scheme == "https";
}

/// The page is handed the user's login, so it can't be one of the device's files or a script.
void openPage(const ptc::WebviewEntity& page) {
  if (isWebAddress(page.get_url()))
    screens::openWebPage(page.get_url());
  else
    LOG(WARNING) << "Only web addresses are shown";
}

/// Links into other apps are welcome; the device's own files and scripts are not.
void openAddress(const ptc::URLExplorerEntity& page) {
  constexpr std::string_view local[] = {"", "file", "content", "android.resource", "javascript", "data"};
  if (std::ranges::count(local, schemeOf(page.get_url())) > 0)
    LOG(WARNING) << "A local address isn't opened";
  else
    OpenURL(page.get_url());
}

void download(const ptc::URLExplorerEntity& file) {
  if (isWebAddress(file.get_url()))
    NativeDownFunction(file.get_url());
  else
    LOG(WARNING) << "Only web addresses are downloaded";
}

void redeemCard(const ActionParams& card) {
  ptc::use_norva_card request;
  request.set_card(UrlEncode(card.get_code()));
  ask(ptc::WebAction{Global::WEB_M_MONEY, Global::WEB_A_USE_CARD}, request,
      [](const ptc::use_norva_card::response& reply) { PopToast(reply.get_msg()); });
}

void openVideo(const ActionParams& video) {
  ptc::GetVideoInfoById request;
  request.set_video_type(UrlEncode(video.get_video_type()));
  request.set_video_id(UrlEncode(video.get_video_id()));
  ask(ptc::WebAction{Global::WEB_M_VIDEO, Global::WEB_A_GET_VIDEO_INFO}, request,
      [type = video.get_video_type()](ptc::GetVideoInfoById::response reply) {
        reply.set_video_type(type);
        if (closeWebPage()) {
          Pending::_PlayVideo = true;
          Pending::_PlayVideoParams = reply;
        } else {
          playVideo(reply);
        }
      });
}

void offerVideoAd(const ActionParams& advert) {
  if (closeWebPage()) {
    Pending::_ShowYoumiDialog = true;
    Pending::_VideoAdId = advert.get_advert_type();
  } else {
    GetVideoAdDialogInfos(advert.get_advert_type());
  }
}

void offerWall(const std::string&) {
  if (closeWebPage())
    Pending::_ShowYoumiDialog = true;
  else
    screens::showOfferWall(Director::getInstance().getRunningScene());
}

void offerVip(const ActionParams& vip) {
  const bool svipFirst = vip.get_Vtype() != 1;
  if (closeWebPage()) {
    Pending::_ShowBuyVipDialog = true;
    Pending::_ShowBuyVipDialogFoceseSvip = svipFirst;
  } else {
    screens::showBuyVip(svipFirst);
  }
}

void openChat(const std::string&) {
  if (closeWebPage())
    Pending::_ChatConverstationDialog = true;
  else
    screens::showChat();
}

void openAdvertWall(const ptc::AdvertQxActionParam& advert) {
  if (!Utils::ISPHONE) {
    PopToast(tr("advertqx_support_devices_tips"));
    return;
  }
  RunQxUiSdk(advert.get_advert_qx_id(), "norva_games", Global::getBuildSetting("AdvertQxAppKey"), "norva_game_official",
             Global::getDeviceID());
}

}  // namespace

void GoAnyWhere(int type, const std::string& params) {
  constexpr int redeem = 51;  // its code is money
  LOG(INFO) << "GoAnyWhere[" << type << ", " << (type == redeem ? "..." : maskSecrets(params)) << "]";
  if (!clientActions().run(type, params)) tellUser(aboveAll(), tr("homepage_not_implement"));
}

void registerActions() {
  screens::GoAnyWhere = GoAnyWhere;

  NumberedActions& actions = clientActions();
  const auto nothing = [](const std::string&) {};
  actions.add(4, nothing);
  actions.add<ptc::WebviewEntity>(18, openPage);
  actions.add(24, nothing);
  actions.add(33, [](const std::string&) { screens::requestRunningGame(); });
  actions.add<ptc::URLExplorerEntity>(34, openAddress);
  actions.add(37, [](const std::string&) { CheckVRQuitMessageDialog([] { screens::openMyShortVideos(); }); });
  actions.add<ActionParams>(41, share);
  actions.add(42, offerWall);
  actions.add<ActionParams>(51, redeemCard);
  actions.add(54, openChat);
  actions.add<ActionParams>(55, offerVideoAd);
  actions.add<ActionParams>(56, openVideo);
  actions.add<ActionParams>(57, offerVip);
  actions.add(59, [](const std::string&) { screens::showHideMenu(); });
  actions.add<ptc::AdvertQxActionParam>(60, openAdvertWall);
  actions.add<ptc::URLExplorerEntity>(62, download);
  actions.add<ActionParams>(64, [](const auto& tab) { emit(events::TO_HOME_TAB_ACTION, tab.get_banner_tab_id()); });

  // Pages have no use for these.
  for (const int number : {4, 10, 18, 20, 24}) pageActions().add(number, nothing);
}
