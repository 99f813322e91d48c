/*
 * Shows text mixed with pictures: sized by its content, wrapped in fixed boxes, and changed by
 * buttons. All samples come from one function that appends the same six elements, so only
 * alignment and box differ.
 */
#include "Page.h"

namespace {

RichText* sample(HorizontalAlignment alignment) {
  RichText* text = RichText::create();
  text->setHorizontalAlignment(alignment);
  text->append(RichText::text("恭喜 ", 28));
  text->append(RichText::picture("sample_star.png", {36, 36}));
  text->append(RichText::text(" 玩家小明", 32, colors::yellow, true));
  text->append(RichText::text(" 在竞技场中获得三连胜，奖励 ", 28));
  text->append(RichText::text("100 金币", 40, colors::green));
  text->append(RichText::text("，已放入背包。", 28, colors::grey));
  return text;
}

const Page page("texts-rich", "图文混排", [](Layout* page) {
  Layout* free = panel(page, "大小随内容", {40, 800, 1840, 180});
  add(free, sample(HorizontalAlignment::left), {40, 70, anchor::left});

  // In the order of the alignment enum, because the loop index is cast to it below.
  const char* const names[] = {"左对齐", "居中", "右对齐"};
  for (int i = 0; i < 3; ++i) {
    Layout* fixed = panel(page, std::string("固定框内换行，") + names[i], {40 + 620.f * i, 420, 600, 340});
    // Has the same place and size as the text and is added first, so it shows behind it where the
    // wrapping limits are.
    add(fixed, SolidBox::create({60, 68, 86, 255}, {520, 240}), {40, 40});
    add(fixed, sample(static_cast<HorizontalAlignment>(i)), {40, 40, anchor::bottomLeft, {520, 240}});
  }

  Layout* changing = panel(page, "追加、替换、删除", {40, 40, 1840, 340});
  RichText* text = add(changing, sample(HorizontalAlignment::left), {40, 210, anchor::left});
  addButton(changing, sampleButton, "追加", {40, 80, anchor::left, {200, 72}},
            [text] { text->append(RichText::text("新", 28, colors::yellow)); });
  // Index 0 is the greeting at first. It always exists, because the delete button keeps at least
  // one element.
  addButton(changing, sampleButton, "替换第一个", {270, 80, anchor::left, {240, 72}},
            [text] { text->replace(0, RichText::text("祝贺 ", 36, colors::green)); });
  addButton(changing, sampleButton, "删除最后一个", {540, 80, anchor::left, {260, 72}}, [text] {
    // From the six starting elements, five presses leave one and further presses do nothing.
    if (text->getElementCount() > 1) text->remove(text->getElementCount() - 1);
  });
});

}  // namespace
