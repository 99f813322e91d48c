#pragma once

#include "account/security/ChangeScene.h"
#include "account/security/Proof.h"

/// Sets the security question of an account that has none, after a code if the service wants one.
class ChangeQuestionScene : public ChangeScene {
 public:
  bool init() override;
  void setCheckInfo(Proof proof);
};
