#pragma once

#include "core/Base.h"

/// One line of text in a box that cuts it at its edges.
class LabelFadeout : public Layout {
 public:
  static LabelFadeout* create() { return make<LabelFadeout>(); }
  bool init() override;

  void setString(const std::string& text) { label_->setString(text); }
  void setFontSize(int size) { label_->setFontSize(static_cast<float>(size)); }
  void setColor(Color color) override { label_->setTextColor(color); }
  /// Of the whole text.
  Size getInnerLabelContentSize() const { return label_->getContentSize(); }
  // The text is cut hard whatever these are told.
  void setFadeoutPosition(float) {}
  void setFadeoutRange(float, float) {}

 protected:
  void onSizeChanged() override;

 private:
  Text* label_ = nullptr;
};
