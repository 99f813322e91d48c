/*
 * Shows a player's page as a row of sections that scrolls sideways. init() builds the frame and
 * placeholders, and the answer to getData() replaces them with parts made from the record. Skins
 * take their own path: updateSkin() sees to the pictures, and showSkin() notes the skin and sends
 * the event that the parts follow. A trial lays a shade over the page, and while it is there the
 * record's skin isn't put on. Changes made on other screens are marked in isEdited_ and read when
 * the page is entered again.
 */
#include "social/profile/UserProfileScene.h"

#include "core/Analytics.h"
#include "core/ChatLists.h"
#include "core/entries/Account.h"
#include "core/entries/Social.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "protocol/WebProtocol6.h"
#include "social/Players.h"
#include "social/profile/CountInfoItem.h"
#include "social/profile/CountInfoLayout.h"
#include "social/profile/PlayersGame.h"
#include "social/profile/ProfileSections.h"
#include "social/profile/RelationButtons.h"
#include "social/profile/SkinDialog.h"
#include "social/profile/SkinLook.h"
#include "social/profile/TestSkinShade.h"
#include "ui/Build.h"
#include "ui/ServerRequest.h"
#include "ui/WhileAlive.h"
#include "ui/controls/LoadState.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/FocusMoves.h"
#include "ui/hints/JoystickTipsWidget.h"
#include "ui/player/OnlineStatus.h"
#include "ui/player/SkinManagement.h"

constexpr float margin = 88, gap = 27;

bool UserProfileScene::init() {
  if (!NorvaScene::init()) return false;
  setName("UserProfileScene");
  setBackEnable(true);
  addFrame();
  Layout* basic = add(
      row_,
      dressSection(Layout::create(), "basicInfoLayout", 680, tr("userprofile_base_info"), "skin_base_info_title.png"),
      {});
  card_ = addLayout(basic, {0, 0, anchor::bottomLeft, {680, 732}});
  addCardGround(card_, "skin_base_info.png");
  addButtons();
  showPlaceholders();
  addHintBar(this, {BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER});

  // The title is still empty here, so it is passed as a function that reads it when needed.
  addChild(make<PlayersGame>(account_, [this] { return title_->getString(); }));
  on(this, events::update_friend_online_status, [this] {
    showState();
    // Without a positive id no record has come yet, and there is no name to show.
    if (player_.get_id() > 0) title_->setString(nameWithRemark(bestRecordOf(player_)));
  });
  on(this, events::USER_PROFILE_INFO_IN_GAME, [this] { screens::showPlayerCard(player_); });
  onFocusMoved(this, [this](Widget* gained) { keepInView(gained); });

  // Uses relation_ and the LoadState, so addButtons() must have run.
  getData();
  NorvaAnalytics(9);
  if (trial_) beginTrial();
  return true;
}

void UserProfileScene::addFrame() {
  ImageView* background = add(this, ImageView::create(), {0, 0, anchor::bottomLeft, Director::designSize});
  ImageView* back = addPicture(this, "scene_back_icon.png", {106, 994});
  title_ = addText(this, "", 40, {142, 994, anchor::left}, colors::title)->setOneLine(900);
  row_ = add(this, ScrollView::create(), {0, 121, anchor::bottomLeft, {1920, 905}});
  row_->setDirection(ScrollView::Axis::horizontal);
  row_->setScrollBarEnabled(false);
  row_->setClippingEnabled(false);

  on(this, events::USER_PROFILE_UPDATE_SKIN, [=, this](const ptc::skin& skin) {
    // skinColor() would give white for the built-in look, but this title has a colour of its own
    // there.
    title_->setTextColor(isBuiltIn(skin) ? colors::title : skinColor(skin, skin.get_color().get_scene_title()));
    SpriteFrame* ground = isBuiltIn(skin) ? findPicture("image/homepage_background.jpg")
                                          : skinFrame(skin, "skin_homepage_background.jpg");
    background->setVisible(ground);
    if (ground) background->setSpriteFrame(ground);
    SpriteFrame* icon = skinFrame(skin, "skin_scene_back_icon.png");
    // Set in either case, so that leaving a skin brings the plain icon back.
    back->setSpriteFrame(icon ? icon : findPicture("scene_back_icon.png"));
  });
}

