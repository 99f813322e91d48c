#pragma once

#include "widget/ScrollView.h"

namespace engine {

/// Widgets one after another, of any size, vertical from the top or horizontal from the left. Keeps its distance from
/// the top when items change, and draws only what shows.
class ListView : public ScrollView {
 public:
  /// Across the axis.
  enum class Alignment { start, center, end };

  static ListView* create() { return make<ListView>(); }
  bool init() override;

  void pushBackItem(Widget* item) { insertItem(item, getItemCount()); }
  void insertItem(Widget* item, int index);
  void removeItem(int index);
  void removeAllItems();
  /// Null outside the list.
  Widget* getItem(int index) const;
  int getIndex(const Widget* item) const;
  int getItemCount() const { return static_cast<int>(items_.size()); }
  const std::vector<Widget*>& getItems() const { return items_; }

  void setItemsMargin(float margin);  ///< may be negative
  float getItemsMargin() const { return margin_; }
  void setAlignment(Alignment alignment);
  /// Places all items now; happens by itself with the next frame or measure.
  void layOutItems();
  /// The item's lower left corner goes to the view's, as far as the list reaches.
  void jumpToItem(int index);
  void scrollToItem(int index, float seconds);
  /// The index of the item that was touched last, or -1.
  int getSelectedIndex() const { return selected_; }
  void addSelectionListener(std::function<void(ListView*, int index)> listener) {
    selectionListeners_.push_back(std::move(listener));
  }

  void removeChild(Node* child, bool cleanup = true) override;
  void removeAllChildren(bool cleanup = true) override;
  void visit(Canvas& canvas, const Transform& parent, uint32_t flags) override;

 protected:
  void onSizeChanged() override;
  bool interceptTouch(TouchPhase phase, const Touch& touch, Widget* sender) override;
  Widget* createCloneInstance() const override { return create(); }
  void copyProperties(const Widget& from) override;

 private:
  std::vector<Widget*> items_;
  std::vector<std::function<void(ListView*, int)>> selectionListeners_;
  Alignment alignment_ = Alignment::start;
  float margin_ = 0;
  int selected_ = -1;
  bool dirty_ = false;
};

/// A row or column of pages as large as the view; comes to rest on one.
class PageView : public ScrollView {
 public:
  static PageView* create() { return make<PageView>(); }
  bool init() override;

  void addPage(Widget* page) { insertPage(page, getPageCount()); }
  void insertPage(Widget* page, int index);
  void removePage(int index);
  void removeAllPages();
  Widget* getPage(int index) const;
  int getPageCount() const { return static_cast<int>(pages_.size()); }
  const std::vector<Widget*>& getPages() const { return pages_; }
  /// -1 when there is no page.
  int getCurrentPageIndex() const { return current_; }
  void setCurrentPageIndex(int index);  ///< at once
  void scrollToPage(int index, float seconds = 0.3f);
  /// By user and program alike; the new index is set already.
  void addPageTurnedListener(std::function<void(PageView*)> listener) {
    turnedListeners_.push_back(std::move(listener));
  }

 protected:
  void onSizeChanged() override;
  void onReleased(Point velocity) override;
  Widget* createCloneInstance() const override { return create(); }
  void copyProperties(const Widget& from) override;

 private:
  void layOut();
  Point pageOffset(int index) const;
  void turnTo(int index);

  std::vector<Widget*> pages_;
  std::vector<std::function<void(PageView*)>> turnedListeners_;
  int current_ = -1;
};

}  // namespace engine
