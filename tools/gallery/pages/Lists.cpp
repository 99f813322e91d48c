/*
 * Builds one page with four scrolling containers: a vertical list with rows of unequal height, a
 * horizontal list that snaps, a page view, and a vertical scroll view with a horizontal list
 * inside. One template makes all of them, giving each the same background and key scrolling. The
 * panel's buttons then act on the container through captured pointers.
 */
#include "Page.h"

namespace {

Layout* item(const std::string& text, Size size) {
  Layout* item = addLayout(nullptr, {0, 0, {}, size});
  item->setBackgroundImage("sample_field.png");
  item->setBackgroundNineSlice(true);
  addPicture(item, "sample_star.png", {40, size.height / 2})->setScale(0.5f);
  addText(item, text, 28, {80, size.height / 2, anchor::left});
  return item;
}

// The box gives the lower left corner and the size in the panel. The panel may be null, for a list
// that its caller adds to a parent later.
template <class List>
List* addList(Layout* panel, const Rect& box) {
  List* list = add(panel, List::create(), {box.x, box.y, anchor::bottomLeft, box.size()});
  list->setBackgroundColor({15, 17, 22, 255});
  scrollWithKeys(list);
  return list;
}

void vertical(Layout* panel) {
  ListView* list = addList<ListView>(panel, {30, 110, 480, 790});
  list->setItemsMargin(10);
  const auto insert = [list](int index) {
    // The number comes from the current count, so it can repeat: with 20 rows, deleting one and
    // inserting another makes a second 20 unless that was the one deleted. It also sets the
    // height, 95, 120 or 70 in turn.
    const int made = list->getItemCount() + 1;
    list->insertItem(item("好友 " + std::to_string(made), {450, 70 + 25.f * static_cast<float>(made % 3)}), index);
  };
  // Here the index equals the count, so each row goes to the end, while the insert button always
  // uses 0.
  for (int i = 0; i < 20; ++i) insert(i);
  addButton(panel, sampleButton, "插入", {30, 60, anchor::left, {110, 64}}, [insert] { insert(0); });
  addButton(panel, sampleButton, "删除", {150, 60, anchor::left, {110, 64}}, [list] { list->removeItem(0); });
  addButton(panel, sampleButton, "跳到十", {270, 60, anchor::left, {120, 64}}, [list] { list->jumpToItem(9); });
  addButton(panel, sampleButton, "到末尾", {400, 60, anchor::left, {120, 64}}, [list] { list->scrollToBottom(0.5f); });
}

void horizontal(Layout* panel) {
  ListView* list = addList<ListView>(panel, {30, 40, 1190, 200});
  list->setDirection(ScrollView::Axis::horizontal);
  list->setItemsMargin(16);
  list->setSnapping(true);
  list->setFocusEnabled(false);  // its buttons have the focus
  Text* chosen = addText(panel, "", 24, {1200, 262, anchor::right}, colors::yellow);
  for (int i = 1; i <= 12; ++i) {
    Button* game =
        addButton(nullptr, sampleButton, "游戏 " + std::to_string(i), {0, 0, {}, {i % 2 ? 220.f : 300.f, 160}});
    // Reports the list's own selected index, read at the time of the click, rather than the number
    // of the button clicked.
    game->addClickEventListener(
        [=](Widget*) { chosen->setString("选中第 " + std::to_string(list->getSelectedIndex() + 1) + " 个"); });
    list->pushBackItem(game);
  }
}

void pages(Layout* panel) {
  PageView* pages = addList<PageView>(panel, {30, 90, 540, 490});
  Text* index = addText(panel, "第 1 页", 24, {300, 50, anchor::center});
  pages->addPageTurnedListener(
      [index](PageView* pages) { index->setString("第 " + std::to_string(pages->getCurrentPageIndex() + 1) + " 页"); });
  for (const char* text : {"左右翻页", "松手后停在整页", "最后一页"}) {
    Layout* page = Layout::create();
    // As large as the page view itself, so one page fills it.
    page->setContentSize({540, 490});
    addText(page, text, 40, {270, 245, anchor::center});
    pages->addPage(page);
  }
  addButton(panel, sampleButton, "上一页", {30, 50, anchor::left, {130, 60}},
            [pages] { pages->scrollToPage(pages->getCurrentPageIndex() - 1); });
  addButton(panel, sampleButton, "下一页", {570, 50, anchor::right, {130, 60}},
            [pages] { pages->scrollToPage(pages->getCurrentPageIndex() + 1); });
}

void scrolling(Layout* panel) {
  ScrollView* view = addList<ScrollView>(panel, {30, 40, 560, 540});
  // The fourth photo ends at 10 + 960 + 300 = 1270, which leaves 30 units free at the top of the
  // 1300.
  view->setInnerContainerSize({560, 1300});
  for (int i = 0; i < 4; ++i)
    addPicture(view, "samples/photo.png", {20, 10 + 320.f * i, anchor::bottomLeft, {520, 300}});
  // A list across the view's own direction: each takes the drags along its axis.
  ListView* across = addList<ListView>(nullptr, {20, 690, 520, 100});
  across->setDirection(ScrollView::Axis::horizontal);
  for (int i = 1; i <= 8; ++i) across->pushBackItem(item("横向 " + std::to_string(i), {200, 90}));
  // The list covers y 690 to 790, inside the third photo's 650 to 950, so z 1 keeps it in front.
  view->addChild(across, 1);
  view->jumpToPercent(30);
}

const Page page("lists", "列表、滚动、翻页", [](Layout* page) {
  vertical(panel(page, "纵向列表，行高不等", {40, 20, 540, 960}));
  horizontal(panel(page, "横向列表，停在整项", {620, 680, 1260, 300}));
  pages(panel(page, "翻页", {620, 20, 600, 640}));
  scrolling(panel(page, "滚动区里的横向列表", {1260, 20, 620, 640}));
});

}  // namespace
