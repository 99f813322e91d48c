/*
 * Builds one game's page and refills it from the game's record. init() lays out the background,
 * column, tabs and corner buttons while game_ is still empty; GetGameInfo() fetches the record,
 * and showGameInfo() stores it and updates the parts that show it. onEnter() settles what a fetch
 * is for: a chosen save, a start or just a refresh. The pages behind the tabs are made once a
 * record calls for them, and pageViewEvent() has the current one load its content. Filling may be
 * repeated, so those methods change widgets in place and create only what isn't there yet.
 */
#include "catalog/detail/GameDetailLayer.h"

#include "catalog/detail/GameDetailButtons.h"
#include "catalog/detail/GameDetailScene.h"
#include "catalog/detail/comments/GameDetailCommentTableview.h"
#include "catalog/detail/info/GameDetailInfoPage.h"
#include "catalog/detail/videos/GameDetailVideoGridView.h"
#include "core/NodeTools.h"
#include "core/entries/Launch.h"
#include "core/events/Catalog.h"
#include "core/events/Core.h"
#include "core/events/Pay.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "tasks/ReddotManager.h"
#include "ui/Build.h"
#include "ui/Spending.h"
#include "ui/controls/LoadState.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/JoystickTipsWidget.h"
#include "ui/hints/QuestionTips.h"
#include "ui/picture/AnyImageView.h"
#include "ui/player/Membership.h"

namespace {
constexpr float titleY = 987.5f;
constexpr Size tabSize{280, 100};  // four fill the row
constexpr float firstTabX = 520;

// Gives the load methods of different pages the one signature of Tab::load. The cast holds because
// pageViewEvent() hands a tab's load only the page which that same tab's createPage made.
template <class Page>
auto calling(void (Page::*load)(int game)) {
  return [load](Widget* page, int game) { (static_cast<Page*>(page)->*load)(game); };
}

/// What most games have: those tabs show until the record tells.
GameRecord usualGame() {
  // Sets just the two fields that the isThere() functions of the tabs read. With both at 1 three
  // buttons show before the first record, though only the information tab has a page by then.
  GameRecord game;
  game.set_can_record(1);
  game.set_is_comment(1);
  return game;
}

}  // namespace

// The order matters: the information page takes start_ as its left neighbour, so the column is
// built before the tabs, and pageViewEvent() needs both. It is called by hand here because its
// listener waits for a page to be turned.
bool GameDetailLayer::init() {
  if (!Layer::init()) return false;
  addBackground();
  addColumn();
  addTabs();
  add(this, LoadState::create(), {1175, 478})->setEmpty(gameId_ <= 0);
  addHintBar(this, {BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER});
  addCornerButtons();
  pageViewEvent();

  listenToAdverts();
  on(this, events::upload_save_faile_use_tmp_action, [this] { startChosenSave(); });
  // `known` goes along as `then`, so it is called only after a read that worked.
  whenOutdated(this, [this](std::function<void()> known) { GetGameInfo(std::move(known)); });
  on(this, events::MyUser_EventCuscomName, [this] {
    if (hasRecord_) showLocks();  // a level reached may open them
  });
  on(this, events::share_video_list_by_game_id, [this](Widget* item) { focusOnReturn_ = item; });
  return true;
}

