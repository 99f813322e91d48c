#pragma once

#include "ui/Build.h"
#include "ui/ServerRequest.h"
#include "ui/list/NorvaListView.h"
#include "ui/list/Pages.h"

class LoadState;

/// A list that fetches its pages without keeping the user waiting: the first under a spinner, the others under its
/// footer when it is scrolled to its end.
class PagedList : public Layout {
 protected:
  explicit PagedList(int rowsPerPage) : rowsPerPage_(rowsPerPage), pages_(rowsPerPage) {}

  /// `load` calls fetch().
  void build(const Place& list, const std::string& emptyText, Point center, std::function<void()> load);

  /// Asks for the next page, if there is one to ask for. `take` adds a good reply's rows and says how many it had.
  template <class Request, class Take>
  void fetch(Request request, Take take) {
    const auto page = pages_.take();
    if (!page) return list_->LoadFinish();
    request.set_rows(rowsPerPage_);
    request.set_page(*page);
    const auto takePage = [=, this](const typename Request::response& reply) {
      list_->LoadFinish();
      const int firstNew = list_->getItemCount();
      arrived(*page, take(reply), firstNew);
    };
    loadPage(this, request, takePage, [=, this] { failed(*page); });
  }

  NorvaListView* list_ = nullptr;

 private:
  void arrived(int page, size_t entries, int firstNewRow);
  void failed(int page);

  const int rowsPerPage_;
  Pages pages_;
  LoadState* emptyHint_ = nullptr;
};
