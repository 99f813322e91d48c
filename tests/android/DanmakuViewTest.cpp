/*
 * Checks that a native widget and its Java view stay in step: the number that Java returns on
 * creation, here 4, leads the later calls that place, hide and remove the view.
 */
#include "Android/DanmakuView.h"

#include <gmock/gmock.h>

#include "JavaSide.h"

using testing::ElementsAre;
using testing::IsEmpty;

TEST(DanmakuViewTest, TheJavaViewFollowsTheWidget) {
  JavaSide side;
  const std::string helper = "app/activity/DanmakuViewHelper";
  side.has(helper, "createBiliViewWidget", "()I", JavaHost::number(4));
  side.has(helper, "removeBiliViewWidget", "(I)V");
  side.has(helper, "setBiliViewRect", "(IIIII)V");
  side.has(helper, "setBiliViewVisible", "(IZ)V");
  const RefPtr<NorvaVirtualScene> screen = make<NorvaVirtualScene>();
  Director::getInstance().runWithScene(screen.get());
  side.run(0.1);

  DanmakuView* view = DanmakuView::create();
  view->setContentSize(400, 200);
  screen->addChild(view);
  side.run(0.1);
  // Java measures down from the top and the engine up from the bottom: with a screen height of
  // 1080, a view 200 high at y 0 starts at 880, and at y 80 it starts at 800. The fraction of
  // 100.7 is dropped.
  EXPECT_THAT(side.calls, ElementsAre("createBiliViewWidget", "setBiliViewRect 4 0 880 400 200"));
  side.calls.clear();
  view->setPosition(100.7f, 80);
  side.run(0.1);
  view->setVisible(false);
  view->removeFromParent();
  side.run();
  EXPECT_THAT(side.calls,
              ElementsAre("setBiliViewRect 4 100 800 400 200", "setBiliViewVisible 4 false", "removeBiliViewWidget 4"));
}

TEST(DanmakuViewTest, WithoutAJavaViewCommandsDoNothing) {
  JavaSide side;
  const DanmakuView* view = DanmakuView::create();
  EXPECT_FALSE(view->isPause());
}
