/*
 * Checks helpers that search, walk, measure and draw a tree of nodes. Each test builds a small
 * tree with addLayout and compares the result with positions or pixels that follow from the
 * layout.
 */
#include "core/NodeTools.h"

#include <gtest/gtest.h>

#include "ui/Build.h"
#include "ui/Stage.h"

TEST(NodeToolsTest, FindsTheLastOfAName) {
  const RefPtr<Node> root = Node::create();
  Node* first = addLayout(root.get(), {});
  Node* deeper = addLayout(first, {});
  Node* last = addLayout(root.get(), {});
  first->setName("name");
  deeper->setName("name");
  // Both first and its child have the name, and the child wins; once last has it too, last wins.
  // So the latest match counts, with parents before their children.
  EXPECT_EQ(FindChild(root.get(), "name"), deeper);
  last->setName("name");
  EXPECT_EQ(FindChild(root.get(), "name"), last);
  EXPECT_EQ(FindChild(nullptr, "name"), nullptr);

  EXPECT_TRUE(ContainChild(root.get(), deeper));
  EXPECT_FALSE(ContainChild(last, deeper));
  EXPECT_FALSE(ContainChild(root.get(), root.get()));

  // What a function removes is still visited, and its children too.
  int count = 0;
  // The root has three descendants, and the count reaches 3 although the first call already
  // empties the root.
  FindAllNodeWithNode(
      root.get(),
      [&](Node*) {
        ++count;
        root->removeAllChildren();
      },
      true);
  EXPECT_EQ(count, 3);
}

TEST(NodeToolsTest, MeasuresOnTheScreen) {
  UiStage stage;
  Node* box = addLayout(stage.screen.get(), {100, 50, {}, {400, 300}});
  // The box's corner (100, 50) plus (200, 100) puts the centre at (300, 150). Half of 100 by 60 to
  // each side gives the edges below.
  const NodeRange range = GetNodeRange(addLayout(box, {200, 100, anchor::center, {100, 60}}));
  EXPECT_EQ(range.left, 250);
  EXPECT_EQ(range.bottom, 120);
  EXPECT_EQ(range.right, 350);
  EXPECT_EQ(range.top, 180);
  EXPECT_EQ(range.centerX, 300);
  EXPECT_EQ(range.centerY, 150);
}

TEST(NodeToolsTest, MakesAPictureOfANode) {
  UiStage stage(Driver::Renderer::offscreen);
  Layout* box = addLayout(stage.screen.get(), {300, 200, anchor::center, {60, 40}});
  box->setBackgroundColor({0, 0, 255, 255});
  addLayout(box, {0, 30, {}, {60, 10}})->setBackgroundColor({255, 0, 0, 255});

  for (const bool flip : {false, true}) {
    RefPtr<Image> picture;
    Node2Image(box, flip, [&](const RefPtr<Image>& image) { picture = image; });
    stage.run();
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->width(), 60);
    EXPECT_EQ(picture->height(), 40);
    // Byte offset of the last row, at four bytes a pixel: 4 * 60 * 39 = 9360. The strip covers the
    // top ten of the box's 40 units, so it comes first unless the picture is flipped.
    const size_t lastRow = size_t{4} * 60 * 39;
    EXPECT_EQ(picture->pixels()[flip ? lastRow : 0], 255);  // the red strip
    EXPECT_EQ(picture->pixels()[flip ? 0 : lastRow], 0);
  }
  EXPECT_EQ(box->getPosition(), (Point{300, 200}));
}
