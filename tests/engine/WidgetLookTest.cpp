/*
 * Checks the widgets in two ways. WidgetLookTest compares sizes, titles, clicks and children,
 * which follow from a widget's picture, its text or a size set by hand. WidgetPictureTest runs an
 * offscreen driver and asks whether anything is lit in a box of the screenshot. There, show() has
 * to be called after each change and before isLit(), which reads the picture that show() stored. A
 * size set by hand stays until setContentAdaptation(true) gives it back to the content.
 */
#include <gmock/gmock.h>

#include "Engine.h"
#include "testing/Driver.h"

using namespace engine;
using testing::ElementsAre;
using testing::Ge;
using testing::Le;

namespace {

/// Frames "small" (40 x 20) and "large" (200 x 100), and a screen to put widgets on.
class WidgetLookTest : public testing::Test {
 protected:
  WidgetLookTest() {
    // White and opaque, four bytes a pixel. "small" is a corner cut from the same texture as
    // "large".
    const std::vector<uint8_t> pixels(200 * 100 * 4, 255);
    auto* texture = Texture::create(pixels.data(), 200, 100);
    SpriteFrameCache::getInstance().addFrame("small", SpriteFrame::create(texture, {0, 0, 40, 20}));
    SpriteFrameCache::getInstance().addFrame("large", SpriteFrame::create(texture));
    Director::getInstance().runWithScene(screen_.get());
    driver_.run();
  }

