/*
 * Shows an advert in a dialog that can be followed at any time but closed only once the countdown
 * is at zero. The clock covers the close button's place until then, and UpdateTime alone switches
 * between the two.
 */
#include "tasks/adverts/AdvertDialog.h"

#include "core/Analytics.h"
#include "core/screen/GoAnyWhere.h"
#include "protocol/AllProtocols.h"
#include "ui/Build.h"
#include "ui/focus/FocusManager.h"
#include "ui/picture/AnyImageView.h"
#include "ui/picture/ImageHosts.h"

bool AdvertDialog::init() {
  if (!Dialog::init()) return false;
  setBackgroundType(BACKGROUND_SHADE);
  Layout* box = addLayout(nullptr, {0, 0, {}, {723, 783}});
  const std::string frame = "image/advert_ad_item_bk.png";
  Button* advert = addButton(box, {frame, frame, frame}, "", {11, 11, anchor::bottomLeft}, [this] { follow(); });
  std::string url = advert_.get_advert_img();
  // Hosts that can resize deliver the picture in the view's own 647 by 707 with rounded corners;
  // other addresses are used as they are.
  if (imageHosts::resizes(url)) url += "?x-oss-process=image/resize,w_647,h_707/rounded-corners,r_10/format,png";
  add(advert, AnyImageView::create(false), {29, 29, anchor::bottomLeft, {647, 707}})->setImageURL(url);
  close_ = addButton(box, {"advert_dialog_close_icon.png", "", ""}, "", {685, 745}, [this] { dismiss(); });
  close_->setFocusEnabled(false);
  clock_ = addPicture(box, "advert_dialog_time_bk.png", {685, 745});
  clock_->setTouchEnabled(true);  // or who means to close the advert a moment too early follows it
  seconds_ = addText(clock_, "", 36, {0, 0, anchor::bottomLeft, clock_->getContentSize()});
  setContentNode(box);
  FocusManager::ChangeFocus(advert);

  UpdateTime();
  // The first run comes after a second and is followed by countdown_ - 1 repeats: from 3 that is
  // two, so three runs end at 0.
  if (countdown_ > 0)
    schedule(
        "countdown", [this](float) { --countdown_, UpdateTime(); }, 1, countdown_ - 1, 1);
  return true;
}

void AdvertDialog::UpdateTime() {
  const bool closable = countdown_ <= 0;
  seconds_->setString(std::to_string(countdown_));
  clock_->setVisible(!closable);
  close_->setVisible(closable);
  setDismissOnTouchOutside(closable);
  // The B button is bound only now, so it can't close the dialog during the countdown.
  if (closable) setDismissOnControllerKey(BUTTON_B);
}

void AdvertDialog::follow() {
  GoAnyWhere(advert_.get_action(), advert_.get_action_params());
  StatisticsClick();
  dismiss();
}

void AdvertDialog::StatisticsClick() const {
  ptc::StatisticsAdClick request;
  request.set_advert_entrance_id(advert_.get_id());
  sendReport(request);
}
