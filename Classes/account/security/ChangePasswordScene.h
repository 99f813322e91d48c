#pragma once

#include "account/security/ChangeScene.h"
#include "account/security/Proof.h"

/// Sets a new password: with the old one, or for who has forgotten that with another proof.
class ChangePasswordScene : public ChangeScene {
 public:
  bool init() override;

 private:
  void resetWith(Proof proof);
};
