/*
 * Shows who waits in a region's queue, in rows that are made once and refilled from each region
 * detail. onEnter() and update() ask the lobby, show() takes the answer. As the panels scroll,
 * GAMEQUEUESCENE_POSITION_CHANGE_NAME brings a progress from 0 to 1, by which the header and the
 * rows' pictures and texts fade, while the avatars, kept outside the fading group, move and grow
 * into a column that stays in view.
 */
#include "launch/queue/GameQueueList.h"

#include "Android/Apps.h"
#include "Android/Toast.h"
#include "core/NodeTools.h"
#include "core/entries/Social.h"
#include "core/events/Launch.h"
#include "core/text/NorvaLanguage.h"
#include "launch/queue/QueueState.h"
#include "lobby/NLS.h"
#include "ui/Build.h"
#include "ui/controls/LabelFadeout.h"
#include "ui/focus/FocusManager.h"
#include "ui/player/PlayerMarks.h"

using namespace DiriziDara;

static constexpr Point avatarPlace{220, 75};

/// For all that is in the group by now.
static void letFade(Node* group) {
  group->setCascadeOpacityEnabled(true);
  // The group's opacity reaches a node only through parents that cascade it, so the flag is needed
  // all the way down. What is added afterwards doesn't get it here.
  FindAllNodeWithNode(
      group, [](Node* node) { node->setCascadeOpacityEnabled(true); }, true);
  // Progress 0 gives 255, 0.5 gives 127 and 1 gives 0.
  on(group, events::GAMEQUEUESCENE_POSITION_CHANGE_NAME,
     [group](float progress) { group->setOpacity(static_cast<uint8_t>((1 - progress) * 255)); });
}

bool GameQueueListItem::init() {
  if (!Tile::init()) return false;
  setContentSize(655, 110);
  fading_ = addLayout(this, {});
  ImageView* back = addNineSlice(fading_, "", {0, 0, anchor::bottomLeft, getContentSize()});
  setLook(pictures(back, "gamequeue_queueitem_background.png", "gamequeue_queueitem_select_background.png"));
  picture_ = add(fading_, AnyImageView::create(), {0, 0, anchor::bottomLeft, {190, 110}});
  picture_->setFocusEnabled(false);
  roomIcon_ = addPicture(picture_, "common_room_icon.png", {0, 110, anchor::topLeft});
  name_ = add(fading_, NameRow::create(30, 387), {250, 75, anchor::left});
  motto_ = add(fading_, LabelFadeout::create(), {200, 25, anchor::left, {455, 36}});
  motto_->setFontSize(30);
  letFade(fading_);
  // A child of the row and not of fading_, so it stays opaque while the rest fades.
  avatar_ = add(this, Avatar::create(48, 55), {avatarPlace.x, avatarPlace.y, anchor::center});
  on(this, events::GAMEQUEUESCENE_POSITION_CHANGE_NAME, [this](float progress) { slide(progress); });
  addClickEventListener([this](Widget*) {
    AnalyticsEvent("LineUpToUserProfile");
    screens::openProfile(FocusManager::getFocusMode() == FocusManager::FOCUS_MODE_TOUCH ? touched_ : account_);
  });
  return true;
}

bool GameQueueListItem::onTouchBegan(const Touch& touch, Event& event) {
  // The row may be refilled with another user while the finger is down; the click then still opens
  // the profile of the one that was pressed. A click by key has no touch before it and takes
  // account_.
  touched_ = account_;
  return Tile::onTouchBegan(touch, event);
}

void GameQueueListItem::ResetContent(const NlsOneRegionDetail::QueuedUser& user) {
  const Membership membership = membershipInLobby(user.vipLevel, user.svipLevel);
  picture_->reuse("image/norva_default_image.png", user.gamePic);
  roomIcon_->setVisible(user.gameMode == kModeRoomSaves || user.gameMode == kModeRoom);
  avatar_->show(membership, user.avatar, titlePicture(user.titleImage, user.titleGif));
  name_->show(user.nickname, membership, user.faithLevel, user.faithIcon);
  motto_->setString(user.motto);
  account_ = user.accountId;
}

void GameQueueListItem::slide(float progress) {
  constexpr float step = 790.f / 6;
  // The target is reckoned in the panel, and taking off the row's y turns it into the row's own
  // coordinates. For row 0, at y 610, 5.5 steps of 131.67 plus 10 make 734.17, so its avatar ends
  // at 124.17 in the row, 2.29 times as large.
  const Point inColumn{560, (5.5f - static_cast<float>(index_)) * step + 10 - getPosition().y};
  avatar_->setPosition(avatarPlace + (inColumn - avatarPlace) * progress);
  avatar_->setScale(1 + 1.29f * progress);
}

bool GameQueueList::init() {
  if (!Layout::init()) return false;
  setContentSize(665, 815);
  addNineSlice(this, "gamequeue_queue_background.png", {0, 0, anchor::bottomLeft, getContentSize()});
  Layout* header = addLayout(this, {0, 755});
  addPicture(header, "gamequeue_server_icon.png", {10, 0, anchor::bottomLeft});
  tips_ = addText(header, tr("game_queue_server_tips"), 26, {75, 0, anchor::bottomLeft}, {136, 142, 152, 255});
  // Name and tips share the line: the name starts at 65, and showRegionName() puts the tips 10
  // behind its end. With the longest name the tips end at 75 + 580 = 655, in a panel 665 wide.
  regionName_ = addText(header, "", 36, {65, 0, anchor::bottomLeft}, colors::green)
                    ->setOneLine(580 - tips_->getContentSize().width);
  letFade(header);
  for (int i = 0; i < static_cast<int>(rows_.size()); ++i) {
    rows_[i] = add(this, make<GameQueueListItem>(i), {10, static_cast<float>(610 - 120 * i), anchor::bottomLeft});
    rows_[i]->setVisible(false);
  }
  on<I_NlsNotify::kRegionDetail>(this, [this](const NlsOneRegionDetail& detail) { show(detail); });
  scheduleUpdate(3);
  return true;
}

void GameQueueList::onEnter() {
  Layout::onEnter();
  const std::vector<int>& regions = gGameQueueRunningGames.queueInfo.gameInfo.regionIds;
  if (regions.empty()) return;
  if (const auto region = Server::getInstance()->GetRegionByID(regions.front())) showRegionName(region->get_name());
  NLS::getInstance()->RequestRegionDetail(regions.front());
}

void GameQueueList::update(float) {
  const std::vector<int> regions = queuedRegions(gGameQueueRunningGames.queueInfo);
  if (!regions.empty()) NLS::getInstance()->RequestRegionDetail(regions.front());
}

void GameQueueList::show(const NlsOneRegionDetail& detail) {
  // refused_ keeps whether this answer failed, told whether the one before did. Codes 0, 5, 5, 0,
  // 5 bring a toast for the second and the fifth only; on a failure the rows keep the users of the
  // last good answer.
  if (const bool told = std::exchange(refused_, detail.code != 0); refused_) {
    if (!told) PopToast(failedWith("game_queue_request_queue_error", detail.code, detail.message));
    return;
  }
  for (size_t i = 0; i < rows_.size(); ++i) {
    const auto& users = i < detail.first.size() ? detail.first : detail.second;
    rows_[i]->setVisible(i < users.size());
    if (i < users.size()) rows_[i]->ResetContent(users[i]);
  }
  showRegionName(detail.regionName);
}

void GameQueueList::showRegionName(const std::string& name) {
  regionName_->setString(name);
  tips_->setPositionX(regionName_->getContentSize().width + 75);
}
