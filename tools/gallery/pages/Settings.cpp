/*
 * Lists four setting rows, each filled from its own data object, and gives one of them focus.
 */
#include "Page.h"
#include "ui/Build.h"
#include "ui/controls/CHorizRollLayer.h"
#include "ui/focus/FocusManager.h"

namespace {

void addSetting(Layout* page, float y, const AdvSetEntity& setting) {
  CHorizRollLayer* row = add(page, CHorizRollLayer::create(), {260, y});
  row->setData(&setting);
}

const Page page("settings", "设置项（左右键选择）", [](Layout* page) {
  AdvSetEntity resolution("分辨率", "更清晰的画面需要更好的网络", {"自动", "720P", "1080P"});
  // Chosen before the row is made, so that setData already sees it.
  resolution.setDefaultPage(1);
  addSetting(page, 760, resolution);
  addSetting(page, 640, {"码率", "网络不稳定时请降低", {"低", "中", "高"}});
  addSetting(page, 520, {"屏幕方向", "", {"横屏"}});
  AdvSetEntity vibration("手柄振动", "仅对支持振动的手柄有效", {"关", "开"});
  vibration.setDefaultPage(1);
  addSetting(page, 400, vibration);
  // Counts children of the page: index 1 is the second row if the page started empty. Adding
  // anything before it moves the focus.
  FocusManager::ChangeFocus(dynamic_cast<Widget*>(page->getChildren()[1].get()));
});

}  // namespace
