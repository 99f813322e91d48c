/*
 * Fills the table of numbered client actions and runs entries from it. registerActions() pairs a
 * number with the parameters it takes, a risk, sometimes a question, and a handler, so it must
 * come before the first GoAnyWhere(). The questions are put by doForPage(); GoAnyWhere() itself
 * runs an action without asking. Some handlers act at once, while others leave their wish in
 * Pending and call showPendingDialogs(), so the fields must be filled before that call.
 */
#include "core/screen/GoAnyWhere.h"

#include "Android/Advertisements.h"
#include "Android/Apps.h"
#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/Global.h"
#include "core/SocialShare.h"
#include "core/Utils.h"
#include "core/entries/Account.h"
#include "core/entries/Settings.h"
#include "core/entries/Video.h"
#include "core/screen/PageActions.h"
#include "core/screen/Pending.h"
#include "core/screen/PendingDialogs.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "net/http/Address.h"
#include "net/http/Secrets.h"
#include "protocol/WebProtocol1.h"
#include "protocol/WebProtocol7.h"
#include "ui/Spending.h"
#include "ui/WhenShown.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/dialog/LeaveVR.h"
#include "ui/picture/ImageHosts.h"

namespace {

// --- Sharing

struct ShareTarget {
  SharePlatform platform;
  // Ends up in the shared address as the value of its type parameter.
  const char* word;
  // Key of the translated text that names the target in the question.
  const char* caption;
};

/// Null when the user is to choose.
const ShareTarget* targetOf(const ActionParams& share) {
  // The order is part of the protocol: share_type 1 picks the first entry, 3 the third. A new
  // target belongs at the end, or the numbers of the others shift.
  static constexpr ShareTarget targets[] = {{SHARE_QQ, "qq", "qqfriend_lab"},
                                            {SHARE_QZONE, "qzone", "qqzone_lab"},
                                            {SHARE_WECHAT, "wechat", "wxfriend_lab"},
                                            {SHARE_WECHAT_MOMENTS, "wxcircle", "wxcirle_lab"},
                                            {SHARE_WEIBO, "sina", "sinaweibo_lab"}};
  const int type = share.get_share_type();  // counts from 1
  // With five entries, 1 to 5 find a target. 0 and 6 both give null, and share() has to tell them
  // apart.
  return type >= 1 && type <= std::ssize(targets) ? &targets[type - 1] : nullptr;
}

// The word is appended with "&", so the address should have a query already: one that ends in
// "?id=7" becomes "?id=7&type=qq".
void shareDirectly(SharePlatform platform, const char* word, const ActionParams& share) {
  getUmSocialSdk()->directShare(platform, share.get_share_content(), share.get_share_title(),
                                sf("%s&type=%s", share.get_share_url(), word), share.get_share_pic(),
                                [](int, int status, const std::string&) {
                                  // Other statuses are passed over in silence. Type and id are
                                  // read from Global when the answer comes, not captured at the
                                  // start.
                                  if (status == 200)
                                    ShareContentSuccess(Global::_ShareContentType, Global::_shareContentId);
                                });
}

// Takes a copy, because the address of the picture may be changed below.
void share(ActionParams share) {
  // Must come before shareDirectly(), whose callback reports these two as the content that was
  // shared.
  Global::_ShareContentType = share.get_type();
  Global::_shareContentId = share.get_id();
  // Only the main image host gets the suffix; pictures from elsewhere keep their address as it is.
  if (imageHosts::isOnMain(share.get_share_pic())) share.set_share_pic(share.get_share_pic() + "@448w_90Q_1x.jpg");
  if (const ShareTarget* target = targetOf(share)) return shareDirectly(target->platform, target->word, share);
  // A number without a target, such as 6, ends here with a message. Only 0 goes on to the dialog
  // in which the user chooses.
  if (share.get_share_type() != 0) return PopToast(tr("homepage_not_implement"));
  Pending::_ActionParams = share;
  Pending::_ShowShareDialog = true;
  showPendingDialogs();
}

// Empty without a target: with 0 the user still chooses in the dialog, and with an unknown number
// nothing is shared. doForPage() takes an empty text as no need to ask, except during a game.
std::string shareQuestion(const ActionParams& share) {
  const ShareTarget* target = targetOf(share);
  return target ? sf(tr("page_asks_share"), tr(target->caption), share.get_share_title()) : "";
}

// --- Others

/// In lower case; empty for a mere path.
std::string schemeOf(const std::string& url) {
  std::string scheme;
  // Unsigned, since std::isalnum and std::tolower are undefined for negative values, which a plain
  // char may hold for bytes beyond ASCII.
  for (const unsigned char c : url) {
    if (c == ':') return scheme;
    if (!std::isalnum(c) && c != '+' && c != '-' && c != '.') break;
    scheme += static_cast<char>(std::tolower(c));
  }
  return "";
}

// Names what is allowed, so that an unknown scheme is refused; openAddress() works the other way
// round and names what is not.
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
  // The empty entry also refuses what schemeOf() can't read, such as an address that begins with a
  // space. "mailto" isn't listed and goes to OpenURL.
  constexpr std::string_view local[] = {"", "file", "content", "android.resource", "javascript", "data"};
  if (std::ranges::count(local, schemeOf(page.get_url())) > 0)
    LOG(WARNING) << "A local address isn't opened";
  else
    OpenURL(page.get_url());
}

void download(const ptc::URLExplorerEntity& file) {
  const std::string& url = file.get_url();
  // A browser takes "\" for "/", and would go to another server than the question has named.
  if (serverOf(url).empty() || url.find('\\') != std::string::npos)
    LOG(WARNING) << "Only web addresses are downloaded";
  else
    NativeDownFunction(url);
}

