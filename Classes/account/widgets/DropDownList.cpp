/*
 * Opens a box of rows when a form's field is clicked, and closes it when a choice is clicked.
 * init() creates rows_, so addChoice() and addHeading() must come after it.
 */
#include "account/widgets/DropDownList.h"

bool DropDownList::init() {
  if (!PopListDialog::init()) return false;
  constexpr float arrowHeight = 26;
  const Size size = place_.size;
  setPopListBk(addNineSlice(nullptr, "pop_list_bk.png", {0, 0, anchor::bottomLeft, size}, Rect{108, 38, 42, 52}));
  // Leaves the top 26 points of the box free: one 300 high gets rows 274 high.
  rows_ = add(nullptr, ListView::create(), {0, 0, anchor::bottomLeft, {size.width, size.height - arrowHeight}});
  setListView(rows_);
  add(nullptr, getContentNode(), place_);

  field_->addClickEventListener([this](Widget*) { show(); });
  setOnShowListener([this](Dialog*) {
    field_->setHighlighted(false);
    return true;
  });
  setOnDismissListener([this](Dialog*) {
    field_->setHighlighted(true);
    return true;
  });
  return true;
}

void DropDownList::addChoice(Widget* row, std::function<void()> onChosen) {
  row->addClickEventListener([this, onChosen = std::move(onChosen)](Widget*) {
    onChosen();
    dismiss();
  });
  rows_->pushBackItem(row);
  // std::exchange returns the old flag, so just the first choice is focused. Headings don't set
  // it.
  if (!std::exchange(hasChoice_, true)) row->setFocused(true);
}
