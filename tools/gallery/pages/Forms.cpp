/*
 * Builds one page with a column of text inputs in different modes on the left, and check boxes, a
 * row of buttons and tips on the right. Two helpers fill the larger panels; the page adds the tips
 * itself.
 */
#include "Page.h"
#include "ui/controls/CheckBoxItem.h"
#include "ui/controls/LayoutButtons.h"
#include "ui/controls/TextInput.h"
#include "ui/hints/TipsLayout.h"

namespace {

void inputs(Layout* form) {
  // The y is a row's bottom edge. Rows 75 high at steps of 110 leave gaps of 35; the multi-line
  // one starts at 200 and is 199 high, so it ends at 399, below the row at 430.
  const auto row = [](float y, float height = 75) { return Place{40, y, anchor::bottomLeft, {793, height}}; };
  addInput(form, "手机号或邮箱", row(760), {.type = TextField::InputType::email});
  addInput(form, "密码", row(650), {.password = true})->setText("secret");
  addInput(form, "", row(540))->setText("一段很长的文字会一直显示它的末尾，因为用户正在那里输入");
  addInput(form, "在屏幕上方编辑", row(430), {.maxLength = 12})->setDirectInput(false);
  addInput(form, "多行文字", row(200, 199), {.multiline = true});
  add(form, TextInput::create(), {40, 100, anchor::bottomLeft})->setPlaceHolder("默认大小");
}

void choices(Layout* form) {
  add(form, CheckBoxItem::create("记住密码"), {40, 280})->setCheck(false, false);
  add(form, CheckBoxItem::create("自动登录"), {300, 280})->setCheck(true, false);
  add(form, CheckBoxItem::create("小号文字", 26), {560, 280});
  LayoutButtons* row = add(form, LayoutButtons::create(), {0, 60, {}, {900, 0}});
  row->setButton("取消", {}, false);
  row->setNorvaButton("开始游戏", {}, true);
}

const Page page("forms", "文本框、复选框、按钮行、提示", [](Layout* page) {
  inputs(panel(page, "文本框", {40, 20, 900, 960}));
  choices(panel(page, "选择与按钮", {980, 560, 900, 420}));
  Layout* tips = panel(page, "提示", {980, 20, 900, 500});
  add(tips, TipsLayout::create("说明在目标上方"), {60, 280});
  add(tips, TipsLayout::create("说明在目标下方，文字长一些也放得下", true), {60, 100});
});

}  // namespace
