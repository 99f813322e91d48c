#pragma once

#include "ui/dialog/Dialog.h"

/// A spinner with a line of text. Stays until whoever opened it dismisses it.
class LoadingDialog : public Dialog {
 public:
  /// The spinner stands in the middle of the size.
  static LoadingDialog* create(Node* parent = nullptr, Size size = Director::designSize) {
    return make<LoadingDialog>(parent, size);
  }
  explicit LoadingDialog(Node* parent = nullptr, Size size = Director::designSize) : Dialog(parent), size_(size) {}
  bool init() override;

  void setText(const std::string& text) { label_->setString(text); }

 private:
  const Size size_;
  Text* label_ = nullptr;
};
