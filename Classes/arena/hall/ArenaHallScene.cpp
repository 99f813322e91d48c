/*
 * Builds the screen common to the arenas and keeps the lobby told that the user is in the hall.
 * getData asks for the user's record, and take passes it on to the banner, the join object, the
 * pages and at last to the subclass through recordArrived. init itself does not ask for the
 * record. Tabs and pages share one index, and ruleUrl_ also tells whether a record has come yet.
 */
#include "arena/hall/ArenaHallScene.h"

#include "Android/GameHooks.h"
#include "arena/hall/AreanRankLayout.h"
#include "arena/hall/AreanVideoLayout.h"
#include "arena/hall/ArenaUserSelftInfoLayout.h"
#include "core/entries/Account.h"
#include "core/entries/Arena.h"
#include "core/events/Arena.h"
#include "core/events/Stream.h"
#include "core/screen/Pending.h"
#include "core/text/NorvaLanguage.h"
#include "lobby/NLS.h"
#include "ui/ServerRequest.h"
#include "ui/controls/LoadState.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/hints/JoystickTipsWidget.h"
#include "ui/picture/AnyImageView.h"
#include "ui/tabs/Tabs.h"
#include "video/FocusKeeper.h"

namespace {

constexpr int battleResultPush = 10;
constexpr float pageTurnSeconds = 0.3f;
const std::string presenceTimer = "RefhreshOnlineNum";
const std::string reloadTimer = "reload";

// A remembered game is not enough to start the tip service: the lobby must still list an arena
// queue. Ids below 1 mean that no game is remembered.
void remindOfPendingBattle() {
  if (Pending::_arenaGameEntity.get_game_id() < 1) return;
  NLS::getInstance()->WhetherAtQueue([](const DiriziDara::NlsRunningGames& games) {
    if (!games.queueInfo.arenaQueues.empty()) StartArenaTipService();
  });
}

}  // namespace

// Members are set in the order of their declaration, so join_ reads kind.join before kind_ takes
// the contents by move. Declaring kind_ ahead of join_ would hand over emptied options.
ArenaHallScene::ArenaHallScene(const ptc::gameentity& game, Kind kind)
    : join_(ArenaJoin::create(game, kind.join)),
      kind_(std::move(kind)),
      game_(game.get_game_id()),
      arena_(game.get_fight_game_id()) {}

// The hall is left here and not in onExit, because a screen that is merely covered still counts as
// present.
ArenaHallScene::~ArenaHallScene() {
  NLS::getInstance()->QuitArenaHall(game_, -1);
}

ptc::gameentity ArenaHallScene::gameOf(int game, int arena, int roomType) {
  ptc::gameentity record;
  record.set_game_id(game);
  record.set_fight_game_id(arena);
  record.set_room_type(roomType);
  return record;
}

bool ArenaHallScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  addChild(join_.get());
  addFocusKeeper(this, events::last_focuse_widge);
  title_ = addScreenTitle(this, "");
  // The action is read at the click, so a banner from a later record works without a new listener.
  // Before the first record the type is not above 0 and a click does nothing.
  Button* frame = addButton(this, {"image/gamelist_item_normal.png", "image/gamelist_item_select.png", ""}, "",
                            {85, kind_.bannerY, anchor::bottomLeft, {1034, 586}}, [this] {
                              if (bannerAction_.get_type() > 0)
                                screens::GoAnyWhere(bannerAction_.get_type(), bannerAction_.get_param());
                            });
  banner_ = add(frame, AnyImageView::create(), {5, 5, anchor::bottomLeft, {1024, 576}});
  // This is the middle of the picture: 85 + 5 + 1024 / 2 = 602 across, and 5 + 576 / 2 = 293 above
  // bannerY.
  add(this, LoadState::create(), {602, kind_.bannerY + 293})->standFor(banner_);
  addPages();
  addHintBar(this, {BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER});

  RefhreshOnlineNum();
  on(this, events::arena_video_list_scene_action, [this] { screens::openArenaVideos(game_); });
  // Mostly while the battle covers this screen: the timer then waits until the user is back.
  const auto readAnew = [this] { scheduleOnce(reloadTimer, 0, [this](float) { getData(); }); };
  on<I_NlsNotify::kPush>(lifetime(), [readAnew](const DiriziDara::NlsNotify& push) {
    if (push.subType == battleResultPush) readAnew();
  });
  // Bound to lifetime(), since the event matters just when this screen is not running.
  on(lifetime(), events::GAMESCENE_STANDARD_EXITSCENE, [this, readAnew] {
    if (!isRunning()) readAnew();  // a battle that one leaves is lost; from here one begins
  });
  return true;
}

Button* ArenaHallScene::addRulesButton(Point place) {
  // Until a record has brought the address, a click asks for the record instead, which also serves
  // as a retry after a failure.
  return addButton(this, plainButton, tr("arena_rule_btn_title"), {place.x, place.y, anchor::bottomLeft},
                   [this] { ruleUrl_ ? screens::openWebPage(*ruleUrl_) : getData(); });
}

