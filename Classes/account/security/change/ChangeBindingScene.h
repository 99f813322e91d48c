#pragma once

#include "account/security/Proof.h"
#include "account/security/change/ChangeScene.h"

/// Binds another phone or address: first the proof with the new one, then the code that was sent to that.
class ChangeBindingScene : public ChangeScene {
 public:
  bool init() override;
  void setCheckSetInfo(Proof checkType, Change setType);

 private:
  void goBack();
  void bind(Change setType, const std::string& account);

  bool codeSent_ = false;
};
