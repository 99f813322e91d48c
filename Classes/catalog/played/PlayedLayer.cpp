/*
 * Fills the two halves of the played-games screen from two requests that may be answered in either
 * order. The played list sets the time line and its empty hint. The recommendations are appended
 * to their row, which isn't cleared here, so they are asked for again only after a failure. The
 * time line takes the focus when it has games; while it is empty, the first recommendation does.
 */
#include "catalog/played/PlayedLayer.h"

#include "catalog/games/Games.h"
#include "core/text/NorvaLanguage.h"
#include "ui/ServerRequest.h"
#include "ui/controls/LoadState.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/JoystickTipsWidget.h"

bool PlayedLayer::init() {
  if (!Layer::init()) return false;
  addScreenTitle(this, tr("played_game_lab"));
  timeLine_ = add(this, TimeLine::create(), {0, 458});
  emptyHint_ = addEmptyHint(this, tr("played_list_empty_tips"), {960, 730});
  addText(this, tr("played_maybe_like"), 32, {87, 369, anchor::bottomLeft});
  recommended_ = add(this, ListView::create(), {0, 121, anchor::bottomLeft, {Director::designSize.width, 225}});
  recommended_->setDirection(ScrollView::Axis::horizontal);
  recommended_->setScrollBarEnabled(false);
  addHintBar(this, {BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER});

  askServer(
      this, ptc::get_played_list(),
      [this](const ptc::get_played_list::response& reply) {
        timeLine_->setGames(reply.get_games());
        emptyHint_->setEmpty(timeLine_->isEmpty());
        // One more try, and only if the first has failed by now: a request still under way leaves
        // the flag false, so the row isn't filled twice.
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

void PlayedLayer::showRecommended(const std::vector<RecommendGameItemLayout::Game>& games) {
  if (games.empty()) return;
  const auto addMargin = [this] { addLayout(recommended_, {0, 0, {}, {69, 1}}); };
  addMargin();
  std::vector<Widget*> cells;
  for (const auto& game : games) {
    cells.push_back(RecommendGameItemLayout::create(game));
    cells.back()->addClickEventListener([game](Widget*) { openGame(game, "MaybeLikeToGameDetailScene"); });
    recommended_->pushBackItem(cells.back());
  }
  addMargin();
  // The row ends here for the focus. front() and back() exist because an empty list has returned
  // above.
  cells.front()->setLeftFocusWidget(Widget::INVALIDP);
  cells.back()->setRightFocusWidget(Widget::INVALIDP);
  // If played games arrive later, setGames() moves the focus to them.
  if (timeLine_->isEmpty()) FocusManager::ChangeFocus(cells.front());
}
