#include "account/profile/UserInfoScene.h"

#include "Android/Device.h"
#include "account/AccountRequests.h"
#include "account/profile/LevelBar.h"
#include "account/profile/ModifyUserProfileDialog.h"
#include "account/profile/ProfileEdits.h"
#include "core/Analytics.h"
#include "core/Utils.h"
#include "core/entries/Account.h"
#include "core/entries/Pay.h"
#include "core/entries/Social.h"
#include "core/entries/Tasks.h"
#include "core/events/Account.h"
#include "core/events/Core.h"
#include "core/text/Dates.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "protocol/WebProtocol6.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/JoystickTipsWidget.h"
#include "ui/hints/QuestionTips.h"
#include "ui/player/Avatar.h"
#include "ui/player/NameRow.h"
#include "ui/player/SkinManagement.h"

static constexpr Color greenTitle{0, 255, 0, 255};

bool UserInfoScene::init() {
  constexpr int ownPageShown = 1;
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  skin_.addBackground(this);
  skin_.addBackdrop(addPicture(this, "scene_back_icon.png", {106, 994}));
  skin_.addText(this, Role::pageTitle, tr("userinfo_title"), 40, {142, 994, anchor::left});
  addBasicInfo();
  addMembership();
  addWallet();
  addAccount();
  addHintBar(this, {BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER});
  Layer* tips = add(this, Layer::create(), {});  // keeps them below the dialogs
  addQuestionTips(tips, {825, 728}, tr("userinfo_question_tips1"), false);
  addQuestionTips(tips, {825, 659}, tr("userinfo_question_tips2"), true);

  hearProfileEdits(this);
  on(this, events::userinfoscene_event_change_skin, [this] { setSkipData(); });
  on(this, events::userinfoscene_event_modify_contact, [this] { refreshUserInfo(); });
  on(this, events::MyUser_EventCuscomName, [this] { refreshUserInfo(); });
  screens::readOwnRecord(nullptr);  // another device may have changed it
  NorvaAnalytics(ownPageShown);
  return true;
}

void UserInfoScene::onEnter() {
  NorvaScene::onEnter();
  setSkipData();
  refreshUserInfo();
}

// --- The panels

UserInfoScene::Line UserInfoScene::addLine(Node* panel, Role role, const std::string& title, Point left,
                                           float titleSize, float valueSize) {
  const Place place{left.x, left.y, anchor::left};
  return {skin_.addText(panel, role, title, titleSize, place), skin_.addText(panel, role, "", valueSize, place)};
}

void UserInfoScene::Line::show(const std::string& text) const {
  value->setString(text);
  value->setPositionX(title->getBoundingBox().right());
}

void UserInfoScene::addBasicInfo() {
  constexpr Size size{900, 816};
  Layout* panel = addLayout(this, {540, 528, anchor::center, size});
  skin_.addBackdrop(
      addNineSlice(panel, "userinfoscene_basicinfo_bg.png", {0, 0, anchor::bottomLeft, size}, Rect{4, 4, 2, 2}));
  skin_.addTitleStrip(panel, {450, 776});
  skin_.addText(panel, Role::dataTitle, tr("userinfo_basicinfo_title"), 36, {450, 776});
  avatar_ = add(panel, Avatar::create(164, 188), {114, 600, anchor::center});
  name_ = add(panel, NameRow::create(32, 640), {232, 676, anchor::left});
  level_ = skin_.addText(panel, Role::data, "", 30, {232, 608, anchor::left});
  levelBar_ = add(panel, make<LevelBar>("user_exp_process.png", "user_exp_process_less.png"), {360, 608, anchor::left});
  faith_ = skin_.addText(panel, Role::data, "", 30, {232, 539, anchor::left});
  faithBar_ =
      add(panel, make<LevelBar>("faith_exp_process.png", "faith_exp_process_less.png"), {360, 539, anchor::left});
  gender_ = addLine(panel, Role::data, tr("userinfo_gender_title"), {32, 452}, 32, 32);
  genderIcon_ = addPicture(panel, "", {0, 452, anchor::left});
  constellation_ = addLine(panel, Role::data, tr("userinfo_constellation_title"), {294, 452}, 32, 32);
  contact_ = skin_.addText(panel, Role::data, "", 32, {32, 385, anchor::topLeft, {822, 48}});
  skin_.addText(panel, Role::data, tr("userinfo_motto_title"), 32, {32, 297, anchor::topLeft});
  motto_ = skin_.addText(panel, Role::data, "", 32, {32, 247, anchor::topLeft, {822, 136}});
  skin_.addButton(panel, tr("userinfo_my_space_title"), {245, 0, anchor::bottom},
                  [] { screens::openProfile(MyUser::getAccountID()); });
  FocusManager::ChangeFocus(skin_.addButton(panel, tr("userinfo_editmotto"), {656, 0, anchor::bottom},
                                            [this] { make<ModifyUserProfileDialog>(this)->show(); }));
}

Layout* UserInfoScene::addSidePanel(float y, const std::string& background, Role titleRole, const std::string& title) {
  constexpr Size size{830, 265};
  Layout* panel = addLayout(this, {1415, y, anchor::center, size});
  skin_.addBackdrop(addPicture(panel, background, {0, 0, anchor::bottomLeft, size}));
  skin_.addTitleStrip(panel, {415, 226});
  skin_.addText(panel, titleRole, title, 36, {415, 226});
  return panel;
}