  // Before the screen, so that it is set up first and goes last.
  Driver driver_;
  RefPtr<NorvaVirtualScene> screen_ = make<NorvaVirtualScene>();
};

TEST_F(WidgetLookTest, ImageViewTakesThePicturesSizeUntilItGetsOneOfItsOwn) {
  auto* view = ImageView::create();
  std::vector<Size> seen;
  view->setOnTextureChanged([&](ImageView* changed) { seen.push_back(changed->getContentSize()); });

  view->loadTexture("small");
  view->loadTexture("large");
  view->setContentSize(60, 60);
  view->loadTexture("small");
  view->setContentAdaptation(true);
  view->setContentAdaptation(false);
  view->loadTexture("no such picture");
  // Four loads, four calls, each after the size was settled. The third keeps the 60 x 60 set by
  // hand. Turning adaptation on takes the picture's 40 x 20, and turning it off keeps that, so the
  // missing picture still reports 40 x 20 though the frame is gone.
  EXPECT_THAT(seen, ElementsAre(Size{40, 20}, Size{200, 100}, Size{60, 60}, Size{40, 20}));
  EXPECT_EQ(view->getSpriteFrame(), nullptr);
}

TEST_F(WidgetLookTest, TextIsAsLargeAsItsLettersOrTheGivenBox) {
  auto* text = Text::create("Norva 云游戏", 36);
  const Size free = text->getContentSize();
  EXPECT_EQ(free.width, measureText("Norva 云游戏", 36));

  // A width with no height wraps the text and lets the height grow with its lines.
  text->setTextAreaSize({100, 0});
  EXPECT_EQ(text->getContentSize().width, 100);
  EXPECT_GT(text->getContentSize().height, free.height);

  text->setContentSize(300, 200);
  text->setString("A longer text must not change the size that a screen gave the box");
  EXPECT_EQ(text->getContentSize(), (Size{300, 200}));

  text->setContentAdaptation(true);
  text->setString("Norva 云游戏");
  // Adaptation also drops the earlier width of 100, or the text would still be wrapped.
  EXPECT_EQ(text->getContentSize(), free);
}

TEST_F(WidgetLookTest, ButtonIsAsLargeAsPictureAndTitle) {
  auto* button = Button::create("", "small");
  EXPECT_EQ(button->getContentSize(), (Size{40, 20}));
  button->setTitleFontSize(30);
  button->setTitleText("A title wider than the picture");
  const Size title = button->getTitle()->getContentSize();
  // The title is larger than the 40 x 20 picture in both directions, so it alone gives the size.
  EXPECT_EQ(button->getContentSize(), title);

  button->setContentSize(500, 128);
  EXPECT_EQ(button->getTitle()->getBoundingBox().center(), (Point{250, 64}));
  button->setTitleAlignment(HorizontalAlignment::left, VerticalAlignment::top);
  // y counts upwards, so a title at the top begins at 128 minus its own height.
  EXPECT_EQ(button->getTitle()->getBoundingBox(), Rect({0, 128 - title.height}, title));

  // Narrower than the title, which therefore has to be shortened to stay inside.
  button->setContentSize(300, 128);
  EXPECT_TRUE(button->getTitle()->getLayout().cut);
  EXPECT_TRUE(Rect({}, button->getContentSize()).contains(button->getTitle()->getBoundingBox().center()));
  EXPECT_LT(button->getTitle()->getContentSize().width, 300);
  button->setContentAdaptation(true);
  // Just the layout was cut: the title kept its whole text and gets its full width back.
  EXPECT_EQ(button->getTitle()->getContentSize(), title) << "shortened for good";

  button->removeAllChildren();
  EXPECT_EQ(button->getTitle()->getParent(), button) << "the title is no child of the screen's";
}

TEST_F(WidgetLookTest, SubclassesOfButtonFollowThePress) {
  struct TwoColours : Button {
    void onPressStateChangedToNormal() override { setTitleColor({0, 255, 0, 255}); }
    void onPressStateChangedToPressed() override { setTitleColor(Color::white); }
  };
  auto* button = make<TwoColours>();
  // A virtual call from Button's own constructor wouldn't reach this override, so the hook has to
  // run once the object is complete.
  EXPECT_EQ(button->getTitleColor(), (Color{0, 255, 0, 255}));
  button->setContentSize(100, 100);
  button->setPosition(500, 500);
  screen_->addChild(button);
  int clicks = 0;
  button->addClickEventListener([&](Widget*) { ++clicks; });

  driver_.touchDown({510, 510});
  EXPECT_EQ(button->getTitleColor(), Color::white);
  driver_.touchUp();
  EXPECT_EQ(button->getTitleColor(), (Color{0, 255, 0, 255}));
  EXPECT_EQ(clicks, 1);
}

TEST_F(WidgetLookTest, ClippedChildrenGetNoTouchOutside) {
  auto* layout = Layout::create();
  layout->setContentSize(100, 100);
  layout->setClippingEnabled(true);
  auto* button = Button::create("large");
  button->setAnchorPoint(0, 0);
  layout->addChild(button);
  screen_->addChild(layout);
  int clicks = 0;
  button->addClickEventListener([&](Widget*) { ++clicks; });

  // Inside the button, which reaches to x = 200, but outside the layout, which ends at 100.
  driver_.tap({150, 50});
  EXPECT_EQ(clicks, 0);
  driver_.tap({50, 50});
  EXPECT_EQ(clicks, 1);
  layout->setClippingEnabled(false);
  // The same point as the first tap, so it was the clipping that kept that tap away.
  driver_.tap({150, 50});
  EXPECT_EQ(clicks, 2);
}

TEST_F(WidgetLookTest, RichTextIsARowOrWrapsInItsBox) {
  auto* rich = RichText::create();
  rich->append(RichText::text("价格 ", 30));
  rich->append(RichText::picture("small"));
  rich->append(RichText::text(" 88", 30, {30, 171, 40, 255}));
  const float row = measureText("价格 ", 30) + 40 + measureText(" 88", 30);
  EXPECT_EQ(rich->getContentSize().width, row);

  // Parts are counted from 0, so this changes the second text, and remove(1) below takes out the
  // picture.
  rich->replace(2, RichText::text(" 1888", 30));
  EXPECT_GT(rich->getContentSize().width, row);
  rich->remove(1);
  EXPECT_EQ(rich->getContentSize().width, measureText("价格 ", 30) + measureText(" 1888", 30));

  rich->clear();
  // The width is fixed and the parts wrap in it, while a height of 0 leaves the height to the
  // rows.
  rich->setContentSize(200, 0);
  rich->append(RichText::text("Several words and 一些中文 in ", 30));
  rich->append(RichText::text("two colours", 30, {30, 171, 40, 255}));
  EXPECT_EQ(rich->getContentSize().width, 200);
  std::string shown;
  for (const auto& piece : rich->getChildren()) {
    const Rect box = piece->getBoundingBox();
    EXPECT_THAT(box.x, Ge(0));
    EXPECT_THAT(box.right(), Le(200));
    EXPECT_THAT(box.y, Ge(0));
    // The cast holds because just texts were appended since the clear. The bar between pieces
    // makes a word split over two of them fail the search below.
    shown += static_cast<Text*>(piece.get())->getString() + "|";
  }
  EXPECT_THAT(shown, testing::HasSubstr("two"));
  EXPECT_THAT(shown, testing::HasSubstr("colours")) << "words stay whole: " << shown;
}

TEST_F(WidgetLookTest, CopiesLookAlikeAndLiveApart) {
  auto* button = Button::create("large");
  button->setTitleText("Buy");
  button->setContentSize(300, 128);
  auto* copy = static_cast<Button*>(button->clone());
  EXPECT_EQ(copy->getTitleText(), "Buy");
  EXPECT_EQ(copy->getContentSize(), (Size{300, 128}));
  // Had the copy added its title a second time, it would have more children than the button.
  EXPECT_EQ(copy->getChildren().size(), button->getChildren().size());
  copy->setTitleText("Sell");
  // The copy has a title of its own and doesn't share the button's.
  EXPECT_EQ(button->getTitleText(), "Buy");
}

/// What the window shows.
class WidgetPictureTest : public testing::Test {
 protected:
  WidgetPictureTest() {
    Director::getInstance().runWithScene(screen_.get());
    driver_.run();
  }

