/*
 * Draws with Canvas and Picture onto a Screen and reads single pixels back, as colours or as
 * letters: K for black, R, G, B and W for the colours, a dot for transparent. Coordinates are
 * points of a design area of 1920 x 1080 with y going up from the lower left corner. Most tests
 * pick pixels right beside an edge, so a shift by a point or two shows. Clips and stencils are
 * stacks, so what is pushed or begun in a drawing is popped or ended there in reverse order.
 */
#include "graphics/Canvas.h"

#include <gmock/gmock.h>

#include "engine/Screen.h"
#include "graphics/Picture.h"

namespace engine {
namespace {

constexpr Color red{255, 0, 0, 255}, green{0, 255, 0, 255}, blue{0, 0, 255, 255};
const Rect wholeTexture(0, 0, 1, 1);

void fill(Canvas& canvas, const Rect& box, Color color, const Transform& world = {}) {
  canvas.quad(world, box, nullptr, {}, color);
}

TEST(Canvas, showsTheDesignAreaInTheMiddleOfAnyWindow) {
  Screen screen(1000, 700);  // 1000 x 562 points of it are used
  const auto image = screen.show([](Canvas& canvas) {
    // Reaches beyond the design area on all sides, so the black bars show that nothing is drawn
    // outside it. They are (700 - 562.5) / 2 = 68.75 high: y = 67 is black and y = 69 is red.
    fill(canvas, {-500, -500, 3000, 3000}, red);
    fill(canvas, {960, 540, 960, 540}, green);
  });
  EXPECT_EQ(lettersAt(*image, {{0, 67}, {0, 69}, {499, 349}, {501, 352}, {999, 629}, {999, 632}}), "KRRGGK");
}

TEST(Canvas, cutsAtClipsAndKeepsUprightBoxesInOneBatch) {
  Screen screen;
  const RefPtr<Texture> halves = Texture::create(paint({std::string(50, 'R') + std::string(50, 'G')}));
  const auto image = screen.show([&](Canvas& canvas) {
    canvas.pushClip({100, 100, 100, 100});
    canvas.quad({}, {0, 100, 400, 100}, halves.get(), wholeTexture, Color::white);  // red up to 200
    // Clips intersect: together with the outer one, this leaves x from 150 to 200 and y from 100
    // to 150.
    canvas.pushClip({150, 0, 500, 150});
    canvas.quad({1, 0, 0, 1, -100, 0}, {0, 0, 400, 400}, halves.get(), wholeTexture, Color::white);  // up to 100
    // This box lies within the outer clip but ends at x = 140, before the inner one begins.
    EXPECT_TRUE(canvas.isHidden({100, 100, 40, 100}));
    canvas.popClip();
    canvas.popClip();
    canvas.quad({}, {300, 300, 4, 4}, halves.get(), wholeTexture, Color::white);
    canvas.quad({}, {2000, 300, 4, 4}, halves.get(), wholeTexture, Color::white);
  });
  EXPECT_EQ(lettersAt(*image, {{99, 150}, {101, 150}, {149, 120}, {151, 149}, {151, 151}, {190, 199}, {201, 150}}),
            "KRRGRRK");
  // Upright boxes are cut by changing their corners, so a clip needs no batch of its own. The quad
  // at x = 2000 is outside the area and isn't counted, which leaves 3.
  EXPECT_EQ(screen.statistics.batches, 1);
  EXPECT_EQ(screen.statistics.quads, 3);

  const auto turned = screen.show([&](Canvas& canvas) {
    canvas.pushClip({100, 100, 100, 100});
    // A turned box can't be cut to another upright one, so it takes a different path to the same
    // result. It covers all the points sampled around the clip; the black ones are the clip's
    // work.
    fill(canvas, {0, 0, 200, 200}, red, {0.7f, 0.7f, -0.7f, 0.7f, 150, 0});
    canvas.popClip();
    fill(canvas, {0, 0, 10, 10}, green);
  });
  EXPECT_EQ(lettersAt(*turned, {{150, 99}, {150, 101}, {99, 150}, {101, 150}, {199, 150}, {201, 150}, {5, 5}}),
            "KRKRRKG");
}

TEST(Canvas, fadesTowardsTheEdgesOfAClip) {
  Screen screen;
  const auto image = screen.show([&](Canvas& canvas) {
    canvas.pushClip({100, 100, 100, 200});
    canvas.fadeEdges(40, 0);
    canvas.pushClip({100, 0, 50, 400});  // such as that of a row's picture
    fill(canvas, {0, 0, 400, 400}, red);
    canvas.popClip();
    // Drawn after the inner clip is popped: the fade belongs to the outer clip and has to be in
    // force both inside the inner one and after it.
    fill(canvas, {150, 0, 400, 400}, red);
    canvas.popClip();
    canvas.pushClip({500, 100, 400, 200});
    canvas.fadeEdges(40, 0);
    fill(canvas, {0, 0, 400, 400}, red, {0.7f, 0.7f, -0.7f, 0.7f, 700, -80});
    canvas.popClip();
    canvas.pushClip({1000, 100, 100, 200});
    canvas.fadeEdges(40, 0);
    // If the shape faded too, its alpha at y = 110 would be 0.25, below the threshold of 0.5, and
    // the content there would vanish instead of being dimmed.
    canvas.beginStencil(0.5f);  // such as that of a round face, which keeps its shape
    fill(canvas, {1000, 0, 100, 400}, Color::white);
    canvas.useStencil(false);
    fill(canvas, {1000, 0, 100, 400}, red);
    canvas.endStencil();
    canvas.popClip();
    fill(canvas, {300, 100, 100, 100}, red);
  });
  for (const int x : {120, 170, 700, 1050}) {
    // The lower edge is at y = 100 and fades over 40 points: 10 / 40 of 255 is 64, and 30 / 40 is
    // about 191. The upper edge has a fade of 0, so y = 299 is still full.
    EXPECT_NEAR(colorAt(*image, x, 110).r, 64, 10);
    EXPECT_NEAR(colorAt(*image, x, 130).r, 192, 10);
    EXPECT_EQ(colorAt(*image, x, 141).r, 255);
    EXPECT_EQ(colorAt(*image, x, 299).r, 255);
  }
  EXPECT_EQ(colorAt(*image, 350, 101).r, 255);
}

TEST(Canvas, stencilsLimitWhatFollowsAndNest) {
  Screen screen;
  // Columns of 100: the outer shape covers 0 to 3, an inner one 1 to 2 or everything but that.
  const auto draw = [&](bool outerInverted, bool innerInverted) {
    return screen.show([&](Canvas& canvas) {
      canvas.beginStencil(0.5f);
      fill(canvas, {0, 0, 400, 100}, Color::white);
      fill(canvas, {0, 0, 200, 100}, Color::white);  // a shape may have overlapping parts
      // An alpha of 100 / 255 is about 0.39, below the threshold of 0.5, so this column doesn't
      // belong to the shape.
      fill(canvas, {400, 0, 100, 100}, {255, 255, 255, 100});
      canvas.useStencil(outerInverted);
      canvas.beginStencil(0.5f);
      fill(canvas, {100, 0, 200, 100}, Color::white);
      // Lies outside the outer shape, so it shows only when the outer stencil is inverted.
      fill(canvas, {500, 0, 100, 100}, Color::white);
      canvas.useStencil(innerInverted);
      fill(canvas, {0, 0, 700, 100}, red);
      canvas.endStencil();
      // The inner stencil has ended, so the outer one alone must limit this again, without being
      // drawn anew.
      fill(canvas, {0, 0, 700, 20}, green);
      canvas.endStencil();
      fill(canvas, {0, 50, 700, 20}, blue);
    });
  };
  const struct {
    bool outerInverted, innerInverted;
    std::string inner, outer;
  } cases[] = {{false, false, "KRRKKKK", "GGGGKKK"},
               {false, true, "RKKRKKK", "GGGGKKK"},
               {true, false, "KKKKKRK", "KKKKGGG"},
               {true, true, "KKKKRKR", "KKKKGGG"}};
  for (const auto& c : cases) {
    const auto image = draw(c.outerInverted, c.innerInverted);
    const auto row = [&](int y) {
      return lettersAt(*image, {{50, y}, {150, y}, {250, y}, {350, y}, {450, y}, {550, y}, {650, y}});
    };
    EXPECT_EQ(row(90), c.inner);
    EXPECT_EQ(row(10), c.outer);
    EXPECT_EQ(row(60), "BBBBBBB");
  }
}

TEST(Canvas, losesNoLineOfAPictureThatItShrinks) {
  Screen screen;
  std::string row;
  for (int i = 0; i < 16; ++i) row += "WKKKKKKKKKKKKKKK";
  const RefPtr<Texture> lines = Texture::create(paint({row}));
  const auto draw = [&](float width) {
    return screen.show([&](Canvas& canvas) {
      canvas.quad({}, {0, 0, width, 10}, lines.get(), wholeTexture, Color::white);
    });
  };
  EXPECT_EQ(lettersAt(*draw(256), {{16, 5}, {17, 5}}), "WK");
  // Each of the 16 points stands for 16 pixels of which one is white, so their average is 255 /
  // 16, about 15. Picking single pixels would give 0 or 255 instead.
  EXPECT_NEAR(colorAt(*draw(16), 8, 5).r, 255 / 16, 2);
}

TEST(Canvas, blendsWithoutTheColourOfInvisiblePixels) {
  Screen screen;
  const RefPtr<Texture> texture = Texture::create(paint({"W."}));  // invisible black
  const auto image = screen.show(
      [&](Canvas& canvas) {
        canvas.quad({}, {0, 0, 200, 100}, texture.get(), wholeTexture, Color::white);
      },
      Color::white);
  // Between the two pixels, mixing colour and alpha separately would bring in the black of the
  // invisible one and leave a grey seam on the white ground.
  for (int x = 0; x < 200; ++x) ASSERT_EQ(colorAt(*image, x, 50), Color::white) << x;

  const auto effects = screen.show([&](Canvas& canvas) {
    fill(canvas, {0, 0, 300, 100}, {100, 0, 0, 255});
    fill(canvas, {0, 0, 100, 100}, {0, 0, 255, 128});
    canvas.quad({}, {100, 0, 100, 100}, nullptr, {}, {0, 255, 0, 255}, Effect::gray);
    canvas.quad({}, {200, 0, 100, 100}, nullptr, {}, {50, 0, 255, 255}, Effect::additive);
  });
  // Half of blue over red 100 gives 50 and 128. Gray weighs green with 0.587, which makes 150 of
  // 255. Additive keeps the ground: 100 + 50 = 150 for red.
  EXPECT_EQ(colorAt(*effects, 50, 50), (Color{50, 0, 128, 255}));
  EXPECT_EQ(colorAt(*effects, 150, 50), (Color{150, 150, 150, 255}));
  EXPECT_EQ(colorAt(*effects, 250, 50), (Color{150, 0, 255, 255}));
}

TEST(Picture, nineSlicesKeepTheirCorners) {
  Screen screen;
  const RefPtr<SpriteFrame> frame = SpriteFrame::create(
      Texture::create(paint({"KKKKKKK", "KRRGBBK", "KRRGBBK", "KGGWGGK", "KBBGRRK", "KBBGRRK", "KKKKKKK"})),
      {1, 1, 5, 5});
  // Three points from the lower left corner on, the middle, and the other corners.
  const auto look = [&](Picture& picture, Size size) {
    const auto image = screen.show([&](Canvas& canvas) { picture.draw(canvas, {}, size, Color::white); });
    const int right = static_cast<int>(size.width) - 1, top = static_cast<int>(size.height) - 1;
    return lettersAt(*image, {{0, 0}, {1, 1}, {3, 3}, {right / 2, top / 2}, {right, 0}, {0, top}, {right, top}});
  };
  Picture picture;
  picture.frame = frame;
  picture.nineSlice = true;
  picture.capInsets = Rect(2, 2, 1, 1);
  EXPECT_EQ(look(picture, {50, 30}), "BBWWRRB");
  picture.capInsets = Rect(2, 0, 1, 500);  // beyond the picture: limited to it
  // Limited to the frame, the insets leave no caps above or below, and at a height of 5 the rows
  // aren't stretched. The point at (3, 3) therefore shows the green of the fourth row from below
  // instead of the white middle.
  EXPECT_EQ(look(picture, {50, 5}), "BBGWRRB");
}

TEST(Picture, targetsShowWhatTheWindowShows) {
  Screen screen;
  RefPtr<Image> captured;
  const auto corners = [](const Image& image) { return lettersAt(image, {{5, 5}, {1900, 5}, {5, 1070}, {950, 500}}); };
  const auto image = screen.show([&](Canvas& canvas) {
    GraphicsDevice& device = *canvas.device();
    const auto target = device.createTarget(1920, 1080);
    device.beginTarget(target, {0, 0, 0, 0});
    canvas.pushClip({0, 0, 1000, 50});
    fill(canvas, {0, 0, 1920, 1080}, red);
    fill(canvas, {0, 0, 1920, 1080}, blue, {0.7f, 0.7f, -0.7f, 0.7f, 0, -5});  // needs the device's own clip
    canvas.popClip();
    fill(canvas, {0, 1000, 100, 100}, green);
    // Quads are collected in batches, so they have to reach the target before it is read or
    // another target is begun.
    canvas.flush();
    captured = device.readTarget(target);
    device.beginTarget(0, Color::black);
    device.drawQuads(
        device.targetTexture(target), Effect::normal,
        std::vector<Vertex>{
            {{0, 0}, {0, 1}, {}}, {{1920, 0}, {1, 1}, {}}, {{1920, 1080}, {1, 0}, {}}, {{0, 1080}, {0, 0}, {}}});
    device.destroyTarget(target);
  });
  EXPECT_EQ(corners(*captured), "B.G.");
  EXPECT_EQ(corners(*image), "BKGK");
}

}  // namespace
}  // namespace engine
