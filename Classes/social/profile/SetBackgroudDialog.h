#pragma once

#include "protocol/WebProtocol8.h"
#include "ui/dialog/DialogMessage.h"

/// Takes a photo of the user's as the background of all screens, or the usual one again.
class SetBackgroudDialog : public DialogMessage {
 public:
  bool init() override;

 private:
  void SetDefaultBackgroud();
  void pickPhoto();
  void upload(const std::string& path);
  void take(const ptc::SetBackgourd::response& reply);
};
