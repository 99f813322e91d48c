/*
 * Builds one page with four panels: layers of which one shows at a time, a node drawn into a
 * picture, the drawing order of overlapping boxes, and a second screen pushed above the gallery.
 * Each helper fills its own panel and wires its buttons to the nodes it has just made, so the
 * panels share no state.
 */
#include "Page.h"

namespace {

void switcher(Layout* panel) {
  LayerSwitcher* switcher = add(panel, LayerSwitcher::create(), {40, 140});
  const std::pair<const char*, Color> layers[] = {
      {"第一层", {45, 108, 223, 255}}, {"第二层", {35, 170, 55, 255}}, {"第三层", {200, 90, 60, 255}}};
  int index = 0;
  for (const auto& [name, color] : layers) {
    Layout* layer = addLayout(nullptr, {0, 0, {}, {820, 250}});
    layer->setBackgroundColor(color);
    Text* seconds = addText(layer, name, 40, {410, 125, anchor::center});
    // Rests while another layer shows.
    layer->schedule(
        "seconds",
        [seconds, name = std::string(name), passed = 0](float) mutable {
          // The count lives in the closure, which is why the lambda is mutable and each layer
          // counts for itself. The first tick shows 1.
          seconds->setString(name + "：在场 " + std::to_string(++passed) + " 秒");
        },
        1);
    // Layers are added in loop order, so the index each button captures by value is the one that
    // the switcher knows its layer by.
    switcher->addLayer(layer);
    addButton(panel, sampleButton, name, {40 + 230.f * index, 70, anchor::left, {210, 72}},
              [switcher, index] { switcher->switchTo(index); });
    ++index;
  }
}

/// What is drawn into a picture looks as on the screen.
void capture(Layout* panel) {
  Layout* original = addLayout(panel, {40, 140, {}, {380, 250}});
  original->setBackgroundColor({60, 68, 86, 255});
  addPicture(original, "samples/photo.png", {190, 150, {}, {320, 180}});
  addText(original, "原来的节点", 32, {190, 30, anchor::center});
  const auto take = [=] {
    // The picture arrives through a callback, by which time the panel may be gone. The flag is
    // taken with the request and checked before the panel is touched.
    Director::getInstance().capture(original, [=, alive = panel->aliveFlag()](RefPtr<Image> image) {
      if (!*alive) return;
      Texture* texture = Texture::create(image);
      // The image can be taller than the node, and the node's part is its last 250 rows: a height
      // of 256 gives a top of 6.
      const float top = static_cast<float>(image->height()) - 250;
      // The last picture is removed before its successor takes the same name, so repeated clicks
      // do not pile pictures up.
      panel->removeChild(panel->getChildByName("picture"));
      add(panel, Sprite::create(SpriteFrame::create(texture, {0, top, 380, 250})), {640, 265})->setName("picture");
    });
  };
  addButton(panel, sampleButton, "画成图片", {40, 70, anchor::left, {240, 72}}, take);
  addText(panel, "左边是节点，右边是它的图片", 24, {310, 70, anchor::left}, colors::grey);
  // The first capture is left to a timer with no delay, so it does not run while the page is still
  // being built.
  panel->scheduleOnce("first", 0, [take](float) { take(); });
}

/// Children in the order of their z, then of adding.
void order(Layout* panel) {
  const auto box = [panel](const std::string& name, Color color, float x, int z) {
    // Boxes 260 wide at steps of 160 overlap by 100, which makes the order visible. Each is also
    // lower than the one before: x 40 gives y 226.7 and x 360 gives y 120.
    SolidBox* box = add(panel, SolidBox::create(color, {260, 160}), {x, 240 - x / 3, {}, {}, z});
    addText(box, name, 28, {20, 130, anchor::left}, Color::black);
    return box;
  };
  box("先加，z 0", {255, 244, 66, 255}, 40, 0);
  SolidBox* middle = box("z 2，最上", {35, 170, 55, 255}, 200, 2);
  box("后加，z 0", {79, 195, 247, 255}, 360, 0);
  box("z 1", {255, 150, 90, 255}, 520, 1);
  // Switches between 2, above the others, and -1, below those at 0. The sign of the current z
  // tells which comes next.
  addButton(panel, sampleButton, "绿色到最下", {40, 60, anchor::left, {240, 72}},
            [middle] { middle->setLocalZOrder(middle->getLocalZOrder() < 0 ? 2 : -1); });
}

/// A screen above the gallery. It rests meanwhile.
void screens(Layout* panel) {
  addText(panel, "新画面盖住画廊；返回后状态不变", 28, {40, 260, anchor::left}, colors::grey);
  addButton(panel, sampleButton, "打开新画面", {40, 170, anchor::left, {260, 80}}, [] {
    auto* screen = make<NorvaVirtualScene>();
    screen->setBackgroundColor({45, 40, 70, 255});
    addText(screen, "新画面", 52, {960, 640, anchor::center});
    addButton(screen, sampleButton, "返回", {960, 480, anchor::center, {260, 80}},
              [] { Director::getInstance().popScene(); });
    // The screen is filled before it is pushed. Its own button pops the top scene, which is this
    // one while nothing lies above it.
    Director::getInstance().pushScene(screen);
  });
}

const Page page("layers", "层、画面、截图", [](Layout* page) {
  switcher(panel(page, "切换层：只有一层在场", {40, 520, 900, 460}));
  capture(panel(page, "把节点画成图片", {980, 520, 900, 460}));
  order(panel(page, "绘制次序", {40, 20, 900, 460}));
  screens(panel(page, "画面栈", {980, 20, 900, 460}));
});

}  // namespace
