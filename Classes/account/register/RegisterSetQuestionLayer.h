#pragma once

#include "account/register/RegisterBaseLayer.h"
#include "account/widgets/DropDownList.h"

class QuestionListItemLayout;

/// After a registration: the user picks a security question and answers it.
class RegisterSetQuestionLayer : public RegisterBaseLayer {
 public:
  explicit RegisterSetQuestionLayer(RegisterScene* scene) : RegisterBaseLayer(scene) {}
  bool init() override;

 private:
  void getQuestionList();
  void addQuestion(const std::string& question);
  void confirm();
  void SetQuestion();

  QuestionListItemLayout* question_ = nullptr;
  TextInput* answer_ = nullptr;
  RefPtr<DropDownList> list_;
};
