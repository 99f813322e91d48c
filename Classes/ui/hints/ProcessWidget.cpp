/*
 * Makes the progress display for a type, or null for an unknown one. The strip keeps a fraction
 * and derives the places of its three parts from that and its size, so both setPercent and a
 * change of size end in onSizeChanged. The shade just loops an animation.
 */
#include "ui/hints/ProcessWidget.h"

#include "ui/Build.h"

ProcessWidget* ProcessWidget::create(int type) {
  switch (type) {
    case PROCESS_STRIP_HORIZONTAL:
      return make<StripHorizontalProcessWidget>();
    case PROCESS_SHADE:
      return make<NorvaShadeProcessWidget>();
    default:
      return nullptr;
  }
}

bool StripHorizontalProcessWidget::init() {
  if (!ProcessWidget::init()) return false;
  background_ = addNineSlice(this, "process_strip_horizontal_background.png", {0, 0, anchor::left});
  process_ = addNineSlice(this, "process_strip_horizontal_process.png", {0, 0, anchor::left}, Rect(10, 0, 55, 22));
  light_ = addPicture(this, "process_strip_horizontal_process_light.png", {});
  for (int tag = 0; Node * part : {background_, process_, light_}) part->setTag(++tag);
  // Comes after the parts are made, as the layout needs them.
  setContentSize(Size{250, 65});
  return true;
}

void StripHorizontalProcessWidget::setPercent(float fraction) {
  fraction_ = fraction;
  onSizeChanged();
}

void StripHorizontalProcessWidget::onSizeChanged() {
  ProcessWidget::onSizeChanged();
  // The light is made last, so once it is there the other two are as well.
  if (!light_) return;
  const Size size = getContentSize();
  // The fraction runs from 0 to 1 and isn't clamped. At a width of 250 and 0.5, 97.5 is filled:
  // the bar is 117.5 wide and the light stands at 107.5.
  const float middle = size.height / 2, filled = (size.width - 55) * fraction_;
  background_->setContentSize(size.width - 25, 32);
  background_->setPosition(0, middle);
  process_->setContentSize(20 + filled, 22);
  process_->setPosition(5, middle);
  light_->setPosition(10 + filled, middle - 1);
}

bool NorvaShadeProcessWidget::init() {
  if (!ProcessWidget::init()) return false;
  setContentSize(Size{300, 220});
  // Without the animation's file the widget is still made, but stays empty.
  if (const SceneFile animation = SceneFile::load("LoadingLayer.csb"); animation.node) {
    addChild(animation.node);
    animation.timeline->play(0, 43, true);
  }
  return true;
}
