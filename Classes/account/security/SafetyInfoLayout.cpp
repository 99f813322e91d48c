#include "account/security/SafetyInfoLayout.h"

#include "Android/Toast.h"
#include "account/AccountRequests.h"
#include "account/security/SafetyBindWechatDialog.h"
#include "account/security/SafetyChooseCheckInfoDialog.h"
#include "account/security/SafetyItem.h"
#include "account/security/change/ChangeBindingScene.h"
#include "account/security/change/ChangeQuestionScene.h"
#include "core/Analytics.h"
#include "core/Utils.h"
#include "core/entries/Account.h"
#include "core/entries/Input.h"
#include "core/events/Account.h"
#include "core/events/Core.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "protocol/WebProtocol4.h"
#include "protocol/WebProtocol5.h"
#include "ui/WhileAlive.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/ProcessWidget.h"

namespace {

constexpr float listWidth = 1472;

SafetyItem* makeRow(const std::string& title, OnClick onClick, const std::string& tip = "",
                    const std::string& state = "") {
  SafetyItem* row = SafetyItem::create();
  row->setTitle(title);
  row->setTip(tip);
  row->setStateString(state);
  row->addClickEventListener(onClick);
  return row;
}

void showBinding(SafetyItem* row, bool bound, const std::string& name, const std::string& tip,
                 const std::string& change) {
  row->setTip(bound ? tr("safety_binded") + name : tip);
  row->setStateString(bound ? change : tr("safety_bind"));
}

}  // namespace

bool SafetyInfoLayout::init() {
  if (!Layout::init()) return false;
  list_ = add(this, ListView::create(), {225, 130, anchor::bottomLeft, {listWidth, 795}});
  list_->setSnapping(true);
  list_->setScrollBarEnabled(false);

  phone_ = makeRow(tr("safety_bindphone"), [this] { chooseCheckInfo(Change::phone); });
  email_ = makeRow(tr("safety_bindemail"), [this] { chooseCheckInfo(Change::email); });
  addSection(tr("safety_bindinfo"), {phone_, email_});
  if (!IsTibrexo() && !NotShowWx()) {
    weChat_ = makeRow(tr("safety_bindwechat"), [this] { weChatClicked(); });
    addSection(tr("safety_quicklogin"), {weChat_});
  }
  const auto changePassword = [] { screens::openChangePassword(); };
  const auto changeQuestion = [this] { questionClicked(); };
  const auto logOut = [this] { askToLogOut(); };
  question_ = makeRow(tr("safety_changesafetyquestion"), changeQuestion, tr("safety_changesafetyquestion_tip"));
  addSection(
      tr("safety_accountsafety"),
      {makeRow(tr("safety_changepassword"), changePassword, tr("safety_changepassword_tip"), tr("safety_change")),
       question_, makeRow(tr("safety_logout"), logOut, tr("safety_logout_tip"), tr("safety_exit"))});
  FocusManager::ChangeFocus(phone_);

  progress_ = Dialog::create(this);
  progress_->setBackgroundType(Dialog::BACKGROUND_SHADE);
  Layout* whole = addLayout(nullptr, {0, 0, {}, Director::designSize});
  add(whole, ProcessWidget::create(ProcessWidget::PROCESS_SHADE), {960, 540, anchor::center});
  progress_->setContentNode(whole);
  progress_->setOnDismissListener([this](Dialog*) {
    lifetime().stop("check");
    return true;
  });

  on(this, events::safetychoosecheckinfo_event_chooseinfo, [this](Proof proof) { openChange(proof); });
  on(this, events::MyUser_EventCuscomName, [this] { refreshUserInfo(); });
  return true;
}

void SafetyInfoLayout::addSection(const std::string& heading, const std::vector<SafetyItem*>& rows) {
  constexpr Size row = SafetyItem::size;
  constexpr float margin = 35;  // room for the glow of the row that has the focus
  addText(list_, heading, 36, {0, 0, {}, {row.width, 44}}, Color::white, HorizontalAlignment::left);
  float y = row.height * static_cast<float>(rows.size());
  Layout* group = addLayout(list_, {0, 0, {}, {listWidth, y + 2 * margin}});
  ImageView* backdrop =
      addNineSlice(group, "safetyscene_item_bg.png", {listWidth / 2, margin, anchor::bottom, {row.width, y}});
  for (SafetyItem* item : rows) {
    add(backdrop, item, {0, y -= row.height, anchor::bottomLeft, {}, 1});
    if (y > 0) addPicture(backdrop, "gamedetail_rank_line.png", {row.width / 2, y, anchor::center, {1320, 2}});
  }
}

