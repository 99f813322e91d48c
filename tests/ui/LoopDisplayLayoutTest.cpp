/*
 * Drives a strip of banners and its page dots with simulated time, keys, gamepad, taps and drags.
 * The fixture's show builds the strip, puts it on the stage, gives it the focus and keeps its
 * PageView, whose current index tells which banner is up. Clicks end in a replaced
 * screens::GoAnyWhere, which records them in opened. The indicator test at the end works without
 * the fixture and scrolls a PageView directly.
 */
#include "ui/list/LoopDisplayLayout.h"

#include <gmock/gmock.h>

#include "core/Screens.h"
#include "ui/Stage.h"
#include "ui/focus/FocusManager.h"
#include "ui/list/PageIndicator.h"

using testing::ElementsAre;

namespace {

class LoopDisplayLayoutTest : public testing::Test {
 protected:
  LoopDisplayLayoutTest() {
    screens::GoAnyWhere = [this](int action, const std::string& parameters) {
      opened.push_back(std::to_string(action) + parameters);
    };
  }
  // The hook is global and captures this, so it must be cleared before the fixture goes; a later
  // call would reach a destroyed object.
  ~LoopDisplayLayoutTest() override { screens::GoAnyWhere = nullptr; }

  /// Banners of these types.
  void show(const std::vector<int>& types) {
    std::vector<LoopDisplayLayout::Activity> activities(types.size());
    for (size_t i = 0; i < types.size(); ++i) {
      activities[i].set_type(types[i]);
      activities[i].set_param("p");
    }
    banners = LoopDisplayLayout::create(activities);
    stage.screen->addChild(banners);
    FocusManager::ChangeFocus(banners);
    pages = stage.find<PageView>();
  }

  UiStage stage;
  std::vector<std::string> opened;
  LoopDisplayLayout* banners = nullptr;
  PageView* pages = nullptr;
};

TEST_F(LoopDisplayLayoutTest, BannersTakeTurns) {
  show({0, 0, 0});
  std::vector<int> shown;
  // Each run is just long enough for one turn, and the third wraps from index 2 to 0.
  for (int i = 0; i < 3; ++i) {
    stage.run(5.01);
    shown.push_back(pages->getCurrentPageIndex());
  }
  EXPECT_THAT(shown, ElementsAre(1, 2, 0));

  stage.key(KEY_LEFT_ARROW);
  EXPECT_EQ(pages->getCurrentPageIndex(), 2);
  stage.pad(BUTTON_DPAD_RIGHT);
  EXPECT_EQ(pages->getCurrentPageIndex(), 0);
  EXPECT_TRUE(banners->isFocused());
  // Without the focus the banners leave the arrow key alone, so the index stays at 0.
  FocusManager::ChangeFocus(nullptr);
  stage.key(KEY_DPAD_LEFT);
  EXPECT_EQ(pages->getCurrentPageIndex(), 0);
}

TEST_F(LoopDisplayLayoutTest, AClickOnAnArrowThatTheKeysShowTurnsThem) {
  show({0, 0, 0});
  stage.key(KEY_LEFT_CTRL);
  stage.tap(Point{150, 240});
  EXPECT_EQ(pages->getCurrentPageIndex(), 2);
  stage.run(1);
  stage.tap(Point{1770, 240});
  EXPECT_EQ(pages->getCurrentPageIndex(), 0);
}

TEST_F(LoopDisplayLayoutTest, AFingerTurnsThemThoughTheirTimeIsUp) {
  show({0, 0, 0});
  stage.run(5.1);
  ASSERT_EQ(pages->getCurrentPageIndex(), 1);
  // After 5.1 + 4.7 = 9.8 seconds the next turn is about 0.2 away and falls due during the
  // half-second drag. The finger has to win: it goes back from 1 to 0, where the timer would go on
  // to 2.
  stage.run(4.7);
  stage.drag({600, 200}, {1200, 200}, 0.5);
  EXPECT_EQ(pages->getCurrentPageIndex(), 0);
}

TEST_F(LoopDisplayLayoutTest, WithoutBannersNoneTurns) {
  // With no page the index is -1, and neither the timer nor a key may change that.
  show({});
  stage.run(6);
  stage.key(KEY_RIGHT_ARROW);
  EXPECT_EQ(pages->getCurrentPageIndex(), -1);
}

TEST_F(LoopDisplayLayoutTest, AClickOpensWhatItIsAbout) {
  show({18, 0});
  stage.key(KEY_ENTER);
  stage.tap(Point{960, 240});
  EXPECT_THAT(opened, ElementsAre("18p", "18p"));
  // Brings up the banner of type 0. A tap on it opens nothing, so the count stays at 2.
  banners->toRight();
  stage.run(0.5);
  stage.tap(Point{960, 240});
  EXPECT_EQ(opened.size(), 2u);
}

TEST(PageIndicator, FollowsThePages) {
  UiStage stage;
  const std::vector<uint8_t> pixels(14 * 14 * 4);
  for (const char* name : {"pageIndicator_normal.png", "pageIndicator_select.png"})
    SpriteFrameCache::getInstance().addFrame(name, SpriteFrame::create(Texture::create(pixels.data(), 14, 14)));
  PageView* pages = PageView::create();
  pages->addPage(Layout::create());
  EXPECT_EQ(PageIndicator::create(pages)->getChildren().front()->getContentSize(), (Size{44, 20}));

  for (int i = 0; i < 2; ++i) pages->addPage(Layout::create());
  int heard = 0;
  auto* dots = PageIndicator::create(pages, [&](PageView*) { ++heard; });
  stage.screen->addChild(pages);
  stage.screen->addChild(dots);
  // Tells for each child whether it shows the selected picture. The background takes index 0, so
  // page 2 appears at index 3.
  const auto selected = [&] {
    std::vector<bool> selected;
    for (const auto& part : dots->getChildren())
      selected.push_back(static_cast<ImageView*>(part.get())->getSpriteFrame() ==
                         findPicture("pageIndicator_select.png"));
    return selected;
  };
  EXPECT_THAT(selected(), ElementsAre(false, true, false, false));  // first the background
  pages->scrollToPage(2);
  EXPECT_THAT(selected(), ElementsAre(false, false, false, true));
  EXPECT_EQ(heard, 1);
  dots->removeFromParent();
  stage.run();
  pages->scrollToPage(0);
  EXPECT_EQ(heard, 1);
}

}  // namespace
