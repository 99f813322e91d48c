#pragma once

#include "ui/dialog/Dialog.h"

/// Where the phone's app is to be had.
class NorvaTaoBaoDialog : public Dialog {
 public:
  using Dialog::Dialog;
  bool init() override;
};

/// The client's address as a QR code, for a phone that doesn't find it by itself.
class HelperQRDialog : public Dialog {
 public:
  using Dialog::Dialog;
  bool init() override;
};

std::string helperDownloadPage();
/// That page; after its "#" the app reads address, port and name.
std::string helperQrText(const std::string& address, int port, const std::string& deviceName);
