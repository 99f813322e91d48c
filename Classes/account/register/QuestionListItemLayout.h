#pragma once

#include "ui/controls/Tile.h"

/// A security question: a row of the list, or the field that shows the chosen one.
class QuestionListItemLayout : public Tile {
 public:
  static QuestionListItemLayout* create() { return make<QuestionListItemLayout>(); }
  bool init() override;

  void setQuestion(const std::string& question) { text_->setString(question); }
  const std::string& getQuestion() const { return text_->getString(); }

 private:
  Text* text_ = nullptr;
};
