/*
 * Checks that a clip node's stencil, which the test never adds to the screen itself, runs its
 * actions, follows the clip's position and leaves the stage together with the clip.
 */
#include <gtest/gtest.h>

#include "scene/Action.h"
#include "scene/Director.h"
#include "scene/Sprite.h"
#include "scene/VirtualScene.h"
#include "testing/Driver.h"

namespace engine {
namespace {

TEST(ClippingNodeTest, ItsStencilLivesOnTheSameStage) {
  Driver driver;
  auto* screen = make<NorvaVirtualScene>();
  Director::getInstance().runWithScene(screen);
  const RefPtr<Sprite> stencil = Sprite::create();
  auto* clip = ClippingNode::create(stencil.get());
  stencil->runAction(action::scaleTo(0.1f, 3));
  clip->setPosition(100, 50);
  screen->addChild(clip);
  // The scaling takes 0.1 s, so after 0.2 s it has ended at exactly 3.
  driver.run(0.2);
  EXPECT_EQ(stencil->getScaleX(), 3);
  EXPECT_EQ(stencil->convertToWorldSpace({}), (Point{100, 50}));
  clip->removeFromParent();
  driver.run();
  EXPECT_FALSE(stencil->isRunning());
  EXPECT_EQ(stencil->getParent(), nullptr);
}

}  // namespace
}  // namespace engine
