/*
 * Shows picture drawing in four panels: stretching, per-image effects, plain shapes and file
 * formats. Each function lays out its samples by stepping a coordinate and puts a small grey
 * caption under or beside them, so the samples can be compared with what the caption promises.
 */
#include "Page.h"

namespace {

void name(Node* parent, const std::string& text, float x, float y) {
  addText(parent, text, 22, {x, y, anchor::center}, colors::grey);
}

void nineSlices(Layout* panel) {
  const Size sizes[] = {{96, 64}, {300, 64}, {96, 200}, {300, 200}, {40, 30}};
  float x = 30;
  for (const Size size : sizes) {
    addNineSlice(panel, "sample_button.png", {x, 55, anchor::bottomLeft, size});
    // Steps by the sample's own width plus 30: 30, 156, 486, 612, 942. It ends at 1012, where the
    // plainly stretched picture goes.
    x += size.width + 30;
  }
  addPicture(panel, "sample_button.png", {x, 55, anchor::bottomLeft, {300, 200}});
  name(panel, "九宫格：边角不变形；最小的一个按比例缩小", 400, 30);
  name(panel, "整张拉伸", x + 150, 30);
}

void effects(Layout* panel) {
  // Places 0 to 9 fill two rows of five. Place 7 is column 2 of the lower row, so x is 390 and y
  // is 105, with the caption at 30. The view is returned so that the caller can apply its effect.
  const auto arrow = [&](const std::string& text, int place) {
    const float x = 90 + 150.f * static_cast<float>(place % 5), y = place < 5 ? 270 : 105;
    name(panel, text, x, y - 75);
    return addPicture(panel, "sample_arrow.png", {x, y});
  };
  arrow("原图", 0);
  arrow("旋转三十度", 1)->setRotation(30);
  arrow("灰色", 2)->picture().effect = Effect::gray;
  arrow("叠加", 3)->picture().effect = Effect::additive;
  arrow("着色", 4)->setColor({255, 150, 90, 255});
  arrow("半透明", 5)->setOpacity(100);
  arrow("放大", 6)->setScale(1.3f);
  arrow("压扁", 7)->setScale(1, 0.5f);
  ImageView* parent = arrow("透明度传给子节点", 8);
  // This arrow and the next have the same opacity and the same star child; only this one turns on
  // cascading, so the stars show the difference.
  parent->setCascadeOpacityEnabled(true);
  parent->setOpacity(120);
  addPicture(parent, "sample_star.png", {48, 48})->setScale(0.5f);
  ImageView* plain = arrow("不传", 9);
  plain->setOpacity(120);
  addPicture(plain, "sample_star.png", {48, 48})->setScale(0.5f);
}

void files(Layout* panel) {
  float x = 30;
  // A std::string, not a pointer to characters, so that the path below can be joined with +.
  for (const std::string kind : {"png", "jpg", "webp"}) {
    addPicture(panel, "samples/photo." + kind, {x, 50, anchor::bottomLeft, {320, 180}});
    name(panel, kind, x + 160, 30);
    x += 350;
  }
  Texture* photo = TextureCache::getInstance().load("samples/photo.png");
  // Cuts a 120 by 120 piece out of the loaded texture, starting at 400, 150. After the loop x is
  // 1080, so it sits at 1140.
  add(panel, Sprite::create(SpriteFrame::create(photo, {400, 150, 120, 120})), {x + 60, 150});
  name(panel, "图片的一部分", x + 60, 30);
  addPicture(panel, "sample_missing.png", {x + 220, 160, anchor::center, {120, 120}});
  name(panel, "缺图：空", x + 220, 30);
}

void shapes(Layout* panel) {
  add(panel, SolidBox::create({35, 170, 55, 255}, {150, 100}), {30, 210});
  // Offset by 70 and 40 from the first box, it covers an 80 by 60 part of it; alpha 120 lets that
  // part show through.
  add(panel, SolidBox::create({255, 244, 66, 120}, {150, 100}), {100, 170});
  panel->addChild(Line::create({300, 190}, {600, 300}, 6, {79, 195, 247, 255}));
  panel->addChild(Line::create({300, 300}, {600, 300}, 1, Color::white));
  name(panel, "色块与线", 700, 240);

  ProgressSprite* bar = add(panel, ProgressSprite::create(Sprite::create("sample_star.png")), {100, 90});
  // The star is used as a bar and cut by percentage.
  bar->setPercentage(60);
  name(panel, "显示左边百分之六十", 300, 90);
}

const Page page("pictures", "图片", [](Layout* page) {
  nineSlices(panel(page, "拉伸", {40, 680, 1840, 300}));
  effects(panel(page, "效果", {40, 300, 960, 370}));
  shapes(panel(page, "图形", {1020, 300, 860, 370}));
  files(panel(page, "文件", {40, 10, 1840, 280}));
});

}  // namespace