// Runs at the first show and at each return from another screen. What was left for this moment is
// looked at in a fixed order: a save in ChosenSave, one refused for lack of time, a requested
// start, and last a plain refresh. At most one of them leads to a read.
void GameDetailLayer::onEnter() {
  Layer::onEnter();
  // Taken out at once, so that a later return without an item goes to the start button. The
  // reference keeps the widget alive while it is looked up: if it is no longer on the page that
  // shows, start_ gets the focus instead.
  const RefPtr<Widget> item = std::exchange(focusOnReturn_, nullptr);
  const bool itemShows = item && ContainChild(pages_->getPage(pages_->getCurrentPageIndex()), item.get());
  FocusManager::ChangeFocus(itemShows ? item.get() : start_);
  ReddotManager::getInstance()->seeGame(gameId_);

  // Taken now: if the record can't be read, they are not for another game's page.
  const bool refresh = std::exchange(GameDetailScene::REFRESH_GAMINFO, true);
  const bool start = std::exchange(GameDetailScene::STARTGAME, false);
  chosenSave_ = std::exchange(refusedSave_, std::nullopt);
  if (GameDetailScene::SERIALID != -1) {
    startChosenSave();
  } else if (chosenSave_) {
    // A refused save gets one more try, and only if paymentOf() now finds a way to pay. Otherwise
    // it is dropped here, without the toast of SaveSceneStartGame(). If the read fails,
    // chosenSave_ keeps it for the start button.
    GetGameInfo([this, save = *chosenSave_] {
      if (paymentOf(game_)) SaveSceneStartGame(save);
    });
  } else if (start) {
    GetGameInfo([this] { startPressed(); });
  } else if (refresh || !hasRecord_) {
    // REFRESH_GAMINFO was set back to true above, so a screen that changed nothing has to clear it
    // before each return to spare this read.
    GetGameInfo();
  }
}

// isNewest() guards only what is shown; `then` runs after each successful reply and goes by game_
// as it is at that moment. On an error code nothing changes: the old record stays, and so does
// chosenSave_.
void GameDetailLayer::GetGameInfo(std::function<void()> then) {
  const auto take = [this, then = std::move(then),
                     isNewest = serverRequest::newestOnPage(this, "record")](const ptc::get_gameinfo::response& reply) {
    if (reply.get_ret() != 0) return;
    if (isNewest()) showGameInfo(reply.get_game());
    if (then) then();
    // Must come after then(), since startPressed() may be what runs there and takes the save from
    // this field. Left in place, it would turn a later press of the start button into a start of
    // this save.
    chosenSave_.reset();
    GetRankList();
  };
  screens::getGameInfo(gameId_, this, take);
}

// --- Building

void GameDetailLayer::addBackground() {
  background_ = add(this, AnyImageView::create(false), {0, 0, anchor::bottomLeft, Director::designSize});
  addPicture(this, "diaphaneity_50.png", {0, 0, anchor::bottomLeft, Director::designSize});
  addPicture(this, "diaphaneity_70.png", {100, 111, anchor::bottomLeft, {1730, 834}});
  addPicture(this, "diaphaneity_90.png", {100, 111, anchor::bottomLeft, {420, 655}});
  title_ = addText(this, "", 40, {122, titleY, anchor::left});
  memberMark_ = addPicture(this, "vip_icon.png", {122, titleY, anchor::left, {40, 40}});
  memberMark_->setVisible(false);
  cover_ = add(this, AnyImageView::create(), {100, 750, anchor::bottomLeft, {420, 195}});
}

void GameDetailLayer::addColumn() {
  start_ = add(this, GameDetailStartGameBtn::create(), {107, 638, anchor::bottomLeft});
  // Up from the topmost button leads back to itself, so the focus can't leave the column there.
  start_->setUpFocusWidget(start_);
  // A touch on the button proves that there is a touch screen, which startPressed() accepts in
  // place of a gamepad.
  start_->addTouchEventListener([this](Widget*, TouchPhase) { hasTouchScreen_ = true; });
  start_->addClickEventListener([this](Widget*) { GetGameInfo([this] { startPressed(); }); });

  // The heights given below are 124 apart, from 511 down to 139. They hold until the first record;
  // then showColumn() closes the gaps that hidden rows leave.
  const auto addRow = [this](const char* title, const char* icon, const char* pressedIcon, float y, auto action) {
    auto* button = add(this, GameDetailSceneBtn::create(tr(title), icon, pressedIcon), {100, y, anchor::bottomLeft});
    button->addClickEventListener([action](Widget*) { action(); });
    return button;
  };
  buy_ = addRow("gameinfo_buy_gametime_lab", "gamedetail_buygame_normal.png", "gamedetail_buygame_select.png", 511,
                [this] { buyPressed(); });
  multiplayer_ =
      addRow("gameinfo_mulit_game_lab", "gamedetail_mutil_play_normal.png", "gamedetail_mutil_play_select.png", 387,
             [this] { GetGameInfo([this] { multiplayerPressed(); }); });
  saves_ = addRow("gameinfo_current_save_lab", "gamedetail_save_normal.png", "gamedetail_save_slect.png", 263,
                  [this] { savesPressed(); });
  favorite_ = addRow("gameinfo_favorites_game_lab", "gamedetail_favorites_normal.png",
                     "gamedetail_favorites_normal.png", 139, [this] { FavoritesGame(); });
}

