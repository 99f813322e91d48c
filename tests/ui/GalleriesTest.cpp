/*
 * Scrolls galleries by call and by finger and checks where their items come to rest. The fixture
 * fills a vertical gallery with five items and measures how far one lies from the middle, while a
 * callback collects the indices the gallery reports. Higher indices lie higher up, so dragging
 * down brings the next item to the middle.
 */
#include "ui/list/Galleries.h"

#include <gmock/gmock.h>

#include "ui/Build.h"
#include "ui/Stage.h"

using testing::ElementsAre;

namespace {

class GalleriesTest : public testing::Test {
 protected:
  GalleriesTest() {
    for (int i = 0; i < 5; ++i) gallery->addItem(i, item());
    gallery->scrollTo(0, 0.1f);
    stage.run(0.2);
    // Set only after the first scroll, so went is empty when a test begins.
    gallery->setScrollChangeCallback([this](int index, Widget*) { went.push_back(index); });
  }
  static Widget* item() { return addText(nullptr, "", 36, {0, 0, {}, {200, 60}}); }
  /// How far the middle of the item lies above the gallery's.
  float distance(int index) {
    return gallery->getItemAtIndex(index)->widget->getWorldBoundingBox().center().y -
           gallery->getWorldBoundingBox().center().y;
  }

  UiStage stage;
  VerticalGallery* gallery = add(stage.screen.get(), VerticalGallery::create(), {100, 100, {}, {200, 170}});
  std::vector<int> went;
};

TEST_F(GalleriesTest, TheMiddleOneIsLargerAndClearer) {
  EXPECT_EQ(distance(0), 0);
  gallery->setScrollPosition(gallery->getScrollPosition() - 15);
  stage.run();
  const auto* near = gallery->getItemAtIndex(0)->widget.get();
  EXPECT_FLOAT_EQ(near->getScaleX(), 1.05f);
  // Half of the way between 200, the value of an item far from the middle, and 255 is 227.5, which
  // is cut to 227.
  EXPECT_EQ(near->getOpacity(), 227);
  const auto* far = gallery->getItemAtIndex(1)->widget.get();
  EXPECT_EQ(far->getScaleX(), 1);
  EXPECT_EQ(far->getOpacity(), 200);
}

TEST_F(GalleriesTest, GoesThereSlowerAndSlower) {
  gallery->scrollTo(2, 0.3f);
  // The target is reported at once, before anything has moved.
  EXPECT_THAT(went, ElementsAre(2));
  stage.run(0.15);
  // Item 2 starts two heights of 60 away. At half the time a quarter of the 120 is left, which is
  // 30, where an even pace would leave 60.
  EXPECT_NEAR(distance(2), 30, 1);
  stage.run(0.2);
  EXPECT_EQ(distance(2), 0);

  gallery->scrollTo(9, 0.1f);
  gallery->scrollToNext(0.1f);
  gallery->scrollToPrev(0.1f);
  // 9 is brought back to the last index, 4. The step to the next one then has nowhere to go and
  // reports nothing, and the step back reports 3.
  EXPECT_THAT(went, ElementsAre(2, 4, 3));
}

TEST_F(GalleriesTest, AFingerDragsAndFlingsIt) {
  gallery->scrollTo(2, 0.1f);
  stage.run(0.3);
  stage.touchDown({200, 185});
  stage.touchMove({200, 155});
  EXPECT_EQ(distance(2), -30);
  // Item 3 lay 60 above the middle. The drag of 30 and the throw of another 30 bring it there.
  stage.touchUp();  // thrown as far again, to the next but one
  stage.run(0.2);
  EXPECT_EQ(gallery->getCurItemIndex(), 3);
  EXPECT_EQ(distance(3), 0);
  stage.tap(Point{200, 185});
  stage.run(0.5);
  EXPECT_EQ(gallery->getCurItemIndex(), 3);
}

TEST_F(GalleriesTest, KeepsItsItemWhenOthersComeAndGo) {
  gallery->scrollTo(2, 0.1f);
  const Widget* chosen = gallery->getItemAtIndex(2)->widget.get();
  // Inserting before the current item moves its index from 2 to 3. The index 99 lies past the end
  // and adds behind it, which changes nothing, and removing item 1 brings it back to 2.
  gallery->addItem(0, item());
  gallery->addItem(99, item());
  EXPECT_EQ(gallery->getIndexByWidget(chosen), 3);
  EXPECT_EQ(gallery->getCurItemIndex(), 3);
  gallery->removeItem(1);
  EXPECT_EQ(gallery->getCurItemIndex(), 2);
  EXPECT_EQ(GalleryStrip::getGalleryByWidget(chosen), gallery);

  went.clear();
  gallery->removeAllItems();
  EXPECT_EQ(gallery->getItemCount(), 0);
  // Emptying the gallery reports no change, and the gallery can be filled and scrolled again
  // afterwards.
  EXPECT_THAT(went, ElementsAre());
  gallery->addItem(0, item());
  gallery->scrollTo(0, 0.1f);
  stage.run(0.2);
  EXPECT_EQ(distance(0), 0);
}

TEST_F(GalleriesTest, AlsoLiesFlat) {
  auto* flat = add(stage.screen.get(), make<HorizontalGallery>(), {500, 100, {}, {600, 60}});
  for (int i = 0; i < 5; ++i) flat->addItem(i, item());
  flat->scrollTo(3, 0.1f);
  stage.run(0.2);
  // The gallery covers 500 to 1100 across and 100 to 160 upwards, so its middle is at 800 and 130.
  EXPECT_EQ(flat->getItemAtIndex(3)->widget->getWorldBoundingBox().center(), (Point{800, 130}));
}

}  // namespace
