/*
 * Builds one page of progress displays, animated pictures, a blurred picture, a frame and a label
 * too long for its box, plus a button that opens a QR code dialog. Three helpers each fill the
 * panel that the page hands them. In the first, moving the slider drives both the strip and the
 * number through one shared closure.
 */
#include "Page.h"
#include "ui/Build.h"
#include "ui/controls/LabelFadeout.h"
#include "ui/controls/ProgressBar.h"
#include "ui/dialog/TvShareVideoQrDialog.h"
#include "ui/hints/ProcessWidget.h"
#include "ui/picture/HollowOutFrame.h"
#include "ui/picture/SpriteBlur.h"
#include "ui/picture/gif/CacheGif.h"
#include "ui/picture/gif/InstantGif.h"

namespace {

void progress(Layout* panel) {
  ProcessWidget* strip = add(panel, ProcessWidget::create(ProcessWidget::PROCESS_STRIP_HORIZONTAL), {60, 280});
  strip->setContentSize(Size{900, 65});
  Text* percent = addText(panel, "60", 30, {1150, 150, anchor::left});
  // Takes the slider's 0 to 100 scale, while the strip wants a fraction: 60 sets 0.6 and prints
  // 60, and 59.6 also prints 60 because the text is rounded.
  const auto show = [=](float value) {
    strip->setPercent(value / 100);
    percent->setString(std::to_string(std::lround(value)));
  };
  ProgressBar* slider = add(panel, ProgressBar::create(), {80, 150});
  slider->setMoveFunc(show);
  slider->setPercent(60);
  // Called directly so that strip and number start at 60 whether or not setting the slider calls
  // its move function.
  show(60);
  add(panel, ProcessWidget::create(ProcessWidget::PROCESS_SHADE), {1400, 100});
}

void animations(Layout* panel) {
  add(panel, CacheGifData::create("samples/star.gif"), {220, 210});
  add(panel, InstantGifData::create("samples/star.gif"), {600, 210});
}

void boxes(Layout* panel) {
  const Size size{400, 240};
  add(panel, SpriteBlur::create(), {240, 230, {}, size})->setFile("samples/photo.jpg");
  add(panel, HollowOutFrame::create(), {500, 110, {}, size});
  LabelFadeout* label = add(panel, LabelFadeout::create(), {520, 200, {}, {360, 60}});
  label->setString("一行放不下的很长很长很长的文字");
}

const Page page("display", "进度、动图、模糊、二维码", [](Layout* page) {
  progress(panel(page, "进度与滑块", {40, 560, 1840, 420}));
  animations(panel(page, "动图", {40, 40, 800, 500}));
  boxes(panel(page, "模糊、边框、截断", {880, 40, 1000, 500}));
  addButton(page, plainButton, "二维码", {1700, 640}, [] {
    TvShareVideoQrDialog* dialog = TvShareVideoQrDialog::create(nullptr, "https://example.com/video/1");
    dialog->SetInviteCode("A1B2C3");
    dialog->show();
  });
});

}  // namespace
