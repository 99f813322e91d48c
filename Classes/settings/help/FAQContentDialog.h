#pragma once

#include "ui/dialog/Dialog.h"

/// The answer to a question, and whether it has helped.
class FAQContentDialog : public Dialog {
 public:
  using Dialog::Dialog;
  bool init() override;
  void onExit() override;
  void setTitleContent(int question, const std::string& title, const std::string& url);

 private:
  enum Vote { none, useful, notUseful };
  void showThanks(Vote vote);

  int question_ = 0;
  Vote vote_ = none;
  Text* title_ = nullptr;
  WebView* page_ = nullptr;
  Layout* votes_ = nullptr;
  Text* thanks_ = nullptr;
  Button* advise_ = nullptr;
};