// The code is escaped before it goes into the request. After the reply the belongings are read
// again, as the code may have added to them.
void redeemCard(const ActionParams& card) {
  ptc::use_norva_card request;
  request.set_card(UrlEncode(card.get_code()));
  spend(nullptr, request, [](const ptc::use_norva_card::response& reply) {
    PopToast(spending::successText(reply.get_msg()));
    readBelongings();
  });
}

void openVideo(const ActionParams& video) {
  ptc::GetVideoInfoById request;
  request.set_video_type(UrlEncode(video.get_video_type()));
  request.set_video_id(UrlEncode(video.get_video_id()));
  // Remembered before asking, so that the video belongs to the screen from which it was requested,
  // whichever is on top when the reply comes.
  Node* screen = topScreen();
  // The type is copied into the callback, because the reference to the parameters may be gone by
  // the time of the reply.
  askServer(screen, request, [screen, type = video.get_video_type()](ptc::GetVideoInfoById::response reply) {
    // The reply gets the type as it was requested, without the escaping that the request needed.
    reply.set_video_type(type);
    whenShown(screen, "video", [reply] {
      Pending::_PlayVideo = true;
      Pending::_PlayVideoParams = reply;
      showPendingDialogs();
    });
  });
}

void offerVideoAd(const ActionParams& advert) {
  Pending::_ShowYoumiDialog = true;
  Pending::_VideoAdId = advert.get_advert_type();
  showPendingDialogs();
}

void offerWall(const std::string&) {
  Pending::offerWall = true;
  showPendingDialogs();
}

void offerVip(const ActionParams& vip) {
  Pending::_ShowBuyVipDialog = true;
  // Only 1 leaves this false. A missing Vtype counts as 1, by the default given in
  // registerActions().
  Pending::_ShowBuyVipDialogFoceseSvip = vip.get_Vtype() != 1;
  showPendingDialogs();
}

void openChat(const std::string&) {
  Pending::_ChatConverstationDialog = true;
  showPendingDialogs();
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
  const NumberedAction* action = clientActions().find(type);
  // A number that isn't registered gives null here and counts as not redeeming. For one that
  // redeems, the log gets no parameters at all, since the code alone is worth something.
  const bool isMoney = action && action->risk == Risk::redeems;
  LOG(INFO) << "GoAnyWhere[" << type << ", " << (isMoney ? "..." : maskSecrets(params)) << "]";
  if (!clientActions().run(type, params)) tellUser(aboveAll(), tr("homepage_not_implement"));
}

void registerActions() {
  using takes::number, takes::text;
  // Lower code reaches both functions through these variables, without including this layer;
  // PageActions calls GoAnyWhere that way.
  screens::GoAnyWhere = GoAnyWhere;
  screens::doForPage = doForPage;

  NumberedActions& actions = clientActions();
  const auto nothing = [](const std::string&) {};
  actions.add({4, "nothing"}, nothing);
  // For a page this number is taken by pageActions(), which is tried first and has an empty entry
  // for 18 below.
  actions.add<ptc::WebviewEntity>({18, "web page", {text("url")}, Risk::misleads}, openPage);
  actions.add({24, "nothing"}, nothing);
  actions.add<ptc::URLExplorerEntity>({34, "open an address", {text("url")}, Risk::misleads}, openAddress);
  actions.add({37, "own videos"},
              [](const std::string&) { CheckVRQuitMessageDialog([] { screens::openMyShortVideos(); }); });
  // Only share_type must be given. shareQuestion() words what a page wants to share before share()
  // runs.
  actions.add<ActionParams>({41,
                             "share",
                             {number("share_type"), text("share_pic").optional(), text("share_url").optional(),
                              text("share_title").optional(), text("share_content").optional(), text("type").optional(),
                              text("id").optional()},
                             Risk::shares},
                            share, shareQuestion);
  actions.add({42, "offer wall"}, offerWall);
  // Redeeming is the one risk for which a press on the client's own web page isn't consent enough,
  // so there the question with the code is asked as well.
  actions.add<ActionParams>({51, "redeem a code", {text("code")}, Risk::redeems}, redeemCard,
                            [](const ActionParams& card) { return sf(tr("page_asks_redeem"), card.get_code()); });
  actions.add({54, "chat"}, openChat);
  actions.add<ActionParams>({55, "video advert", {number("advert_type")}}, offerVideoAd);
  actions.add<ActionParams>({56, "play a video", {text("video_type").onPages("type"), text("video_id")}}, openVideo);
  actions.add<ActionParams>({57, "offer a membership", {number("Vtype").orElse(1)}}, offerVip);
  actions.add({59, "diagnostics", {}, Risk::misleads}, [](const std::string&) { screens::showHideMenu(); });
  actions.add<ptc::AdvertQxActionParam>(
      {60, "advert wall", {number("advert_qx_id"), number("advert_qx_type"), number("qx_type_switch")}, Risk::misleads},
      openAdvertWall);
  // The question names only the server, not the whole address; download() then checks the address
  // itself before handing it on.
  actions.add<ptc::URLExplorerEntity>(
      {62, "download a file", {text("url")}, Risk::downloads}, download,
      [](const ptc::URLExplorerEntity& file) { return sf(tr("page_asks_download"), shownServerOf(file.get_url())); });

  // Pages have no use for these.
  for (const int number : {10, 18, 20}) pageActions().add({number, "nothing"}, nothing);
}
