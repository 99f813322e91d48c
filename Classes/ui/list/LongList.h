#pragma once

#include "ui/Build.h"

/// An item of a LongList: its list tells it where it lies.
class LongListEntry {
 public:
  enum class Sight { shown, near, far };
  virtual void setSight(Sight sight) = 0;

 protected:
  ~LongListEntry() = default;
};

/// A list that may have hundreds of items. Each is a LongListEntry.
class LongList : public ListView {
 public:
  static LongList* create() { return make<LongList>(); }

  /// Those beyond go from the end, and new ones come there. They know then whether they are seen, before they get their
  /// entries.
  void setItemCount(int count, const std::function<Widget*()>& make);
  void layOutItems() override;
  void update(float seconds) override;

 protected:
  void onScrolled() override;

 private:
  void tellSight();

  bool isChanging_ = false, hasMoved_ = false;
};

/// An item, or one of several in its row, that has something to show only where it is seen. It stays itself, and with
/// it its place, its entry, the focus and the way there, and what a finger holds. Outside of such a list it always
/// shows its entry.
template <class Base>
class LongListItem : public Base, public LongListEntry {
 public:
  void setSight(Sight sight) override {
    isShown_ = sight == Sight::shown;
    if (content_) content_->setVisible(isShown_);  // pictures that aren't seen aren't fetched
    if (isShown_ && isOutdated_) refresh();
    if (sight != Sight::far || !content_) return;
    std::exchange(content_, nullptr)->removeFromParent();
    isOutdated_ = true;
  }

 protected:
  /// After each change of the entry.
  void refresh() {
    isOutdated_ = !isShown_;
    if (isOutdated_) return;
    if (!content_) build(content_ = add(this, Node::create(), {}));
    showEntry();
  }
  /// Makes the nodes that showEntry() fills. They end with the content, and so do listeners that are bound to it.
  virtual void build(Node* content) = 0;
  virtual void showEntry() = 0;
  /// Else there are no such nodes.
  bool hasContent() const { return content_ != nullptr; }

 private:
  Node* content_ = nullptr;
  bool isShown_ = true, isOutdated_ = false;
};
