/*
 * Defines two pages: tabs above their contents, and a column of tabs at the left. In the first,
 * each tab is paired with a content layout; in the second, a callback receives the tab's index and
 * writes its title.
 */
#include "Page.h"
#include "ui/tabs/TabColumn.h"

namespace {

void addTabsOverPages(Layout* box) {
  Tabs* tabs = add(box, Tabs::create(), {});
  float x = 60;
  for (const std::string title : {"全部", "排行", "记录"}) {
    Button* tab = addButton(box, {"", "cat_select_bk.png", ""}, title, {x, 800, anchor::bottomLeft, {240, 75}});
    // All contents get the same frame, so only the open one should be visible.
    Layout* content = addLayout(box, {60, 60, anchor::bottomLeft, {1720, 700}});
    content->setBackgroundColor({35, 170, 55, 40});
    addText(content, title + "页面", 40, {860, 350, anchor::center});
    tabs->addTab(tab, content);
    x += 260;
  }
  tabs->open(1);
}

const Page overPages("tabs-over-pages", "页面上方的标签", [](Layout* page) {
  addTabsOverPages(panel(page, "标签与页面", {40, 20, 1840, 960}));
});

const Page page("tabs", "左侧标签", [](Layout* page) {
  Text* shown = addText(page, "", 40, {1190, 540, anchor::center});
  const std::vector<std::string> titles{"最近聊天", "我的好友", "我的关注", "我的粉丝", "添加好友", "黑名单"};
  // Copies the titles, because the local list is gone when the tabs are used later. The flag tells
  // a click from focus that rested on the tab.
  TabColumn* column = addTabColumn(page, titles, [=](int tab, bool entered) {
    shown->setString(titles[tab] + (entered ? "（点击打开）" : "（焦点停留后打开）"));
  });
  column->getTabs()->open(0);
  // Highlighted without being opened, to show both looks side by side.
  column->getTabs()->getTab(2)->setHighlighted(true);
});

}  // namespace
