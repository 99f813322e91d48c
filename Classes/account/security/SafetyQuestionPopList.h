#pragma once

#include "account/widgets/DropDownList.h"

/// The security questions to choose from. The field's title is the chosen one, at first the first.
class SafetyQuestionPopList : public DropDownList {
 public:
  SafetyQuestionPopList(Node* parent, Button* field);

  void addQuestion(const std::string& question);
  /// Empty while there are none.
  const std::string& getQuestion() const { return chosen_; }

 private:
  void choose(const std::string& question);

  Button* const field_;
  std::string chosen_;
};
