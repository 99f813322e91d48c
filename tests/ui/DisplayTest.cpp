/*
 * Checks widgets and picture helpers by their visible results: sizes, positions, pixels and
 * reported values. The slider tests share a fixture that records each value the slider reports.
 * Pictures that aren't ready at once are awaited with runUntil() before anything is read or
 * tapped.
 */
#include <gmock/gmock.h>

#include "core/Screens.h"
#include "ui/Build.h"
#include "ui/Stage.h"
#include "ui/controls/ProgressBar.h"
#include "ui/dialog/TvShareVideoQrDialog.h"
#include "ui/hints/ProcessWidget.h"
#include "ui/picture/FixedBuffer.h"
#include "ui/picture/GaussBlur.h"
#include "ui/picture/QrCode.h"
#include "ui/picture/SpriteBlur.h"

using namespace testing;

namespace {

class DisplayTest : public Test {
 protected:
  UiStage stage;
};

TEST_F(DisplayTest, StripFillsWithItsFraction) {
  ProcessWidget* strip = ProcessWidget::create(ProcessWidget::PROCESS_STRIP_HORIZONTAL);
  strip->setPercent(0.5f);
  const auto& parts = strip->getChildren();
  // Here 0.5 means half, whereas the slider below counts from 0 to 100.
  EXPECT_EQ(parts[0]->getContentSize(), (Size{225, 32}));
  EXPECT_EQ(parts[1]->getContentSize(), (Size{117.5f, 22}));
  EXPECT_EQ(parts[2]->getPosition(), (Point{107.5f, 31.5f}));
  EXPECT_EQ(ProcessWidget::create(2), nullptr);
}

class SliderTest : public DisplayTest {
 protected:
  // The stage in the base class and both members are set up before this body runs, so the slider
  // is already there to take the callback.
  SliderTest() {
    slider->setMoveFunc([this](float percent) { moves.push_back(percent); });
  }
  // Sets a start value, plays the input and returns what was reported last, after checking it
  // against the slider's own value. The input has to cause a move, since back() needs a non-empty
  // list; setPercent() itself reports nothing.
  float after(float percent, const std::function<void()>& input) {
    slider->setPercent(percent);
    input();
    EXPECT_EQ(moves.back(), slider->getPercent());
    return moves.back();
  }

