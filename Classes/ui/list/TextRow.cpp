/*
 * Stacks a row's parts from the bottom up, so that its height follows from the texts, and builds
 * the look that switches between the plain and the pressed ground.
 */
#include "ui/list/TextRow.h"

#include "ui/Build.h"

void TextRow::setTexts(const std::string& title, const std::string& text, Node* foot, float rightEnd) {
  constexpr float left = 32, edge = 28, gap = 20;
  // Climbs from the bottom edge: a foot 40 high puts the text at 28 + 40 + 20 = 88. Each text's
  // height is read only after its line width is set, since wrapping changes it.
  float y = edge;
  if (foot) y += add(this, foot, {left, y, anchor::bottomLeft, {}, 1})->getContentSize().height + gap;
  Text* detail = addText(this, text, 26, {left, y, anchor::bottomLeft, {}, 1}, colors::grey);
  detail->setMaxLineWidth(910);
  y += detail->getContentSize().height + gap;
  Text* heading = addText(this, title, 36, {left, y, anchor::bottomLeft, {}, 1});
  // With a rightEnd of 200 the title wraps at 1300 - 64 - 200 = 1036.
  heading->setMaxLineWidth(width - 2 * left - rightEnd);
  y += heading->getContentSize().height + edge;

  setContentSize(Size{width, y});
  setLook([this, detail, ground = framedRow(this, {width / 2, y / 2}, {width, y}, pictures_)](bool pressed) {
    ground(pressed);
    detail->setTextColor(pressed ? Color{255, 255, 255, 154} : colors::grey);
    showHighlight(pressed);
  });
}

Tile::Look framedRow(Tile* row, Point center, Size size, const RowPictures& pictures) {
  const Place place{center.x, center.y, anchor::center, size, -1};
  ImageView* normal = addNineSlice(row, pictures.normal, place, Rect(4, 4, 12, 12));
  ImageView* lit = addNineSlice(row, pictures.pressed, place, Rect(8, 8, 287, 112));
  ImageView* frame =
      addNineSlice(row, pictures.frame, {center.x, center.y, anchor::center, {size.width + 67, size.height + 66}},
                   Rect(35, 35, 28, 28));
  return [=](bool pressed) {
    normal->setVisible(!pressed);
    lit->setVisible(pressed);
    frame->setVisible(pressed);
    // The frame is larger than the row, so the whole row has to rise for it to show over the
    // neighbours.
    row->setLocalZOrder(pressed ? 2 : 1);
  };
}
