#pragma once

#include "ui/Build.h"

/// A text that scrolls when it is higher than its box.
class ScrollingText : public ScrollView {
 public:
  /// Gives whether it is.
  bool setText(const std::string& text, float fontSize) {
    const Size box = getContentSize();
    removeAllChildren();
    Text* label = addText(this, "", fontSize, {6, 0, anchor::topLeft});
    label->setMaxLineWidth(box.width - 24);
    label->setString(text);
    setInnerContainerSize({box.width, label->getContentSize().height});
    label->setPositionY(getInnerContainerSize().height);
    jumpToTop();
    return label->getContentSize().height > box.height;
  }
};
