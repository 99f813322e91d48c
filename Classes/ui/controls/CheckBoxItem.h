#pragma once

#include "ui/Build.h"

/// A check box with a text beside it.
class CheckBoxItem : public Layout {
 public:
  static CheckBoxItem* create(const std::string& text, int fontSize = 36) { return make<CheckBoxItem>(text, fontSize); }
  explicit CheckBoxItem(std::string text, int fontSize = 36) : text_(std::move(text)), fontSize_(fontSize) {}
  bool init() override;

  /// By a click; setCheck calls nobody.
  void setOnChangeLisnister(std::function<void(bool)> listener) { onChange_ = std::move(listener); }
  bool isCheck() const { return ticked_; }
  /// `focused` says which look it takes until the focus comes or goes.
  void setCheck(bool ticked, bool focused = true);
  void onFocusStateChanged(bool focused) override;

 private:
  std::function<void(bool)> onChange_;
  const std::string text_;
  const int fontSize_;
  ImageView* box_ = nullptr;
  Text* label_ = nullptr;
  bool ticked_ = false;
};
