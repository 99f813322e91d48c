/*
 * Sets up a panel for a longer text, aligned left, with a check box between the text and the
 * buttons.
 */
#include "ui/dialog/StartGameTipsDialog.h"

#include "core/text/NorvaLanguage.h"

// The size leaves room for the title from the start: the text reaches from 239 to 239 + 396 = 635,
// and the title bar begins at 684.
StartGameTipsDialog::StartGameTipsDialog(Node* parent)
    : PanelDialog(parent, {.size = {1152, 788},
                           .titleY = 684,
                           .message = {81, 239, 987, 396},
                           .buttonsY = 70,
                           .messageFontSize = 30,
                           .messageAlignment = HorizontalAlignment::left}) {}

bool StartGameTipsDialog::init() {
  if (!PanelDialog::init()) return false;
  // Only after the base class's init(), which makes the container.
  checkBox =
      add(getContainer(), CheckBoxItem::create(tr("gameinfo_startgame_tips_notips_lab")), {81, 134, anchor::left});
  return true;
}