void GameDetailLayer::addTabs() {
  // From the left: the title, when the tab is there, its page, and what is called whenever that comes on show. The page
  // gets its own tab and those beside it, for the focus. For a list it derives from PagedGrid, as
  // GameDetailLastPlayGridView does; with .item = {13, 11} its items lie where the videos do:
  //   create(tab, left, right) makes it and calls setNeighbours(left, right, tab)
  //   load(game) calls setPages() if the list isMissing(), and each page ends in pageArrived().
  // An item that opens another screen emits events::share_video_list_by_game_id, with itself, when it gets the focus:
  // the user comes back to it. A page is 1310 x 734 points; a view of 1284 leaves room for the scroll bar. Below the
  // tab of an empty list there is nothing for the focus: tab->setDownFocusWidget(INVALIDP).
  tabs_ = {
      {tr("gameinfo_intro_lab"), [](const GameRecord&) { return true; },
       [this](Widget* tab, Widget*, Widget*) { return CreateBaseInfoLayout(tab); }, [](Widget*, int) {}},
      {tr("short_video_lab"), [](const GameRecord& game) { return game.get_can_record() > 0; },
       GameDetailVideoGridView::create, calling(&GameDetailVideoGridView::getGameVideoByGameid)},
      {tr("game_comment_with_player_title"), [](const GameRecord& game) { return game.get_is_comment() == 1; },
       GameDetailCommentTableview::create, calling(&GameDetailCommentTableview::GetCommentList)},
  };

  const ButtonLook look{"transparency_img.png", "disphaneity_70_green.png", "transparency_img.png"};
  // The callbacks below keep references to the elements of tabs_, so the vector must not grow or
  // be assigned again after this loop.
  for (Tab& tab : tabs_) {
    const auto turnTo = [this, &tab] {
      // Before the first record a button can show without a page; pressing it then does nothing.
      if (tab.page) pages_->scrollToPage(pages_->getIndex(tab.page));
    };
    tab.button = addButton(this, look, tab.title, {0, 848, anchor::bottomLeft, tabSize}, turnTo);
    tab.button->setFocusChangedCallback([button = tab.button, turnTo](Widget*, Widget* gained) {
      // The callback also comes when the button loses the focus. Only gaining it turns the page,
      // so with a gamepad no press is needed.
      if (gained == button) turnTo();
    });
    Layout* bar = addLayout(tab.button, {tabSize.width / 2, 0, anchor::bottom, {180, 10}});
    bar->setBackgroundColor({47, 169, 48, 255});
    tab.bar = bar;
  }

  pages_ = add(this, PageView::create(), {firstTabX, 111, anchor::bottomLeft, GameDetailInfoPage::size});
  pages_->setWheelEnabled(false);  // it scrolls the page that shows
  addPages();
  pages_->addPageTurnedListener([this](PageView*) { pageViewEvent(); });
}

