#pragma once

#include "ui/Build.h"
#include "ui/list/Galleries.h"

/// A column of texts that is turned by a finger, or by the keys while the button over its middle has the focus.
class Wheel : public VerticalGallery {
 public:
  /// From the top down. Tells the change listener, as every turn does.
  void setRows(const std::vector<std::string>& texts, int chosen);
  /// Counted from the top.
  int chosen() const { return getItemCount() - 1 - getCurItemIndex(); }
  void setOnChange(std::function<void()> listener);
  Button* button() const { return button_; }

 private:
  friend Wheel* addWheel(Node*, Point, float, Size);
  Button* button_ = nullptr;
};

Wheel* addWheel(Node* parent, Point center, float width, Size buttonSize);
