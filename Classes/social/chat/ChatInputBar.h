#pragma once

#include "core/Base.h"

class TextInput;

/// The foot of a conversation: a text to type or a button to hold, and the way to the "more" menu.
class ChatInputBar : public Layout {
 public:
  using OnSend = std::function<void(const std::string& text)>;

  static ChatInputBar* create(OnSend onSend, std::function<void()> onMore) {
    return make<ChatInputBar>(std::move(onSend), std::move(onMore));
  }
  ChatInputBar(OnSend onSend, std::function<void()> onMore) : onSend_(std::move(onSend)), onMore_(std::move(onMore)) {}
  bool init() override;

  /// Ready for typing. The assistant gets texts only.
  void reset(bool forAssistant, const std::string& text = "");
  std::string getText() const;
  void clearText();
  void takeFocus();
  void setLit(bool lit) { inputBackground_->setVisible(lit); }
  void setLeftNeighbour(Widget* widget);
  Button* getHoldButton() const { return holdButton_; }

 private:
  void showVoice(bool voice);

  const OnSend onSend_;
  const std::function<void()> onMore_;
  ImageView* inputBackground_ = nullptr;
  TextInput* textInput_ = nullptr;
  Button *voiceModeButton_ = nullptr, *textModeButton_ = nullptr, *holdButton_ = nullptr, *sendButton_ = nullptr,
         *moreButton_ = nullptr;
};
