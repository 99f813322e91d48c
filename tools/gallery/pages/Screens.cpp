#include "Page.h"
#include "ui/ScreenFrame.h"

namespace {

const Page page("screens", "标题与空列表", [](Layout* page) {
  addScreenTitle(page, "我的好友", 40, colors::title, 900);
  addEmptyHint(page, "这里还没有内容", {960, 500})->setVisible(true);
});

}  // namespace
