#include "ui/dialog/PanelDialog.h"

#include "core/text/NorvaLanguage.h"

bool PanelDialog::init() {
  if (!Dialog::init()) return false;
  container_ = addFrame(this, measures_.size);
  setOnShowListener([this](Dialog*) {
    if (buttons_.empty() && addDefaultButton_) setButton(tr("common_sure"), true);
    DoLayout();
    return true;
  });
  return true;
}

void PanelDialog::setTitle(const std::string& title) {
  if (auto* text = static_cast<Text*>(container_->getChildByTag(PANEL_TITLE))) return text->setString(title);
  if (measures_.heightWithTitle > 0) {
    const Size size{measures_.size.width, measures_.heightWithTitle};
    container_->setContentSize(size);
    container_->getChildByTag(PANEL_BACKGROUND)->setContentSize(size);
  }
  addTitleBar(container_, title, measures_.titleY);
}

void PanelDialog::setMessage(const std::string& message) {
  if (auto* text = static_cast<Text*>(container_->getChildByTag(PANEL_MESSAGE))) return text->setString(message);
  const Rect& box = measures_.message;
  addText(container_, message, measures_.messageFontSize, {box.x, box.y, anchor::bottomLeft, box.size()}, Color::white,
          measures_.messageAlignment)
      ->setTag(PANEL_MESSAGE);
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
  for (const int tag : {PANEL_TITLE, PANEL_MESSAGE})
    if (auto* text = static_cast<Text*>(container_->getChildByTag(tag))) text->setString("");
  for (Button* button : buttons_) button->removeFromParent();
  buttons_.clear();
}
