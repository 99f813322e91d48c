/*
 * Builds an empty panel in init() and lets the setters fill it. Title and message are found again
 * by their tags, so a second call changes the text and adds nothing. Buttons gather in buttons_ in
 * the order of the calls and get their places in the show listener, because the row depends on how
 * many there are.
 */
#include "ui/dialog/PanelDialog.h"

#include "core/text/NorvaLanguage.h"
#include "ui/Keys.h"
#include "ui/focus/PressRules.h"
#include "ui/list/ScrollPage.h"

bool PanelDialog::init() {
  if (!Dialog::init()) return false;
  container_ = addFrame(this, measures_.size);
  setOnShowListener([this](Dialog*) {
    // Before the count and the layout, so that the default button gets its place in the row like
    // the others.
    if (buttons_.empty() && addDefaultButton_) setButton(tr("common_sure"), true);
    if (buttons_.size() > 1) noteQuestion();
    DoLayout();
    return true;
  });
  return true;
}

void PanelDialog::setTitle(const std::string& title) {
  if (auto* text = static_cast<Text*>(container_->getChildByTag(PANEL_TITLE))) return text->setString(title);
  // The panel grows once, with its first title: a DialogMessage from 500 to 577. A height of 0, as
  // in StartGameTipsDialog, leaves the size as it is.
  if (measures_.heightWithTitle > 0) {
    const Size size{measures_.size.width, measures_.heightWithTitle};
    container_->setContentSize(size);
    container_->getChildByTag(PANEL_BACKGROUND)->setContentSize(size);
  }
  addTitleBar(container_, title, measures_.titleY);
}

void PanelDialog::setMessage(const std::string& message) {
  const Rect& box = measures_.message;
  const Place place{box.x, box.y, anchor::bottomLeft, box.size()};
  auto* text = static_cast<Text*>(container_->getChildByTag(PANEL_MESSAGE));
  if (!text) {
    text = addText(container_, "", measures_.messageFontSize, place, Color::white, measures_.messageAlignment);
    text->setTag(PANEL_MESSAGE);
  }
  text->setString(message);

  // Known only after the text is set. A text that does not fit is hidden, and a scrolling one
  // takes its place; that is made for the first long message and used again for later ones.
  const bool isLong = text->getLayout().cut;
  text->setVisible(!isLong);
  if (isLong && !longMessage_) {
    longMessage_ = add(container_, make<ScrollingText>(), place);
    onKey(longMessage_, keys::up | keys::down,
          [view = longMessage_](int key) { return scrollPage(view, keys::down.contains(key)); });
  }
  if (longMessage_) {
    longMessage_->setVisible(isLong);
    // Emptied for a short message, so that the hidden view does not hold on to an old text.
    longMessage_->setText(isLong ? message : "", measures_.messageFontSize);
  }
}

Button* PanelDialog::setButton(const std::string& text, OnClick onClick, bool takeFocus) {
  Button* button = makeDialogButton(text, std::move(onClick));
  addToRow(container_, buttons_, button, takeFocus);
  return button;
}

NorvaButton* PanelDialog::setNorvaButton(const std::string& text, OnClick onClick, bool takeFocus) {
  NorvaButton* button = makeDialogButton<NorvaButton>(text, std::move(onClick));
  addToRow(container_, buttons_, button, takeFocus);
  return button;
}

void PanelDialog::DoLayout() {
  placeInRow(buttons_, container_->getContentSize().width, measures_.buttonsY);
}

void PanelDialog::reset() {
  // The title bar stays with an empty text, and the panel keeps the height it has grown to.
  if (auto* title = static_cast<Text*>(container_->getChildByTag(PANEL_TITLE))) title->setString("");
  if (container_->getChildByTag(PANEL_MESSAGE)) setMessage("");
  for (Button* button : buttons_) button->removeFromParent();
  // The list holds plain pointers, so it must not outlast the buttons. Being empty, it also lets
  // the next showing add the default button again.
  buttons_.clear();
}
