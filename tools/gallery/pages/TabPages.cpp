/*
 * Builds the same tab widget four times, with its tabs on a different side each time. Position,
 * margins and automatic switching are set before the tabs are added, and each tab is a button
 * paired with a content layout.
 */
#include "Page.h"
#include "ui/Build.h"
#include "ui/tabs/TabWidget.h"

namespace {

const ButtonLook look{"sample_button.png", "sample_button_pressed.png", "", 28};

void addTabs(Layout* panel, TabWidget::TabPosition position) {
  TabWidget* tabs = add(panel, TabWidget::create(), {20, 20, anchor::bottomLeft, {860, 400}});
  tabs->setTabPosition(position);
  tabs->setAutoSwitch(true);
  tabs->setTabMargin(8);
  tabs->setTabNodeMargin(10);
  for (const char* title : {"游戏", "视频", "好友"}) {
    Layout* content = Layout::create();
    content->setBackgroundColor({35, 170, 55, 60});
    addText(content, std::string(title) + "页面", 40, {200, 150, anchor::center});
    // The button gets no parent and no real place here, and neither does the content; both are
    // handed to the widget as a pair.
    tabs->AddTab(addButton(nullptr, look, title, {0, 0, {}, {160, 70}}), content);
  }
}

const Page page("tab-pages", "四边的标签页（焦点移动即切换）", [](Layout* page) {
  addTabs(panel(page, "上", {40, 510, 900, 470}), TabWidget::TAB_TOP);
  addTabs(panel(page, "下", {980, 510, 900, 470}), TabWidget::TAB_BOTTOM);
  addTabs(panel(page, "左", {40, 20, 900, 470}), TabWidget::TAB_LEFT);
  addTabs(panel(page, "右", {980, 20, 900, 470}), TabWidget::TAB_RIGHT);
});

}  // namespace
