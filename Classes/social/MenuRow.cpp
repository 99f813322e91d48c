/*
 * Builds a menu row with a highlight that shows while it is pressed. A click dismisses the dialog
 * around the row and then calls chosen(), which the derived row supplies.
 */
#include "social/MenuRow.h"

#include "ui/Build.h"
#include "ui/dialog/Dialog.h"
#include "ui/focus/FocusSearch.h"

bool MenuRow::init() {
  if (!Tile::init()) return false;
  setContentSize(size_);
  addNineSlice(this, "image/gamelist_item_normal.png", {0, 0, anchor::bottomLeft, size_});
  ImageView* highlight =
      addNineSlice(this, "general_input_selected.png", {0, 0, anchor::bottomLeft, size_}, Rect{10, 10, 2, 55});
  addText(this, title_, 36, {57, size_.height / 2, anchor::left});
  addPicture(this, "gamedetail_rank_line.png", {503, 0, anchor::bottom, {944, 2}});
  addPicture(this, "horizroll_arrow_right_icon.png", {956, size_.height / 2, anchor::right});
  setLook([highlight](bool pressed) { highlight->setVisible(pressed); });
  addClickEventListener([this](Widget*) {
    // Dismissing may release the dialog's children; this reference keeps the row alive until
    // chosen() has returned.
    const RefPtr<MenuRow> self(this);
    GetParentWithType<Dialog>(this)->dismiss();
    chosen();
  });
  return true;
}