void UserProfileScene::addButtons() {
  const bool own = account_ == MyUser::getAccountID();
  const float y = own ? 20 : 40;
  auto* first = addButton<TitleColorButton>(card_, plainButton, "", {180, y, anchor::bottom});
  auto* second = addButton<TitleColorButton>(card_, plainButton, "", {500, y, anchor::bottom});
  firstFocus_ = first;
  LoadState* state = add(this, LoadState::create(), {960, 570});
  state->standFor(row_);
  state->setTakeFocus([first] { FocusManager::ChangeFocus(first); });
  // Gets player_ by reference while it is still empty, so the record must later be assigned to
  // that same object, as getData() does.
  relation_ = add(this, make<RelationButtons>(account_, player_, RelationPlace::profile, first, second), {});
  on(this, events::USER_PROFILE_CHAT, [this] { relation_->openChat(); });
  // For another player both buttons are left to relation_. On the user's own page that leaves them
  // alone, and they get their work below.
  if (!own) return;
  first->setName("myBtn");
  first->setTitleText(tr("userprofile_edit_info"));
  first->addClickEventListener([this](Widget*) {
    isEdited_ = true;
    screens::openUserInfo();
  });
  second->setName("skinBtn");
  second->setTitleText(tr("userprofile_revise_skin"));
  second->addClickEventListener([this](Widget*) { pickSkin(); });
  on(this, events::USER_PROFILE_GOTO_SKIN_SHOP, [this] { isEdited_ = true; });
}

// --- The record

void UserProfileScene::getData() {
  // getData() also serves as the retry and the refresh, so the relation is asked for anew each
  // time.
  relation_->updateRelationship();
  ptc::GetUserInfo request;
  request.set_account_ids(std::to_string(account_));
  request.set_extra("evhs");
  askServer(
      this, request,
      [this](const ptc::GetUserInfo::response& reply) {
        LoadState* state = LoadState::of(this);
        // An answer without a player counts as a failure with a retry; player_ and the parts on
        // show stay as they were.
        if (reply.get_users_info().empty()) {
          state->failed("player", tr("list_empty_tips"), [this] { getData(); });
          return;
        }
        state->arrived("player");
        player_ = reply.get_users_info().front();
        ChatLists::SaveUserinfo(player_);
        showRecord();
        if (!shownSkin_.get_skin_id().empty()) showSkin(shownSkin_);  // for the new sections
        ptc::skin worn = player_.get_skin();
        // An empty id means that no skin is worn. If the page shows skin "7" by then, worn becomes
        // "default" and the page goes back; if it has shown none, it has the built-in look anyway
        // and nothing is done.
        if (worn.get_skin_id().empty() && !shownSkin_.get_skin_id().empty()) worn.set_skin_id("default");
        if (!shade_ && !worn.get_skin_id().empty()) updateSkin(worn);
      },
      FAILURE_ON_PAGE);
}

/// Until the record has come, and if it doesn't.
void UserProfileScene::showPlaceholders() {
  // Kept in fromRecord_ like the parts of a real record, so that showRecord() clears them away in
  // the same manner.
  fromRecord_.push_back(add(card_, Avatar::create(180, 206), {340, 612, anchor::center}));
  addSections({achievementInfo(player_), recentPlay(player_), videosInfo(player_), countInfo()});
}

void UserProfileScene::showRecord() {
  for (Node* part : std::exchange(fromRecord_, {})) part->removeFromParent();
  // Points into a section that has just been removed. If the new record gives no counts, it must
  // stay null, or showState() would write to a node that is gone.
  state_ = nullptr;
  title_->setString(nameWithRemark(player_));
  fromRecord_.push_back(add(card_, basicInfo(player_), {}));
  std::vector<Layout*> sections;
  if (!player_.get_achievement_info().empty()) sections.push_back(achievementInfo(player_));
  // Videos and counts depend on the history of games, too: a record with achievements and videos
  // but no games gets the achievements alone.
  if (!player_.get_history_games().empty()) {
    sections.push_back(recentPlay(player_));
    if (!player_.get_arena_video().empty() || !player_.get_selected_video().empty())
      sections.push_back(videosInfo(player_));
    sections.push_back(countInfo());
  }
  addSections(sections);
  // Shows what is known already, then asks for the present state. Without state_ there is no place
  // for it, so nothing is asked.
  showState();
  if (state_) askForStates({account_});
}

Layout* UserProfileScene::countInfo() {
  auto* counts = make<CountInfoLayout>();
  counts->addItems(player_.get_info());
  // Set on the side for showState(); it points into the returned section and is valid only as long
  // as that is.
  state_ = counts->getStatusItem();
  return counts;
}

void UserProfileScene::addSections(const std::vector<Layout*>& sections) {
  for (Layout* section : sections) fromRecord_.push_back(add(row_, section, {}));
  // Positions come first, as the inner width is read from where the last section ends.
  sortChildren();
  updateInnerSize();
}

void UserProfileScene::showState() {
  if (state_) state_->setContentString(onlineStatusText(account_));
}

void UserProfileScene::sortChildren() {
  // The first section starts at 88. The basic one is 680 wide, so the next starts at 88 + 680 + 27
  // = 795.
  float x = margin;
  for (const auto& section : row_->getChildren()) {
    section->setPosition(x, 0);
    x += section->getContentSize().width + gap;
  }
}

