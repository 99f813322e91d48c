/*
 * Shows the games that can be watched, one series per tab, and refreshes them from the lobby.
 * onEnter() asks for the series, showTabs() opens the first, changeSeries() forces a refresh,
 * askRegions() sends the queries, takeAnswer() gathers the answers in arriving_, showArrived()
 * turns them into games_, and showGames() filters these for one of the two lists. games_ stays
 * unfiltered, so another series can show something before the lobby has answered.
 */
#include "launch/watch/ObverseListLayer.h"

#include "Android/Advertisements.h"
#include "core/Analytics.h"
#include "core/Global.h"
#include "core/NodeTools.h"
#include "core/NumberedActions.h"
#include "core/Utils.h"
#include "core/events/Catalog.h"
#include "core/events/Lobby.h"
#include "core/text/NorvaLanguage.h"
#include "launch/watch/ObverseLists.h"
#include "lobby/NLS.h"
#include "lobby/speed/RegionSpeed.h"
#include "lobby/speed/SpeedAllTestDialog.h"
#include "protocol/WebProtocol7.h"
#include "ui/Keys.h"
#include "ui/ServerRequest.h"
#include "ui/WhileAlive.h"
#include "ui/controls/LoadState.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/hints/JoystickTipsWidget.h"
#include "ui/hints/QuestionTips.h"
#include "ui/tabs/TabColumn.h"

using namespace DiriziDara;

// The ids of the client's own series; the service's are numbers.
static constexpr char allTitles[] = "all titles", oneTitle[] = "one title", givenTitle[] = "given title";

/// Without games: all of them.
static Series makeSeries(const std::string& id, const std::string& title, const std::vector<int>& games = {}) {
  Series series;
  series.set_id(id);
  series.set_title(title);
  series.set_is_include(!games.empty());
  series.get_id_list() = games;
  return series;
}

// The id marks the way from the titles into one of them; Exit() looks for it and leads back to all
// titles.
Series seriesOfTitle(int game) {
  return makeSeries(oneTitle, "", {game});
}

static bool HaveAtLeastOneRegion() {
  return std::ranges::any_of(Server::getInstance()->GetRegionArray(),
                             [](const ptc::Region& region) { return speedOf(region) > 0; });
}

bool ObverseListScene::init() {
  if (!NorvaScene::init()) return false;
  // From a list of one game no way leads to the others.
  const auto* open = findScreen<ObverseListScene>();
  stackMode = showsAll() && open && open->showsAll() ? reuse : replace;
  auto* layer = make<ObverseListLayer>(regions_, game_);
  addChild(layer);
  setBackEnable(true);
  setOnBackFunc([layer] { layer->Exit(); });
  NorvaAnalytics(23);
  return true;
}

template <class List>
static List* addList(Node* parent) {
  auto* list = add(parent, make<List>(), {495, 980, anchor::topLeft, {1335, 875}});
  list->setItemsMargin(41);
  // Hidden until showGames() chooses between the two lists, which lie on the same spot.
  list->setVisible(false);
  return list;
}

bool ObverseListLayer::init() {
  if (!Layer::init()) return false;
  tabs_ = add(this, TabColumn::create(), {0, 0, anchor::bottomLeft});
  tabs_->setListArea(120, 812.5);
  tabs_->getTabs()->setColors({37, 171, 48, 255}, colors::grey);
  tabs_->getTabs()->setOnEnter([this] { focusList(); });
  LoadState* state = add(this, LoadState::create(), {1162, 540});
  state->setHasContent([this] { return !games_.empty(); });
  state->setOnFailure([this] {
    if (games_.empty()) nothing_->setVisible(false);
  });
  gameList_ = addList<ObverseGameList>(this);
  titleList_ = addList<ObverseGameCateList>(this);
  nothing_ = addNothingListed(this, tr("obverselist_region_no_games"), 1162);
  tooSlow_ = addNothingListed(this, tr("game_obverser_but_no_server"), 1162);
  addHintBar(this, {BUTTON_A, BUTTON_B, BUTTON_Y, BUTTON_RIGHT_SHOULDER});
  const Text* title = addScreenTitle(this, tr("obverselist_name"), 40, colors::grey);
  onFocusedKey(addQuestionTips(this, title, tr("obersver_question_tips")), keys::down,
               [this] { return tabs_->takeFocusBack(); });
  addChild(refresh_ = make<LobbyRefresh>(
               15.f, [this] { return askRegions(); }, *state));
  // A page with games keeps its old list. An empty one shows what some of the regions have sent.
  refresh_->setOnGivenUp([this] {
    if (games_.empty() && !arriving_.empty()) showArrived();
  });

  on<I_NlsNotify::kObservableGames>(lifetime(), [this](const NlsObservableGameList& answer) {
    if (!refresh_->isLate()) takeAnswer(answer);
  });
  on(this, events::OBVERSELISTSCENE_UPDATE, [this](const Series& series) { changeSeries(series); });
  on(this, events::SPEEDSCENE_UPDATE_LIST, [this] { refresh_->force(); });
  on(this, events::infolist_update, [this] {
    if (Utils::ISPHONE && gameList_->isVisible()) showGames();
  });
  return true;
}

void ObverseListLayer::onEnter() {
  Layer::onEnter();
  // onEnter() comes again on the return from a screen above; the series are asked for only the
  // first time.
  if (std::exchange(entered_, true)) return;
  askServer(
      this, ptc::get_observe_series(),
      [this](const ptc::get_observe_series::response& reply) { showTabs(reply.get_peeksetting()); }, FAILURE_ON_PAGE);
}