  ProgressBar* slider = add(stage.screen.get(), ProgressBar::create(), {400, 500, anchor::bottomLeft, {1000, 10}});
  std::vector<float> moves;
};

TEST_F(SliderTest, MovesWithTheKeysThatItsFocusGets) {
  Button* beside = addButton(stage.screen.get(), plainButton, "", {1700, 500, {}, {100, 100}});
  FocusManager::ChangeFocus(slider);
  // A key moves it by 10 and stops at the ends: 95 gives 100 and 8 gives 0, while 50.5 becomes
  // 40.5.
  EXPECT_FLOAT_EQ(after(95, [&] { stage.pad(BUTTON_DPAD_RIGHT); }), 100);
  EXPECT_FLOAT_EQ(after(8, [&] { stage.pad(BUTTON_DPAD_LEFT); }), 0);
  EXPECT_FLOAT_EQ(after(50.5f, [&] { stage.key(KEY_LEFT_ARROW); }), 40.5f);
  EXPECT_TRUE(slider->isFocused());
  FocusManager::ChangeFocus(beside);
  stage.key(KEY_LEFT_ARROW);
  EXPECT_TRUE(slider->isFocused());
  EXPECT_THAT(moves, SizeIs(3)) << "the key that brings the focus moves nothing";
}

TEST_F(SliderTest, FollowsTheFinger) {
  // The bar runs from x 400 to 1400, so 900 is (900 - 400) / 1000, or 50 percent. The finger may
  // leave the bar's height, and left of its start the value stays at 0.
  EXPECT_FLOAT_EQ(after(0, [&] { stage.drag({400, 505}, {900, 800}); }), 50);
  EXPECT_FLOAT_EQ(after(50, [&] { stage.drag({900, 505}, {100, 505}); }), 0);
  const size_t before = moves.size();
  slider->setEnabled(false);
  stage.drag({400, 505}, {900, 505});
  EXPECT_THAT(moves, SizeIs(before));
}

TEST_F(DisplayTest, BlurredPictureCoversItsBox) {
  // The side that overflows isn't the exact product: 1920 * 300 / 1080 is 533.3 but 532 is
  // expected, and 1000 * 4 comes as 4004.
  EXPECT_EQ(SpriteBlur::coverSize({1920, 1080}, {400, 300}), (Size{532, 300}));
  EXPECT_EQ(SpriteBlur::coverSize({100, 1000}, {400, 300}), (Size{400, 4004}));

  std::vector<uint8_t> pixels(40 * 4 * 4);
  // Four bytes a pixel and 40 pixels a row, so i / 4 % 40 is the column: the left 20 are 0, the
  // right 20 are 200.
  for (size_t i = 0; i < pixels.size(); ++i) pixels[i] = i / 4 % 40 < 20 ? 0 : 200;
  const RefPtr<Image> blurred = GaussBlur(*Image::fromPixels(pixels, 40, 4), 2);
  const auto red = [&](int x) { return static_cast<int>(blurred->pixels()[4 * x]); };
  EXPECT_EQ(red(0), 0);
  // Columns 19 and 20 mirror each other across the step, so what one gains the other loses and
  // their sum stays near 200.
  EXPECT_NEAR(red(19) + red(20), 200, 2);
  EXPECT_LT(red(17), red(19));
  EXPECT_NEAR(red(39), 200, 2) << "the edge goes on";

  SpriteBlur* box = add(stage.screen.get(), SpriteBlur::create(), {0, 0, {}, {100, 100}});
  box->setImage(Image::fromPixels(pixels, 40, 4));
  EXPECT_TRUE(stage.runUntil([&] { return box->getChildren()[0]->getContentSize().height == 100; }));
}

TEST(FixedBufferTest, MovesWhatIsLeftWhenTheEndGetsNarrow) {
  // Popping 50 of 60 leaves 10, moved to the front: 64 - 10 = 54 free. After 30 of 40 nothing
  // moves, so only 64 - 40 = 24 are free behind the data. An emptied buffer has all 64 again.
  const struct { unsigned pushed, popped, free; } cases[] = {{60, 50, 54}, {40, 30, 24}, {60, 60, 64}};
  for (const auto& [pushed, popped, free] : cases) {
    FixedBuffer buffer(64);
    for (unsigned i = 0; i < pushed; ++i) buffer.avaiable_header()[i] = static_cast<char>(i);
    buffer.pushed(pushed);
    buffer.pop(popped);
    EXPECT_EQ(buffer.active(), pushed - popped);
    EXPECT_EQ(buffer.avaiable(), free);
    // Each byte holds its own index, so the first one left must equal the number popped, moved or
    // not.
    if (buffer.active() > 0) EXPECT_EQ(*buffer.active_header(), static_cast<char>(popped));
  }
}

TEST_F(DisplayTest, QrDialogShowsAndOpensItsLink) {
  // A text of 400 characters is too long for a code and gives null.
  EXPECT_EQ(makeQrCode(std::string(400, 'a')), nullptr);
  std::string opened;
  screens::GoAnyWhere = [&](int action, const std::string& parameters) {
    opened = std::to_string(action) + parameters;
  };
  const RefPtr<TvShareVideoQrDialog> dialog = TvShareVideoQrDialog::create(nullptr, "https://example.com/v/1");
  dialog->SetBottomTips("tips");
  dialog->show();
  auto* picture = stage.find<AnyImageView>();
  ASSERT_TRUE(stage.runUntil([&] { return picture->getSpriteFrame()->getSize() == Size{1040, 1040}; }));
  stage.tap(picture);
  EXPECT_THAT(opened, AllOf(StartsWith("34"), HasSubstr("example.com")));
  stage.key(KEY_ENTER);
  EXPECT_FALSE(dialog->isShowing());
  // The hook is global and its lambda refers to the local string, so it is cleared before that
  // goes.
  screens::GoAnyWhere = nullptr;
}

}  // namespace
