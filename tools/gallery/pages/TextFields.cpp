/*
 * Shows text fields in seven variants beside a log of their events. A local function builds each
 * field with its label and frame and connects it to the log, then returns it so that the caller
 * can set what is special about it.
 */
#include "Page.h"

namespace {

const Page page("textfields", "输入框", [](Layout* page) {
  Layout* fields = panel(page, "点击或回车开始输入，Esc 结束", {40, 220, 1180, 760});
  Layout* log = panel(page, "事件", {1260, 220, 620, 760});
  Text* events = addText(log, "", 24, {40, 690, anchor::topLeft, {540, 660}}, Color::white, HorizontalAlignment::left,
                         VerticalAlignment::top);

  int row = 0;
  const auto field = [&](const std::string& label, const std::string& placeHolder, float height = 64) {
    // Rows are 92 apart: 700, 608, 516 and down to 148 for the seventh. That one is 130 high, so
    // it ends at 18, still inside the panel.
    const float top = 700 - 92.f * static_cast<float>(row++);
    addText(fields, label, 28, {40, top - 32, anchor::left}, colors::grey);
    addNineSlice(fields, "sample_field.png", {320, top, anchor::topLeft, {800, height}});
    TextField* made = add(fields, TextField::create(placeHolder, 30), {336, top, anchor::topLeft, {768, height}});
    made->setTextVerticalAlignment(VerticalAlignment::center);
    made->setFocusEnabled(true);
    made->addEventListener([events, label](TextField* field, TextField::Event event) {
      // Indexed by the event value, so the order must match the enum.
      static const char* const names[] = {"获得键盘", "失去键盘", "回车", "输入", "删除"};
      const std::string line = label + "：" + names[static_cast<int>(event)] + "　" + field->getString() + "\n";
      // New lines go on top, and the cut at 600 bytes drops the oldest.
      events->setString((line + events->getString()).substr(0, 600));
    });
    return made;
  };
  field("昵称", "请输入昵称");
  field("已有文字", "")->setString("云端玩家小明");
  TextField* password = field("密码", "请输入密码");
  password->setPasswordEnabled(true);
  password->setString("secret");
  TextField* limited = field("最多六个字", "手机尾号");
  // The length limit has its own switch, apart from the number.
  limited->setMaxLengthEnabled(true);
  limited->setMaxLength(6);
  field("右对齐", "零")->setTextHorizontalAlignment(HorizontalAlignment::right);
  field("比框长", "")->setString("很长的文字只显示末尾，因为光标在那里；前面的部分移到框外看不见的地方去了");
  TextField* lines = field("多行", "回车换行", 130);
  lines->setMultiline(true);
  // Replaces the centring that every field gets when it is built.
  lines->setTextVerticalAlignment(VerticalAlignment::top);
  lines->setString("第一行\n第二行");

  Layout* more = panel(page, "程序打开与关闭键盘", {40, 20, 1840, 180});
  // Opens the keyboard for the password field without a click on it.
  addButton(more, sampleButton, "打开", {40, 70, anchor::left, {200, 72}}, [password] { password->attachKeyboard(); });
  addButton(more, sampleButton, "清空事件", {270, 70, anchor::left, {200, 72}}, [events] { events->setString(""); });
});

}  // namespace