void UserInfoScene::addMembership() {
  const auto openMembership = [] { MyUser::getSVIPValid() ? screens::openVipPrerogatives(1) : screens::openBuyVip(); };
  Layout* panel =
      addSidePanel(803, "image/userinfoscene_member_bg.png", Role::memberTitle, tr("userinfo_member_title"));
  addPicture(panel, "vip_icon.png", {48, 133});
  vipDate_ = addLine(panel, Role::member, "", {74, 133}, 30, 30);
  addPicture(panel, "svip_icon.png", {48, 51});
  svipDate_ = addLine(panel, Role::member, "", {74, 51}, 30, 30);
  vipButton_ = skin_.addButton(panel, "", {680, 51}, openMembership, greenTitle);
  vipButton_->setVisible(hasMembershipScreens());
}

void UserInfoScene::addWallet() {
  Layout* panel =
      addSidePanel(528, "image/userinfoscene_wallet_bg.png", Role::walletTitle, tr("userinfo_wallet_title"));
  addPicture(panel, "norva_kcoin.png", {48, 133});
  gold_ = skin_.addText(panel, Role::wallet, "", 30, {74, 133, anchor::left});
  const auto recharge = [] { screens::openRecharge(); };
  skin_.addButton(panel, tr("userinfo_recharge"), {680, 141}, recharge, greenTitle);
  addPicture(panel, "norva_yuncoin.png", {48, 51});
  coin_ = skin_.addText(panel, Role::wallet, "", 30, {74, 51, anchor::left});
  skin_.addButton(panel, tr("userinfo_mission"), {680, 51}, [] { screens::openTasks(0); });
}

void UserInfoScene::addAccount() {
  Layout* panel =
      addSidePanel(253, "image/userinfoscene_account_bg.png", Role::accountTitle, tr("userinfo_account_title"));
  accountId_ = addLine(panel, Role::account, tr("userinfo_id_title"), {32, 141}, 30, 30);
  lastTime_ = addLine(panel, Role::account, tr("userinfo_lastsignintime_title"), {32, 91}, 30, 26);
  lastDevice_ = addLine(panel, Role::account, tr("userinfo_lastsignindevice_title"), {32, 41}, 30, 26);
  lastDevice_.value->setWrap(false);
  lastDevice_.value->setTextAreaSize({300, 38});
  skin_.addButton(panel, tr("userinfo_manageaccount"), {680, 51}, [] { screens::openSafety(); });
}

// --- What they show

void UserInfoScene::refreshUserInfo() {
  avatar_->showOwn();
  name_->showOwn();
  level_->setString(sf(tr("user_level_lab"), MyUser::getLevel()));
  levelBar_->show(levelProgress(MyUser::getExp(), MyUser::getCurrentLevelExp(), MyUser::getNextLevelExp()), 5);
  faith_->setString(sf(tr("user_faith_lab"), MyUser::getFaithLevel()));
  faithBar_->show(
      levelProgress(MyUser::getFaithExp(), MyUser::getCurrentFaithLevelExp(), MyUser::getNextFaithLevelExp()), 0);
  showGender();
  const std::string sign = getConstellationName(MyUser::getBirthday());
  constellation_.show(sign.empty() ? tr("userinfo_notassign") : sign);
  contact_->setString(shownContactText());
  motto_->setString(MyUser::getMotto().empty() ? tr("userinfo_notassign") : MyUser::getMotto());
  showMembership();
  gold_->setString(std::to_string(MyUser::getGold()));
  coin_->setString(std::to_string(MyUser::getCoin()));
  accountId_.show(std::to_string(MyUser::getAccountID()));
  lastTime_.show(LongTime2YMDHM(MyUser::getLastLoginTime()));
  std::string device = MyUser::getLastLoginDevice();
  if (device.empty()) device = MyUser::getLastLoginDeviceModel();
  lastDevice_.show(device.empty() ? GetDeviceModel() : device);  // the service tells of it only at the start
}

void UserInfoScene::showGender() {
  constexpr int female = 1, male = 2;
  const int gender = MyUser::getGender();
  gender_.show(gender <= 0 ? tr("userinfo_notassign") : gender == female ? tr("common_female") : tr("common_male"));
  genderIcon_->setVisible(gender == female || gender == male);
  genderIcon_->loadTexture(gender == female ? "game_female.png" : "game_male.png");
  genderIcon_->setPositionX(gender_.value->getBoundingBox().right() + 22);
}

void UserInfoScene::showMembership() {
  for (const auto& [line, end] :
       {std::pair{vipDate_, MyUser::getVIPValidTime()}, {svipDate_, MyUser::getSVIPValidTime()}}) {
    line.title->setString(end < 1 ? tr("userinfo_invaliddate_title") : tr("userinfo_validdate_title"));
    line.show(end < 1 ? "" : LongTime2YMD(end));
  }
  vipButton_->setTitleText(MyUser::getSVIPValid()  ? tr("userinfo_privilege")
                           : MyUser::getVIPValid() ? tr("userinfo_upgradevip")
                                                   : tr("userinfo_buyvip"));
}

void UserInfoScene::setSkipData() {
  ptc::GetUserInfo request;
  request.set_account_ids(std::to_string(MyUser::getAccountID()));
  request.set_extra("s");
  const auto take = [this](int, const std::string&, const ptc::GetUserInfo::response* reply) {
    if (!reply || reply->get_ret() != 0 || reply->get_users_info().empty()) return;
    const ptc::skin& skin = reply->get_users_info().front().get_skin();
    if (skin.get_skin_id().empty() || skin.get_skin_id() == "default") {
      skin_.showDefault();
      return SkinManagement::getInstance()->removeSkinSpriteFrameCache();
    }
    const auto show = [this](const ptc::skin& loaded) { skin_.show(loaded); };
    SkinManagement::getInstance()->loadSpriteFrame(skin, show, this);
  };
  ptc::send(lifetime(), request, take, "skin");
}
