#pragma once

#include "ui/controls/Tile.h"
#include "ui/dialog/Dialog.h"

/// Explains what H.265 video is good for.
class UseHevcTipsDialog : public Dialog {
 public:
  static UseHevcTipsDialog* create(Node* parent = nullptr) { return make<UseHevcTipsDialog>(parent); }
  explicit UseHevcTipsDialog(Node* parent = nullptr) : Dialog(parent) {}
  bool init() override;
};

/// A line of it: larger than its neighbours and above them while it is pressed or has the focus.
class UseHevcTipsDialogItemLayout : public Tile {
 public:
  static UseHevcTipsDialogItemLayout* create(const std::string& icon, const std::string& text) {
    return make<UseHevcTipsDialogItemLayout>(icon, text);
  }
  UseHevcTipsDialogItemLayout(std::string icon, std::string text) : icon_(std::move(icon)), text_(std::move(text)) {}
  bool init() override;

  // Unlike the row of a setting it keeps its scale.
  void LayoutZoomIn() {}
  void LayoutZoomOut() {}

 private:
  const std::string icon_, text_;
};
