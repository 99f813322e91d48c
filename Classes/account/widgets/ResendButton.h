#pragma once

#include "ui/Build.h"

/// Asks for a verification code, and after one was sent counts down until the next may be asked for.
class ResendButton : public Button {
 public:
  /// Of the seconds that are left; 0 when it can be clicked again.
  using Title = std::function<std::string(int seconds)>;

  ResendButton(int seconds, Title title) : seconds_(seconds), title_(std::move(title)) {}

  void startCountdown();
  void stopCountdown() { showLeft(0); }

 private:
  void showLeft(int seconds);

  const int seconds_;
  const Title title_;
};

ResendButton* addResendButton(Node* parent, const Place& place, float fontSize, int seconds, ResendButton::Title title,
                              OnClick onClick);
