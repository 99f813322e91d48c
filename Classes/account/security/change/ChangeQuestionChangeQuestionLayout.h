#pragma once

#include "account/security/SafetyQuestionPopList.h"
#include "account/security/change/FormLayout.h"

/// A question out of the service's list, and its answer.
class ChangeQuestionChangeQuestionLayout : public FormLayout {
 public:
  bool init() override;

 private:
  void getQuestionList();
  void confirm();
  void send();

  QuestionListItemLayout* question_ = nullptr;
  TextInput* answer_ = nullptr;
  RefPtr<SafetyQuestionPopList> list_;
};
