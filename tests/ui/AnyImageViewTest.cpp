/*
 * Checks how an image view fetches, caches and shows pictures from a server that runs inside the
 * test. A numbered path delivers a picture as wide as its number, so the width of the frame in a
 * view tells which picture it has. The tests set a URL, run the stage until the frame or the
 * view's progress changes, and read the server's list of requests to tell a fetch from a hit in
 * the cache. The HTTP thread and the image cache are singletons that the fixture destroys after a
 * test, so that the next one starts with new ones.
 */
#include <gmock/gmock.h>

#include "core/Global.h"
#include "net/NetImageCache.h"
#include "net/http/HttpThread.h"
#include "support/LocalServer.h"
#include "ui/Build.h"
#include "ui/Stage.h"
#include "ui/picture/AnyImageView.h"
#include "ui/picture/gif/CacheGif.h"
#include "ui/player/Avatar.h"

using namespace testing;

namespace {

// Paints a white, opaque square, as all four bytes of a pixel are 255. It goes through a file
// because savePng writes to a path; the next call overwrites that file.
std::string png(int side) {
  const std::string path = files::writablePath() + "painted.png";
  Image::fromPixels(std::vector<uint8_t>(size_t{4} * side * side, 255), side, side)->savePng(path);
  return *files::read(path);
}

/// One white pixel.
const std::string gif("GIF89a\1\0\1\0\x80\0\0\xff\xff\xff\0\0\0,\0\0\0\0\1\0\1\0\0\2\2D\1\0;", 35);

/// The same on a screen of 1700 x 1700.
const std::string wideGif = std::string(gif).replace(6, 4, "\xa4\x06\xa4\x06");

/// One colour, so that 28 bytes do for any side.
std::string webp(uint32_t side) {
  // Both sides are stored less one, in 14 bits each, so 16384 is the largest side that fits. For
  // 3000 this is 2999 | 2999 << 14 = 0x2EDCBB7, and the loop writes it over the four dots, lowest
  // byte first: B7 CB ED 02.
  const uint32_t sides = (side - 1) | (side - 1) << 14;
  std::string bytes("RIFF\x14\0\0\0WEBPVP8L\x08\0\0\0/....\x88\x88\x08", 28);
  for (int i = 0; i < 4; ++i) bytes[21 + i] = static_cast<char>(sides >> 8 * i);
  return bytes;
}

class AnyImageViewTest : public Test {
 protected:
  AnyImageViewTest() { HttpThread::getInstance(); }
  // The views go first, then the thread and the cache that serve them. The server is a member and
  // so outlives this body.
  ~AnyImageViewTest() override {
    stage.screen->removeAllChildren();
    HttpThread::Destroy();
    NetImageCache::Destroy();
  }

  AnyImageView* addView(bool showsDefault = false) {
    return add(stage.screen.get(), AnyImageView::create(showsDefault), {100, 100, anchor::center, {50, 50}});
  }
  static int shownSide(const ImageView* view) {
    const SpriteFrame* frame = view->getSpriteFrame();
    return frame ? static_cast<int>(frame->getSize().width) : 0;
  }
  /// Waits until the view shows the picture that is as large as its name says.
  bool shows(const AnyImageView* view, int side) {
    return stage.runUntil([=] { return shownSide(view) == side; });
  }
  // Repeats are kept, so comparing the whole list also proves that nothing was fetched twice.
  std::vector<std::string> asked() const {
    std::vector<std::string> uris;
    for (const auto& request : server.requests()) uris.push_back(request.uri);
    return uris;
  }