void ObverseListLayer::showTabs(std::vector<Series> series) {
  // Given regions together with a given game leave a single tab. Otherwise the tab for all titles
  // goes behind those of the service: after three series it is the fourth.
  if (givenRegions_.empty() || givenGame_ < 1)
    series.push_back(makeSeries(allTitles, tr("obverselist_exact_search")));
  else
    series = {makeSeries(givenTitle, tr("obverselist_custom_search"), {givenGame_})};
  std::vector<std::string> titles;
  for (const Series& one : series) titles.push_back(one.get_title());
  tabs_->setTitles(titles, {85, 230, 265});

  Tabs* tabs = tabs_->getTabs();
  // The titles were taken from the same vector in the same order, so the index fits. The lambda
  // keeps a copy, since the parameter ends with this method.
  tabs->setOnOpen([this, series](int index, bool) { changeSeries(series[index]); });
  tabs->open(0, true);
  if (HaveAtLeastOneRegion()) return;
  // No region has a speed above 0, so the regions are updated before the user is asked for a test.
  // If one has a speed afterwards, a refresh is enough.
  Server::getInstance()->update(whileAlive(this, [this] {
    if (HaveAtLeastOneRegion()) return refresh_->force();
    offerTestOfAllRegions(Server::getInstance()->GetRegionArray(), SPEED_FOR_WATCHING);
  }));
}

void ObverseListLayer::changeSeries(const Series& series) {
  series_ = series;
  // Taken by the next showGames(): the one below or, when nothing is loaded yet, the one after the
  // answers.
  jumpToTop_ = true;
  if (Utils::ISPHONE && adverts_[series.get_id()].positions.empty()) loadAdvertPositions();
  if (!games_.empty()) showGames();  // the lobby may have no answer now
  refresh_->force();
}

void ObverseListLayer::loadAdvertPositions() {
  ptc::GetObserverAdPostion request;
  request.set_ver(Global::getVersionCode());
  // The id is captured because another series may be open when the answer comes.
  PerformHttpRequestInDialogWaiting(
      request,
      [this, id = series_->get_id()](int, const std::string& body, const ptc::GetObserverAdPostion::response* reply) {
        if (!reply) return;
        LOG(INFO) << "GetObserverAdPostion.." << body;
        // {-1} records that the service was asked and has no positions. An empty list would make
        // changeSeries() ask again each time, as it does after a request without a reply.
        adverts_[id].positions = reply->get_ad().empty() ? std::vector{-1} : reply->get_ad();
        if (!reply->get_ad().empty()) GetInfoListAd();
      },
      FAILURE_TOAST, this);
}

std::optional<int> ObverseListLayer::askRegions() {
  if (!series_) return std::nullopt;
  arriving_.clear();
  const auto regions = series_->get_id() == givenTitle ? givenRegions_ : fastRegions();
  tooSlow_->setVisible(regions.empty() && games_.empty());
  if (regions.empty()) {
    nothing_->setVisible(false);
    return std::nullopt;
  }
  // Counts the accepted queries, which is the number of answers to expect: with five regions and
  // one query refused it is 4. The nullopt above says instead that there was nothing to ask.
  int sent = 0;
  for (const int region : regions) sent += NLS::getInstance()->QueryObservableGameList(region, -1, -1) == 0;
  return sent;
}

void ObverseListLayer::takeAnswer(const NlsObservableGameList& answer) {
  if (!refresh_->awaitsAnswers()) return;
  // An answer with an error adds no games, but is counted below like the others.
  if (answer.code == 0) arriving_.insert(arriving_.end(), answer.games.begin(), answer.games.end());
  if (!refresh_->countAnswer(answer.code, answer.message)) return;
  showArrived();
}

void ObverseListLayer::showArrived() {
  // Until here games_ still held the earlier list. The move leaves arriving_ in an unspecified
  // state, which is why askRegions() clears it before each round.
  games_ = std::move(arriving_);
  showGames();
}

bool ObverseListLayer::showsTitles() const {
  return series_->get_id() == allTitles;
}

void ObverseListLayer::showGames() {
  std::vector<ObservableGame> games;
  std::ranges::copy_if(games_, std::back_inserter(games),
                       [this](const ObservableGame& game) { return JudgeGame(game, *series_); });
  LOG(INFO) << "ObverseList Update With " << games.size() << " Games.";
  // Asked before the lists change, since hiding or refilling them may move the focus.
  const Widget* focused = FocusManager::GetFocusWidget();
  const bool focusWasInList = ContainChild(gameList_, focused) || ContainChild(titleList_, focused);

  nothing_->setVisible(games.empty() && !tooSlow_->isVisible());
  titleList_->setVisible(showsTitles());
  gameList_->setVisible(!showsTitles());
  // Only the first showing after a change of series goes to the top. Later refreshes find false
  // here and pass that on.
  const bool toTop = std::exchange(jumpToTop_, false);
  if (showsTitles())
    titleList_->updateGames(games, toTop);
  else
    gameList_->updateGames(games, toTop, adverts_[series_->get_id()]);
  if (toTop && focusWasInList) focusList();
}

void ObverseListLayer::focusList() {
  gameList_->isVisible() ? gameList_->focusFirstCell() : titleList_->focusFirstCell();
}

void ObverseListLayer::Exit() {
  // Back goes in stages: from one title to all titles, then the focus to the tabs, then off the
  // screen. series_ is still empty when the user leaves before the series have come.
  if (series_ && series_->get_id() == oneTitle)
    changeSeries(makeSeries(allTitles, tr("obverselist_exact_search")));
  else if (!tabs_->takeFocusBack())
    Director::getInstance().popScene();
}
