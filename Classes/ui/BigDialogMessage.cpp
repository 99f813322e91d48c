/*
 * Gives a panel dialog a long text, scrolling inside a button that takes the focus.
 */
#include "ui/BigDialogMessage.h"

#include <algorithm>

BigDialogMessage::BigDialogMessage(Node* parent, bool addDefaultButton)
    : PanelDialog(parent, {.size = {1149, 786}, .titleY = 685, .message = {99, 312, 951, 318}, .buttonsY = 43}) {
  setAddDefaultButton(addDefaultButton);
}

void BigDialogMessage::setScrollMessage(const std::string& text) {
  constexpr float lowest = 476;  // of the text's container
  // What has the focus while the text is read.
  const std::string nothing = "transparency_img.png";
  auto* reader = addButton(getContainer(), {nothing, nothing, nothing}, "", {574.5, 151, anchor::bottom, {961, 480}});

  auto* view = add(reader, ScrollView::create(), {2, 2, anchor::bottomLeft, {958, 456}});
  view->setFocusEnabled(false);
  Text* label = addText(view, text, 36, {17, 0, anchor::topLeft});
  label->setMaxLineWidth(941);
  const float height = label->getContentSize().height;
  // A text 300 high gets a container of 476 with its top at 470. One 900 high gets 900 for both,
  // so its top meets the container's.
  view->setInnerContainerSize({941, std::max(lowest, height)});
  label->setPositionY(height > lowest ? height : 470);
}
