/*
 * Shows a picture under a title, with a button that closes the dialog. The picture is loaded from
 * an address if there is one, and otherwise made from text_ as a QR code in the background. The
 * texts above and below are added to the panel by the opener, so those calls come after init().
 */
#include "ui/dialog/TvShareVideoQrDialog.h"

#include "base/Workers.h"
#include "core/Screens.h"
#include "core/text/NorvaLanguage.h"
#include "protocol/WebProtocol3.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"
#include "ui/picture/QrCode.h"

bool TvShareVideoQrDialog::init() {
  if (!Dialog::init()) return false;
  panel_ = addFrame(this, {1144, 784});
  titleText_ = addTitleBar(panel_, title_.empty() ? tr("myvideo_sharedialog_title") : title_,
                           {572, 722, anchor::center, {1100, titleBarHeight}});
  picture_ = add(panel_, AnyImageView::create(), {572, 392, anchor::center, {370, 370}});
  ok_ = addButton(panel_, plainButton, tr("common_sure"), {572, 92, anchor::center}, [this] { dismiss(); });
  if (pictureUrl_.empty())
    makeCode();
  else
    picture_->setImageURL(pictureUrl_);
  return true;
}

void TvShareVideoQrDialog::makeCode() {
  // The code is computed aside, but the view and the texture are touched on the main thread only.
  // The worker gets a copy of the text because the dialog may end before it does, and the flag is
  // read before any member is used. Without a code the picture stays empty.
  runAside([this, alive = aliveFlag(), text = text_] {
    postToMainThread([this, alive, code = makeQrCode(text)] {
      if (*alive && code) picture_->LoadSpriteFrame(SpriteFrame::create(Texture::create(code)));
    });
  });
}

void TvShareVideoQrDialog::onEnter() {
  Dialog::onEnter();
  FocusManager::ChangeFocus(ok_);
}

// Adds a text each time and keeps no pointer to it, so a second call would lay one text over the
// other. The same goes for addBottomText().
void TvShareVideoQrDialog::SetTopTips(const std::string& text) {
  addText(panel_, text, 32, {574.5f, 600, anchor::bottom});
}

void TvShareVideoQrDialog::addBottomText(const std::string& text) {
  addText(panel_, text, 32, {574.5f, 200, anchor::top}, colors::grey);
}

void TvShareVideoQrDialog::SetBottomTips(const std::string& text) {
  addBottomText(text);
  picture_->setTouchEnabled(true);
  // Opens the link in text_, also where a loaded picture stands in place of the code.
  picture_->addClickEventListener([this](Widget*) {
    constexpr int openUrl = 34;
    ptc::get_messagelist::response::messagelist::message_entity::actionParams link;
    link.set_url(text_);
    screens::GoAnyWhere(openUrl, link.to_json());
  });
}

void TvShareVideoQrDialog::SetInviteCode(const std::string& code) {
  SetTopTips(sf(tr("invite_my_code_lab"), code));
  addBottomText(tr("invite_share_dialog_tips"));
  // Replaces the title that the dialog was created with.
  titleText_->setString(tr("norva_frient_invite_lab"));
}
