/*
 * Builds one gallery page of text samples in four panels. A lambda handed to a namespace-scope
 * constant creates each panel and passes it to the function that fills it. Those functions share
 * no state and place everything at fixed coordinates, with y growing upwards, so changing a
 * panel's size means checking its contents by hand.
 */
#include "Page.h"

namespace {

constexpr Color paper{60, 68, 86, 255};

/// With its box behind it, to see where the text lies.
Text* boxedText(Node* parent, const std::string& text, float fontSize, const Rect& box,
                HorizontalAlignment horizontal = HorizontalAlignment::left,
                VerticalAlignment vertical = VerticalAlignment::top) {
  // Added before the text so that it lies underneath; both use the same lower-left corner and
  // size.
  add(parent, SolidBox::create(paper, box.size()), {box.x, box.y});
  return addText(parent, text, fontSize, {box.x, box.y, anchor::bottomLeft, box.size()}, Color::white, horizontal,
                 vertical);
}

void sizes(Layout* panel) {
  float y = 395;
  for (const float size : {20, 24, 28, 32, 36, 40, 44, 48, 52}) {
    addText(panel, std::to_string(static_cast<int>(size)) + " 云端畅玩 Games 0123", size, {30, y, anchor::left});
    // Steps by the size just drawn, so gaps grow with the text: 395, 371, 342.2, down to 68.6 for
    // size 52.
    y -= size * 1.2f;
  }
}

void alignments(Layout* panel) {
  for (int row = 0; row < 3; ++row)
    for (int column = 0; column < 3; ++column)
      boxedText(panel, "对齐\n九种位置", 24, Rect(30 + 330.f * column, 282 - 126.f * row, 320, 112),
                static_cast<HorizontalAlignment>(column), static_cast<VerticalAlignment>(row));
}

void lines(Layout* panel) {
  const std::string text = "中文没有空格，可在任意两字之间换行；English words stay whole, 标点不会出现在行首。";
  boxedText(panel, text, 24, {30, 240, 360, 150});
  boxedText(panel, text, 24, {410, 240, 360, 150})->setLineSpacing(12);
  boxedText(panel, text, 24, {790, 240, 360, 60});  // cut at the box
  boxedText(panel, text, 24, {790, 330, 360, 60})->setWrap(false);
  addText(panel, "最大行宽四百：" + text, 24, {30, 220, anchor::topLeft})->setMaxLineWidth(400);
  Text* growing = addText(panel, "宽度固定，高度随文字增长：" + text, 24, {480, 220, anchor::topLeft});
  // Width stays at 300, while a height of 0 leaves the height to the text.
  growing->setTextAreaSize({300, 0});
  growing->setAnchorPoint(anchor::topLeft);
  const std::string measured = "量出的宽度与标签一致";
  // Measured at 32, the size of the label below; change both together or the box no longer fits.
  add(panel, SolidBox::create(paper, {measureText(measured, 32), 39}), {820, 130});
  addText(panel, measured, 32, {820, 130, anchor::bottomLeft});
  addText(panel, "两行文字\n居中对齐", 28, {980, 70, anchor::center});
}

void looks(Layout* panel) {
  addText(panel, "颜色", 40, {30, 360, anchor::left}, colors::yellow);
  addText(panel, "半透明", 40, {160, 360, anchor::left}, {255, 255, 255, 110});
  addText(panel, "阴影", 40, {330, 360, anchor::left})->enableShadow({0, 0, 0, 255}, {3, -3});
  // Centre anchors here and on the scaled samples keep each one in place as it turns or grows.
  addText(panel, "旋转", 40, {490, 340, anchor::center})->setRotation(20);
  addText(panel, "放大两倍", 40, {190, 250, anchor::center})->setScale(2);
  addText(panel, "缩小一半", 40, {410, 250, anchor::center})->setScale(0.5f);
  addText(panel, "拉宽", 40, {520, 250, anchor::center})->setScale(1.6f, 1);
  Text* faded = addText(panel, "节点透明度", 40, {30, 160, anchor::left}, colors::green);
  faded->setOpacity(120);
  addText(panel, "着色", 40, {300, 160, anchor::left})->setColor({255, 120, 90, 255});
  add(panel, GlyphLabel::create("12:34:56", "sample_digits.png", 24, 36), {30, 70, anchor::left});
  addText(panel, "图片数字", 24, {250, 70, anchor::left}, colors::grey);
}

const Page page("texts", "文字", [](Layout* page) {
  // Panel edges leave 40 between neighbours: 40 + 760 + 40 = 840 across, 40 + 440 + 40 = 520 up.
  sizes(panel(page, "字号 20 至 52", {40, 520, 760, 460}));
  alignments(panel(page, "固定框内的对齐", {840, 520, 1040, 460}));
  looks(panel(page, "外观", {1260, 40, 620, 440}));
  lines(panel(page, "换行、行距、裁切", {40, 40, 1180, 440}));
});

}  // namespace
