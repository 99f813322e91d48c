#include "Page.h"
#include "ui/TabColumn.h"

namespace {

const Page page("tabs", "左侧标签", [](Layout* page) {
  Text* shown = addText(page, "", 40, {1190, 540, anchor::center});
  const std::vector<std::string> titles{"最近聊天", "我的好友", "我的关注", "我的粉丝", "添加好友", "黑名单"};
  TabColumn* column = addTabColumn(page, titles, [=](int tab, bool entered) {
    shown->setString(titles[tab] + (entered ? "（点击打开）" : "（焦点停留后打开）"));
  });
  column->getTabs()->useTriggers();
  column->getTabs()->open(0);
  column->getTabs()->getTab(2)->setHighlighted(true);
});

}  // namespace
