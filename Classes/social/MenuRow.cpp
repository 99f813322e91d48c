#include "social/MenuRow.h"

Tile* addMenuRow(Node* list, const std::string& title, Size size, OnClick onClick) {
  Tile* row = add(nullptr, Tile::create(), {0, 0, {}, size});
  addNineSlice(row, "image/gamelist_item_normal.png", {0, 0, anchor::bottomLeft, size});
  ImageView* highlight =
      addNineSlice(row, "general_input_selected.png", {0, 0, anchor::bottomLeft, size}, Rect{10, 10, 2, 55});
  addText(row, title, 36, {57, size.height / 2, anchor::left});
  addPicture(row, "gamedetail_rank_line.png", {503, 0, anchor::bottom, {944, 2}});
  addPicture(row, "horizroll_arrow_right_icon.png", {956, size.height / 2, anchor::right});
  row->setLook([highlight](bool pressed) { highlight->setVisible(pressed); });
  row->addClickEventListener(onClick);
  list->addChild(row);
  return row;
}
