#include "catalog/played/PlayedLayer.h"

#include "catalog/Refusal.h"
#include "catalog/games/Games.h"
#include "core/Global.h"
#include "core/text/Dates.h"
#include "core/text/NorvaLanguage.h"
#include "ui/controls/LoadState.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/JoystickTipsWidget.h"

namespace {

constexpr float margin = 85;

/// Between margins. The first gets the focus if it is to.
void fillRow(ListView* row, const std::vector<Widget*>& cells, float edge, bool takeFocus) {
  const auto addMargin = [=] { addLayout(row, {0, 0, {}, {edge, 1}}); };
  addMargin();
  for (Widget* cell : cells) row->pushBackItem(cell);
  addMargin();
  if (cells.empty()) return;
  cells.front()->setLeftFocusWidget(Widget::INVALIDP);
  cells.back()->setRightFocusWidget(Widget::INVALIDP);
  if (takeFocus) FocusManager::ChangeFocus(cells.front());
}

}  // namespace

bool PlayedLayer::init() {
  if (!Layer::init()) return false;
  addScreenTitle(this, tr("played_game_lab"));
  timeLine_ = addRow(458, 440);
  emptyHint_ = addEmptyHint(this, tr("played_list_empty_tips"), {960, 730});
  addText(this, tr("played_maybe_like"), 32, {87, 369, anchor::bottomLeft});
  recommended_ = addRow(121, 225);
  addHintBar(this, {BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER});

  askServer(
      this, ptc::get_played_list(),
      [this](const ptc::get_played_list::response& reply) {
        showPlayed(reply.get_games());
        if (lacksRecommended_) getRecommended();
      },
      FAILURE_ON_PAGE);
  getRecommended();
  return true;
}

/// Nobody hears when there are none.
void PlayedLayer::getRecommended() {
  ptc::send(lifetime(), ptc::get_like_list(),
            [this](int, const std::string&, const ptc::get_like_list::response* reply) {
              lacksRecommended_ = !reply || reply->get_ret() != 0;
              if (!lacksRecommended_) showRecommended(reply->get_games());
            });
}

ListView* PlayedLayer::addRow(float y, float height) {
  ListView* row = add(this, ListView::create(), {0, y, anchor::bottomLeft, {Director::designSize.width, height}});
  row->setDirection(ScrollView::Axis::horizontal);
  row->setScrollBarEnabled(false);
  return row;
}

void PlayedLayer::showPlayed(const std::vector<PlayListItemLayout::Game>& games) {
  std::vector<Widget*> cells;
  for (const auto& game : games) {
    const std::string day = LongTime2YMD(game.get_last_end_time());
    auto* cell = PlayListItemLayout::create(game);
    cell->ShowDateLab(firstOfDay_.try_emplace(day, cell).second);
    cell->setFocuseCallback([this, day] { selectDay(day); });
    cell->addClickEventListener([game](Widget*) { openGame(game, "HistoryToGameDetailScene"); });
    cells.push_back(cell);
    // A line that wouldn't fill the screen runs on.
    if (cells.size() == games.size() && games.size() <= 3)
      cell->lengthenLine(Director::designSize.width - 2 * margin -
                         cell->getContentSize().width * static_cast<float>(games.size()));
  }
  emptyHint_->setEmpty(games.empty());
  fillRow(timeLine_, cells, margin, true);
}

void PlayedLayer::showRecommended(const std::vector<RecommendGameItemLayout::Game>& games) {
  std::vector<Widget*> cells;
  for (const auto& game : games) {
    cells.push_back(RecommendGameItemLayout::create(game));
    cells.back()->addClickEventListener([game](Widget*) { openGame(game, "MaybeLikeToGameDetailScene"); });
  }
  fillRow(recommended_, cells, 69, firstOfDay_.empty());
}

void PlayedLayer::selectDay(const std::string& day) {
  for (const auto& [itsDay, cell] : firstOfDay_) cell->setCurrentDatePointSelect(itsDay == day);
}
