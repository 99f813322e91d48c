#pragma once

#include "core/Base.h"

/// A strip of widgets that the user drags, and that comes to rest with one of them in the middle. That one is larger
/// and clearer than the others.
class GalleryStrip : public Layout {
 public:
  using OnCentred = std::function<void(int index, Widget* widget)>;

  /// A widget of the strip, and what happens when the gallery goes to it.
  struct Item : Ref {
    static Item* create(Widget* widget, OnCentred onCentred = {}) { return make<Item>(widget, std::move(onCentred)); }
    Item(Widget* widget, OnCentred onCentred) : widget(widget), onCentred(std::move(onCentred)) {}
    bool init() { return true; }

    const RefPtr<Widget> widget;
    const OnCentred onCentred;
  };

  bool init() override;

  /// Indexes beyond the end append.
  void addItem(int index, Widget* widget, OnCentred onCentred = {}) { addItem(index, Item::create(widget, onCentred)); }
  void addItem(int index, Item* item);
  void removeItem(int index);
  /// Without a call to the scroll-change callback.
  void removeAllItems();

  int getItemCount() const { return static_cast<int>(items_.size()); }
  /// The one that the gallery rests on, or is on its way to.
  int getCurItemIndex() const { return current_; }
  Item* getItemAtIndex(int index) const;
  int getIndexByWidget(const Widget* widget) const;
  int getIndexByItem(const Item* item) const { return item ? getIndexByWidget(item->widget.get()) : -1; }
  static GalleryStrip* getGalleryByWidget(const Widget* widget);
  static GalleryStrip* getGalleryByItem(const Item* item) {
    return item ? getGalleryByWidget(item->widget.get()) : nullptr;
  }

  /// The item's handler and the scroll-change callback run at once. Without a duration the strip stays where it is.
  void scrollTo(int index, float seconds);
  void scrollToPrev(float seconds);
  void scrollToNext(float seconds);
  void setScrollChangeCallback(OnCentred callback) { onChange_ = std::move(callback); }
  /// Of the strip, along the axis.
  void setScrollPosition(float position);
  float getScrollPosition() const { return along(strip_->getPosition()); }

  // From the middle to `range` of an item's length away, an item goes from its largest to its smallest.
  void setScaleMin(float x, float y) { scaleMin_ = {std::max(x, 0.f), std::max(y, 0.f)}; }
  void setScaleMax(float x, float y) { scaleMax_ = {std::max(x, 0.f), std::max(y, 0.f)}; }
  void setOpacityMin(uint8_t opacity) { opacityMin_ = opacity; }
  void setOpacityMax(uint8_t opacity) { opacityMax_ = opacity; }
  void setRange(float range) { range_ = std::max(range, 0.f); }

  /// While this widget has the focus, the keys along the strip go from item to item: the gallery itself, or a button
  /// over its middle.
  void turnWithKeysOf(Widget* widget);
  void allDefocus();

  void onEnter() override;
  void onExit() override;
  void update(float seconds) override;

 protected:
  explicit GalleryStrip(bool vertical) : vertical_(vertical) {}

  bool onTouchBegan(const Touch& touch, Event& event) override;
  void onTouchMoved(const Touch& touch, Event& event) override;
  void onTouchEnded(const Touch& touch, Event& event) override;
  void onTouchCancelled(const Touch& touch, Event& event) override;

 private:
  float along(Point point) const { return vertical_ ? point.y : point.x; }
  float along(Size size) const { return vertical_ ? size.height : size.width; }
  float middle() const { return along(getContentSize()) / 2; }
  /// Of a widget, in the strip.
  float centre(const Widget* widget) const;
  float getScrollDestination(int index) const;
  int indexAt(float position) const;
  void moveStrip(float position);
  void placeItems();
  void showDistances() const;

  const bool vertical_;
  bool removingAll_ = false;
  Handler<int, Widget*> onChange_;
  Layout* strip_ = nullptr;
  std::vector<RefPtr<Item>> items_;  // from below, or from the left
  int current_ = 0;

  // The strip's way to the current item, evenly slower and slower.
  float duration_ = 0;
  float elapsed_ = 0;
  float direction_ = 0;
  float startSpeed_ = 0;
  float deceleration_ = 0;

  Point scaleMin_{1, 1}, scaleMax_{1.1f, 1.1f};
  uint8_t opacityMin_ = 200, opacityMax_ = 255;
  float range_ = 0.5f;
  float stripStart_ = 0;  // when the touch began
  Point touchStart_;
};

class VerticalGallery : public GalleryStrip {
 public:
  static VerticalGallery* create() { return make<VerticalGallery>(); }
  VerticalGallery() : GalleryStrip(true) {}
};

class HorizontalGallery : public GalleryStrip {
 public:
  HorizontalGallery() : GalleryStrip(false) {}
};
