#pragma once

#include "ui/dialog/Dialog.h"

class AnyImageView;

/// Binds the user's WeChat: by a QR code for another device, or through the app on this one. Asks the service until
/// either has worked.
class SafetyBindWechatDialog : public Dialog {
 public:
  using Dialog::Dialog;
  bool init() override;

 private:
  void getWechatQrImg();
  void bindWechat(const std::string& code);
  void getBindResult();
  void askAgainSoon();

  AnyImageView* qrCode_ = nullptr;
  bool hasAsked_ = false;   // the app
  std::string weChatCode_;  // that the app gave last
};