void UserProfileScene::updateInnerSize() {
  // back() needs a child. The basic section guarantees one, as it isn't in fromRecord_ and so
  // stays when the record's parts are removed.
  row_->setInnerContainerSize({row_->getChildren().back()->getBoundingBox().right() + margin, 805});
}

void UserProfileScene::keepInView(const Widget* focused) {
  // Only a focus inside the row matters, and with touch the row isn't moved for it.
  if (!focused || !ContainChild(row_, focused) || FocusManager::getFocusMode() == FocusManager::FOCUS_MODE_TOUCH)
    return;
  const Rect box = focused->getParent()->getWorldBoundingBox();
  // Moves only if the parent's box sticks out of the screen, 1920 wide. A left edge at -50 gives a
  // shift of 350 and lands at 300; a right edge at 2000 gives -120 and lands at 1880.
  const float shift = box.x < 0 ? 300 - box.x : box.right() > 1920 ? 1880 - box.right() : 0;
  const float range = row_->getInnerContainerSize().width - 1920;
  // The inner container's x runs from 0 to -range. At x = 0 a shift of -120 with a range of 600
  // gives 20 percent. A row no wider than the screen has no range to scroll, and is left out
  // before the division.
  if (shift != 0 && range > 0)
    row_->scrollToPercent(100 * -(row_->getInnerContainer()->getPosition().x + shift) / range, 0.3f);
}

// --- Skins

void UserProfileScene::updateSkin(const ptc::skin& skin) {
  // The parts look for frames in the cache, so a skin with pictures is shown only from the
  // loader's callback. The built-in look needs none, and the skin's frames are dropped before it
  // shows.
  if (!isBuiltIn(skin))
    return SkinManagement::getInstance()->loadSpriteFrame(
        skin, [this](const ptc::skin& loaded) { showSkin(loaded); }, this);
  SkinManagement::getInstance()->removeSkinSpriteFrameCache();
  showSkin(skin);
}

/// Once the page shows: only then do its parts hear of it, and no other page does.
void UserProfileScene::showSkin(const ptc::skin& skin) {
  // Noted at once, while the event waits. The event reads the member, so a further call before it
  // runs changes the skin that is sent.
  shownSkin_ = ptc::skin(skin);
  scheduleOnce("skin", 0, [this](float) { emit(events::USER_PROFILE_UPDATE_SKIN, shownSkin_); });
}

void UserProfileScene::wear(const ptc::skin& skin) {
  // Taken before updateSkin() leads to a new shownSkin_, as this is the look to return to if the
  // report fails. No id means that no skin has been shown, which is the built-in look.
  ptc::skin before = shownSkin_;
  if (before.get_skin_id().empty()) before.set_skin_id("default");
  updateSkin(skin);
  SkinManagement::getInstance()->reportUserSkin(skin.get_skin_id(), nullptr, whileAlive(this, [this, before] {
                                                  updateSkin(before);
                                                  getData();  // without an answer it may be worn, too
                                                }));
}

void UserProfileScene::pickSkin() {
  const auto wearPicked = [this](const ptc::skin& picked) {
    // Saving without a pick gives a skin without an id, and the page keeps its look.
    if (!picked.get_skin_id().empty()) wear(picked);
  };
  // The dialog needs the user's skins, so it opens from the answer. The id of the shown skin
  // decides which row starts ticked.
  const auto show = [this, wearPicked](const ptc::GetUserSkin::response& reply) {
    make<SkinDialog>(reply.get_content().get_skins(), shownSkin_.get_skin_id(), tr("userprofile_save"), wearPicked)
        ->ownedBy(this)
        ->show();
  };
  SkinManagement::getInstance()->getUserSkin(show, this);
}

void UserProfileScene::beginTrial() {
  const auto end = [this] {
    // Cleared before getData(), whose answer leaves the worn skin out while shade_ is set.
    if (shade_) std::exchange(shade_, nullptr)->dismiss();
    getData();
  };
  shade_ = make<TestSkinShade>(
      this, *trial_, TestSkinShade::Page{.wear = [this](const ptc::skin& bought) { wear(bought); }, .endTrial = end});
  shade_->show();
  // A trial without a skin id leaves the page's look alone.
  if (!trial_->skin.get_skin_id().empty()) updateSkin(trial_->skin);
}

// Runs when the page first shows and again when a scene above it is popped. firstFocus_ is given
// up on the first run, so a return doesn't move the focus.
void UserProfileScene::onEnter() {
  // Not sooner: the list that the user came from would lose their place.
  if (firstFocus_) FocusManager::ChangeFocus(std::exchange(firstFocus_, nullptr));
  NorvaScene::onEnter();
  // The exchange clears the mark, so one edit causes one new request, and a return without an edit
  // none.
  if (std::exchange(isEdited_, false)) getData();
}
