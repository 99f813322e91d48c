#include "arena/PagedList.h"

#include "ui/controls/ScreenFrame.h"
#include "ui/hints/ProcessWidget.h"

void PagedList::build(const Place& list, const std::string& emptyText, Point center, std::function<void()> load) {
  list_ = add(this, NorvaListView::create(), list);
  list_->setAlignment(ListView::Alignment::start);
  list_->setBounceEnabled(true);
  list_->SetLoadMoreCallback(std::move(load));
  spinner_ = add(this, ProcessWidget::create(ProcessWidget::PROCESS_SHADE), {center.x, center.y + 40, anchor::center});
  spinner_->setVisible(false);
  emptyHint_ = addEmptyHint(this, emptyText, center);
}

void PagedList::arrived(int page, size_t entries, int firstNewRow) {
  pages_.arrived(entries);
  emptyHint_->setVisible(page == 1 && entries == 0);
  list_->setCanLoadMore(pages_.hasMore());
  if (page > 1 && entries > 0) list_->jumpToItem(firstNewRow);
}
