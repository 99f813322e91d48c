/*
 * Taps the hints in a bar and checks that they act as the buttons they name, and that the bar
 * changes its row of hints with the kind of input used last.
 */
#include "ui/hints/JoystickTipsWidget.h"

#include <gmock/gmock.h>

#include "core/Utils.h"
#include "ui/Stage.h"

using testing::ElementsAre;

TEST(JoystickTipsWidgetTest, ATapDoesWhatTheButtonDoes) {
  UiStage stage;
  Utils::NotSupportChat = true;
  std::vector<int> keys;
  auto* pads = ControllerListener::create();
  pads->onKeyDown = [&](Controller*, int key, Event&) { keys.push_back(key); };
  pads->onKeyUp = [&](Controller*, int key, Event&) { keys.push_back(-key); };
  EventDispatcher::getInstance().addListener(pads, stage.screen.get());

  JoystickTipsWidget* bar = addHintBar(stage.screen.get(), {BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER, BUTTON_C});
  EXPECT_TRUE(bar->HasKey(BUTTON_A));
  EXPECT_FALSE(bar->HasKey(BUTTON_RIGHT_SHOULDER));
  EXPECT_FALSE(bar->HasKey(BUTTON_C));

  // The bar keeps several rows and shows the one that fits the input, so hints in hidden rows are
  // left out.
  const auto shownHints = [&] {
    std::vector<Node*> hints;
    for (const RefPtr<Node>& row : bar->getChildren())
      if (row->isVisible())
        for (const RefPtr<Node>& hint : row->getChildren()) hints.push_back(hint.get());
    return hints;
  };
  ASSERT_EQ(shownHints().size(), 1u);  // whoever touches needs no button that confirms
  stage.tap(shownHints().front());
  EXPECT_THAT(keys, ElementsAre(BUTTON_B, -BUTTON_B));

  stage.pad(BUTTON_DPAD_DOWN);
  const Node* padHint = shownHints().front();
  stage.key(KEY_DOWN_ARROW);
  ASSERT_EQ(shownHints().size(), 2u);
  EXPECT_NE(shownHints().front(), padHint) << "names no button to who holds a keyboard";

  // The touch changes the rows, and "back" comes to lie where the user aimed at "confirm".
  keys.clear();
  // The first tap is judged by the keyboard's row, which was shown when it began, and gives A. By
  // the second tap the touch row is up, with B at the same point.
  const Point confirm = shownHints().front()->getWorldBoundingBox().center() + Point{15, 0};
  stage.tap(confirm);
  stage.tap(confirm);
  EXPECT_THAT(keys, ElementsAre(BUTTON_A, -BUTTON_A, BUTTON_B, -BUTTON_B));
}
