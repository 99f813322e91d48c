#pragma once

#include "ui/dialog/Dialog.h"

/// A plain box for a list to choose from.
class PopListDialog : public Dialog {
 public:
  static constexpr Size usualSize{797, 539};

  static PopListDialog* create(Node* parent = nullptr, Size size = usualSize) {
    return make<PopListDialog>(parent, size);
  }
  explicit PopListDialog(Node* parent = nullptr, Size size = usualSize) : Dialog(parent), size_(size) {}
  bool init() override;

  void setListView(Node* list) { container_->addChild(list); }
  void setPopListBk(Node* background) { container_->addChild(background); }
  /// Brings the box back to the middle of the screen.
  void setDialogContentSize(Size size);

 private:
  const Size size_;
  Layout* container_ = nullptr;
};
