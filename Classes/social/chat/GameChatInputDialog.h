#pragma once

#include "ui/dialog/Dialog.h"

/// A line for the chat of a game's room. The last three stay on the device as ready phrases.
class GameChatInputDialog : public Dialog {
 public:
  using OnComplete = std::function<bool(const std::string& line)>;  ///< false keeps the dialog

  static GameChatInputDialog* create(Node* parent = nullptr) { return make<GameChatInputDialog>(parent); }
  explicit GameChatInputDialog(Node* parent = nullptr) : Dialog(parent) {}
  bool init() override;

  void setOnCompleteFunc(OnComplete onComplete) { onComplete_ = std::move(onComplete); }

 private:
  void confirm(const std::string& line);

  OnComplete onComplete_;
};
