#pragma once

#include <array>

#include "ui/dialog/Dialog.h"

/// A room's password is up to five of the symbols A, B, X and Y, so that a gamepad can type it. So can the keyboard's
/// letters and the buttons here.
class RoomPasswdInputDialog : public Dialog {
 public:
  using OnComplete = std::function<void(bool confirmed, const std::string& password)>;

  static RoomPasswdInputDialog* create(const std::string& password, const std::string& confirmTitle) {
    return make<RoomPasswdInputDialog>(password, confirmTitle);
  }
  RoomPasswdInputDialog(std::string password, std::string confirmTitle)
      : password_(std::move(password)), confirmTitle_(std::move(confirmTitle)) {}
  bool init() override;

  /// Called once, however the dialog is dismissed.
  void setOnPasswdCompleteFunc(OnComplete onComplete) { onComplete_ = std::move(onComplete); }

 private:
  void type(char symbol);
  void updatePasswd();

  std::string password_;
  const std::string confirmTitle_;
  OnComplete onComplete_;
  bool confirmed_ = false;
  std::array<ImageView*, 5> slots_{};
  Button* confirm_ = nullptr;
};
