/*
 * Shows five app buttons and one for a QR code, and leaves it to the two subclasses which link
 * goes out and how a share is reported. A click on an app runs shareTo, which reports the click,
 * builds the link and calls share with a function for success. ShareDialog then reports from
 * global values, while ShareVideoDialog emits an event to which it listens itself. Opening the QR
 * code counts as a share at once.
 */
#include "social/share/ShareDialogs.h"

#include "Android/Apps.h"
#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/Global.h"
#include "core/SocialShare.h"
#include "core/events/Social.h"
#include "core/text/NorvaLanguage.h"
#include "protocol/WebProtocol5.h"
#include "ui/Build.h"
#include "ui/controls/Tile.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/dialog/TvShareVideoQrDialog.h"
#include "ui/focus/FocusManager.h"
#include "ui/picture/ImageHosts.h"

// ShareDialog puts type into its links and ShareVideoDialog videoType; they differ for Weibo
// alone, "weibo" against "sina". invitationReport is used only once an invite code is set.
struct SharePanel::Target {
  const char *icon, *label;
  SharePlatform platform;
  const char *type, *videoType;  // in links
  int invitationReport, videoReport;
  const char* event;
};

namespace {

constexpr SharePanel::Target targets[] = {
    {"umeng_socialize_qq_on.png", "qqfriend_lab", SHARE_QQ, "qq", "qq", 149, 155, "ShareVideoByQQFriend"},
    {"umeng_socialize_qzone_on.png", "qqzone_lab", SHARE_QZONE, "qzone", "qzone", 150, 156, "ShareVideoByQZone"},
    {"umeng_socialize_wechat.png", "wxfriend_lab", SHARE_WECHAT, "wechat", "wechat", 151, 157, "ShareVideoByWxFriend"},
    {"umeng_socialize_wxcircle.png", "wxcirle_lab", SHARE_WECHAT_MOMENTS, "wxcircle", "wxcircle", 152, 158,
     "ShareVideoByWxCircle"},
    {"umeng_socialize_sina_on.png", "sinaweibo_lab", SHARE_WEIBO, "weibo", "sina", 153, 159, "ShareVideoByWeibo"},
};

// onShared is a plain function pointer and so can't capture a dialog, which may have closed by the
// time the other app reports back. It runs for status 200 only; other results are just logged.
void share(const SharePanel::Target& target, const screens::Shared& content, const std::string& link,
           void (*onShared)()) {
  static constexpr java::Method<void(bool)> IsWxShare(java::activity, "IsWxShare");
  const bool viaWx = target.platform == SHARE_WECHAT || target.platform == SHARE_WECHAT_MOMENTS;
  LOG(INFO) << (viaWx ? sf("CLICK %sBtn", target.type) : "CLICK");
  if (viaWx) IsWxShare(true);
  getUmSocialSdk()->directShare(target.platform, content.text, content.title, link, content.picture,
                                [onShared](int, int status, const std::string& error) {
                                  LOG(INFO) << "errorMsg=" << error;
                                  if (status == 200) onShared();
                                });
}

/// Another app's icon above its name.
class ShareButton : public Tile {
 public:
  ShareButton(std::string icon, std::string label) : icon_(std::move(icon)), label_(std::move(label)) {}
  bool init() override {
    if (!Tile::init()) return false;
    setContentSize(Size{200, 210});
    addPicture(this, icon_, {100, 139, anchor::center, {140, 140}});
    ImageView* ring = addPicture(this, "share_button_focus.png", {100, 139});
    addText(this, label_, 30, {100, 22}, colors::grey);
    setLook([ring](bool pressed) { ring->setVisible(pressed); });
    return true;
  }

 private:
  const std::string icon_, label_;
};

// Reads the globals when it runs, after an app share only once the result is in, so they must
// still describe the shared content then.
void reportShare() {
  ShareContentSuccess(Global::_ShareContentType, Global::_shareContentId);
}

}  // namespace

SharePanel::SharePanel(Node* parent, screens::Shared content) : Dialog(parent), content_(std::move(content)) {
  const std::string narrow = "@448w_90Q_1x.jpg";
  if (imageHosts::isOnMain(content_.picture) && !content_.picture.ends_with(narrow)) content_.picture += narrow;
}

