#pragma once

#include "core/Base.h"

/// Question marks that explain something in a bubble, one at a time: while they have the focus, or after a click.
class QuestionTips : public Layer {
 public:
  bool init() override;
  void addTip(Point mark, const std::string& text, Point bubble, bool below);

 private:
  struct Tip {
    Button* mark;
    Node* bubble;
  };
  /// Of this mark alone; null for none.
  void showBubble(const Widget* mark);

  std::vector<Tip> tips_;
};
