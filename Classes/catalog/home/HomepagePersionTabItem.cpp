/*
 * Draws the user's own card: avatar over a blurred background, name, account number, both balances
 * and the level with its progress bar. onInit builds the lasting parts once; updateUI fills them
 * on every entry and whenever the user's data changes. Whatever depends on the data and has no
 * lasting node goes into figures_, which is emptied and built again each time.
 */
#include "catalog/home/HomepagePersionTabItem.h"

#include "core/Capped.h"
#include "core/events/Core.h"
#include "core/screen/GoAnyWhere.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "core/user/MyUser.h"
#include "ui/Build.h"
#include "ui/picture/ImageHosts.h"
#include "ui/picture/SpriteBlur.h"
#include "ui/player/Avatar.h"
#include "ui/player/NameRow.h"

namespace {
constexpr Size cardSize{390, 590};
constexpr float middle = cardSize.width / 2;
constexpr float nameSize = 30;
}  // namespace

// Never below 0.05, so that a little of the bar can be seen even at the start: 0 of 200 gives
// 0.05, 50 of 200 gives 0.25. Without a positive need the bar is full, which also avoids dividing
// by 0.
float HomepagePersionTabItem::experienceShare(int gained, int needed) {
  return needed <= 0 ? 1 : std::clamp(static_cast<float>(gained) / static_cast<float>(needed), 0.05f, 1.f);
}

// The rest is cut off by byte length, which relies on the first line being an unchanged beginning
// of the nickname.
std::pair<std::string, std::string> HomepagePersionTabItem::nameLines(const std::string& nickname) {
  constexpr float widest = 239;
  const std::string first = GetSubUTF8String(nickname, nameSize, widest);
  return {first, nickname.substr(first.size())};
}

void HomepagePersionTabItem::onInit() {
  const Place card{0, 0, anchor::bottomLeft, cardSize};
  loadTexture("general_empty.png");
  showPlaceholder(false);
  blurredHere_ = add(this, SpriteBlur::create(), card);
  blurredByHost_ = add(this, AnyImageView::create(), card);
  blurredByHost_->setVisible(false);
  addNineSlice(this, "homepage_head_shade.png", card);
  avatar_ = add(this, Avatar::create(180, 206), {middle, 470, anchor::center});
  name_ = add(this, NameRow::create(nameSize, cardSize.width - 20), {middle, 325, anchor::bottom});
  addPicture(this, "norva_kcoin.png", {115, 120});
  addPicture(this, "norva_yuncoin.png", {115, 182});
  figures_ = addLayout(this, card);
  on(this, events::MyUser_EventCuscomName, [this] { updateUI(); });
  addClickEventListener([this](Widget*) {
    ReportClick();
    GoAnyWhere(item.get_function(), item.get_param());
  });
}

void HomepagePersionTabItem::onEnter() {
  HomepageTabItem::onEnter();
  updateUI();
}

void HomepagePersionTabItem::updateUI() {
  const Membership membership = ownMembership();
  const Color color = nameColorOf(membership);
  showBackground();
  avatar_->showOwn();
  // Without this the new texts would lie on top of the old ones.
  figures_->removeAllChildren();

  const std::string nickname = MyUser::getNickname();
  // Only members get a second line; without a membership the whole nickname goes to the name row.
  const auto [name, rest] = membership == Membership::none ? std::pair{nickname, std::string()} : nameLines(nickname);
  name_->show(name, membership, MyUser::getFaithLevel(), MyUser::getFaithIcon());
  if (!rest.empty()) addText(figures_, rest, nameSize, {middle, 285, anchor::bottom}, color);
  addText(figures_, sf("ID:%d", MyUser::getAccountID()), 30, {middle, 240, anchor::center}, color);
  addText(figures_, std::to_string(MyUser::getCoin()), 25, {155, 182, anchor::left}, color);
  addText(figures_, std::to_string(MyUser::getGold()), 25, {155, 120, anchor::left}, color);
  addLevel(color);
}

void HomepagePersionTabItem::addLevel(Color color) {
  const std::string level = std::to_string(MyUser::getLevel());
  // The badge grows by 15 per digit and the bar gets what is left. Level 27 makes the badge 70
  // wide, so the bar starts at 100 and is 270 wide.
  const Place badge{20, 30, anchor::bottomLeft, {15 * static_cast<float>(level.size()) + 40, 44}};
  addNineSlice(figures_, "user_level_background.png", badge);
  addText(figures_, level, 34, {badge.x + badge.size.width / 2, 52, anchor::center}, color);

  // Both figures count from the start of the current level: with 1250 points, a level from 1000
  // and the next at 2000, the text is 250/1000 and a quarter of the bar is filled.
  const int gained = cappedDifference(MyUser::getExp(), MyUser::getCurrentLevelExp());
  const int needed = cappedDifference(MyUser::getNextLevelExp(), MyUser::getCurrentLevelExp());
  const float x = badge.x + badge.size.width + 10, width = cardSize.width - x - 20;
  addNineSlice(figures_, "user_exp_background.png", {x, 36, anchor::bottomLeft, {width, 30}});
  addNineSlice(figures_, "user_exp_process.png",
               {x, 36, anchor::bottomLeft, {width * experienceShare(gained, needed), 30}});
  addText(figures_, sf("%d/%d", gained, needed), 26, {x + width / 2, 51, anchor::center}, {224, 126, 16, 255})
      ->enableShadow(Color::black, {1, -1});
}

void HomepagePersionTabItem::showBackground() {
  // updateUI runs often; an unchanged address must not load and blur the picture again.
  if (avatarUrl_ == MyUser::getAvatar()) return;
  avatarUrl_ = MyUser::getAvatar();
  // Pictures on the main host are scaled and blurred there through the query; others are blurred
  // on the device. Just one of the two nodes is visible at a time.
  const bool hostBlurs = imageHosts::isOnMain(avatarUrl_);
  blurredHere_->setVisible(!hostBlurs);
  blurredByHost_->setVisible(hostBlurs);
  if (hostBlurs)
    blurredByHost_->setImageURL(avatarUrl_ + "?x-oss-process=image/resize,w_200/blur,r_9,s_5");
  else
    blurredHere_->setImageURL(avatarUrl_);
}