Widget* GameDetailLayer::CreateBaseInfoLayout(Widget* tab) {
  // Kept in a typed field as well, for showGameInfo() and pageViewEvent(). This tab is there for
  // any record, so addTabs() already makes the page and info_ is set before a reply can come.
  info_ = GameDetailInfoPage::create(
      {.above = tab, .left = start_},
      {.idlePlay = [this](bool byTouch) { idlePressed(byTouch); }, .openSaves = [this] { openSaves(); }});
  return info_;
}

void GameDetailLayer::addCornerButtons() {
  premiumHint_ = addPicture(this, "get_free_fluxer_tips.png", {1861, 960, anchor::bottomRight});
  premium_ = addButton(this, {"gamedetail_900p_normal_icon.png", "gamedetail_900p_select_icon.png", ""}, "",
                       {1811, 928, anchor::topRight}, [this] { premiumPressed(); });
  share_ = addButton(this, {"gamedetail_share_normal_icon.png", "gamedetail_share_select_icon.png", ""}, "",
                     {1723, 928, anchor::topRight}, [this] { ShareGamePic(); });
  showPremiumButton();
}

// --- Filling

void GameDetailLayer::showGameInfo(const GameRecord& game) {
  game_ = game;
  // Has to be set before addPages(), which otherwise goes on with usualGame() for the buttons.
  hasRecord_ = true;
  // Without a picture the background stays as it was. The suffix asks the image service for a
  // blurred copy 1920 wide.
  if (const std::string& picture = game_.get_client_big_background_pic(); !picture.empty())
    background_->setImageURL(picture + "?x-oss-process=image/resize,w_1920/blur,r_9,s_5");
  cover_->setImageURL(game_.get_mid_title_pic());
  showTitle();
  showColumn();
  showPremiumButton();
  info_->show(game_);
  addPages();
  // The tabs may have changed, and the page that shows is asked to load again, which gives a list
  // that is still missing another chance.
  pageViewEvent();
}

void GameDetailLayer::showTitle() {
  const Membership needed = membershipOf(game_.get_vip_level(), game_.get_svip_level());
  const bool forMembers = needed != Membership::none;
  title_->setString(game_.get_game_name());
  // The mark is 40 wide and starts at 122, so it ends at 162 and leaves 8 points before the name.
  title_->setPositionX(forMembers ? 170 : 122);
  title_->setOneLine(1320);  // beside it are a question mark and the hint for the premium mode
  memberMark_->setVisible(forMembers);
  if (memberTips_) memberTips_->setVisible(forMembers);
  if (!forMembers) return;
  memberMark_->loadTexture(markOf(needed));
  // Made for the first record that needs it; later ones only show or hide it, or each reading
  // would add another.
  if (!memberTips_)
    memberTips_ = addQuestionTips(
        this, title_, tr(needed == Membership::svip ? "game_svip_question_tips" : "game_vip_question_tips"));
}

void GameDetailLayer::showColumn() {
  buy_->setDetailStr(game_.get_surplus_time().get_user_game_time());

  // Play over LAN goes before the number of players: with it the row shows even for a maximum of
  // 1. Without it, a maximum of 4 shows the row with that number, and 1 hides it.
  const bool overLan = game_.get_support_lan_online() == 1;
  multiplayer_->setVisible(overLan || game_.get_max_player() > 1);
  multiplayer_->setTitleText(tr(overLan ? "gameinfo_support_lan_title" : "gameinfo_mulit_game_lab"));
  multiplayer_->setDetailStr(overLan ? tr("gameinfo_support_lan_desc")
                                     : sf(tr("gameinfo_support_muilt_max_lab"), game_.get_max_player()));

  const bool sellsSaves = game_.get_onsale_save_count() >= 1;
  saves_->setVisible(game_.get_save_enabled() == 1);
  saves_->setTitleText(tr(sellsSaves ? "gameinfo_current_mod_lab" : "save_scene_title"));
  saves_->setDetailStr(sellsSaves ? game_.get_default_serial() : tr("gameinfo_click_to_save_list"));
  showFavorite();

  // The first place below the buy button, 511 - 124. A hidden row doesn't use up its place:
  // without multiplayer the saves move up to 387 and the favourites to 263.
  float y = 387;
  for (GameDetailSceneBtn* row : {multiplayer_, saves_, favorite_}) {
    row->setPositionY(y);
    if (row->isVisible()) y -= 124;
  }
  showLocks();
}

