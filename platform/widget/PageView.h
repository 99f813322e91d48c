#pragma once

#include "widget/ListView.h"

namespace engine {

/// A row or column of pages, each as large as the view; comes to rest on one.
class PageView : public ListView {
 public:
  static PageView* create() { return make<PageView>(); }
  bool init() override;

  void addPage(Widget* page) { pushBackItem(page); }
  void insertPage(Widget* page, int index) { insertItem(page, index); }
  void removePage(int index) { removeItem(index); }
  void removeAllPages() { removeAllItems(); }
  Widget* getPage(int index) const { return getItem(index); }
  int getPageCount() const { return getItemCount(); }
  const std::vector<Widget*>& getPages() const { return getItems(); }

  /// -1 when there is no page.
  int getCurrentPageIndex() const { return index_; }
  /// At once. Outside the pages: the nearest.
  void setCurrentPageIndex(int index) { scrollToPage(index, 0); }
  void scrollToPage(int index, float seconds = 0.3f);
  /// By user and program alike, as soon as it is clear which page comes: the new index is set already.
  void addPageTurnedListener(std::function<void(PageView*)> listener) {
    turnedListeners_.emplace_back(std::move(listener));
  }

  void layOutItems() override;

 protected:
  void onReleased(float speed) override;
  void onWheel(float turns) override;
  Widget* createCloneInstance() const override { return create(); }

 private:
  void raiseTurned();

  std::vector<Handler<PageView*>> turnedListeners_;
  Widget* current_ = nullptr;
  int index_ = -1;
};

}  // namespace engine
