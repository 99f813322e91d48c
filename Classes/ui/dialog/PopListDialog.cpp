/*
 * Makes an empty box of the given size the dialog's content, for the opener to fill with a
 * background and a list.
 */
#include "ui/dialog/PopListDialog.h"

#include "ui/Build.h"

bool PopListDialog::init() {
  if (!Dialog::init()) return false;
  setDismissOnControllerKey(BUTTON_B);
  container_ = addLayout(nullptr, {0, 0, {}, size_});
  setContentNode(container_);
  return true;
}

void PopListDialog::setDialogContentSize(Size size) {
  container_->setContentSize(size);
  setContentNode(container_);
}