void GameDetailLayer::showLocks() {
  // Asked anew after each record and each change of level, because the result depends on both.
  const GameLocks locks = locksOf(game_, MyUser::getLevel());
  buy_->showLockIcon(locks.buy);
  start_->showLockIcon(locks.play);
  multiplayer_->showLockIcon(locks.play);
  saves_->showLockIcon(locks.play);
}

void GameDetailLayer::showFavorite() {
  const bool isFavorite = game_.get_is_favorites() == 1;
  favorite_->setDetailStr(tr(isFavorite ? "gameinfo_cancel_favorites_btn_desc" : "gameinfo_favorites_btn_desc"));
  favorite_->setIcon(isFavorite ? "gamd_favorites_select.png" : "gamd_favorites_normal.png");
}

void GameDetailLayer::showPremiumButton() {
  // The hint wants exactly 1 where the button is content with anything above 0, so the button can
  // show without it.
  premiumHint_->setVisible(game_.get_is_support_fluxer() == 1 && game_.get_allow_receive_fluxer() == 1 &&
                           UserProfile::GetFluxerFreeTips());
  premium_->setVisible(game_.get_is_support_fluxer() > 0);
  premium_->loadTextureNormal(UserProfile::GetFluxerIsOpen(gameId_) ? "gamedetail_900p_open_icon.png"
                                                                    : "gamedetail_900p_normal_icon.png");
  // Without the premium button this one takes its place in the corner.
  share_->setPositionX(premium_->isVisible() ? 1723 : 1811);
}

// May run again with each record: it adds pages and never removes one, so a tab with a page keeps
// its button even if a later record says otherwise.
void GameDetailLayer::addPages() {
  const GameRecord game = hasRecord_ ? game_ : usualGame();
  std::vector<Tab*> shown;
  for (Tab& tab : tabs_) {
    tab.button->setVisible(tab.page || tab.isThere(game));
    // Counts only the tabs shown so far. In a game without videos the comments get 520 + 280 * 1 =
    // 800, where the videos would have been.
    tab.button->setPositionX(firstTabX + tabSize.width * static_cast<float>(shown.size()));
    if (tab.button->isVisible()) shown.push_back(&tab);
  }
  for (size_t i = 0; i < shown.size(); ++i) {
    Tab& tab = *shown[i];
    // Goes by game_ and not by usualGame(): before the record nobody knows whether the videos or
    // comments exist, and a page made too early would stay.
    if (tab.page || !tab.isThere(game_)) continue;
    tab.page = tab.createPage(tab.button, i > 0 ? shown[i - 1]->button : nullptr,
                              i + 1 < shown.size() ? shown[i + 1]->button : nullptr);
    // Once there is a record, each tab in `shown` has a page or gets one in this loop, from left
    // to right, so i is also the index among the pages. A page that comes with a later record
    // lands between its neighbours.
    pages_->insertPage(tab.page, static_cast<int>(i));
  }
}

void GameDetailLayer::pageViewEvent() {
  Widget* page = pages_->getPage(pages_->getCurrentPageIndex());
  // Only the information page names a target for the way to the right; for the other pages an
  // earlier target is cleared, or the focus would go to a widget that isn't showing.
  for (Widget* button : std::initializer_list<Widget*>{start_, buy_, multiplayer_, saves_, favorite_})
    button->setRightFocusWidget(page == info_ ? info_->getFirstWidget() : nullptr);
  for (const Tab& tab : tabs_) {
    tab.bar->setVisible(tab.page == page);
    // Called at each turn and after each record, so a load function must ask only for what is
    // missing.
    if (tab.page == page) tab.load(page, gameId_);
  }
}
