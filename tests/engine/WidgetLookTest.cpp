#include <gmock/gmock.h>

#include "Engine.h"
#include "testing/Driver.h"

using namespace engine;
using testing::ElementsAre;
using testing::Ge;
using testing::Le;

namespace {

/// Frames "small" (40 x 20) and "large" (200 x 100), and a screen to put widgets on.
class WidgetsTest : public testing::Test {
 protected:
  WidgetsTest() {
    const std::vector<uint8_t> pixels(200 * 100 * 4, 255);
    auto* texture = Texture::create(pixels.data(), 200, 100);
    SpriteFrameCache::getInstance().addFrame("small", SpriteFrame::create(texture, {0, 0, 40, 20}));
    SpriteFrameCache::getInstance().addFrame("large", SpriteFrame::create(texture));
    Director::getInstance().runWithScene(screen_.get());
    driver_.run();
  }

  Driver driver_;
  RefPtr<NorvaVirtualScene> screen_ = make<NorvaVirtualScene>();
};

TEST_F(WidgetsTest, ImageViewTakesThePicturesSizeUntilItGetsOneOfItsOwn) {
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
  EXPECT_THAT(seen, ElementsAre(Size{40, 20}, Size{200, 100}, Size{60, 60}, Size{40, 20}));
  EXPECT_EQ(view->getSpriteFrame(), nullptr);
}

TEST_F(WidgetsTest, TextIsAsLargeAsItsLettersOrTheGivenBox) {
  auto* text = Text::create("Norva 云游戏", 36);
  const Size free = text->getContentSize();
  EXPECT_EQ(free.width, measureText("Norva 云游戏", 36));

  text->setTextAreaSize({100, 0});
  EXPECT_EQ(text->getContentSize().width, 100);
  EXPECT_GT(text->getContentSize().height, free.height);

  text->setContentSize(300, 200);
  text->setString("A longer text must not change the size that a screen gave the box");
  EXPECT_EQ(text->getContentSize(), (Size{300, 200}));

  text->setContentAdaptation(true);
  text->setString("Norva 云游戏");
  EXPECT_EQ(text->getContentSize(), free);
}

TEST_F(WidgetsTest, ButtonIsAsLargeAsPictureAndTitle) {
  auto* button = Button::create("", "small");
  EXPECT_EQ(button->getContentSize(), (Size{40, 20}));
  button->setTitleFontSize(30);
  button->setTitleText("A title wider than the picture");
  const Size title = button->getTitle()->getContentSize();
  EXPECT_EQ(button->getContentSize(), title);

  button->setContentSize(500, 128);
  EXPECT_EQ(button->getTitle()->getBoundingBox().center(), (Point{250, 64}));
  button->setTitleAlignment(HorizontalAlignment::left, VerticalAlignment::top);
  EXPECT_EQ(button->getTitle()->getBoundingBox(), Rect({0, 128 - title.height}, title));

  button->removeAllChildren();
  EXPECT_EQ(button->getTitle()->getParent(), button) << "the title is no child of the screen's";
}

TEST_F(WidgetsTest, SubclassesOfButtonFollowThePress) {
  struct TwoColours : Button {
    void onPressStateChangedToNormal() override { setTitleColor({0, 255, 0, 255}); }
    void onPressStateChangedToPressed() override { setTitleColor(Color::white); }
  };
  auto* button = make<TwoColours>();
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

TEST_F(WidgetsTest, ClippedChildrenGetNoTouchOutside) {
  auto* layout = Layout::create();
  layout->setContentSize(100, 100);
  layout->setClippingEnabled(true);
  auto* button = Button::create("large");
  button->setAnchorPoint(0, 0);
  layout->addChild(button);
  screen_->addChild(layout);
  int clicks = 0;
  button->addClickEventListener([&](Widget*) { ++clicks; });

  driver_.tap({150, 50});
  EXPECT_EQ(clicks, 0);
  driver_.tap({50, 50});
  EXPECT_EQ(clicks, 1);
  layout->setClippingEnabled(false);
  driver_.tap({150, 50});
  EXPECT_EQ(clicks, 2);
}

TEST_F(WidgetsTest, RichTextIsARowOrWrapsInItsBox) {
  auto* rich = RichText::create();
  rich->append(RichText::text("价格 ", 30));
  rich->append(RichText::picture("small"));
  rich->append(RichText::text(" 88", 30, {30, 171, 40, 255}));
  const float row = measureText("价格 ", 30) + 40 + measureText(" 88", 30);
  EXPECT_EQ(rich->getContentSize().width, row);

  rich->replace(2, RichText::text(" 1888", 30));
  EXPECT_GT(rich->getContentSize().width, row);
  rich->remove(1);
  EXPECT_EQ(rich->getContentSize().width, measureText("价格 ", 30) + measureText(" 1888", 30));

  rich->clear();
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
    shown += static_cast<Text*>(piece.get())->getString() + "|";
  }
  EXPECT_THAT(shown, testing::HasSubstr("two"));
  EXPECT_THAT(shown, testing::HasSubstr("colours")) << "words stay whole: " << shown;
}

TEST_F(WidgetsTest, CopiesLookAlikeAndLiveApart) {
  auto* button = Button::create("large");
  button->setTitleText("Buy");
  button->setContentSize(300, 128);
  auto* copy = static_cast<Button*>(button->clone());
  EXPECT_EQ(copy->getTitleText(), "Buy");
  EXPECT_EQ(copy->getContentSize(), (Size{300, 128}));
  EXPECT_EQ(copy->getChildren().size(), button->getChildren().size());
  copy->setTitleText("Sell");
  EXPECT_EQ(button->getTitleText(), "Buy");
}

}  // namespace
