#pragma once

#include "account/register/RegisterBaseLayer.h"

/// The step after a code was sent: the user types it, and a password.
class RegisterSetPwdLayer : public RegisterBaseLayer {
 public:
  RegisterSetPwdLayer(RegisterScene* scene, std::string account, bool recovery)
      : RegisterBaseLayer(scene), account_(std::move(account)), recovery_(recovery) {}
  bool init() override;

 private:
  CodeFor purpose() const;
  void addButtons();
  void resend();
  /// Tells the user what is wrong.
  bool checkEntries() const;
  void askForInviteCode();
  void VerifyCode(const std::string& inviteCode);
  void completed(bool invited);
  void offerNextSteps();

  const std::string account_;
  const bool recovery_;
  TextInput* code_ = nullptr;
  TextInput* password_ = nullptr;
  ResendButton* resend_ = nullptr;
  bool registered_ = false;  // from then on the buttons only offer the next steps
};
