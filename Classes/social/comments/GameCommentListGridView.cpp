/*
 * Fills the list with cards, first the selected comments and then numbered pages as the end comes
 * near. pages_ is the gate: it is empty until the selected ones have come, so scrolling cannot
 * start the pages too early. getCommentList takes a number from it and reports back how many
 * comments arrived or that the request failed. lastRow_ is where the next card goes, and also
 * tells whether the list has content. A deleted comment makes everything load anew.
 */
#include "social/comments/GameCommentListGridView.h"

#include "core/Global.h"
#include "core/events/Catalog.h"
#include "core/text/NorvaLanguage.h"
#include "protocol/WebProtocol8.h"
#include "social/comments/Comments.h"
#include "social/comments/FocusBand.h"
#include "social/comments/GameCommentListItem.h"
#include "ui/Build.h"
#include "ui/Keys.h"
#include "ui/ServerRequest.h"
#include "ui/WhenShown.h"
#include "ui/controls/LoadState.h"

static constexpr char askAgain[] = "ask again";

/// A row of two cards, with room for a heading above it if it has one.
class GameCommentListHorItem : public Layout {
 public:
  // Also the distance from the end at which the next page is asked for.
  static constexpr float height = 271;

  explicit GameCommentListHorItem(std::string heading) : heading_(std::move(heading)) {}
  bool init() override {
    if (!Layout::init()) return false;
    setContentSize(Size{1764, heading_.empty() ? height : 317});
    if (!heading_.empty()) addText(this, heading_, 32, {12, 270, anchor::bottomLeft});
    return true;
  }
  bool isFull() const { return cards_ == 2; }
  GameCommentListItem* addCard() {
    // Only for a row that is not full: a third card would land on the second, at 894.
    return add(this, GameCommentListItem::create(), {cards_++ == 0 ? 12.f : 894.f, 12, anchor::bottomLeft});
  }

 private:
  const std::string heading_;
  int cards_ = 0;
};

bool GameCommentListGridView::init() {
  if (!ListView::init()) return false;
  setContentSize(Size{1783, 833});
  setAlignment(Alignment::start);
  const auto loadAtEnd = [this] {
    // The container's y rises to 0 at the end of the list. At -300 nothing happens; at -270 less
    // than a row is left below, and the next page is asked for.
    if (getInnerContainer()->getPosition().y + GameCommentListHorItem::height > 0) getCommentList();
  };
  addScrollListener([=](ScrollView*) { loadAtEnd(); });
  // There nothing scrolls any more that would ask again for a page that has failed.
  onKey(this, keys::down, [=] {
    loadAtEnd();
    return false;
  });
  // The others have moved up, here as at the service.
  on(lifetime(), events::comment_deleted, [this] { whenShown(this, "start anew", [this] { startAnew(); }); });
  return true;
}

void GameCommentListGridView::startAnew() {
  // A waiting retry would use pages_, which the next line empties.
  unschedule(askAgain);
  pages_.reset();
  // The rows are about to be removed; a pointer kept here would take the next card into a row that
  // is gone.
  lastRow_ = nullptr;
  removeAllItems();
  getCommentSelectionList();
}

void GameCommentListGridView::getCommentSelectionList() {
  LoadState::of(getParent())->setHasContent([this] { return lastRow_ != nullptr; });
  ptc::GetGameCommentList request;
  request.set_game_id(game_);
  askServer(
      getParent(), {Global::WEB_M_GET_GAME_LIST, Global::WEB_A_GET_SELECT_COMMENT_LIST}, request,
      [this](const ptc::GetGameCommentList::response& reply) {
        addComments(reply.get_comment().get_comment_list(), tr("game_comment_select_lab"));
        // Opens the gate only after the selected comments are in, so they stay above the pages.
        pages_.emplace(rowsPerPage);
        getCommentList();
      },
      FAILURE_ON_PAGE);
}

void GameCommentListGridView::getCommentList() {
  const std::optional<int> page = pages_ ? pages_->take() : std::nullopt;
  if (!page) return;
  ptc::GetGameCommentList request;
  request.set_game_id(game_);
  request.set_row(rowsPerPage);
  request.set_page(*page);
  askServer(
      getParent(), {Global::WEB_M_GET_GAME_LIST, Global::WEB_A_GET_COMMENT_LIST}, request,
      [this, isFirst = *page == 1](const ptc::GetGameCommentList::response& reply) {
        const auto& arrived = reply.get_comment().get_comment_list();
        addComments(arrived, isFirst ? tr("game_comment_new_lab") : "");
        pages_->arrived(arrived.size());
        LoadState::of(getParent())->setEmpty(!lastRow_);
      },
      FAILURE_ON_PAGE,
      [this] {
        if (lastRow_) scheduleOnce(askAgain, 1, [this](float) { pages_->failed(); });
      });
}

void GameCommentListGridView::addComments(const std::vector<ptc::CommentEntity>& comments, const std::string& heading) {
  for (const ptc::CommentEntity& comment : comments) {
    // Taken before lastRow_ changes, as isFirst decides the focus below. After five selected
    // comments the third row has room, yet the first page begins a new row under its heading.
    // Without comments no heading appears either, as it comes with the first card.
    const bool isFirst = !lastRow_, beginsSection = !heading.empty() && &comment == &comments.front();
    if (isFirst || beginsSection || lastRow_->isFull())
      lastRow_ = add(this, make<GameCommentListHorItem>(beginsSection ? heading : ""), {});
    GameCommentListItem* card = lastRow_->addCard();
    card->setData(comment);
    card->addClickEventListener([this, card](Widget*) { openComment(card->getComment(), game_); });
    FocusBand{122, 184, 860, 510}.keep(card, this);
    if (isFirst) FocusManager::ChangeFocus(card);
  }
}
