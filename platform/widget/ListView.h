#pragma once

#include "widget/ScrollView.h"

namespace engine {

/// Widgets one after another, of any size, vertical from the top or horizontal from the left. Keeps its distance from
/// the top when items change, and draws only what shows. Every widget that is added as a child is an item.
class ListView : public ScrollView {
 public:
  /// Across the axis: left or top, middle, right or bottom.
  enum class Alignment { start, center, end };

  static ListView* create() { return make<ListView>(); }

  void pushBackItem(Widget* item) { insertItem(item, getItemCount()); }
  void insertItem(Widget* item, int index);
  void removeItem(int index) { removeChild(getItem(index)); }
  void removeAllItems() { removeAllChildren(); }
  /// Null outside the list.
  Widget* getItem(int index) const;
  /// -1 for a widget that is no item.
  int getIndex(const Widget* item) const;
  int getItemCount() const { return static_cast<int>(items_.size()); }
  const std::vector<Widget*>& getItems() const { return items_; }

  void setItemsMargin(float margin);  ///< may be negative
  /// In the middle unless set.
  void setAlignment(Alignment alignment);
  void setDirection(Axis axis);
  /// Comes to rest with an item flush with one end of the view. Off unless set.
  void setSnapping(bool snapping) { snapping_ = snapping; }
  /// Places all items. Happens by itself when items come and go, and with the next frame when one that shows has
  /// changed its length.
  virtual void layOutItems();
  /// The item's lower left corner goes to the view's, as far as the list reaches.
  void jumpToItem(int index) { scrollToItem(index, 0); }
  void scrollToItem(int index, float seconds);
  /// The index of the item that was clicked last, by a finger or a key; -1 when there is none.
  int getSelectedIndex() const { return getIndex(selected_); }

  void addChild(Node* child, int zOrder = 0) override;
  using ScrollView::addChild;

 protected:
  void onSizeChanged() override;
  void onChildrenRemoved() override;
  void onClicked(Widget* sender) override;
  void onReleased(float speed) override;
  bool visitShown(Canvas& canvas, const Transform& inner, uint32_t flags) override;
  Widget* createCloneInstance() const override { return create(); }
  void copyProperties(const Widget& from) override;

 private:
  /// Where an item lies along the axis, counted from the top or left.
  struct Span {
    float start;
    float length;
  };

  /// The items that may show, as their first and last index.
  std::pair<size_t, size_t> shownRange(const Transform& inner) const;

  std::vector<Widget*> items_;
  std::vector<Span> spans_;
  std::vector<Node*> shown_;  // of the last drawing; kept for its memory
  Widget* selected_ = nullptr;
  Alignment alignment_ = Alignment::center;
  float margin_ = 0;
  bool snapping_ = false;
};

}  // namespace engine
