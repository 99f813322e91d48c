#pragma once

#include "core/Base.h"
#include "input/virtual/ControllerLayout.h"
#include "input/virtual/GameControllerDef.h"

/// What all widgets of the on-screen controller share: their item of the layout, their state, and the finger.
class GameControlWidgetState : public ImageView {
 public:
  using ControlState = GameControllerDef::ControlState;
  using Listener = std::function<void(GameControllerDef::OBJECT, GameControllerDef::EVENT, float value)>;

  /// Of the item's type, in its place.
  static GameControlWidgetState* create(const LayoutItem& item);
  explicit GameControlWidgetState(LayoutItem item) : item_(std::move(item)) {}
  bool init() override;

  const LayoutItem& item() const { return item_; }
  bool is(LayoutItem::Type type, const char* name) const { return item_.type == type && item_.name == name; }
  /// Takes the item's place and size, and hides if that does; otherwise it gets this state.
  void put(const LayoutItem& item, ControlState state);
  /// The item as the widget is now.
  virtual LayoutItem describe() const;

  ControlState getState() const { return state_; }
  void setState(ControlState state);
  virtual void configure(const WidgetControlParameter& settings);
  /// Touch mode swaps the right stick for its button.
  bool isSwappedOut() const { return swappedOut_; }

  float getSizeFactor() const { return item_.mscale; }
  void resize(float step);

  void setListener(Listener listener) { listener_ = std::move(listener); }
  /// A finger lands on it while the layout is edited.
  void setOnSelect(std::function<void(GameControlWidgetState*)> select) { onSelect_ = std::move(select); }

 protected:
  // The finger, while the widget is played.
  virtual void fingerLanded(Point /*point*/) {}
  virtual void fingerMoved(Point /*point*/) {}
  virtual void fingerLifted() {}
  /// Shows state and finger. At rest the pictures have the layout's opacity.
  virtual void updateLook() {}

  void report(GameControllerDef::OBJECT object, GameControllerDef::EVENT event, float value) const;
  void reportPress(GameControllerDef::OBJECT object, bool pressed) const;
  void show(ImageView* view, const std::string& role) const;
  /// A picture that follows the widget's size: its middle and its size are fractions of that.
  ImageView* addPart(Point center, float size);
  uint8_t restOpacity() const { return opacity_; }
  bool isHeld() const { return held_; }
  void hold(Point point);
  void letGo();

  bool onTouchBegan(const Touch& touch, Event&) override;
  void onTouchMoved(const Touch& touch, Event&) override;
  void onTouchEnded(const Touch&, Event&) override { letGo(); }
  void onTouchCancelled(const Touch&, Event&) override { letGo(); }
  void onSizeChanged() override;
  void onExit() override;

 private:
  struct Part {
    ImageView* view;
    Point center;
    float size;
  };

  LayoutItem item_;
  std::vector<Part> parts_;
  Listener listener_;
  std::function<void(GameControlWidgetState*)> onSelect_;
  ControlState state_ = GameControllerDef::PLAY;
  uint8_t opacity_ = 255;
  bool swappedOut_ = false;
  bool held_ = false;
};