Button* ArenaHallScene::addRegionButton(Point place) {
  return addButton(this, plainButton, tr("arena_reselect_server_lab"), {place.x, place.y, anchor::bottomLeft},
                   [this] { join_->changeRegions(); });
}

// --- Pages

void ArenaHallScene::addPages() {
  const ButtonLook look{"arena_title_normal.png", "arena_title_select.png", "arena_title_disenable.png"};
  const std::string titles[] = {tr("arena_myinfo_tab"), tr("arena_rank_tab"), tr("arena_video_tab_lab")};
  auto* tabs = add(this, Tabs::create(), {});
  // The tabs stand at 1164, 1386 and 1608; together they are 666 wide, like the pages below.
  for (size_t tab = 0; tab < tabs_.size(); ++tab)
    tabs->addTab(tabs_[tab] =
                     addButton(this, look, titles[tab], {1164.f + 222 * tab, 862, anchor::bottomLeft, {222, 65}}));

  pages_ = add(this, PageView::create(), {1164, 122, anchor::bottomLeft, {666, 740}});
  pages_->setBackgroundImage("image/gamedetail_detail_normal_bk.png");
  pages_->setBackgroundNineSlice(true);
  pages_->setTouchEnabled(false);
  // Pages must be added in the order of the titles, as pageViewEvent uses the tab's index for the
  // page. The buttons have to exist by now, because the pages take them as focus neighbours and
  // the ranking copies the whole array.
  pages_->addPage(own_ = ArenaUserSelftInfoLayout::create(tabs_[1]));
  own_->setData({}, join_->game());  // the history opens also without the record
  pages_->addPage(ranking_ = AreanRankLayout::create(join_->game(), tabs_));
  pages_->addPage(videos_ = AreanVideoLayout::create(join_->game(), tabs_[2], tabs_[1]));
  for (Widget* page : pages_->getPages()) page->setVisible(false);

  tabs->setRest(0);
  tabs->setColors(Color::white, colors::grey);
  tabs->setOnOpen([this](int tab, bool) { pageViewEvent(tab); });
  tabs->open(0);
}

// The new page is shown before the scroll starts, and the old one stays visible until it has slid
// out.
void ArenaHallScene::pageViewEvent(int shown) {
  for (int tab = 0; tab < std::ssize(tabs_); ++tab)
    tabs_[tab]->loadTextureNormal(tab == shown ? "arena_title_disenable.png" : "arena_title_normal.png");
  pages_->getPage(shown)->setVisible(true);
  pages_->scrollToPage(shown, pageTurnSeconds);
  // Those that have slid away are hidden, or the focus would find them.
  unschedule("turned");
  // The timer remembers its own page. One left over from an earlier turn would hide the page now
  // open, hence the cancelling before it.
  scheduleOnce("turned", pageTurnSeconds, [this, shown](float) {
    for (Widget* page : pages_->getPages()) page->setVisible(page == pages_->getPage(shown));
  });
}

// --- The record

void ArenaHallScene::getData() {
  // A request sent now makes a waiting reload needless.
  unschedule(reloadTimer);
  ptc::GetArenaInfo request;
  request.set_fight_game_id(arena_);
  request.set_game_id(game_);
  askServer(
      this, request, [this](const ptc::GetArenaInfo::response& reply) { take(reply.get_fight_game_record()); },
      FAILURE_ON_PAGE);
}

void ArenaHallScene::take(const Record& record) {
  const Record::MyArenaInfo& own = record.get_myrecord();
  if (!own.has_game_info()) return;  // what is known of the arena stays
  // Must be read before ruleUrl_ is set below, or no record would count as the first.
  const bool isFirst = !ruleUrl_;
  ruleUrl_ = own.get_rule_url();
  bannerAction_ = record.get_action();
  banner_->setImageURL(bannerAction_.get_image());

  join_->take(own);
  own_->setData(own, join_->game());
  // getRankData appends a further page, so a repeated record must not call it again. The videos
  // guard themselves, and a later record gives them another try if they failed.
  if (isFirst) ranking_->getRankData();
  videos_->getAreanVideoList();
  recordArrived(record);
}

// --- Presence

void ArenaHallScene::RefhreshOnlineNum() const {
  NLS::getInstance()->EnterArenaHall(game_, kind_.hall);
}

// The refresh runs every ten seconds while the screen is in front; init has already sent the first
// notice.
void ArenaHallScene::onEnter() {
  NorvaScene::onEnter();
  schedule(
      presenceTimer, [this](float) { RefhreshOnlineNum(); }, 10);
  remindOfPendingBattle();
}

void ArenaHallScene::onExit() {
  NorvaScene::onExit();
  unschedule(presenceTimer);
  remindOfPendingBattle();
}
