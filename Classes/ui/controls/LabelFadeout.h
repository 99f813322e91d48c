#pragma once

#include "core/Base.h"

/// One line of text, shortened to the width of its box.
class LabelFadeout : public Layout {
 public:
  static LabelFadeout* create() { return make<LabelFadeout>(); }
  bool init() override;

  void setString(const std::string& text) { label_->setString(text); }
  void setFontSize(int size) { label_->setFontSize(static_cast<float>(size)); }
  void setColor(Color color) override { label_->setTextColor(color); }
  /// Of what shows: never wider than the box.
  Size getInnerLabelContentSize() const { return label_->getContentSize(); }
  // The text ends with dots whatever these are told.
  void setFadeoutPosition(float) {}
  void setFadeoutRange(float, float) {}

 protected:
  void onSizeChanged() override;

 private:
  Text* label_ = nullptr;
};
