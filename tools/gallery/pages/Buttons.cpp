/*
 * Builds the page of things to press: buttons in their states and title layouts, a touch area, a
 * slider with a progress bar, and a row for the focus. Each function fills one panel. What must
 * last between events lives in the callbacks' captures or in the widgets, because the functions
 * themselves return at once.
 */
#include "Page.h"

namespace {

void states(Layout* panel) {
  // The count belongs to the callback, so it starts again from zero when the page is built anew.
  addButton(panel, sampleButton, "开始游戏", {40, 230, anchor::left, {380, 80}}, [count = 0](Widget* button) mutable {
    static_cast<Button*>(button)->setTitleText("已点击 " + std::to_string(++count) + " 次");
  });
  addButton(panel, sampleButton, "按下", {460, 230, anchor::left, {380, 80}})->setHighlighted(true);
  addButton(panel, sampleButton, "禁用", {40, 110, anchor::left, {380, 80}})->setEnabled(false);
  // Changes the look alone; unlike the button before it, this one stays enabled.
  addButton(panel, sampleButton, "不亮，但可点", {460, 110, anchor::left, {380, 80}})->setBright(false);
}

void titles(Layout* panel) {
  addButton(panel, sampleButton, "左", {40, 230, anchor::left, {240, 80}})
      ->setTitleAlignment(HorizontalAlignment::left);
  addButton(panel, sampleButton, "右上", {310, 230, anchor::left, {240, 80}})
      ->setTitleAlignment(HorizontalAlignment::right, VerticalAlignment::top);
  addButton(panel, sampleButton, "大", {580, 230, anchor::left});  // as large as picture and title
  // Without pictures only the coloured title is left to see and to press.
  addButton(panel, {"", "", "", 32, colors::yellow}, "没有图片", {710, 230, anchor::left});
  Button* picture = addButton(panel, sampleButton, "", {40, 110, anchor::left, {240, 80}});
  // A child of the button, at the middle of its 240 by 80 points, so it goes where the button
  // goes.
  addPicture(picture, "sample_star.png", {120, 40, {}, {56, 56}});
  Button* cut = addButton(panel, sampleButton, "标题比按钮长，会被裁切", {310, 110, anchor::left, {240, 80}});
  cut->setClippingEnabled(true);
  addButton(panel, sampleButton, "半透明", {580, 110, anchor::left, {240, 80}})->setOpacity(120);
}

/// Says what its finger does.
void touches(Layout* panel) {
  // Made first, since the click callback and the touch listener both write into it.
  Text* phase = addText(panel, "触摸：按住并拖动方块", 28, {300, 210, anchor::left});
  Layout* box = addTouchArea(panel, {40, 60, anchor::bottomLeft, {220, 200}},
                             [phase, clicks = 0]() mutable { phase->setString("点击 " + std::to_string(++clicks)); });
  box->setBackgroundImage("sample_button.png");
  box->setBackgroundNineSlice(true);
  box->addTouchEventListener([phase](Widget* widget, TouchPhase what) {
    // Indexed by the value of TouchPhase, so the names must keep the order of that enum.
    static const char* const names[] = {"开始", "移动", "结束", "取消", "中断"};
    const Point at = widget->getTouchMovePosition();
    phase->setString(std::string(names[static_cast<int>(what)]) + "  " + std::to_string(static_cast<int>(at.x)) + ", " +
                     std::to_string(static_cast<int>(at.y)));
  });
  addText(panel, "移动超过四十点即为拖动，不再算点击", 24, {300, 120, anchor::left}, colors::grey);
}

void bars(Layout* panel) {
  Slider* slider = add(panel, Slider::create("sample_bar_empty.png", "sample_bar_full.png", "sample_knob.png"),
                       {40, 250, anchor::left, {600, 16}});
  // The empty track is a picture of its own; the loading bar lies over it at the same place and
  // size.
  addPicture(panel, "sample_bar_empty.png", {40, 170, anchor::left, {600, 16}})->setNineSlice(true);
  LoadingBar* bar = add(panel, LoadingBar::create("sample_bar_full.png"), {40, 170, anchor::left, {600, 16}});
  bar->setNineSlice(true);
  Text* percent = addText(panel, "", 28, {670, 210, anchor::left});
  // One place changes all three widgets, so they agree after each button press. The pointers are
  // copied, as the buttons call this long after bars has returned.
  const auto set = [=](float value) {
    slider->setPercent(value);
    bar->setPercent(value);
    // Read back from the slider, so the text tells what the slider took on. The cast cuts off
    // fractions.
    percent->setString(std::to_string(static_cast<int>(slider->getPercent())) + "%");
  };
  set(40);
  // Both buttons step from the bar's value: from 40, this one sets 30 and the next one 50.
  addButton(panel, sampleButton, "减", {40, 80, anchor::left, {140, 72}}, [=] { set(bar->getPercent() - 10); });
  addButton(panel, sampleButton, "加", {210, 80, anchor::left, {140, 72}}, [=] { set(bar->getPercent() + 10); });
}

/// Neighbours of the focus as they are set, not as they lie.
void focus(Layout* panel) {
  Button* first = addButton(panel, sampleButton, "向右到三", {40, 130, anchor::left, {240, 80}});
  Button* second = addButton(panel, sampleButton, "二", {310, 130, anchor::left, {240, 80}});
  Button* third = addButton(panel, sampleButton, "右边不通", {580, 130, anchor::left, {240, 80}});
  // Passes over the second button, which lies between the two and would be nearest.
  first->setRightFocusWidget(third);
  // Its own neighbour upwards, so that direction leaves the focus where it is.
  second->setUpFocusWidget(second);
  // Closes the way to the right altogether. Null would instead mean that no neighbour is set, and
  // moveFocus would look for the nearest widget.
  third->setRightFocusWidget(Widget::INVALIDP);
  Text* holder = addText(panel, "焦点在按钮之间移动", 24, {860, 130, anchor::left}, colors::grey);
  for (Button* button : {first, second, third})
    button->setFocusChangedCallback([holder](Widget*, Widget* gained) {
      holder->setString("焦点：" + static_cast<Button*>(gained)->getTitleText());
    });
}

// Building this object is what puts the page into the gallery; the function runs each time the
// page is shown.
const Page page("buttons", "按钮、触摸、进度条", [](Layout* page) {
  states(panel(page, "状态", {40, 640, 900, 340}));
  titles(panel(page, "标题与大小", {980, 640, 900, 340}));
  touches(panel(page, "触摸", {40, 280, 900, 340}));
  bars(panel(page, "滑块与进度条", {980, 280, 900, 340}));
  focus(panel(page, "焦点", {40, 20, 1840, 240}));
});

}  // namespace
