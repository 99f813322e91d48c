#pragma once

#include "ui/dialog/Dialog.h"

/// Explains a screen at the first visit, in pictures that fill the screen. A click or the right key leads to the next,
/// and after the last one back to the screen; the left key leads back.
class PictureGuide : public Dialog {
 public:
  /// `setDue` gets false when the guide is closed.
  PictureGuide(std::vector<std::string> pictures, std::function<void(bool)> setDue)
      : pictures_(std::move(pictures)), setDue_(std::move(setDue)) {}
  bool init() override;

 private:
  void turnTo(size_t index);

  const std::vector<std::string> pictures_;
  const std::function<void(bool)> setDue_;
  ImageView* picture_ = nullptr;
  size_t shown_ = 0;
};

template <class Guide>
void showGuideIf(bool due, Node* owner) {
  if (due) make<Guide>()->ownedBy(owner)->show();
}