  UiStage stage;
  // Declared before the server, whose handler reads it: members are built in this order and
  // destroyed in reverse, so the map is there as long as the handler may run.
  const std::map<std::string, LocalServer::Reply> replies{
      {"/17", {.body = png(17)}},           {"/18", {.body = png(18)}},       {"/bad", {.body = "no picture"}},
      {"/bad.gif", {.body = "no picture"}}, {"/3000", {.body = webp(3000)}},  {"/4100", {.body = webp(4100)}},
      {"/9000", {.body = webp(9000)}},      {"/wide.gif", {.body = wideGif}}, {"/a.GIF", {.body = gif}}};
  LocalServer server{[this](const LocalServer::Request& request) {
    const auto reply = replies.find(request.uri);
    return reply == replies.end() ? LocalServer::Reply{.status = 404} : reply->second;
  }};
};

TEST_F(AnyImageViewTest, FetchesOnlyWhatIsSeen) {
  AnyImageView* view = addView();
  // The second URL replaces the first before anything is fetched, while the empty one doesn't
  // replace the second. So /18 alone is asked for, once the screen can be seen.
  view->setImageURL(server.url() + "/17");
  view->setImageURL(server.url() + "/18");
  view->setImageURL("");
  stage.screen->setVisible(false);
  EXPECT_FALSE(stage.runUntil([&] { return !asked().empty(); }, 0.1));
  stage.screen->setVisible(true);
  EXPECT_TRUE(shows(view, 18));
  EXPECT_THAT(asked(), ElementsAre("/18"));
}

TEST_F(AnyImageViewTest, TriesAgainAfterTenSeconds) {
  int attempts = 0;
  addView()->setImageURL("http://127.0.0.1:1/17", [&](int code, const std::string&) { attempts += code != 0; });
  EXPECT_TRUE(stage.runUntil([&] { return attempts == 1; }));
  // After nine seconds the short wait gives a premature attempt the chance to show itself; the
  // tenth second brings the real one.
  stage.run(9);
  EXPECT_FALSE(stage.runUntil([&] { return attempts == 2; }, 0.1));
  stage.run(1);
  EXPECT_TRUE(stage.runUntil([&] { return attempts == 2; }));
}

TEST_F(AnyImageViewTest, SharesATemporaryFile) {
  AnyImageView *first = addView(), *second = addView();
  std::string file;
  // The last argument, false, makes the file temporary. Both views share one download, and the
  // file may go only after both have read it.
  for (AnyImageView* view : {first, second})
    view->setImageURL(
        server.url() + "/17", [&](int, const std::string& path) { file = path; }, false);
  EXPECT_TRUE(shows(first, 17));
  EXPECT_TRUE(shows(second, 17));
  EXPECT_THAT(asked(), SizeIs(1));
  EXPECT_TRUE(stage.runUntil([&] { return !files::exists(file); }));
}

TEST_F(AnyImageViewTest, FetchesAgainWhatWasClearedBeforeItShowed) {
  AnyImageView* view = addView();
  bool cleared = false;
  view->setImageURL(server.url() + "/17", [&](int, const std::string& path) {
    // Removes the file in the first call, before the view shows it. Later calls leave it alone, or
    // the view could not get to 17.
    if (!std::exchange(cleared, true)) files::remove(path);
  });
  EXPECT_TRUE(shows(view, 17));
}

TEST_F(AnyImageViewTest, DropsADamagedFile) {
  AnyImageView* view = addView(true);
  const int standIn = shownSide(view);
  EXPECT_GT(standIn, 0);
  for (const char* uri : {"/bad", "/bad.gif"}) {
    view->setImageURL(server.url() + "/17");
    EXPECT_TRUE(shows(view, 17));
    std::string file;
    view->setImageURL(server.url() + uri, [&](int, const std::string& path) { file = path; });
    EXPECT_TRUE(shows(view, standIn)) << uri;
    // If the damaged file stayed, the cache would go on delivering it.
    EXPECT_FALSE(files::exists(file));
  }

  AnyImageView* avatar = addRoundPicture(stage.screen.get(), 50, {});
  const SpriteFrame* figure = avatar->getSpriteFrame();
  avatar->setImageURL(server.url() + "/bad");
  // Waits for the progress, as the frame is not meant to change: an avatar keeps the very figure
  // it had.
  EXPECT_TRUE(stage.runUntil([=] { return avatar->progress() == AnyImageView::Progress::failed; }));
  EXPECT_EQ(avatar->getSpriteFrame(), figure);
}

TEST_F(AnyImageViewTest, AsksAgainAMinuteAfterTheLoginPageOfAHotel) {
  // Atomic, because the test reads it while the server's handler may be counting.
  std::atomic<int> requests = 0;
  const std::string picture = png(17);
  const LocalServer net([&](const LocalServer::Request&) {
    return LocalServer::Reply{.body = ++requests > 1 ? picture : "Please log in."};
  });
  AnyImageView* view = addView();
  view->setImageURL(net.url());
  ASSERT_TRUE(stage.runUntil([=] { return view->progress() == AnyImageView::Progress::failed; }));
  // 55 and 5 seconds make up the minute. A reply that is no picture thus has a longer pause than
  // the ten seconds after a failed connection.
  stage.run(55);
  EXPECT_FALSE(stage.runUntil([&] { return requests > 1; }, 0.1));
  stage.run(5);
  EXPECT_TRUE(shows(view, 17));
}

TEST_F(AnyImageViewTest, AFewBytesCantFillTheMemory) {
  // Waits until the view has decided, since a download that is still under way would otherwise
  // pass for an accepted picture.
  const auto refuses = [&](AnyImageView* view, const std::string& uri) {
    view->setImageURL(server.url() + uri);
    EXPECT_TRUE(stage.runUntil([=] { return view->progress() != AnyImageView::Progress::underWay; }));
    return view->progress() == AnyImageView::Progress::failed;
  };
  // The same picture can be too large for an avatar and fine for a plain view. At four bytes a
  // pixel, the 28 bytes of /3000 would unpack to 36 MB.
  for (const char* uri : {"/3000", "/wide.gif"}) {
    EXPECT_TRUE(refuses(addRoundPicture(stage.screen.get(), 50, {}), uri)) << uri << " as an avatar";
    EXPECT_FALSE(refuses(addView(), uri)) << uri;
  }
  for (int i = 0; i < 2; ++i) {
    EXPECT_TRUE(refuses(addView(), "/4100"));
    AnyImageView* own = addView();
    own->setOwn();
    EXPECT_TRUE(refuses(own, "/9000")) << "a panorama";
  }
  // One request for each path, although all were set twice: a refusal is remembered, and a file
  // that an avatar refused still serves a plain view.
  EXPECT_THAT(asked(), ElementsAre("/3000", "/wide.gif", "/4100", "/9000"));
}

TEST_F(AnyImageViewTest, FetchesAnewWhatWasDamagedInTheCache) {
  AnyImageView *first = addView(), *second = addView();
  for (const char* uri : {"/17", "/bad"}) {
    std::string file;
    const auto note = [&](int, const std::string& path) { file = path; };
    NetImageCache::getInstance()->DownloadFile(server.url() + uri, 0, note, nullptr, true);
    ASSERT_TRUE(stage.runUntil([&] { return !file.empty(); }));
    // Overwrites the file behind the cache's back, so that the views below find an entry that
    // exists but can't be shown.
    files::write(file, "what a power cut left");
  }
  for (AnyImageView* view : {first, second}) view->setImageURL(server.url() + "/17");
  EXPECT_TRUE(shows(first, 17));
  EXPECT_TRUE(shows(second, 17));
  first->setImageURL(server.url() + "/bad");
  ASSERT_TRUE(stage.runUntil([&] { return first->progress() == AnyImageView::Progress::failed; }));
  // Leaves time for a third request for /bad, which must not come: a damaged entry is fetched anew
  // once, and if the new file is no picture either, the view fails.
  stage.run(1);
  EXPECT_THAT(asked(), ElementsAre("/17", "/bad", "/17", "/bad"));
}

TEST_F(AnyImageViewTest, ShowsTheWholePictureOfAHostThatProcessesNoneAnyMore) {
  AnyImageView* view = addView(true);
  view->setImageURL(server.url() + "/18");
  EXPECT_TRUE(shows(view, 18));
  view->setOnTextureChanged([](ImageView* changed) { EXPECT_EQ(shownSide(changed), 17) << "flickers"; });
  // The server knows no path with this query and answers 404; the view then asks for /17 without
  // it.
  view->setImageURL(server.url() + "/17?x-oss-process=image/resize,w_50");
  EXPECT_TRUE(shows(view, 17));
}

TEST_F(AnyImageViewTest, PlaysAGifUntilAnotherPictureComes) {
  AnyImageView* view = addView();
  const auto player = [&] { return stage.find<CacheGifData>(); };
  view->setImageURL(server.url() + "/a.GIF", nullptr, false);
  EXPECT_TRUE(stage.runUntil([&] { return player() != nullptr; }));
  view->setContentSize(Size{80, 40});
  // The player fills the view and follows a later change of its size.
  EXPECT_EQ(player()->getBoundingBox(), Rect(0, 0, 80, 40));
  view->setImageURL(server.url() + "/17");
  EXPECT_TRUE(shows(view, 17));
  EXPECT_EQ(player(), nullptr);
}

TEST_F(AnyImageViewTest, ForgetsWhatItWasAskedBefore) {
  AnyImageView *view = addView(), *gone = addView();
  // Runs when /17 has arrived but isn't shown yet. The view must then drop it, or the check below
  // would see 17.
  const auto switchOver = [&](int, const std::string&) { view->setImageURL(server.url() + "/18"); };
  view->setImageURL(server.url() + "/17", switchOver);
  // A callback may even take its view off the screen, so what runs after the callback has to bear
  // that.
  gone->setImageURL(server.url() + "/17", [&](int, const std::string&) { gone->removeFromParent(); });
  view->setOnTextureChanged([](ImageView* changed) { EXPECT_EQ(shownSide(changed), 18); });
  EXPECT_TRUE(shows(view, 18));
}

TEST_F(AnyImageViewTest, ShowsNothingOfItsLastEntry) {
  AnyImageView *view = addView(), *other = addView();
  view->setImageURL(server.url() + "/a.GIF");
  EXPECT_TRUE(stage.runUntil([&] { return stage.find<CacheGifData>() != nullptr; }));
  for (AnyImageView* both : {view, other}) both->setImageURL(server.url() + "/17");
  stage.run();
  // Both views are waiting for /17 at this point. Reuse with an empty URL withdraws this one
  // alone, and its GIF stops too.
  view->reuse("", "");
  EXPECT_TRUE(shows(other, 17));
  // The download is over, as the other view shows it; this leaves time for a picture that comes
  // late to the emptied view.
  stage.run(0.1);
  EXPECT_EQ(shownSide(view), 0);
  EXPECT_EQ(stage.find<CacheGifData>(), nullptr);
}

TEST_F(AnyImageViewTest, KeepsThePictureOfAnEntryThatStays) {
  AnyImageView* view = addView();
  for (const int side : {17, 18}) {
    view->reuse("", server.url() + "/" + std::to_string(side));
    // A new URL empties the view at once, whereas the same URL again, two lines below, keeps the
    // picture without a gap.
    EXPECT_EQ(shownSide(view), 0);
    EXPECT_TRUE(shows(view, side));
    view->reuse("", server.url() + "/" + std::to_string(side));
    EXPECT_EQ(shownSide(view), side);
  }
}

TEST_F(AnyImageViewTest, AListThatIsFilledAnewAsksForAMissingPictureOnce) {
  AnyImageView* view = addView();
  for (int i = 0; i < 3; ++i) {
    // Filling in the same URL again doesn't cut short the pause after a failure, so there is one
    // request for three fills.
    view->reuse("", server.url() + "/missing");
    ASSERT_TRUE(stage.runUntil([=] { return view->progress() == AnyImageView::Progress::failed; }));
  }
  EXPECT_THAT(asked(), ElementsAre("/missing"));
}

TEST_F(AnyImageViewTest, AsksImageHostsForItsWidth) {
  const std::string host = server.url().substr(7), process = "?x-oss-process=image";
  files::createFolder(files::writablePath() + "version");
  files::write(files::writablePath() + "version/version.xml",
               "<resources><InternationalImageHost>" + host + "</InternationalImageHost></resources>");
  // Global::init finds the version file through the search paths, so they must lead to it first.
  // From then on the test's server counts as an image host.
  files::clearSearchPaths();
  files::addSearchPath(files::writablePath());
  Global::init();

  // A view may ask for the resized picture and then for the whole one; the first request with this
  // beginning is the one that counts.
  const auto firstAsked = [this](const std::string& uri) {
    std::string first;
    EXPECT_TRUE(stage.runUntil([&] {
      for (const std::string& one : asked())
        if (first.empty() && one.starts_with(uri)) first = one;
      return !first.empty();
    }));
    return first;
  };
  const auto askedFor = [&](const std::string& uri, bool showsDefault) {
    AnyImageView* view = addView(showsDefault);
    view->setContentSize(Size{300.7f, 20});
    view->setImageURL(server.url() + uri);
    return firstAsked(uri);
  };
  EXPECT_EQ(askedFor("/a", true), "/a" + process + "/resize,w_300/format,webp");
  EXPECT_EQ(askedFor("/b" + process, true), "/b" + process);
  EXPECT_EQ(askedFor("/c", false), "/c");
  EXPECT_EQ(askedFor("/d.gif", true), "/d.gif");

  AnyImageView* missing = addView(true);
  // Counts the exact path, which is the request that follows when the resized picture is missing.
  // One has to do for all three fills.
  const auto asksOnceMore = [&] { return std::ranges::count(asked(), "/g") == 1; };
  for (int fills = 0; fills < 3; ++fills) {
    missing->reuse("", server.url() + "/g");
    EXPECT_TRUE(stage.runUntil(asksOnceMore)) << "for the whole picture";
    stage.run(0.1f);
  }

  const LocalServer strangers([](const LocalServer::Request&) { return LocalServer::Reply(); });
  AnyImageView* view = addView(true);
  view->setOwnServersOnly();
  // The image host's name stands in the query, not where the host belongs. Looking for it anywhere
  // in the URL would let this stranger through.
  view->setImageURL(strangers.url() + "/e.png?" + host);
  stage.run(1);
  view->setImageURL(server.url() + "/f.png");
  firstAsked("/f.png");
  EXPECT_TRUE(strangers.requests().empty());
  // For a view restricted to own servers, the width of 8000 in the URL gives way to the view's own
  // 50.
  view->setImageURL(server.url() + "/g.png" + process + "/resize,w_8000");
  EXPECT_TRUE(stage.runUntil([&] { return asked().back().starts_with("/g.png"); }));
  EXPECT_EQ(asked().back(), "/g.png" + process + "/resize,w_50/format,webp") << "a stranger doesn't choose the size";
  ASSERT_TRUE(stage.runUntil([&] { return view->progress() == AnyImageView::Progress::failed; }));
  // Unlike /g above, this view fails without asking for the whole picture, whose size would again
  // be the stranger's choice.
  EXPECT_EQ(std::ranges::count(asked(), "/g.png"), 0) << "nor by what the host can't resize";
}

}  // namespace
