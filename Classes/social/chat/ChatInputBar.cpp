/*
 * Lays out the foot of a conversation and switches it between typing and voice. The widgets are
 * made once in init; showVoice decides which of them show and links those for moves of the focus,
 * and reset returns to typing in the shape that the partner needs. Text leaves by one path: the
 * field's return key clicks the send button, which hands the current text to the owner. The field
 * is not emptied by that; the owner calls clearText. After reset the owner must call
 * setLeftNeighbour.
 */
#include "social/chat/ChatInputBar.h"

#include "core/text/NorvaLanguage.h"
#include "social/chat/ConversationItem.h"
#include "ui/Build.h"
#include "ui/controls/TextInput.h"
#include "ui/focus/FocusManager.h"

namespace {

constexpr float middle = 62.5;

// Leaves the first widget's left link alone, so the neighbour set from outside survives a change
// of mode.
void linkRow(std::initializer_list<Widget*> row) {
  Widget* before = nullptr;
  for (Widget* widget : row) {
    if (before) before->setRightFocusWidget(widget), widget->setLeftFocusWidget(before);
    // The next pass overwrites this for all but the last widget, which keeps itself as its right
    // neighbour.
    widget->setRightFocusWidget(widget);
    before = widget;
  }
}

}  // namespace

bool ChatInputBar::init() {
  if (!Layout::init()) return false;
  setContentSize(Size{1318, 149});
  inputBackground_ = addNineSlice(this, "chat_message_dialog_btn_bk.png", {660, 0, anchor::bottom, {1318, 123}});
  setLit(false);
  addLine(this, {0, 123, anchor::bottomLeft, {1318, 2}});

  const auto switchTo = [this](bool voice) {
    showVoice(voice);
    FocusManager::ChangeFocus(voice ? textModeButton_ : voiceModeButton_);
  };
  voiceModeButton_ = addButton(this, {"chat_voice_messaget_btn_normal.png", "chat_voice_messaget_btn_select.png", ""},
                               "", {39, middle, anchor::left}, [=] { switchTo(true); });
  voiceModeButton_->setName("voiceModeButton");
  textModeButton_ = addButton(this, {"chat_text_messaget_btn_normal.png", "chat_text_messaget_btn_select.png", ""}, "",
                              {39, middle, anchor::left}, [=] { switchTo(false); });
  textInput_ = addInput(this, "", {152, middle, anchor::left, {572, 75}}, {.maxLength = 100});
  textInput_->setReturnType(TextField::ReturnType::send);
  textInput_->setDarkensRest(false);  // the messages stay readable
  textInput_->setEventListener([this](TextInput*, TextInput::Event event) {
    if (event == TextInput::Event::returned) sendButton_->click();
  });
  sendButton_ = addButton(this, plainButton, tr("chat_send_lab"), {738, middle, anchor::left, {288, 128}},
                          [this] { onSend_(getText()); });
  moreButton_ =
      addButton(this, plainButton, tr("chat_send_more_lab"), {1020, middle, anchor::left, {288, 128}}, onMore_);
  holdButton_ = addButton(this, {"general_input_normal.png", "general_input_selected.png", ""},
                          tr("press_hold_voice_tips"), {147, middle, anchor::left, {860, 85}});
  holdButton_->setCapInsets({10, 10, 2, 55});

  // Must stay last, as it moves and links the widgets made above.
  reset(false);
  return true;
}

void ChatInputBar::showVoice(bool voice) {
  for (Widget* widget : std::initializer_list<Widget*>{voiceModeButton_, textInput_, sendButton_})
    widget->setVisible(!voice);
  textModeButton_->setVisible(voice);
  holdButton_->setVisible(voice);
  if (voice)
    linkRow({textModeButton_, holdButton_, moreButton_});
  else
    linkRow({voiceModeButton_, textInput_, sendButton_, moreButton_});
}

void ChatInputBar::reset(bool forAssistant, const std::string& text) {
  textInput_->setText(text);
  showVoice(false);
  // After showVoice, which has just made this button visible.
  voiceModeButton_->setVisible(!forAssistant);
  moreButton_->setVisible(!forAssistant);
  textInput_->setPlaceHolder(forAssistant ? tr("chat_message_placeholder") : "");
  // With the assistant the field spans 32 to 1005 and the send button starts at 1016; otherwise it
  // spans 152 to 724, with the button at 738.
  textInput_->setContentSize(Size{forAssistant ? 973.f : 572.f, 75});
  textInput_->setPositionX(forAssistant ? 32 : 152);
  sendButton_->setPositionX(forAssistant ? 1016 : 738);
  if (forAssistant) linkRow({textInput_, sendButton_});
}

std::string ChatInputBar::getText() const {
  return textInput_->getText();
}

void ChatInputBar::clearText() {
  textInput_->setText("");
}

void ChatInputBar::takeFocus() {
  FocusManager::ChangeFocus(textInput_->isVisible() ? static_cast<Widget*>(textInput_) : holdButton_);
}

void ChatInputBar::setLeftNeighbour(Widget* widget) {
  voiceModeButton_->setLeftFocusWidget(widget);
  textModeButton_->setLeftFocusWidget(widget);
  // A hidden "more" button means the assistant's shape. The field then comes first in the row, but
  // its left link still leads to the hidden mode button.
  if (!moreButton_->isVisible()) textInput_->setLeftFocusWidget(widget);
}
