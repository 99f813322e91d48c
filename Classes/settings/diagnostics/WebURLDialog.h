#pragma once

#include "ui/dialog/Dialog.h"

/// Points the client at another web service: the build's own, one of its "TestWebURLs", or any that is typed.
class WebURLDialog : public Dialog {
 public:
  bool init() override;

 private:
  class TextInput* input_ = nullptr;
};
