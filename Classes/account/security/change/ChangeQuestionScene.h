#pragma once

#include "account/security/Proof.h"
#include "account/security/change/ChangeScene.h"

/// Sets the security question of an account that has none, after a code if the service wants one.
class ChangeQuestionScene : public ChangeScene {
 public:
  bool init() override;
  void setCheckInfo(Proof proof);
};
