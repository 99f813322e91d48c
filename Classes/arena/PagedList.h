#pragma once

#include "Android/Toast.h"
#include "protocol/Send.h"
#include "ui/Build.h"
#include "ui/list/NorvaListView.h"
#include "ui/list/Pages.h"

/// A list that fetches its pages without keeping the user waiting: the first under a spinner, the others under its
/// footer when it is scrolled to its end.
class PagedList : public Layout {
 protected:
  explicit PagedList(int rowsPerPage) : rowsPerPage_(rowsPerPage), pages_(rowsPerPage) {}

  /// `load` calls fetch().
  void build(const Place& list, const std::string& emptyText, Point center, std::function<void()> load);

  /// Asks for the next page, if there is one to ask for. `take` adds a good reply's rows and says how many it had.
  template <class Request, class Take>
  void fetch(const ptc::WebAction& action, Request request, Take take) {
    const auto page = pages_.take();
    if (!page) return list_->LoadFinish();
    request.set_rows(rowsPerPage_);
    request.set_page(*page);
    spinner_->setVisible(page == 1);
    ptc::send(lifetime(), action, request, [=, this](int, const std::string&, const typename Request::response* reply) {
      spinner_->setVisible(false);
      list_->LoadFinish();
      if (reply && reply->get_ret() != 0) return PopToast(reply->get_msg());
      const int firstNew = list_->getItemCount();
      if (reply) arrived(*page, take(*reply), firstNew);
    });
  }

  NorvaListView* list_ = nullptr;

 private:
  void arrived(int page, size_t entries, int firstNewRow);

  const int rowsPerPage_;
  Pages pages_;
  Node* spinner_ = nullptr;
  Node* emptyHint_ = nullptr;
};
