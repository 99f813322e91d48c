/*
 * Builds two gallery pages of dialogs. A preview calls its factory once for a dialog whose content
 * it moves onto the page at half size, and calls the same factory again on each click to show a
 * fresh dialog. The factories therefore set a dialog up completely but leave showing it to the
 * caller. Messages that must appear in turn go through a shared queue instead, which is filled
 * before it is started.
 */
#include "Page.h"
#include "core/threads/Timing.h"
#include "ui/dialog/AlwaysDialogQueue.h"
#include "ui/dialog/BigDialog.h"
#include "ui/dialog/BigDialogMessage.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/dialog/DialogWaiting.h"
#include "ui/dialog/LoadingDialog.h"
#include "ui/dialog/PopListDialog.h"
#include "ui/dialog/StartGameTipsDialog.h"
#include "ui/dialog/TvShareVideoQrDialog.h"
#include "ui/dialog/UseHevcTipsDialog.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/Spinner.h"

namespace {

const std::string shortText = "当前存档将被覆盖，是否继续？";

std::string longText() {
  std::string text;
  // The count runs from 1 to 30 and every line ends in a newline, the last one too.
  for (int i = 1; i <= 30; ++i) text += std::to_string(i) + ". 云游戏服务条款：请在开始游戏前仔细阅读以下说明。\n";
  return text;
}

/// The dialog at half its size. A click opens it.
void preview(Layout* page, Point place, std::function<Dialog*()> fill) {
  Dialog* dialog = fill();
  // The preview's dialog is not shown here, so a panel dialog is laid out by hand, before its
  // content's size is read below.
  if (auto* panel = dynamic_cast<PanelDialog*>(dialog)) panel->DoLayout();
  // This reference keeps the content alive between leaving the dialog and joining the page.
  const RefPtr<Node> content = dialog->getContentNode();
  // The dialog lives on with the page, since its widgets and what it has started refer to it.
  page->lifetime().atEnd([kept = RefPtr<Dialog>(dialog)] {});
  // The copy on the page must not take the focus from the touch area laid over it. Focus is
  // cleared first, then each widget is barred from getting it again.
  for (Widget* widget : FindAllWidgets(content.get(), true)) {
    FocusManager::ClearFocus(widget);
    widget->setFocusEnabled(false);
  }
  dialog->setContentNode(nullptr);
  // Scaling a node does not change its own content size, so the size of the touch area is halved
  // separately to match what is seen.
  const Size size = content->getContentSize() * 0.5f;
  content->setScale(0.5f);
  add(page, content.get(), {place.x, place.y, anchor::bottomLeft});
  // The factory is moved into the click handler, so it must not be used after this. It has already
  // run once above for the preview.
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

// The background and the list are made without a parent and then handed to the dialog. Seven rows
// of 90 need at least 630 units in a list 479 high, so it has to scroll. Each row's handler holds
// a plain pointer to the dialog that contains it.
Dialog* makePopList() {
  PopListDialog* dialog = PopListDialog::create();
  dialog->setPopListBk(
      addNineSlice(nullptr, "dialog_content_background.png", {0, 0, anchor::bottomLeft, PopListDialog::usualSize}));
  auto* list = add(nullptr, ListView::create(), {30, 30, {}, {737, 479}});
  for (const char* region : {"华北", "华东", "华南", "华中", "西南", "西北", "东北"})
    addButton(list, {"", "cat_select_bk.png", ""}, region, {0, 0, {}, {737, 90}}, [dialog] { dialog->dismiss(); });
  dialog->setListView(list);
  return dialog;
}

// All three messages are pushed before the queue starts, so their order is settled before the
// first one shows.
void queueThree() {
  for (const char* text : {"第一条", "第二条", "第三条"}) {
    DialogMessage* dialog = DialogMessage::create();
    dialog->setMessage(text);
    AlwaysDialogQueue::getInstance()->push(dialog);
  }
  AlwaysDialogQueue::getInstance()->start();
}

const Page others("dialogs-others", "等待、列表、提示、二维码（点击打开）", [](Layout* page) {
  preview(page, {100, 760}, [] {
    DialogWaiting* dialog = DialogWaiting::create();
    dialog->setContentNode(makeSpinner("等待三秒的工作").widget);
    // Sleeps 3000 ms in place of real work, to agree with the three seconds in the spinner's text.
    dialog->setOnThreadFunc([] { norva::sleep(3000); });
    return dialog;
  });
  preview(page, {350, 760}, [] {
    LoadingDialog* dialog = LoadingDialog::create();
    dialog->setText("两秒后由调用方关闭");
    // The dialog's own timer closes it after two seconds, playing the caller that its text speaks
    // of.
    dialog->scheduleOnce("close", 2, [dialog](float) { dialog->dismiss(); });
    return dialog;
  });
  preview(page, {100, 340}, makePopList);
  addButton(page, plainButton, "依次显示三条", {300, 180, anchor::center, dialogButtonSize("依次显示三条")},
            queueThree);
  preview(page, {620, 560}, [] { return UseHevcTipsDialog::create(); });
  preview(page, {1260, 560}, [] {
    TvShareVideoQrDialog* dialog = TvShareVideoQrDialog::create(nullptr, "https://example.com/video/1");
    dialog->SetTopTips("用手机扫码观看");
    dialog->SetBottomTips("也可以点击二维码打开");
    return dialog;
  });
  preview(page, {1260, 120}, [] {
    TvShareVideoQrDialog* dialog = TvShareVideoQrDialog::create(nullptr, "https://example.com/invite");
    dialog->SetInviteCode("A1B2C3");
    return dialog;
  });
});

}  // namespace
