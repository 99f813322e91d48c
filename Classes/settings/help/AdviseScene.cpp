#include "settings/help/AdviseScene.h"

#include "Android/Apps.h"
#include "Android/Device.h"
#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/Global.h"
#include "core/Utils.h"
#include "core/entries/Input.h"
#include "core/events/Settings.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "net/http/HeadFileUpload.h"
#include "settings/InfoFrame.h"
#include "settings/help/FeedBackButton.h"
#include "ui/UploadEnd.h"
#include "ui/controls/TextInput.h"
#include "ui/dialog/PopListDialog.h"
#include "ui/focus/FocusManager.h"

static constexpr float labelX = 420, fieldX = 440;

bool AdviseScene::init() {
  if (!NorvaScene::init()) return false;
  addInfoFrame(this, tr("advise_title"));
  if (!MyUser::getBackgroud().empty()) {  // the user's own takes the plain one's place
    removeChild(getChildByName(plainGround));
    setBackGroudPic(true);
  }
  addPicture(this, "image/advise_content.png", {960, 540});
  addText(this, tr("faqcontent_service_wechat"), 26, {1540, 470});
  addText(this, tr("faqcontent_service_qq"), 26, {1540, 425});
  addForm();
  NorvaAnalytics(45);
  GetFeedList();
  // Also below a screen that has opened while the user was picking.
  on(lifetime(), events::set_feedback_pic_action, [this](const std::string& path) {
    if (!path.empty()) setPicture(path);
  });
  return true;
}

void AdviseScene::addForm() {
  addText(this, tr("advise_feedback_type_lab"), 36, {labelX, 868, anchor::right});
  kindButton_ = add(this, make<FeedBackButton>(), {fieldX, 868, anchor::left});
  kindButton_->addClickEventListener([this](Widget*) { showKinds(); });
  addText(this, tr("advise_tellus"), 36, {labelX, 772, anchor::right});
  // It goes into an address, and web servers refuse one of more than 8 KB.
  content_ = addInput(this, tr("advise_adviseplaceholder"), {fieldX, 810, anchor::topLeft, {807, 250}},
                      {.maxLength = 800, .multiline = true});
  addText(this, tr("advise_feedback_select_image_tips"), 26, {fieldX, 532, anchor::left}, colors::grey);
  addPicture_ = addButton(this, {"select_feedback_pic_normal.png", "select_feedback_pic_select.png", ""}, "",
                          {fieldX, 438, anchor::left}, [] { SelectFeedBackPic(events::set_feedback_pic_action); });
  preview_ = add(this, ImageView::create(), {fieldX, 438, anchor::left, {240, 135}});
  clearPicture_ = addButton(this, plainButton, tr("advise_clear_pic_lab"), {700, 438, anchor::left, {287, 128}},
                            [this] { setPicture(""); });
  addText(this, tr("advise_contact"), 36, {labelX, 308, anchor::right});
  contact_ = addInput(this, tr("advise_contactplaceholder"), {fieldX, 308, anchor::left, {807, 76}}, {.maxLength = 50});
  addButton(this, plainButton, tr("common_submit"), {843, 200}, [this] { UploadFeedBackPic(); });
  setPicture("");
}

void AdviseScene::onEnter() {
  NorvaScene::onEnter();
  FocusManager::ChangeFocus(content_);
}

// --- The kind of feedback

void AdviseScene::GetFeedList() {
  const auto take = [this](const ptc::GetFeedBackList::response& reply) {
    kinds_ = reply.get_feedback_type();
    const auto usual = std::ranges::find(kinds_, reply.get_selected(), &Kind::get_id);
    if (usual != kinds_.end()) setKind(usualKind_ = *usual);
  };
  askServer(this, ptc::GetFeedBackList(), take, FAILURE_RETRY, [this] { kindButton_->setData(tr("common_retry")); });
}

void AdviseScene::showKinds() {
  if (kinds_.empty()) return GetFeedList();  // there was no network when the page opened
  const Size size{807, 544};
  PopListDialog* popup = PopListDialog::create(this, size);
  popup->setDismissOnControllerKey(BUTTON_B);
  popup->setPopListBk(
      addNineSlice(nullptr, "pop_list_bk.png", {0, 0, anchor::bottomLeft, size}, Rect(108, 38, 42, 52)));
  auto* list = add(nullptr, ListView::create(), {0, 0, anchor::bottomLeft, {807, 517}});
  popup->setListView(list);
  for (const Kind& kind : kinds_) {
    auto* row = make<FeedBackInfoListItem>();
    row->setData(kind.get_content());
    row->addClickEventListener([=, this](Widget*) {
      setKind(kind);
      popup->dismiss();
    });
    list->pushBackItem(row);
  }
  add(nullptr, popup->getContentNode(), {fieldX, kindButton_->getBoundingBox().y, anchor::topLeft});
  FocusManager::ChangeFocus(list->getItem(0));
  popup->show();
}

void AdviseScene::setKind(const Kind& kind) {
  kind_ = kind;
  kindButton_->setData(kind.get_content());
}

void AdviseScene::setPicture(const std::string& path) {
  const bool chosen = !path.empty();
  // Not through the cache: the picker may give each picture the same path.
  const RefPtr<Image> image = chosen ? Image::load(path) : nullptr;
  if (chosen && !image) return PopToast(tr("advise_not_a_picture"));
  picture_ = path;
  const bool hadFocus = addPicture_->isFocused() || clearPicture_->isFocused();
  preview_->setSpriteFrame(chosen ? SpriteFrame::create(Texture::create(image)) : nullptr);
  addPicture_->setVisible(!chosen);
  clearPicture_->setVisible(chosen);
  if (hadFocus) FocusManager::ChangeFocus(chosen ? clearPicture_ : addPicture_);
}

// --- Sending it

std::string AdviseScene::uploadAddress() const {
  return sf(
      "%s/api.php?m=UserFeedback&a=user_feedback&account_id=%d&type=%d&contact=%s&content=%s&pid=%s&version=%d"
      "&mode=%s&language=%s",
      UserProfile::getWebURL(), MyUser::getAccountID(), kind_.get_id(), UrlEncode(contact_->getText()),
      UrlEncode(content_->getText()), UrlEncode(Global::getChannelName()), Global::getVersionCode(),
      UrlEncode(GetDeviceModel()),
      IsEnglishClient() ? "en"
      : IsTibrexo()     ? "en-4wq"
                        : "zh");
}

void AdviseScene::UploadFeedBackPic() {
  constexpr size_t shortest = 10;
  if (utf8ToUtf16(content_->getText()).size() < shortest) return PopToast(tr("advise_tip"));
  if (screens::refusesPress()) return;
  const std::string url = uploadAddress();
  LOG(INFO) << "url==" << url.substr(0, url.find("&contact="));  // the rest is the user's own
  const auto done = [this, token = UserProfile::getLoginToken(), finish = serverRequest::wait(this, this)](
                        int code, const std::string& body) {
    finish();
    takeAnswer(token, code, body);
  };
  const RefPtr<HeadFileUpload> upload = HeadFileUpload::create(url, picture_, done);
  lifetime().atEnd([upload] { upload->stop(); }, "upload");
  upload->async();
}

void AdviseScene::takeAnswer(const std::string& token, int code, const std::string& body) {
  LOG(INFO) << "msg" << body;
  ptc::submitadvise::response reply;
  const ServerFailure end = endOfUpload(token, code, body, reply);
  if (end.code != 0 || end.ret != 0) return toastFailure(end);
  PopToast(reply.get_msg());
  content_->setText("");
  contact_->setText("");
  setPicture("");
  setKind(usualKind_);
}