void SafetyInfoLayout::onEnter() {
  Layout::onEnter();
  refreshUserInfo();
}

void SafetyInfoLayout::refreshUserInfo() {
  const std::string phone = MyUser::getBindPhone(), email = MyUser::getBindEmail();
  showBinding(phone_, !phone.empty(), phone, tr("safety_bindphone_tip"), tr("safety_changebind"));
  showBinding(email_, !email.empty(), email, tr("safety_bindemail_tip"), tr("safety_changebind"));
  if (weChat_)
    showBinding(weChat_, !MyUser::getBindWechat().empty(), MyUser::getWeChatNick(),
                tr(hasWeChatLogin() ? "safety_bindwechat_tip" : "safety_bindwechat_elsewhere_tip"),
                tr("safety_unbind"));
  const bool hasQuestion = !MyUser::getSafetyQuestion().empty();
  question_->setStateString(hasQuestion ? tr("safety_alreadyset") : tr("safety_set"));
  question_->showArrow(!hasQuestion);
}

// --- Changes that need a proof

void SafetyInfoLayout::questionClicked() {
  if (!MyUser::getSafetyQuestion().empty()) return PopToast(tr("safety_changesafetyquestion_cantchange"));
  chooseCheckInfo(Change::question);
}

void SafetyInfoLayout::chooseCheckInfo(Change change) {
  setType_ = change;
  progress_->show();
  const auto take = [this](int code, const std::string&, const ptc::isverify::response* reply) {
    progress_->dismiss();
    if (!reply) return toastFailure({code});
    if (reply->get_ret() == 0) return make<SafetyChooseCheckInfoDialog>(this)->show();
    if (reply->get_ret() != ptc::LOGIN_EXPIRED && isRunning()) openChange(Proof::none);
  };
  ptc::send(lifetime(), ptc::isverify(), take, "check");
}

void SafetyInfoLayout::openChange(Proof proof) {
  if (setType_ == Change::question) {
    auto* screen = make<ChangeQuestionScene>();
    screen->setCheckInfo(proof);
    Director::getInstance().pushScene(screen);
  } else if (setType_ != Change::none) {
    auto* screen = make<ChangeBindingScene>();
    screen->setCheckSetInfo(proof, setType_);
    Director::getInstance().pushScene(screen);
  }
}

// --- WeChat, and the way out

void SafetyInfoLayout::weChatClicked() {
  if (screens::refusesPress()) return;  // or a stranger's would log in from then on
  constexpr int weChatBinding = 13;
  const bool bound = !MyUser::getBindWechat().empty();
  NorvaAnalytics(weChatBinding, bound ? "unbind" : "bind");
  if (!bound) return make<SafetyBindWechatDialog>(this)->show();
  askUser(this, sf(tr("unbind_wx_tips"), MyUser::getWeChatNick()),
          {{tr("common_cancel")}, {tr("mydevice_unbind"), [this] { unbindWechat(); }}});
}

void SafetyInfoLayout::unbindWechat() {
  if (screens::refusesPress()) return;
  const auto unbound = [](const ptc::unbindWx::response&) {
    MyUser::BeginSet();
    MyUser::setWeChatNick("");
    MyUser::setBindWechat("");
    MyUser::EndSet();
    PopToast(tr("unbind_wx_success_tips"));
  };
  const auto offerAgain = [this](const ServerFailure& failure) {
    serverRequest::report(failure, FAILURE_RETRY, this, this, [this] { unbindWechat(); });
  };
  const auto failed = [this, offerAgain](const ServerFailure& failure) {
    // It may have come through, or another device has done it: the record shows it.
    screens::readOwnRecord(whileAlive(this, [offerAgain, failure](bool) {
      if (!MyUser::getBindWechat().empty()) offerAgain(failure);
    }));
  };
  askOn(this, ptc::unbindWx(), unbound, FAILURE_SILENT, failed);
}

void SafetyInfoLayout::askToLogOut() {
  DialogMessage* dialog = DialogMessage::create(this);
  dialog->setMessage(tr("safety_logout_message"));
  dialog->setNorvaButton(tr("common_cancel"), true);
  dialog->setButton(tr("common_exit"), OnClick([] {
                      if (!screens::refusesPress()) screens::openLogin(false);
                    }));
  dialog->show();
}
