/*
 * Puts sprites, bars, glyph labels, clipping nodes and particles on a scene and checks their sizes
 * and the colours they leave on an offscreen picture. Small pictures are painted from rows of
 * letters, and look() reads the result back as letters at chosen points, so an expected string
 * such as KRRK is a row of samples. The driver has to run before a look, because what is shown
 * follows from frames and elapsed time.
 */
#include "scene/Sprite.h"

#include <gmock/gmock.h>

#include "engine/Screen.h"
#include "scene/Action.h"
#include "scene/Director.h"
#include "scene/Particles.h"
#include "scene/VirtualScene.h"
#include "testing/Driver.h"

namespace engine {
namespace {

class SpriteTest : public testing::Test {
 protected:
  SpriteTest() : scene_(make<NorvaVirtualScene>()) {
    Director::getInstance().runWithScene(scene_.get());
    driver_.run();
  }

  template <class T>
  T* add(T* node, Point position) {
    scene_->addChild(node);
    node->setPosition(position);
    return node;
  }
  // Runs the driver first, so that changes made since the last frame are in the screenshot.
  std::string look(std::initializer_list<std::pair<int, int>> points) {
    driver_.run();
    return lettersAt(*Director::getInstance().screenshot(), points);
  }
  static SpriteFrame* frame(std::initializer_list<std::string> rows) {
    return SpriteFrame::create(Texture::create(paint(rows)));
  }

  // Declared before the scene, so it is set up first and destroyed last, whatever the
  // constructor's initializer list says.
  Driver driver_{Driver::Renderer::offscreen};
  RefPtr<NorvaVirtualScene> scene_;
};

TEST_F(SpriteTest, TakesThePicturesSizeUntilItHasItsOwn) {
  Sprite* sprite = Sprite::create(frame({"RG"}));
  EXPECT_EQ(sprite->getContentSize(), (Size{2, 1}));
  sprite->setSpriteFrame(frame({"RGB"}));
  EXPECT_EQ(sprite->getContentSize(), (Size{3, 1}));
  // From here on the size is the sprite's own: the one-pixel picture that follows must not shrink
  // it.
  sprite->setContentSize(30, 10);
  sprite->setSpriteFrame(frame({"B"}));
  EXPECT_EQ(sprite->getContentSize(), (Size{30, 10}));
  EXPECT_EQ(Sprite::create("image/missing.png")->getContentSize(), Size());
}

TEST_F(SpriteTest, BarsAndGlyphsShowPartsOfPictures) {
  Sprite* whole = Sprite::create(frame({"R"}));
  whole->setContentSize(100, 20);
  auto* bar = add(ProgressSprite::create(whole), {150, 100});
  bar->setPercentage(30);
  // The bar is 100 wide around x = 150, so it starts at 100, and 30 percent ends at 130. 129 is
  // still red and 131 already black.
  EXPECT_EQ(look({{99, 100}, {101, 100}, {129, 100}, {131, 100}}), "KRRK");

  SpriteFrameCache::getInstance().addFrame("glyphs", frame({"RRGGBBWW"}));
  // Glyphs are 2 wide and counted from '0': 3 takes the fourth pair of pixels, WW. The x has no
  // glyph but keeps its room, hence a width of 5 * 2 = 10 and black at 308.
  auto* label = add(GlyphLabel::create("0312x", "glyphs", 2, 1), {300, 100});
  label->setAnchorPoint(0, 0);
  EXPECT_EQ(label->getContentSize(), (Size{10, 1}));
  EXPECT_EQ(look({{300, 100}, {302, 100}, {304, 100}, {306, 100}, {308, 100}}), "RWGBK");
}

TEST_F(SpriteTest, ClipsByAPictureThatMayMove) {
  Sprite* stencil = Sprite::create(frame({"WWWW....WWWW"}));
  stencil->setContentSize(120, 40);
  auto* clip = add(ClippingNode::create(stencil), {500, 500});
  Sprite* picture = Sprite::create(frame({"G"}));
  picture->setContentSize(400, 400);
  clip->addChild(picture);
  // Each letter of the stencil covers 10 points, so it spans 440 to 560 with a hole from 480 to
  // 520. It is 40 high, which leaves y = 530 outside.
  EXPECT_EQ(look({{430, 500}, {450, 500}, {500, 500}, {550, 500}, {550, 530}}), "KGKGK");
  clip->setInverted(true);
  EXPECT_EQ(look({{430, 500}, {450, 500}, {500, 500}, {550, 500}, {550, 530}}), "GKGKG");
  clip->setInverted(false);
  clip->setCascadeOpacityEnabled(true);
  clip->setOpacity(60);
  stencil->runAction(action::scaleTo(0.1f, 2));
  driver_.run(0.2);
  // At twice the size the stencil spans 380 to 620 and 460 to 540, with the hole from 460 to 540.
  // All points but the middle one now lie on its opaque parts.
  EXPECT_EQ(look({{430, 500}, {450, 500}, {500, 500}, {550, 500}, {550, 530}}), "??K??");  // a faint green
}

TEST_F(SpriteTest, ParticlesFlyStayBehindAndEnd) {
  SpriteFrameCache::getInstance().addFrame("dot", frame({"R"}));
  Particles::Style trail;
  trail.count = 20;
  trail.life = {0.5f, 0};
  trail.angle = {0, 0};
  trail.radial = true;
  trail.startRadius = {50, 0};
  trail.endRadius = {50, 0};
  trail.endColor = Color::white;
  Node* moving = add(Particles::create("dot", trail), {300, 300});
  driver_.run(0.2);
  moving->setPosition({900, 300});
  driver_.run(0.1);
  // With a radius of 50 and an angle of 0, particles stand 50 to the right of where the emitter
  // was at their birth. Those born before the move stay at 350, new ones appear at 950.
  EXPECT_EQ(look({{350, 300}, {300, 300}, {950, 300}}), "RKR");
  driver_.run(0.5);
  EXPECT_EQ(look({{350, 300}, {950, 300}}), "KR");
  // Has to go, or the check for an empty scene at the end would still find it.
  moving->removeFromParent();

  add(Particles::create("dot", Particles::explosion(200, {600, 200})), {500, 500});
  driver_.run(0.3);
  EXPECT_GT(Director::getInstance().canvas().statistics().quads, 150);
  driver_.run(1.5);
  EXPECT_TRUE(scene_->getChildren().empty());
}

}  // namespace
}  // namespace engine
