/*
 * Puts the shared screen parts on one page: title, empty hint, failed loading state, update
 * dialog, key hints and a line that echoes gamepad keys. Most are put in their final state at
 * once; the dialog and the echo wait for input.
 */
#include "Page.h"
#include "core/update/NorvaUpdateTipsDialog.h"
#include "ui/controls/LoadState.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/hints/JoystickTipsWidget.h"

namespace {

const Page page("screens", "标题、空的和没有加载的列表、按键提示、更新提示", [](Layout* page) {
  addScreenTitle(page, "我的好友", 40, colors::title, 900);
  addEmptyHint(page, "这里还没有内容", {700, 600})->setEmpty(true);
  // The retry action is empty, so only the looks are shown.
  add(page, LoadState::create(), {1300, 600})->failed("list", "网络连接失败（7）", [] {});
  addButton(page, plainButton, "新版本提示", {960, 260, anchor::center, {360, 128}}, [page] {
    // A new dialog is made for each press.
    auto* dialog = NorvaUpdateTipsDialog::create(page);
    dialog->setVersionInfo("<p>1. 新增云存档市场</p>\n<p>2. 修复&ldquo;手柄断开&rdquo;后无法继续游戏的问题</p>");
    dialog->show();
  });
  Text* last = addText(page, "", 30, {960, 140});
  auto* pads = ControllerListener::create();
  // Reports on release, so a held key shows nothing until it is let go.
  pads->onKeyUp = [last](Controller* pad, int key, Event&) {
    last->setString("手柄键 " + std::to_string(key) + "（" + pad->getDeviceName() + "）");
  };
  EventDispatcher::getInstance().addListener(pads, page);
  addHintBar(page, {AXIS_LEFT_TRIGGER, BUTTON_A, BUTTON_B, BUTTON_Y, AXIS_RIGHT_TRIGGER});
});

}  // namespace
