/*
 * Follows pictures from encoded bytes to drawn pixels: decoding and saving, sprite sheets, the
 * texture cache, and what widgets show while a large picture is still loading. paint() makes a
 * picture from rows of letters, top row first, and lettersAt() reads colours back as letters, with
 * y counting from the bottom. Tests of drawing go through a Screen. A WindowFrame in scope makes a
 * draw count as a frame of the window, which may not wait for a large picture; a draw without one
 * does wait.
 */
#include "graphics/Image.h"

#include <gmock/gmock.h>

#include <filesystem>

#include <thread>

#include "engine/Screen.h"
#include "graphics/PictureLoading.h"
#include "graphics/SpriteFrame.h"
#include "scene/Director.h"
#include "scene/Sprite.h"
#include "scene/VirtualScene.h"
#include "storage/Files.h"
#include "testing/Driver.h"
#include "widget/Button.h"
#include "widget/ImageView.h"

namespace engine {
namespace {

// Takes two digits for each byte, so "ffd8" gives ff and d8. The result may contain zero bytes.
std::string fromHex(const std::string& hex) {
  std::string bytes;
  for (size_t i = 0; i < hex.size(); i += 2) bytes += static_cast<char>(std::stoi(hex.substr(i, 2), nullptr, 16));
  return bytes;
}

// 8 x 4 red pixels.
const std::string jpeg = fromHex(
    "ffd8ffe000104a46494600010200000100010000ffdb0043000804040404040505050505050606060606060606060606060607070708080807"
    "070706060707080808080909090808080809090a0a0a0c0c0b0b0e0e0e111114ffc4004d000101000000000000000000000000000000060101"
    "010100000000000000000000000000000607100100000000000000000000000000000000110100000000000000000000000000000000ffc000"
    "11080004000803011200021200031200ffda000c03010002110311003f008b12837f1fffd9");
const std::string webp = fromHex("524946461c000000574542505650384c0f0000002f07c000000710ed8ffe0722a2ff0100");

TEST(Image, readsEachKindAndWritesPng) {
  Driver driver;
  for (const std::string& bytes : {jpeg, webp}) {
    const auto image = Image::decode(bytes);
    ASSERT_TRUE(image);
    EXPECT_EQ(image->width(), 8);
    EXPECT_EQ(image->height(), 4);
    // Bounds instead of exact values, because JPEG does not keep colours exactly.
    EXPECT_GT(colorAt(*image, 7, 0).r, 250);
    EXPECT_LT(colorAt(*image, 7, 0).g, 5);
  }

  const auto image = paint({"RG.", "BWK"});
  const std::string path = files::writablePath() + "picture.png";
  // The channels have to be put back in order on saving, or red and blue would be swapped when the
  // file is loaded.
  ASSERT_TRUE(image->converted(Image::Format::BGRA)->savePng(path));
  EXPECT_EQ(Image::load(path)->pixels(), image->pixels());
  ASSERT_TRUE(image->savePng(path, false));
  // Saved without alpha, the transparent "." of the top row comes back as black.
  EXPECT_EQ(lettersAt(*Image::load(path), {{0, 1}, {1, 1}, {2, 1}, {0, 0}}), "RGKB");
  EXPECT_FALSE(image->savePng("/nowhere/picture.png"));
}

TEST(Image, readsGreyPngsWithATransparentColour) {
  // A grey pixel and a transparent white one, in 4, 8 and 16 bits.
  const char* files[] = {
      "89504e470d0a1a0a0000000d494844520000000200000001040000000014b9cd570000000274524e53000fe62cd0a90000000a49"
      "444154789c638807000061006015c1580e0000000049454e44ae426082",
      "89504e470d0a1a0a0000000d4948445200000002000000010800000000d14920560000000274524e5300ff5b9122b50000000b49"
      "444154789c6308fd0f0001ac0155db6ffdd00000000049454e44ae426082",
      "89504e470d0a1a0a0000000d494844520000000200000001100000000081d9fc150000000274524e53ffffc8b5dfc70000000d49"
      "444154789c63080dfdff1f00055502a92436e7560000000049454e44ae426082"};
  for (const char* file : files) {
    const auto image = Image::decode(fromHex(file));
    ASSERT_TRUE(image) << file;
    const auto& pixels = image->pixels();
    // The three depths must agree: a 4-bit grey of 5 widens to 5 x 17 = 85, which is 0x55.
    EXPECT_THAT(std::vector(pixels.begin(), pixels.begin() + 4), testing::ElementsAre(0x55, 0x55, 0x55, 0xff)) << file;
    // Byte 7 is the alpha of the second pixel, the white one that the file declares transparent.
    EXPECT_EQ(pixels[7], 0) << file;
  }
}

TEST(Image, damagedAndHugeFilesGiveNone) {
  Driver driver;
  const std::string path = files::writablePath() + "picture.png";
  ASSERT_TRUE(paint({"RGB", "WKR"})->savePng(path));
  const std::string png = *files::read(path);
  for (const std::string& whole : {png, jpeg, webp}) {
    // Cuts each file at each possible length, from nothing to one byte short of the whole.
    for (size_t length = 0; length < whole.size(); ++length) {
      const auto image = Image::decode(whole.substr(0, length));
      EXPECT_TRUE(!image || length > whole.size() / 2);  // a decoder may make do with most of a file
    }
  }
  std::string huge = png;
  // In a PNG, width and height are the 8 bytes from offset 16, with the highest byte first. This
  // claims 65536 x 65536 pixels, or 16 GiB at 4 bytes each. The length of 8 is given because the
  // text contains zeros.
  huge.replace(16, 8, std::string("\0\1\0\0\0\1\0\0", 8));
  EXPECT_FALSE(Image::decode(huge));
  // Behind a marker that has no length stands a frame that only the decoder sees.
  std::string hidden = jpeg.substr(0, 2) + "\xff\xd0\xff\xe1\xff\xff" + std::string(0xfffd, ' ') + jpeg.substr(2);
  // A scanner that took the ff e1 after ff d0 for a length would jump from offset 4 by 0xffe1 and
  // land here, on a copy of the frame header: marker, length, depth, height and width, 9 bytes in
  // all.
  hidden.replace(4 + 0xffe1, 9, jpeg, jpeg.find("\xff\xc0"), 9);
  EXPECT_FALSE(Image::decode(hidden));
  EXPECT_FALSE(Image::load("image/none.png"));
}

TEST(SpriteSheet, undoesWhatPackingDid) {
  Driver driver;
  const std::string folder = files::writablePath();
  // "turned" is GB / KR, lying there turned clockwise; "trimmed" is one white pixel of a 3 x 3 picture.
  ASSERT_TRUE(paint({"RRKG", "RRRB", "W..."})->savePng(folder + "sheet.png"));
  // Builds one entry of the property list. The entries below use two spellings of the keys, such
  // as "frame" and "textureRect", and both must be understood.
  const auto frame = [](const std::string& name, const std::string& content) {
    return "<key>" + name + "</key><dict>" + content + "</dict>";
  };
  const std::string head =
      "<?xml version=\"1.0\"?><!DOCTYPE plist><plist version=\"1.0\"><dict><key>frames</key><dict>";
  const std::string frames =
      frame("plain.png", "<key>frame</key><string>{{0,0},{2,2}}</string><key>rotated</key><false/>") +
      frame("turned.png", "<key>textureRect</key><string>{{2, 0}, {2, 2}}</string><key>textureRotated</key><true/>") +
      frame("trimmed.png",
            "<key>frame</key><string>{{0,2},{1,1}}</string><key>offset</key><string>{1,-1}</string>"
            "<key>sourceSize</key><string>{3,3}</string>") +
      frame("outside.png", "<key>frame</key><string>{{3,0},{2,2}}</string>") +
      frame("nonsense.png", "<key>frame</key><string>{{nan,1e999},{2,2}}</string>");
  const std::string tail =
      "</dict><key>metadata</key><dict><key>textureFileName</key><string>sheet.png</string></dict></dict></plist>";
  ASSERT_TRUE(files::write(folder + "sheet.plist", head + frames + tail));

  auto& cache = SpriteFrameCache::getInstance();
  // The sheet loads although two of its entries are unusable; those are just not found.
  // "outside.png" would reach from column 3 to 5 in a picture 4 wide, and "nonsense.png" has no
  // finite position.
  ASSERT_TRUE(cache.addSheet(folder + "sheet.plist"));
  ASSERT_TRUE(findPicture("plain.png"));
  EXPECT_EQ(findPicture("plain.png")->getSize(), (Size{2, 2}));
  EXPECT_EQ(findPicture("plain.png")->getReferenceCount(), 2u);  // the cache's and, for this frame, the pool's
  EXPECT_FALSE(findPicture("outside.png"));
  EXPECT_FALSE(findPicture("nonsense.png"));
  // Loose pictures in a folder named like the sheet are found by their bare names too, even when
  // they are added after the sheet was loaded.
  files::createFolder(folder + "sheet");
  ASSERT_TRUE(paint({"RGB"})->savePng(folder + "sheet/apart.png"));
  ASSERT_TRUE(findPicture("apart.png"));
  EXPECT_EQ(findPicture("apart.png")->getSize(), (Size{3, 1}));
  // This file exists, but a name may not lead out of the sheet's folder.
  EXPECT_FALSE(cache.find("../sheet.png"));

  Screen screen;
  const auto image = screen.show([](Canvas& canvas) {
    const auto draw = [&](const std::string& name, float x) {
      SpriteFrame* frame = findPicture(name);
      canvas.quad({}, Rect({x, 0}, frame->getSize()), frame->getTexture(), {0, 0, 1, 1}, Color::white);
    };
    draw("turned.png", 0);
    draw("trimmed.png", 10);
  });
  // Upright again: GB above KR, though the sheet holds KG above RB.
  EXPECT_EQ(lettersAt(*image, {{0, 1}, {1, 1}, {0, 0}, {1, 0}}), "GBKR");
  // The pixel lies off the middle of its 3 x 3 picture by (1, -1), so it is in the right column of
  // the bottom row. Drawn from x = 10, that is (12, 0), and its neighbours stay empty.
  EXPECT_EQ(lettersAt(*image, {{12, 0}, {11, 0}, {12, 1}}), "WKK");

  // Without its first 7 characters the tail lacks one closing dict. The 100000 open tags would
  // exhaust the stack of a parser that calls itself for each level.
  for (const std::string& bad : {std::string("no xml"), head, head + tail.substr(7), std::string(200000, '<'), [] {
                                   std::string deep;
                                   for (int i = 0; i < 100000; ++i) deep += "<a>";
                                   return deep;
                                 }()}) {
    ASSERT_TRUE(files::write(folder + "bad.plist", bad));
    EXPECT_FALSE(cache.addSheet(folder + "bad.plist")) << bad.substr(0, 300);
  }
  cache.removeSheet(folder + "sheet.plist");
  EXPECT_FALSE(findPicture("plain.png"));
  // Removing the sheet also ends the search in its folder.
  EXPECT_FALSE(findPicture("apart.png"));
}

TEST(TextureCache, holdsOneCountAndDecodesAside) {
  Driver driver;
  const std::string path = files::writablePath() + "picture.png";
  ASSERT_TRUE(paint({"RGB"})->savePng(path));
  auto& cache = TextureCache::getInstance();

  std::vector<Texture*> loaded;
  for (const std::string& name : {path, path, std::string("none.png")}) {
    cache.loadAsync(name, [&](Texture* texture) { loaded.push_back(texture); });
  }
  // No callback may run inside loadAsync, not even for a file that does not exist.
  EXPECT_TRUE(loaded.empty());
  ASSERT_TRUE(driver.runUntil([&] { return loaded.size() == 3; }));
  Texture* texture = cache.find(path);
  // The answers may come in any order. Both requests for one path get the same texture, and the
  // failed one gets null.
  EXPECT_THAT(loaded, testing::UnorderedElementsAre(texture, texture, nullptr));
  EXPECT_EQ(texture->size(), (Size{3, 1}));
  // The cache alone holds it; the finished loads have let go.
  EXPECT_EQ(texture->getReferenceCount(), 1u);
  EXPECT_EQ(cache.load(path), texture);

  const RefPtr<Texture> shown = cache.add("key", paint({"R"}));
  cache.add("key", paint({"RG"}));  // whoever shows the old one keeps it
  EXPECT_EQ(shown->width(), 1);
  // Nobody uses either texture now. The one from the file goes, while the one added under "key"
  // stays because it has no file to come back from.
  cache.removeUnused();
  EXPECT_FALSE(cache.find(path));
  EXPECT_TRUE(cache.find("key")) << "nobody could load it again";
}

TEST(TextureCache, showsLargePicturesWithoutHoldingUpAFrame) {
  Driver driver;
  Screen screen;
  const std::string path = files::writablePath() + "large.png", damaged = path + ".damaged", small = path + ".small";
  ASSERT_TRUE(Image::fromPixels(std::vector<uint8_t>(4 * 800 * 600, 255), 800, 600)->savePng(path));
  ASSERT_TRUE(paint({"W"})->savePng(small));
  // The first 100 bytes leave the start of the file readable but not all of its pixels.
  ASSERT_TRUE(files::write(damaged, files::read(path)->substr(0, 100)));
  // Reads the middle of the drawn picture: "W" when it is there, "K" while nothing has been drawn.
  const auto show = [&](Texture* texture) {
    const auto draw = [&](Canvas& canvas) { canvas.quad({}, {0, 0, 800, 600}, texture, {0, 0, 1, 1}, Color::white); };
    return lettersAt(*screen.show(draw), {{400, 300}});
  };

  const int decoded = Image::decodedByThisThread();
  const RefPtr<Texture> texture = TextureCache::getInstance().load(path);
  // The size is known before the pixels are, so a layout need not wait.
  EXPECT_EQ(texture->size(), (Size{800, 600}));
  {
    const pictureLoading::WindowFrame frame;
    EXPECT_EQ(show(texture.get()), "K");
    // The count for this thread has not moved, so the large picture was not decoded here during
    // the frame.
    EXPECT_EQ(Image::decodedByThisThread(), decoded);
    EXPECT_EQ(show(TextureCache::getInstance().load(small)), "W") << "it costs a frame little";
  }
  EXPECT_EQ(show(texture.get()), "W") << "a capture waits for it";
  // Waiting must also end for a picture that turns out to be broken.
  EXPECT_EQ(show(TextureCache::getInstance().load(damaged)), "K");

  const RefPtr<Texture> first = Texture::create(Image::load(path)), second = Texture::create(Image::load(path));
  driver.frame(0);
  // Pictures that are already decoded still take several frames to appear. The first is there from
  // the third frame on and the second only from the fifth, so that one frame does not carry the
  // cost of both.
  for (const char* shown : {"KK", "KK", "WK", "WK", "WW"}) {
    const pictureLoading::WindowFrame frame;
    std::this_thread::sleep_for(std::chrono::milliseconds(10));  // as on a slow device
    const std::string ofFirst = show(first.get());
    EXPECT_EQ(ofFirst + show(second.get()), shown);
  }
}

TEST(Picture, staysUntilTheNextOneCanBeDrawn) {
  const Driver driver;
  Screen screen(192, 108);
  const std::string red = files::writablePath() + "red.png", large = files::writablePath() + "large.png";
  ASSERT_TRUE(paint({"R"})->savePng(red));
  ASSERT_TRUE(Image::fromPixels(std::vector<uint8_t>(4 * 800 * 600, 255), 800, 600)->savePng(large));
  const auto show = [&](Widget* widget) {
    widget->setContentSize({1000, 1000});
    const pictureLoading::WindowFrame frame;
    return lettersAt(*screen.show([&](Canvas& canvas) { widget->visit(canvas, {}, 0); }), {{20, 20}});
  };
  const auto showUntilWhite = [&](Widget* widget) {
    // Draws frame after frame until white appears, at most 10000 times so that a failure cannot
    // hang the test.
    std::string seen;
    while (!seen.ends_with('W') && seen.size() < 10'000) seen += show(widget);
    // Reduces runs to one letter: "RRRW" becomes "RW". A single blank frame in between would
    // remain visible as a "K".
    seen.erase(std::unique(seen.begin(), seen.end()), seen.end());
    // Makes the next use of the large picture load it anew, not find it ready in the cache.
    TextureCache::getInstance().clear();
    return seen;
  };

  const RefPtr<ImageView> view = ImageView::create(red);
  EXPECT_EQ(show(view.get()), "R");
  view->loadTexture(large);
  // No "K" between the two: the old picture is drawn until the new one is ready.
  EXPECT_EQ(showUntilWhite(view.get()), "RW");
  view->loadTexture("");
  EXPECT_EQ(show(view.get()), "K");
  view->loadTexture(large);
  EXPECT_EQ(showUntilWhite(view.get()), "KW") << "it had been taken away";

  const RefPtr<Button> button = Button::create(red, large);
  EXPECT_EQ(show(button.get()), "R");
  button->setHighlighted(true);
  // The same holds between the states of a button, whose picture for highlighting is loaded late.
  EXPECT_EQ(showUntilWhite(button.get()), "RW");
}

TEST(Texture, keepsItsSidesWhenItIsShrunk) {
  Driver driver;
  Screen screen;
  // Includes sides that are no power of two, very flat pictures, and one 40000 wide, more than
  // common graphics hardware takes in one texture.
  for (const auto& [width, height] : {std::pair{256, 256}, {256, 3}, {250, 128}, {300, 300}, {40000, 2}}) {
    std::vector<uint8_t> pixels(4 * width * height, 255);
    // Paints the right half black. Only 3 of the 4 bytes are cleared, so alpha stays 255.
    for (int i = 0; i < width * height; ++i)
      if (i % width >= width / 2) std::fill_n(&pixels[4 * i], 3, 0);
    const RefPtr<Texture> texture = Texture::create(pixels.data(), width, height);
    const auto draw = [&](Canvas& canvas) {
      canvas.quad({}, {0, 0, 20, 20}, texture.get(), {0, 0, 1, 1}, Color::white);
    };
    // In a square of 20, x = 4 lies well inside the left half and x = 16 inside the right, away
    // from the blended edge at 10.
    EXPECT_EQ(lettersAt(*screen.show(draw), {{4, 10}, {16, 10}}), "WK") << width << " x " << height;
  }
}

TEST(TextureCache, dropsThePicturesOfAScreenThatHasClosed) {
  Driver driver;
  const std::string path = files::writablePath() + "picture.png";
  ASSERT_TRUE(paint({"RGB"})->savePng(path));
  Director& director = Director::getInstance();
  director.runWithScene(make<NorvaVirtualScene>());
  auto* screen = make<NorvaVirtualScene>();
  screen->stackMode = NorvaVirtualScene::always;
  screen->addChild(Sprite::create(path));
  director.pushScene(screen);
  driver.run(0.2);
  EXPECT_TRUE(TextureCache::getInstance().find(path));
  director.popScene();
  // The sprite goes with its screen. The cache must then drop the texture by itself, as nothing
  // here calls removeUnused().
  driver.run(0.2);
  EXPECT_FALSE(TextureCache::getInstance().find(path));
}

}  // namespace
}  // namespace engine
