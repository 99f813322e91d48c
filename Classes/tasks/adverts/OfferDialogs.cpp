/*
 * Offers adverts in three dialogs of one size: a promotion to follow, a video for a reward and a
 * wall of offers. They share the helpers for buttons and pictures, which need panel_ and so can be
 * called only after addFrame. The video dialog passes its request on to NorvaAd and mostly closes
 * at once, while the other two act by themselves.
 */
#include "tasks/adverts/OfferDialogs.h"

#include "Android/Advertisements.h"
#include "Android/Toast.h"
#include "core/Screens.h"
#include "core/Utils.h"
#include "core/events/Catalog.h"
#include "core/events/Core.h"
#include "core/events/Tasks.h"
#include "core/screen/GoAnyWhere.h"
#include "core/text/Figures.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "protocol/AllProtocols.h"
#include "tasks/adverts/NorvaAd.h"
#include "ui/ServerRequest.h"
#include "ui/controls/CheckBoxItem.h"
#include "ui/controls/NorvaButton.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"
#include "ui/picture/AnyImageView.h"

static constexpr Size offerSize{1149, 786};
/// Its videos are loaded before they can be asked for.
static constexpr int adMob = 2;

// The left button takes the focus, whatever it does: in the promotion and video dialogs it leaves
// or closes, in the wall's it opens the wall.
Button* OfferDialog::addLeftButton(const std::string& title, float x, OnClick onClick) {
  Button* button = addButton(panel_, plainButton, title, {x, 45, anchor::bottom}, std::move(onClick));
  FocusManager::ChangeFocus(button);
  return button;
}

Button* OfferDialog::addRightButton(const std::string& title, float x, OnClick onClick) {
  return addButton<NorvaButton>(panel_, plainButton, title, {x, 45, anchor::bottom}, std::move(onClick));
}

void OfferDialog::addAdvert(ImageView* picture, const Place& place, OnClick onClick) {
  add(panel_, picture, place)->setTouchEnabled(true);
  picture->addClickEventListener(onClick);
}

// Lets the action run only for a click made by touch. A touch that ends on the button sets the
// flag, and the click that follows reads and clears it; a click from a controller finds it false
// and gets a toast. This relies on the touch listener running before the click listener. The flag
// is shared because both listeners outlive this call.
void OfferDialog::needTouch(Button* button, std::function<void()> action) {
  const auto touched = std::make_shared<bool>();
  button->addTouchEventListener([touched](Widget*, TouchPhase phase) { *touched = phase == TouchPhase::ended; });
  button->addClickEventListener([touched, action](Widget*) {
    std::exchange(*touched, false) ? action() : PopToast(tr("homepage_youmi_istouchenable"));
  });
}

// --- A promotion

bool ShowNorvaAdDialog::init() {
  if (!Dialog::init()) return false;
  const bool titled = !promotion_.get_title().empty();
  const auto follow = [this] {
    GoAnyWhere(promotion_.get_action(), promotion_.get_action_params());
    dismiss();
  };
  panel_ = addFrame(this, offerSize, titled ? promotion_.get_title() : tr("norvaad_dialog_title"));
  auto* picture = AnyImageView::create();
  addAdvert(picture, {574.5, 423.5, anchor::center, {848, 477}}, follow);
  // The promotion's own image goes first, and the advert's is used when that is empty.
  picture->setImageURL(promotion_.get_image_url().empty() ? promotion_.get_advert_img() : promotion_.get_image_url());
  addLeftButton(tr("leave_lab"), 321, [this, titled] {
    if (titled) leaveScreen();  // it was shown in place of that
    dismiss();
  });
  addRightButton(tr("norvaad_see_lab"), 778.5, follow);
  return true;
}

// --- A video

