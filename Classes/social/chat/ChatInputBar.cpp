#include "social/chat/ChatInputBar.h"

#include "core/text/NorvaLanguage.h"
#include "social/chat/ConversationItem.h"
#include "ui/Build.h"
#include "ui/controls/TextInput.h"
#include "ui/focus/FocusManager.h"

namespace {

constexpr float middle = 62.5;

void linkRow(std::initializer_list<Widget*> row) {
  Widget* before = nullptr;
  for (Widget* widget : row) {
    if (before) before->setRightFocusWidget(widget), widget->setLeftFocusWidget(before);
    widget->setRightFocusWidget(widget);
    before = widget;
  }
}

}  // namespace

bool ChatInputBar::init() {
  if (!Layout::init()) return false;
  setContentSize(Size{1318, 149});
  highlight_ = addNineSlice(this, "chat_message_dialog_btn_bk.png", {660, 0, anchor::bottom, {1318, 123}});
  setLit(false);
  addLine(this, {0, 123, anchor::bottomLeft, {1318, 2}});

  const auto switchTo = [this](bool voice) {
    showVoice(voice);
    FocusManager::ChangeFocus(voice ? textMode_ : voiceMode_);
  };
  voiceMode_ = addButton(this, {"chat_voice_messaget_btn_normal.png", "chat_voice_messaget_btn_select.png", ""}, "",
                         {39, middle, anchor::left}, [=] { switchTo(true); });
  voiceMode_->setName("voiceModeButton");
  textMode_ = addButton(this, {"chat_text_messaget_btn_normal.png", "chat_text_messaget_btn_select.png", ""}, "",
                        {39, middle, anchor::left}, [=] { switchTo(false); });
  text_ = addInput(this, "", {152, middle, anchor::left, {572, 75}}, {.maxLength = 100});
  text_->setReturnType(TextField::ReturnType::send);
  text_->setEventListener([this](TextInput*, TextInput::Event event) {
    if (event == TextInput::Event::returned) send_->click();
  });
  send_ = addButton(this, plainButton, tr("chat_send_lab"), {738, middle, anchor::left, {288, 128}},
                    [this] { onSend_(std::string(text_->getText())); });
  more_ = addButton(this, plainButton, tr("chat_send_more_lab"), {1020, middle, anchor::left, {288, 128}}, onMore_);
  hold_ = addButton(this, {"general_input_normal.png", "general_input_selected.png", ""}, tr("press_hold_voice_tips"),
                    {147, middle, anchor::left, {860, 85}});
  hold_->setCapInsets({10, 10, 2, 55});

  reset(false);
  return true;
}

void ChatInputBar::showVoice(bool voice) {
  for (Widget* widget : std::initializer_list<Widget*>{voiceMode_, text_, send_}) widget->setVisible(!voice);
  textMode_->setVisible(voice);
  hold_->setVisible(voice);
  if (voice)
    linkRow({textMode_, hold_, more_});
  else
    linkRow({voiceMode_, text_, send_, more_});
}

void ChatInputBar::reset(bool forAssistant) {
  clearText();
  showVoice(false);
  voiceMode_->setVisible(!forAssistant);
  more_->setVisible(!forAssistant);
  text_->setPlaceHolder(forAssistant ? tr("chat_message_placeholder") : "");
  text_->setContentSize(Size{forAssistant ? 973.f : 572.f, 75});
  text_->setPositionX(forAssistant ? 32 : 152);
  send_->setPositionX(forAssistant ? 1016 : 738);
  if (forAssistant) linkRow({text_, send_});
}

void ChatInputBar::clearText() {
  text_->setText("");
}

void ChatInputBar::takeFocus() {
  FocusManager::ChangeFocus(text_->isVisible() ? static_cast<Widget*>(text_) : hold_);
}

void ChatInputBar::setLeftNeighbour(Widget* widget) {
  voiceMode_->setLeftFocusWidget(widget);
  textMode_->setLeftFocusWidget(widget);
  if (!more_->isVisible()) text_->setLeftFocusWidget(widget);
}
