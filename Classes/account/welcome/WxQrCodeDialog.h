#pragma once

#include "ui/dialog/Dialog.h"

/// WeChat's page with the code to scan. While it is open, the local server takes what that page brings.
class WxQrCodeDialog : public Dialog {
 public:
  static WxQrCodeDialog* create(Node* parent, const std::string& url) { return make<WxQrCodeDialog>(parent, url); }
  WxQrCodeDialog(Node* parent, std::string url) : Dialog(parent), url_(std::move(url)) {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

 private:
  const std::string url_;
};
