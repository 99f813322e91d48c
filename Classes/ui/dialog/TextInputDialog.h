#pragma once

#include "ui/dialog/Dialog.h"

class TextInput;

/// A copy of a text box near the top of the screen, where no keyboard covers it. The box gets its text at the end.
class TextInputDialog : public Dialog {
 public:
  static TextInputDialog* create(TextInput* source) { return make<TextInputDialog>(source); }
  explicit TextInputDialog(TextInput* source);
  bool init() override;
  void onEnter() override;
  void onExit() override;

 private:
  const RefPtr<TextInput> source_;
  TextInput* clone_ = nullptr;
};