bool ShowVideoAdTipsDialog::init() {
  if (!Dialog::init()) return false;
  panel_ = addFrame(this, offerSize, tr("use_videoad_dialog_title_tips"));
  auto* picture = AnyImageView::create();
  addAdvert(picture, {574.5, 353, anchor::bottom, {810, 290}}, [this] { startVideo(); });
  picture->setImageURL(imageUrl_);
  addText(panel_, text_, 26, {574.5, 308, anchor::top}, colors::grey)->setOneLine(1000);
  addLeftButton(tr("use_youmi_dialog_btn_title"), 374.5, [this] { dismiss(); });
  // The button gets no click handler here, since needTouch sets one that checks for the touch.
  Button* go = addRightButton(tr("homepage_go"), 774.5);
  needTouch(go, [this] { startVideo(); });
  followLoading(go);

  auto* redDot = add(panel_, CheckBoxItem::create(tr("ad_video_red_point_not_tips"), 26), {574.5, 238, anchor::top});
  redDot->setCheck(UserProfile::getVideoAdRedPointShow(), false);
  // The choice is saved when the dialog goes, not at each tick of the box, and before the events,
  // so whoever redraws the red dots on them finds the new value.
  setOnDismissListener([redDot](Dialog*) {
    UserProfile::setVideoAdRedPointShow(redDot->isCheck());
    emit(events::HOMEPAGE_REDDOT_UPDATE1);
    emit(events::HOMEPAGE_TAB_REDDOT_UPDATE);
    return true;
  });
  return true;
}

// After a failed load the video is loaded again and the dialog stays open to show how that goes.
// One still loading gets a toast, and a ready one or another kit's is asked for; both of these
// close the dialog.
void ShowVideoAdTipsDialog::startVideo() {
  if (advertType_ == adMob && Utils::VideoAdLoadFaile) return NorvaAd::LoadAdMobVideoAgain();
  if (advertType_ == adMob && !GetAdMobVideoLoadFinish())
    PopToast(tr("video_ad_loading_tips"));
  else
    NorvaAd::GetPlayVideoAd(NorvaAd::OFFERED_VIDEO, advertType_, -1);
  dismiss();
}

void ShowVideoAdTipsDialog::followLoading(Button* go) {
  on(this, events::no_video_ad, [] { PopToast(tr("no_video_ad_tips")); });
  if (advertType_ != adMob) return;
  // The listeners are added before any loading is started below, so even a result that comes at
  // once reaches the button.
  on(this, events::load_video_ad_finish, [go] {
    go->setTitleText(tr("homepage_go"));
    go->setTitleColor({0, 255, 0, 255});
  });
  on(this, events::load_video_ad_faile, [go] {
    PopToast(tr("no_video_ad_tips"));
    go->setTitleText(tr("common_retry"));
  });
  if (!GetAdMobVideoIsInit()) InitAdMobVideoAd();
  if (!GetAdMobVideoLoadFinish()) {
    go->setTitleText(tr("video_ad_loading_lab"));
    go->setTitleColor(colors::grey);
  }
  // A failed load isn't a finished one either, so this comes after the check above and replaces
  // its loading title with the retry.
  if (Utils::VideoAdLoadFaile) {
    go->setTitleText(tr("common_retry"));
    InitAdMobVideoAd();
  }
}

// --- The wall

bool ShowYoumiAdTipsDialog::init() {
  if (!Dialog::init()) return false;
  const auto openWall = [this] {
    ShowYouMiAd();
    dismiss();
  };
  panel_ = addFrame(this, offerSize, tr("use_youmi_dialog_title_tips"));
  addAdvert(ImageView::create("image/youmi_tipsdialog_dialog_content.png"), {574.5, 353, anchor::bottom}, openWall);
  coins_ = add(panel_, RichText::create(), {574.5, 280, anchor::bottom});
  addText(panel_, tr("use_youmi_dialog_tips"), 26, {574.5, 258, anchor::top, {841, 76}}, colors::grey);
  needTouch(addLeftButton(tr("homepage_go"), 374.5), openWall);
  addRightButton(tr("use_youmi_dialog_btn_title"), 774.5, [this] { dismiss(); });
  return true;
}

// The coins are asked for at each entry, not in init, so the number is fresh when the user comes
// back to the dialog.
void ShowYoumiAdTipsDialog::onEnter() {
  Dialog::onEnter();
  getCountCoinNum();
}

void ShowYoumiAdTipsDialog::getCountCoinNum() {
  askServer(this, ptc::GetCoinByYoumi(), [this](const ptc::GetCoinByYoumi::response& reply) {
    // An earlier entry may have filled the line already, and appending would repeat it.
    coins_->clear();
    coins_->append(RichText::text(tr("use_youmi_getcoin_count_lab"), 30));
    coins_->append(RichText::text(sf("%d ", countOf(reply.get_coin())), 30, {247, 225, 49, 255}));
    coins_->append(RichText::picture("image/norva_yuncoin.png"));
  });
}
