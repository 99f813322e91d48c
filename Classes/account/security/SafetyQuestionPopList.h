#pragma once

#include "account/register/QuestionListItemLayout.h"
#include "account/widgets/DropDownList.h"
#include "protocol/WebProtocol4.h"

/// The service's security questions, below the field that shows the chosen one: at first the first.
class SafetyQuestionPopList : public DropDownList {
 public:
  /// Null when the service has none.
  static SafetyQuestionPopList* create(Node* parent, QuestionListItemLayout* field,
                                       const ptc::GetQuestionList::response& reply);
  using DropDownList::DropDownList;
};

/// That field, in the middle of the screen with its lower edge at this height.
QuestionListItemLayout* addQuestionField(Node* parent, float y);
