#include "Page.h"
#include "core/Timing.h"
#include "ui/BigDialog.h"
#include "ui/BigDialogMessage.h"
#include "ui/DialogMessage.h"
#include "ui/DialogWaiting.h"
#include "ui/Spinner.h"
#include "ui/StartGameTipsDialog.h"
#include "ui/UseHevcTipsDialog.h"

namespace {

const std::string shortText = "当前存档将被覆盖，是否继续？";

std::string longText() {
  std::string text;
  for (int i = 1; i <= 30; ++i) text += std::to_string(i) + ". 云游戏服务条款：请在开始游戏前仔细阅读以下说明。\n";
  return text;
}

/// The dialog at half its size. A click opens it.
void preview(Layout* page, Point place, std::function<Dialog*()> fill) {
  Dialog* dialog = fill();
  if (auto* panel = dynamic_cast<PanelDialog*>(dialog)) panel->DoLayout();
  const RefPtr<Node> content = dialog->getContentNode();
  dialog->setContentNode(nullptr);
  const Size size = content->getContentSize() * 0.5f;
  content->setScale(0.5f);
  add(page, content.get(), {place.x, place.y, anchor::bottomLeft});
  addTouchArea(page, {place.x, place.y, anchor::bottomLeft, size}, [fill = std::move(fill)] {
    fill()->show();
  })->setFocusEnabled(true);
}

const Page page("dialogs", "对话框（点击打开）", [](Layout* page) {
  preview(page, {60, 660}, [] {
    DialogMessage* dialog = DialogMessage::create();
    dialog->setMessage(shortText);
    dialog->setButton("取消", true);
    dialog->setButton("继续覆盖当前的存档");
    return dialog;
  });
  preview(page, {60, 320}, [] {
    DialogMessage* dialog = DialogMessage::create();
    dialog->setTitle("提示");
    dialog->setMessage(shortText);
    dialog->setButton("确定", true);
    return dialog;
  });
  preview(page, {560, 560}, [] {
    BigDialog* dialog = BigDialog::create();
    dialog->setTitle("只有标题和按钮");
    dialog->setButton("确定", true);
    return dialog;
  });
  preview(page, {1200, 560}, [] {
    BigDialogMessage* dialog = BigDialogMessage::create();
    dialog->setTitle("大对话框");
    dialog->setMessage(shortText);
    dialog->setButton("确定", true);
    dialog->setButton("取消");
    return dialog;
  });
  preview(page, {1200, 120}, [] {
    StartGameTipsDialog* dialog = StartGameTipsDialog::create();
    dialog->setTitle("游戏提示");
    dialog->setMessage("本游戏建议使用手柄游玩。\n使用遥控器时，部分操作可能无法完成。");
    dialog->setNorvaButton("知道了", true);
    return dialog;
  });
  preview(page, {560, 120}, [] {
    BigDialogMessage* dialog = BigDialogMessage::create();
    dialog->setTitle("长文本");
    dialog->setScrollMessage(longText());
    dialog->setButton("确定", true);
    return dialog;
  });
});

const Page others("dialogs-others", "等待与 H.265 提示（点击打开）", [](Layout* page) {
  preview(page, {350, 500}, [] {
    DialogWaiting* dialog = DialogWaiting::create();
    dialog->setContentNode(makeSpinner("三秒后关闭").widget);
    dialog->setOnThreadFunc([] { norva::sleep(3000); });
    return dialog;
  });
  preview(page, {872, 344}, [] { return UseHevcTipsDialog::create(); });
});

}  // namespace
