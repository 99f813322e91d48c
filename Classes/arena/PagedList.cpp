#include "arena/PagedList.h"

#include "ui/Keys.h"
#include "ui/controls/LoadState.h"
#include "ui/controls/ScreenFrame.h"

void PagedList::build(const Place& list, const std::string& emptyText, Point center, std::function<void()> load) {
  list_ = add(this, NorvaListView::create(), list);
  list_->setAlignment(ListView::Alignment::start);
  list_->setBounceEnabled(true);
  list_->SetLoadMoreCallback(std::move(load));
  emptyHint_ = addEmptyHint(this, emptyText, center);
  // By keys nothing scrolls any more at the end that failed() has left.
  onKey(this, keys::down, [this] {
    Node* rows = list_->getInnerContainer();
    if (const float y = rows->getPosition().y; y >= -1 && y < 0) rows->setPositionY(0);
    return false;
  });
}

void PagedList::arrived(int page, size_t entries, int firstNewRow) {
  pages_.arrived(entries);
  emptyHint_->setEmpty(page == 1 && entries == 0);
  list_->setCanLoadMore(pages_.hasMore());
  if (page > 1 && entries > 0) list_->jumpToItem(firstNewRow);
}

void PagedList::failed(int page) {
  list_->LoadFinish();
  if (page == 1) return;  // there is a button for that
  pages_.failed();
  // Off the end by a point: the next scroll there asks again, and not the list by itself.
  if (Node* rows = list_->getInnerContainer(); rows->getPosition().y > -1) rows->setPositionY(-1);
  list_->setCanLoadMore(true);
}
