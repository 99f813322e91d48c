/*
 * Draws the experience as a filled bar with the figures on top.
 */
#include "account/profile/LevelBar.h"

#include "ui/Build.h"

bool LevelBar::init() {
  if (!ImageView::init()) return false;
  constexpr Size size{354, 32};
  loadTexture("user_exp_background.png");
  setNineSlice(true);
  setContentSize(size);
  bar_ = add(this, LoadingBar::create(), {0, 0, anchor::bottomLeft, size});
  bar_->setNineSlice(true);
  figures_ = addText(this, "", 26, {177, 16}, {224, 126, 16, 255});
  figures_->enableShadow(Color::black, {1, -1});
  return true;
}

void LevelBar::show(const LevelProgress& progress, float leastPercent) {
  // At exactly 5 percent it is still the short picture.
  bar_->loadTexture(progress.percent > 5 ? fill_ : shortFill_);
  // With 1 percent and a least of 3 the bar shows 3, while the figures keep the true progress.
  bar_->setPercent(std::max(progress.percent, leastPercent));
  figures_->setString(progress.figures());
}
