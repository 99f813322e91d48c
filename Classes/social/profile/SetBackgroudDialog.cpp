/*
 * Changes the user's background in one of two ways: a plain request brings the usual one back, or
 * a picked photo is uploaded, which needs a valid SVIP membership. The path of the photo arrives
 * through an event, and that starts the upload. Both ways end in take(), which stores the
 * background named in the reply and closes the dialog.
 */
#include "social/profile/SetBackgroudDialog.h"

#include "Android/Apps.h"
#include "Android/Toast.h"
#include "account/AccountRequests.h"
#include "core/Utils.h"
#include "core/entries/Input.h"
#include "core/entries/Pay.h"
#include "core/events/Social.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "net/http/HeadFileUpload.h"
#include "ui/Build.h"
#include "ui/ServerRequest.h"
#include "ui/UploadEnd.h"

bool SetBackgroudDialog::init() {
  if (!DialogMessage::init()) return false;
  setMessage(tr("change_backgroud_dialog_tips"));
  setButton(tr("recovery_lab"), [this] { SetDefaultBackgroud(); });
  Button* custom = setButton(
      "", [this] { pickPhoto(); }, true);
  // The button is made without a title, as its label mixes a picture with text.
  RichText* title = add(custom, RichText::create(), {custom->getContentSize().width / 2, 64, anchor::center});
  title->append(RichText::picture("image/svip_icon.png"));
  title->append(RichText::text(" " + tr("change_backgroud_lab"), 36));
  on(this, events::set_custom_backggroud, [this](const std::string& path) { upload(path); });
  return true;
}

void SetBackgroudDialog::SetDefaultBackgroud() {
  if (screens::refusesPress()) return;  // the user's own picture is lost
  ptc::SetBackgourd request;
  request.set_is_default(1);
  askServer(
      this, request, [this](const ptc::SetBackgourd::response& reply) { take(reply); }, readAnewIfLost);
}

void SetBackgroudDialog::pickPhoto() {
  if (MyUser::getSVIPValid()) return selectCustomBackGroud(events::set_custom_backggroud);
  dismiss();
  // Hangs on aboveAll() rather than on this dialog, which has just been dismissed.
  offerMembership(aboveAll(), tr("change_backgroud_buy_vip_dialog_tips"),
                  {tr("change_backgroud_buy_vip_dialog_btn_lab"), [] { screens::openBuyVip(); }, true});
}

void SetBackgroudDialog::upload(const std::string& path) {
  if (path.empty()) return;  // the user has picked none
  const std::string language = IsEnglishClient() ? "en" : IsTibrexo() ? "en-4wq" : "zh";
  // The 0 for is_default is the counterpart of the 1 that SetDefaultBackgroud() sends.
  const std::string url =
      UserProfile::getWebURL() + "/api.php?m=User&a=set_background_image&is_default=0&language=" + language;
  // The token is copied at the start, so endOfUpload() gets the one under which the upload began.
  const auto transfer =
      HeadFileUpload::create(url, path,
                             [this, token = UserProfile::getLoginToken(), finish = serverRequest::wait(this, this)](
                                 int code, const std::string& body) {
                               LOG(INFO) << "msg" << body;
                               // Ends the waiting on success and failure alike, hence before the
                               // result is looked at.
                               finish();
                               ptc::SetBackgourd::response reply;
                               const ServerFailure end = endOfUpload(token, code, body, reply);
                               // Both must be 0: an upload that ends with code 0 but ret 5 is a
                               // failure, and gets a toast instead of take().
                               if (end.code == 0 && end.ret == 0) return take(reply);
                               toastFailure(end);
                               readAnewIfLost(end);
                             });
  // The callback uses this, so the upload must not go on past the dialog's lifetime.
  lifetime().atEnd([transfer] { transfer->stop(); });
  transfer->async();
}

void SetBackgroudDialog::take(const ptc::SetBackgourd::response& reply) {
  PopToast(reply.get_msg());
  MyUser::BeginSet();
  MyUser::setBackgroud(reply.get_background_img());
  MyUser::EndSet();
  dismiss();
}