  template <class T>
  T* add(T* widget, Point position, Size size) {
    // With this anchor the position is the lower left corner, so a test can use the same numbers
    // for its isLit() boxes.
    widget->setAnchorPoint(0, 0);
    widget->setPosition(position);
    widget->setContentSize(size);
    screen_->addChild(widget);
    return widget;
  }
  void show() {
    driver_.run();
    image_ = Director::getInstance().screenshot();
    // ASSERT needs a function that returns nothing, and it leaves just this function: the test
    // goes on after a failure here.
    ASSERT_TRUE(image_);
  }
  /// Whether anything but black shows in the box.
  bool isLit(const Rect& box) const {
    // Boxes count y from below, while the image's rows start at the top: in a picture 1080 high, y
    // = 100 is row 979. The + 1 picks the green byte, so something without green counts as dark.
    for (int y = static_cast<int>(box.y); y < static_cast<int>(box.top()); ++y)
      for (int x = static_cast<int>(box.x); x < static_cast<int>(box.right()); ++x)
        if (image_->pixels()[((image_->height() - 1 - y) * image_->width() + x) * 4 + 1] > 40) return true;
    return false;
  }

  Driver driver_{Driver::Renderer::offscreen};
  RefPtr<NorvaVirtualScene> screen_ = make<NorvaVirtualScene>();
  RefPtr<Image> image_;
};

TEST_F(WidgetPictureTest, NothingShowsOutsideABoxThatCuts) {
  auto* layout = add(Layout::create(), {100, 100}, {200, 60});
  layout->setClippingEnabled(true);
  auto* inside = Layout::create();
  inside->setBackgroundColor(Color::white);
  inside->setContentSize(400, 200);
  layout->addChild(inside);

  auto* button = add(Button::create(), {600, 100}, {200, 60});
  button->setClippingEnabled(true);
  button->setTitleFontSize(40);
  button->setTitleText("A title much longer than its button");

  auto* text = add(Text::create("", 40), {100, 400}, {200, 60});
  // Set after the size, so the text has to fit a given box and can't widen it.
  text->setString("A text that needs many more lines than its box can hold");

  auto* field = add(TextField::create("", 40), {600, 400}, {200, 60});
  field->setString("What the user types goes on and on");

  show();
  // Each widget fills 200 x 60 from its corner. The strips of 90 to the left, right, top and
  // bottom must stay black, while the box itself must show something, or an empty widget would
  // pass.
  for (Point corner : {Point{100, 100}, Point{600, 100}, Point{100, 400}, Point{600, 400}}) {
    EXPECT_TRUE(isLit({corner, {200, 60}})) << corner.x << ", " << corner.y;
    EXPECT_FALSE(isLit({corner.x - 90, corner.y, 90, 60})) << corner.x << ", " << corner.y;
    EXPECT_FALSE(isLit({corner.x + 200, corner.y, 90, 60})) << corner.x << ", " << corner.y;
    EXPECT_FALSE(isLit({corner.x, corner.y + 60, 200, 90})) << corner.x << ", " << corner.y;
    EXPECT_FALSE(isLit({corner.x, corner.y - 90, 200, 90})) << corner.x << ", " << corner.y;
  }
}

TEST_F(WidgetPictureTest, ACutLineRunsThroughItsPlaceWhileItsRowIsHighlighted) {
  auto* row = add(Button::create(), {100, 100}, {300, 60});
  Text* name = Text::create("", 40);
  name->setAnchorPoint(0, 0);
  row->addChild(name);
  // The wide gap matters: as the line runs, the blanks come to the place where the first letters
  // stood and turn it dark.
  name->setString("IIII                              IIII");
  name->setOneLine(200);
  // Taken after setOneLine, which settles the size. The name lies at the row's own corner, so its
  // place on the screen begins at 100, 100 too.
  const Rect place({100, 100}, name->getContentSize());
  const Rect start(place.x, place.y, 40, place.height);
  const auto isRunning = [&] {
    show();
    const bool before = isLit(start);
    driver_.run(1.6);
    show();
    EXPECT_FALSE(isLit({place.right() + 2, place.y, 100, place.height}));
    // A line at rest looks the same at both moments. A running one has changed the first 40 points
    // from lit to dark or back.
    return before != isLit(start);
  };
  EXPECT_FALSE(isRunning());
  row->setHighlighted(true);
  EXPECT_TRUE(isRunning());
  row->setHighlighted(false);
  EXPECT_FALSE(isRunning());
}

TEST_F(WidgetPictureTest, CaretBlinksWhileTheKeyboardIsOpen) {
  auto* field = add(TextField::create("", 40), {100, 100}, {300, 60});
  const Rect box(100, 100, 300, 60);
  show();
  // No placeholder and no text, so whatever lights up in the box later is the caret.
  EXPECT_FALSE(isLit(box));
  field->attachKeyboard();
  show();
  EXPECT_TRUE(isLit(box));
  driver_.run(0.5);
  show();
  EXPECT_FALSE(isLit(box));
  // Another half second brings the caret back to its lit phase, so the darkness after detaching
  // comes from the closed keyboard and not from the blinking.
  driver_.run(0.5);
  field->detachKeyboard();
  show();
  EXPECT_FALSE(isLit(box));
}

TEST_F(WidgetPictureTest, BarsFillFromTheLeft) {
  const std::vector<uint8_t> pixels(30 * 30 * 4, 255);
  SpriteFrameCache::getInstance().addFrame("bar", SpriteFrame::create(Texture::create(pixels.data(), 30, 30)));
  auto* bar = add(LoadingBar::create("bar", 25), {100, 100}, {400, 30});
  auto* slices = add(LoadingBar::create("bar", 25), {100, 200}, {400, 30});
  slices->setNineSlice(true);
  auto* slider = add(Slider::create("", "bar", ""), {100, 300}, {400, 30});
  slider->setPercent(25);
  show();
  for (float y : {100.f, 200.f, 300.f}) {
    // A quarter of 400 is 100, so the filling ends at x = 200: the strip from 190 to 199 is lit
    // and all from 201 on is dark, whichever way the bar is drawn.
    EXPECT_TRUE(isLit({190, y, 9, 30}));
    EXPECT_FALSE(isLit({201, y, 300, 30}));
  }
  bar->setPercent(0);
  show();
  // At zero nothing may remain, not even a thin edge.
  EXPECT_FALSE(isLit({100, 100, 400, 30}));
}

}  // namespace
