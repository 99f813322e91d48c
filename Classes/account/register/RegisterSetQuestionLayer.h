#pragma once

#include "account/register/RegisterBaseLayer.h"
#include "account/security/SafetyQuestionPopList.h"

/// After a registration: the user picks a security question and answers it.
class RegisterSetQuestionLayer : public RegisterBaseLayer {
 public:
  explicit RegisterSetQuestionLayer(RegisterScene* scene) : RegisterBaseLayer(scene) {}
  bool init() override;

 private:
  void getQuestionList();
  void confirm();
  void SetQuestion();

  QuestionListItemLayout* question_ = nullptr;
  TextInput* answer_ = nullptr;
  RefPtr<SafetyQuestionPopList> list_;
};
