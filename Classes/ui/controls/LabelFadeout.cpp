/*
 * Keeps a text on one line, as wide as its box and centred in the height, whenever the box changes
 * size.
 */
#include "ui/controls/LabelFadeout.h"

#include "ui/Build.h"

bool LabelFadeout::init() {
  if (!Layout::init()) return false;
  setClippingEnabled(true);
  label_ = addText(this, "", 36, {0, 0, anchor::left});
  setContentSize(Size{2, 2});
  return true;
}

void LabelFadeout::onSizeChanged() {
  Layout::onSizeChanged();
  // The size may change before init has made the label.
  if (!label_) return;
  label_->setOneLine(getContentSize().width);
  label_->setPosition(0, getContentSize().height / 2);
}