bool SharePanel::init() {
  if (!Dialog::init()) return false;
  panel_ = addFrame(this, {1149, 786}, tr("myvideo_sharedialog_title"));
  // Five buttons of 200 from 74.5 on end at 1074.5, which leaves the same 74.5 free at the right
  // of the 1149 wide panel.
  float x = 74.5;
  for (const Target& target : targets) {
    Tile* button = add(panel_, make<ShareButton>(target.icon, tr(target.label)),
                       {std::exchange(x, x + 200), 315, anchor::bottomLeft});
    // The reference outlives the loop because it leads to an entry of the static table.
    button->addClickEventListener([this, &target](Widget*) { shareTo(target); });
  }
  FocusManager::ChangeFocus(
      addButton(panel_, plainButton, tr("myvideo_tvuser_btn_title"), {574.5, 100, anchor::bottom, {449, 128}}, [this] {
        // Must come before dismiss: for videos it moves the dismiss listener to the code's dialog
        // and emits an event that this dialog has to hear.
        showCode();
        dismiss();
      }));
  return true;
}

// --- Games, pages, invitations

void ShareDialog::SetTitle(const std::string& title) {
  // Needs panel_, so init must have run; the same holds for SetInviteCode.
  static_cast<Text*>(panel_->getChildByTag(PANEL_TITLE))->setString(title);
}

// Call it once, as each call adds two more texts. From then on shareTo reports the invitation
// number instead of the event, and the QR dialog gets the code too.
void ShareDialog::SetInviteCode(const std::string& code) {
  inviteCode_ = code;
  addText(panel_, sf(tr("invite_my_code_lab"), code), 32, {574.5, 570, anchor::bottom});
  addText(panel_, tr("invite_share_dialog_tips"), 32, {574.5, 230, anchor::bottom}, colors::grey);
  SetTitle(tr("share_to_lab"));
}

std::string ShareDialog::linkFor(const std::string& type) const {
  // The type is joined with &, so the link must have a query already: "…?id=7" becomes
  // "…?id=7&type=qq".
  return content_.link.empty() ? "" : sf("%s&type=%s", content_.link, type);
}

void ShareDialog::shareTo(const Target& target) {
  inviteCode_.empty() ? AnalyticsEvent(target.event) : NorvaAnalytics(target.invitationReport, "url=" + content_.link);
  share(target, content_, linkFor(target.type), reportShare);
}

void ShareDialog::showCode() {
  reportShare();
  // Without a link the QR code holds the picture's address.
  const std::string text = content_.link.empty() ? content_.picture : linkFor("qrcode");
  TvShareVideoQrDialog* code = TvShareVideoQrDialog::create(nullptr, text);
  if (!inviteCode_.empty()) {
    NorvaAnalytics(148, "url=" + text);
    code->SetInviteCode(inviteCode_);
  }
  code->show();
}

// --- Videos

bool ShareVideoDialog::init() {
  if (!SharePanel::init()) return false;
  // Both ways of sharing emit this event. video_ is read only when it arrives, so setVideoId may
  // follow init.
  on(this, events::share_video, [this] { StatisticsShareVidoe(); });
  return true;
}

void ShareVideoDialog::StatisticsShareVidoe() const {
  ptc::ShareVideoHttp request;
  request.set_video_id(video_);
  sendReport(request);
}

std::string ShareVideoDialog::linkFor(const std::string& type) const {
  // Here the type is part of the path, as in "…/type/sina". Without a link every app gets the same
  // site address, with no type.
  if (!content_.link.empty()) return sf("%s/type/%s", content_.link, type);
  const std::string site = Global::getBuildSetting("ShareLinkBase");
  return site.empty() ? Global::getBuildSetting("HttpsWebURL") : site;
}

void ShareVideoDialog::shareTo(const Target& target) {
  NorvaAnalytics(target.videoReport);
  AnalyticsEvent(target.event);
  share(target, content_, linkFor(target.videoType), [] {
    AnalyticsEvent("ShareVideoByQQFriendSuccess");
    PopToast(tr("gamevideo_share_success_tips"));
    emit(events::share_video);
  });
}

void ShareVideoDialog::showCode() {
  emit(events::share_video);
  NorvaAnalytics(154);
  // The opener hears of the end when the code closes.
  TvShareVideoQrDialog* code = TvShareVideoQrDialog::create(nullptr, linkFor("qrcode"));
  code->setOnDismissListener(getOnDismissListener());
  // Otherwise the dismissal that follows would call the opener's listener while the code is still
  // open.
  setOnDismissListener(nullptr);
  code->show();
}
