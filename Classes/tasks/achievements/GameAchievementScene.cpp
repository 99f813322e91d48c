/*
 * Builds a tabbed screen for one account from a fixed table of four pages, of which the service's
 * list of tabs picks and orders those on offer. init makes every view up front, hides them and
 * asks for the tabs; showTabs then points tabs_ into pages_ and opens one. Opening a page shows
 * its view and, if it still lacks its data, asks for it by the page's type; the answer goes to
 * that page's fill function. Since tabs_ and the callbacks hold addresses within pages_, that
 * vector must not grow or be rebuilt after init.
 */
#include "tasks/achievements/GameAchievementScene.h"

#include "core/NodeTools.h"
#include "core/entries/Social.h"
#include "core/screen/GoAnyWhere.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "tasks/achievements/AchievementRankingListView.h"
#include "tasks/achievements/PersonalAchievementItem.h"
#include "tasks/achievements/PersonalAchievementListView.h"
#include "ui/ServerRequest.h"
#include "ui/controls/LoadState.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/hints/JoystickTipsWidget.h"
#include "ui/picture/AnyImageView.h"
#include "ui/picture/HollowOutFrame.h"
#include "ui/player/PlayerMarks.h"
#include "ui/tabs/TabColumn.h"

/// Below the list's header, and gone with the list.
static void addEmptyRow(ListView* list, const std::string& text) {
  const Size size{list->getContentSize().width, 770};
  addEmptyHint(addLayout(list, {0, 0, {}, size}), text, {size.width / 2, 435})->setEmpty(true);
}

// The ids, levels and medal counts arrive as text, and atoi makes 0 of text that doesn't start
// with a number. Places are handed over from 0, in the order of the reply.
static void showRanking(AchievementRankingListView* list, const Achievements& data, bool total) {
  const auto number = [](const std::string& text) { return std::atoi(text.c_str()); };
  list->setAchievementRankingProperty(data.get_my_score(), data.get_my_rank());
  int place = 0;
  for (const auto& entry : data.get_rank_list()) {
    const auto& user = entry.get_account_info();
    auto* row = AchievementRankingItem::create();
    row->setType(total);
    // The id is parsed now and captured by value, so a later click doesn't need the reply any
    // more.
    row->addClickEventListener([id = number(user.get_id())](Widget*) { screens::openProfile(id); });
    row->setItemProperty(place++, user.get_avatar(),
                         GetUserTitleImage(user.get_account_title_image(), user.get_account_title_gif_image()),
                         static_cast<int>(membershipOf(user)), number(user.get_faith_level()), user.get_faith_icon(),
                         user.get_nickname(), number(user.get_level()),
                         {number(entry.get_level6()), number(entry.get_level5()), number(entry.get_level4()),
                          number(entry.get_level3()), number(entry.get_level2()), number(entry.get_level1())},
                         entry.get_sum_score());
    list->pushAchievementRanking(row);
  }
  if (data.get_rank_list().empty()) addEmptyRow(list, tr("list_empty_tips"));
}

bool GameAchievementScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  column_ = addTabColumn(this, {}, [this](int tab, bool) { open(*tabs_[tab]); });
  column_->setListArea(224, 700);
  addScreenTitle(this, tr("game_achievement_scene_title"));
  addHintBar(this, {BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER});

  const Place place{525, 993, anchor::topLeft};
  auto* medals = add(this, make<PersonalAchievementListView>(), place);
  auto* week = add(this, AchievementRankingListView::create(), place);
  auto* total = add(this, AchievementRankingListView::create(), place);
  rules_ = add(this, AnyImageView::create(false), {525, 993, anchor::topLeft, {1350, 861}});
  const bool own = accountId_ == MyUser::getAccountID();
  // The scores and the viewer's own rank are shown only when the account looked at is the one
  // signed in.
  medals->setScoresVisible(own);
  week->setRankingVisible(own);
  total->setRankingVisible(own);
  total->setTipVisible(false);
  // The medals have to stay first: showTabs finds their tab through pages_.front(). The types are
  // matched with those in the service's list and sent back in the request for the page.
  pages_ = {{"personal_achievement", medals, [=, this](const Achievements& data) { showMedals(medals, data); }},
            {"week_ranking", week, [=](const Achievements& data) { showRanking(week, data, false); }},
            {"total_ranking", total, [=](const Achievements& data) { showRanking(total, data, true); }},
            {"rule", rules_, [this](const Achievements& data) { showRules(data); }}};
  // No page has a null view, so this hides all four until a tab is opened.
  switchListView(nullptr);
  // A page that has its data is merely shown again by this, while one whose request failed is
  // asked for once more.
  column_->getTabs()->setOnEnter([this] { open(*tabs_[column_->getTabs()->getShown()]); });

  ptc::GetAchievementTabs request;
  request.set_account_id(accountId_);
  askServer(
      this, request, [this](const ptc::GetAchievementTabs::response& reply) { showTabs(reply); }, FAILURE_ON_PAGE);
  return true;
}

