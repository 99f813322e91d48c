/*
 * Draws the outline with four solid bars, made once in init and then resized and moved with the
 * box.
 */
#include "ui/picture/HollowOutFrame.h"

#include "ui/Build.h"

bool HollowOutFrame::init() {
  if (!Layout::init()) return false;
  const Point anchors[] = {anchor::topLeft, anchor::bottomLeft, anchor::bottomLeft, anchor::bottomRight};
  for (size_t i = 0; i < bars_.size(); ++i)
    bars_[i] = add(this, SolidBox::create(colors::green, {}), {0, 0, anchors[i]});
  return true;
}

void HollowOutFrame::onSizeChanged() {
  Layout::onSizeChanged();
  // Until init has filled the array there is nothing to lay out.
  if (!bars_[3]) return;
  constexpr float thickness = 4;
  const Size size = getContentSize();
  for (int i : {0, 1}) bars_[i]->setContentSize(size.width, thickness);
  for (int i : {2, 3}) bars_[i]->setContentSize(thickness, size.height);
  // The other two bars stay at the origin, where init put them.
  bars_[0]->setPosition(0, size.height);
  bars_[3]->setPosition(size.width, 0);
}
