#include "account/security/SafetyQuestionPopList.h"

SafetyQuestionPopList::SafetyQuestionPopList(Node* parent, Button* field)
    : DropDownList(parent, field, {960, 397, anchor::center, {800, 540}}), field_(field) {}

void SafetyQuestionPopList::addQuestion(const std::string& question) {
  if (chosen_.empty()) choose(question);
  addChoice(addButton(nullptr, {"", "general_input_selected.png", ""}, question, {0, 0, {}, {790, 76}}),
            [this, question] { choose(question); });
}

void SafetyQuestionPopList::choose(const std::string& question) {
  field_->setTitleText(chosen_ = question);
}
