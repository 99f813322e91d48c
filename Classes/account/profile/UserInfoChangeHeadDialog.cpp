#include "account/profile/UserInfoChangeHeadDialog.h"

#include "Android/Apps.h"
#include "account/AccountRequests.h"
#include "account/security/SafetyBindWechatDialog.h"
#include "core/Analytics.h"
#include "core/Utils.h"
#include "core/entries/Input.h"
#include "core/entries/Pay.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/Membership.h"
#include "core/user/MyUser.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"
#include "ui/picture/AnyImageView.h"
#include "ui/player/Avatar.h"

static constexpr int columns = 6;
static constexpr float cellSize = 140, columnWidth = 177, rowHeight = 166;

UserInfoChangeHeadDialog::UserInfoChangeHeadDialog(Node* parent)
    : AccountDialog(parent, tr("userinfo_userinfochangeheaddialog_title")) {}

bool UserInfoChangeHeadDialog::init() {
  if (!AccountDialog::init()) return false;
  list_ = add(panel(), ListView::create(), {22, 24, anchor::bottomLeft, {1100, 660}});
  list_->setScrollBarEnabled(false);
  on(this, events::userheaddialog_event_customheadselected,
     [this](const std::string& path) { chooseCustomHead(path); });
  closeOn(events::userinfoscene_event_changeheadok);
  loadPage(
      this, ptc::headlist(), [this](const auto& reply) { loadHeadList(reply.get_headimg_data()); },
      [this] { loadHeadList({}); });
  return true;
}

void UserInfoChangeHeadDialog::loadHeadList(const Heads& heads) {
  list_->removeAllItems();
  cells_ = 0;
  const size_t rows = (heads.size() + 2 + columns - 1) / columns;
  grid_ = addLayout(list_, {0, 0, {}, {1100, std::max(660.f, static_cast<float>(rows) * rowHeight + 26)}});
  addCell([this] { photoClicked(); })->reuse("userheaddialog_uploadhead.png", "");
  if (IsTibrexo()) {
    std::string url;
    for (const auto& head : heads)
      if (!head.get_wechat_headurl().empty()) url = head.get_wechat_headurl();
    addCell([this, url] { weChatClicked(url); })->reuse("userheaddialog_micromsghead.png", url);
  }
  for (const auto& head : heads)
    if (head.get_wechat_headurl().empty())
      addCell([this, id = head.get_id()] { stockAvatarClicked(id); })->setImageURL(head.get_pic_url());
}

AnyImageView* UserInfoChangeHeadDialog::addCell(OnClick onClick) {
  const auto [row, column] = std::div(cells_++, columns);
  const Point center{37 + static_cast<float>(column) * columnWidth + cellSize / 2,
                     grid_->getContentSize().height - static_cast<float>(row + 1) * rowHeight + cellSize / 2};
  AnyImageView* picture = addRoundPicture(grid_, cellSize, center);
  Button* button = addButton(grid_, {"", "userheaddialog_head_press.png", ""}, "",
                             {center.x, center.y, anchor::center, {cellSize, cellSize}}, std::move(onClick));
  if (cells_ == 1) FocusManager::ChangeFocus(button);
  return picture;
}

// --- Who may choose what

void UserInfoChangeHeadDialog::photoClicked() {
  MyUser::getSVIPValid() ? selectCustomHead(events::userheaddialog_event_customheadselected) : offerSvip();
}

void UserInfoChangeHeadDialog::weChatClicked(const std::string& url) {
  constexpr int weChatBinding = 13;
  if (!MyUser::getSVIPValid()) return offerSvip();
  if (!MyUser::getBindWechat().empty()) {
    if (!url.empty()) chooseDefaultHead({.weChatUrl = url});
    return;
  }
  const auto bind = [page = parentNode()] {
    if (screens::refusesPress()) return;
    NorvaAnalytics(weChatBinding, "bind");
    make<SafetyBindWechatDialog>(page)->show();
  };
  askUser(this, tr("userinfo_userinfochangeheaddialog_wechathead_notbindwechat_message"),
          {{tr("common_cancel")}, leaveFor("userinfo_userinfochangeheaddialog_wechathead_notbindwechat_bind", bind)});
}

void UserInfoChangeHeadDialog::stockAvatarClicked(const std::string& id) {
  if (isMember(Membership::vip)) return chooseDefaultHead({.id = id});
  offerMembership(
      this, tr("userinfo_userinfochangeheaddialog_customhead_notvipdialog_message"),
      leaveFor("userinfo_userinfochangeheaddialog_customhead_notvipdialog_buyvip", [] { screens::openBuyVip(); }));
}

void UserInfoChangeHeadDialog::offerSvip() {
  offerMembership(
      this, tr("userinfo_userinfochangeheaddialog_customhead_notsvipdialog_message"),
      leaveFor("userinfo_userinfochangeheaddialog_customhead_notsvipdialog_buysvip", [] { screens::openBuyVip(); }));
}

Choice UserInfoChangeHeadDialog::leaveFor(const char* caption, std::function<void()> go) {
  const auto leave = [this, go = std::move(go)] {
    dismiss();
    go();
  };
  return {tr(caption), leave, true};
}

void UserInfoChangeHeadDialog::chooseDefaultHead(const OfferedAvatar& avatar) {
  if (screens::refusesPress()) return;  // the user's own photo is lost
  emit(events::userinfoscene_event_choosedefaulthead, avatar);
}

void UserInfoChangeHeadDialog::chooseCustomHead(const std::string& path) {
  if (path.empty()) return;
  emit(events::userinfoscene_event_choosecustomhead, path);
}
