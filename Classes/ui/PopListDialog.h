/*
 * A dialog whose size is chosen when it is made, and whose list and background are nodes handed
 * in.
 */
#pragma once

#include "ui/Dialog.h"

/// A plain box for a list to choose from.
class PopListDialog : public Dialog {
 public:
  static PopListDialog* create(Node* parent = nullptr) { return make<PopListDialog>(parent); }
  explicit PopListDialog(Node* parent = nullptr, Size size = {797, 539}) : Dialog(parent), size_(size) {}
  bool init() override;

  // Needs container_, which is null at first.
  void setListView(Node* list) { container_->addChild(list); }
  void setPopListBk(Node* background) { container_->addChild(background); }
  void setDialogContentSize(Size size);

 private:
  const Size size_;
  Layout* container_ = nullptr;
};
