/*
 * Fills a dialog with a spinner and keeps the spinner's label, so that setText can change the line
 * later; the back key and touches outside do not close it.
 */
#include "ui/dialog/LoadingDialog.h"

#include "ui/hints/Spinner.h"

bool LoadingDialog::init() {
  if (!Dialog::init()) return false;
  setDismissOnBackKey(false)->setDismissOnTouchOutside(false);
  const Spinner spinner = makeSpinner("");
  label_ = spinner.label;
  setContentNode(spinner.widget, size_);
  return true;
}
