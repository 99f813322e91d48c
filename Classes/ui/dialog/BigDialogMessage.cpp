#include "ui/dialog/BigDialogMessage.h"

#include <algorithm>

#include "ui/Keys.h"
#include "ui/focus/FocusManager.h"
#include "ui/list/ScrollPage.h"

BigDialogMessage::BigDialogMessage(Node* parent, bool addDefaultButton)
    : PanelDialog(parent, {.size = {1149, 786}, .titleY = 685, .message = {99, 312, 951, 318}, .buttonsY = 43}) {
  setAddDefaultButton(addDefaultButton);
}

void BigDialogMessage::setScrollMessage(const std::string& text) {
  // What has the focus while the text is read.
  const std::string nothing = "transparency_img.png";
  Button* reader = addButton(getContainer(), {nothing, "selected_frame_no_content.png", nothing}, "",
                             {574.5, 151, anchor::bottom, {961, 480}});

  ScrollView* view = add(reader, ScrollView::create(), {2, 2, anchor::bottomLeft, {958, 456}});
  Text* label = addText(view, text, 36, {17, 0, anchor::topLeft});
  label->setMaxLineWidth(941);
  const float height = label->getContentSize().height;
  view->setInnerContainerSize({958, height});
  label->setPositionY(std::max(450.f, height));
  letKeysScroll(reader, view);
}

void BigDialogMessage::letKeysScroll(Button* reader, ScrollView* view) {
  onFocusedKey(reader, keys::up, [view] { return scrollPage(view, false); });
  onFocusedKey(reader, keys::down, [this, view] {
    if (!scrollPage(view, true) && getButtonCount() > 0) FocusManager::ChangeFocus(getButton(0));
  });
}
