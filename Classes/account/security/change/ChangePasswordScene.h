#pragma once

#include "account/security/Proof.h"
#include "account/security/change/ChangeScene.h"

/// Sets a new password: with the old one, or for who has forgotten that with another proof.
class ChangePasswordScene : public ChangeScene {
 public:
  bool init() override;

 private:
  void resetWith(Proof proof);
};
