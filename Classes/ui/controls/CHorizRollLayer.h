#pragma once

#include "ui/controls/Tile.h"
#include "ui/list/AdvSetEntity.h"

/// The row of a setting: its title on the left, on the right the choice between two arrows. The arrows, a swipe, and
/// the left and right keys while it has the focus go through the choices.
class CHorizRollLayer : public Tile {
 public:
  static CHorizRollLayer* create() { return make<CHorizRollLayer>(); }
  bool init() override;

  /// Starts with the setting's default choice, without a word to its callback.
  void setData(const AdvSetEntity* entity);
  void setPageChangeCallBack(AdvSetEntity::PageCallback callback) { pageChanged_ = std::move(callback); }

  void left();
  void right();
  void setCurrentPagePostion(int page);  ///< at once
  void setPagePostion(int page);         ///< scrolls there
  /// Dims the arrow behind which no choice lies.
  void GoneLeftOrRithBtn();

  // The look with the focus or under a finger, and without.
  void LayoutZoomIn();
  void LayoutZoomOut();

 protected:
  void onTouchEnded(const Touch& touch, Event& event) override;

 private:
  void pageTurned();

  Text* title_ = nullptr;
  Text* description_ = nullptr;
  Button* leftArrow_ = nullptr;
  Button* rightArrow_ = nullptr;
  PageView* pages_ = nullptr;
  ImageView* highlight_ = nullptr;
  AdvSetEntity::PageCallback pageChanged_;
};
