#pragma once

#include "ui/Build.h"

/// What a LongList holds: it hears whether it lies in the view, or no further from it than the view is high.
class LongListEntry {
 public:
  virtual void setNear(bool isNear) = 0;

 protected:
  ~LongListEntry() = default;
};

/// A list that may have hundreds of items, each of them a LongListEntry.
class LongList : public ListView {
 public:
  static LongList* create() { return make<LongList>(); }

  /// New items come at the end, and others go from there. They hear where they lie before they get what they show.
  void setItemCount(int count, const std::function<Widget*()>& make);
  void layOutItems() override;

 protected:
  void onScrolled() override;

 private:
  void tellWhoIsNear();

  bool isChanging_ = false;
};

/// An item, or one of several in its row, whose content exists only near the view. It itself stays, and with it its
/// place, the focus and the way there, and what a finger holds. Outside of such a list it always has its content.
template <class Base>
class LongListItem : public Base, public LongListEntry {
 public:
  void setNear(bool isNear) override {
    isNear_ = isNear;
    if (isNear && isOutdated_) refresh();
    if (isNear || !content_) return;
    std::exchange(content_, nullptr)->removeFromParent();
    isOutdated_ = true;
  }

 protected:
  /// After each change of what it shows.
  void refresh() {
    isOutdated_ = !isNear_;
    if (isOutdated_) return;
    if (!content_) build(content_ = add(this, Node::create(), {}));
    fill();
  }
  /// Makes the nodes that fill() changes. They end with the content, as do listeners that are bound to it.
  virtual void build(Node* content) = 0;
  virtual void fill() = 0;
  /// Else there are no such nodes.
  bool hasContent() const { return content_ != nullptr; }

 private:
  Node* content_ = nullptr;
  bool isNear_ = true, isOutdated_ = false;
};
