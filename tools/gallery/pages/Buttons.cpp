#include "Page.h"
#include "ui/Build.h"

namespace {

const ButtonLook look{"sample_button.png", "sample_button_pressed.png", "sample_button_disabled.png", 32};

const Page page("buttons", "按钮", [](Layout* page) {
  Layout* states = panel(page, "状态：普通、按下、禁用、不亮", {40, 640, 900, 340});
  Button* normal = addButton(states, look, "开始游戏", {60, 200, anchor::left, {360, 80}});
  Button* pressed = addButton(states, look, "按下", {480, 200, anchor::left, {360, 80}});
  pressed->setHighlighted(true);
  addButton(states, look, "禁用", {60, 80, anchor::left, {360, 80}})->setEnabled(false);
  addButton(states, look, "不亮，但可点", {480, 80, anchor::left, {360, 80}})->setBright(false);
  normal->addClickEventListener([count = 0](Widget* widget) mutable {
    static_cast<Button*>(widget)->setTitleText("已点击 " + std::to_string(++count) + " 次");
  });
});

}  // namespace