void GameAchievementScene::showTabs(const ptc::GetAchievementTabs::response& reply) {
  std::vector<std::string> titles;
  for (const auto& tab : reply.get_content()) {
    // A type without a page here is left out of both tabs_ and titles, which keeps their indexes
    // equal. With "week_ranking", an unknown type and "rule", the rule is tab 1 in both.
    const auto page = std::ranges::find(pages_, tab.get_type(), &Page::type);
    if (page == pages_.end()) continue;
    tabs_.push_back(&*page);
    titles.push_back(tab.get_title());
  }
  LoadState::of(this)->setEmpty(tabs_.empty());
  column_->setTitles(titles, {.height = 85, .tabWidth = 240});
  const auto medals = std::ranges::find(tabs_, &pages_.front());
  // The medals open first wherever the service put them: as the second of three tabs they give 1.
  // Without them it is tab 0.
  const int first = medals != tabs_.end() ? medals - tabs_.begin() : 0;
  column_->focusTab(first);
  column_->getTabs()->open(first);
}

void GameAchievementScene::switchListView(const Widget* view) {
  for (const Page& page : pages_) page.view->setVisible(page.view == view);
}

void GameAchievementScene::open(Page& page) {
  switchListView(page.view);
  LoadState::of(this)->startAnew();
  // The rules are asked for at each opening until their picture has a sprite frame. For the
  // others, exchange returns the old flag and sets it in one go: the first opening gets false and
  // asks, the second gets true and stops here.
  if (page.view == rules_ ? rules_->getSpriteFrame() != nullptr : std::exchange(page.asked, true)) return;
  ptc::GetAchievementByType request;
  request.set_account_id(accountId_);
  request.set_type(page.type);
  // The answer fills its own page's view and doesn't touch visibility, so it may come after the
  // user has moved to another tab.
  const auto show = [&page](const ptc::GetAchievementByType::response& reply) {
    page.asked = true;  // also when the user has tried again
    page.fill(reply.get_content());
  };
  askServer(this, request, show, FAILURE_ON_PAGE, [&page] { page.asked = false; });
}

void GameAchievementScene::showMedals(PersonalAchievementListView* list, const Achievements& data) {
  for (const auto& game : data.get_achievements())
    list->pushPersonalAchievement(make<PersonalAchievementItem>(game, levelOf(game, data.get_achievement_level())));
  list->pushAchievementProperty(data.get_achievement_level());
  list->setScores(data.get_accumulate_score(), data.get_week_accumulate_score());
  if (data.get_achievements().empty()) addEmptyRow(list, tr("gamevideo_challenge_empty"));
}

void GameAchievementScene::showRules(const Achievements& data) {
  // The rules can be answered more than once, as open asks until the picture is there, so the
  // frame of the last time has to go first.
  rules_->removeAllChildren();
  auto* frame = add(rules_, HollowOutFrame::create(), {0, 0, anchor::bottomLeft, rules_->getContentSize()});
  frame->setVisible(false);
  rules_->setFocusEnabled(true);
  rules_->setTouchEnabled(true);
  rules_->setFocusChangedCallback([=, this](Widget*, Widget* gained) { frame->setVisible(gained == rules_); });
  rules_->addClickEventListener(
      [action = data.get_type(), json = data.get_param()](Widget*) { GoAnyWhere(action, json); });
  rules_->setImageURL(data.get_image());
}
