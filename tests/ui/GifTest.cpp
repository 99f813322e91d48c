/*
 * Builds small GIF files with giflib, reads them back through the decoder and the players, and
 * compares the pictures with those of ffmpeg, which must be installed. encode() turns a list of
 * frames into bytes, save() writes them to disk, and decode() and reference() each give all pixels
 * in one row for comparison. Further tests damage the bytes, step through time, and follow how
 * players share and release their textures. Every save() writes to the same path, so a file is
 * valid only until the next one.
 */
#include <gif_lib.h>
#include <gmock/gmock.h>

#include "ui/Stage.h"
#include "ui/picture/gif/CacheGif.h"
#include "ui/picture/gif/InstantGif.h"

using namespace testing;

namespace {

struct Frame {
  int left, top, width, height;
  int disposal = DISPOSE_DO_NOT;
  bool interlaced = false;
  bool hasPalette = false;
  bool transparent = true;  // colour 3
  int delay = 10;           // in hundredths of a second
};

// giflib accepts only a power of two as the size of a palette.
constexpr int colors = 8;

ColorMapObject* palette(int first) {
  GifColorType list[colors];
  for (int i = 0; i < colors; ++i) {
    // The largest value is 20 + 7 * 31 = 237, so both palettes used here fit in a byte.
    const auto part = [&](int step) { return static_cast<GifByteType>(first + i * step); };
    list[i] = {part(31), part(17), part(7)};
  }
  return GifMakeMapObject(colors, list);
}

// Gives the bytes of a GIF with one shared palette of 8 colours and, for frames that ask for it, a
// second one of their own.
std::string encode(int width, int height, const std::vector<Frame>& frames) {
  std::string bytes;
  const auto write = [](GifFileType* gif, const GifByteType* from, int count) {
    static_cast<std::string*>(gif->UserData)->append(reinterpret_cast<const char*>(from), count);
    // giflib compares this with the number it asked for and takes anything else as a failed write.
    return count;
  };
  GifFileType* gif = EGifOpen(&bytes, write, nullptr);
  gif->SWidth = width;
  gif->SHeight = height;
  gif->SColorResolution = 3;
  gif->SBackGroundColor = 5;
  gif->SColorMap = palette(0);
  for (size_t number = 0; number < frames.size(); ++number) {
    const Frame& frame = frames[number];
    // Points into an array that may move when the next picture is added, so it is used only within
    // this round.
    SavedImage* image = GifMakeSavedImage(gif, nullptr);
    image->ImageDesc = {frame.left,   frame.top,        frame.width,
                        frame.height, frame.interlaced, frame.hasPalette ? palette(20) : nullptr};
    const size_t pixels = static_cast<size_t>(frame.width) * frame.height;
    // Comes from malloc because giflib releases it with free.
    image->RasterBits = static_cast<GifByteType*>(malloc(pixels));
    for (size_t i = 0; i < pixels; ++i) {
      // Pairs of equal pixels that shift by one in each row and by three in each frame. In a frame
      // 24 wide, pixel 29 of frame 1 is column 5 of row 1: 2 + 1 + 3 = 6.
      const size_t color = (i % frame.width / 2 + i / frame.width + 3 * number) % colors;
      // Frames without transparency get 4 in place of 3, so colour 3 does not occur in them.
      image->RasterBits[i] = static_cast<GifByteType>(frame.transparent || color != 3 ? color : 4);
    }
    const GraphicsControlBlock control{frame.disposal, false, frame.delay, frame.transparent ? 3 : -1};
    EGifGCBToSavedExtension(&control, gif, static_cast<int>(number));
  }
  // EGifSpew closes the file, but leaves its pictures and the palette, of which it takes a copy, to us.
  ColorMapObject* screenPalette = gif->SColorMap;
  // The file structure is gone after EGifSpew, so the two fields that GifFreeSavedImages needs are
  // copied out first.
  GifFileType pictures{};
  pictures.SavedImages = gif->SavedImages;
  pictures.ImageCount = gif->ImageCount;
  EGifSpew(gif);
  GifFreeSavedImages(&pictures);
  GifFreeMapObject(screenPalette);
  return bytes;
}

std::string save(const std::string& bytes) {
  const std::string path = files::writablePath() + "test.gif";
  files::write(path, bytes);
  return path;
}

/// All pictures one after the other, as another decoder sees them; what is transparent is 0.
std::vector<uint8_t> reference(const std::string& path) {
  std::vector<uint8_t> pixels;
  // With -vsync 0 each frame comes out once, neither repeated nor dropped to suit its delay.
  FILE* decoder = popen(("ffmpeg -v error -i " + path + " -vsync 0 -f rawvideo -pix_fmt rgba -").c_str(), "r");
  uint8_t pixel[4];
  while (fread(pixel, 1, 4, decoder) == 4) pixels.insert(pixels.end(), pixel, pixel + 4);
  pclose(decoder);
  // A transparent pixel may still carry a colour. Clearing it keeps invisible differences out of
  // the comparison.
  for (size_t i = 0; i < pixels.size(); i += 4)
    if (pixels[i + 3] == 0) std::fill_n(pixels.begin() + static_cast<ptrdiff_t>(i), 3, 0);
  return pixels;
}

// Gives the same layout as reference(), and nothing at all when no picture could be decoded.
std::vector<uint8_t> decode(const std::string& path) {
  std::vector<uint8_t> pixels;
  for (const GifPicture& frame : decodeGif(path))
    pixels.insert(pixels.end(), frame.image->pixels().begin(), frame.image->pixels().end());
  return pixels;
}

class GifTest : public Test {
 protected:
  UiStage stage;
};

TEST_F(GifTest, DecodesToThePixelsOfAnotherDecoder) {
  const Frame whole{0, 0, 24, 20};
  // Each case builds on what the frame before leaves behind. The last one reaches to 32 and 27 on
  // a screen of 24 by 20, so its frame has to be cut at both edges.
  const std::map<std::string, std::vector<Frame>> files{
      {"interlaced", {{0, 0, 24, 20, DISPOSE_DO_NOT, true}, {3, 2, 11, 13, DISPOSE_DO_NOT, true}}},
      {"palettes",
       {whole, {12, 4, 9, 9}, {2, 2, 8, 8, DISPOSE_DO_NOT, false, true}}},  // last: giflib loses it otherwise
      {"disposal",
       {whole,
        {2, 2, 12, 12, DISPOSE_BACKGROUND},
        {6, 6, 12, 12, DISPOSE_PREVIOUS},
        {8, 1, 9, 12, DISPOSE_PREVIOUS},
        {1, 8, 9, 9, DISPOSAL_UNSPECIFIED},
        {5, 5, 9, 9}}},
      {"covered",
       {whole, {4, 4, 6, 6, DISPOSE_BACKGROUND}, {2, 2, 12, 12, DISPOSE_PREVIOUS, false, false, false}, {9, 9, 3, 3}}},
      {"opaque, on the background's colour",
       {{2, 2, 16, 16, DISPOSE_BACKGROUND, false, false, false},
        {6, 6, 12, 12, DISPOSE_PREVIOUS, true, false, false},
        {1, 8, 9, 9, DISPOSE_DO_NOT, false, false, false}}},
      {"beyond the screen", {whole, {20, 15, 12, 12}}},
  };
  for (const auto& [name, frames] : files) {
    const std::string path = save(encode(24, 20, frames));
    // Checked as well as the pixels, because two empty results would be equal. Each frame gives
    // the whole screen, 1920 bytes, however small its own part is.
    EXPECT_EQ(decode(path).size(), 24 * 20 * 4 * frames.size()) << name;
    EXPECT_TRUE(decode(path) == reference(path)) << name;
  }
}

TEST_F(GifTest, DecodesWhatAnotherEncoderWrote) {
  // Enough noise to fill the table of codes; a palette of 256 colours for each frame.
  const std::string path = files::writablePath() + "film.gif";
  const std::string film =
      "testsrc2=size=160x120:rate=10:duration=0.5,noise=alls=30,split[a][b];"
      "[a]palettegen=stats_mode=single[p];[b][p]paletteuse=new=1";
  ASSERT_EQ(std::system(("ffmpeg -v error -f lavfi -i '" + film + "' " + path).c_str()), 0);
  // Half a second at 10 pictures a second makes 5 frames.
  EXPECT_EQ(decode(path).size(), 160 * 120 * 4 * 5u);
  EXPECT_TRUE(decode(path) == reference(path));
}

TEST_F(GifTest, GoesBackToAnyFrame) {
  const std::string path = save(
      encode(8, 8, {{0, 0, 8, 8}, {1, 1, 4, 4, DISPOSE_PREVIOUS}, {3, 3, 4, 4, DISPOSE_BACKGROUND}, {0, 4, 3, 3}}));
  const std::vector<GifPicture> inOrder = decodeGif(path);
  GIFMovieData movie;
  ASSERT_TRUE(movie.init(path));
  // Goes forwards, backwards and over gaps. The frames build on earlier ones, so going back has to
  // restore the state in which a frame was drawn, and the result must equal decoding in order.
  for (const int index : {3, 1, 3, 2, 0, 2})
    EXPECT_EQ(movie.getGifFrameByIndex(index).bitmap->toImage()->pixels(), inOrder.at(index).image->pixels()) << index;
}

TEST_F(GifTest, AWrongByteEndsInWholePicturesOrNone) {
  const std::string good =
      encode(8, 6, {{0, 0, 8, 6, DISPOSE_BACKGROUND, true}, {2, 1, 5, 4, DISPOSE_PREVIOUS, false, true}});
  // Replaces one byte at a time by three values. Getting no picture is allowed, but one that is
  // given must have the full size.
  for (size_t at = 0; at < good.size(); ++at) {
    for (const char wrong : {'\0', '\x11', '\xff'}) {
      std::string bytes = good;
      bytes[at] = wrong;
      // Reads the screen size from the changed bytes, low byte first, because the change may have
      // hit the size itself. With 0x11 at byte 7 the width becomes 8 + 256 * 17 = 4360. The cast
      // keeps bytes above 127 from counting as negative.
      const auto side = [&](size_t low) { return uint8_t(bytes[low]) + 256 * uint8_t(bytes[low + 1]); };
      for (const GifPicture& picture : decodeGif(save(bytes)))
        EXPECT_EQ(picture.image->pixels().size(), size_t{4} * side(6) * side(8)) << at;
    }
  }
}

TEST_F(GifTest, RefusesWhatIsDamagedOrTooLarge) {
  const std::string good = encode(24, 20, {{0, 0, 24, 20}, {0, 0, 24, 20}});
  // Ends before the length at which only the closing byte of the file is missing, so that case is
  // not claimed to be refused.
  for (size_t length = 0; length < good.size() - 1; length += 7)
    EXPECT_FALSE(GIFMovieData().init(save(good.substr(0, length)))) << length;
  std::string large = good;
  // Bytes 6 to 9 hold width and height, so this asks for 65535 by 65535.
  large.replace(6, 4, "\xff\xff\xff\xff");
  EXPECT_FALSE(GIFMovieData().init(save(large)));
  large.replace(6, 4, "\x88\x13\x88\x13");  // 5000 x 5000
  EXPECT_FALSE(GIFMovieData().init(save(large)));
  // Here each picture has a single pixel, so it is the number of frames that must be refused.
  EXPECT_FALSE(GIFMovieData().init(save(encode(1, 1, std::vector<Frame>(17000, {0, 0, 1, 1})))));
}

TEST_F(GifTest, LeavesPixelsWithoutAColor) {
  std::string bytes = encode(8, 1, {{0, 0, 8, 1, DISPOSE_DO_NOT, false, false, true}});
  // The low three bits n of this byte give a palette of 2 to the power n + 1 colours, so 1 stands
  // for four.
  bytes[10] = static_cast<char>((bytes[10] & ~7) | 1);  // four colours in place of eight
  // The palette follows the first 13 bytes with 3 bytes a colour. The first four colours stay and
  // the 12 bytes of the other four go, to agree with the changed count.
  bytes.erase(13 + 12, 12);
  const auto pixels = decode(save(bytes));
  // Eight pixels of four bytes. Stops the test here if nothing was decoded, as the next lines read
  // by index.
  ASSERT_EQ(pixels.size(), 32u);
  EXPECT_EQ(pixels[4 * 2 + 3], 255);
  EXPECT_EQ(pixels[4 * 7 + 3], 0);
}

TEST_F(GifTest, ShowsEachFrameForItsTime) {
  const Frame still{0, 0, 4, 4, DISPOSE_DO_NOT, false, false, true, 0};
  Frame slow = still;
  slow.delay = 7;
  GIFMovieData movie;
  ASSERT_TRUE(movie.init(save(encode(4, 4, {still, slow, still}))));
  // The delay of 7 gives 70 ms, and a delay of 0 counts as 50 ms: 50 + 70 + 50 = 170.
  EXPECT_EQ(movie.duration(), 170u);
  // At 60 ms the second frame, from 50 to 120, takes over, so the picture changes. Setting the
  // same time again changes nothing.
  EXPECT_TRUE(movie.setTime(60));
  EXPECT_FALSE(movie.setTime(60));
  EXPECT_TRUE(movie.appendTime(240));
  // 60 + 240 = 300 goes past the end once, and 300 - 170 = 130, which lies in the third frame.
  EXPECT_EQ(movie.getTime(), 130u);
  EXPECT_EQ(movie.getGifFrameByIndex(1).delay, 70);
  // An index outside the film gives an empty frame with index -1 and no bitmap.
  EXPECT_EQ(movie.getGifFrameByIndex(3).index, -1);
  EXPECT_EQ(movie.getGifFrameByIndex(-1).bitmap, nullptr);
}

TEST_F(GifTest, PlayersOfAFileShareItsPictures) {
  Frame frame{0, 0, 4, 4}, slow = frame;
  slow.delay = 20;
  const std::string path = save(encode(4, 4, {frame, frame, slow}));
  RefPtr<CacheGifData> player(CacheGifData::create(path));
  std::map<SpriteFrame*, int> order;
  // Numbers the pictures in the order in which they first appear, so coming back to the first
  // gives 0 again.
  const auto shownAfter = [&](float seconds) {
    player->update(seconds);
    return order.emplace(player->getSpriteFrame(), static_cast<int>(order.size())).first->second;
  };
  EXPECT_EQ(shownAfter(0), 0);
  EXPECT_EQ(shownAfter(0.150f), 1);
  EXPECT_EQ(shownAfter(0.250f), 2);
  // A step this long is not played through: the picture stays, and the next short step goes on
  // from there.
  EXPECT_EQ(shownAfter(1.5f), 2) << "a stalled frame";
  EXPECT_EQ(shownAfter(0.010f), 0);

  // The file now holds no GIF, so the second player can only come from the pictures that the first
  // has loaded.
  save("not read again");
  RefPtr<CacheGifData> second(CacheGifData::create(path));
  ASSERT_TRUE(second);
  EXPECT_EQ(second->getSpriteFrame(), player->getSpriteFrame());
  const auto isCached = [&] {
    stage.run();
    // The negations compare whether something was found, not the pointers: the sprite frame and
    // its texture must come and go together.
    EXPECT_EQ(!SpriteFrameCache::getInstance().find(path + "_2"), !TextureCache::getInstance().find(path + "_2"));
    return TextureCache::getInstance().find(path + "_2") != nullptr;
  };
  player = nullptr;
  // The second player still uses the pictures. They leave the caches only when the last player is
  // gone.
  EXPECT_TRUE(isCached());
  second = nullptr;
  EXPECT_FALSE(isCached());
}

TEST_F(GifTest, PlaysFromAStreamWithOneTexture) {
  const std::string path = save(encode(4, 4, {{0, 0, 4, 4}, {0, 0, 4, 4}}));
  InstantGif* player = InstantGif::create(fopen(path.c_str(), "rb"), "name");
  ASSERT_TRUE(player);
  stage.screen->addChild(player);
  const std::string key = player->getGifFrameName(1);
  EXPECT_THAT(key, StartsWith("name_instant_"));
  stage.run(0.3);
  // The name was asked for before any time passed, and the texture shown after 0.3 s is still
  // found under it.
  EXPECT_EQ(player->getSpriteFrame()->getTexture(), TextureCache::getInstance().find(key));
  player->removeFromParent();
  stage.run();
  EXPECT_EQ(TextureCache::getInstance().find(key), nullptr);

  EXPECT_NE(CacheGif::create(path), nullptr);
  EXPECT_EQ(CacheGif::create(nullptr, "name"), nullptr);
  // Only the version in the first six bytes is changed, and that alone must be enough to refuse
  // the file.
  EXPECT_EQ(CacheGif::create(save("GIF90a" + files::read(path)->substr(6))), nullptr);
}

}  // namespace
