/*
 * Runs the text, picture and video caches against a local server and checks who is called back,
 * how often the server is asked and which files are left on the disk. Requests go from a cache to
 * the shared HttpThread, and answers are collected in order by the fixture. Since the server
 * numbers its ordinary replies, the content of a file tells which download it came from. Several
 * tests compare the answers right after a call, because what a cache already knows is answered
 * before the call returns.
 */
#include <gmock/gmock.h>
#include <unistd.h>

#include <atomic>

#include "core/ClientTest.h"
#include "net/MultiNetImageCache.h"
#include "net/NetHttpCache.h"
#include "net/NetImageCache.h"
#include "net/NetVideoCache.h"
#include "net/http/HttpThread.h"
#include "support/LocalServer.h"

using namespace testing;

namespace {
class Caches : public ClientTest {
 protected:
  // The worker exists before a test asks for anything, also where the asking is done from several
  // threads.
  void SetUp() override { HttpThread::getInstance(); }
  void TearDown() override {
    // The worker goes first, so that no transfer is still under way when the caches that wait for
    // it are destroyed.
    HttpThread::Destroy();
    NetHttpCache::Destroy();
    NetImageCache::Destroy();
    NetVideoCache::Destroy();
  }

  /// Notes an answer as "name:code".
  UrlWaiters::Callback note(const std::string& name) {
    // Holds the fixture by pointer, so it may be called until the fixture ends. It can run inside
    // the very call that it was passed to.
    return [this, name](int code, const std::string& result) {
      answers.push_back(name + ":" + std::to_string(code));
      last = result;
    };
  }
  // More answers than expected also end the wait. The comparison of the whole list that follows in
  // most tests is what finds a surplus one.
  bool answered(size_t count) {
    return ::runUntil([&] { return answers.size() >= count; });
  }
  // owner is the number by which StopDownloadFile later finds this wait again. With keep set to
  // false the picture is fetched for this one use.
  void image(const std::string& uri, long owner, const std::string& name, bool keep = true) {
    NetImageCache::getInstance()->DownloadFile(server.url() + uri, owner, note(name), nullptr, keep);
  }
  void video(const std::string& uri, const std::string& name, bool keep = true) {
    NetVideoCache::getInstance()->DownloadFile(server.url() + uri, 0, note(name), nullptr, keep);
  }
  static std::string inFolder(const std::string& folder) { return files::writablePath() + folder + "/"; }

  std::vector<std::string> answers;
  std::string last;
  std::atomic<int> count{0};
  // Declared after count, which the handler increments: members are destroyed in reverse order, so
  // the server ends before the counter. "/cut" promises 8 bytes and sends 4. Only the last line
  // counts, so "reply 2" means the second ordinary reply, whatever other addresses were asked in
  // between.
  LocalServer server{[this](const LocalServer::Request& request) -> LocalServer::Reply {
    if (request.uri.starts_with("/never")) return {.never = true};
    if (request.uri.starts_with("/cut"))
      return {.body = "half", .headers = {{"Content-Length", "8"}, {"Connection", "close"}}};
    if (request.uri.starts_with("/endless")) return {.body = std::string(33 << 20, 'x')};
    if (request.uri.starts_with("/refused")) return {.body = R"({"ret":-1})"};
    if (request.uri.starts_with("/api")) return {.body = R"({"ret":0})"};
    return {.body = "reply " + std::to_string(++count)};
  }};
  const int cut = 18;  // libcurl's code for a part of a file
};
}  // namespace

TEST_F(Caches, TextIsFetchedOnceForAllWhoAsk) {
  NetHttpCache& cache = *NetHttpCache::getInstance();
  const std::string url = server.url() + "/api?a=1";
  // An empty address gets no answer at all, not even an error, as the list of answers below shows.
  cache.Get("", 1, note("no address"));
  cache.Get(url, 1, note("first"));
  cache.Get(url, 2, note("gone"));
  cache.Get(url, 3, note("last"));
  // Withdraws owner 2 alone. Owners 1 and 3 wait for the same transfer and must still be served by
  // it.
  cache.StopGet(url, 2);
  EXPECT_THAT(answers, IsEmpty());
  EXPECT_TRUE(answered(2));
  // Now the text is known, so the answer is there before Get returns and needs no further wait.
  cache.Get(url, 4, note("known"));
  EXPECT_THAT(answers, ElementsAre("first:0", "last:0", "known:0"));
  EXPECT_EQ(last, R"({"ret":0})");
}

TEST_F(Caches, FailedTextIsAskedForAgain) {
  NetHttpCache& cache = *NetHttpCache::getInstance();
  const std::string url = server.url() + "/cut?";
  // Asks for the same address while the cache is still telling its waiters about the failure. The
  // new wait mustn't join the transfer that has just ended: "other" hears of the first failure and
  // "again" of a second request, which makes two requests in all.
  cache.Get(url, 1, [&](int code, const std::string&) {
    EXPECT_EQ(code, cut);
    cache.Get(url, 1, note("again"));
  });
  cache.Get(url, 2, note("other"));
  EXPECT_TRUE(answered(2));
  EXPECT_THAT(answers, ElementsAre("other:18", "again:18"));
  EXPECT_EQ(server.requests().size(), 2u);
}

TEST_F(Caches, OnlyGoodRepliesAreKeptAndForHoursOnly) {
  const auto ask = [this](const std::string& uri) {
    answers.clear();
    NetHttpCache::getInstance()->Get(server.url() + uri, 1, note(uri));
    EXPECT_TRUE(answered(1));
    // Counts the requests since the test began, not those of this one question.
    return server.requests().size();
  };
  size_t requests = 0;
  // The refused text and the one that isn't JSON are fetched anew each time. Five questions, the
  // first good one included, thus make five requests.
  for (const char* uri : {"/refused?", "/refused?", "/error-page?", "/error-page?", "/api?"})
    EXPECT_EQ(ask(uri), ++requests) << uri;
  EXPECT_EQ(ask("/api?"), requests);
  // A day is 86,400,000 ms. The good text was served without a request just before, and after this
  // it is fetched again.
  Clock::advance(24 * 60 * 60 * 1000);
  EXPECT_EQ(ask("/api?"), ++requests);
}

TEST_F(Caches, WhoEndsWhileOthersAreCalledHearsNothing) {
  const std::string url = server.url() + "/a.png";
  NetImageCache& cache = *NetImageCache::getInstance();
  // The wait called "ended" is tied to this object, not to an owner number, and goes when it is
  // destroyed.
  auto screen = std::make_unique<Lifetime>();
  cache.DownloadFile(
      url, 1,
      [&](int, const std::string&) {
        // Both waits are removed from inside the first callback, while the cache is still going
        // through its waiters. Neither may be called any more, and the one behind them must not be
        // skipped.
        cache.StopDownloadFile(url, 2);
        screen.reset();
      },
      nullptr, true);
  image("/a.png", 2, "withdrawn");
  cache.DownloadFile(*screen, url, note("ended"));
  image("/a.png", 3, "last");
  EXPECT_TRUE(answered(1));
  EXPECT_THAT(answers, ElementsAre("last:0"));
}

TEST_F(Caches, PictureSurvivesRestarts) {
  image("/a.png", 1, "first");
  image("/a.png", 2, "second");
  EXPECT_TRUE(answered(2));
  EXPECT_THAT(last, MatchesRegex(inFolder("ImageCache") + "[0-9a-f]{32}"));
  EXPECT_EQ(files::read(last), "reply 1");

  // Stands for what a download leaves behind when the app ends in the middle of it. The next start
  // clears it away together with its folder.
  files::write(inFolder("ImageCacheTemp") + "left over", "");
  // With the instance goes all that it had in memory, so "restarted" can be answered within the
  // call only from the file on the disk.
  NetImageCache::Destroy();
  image("/a.png", 3, "restarted");
  EXPECT_THAT(answers, ElementsAre("first:0", "second:0", "restarted:0"));
  EXPECT_FALSE(files::isFolder(inFolder("ImageCacheTemp")));

  NetImageCache::getInstance()->CleanCache();
  image("/a.png", 4, "forgotten");
  // Still three: after CleanCache the picture isn't known, so the fourth answer takes a new
  // download.
  EXPECT_EQ(answers.size(), 3u);
  EXPECT_TRUE(answered(4));
  EXPECT_EQ(files::read(last), "reply 2");
}

TEST_F(Caches, WhoGivesUpWaitingAfterTheEndOpensNothing) {
  NetImageCache::Destroy();
  // Withdrawing must not bring the cache back to life. A new instance would create its folder, and
  // the next line would find it.
  NetImageCache::StopDownloadFile(server.url() + "/a.png", 1);
  EXPECT_FALSE(files::isFolder(inFolder("ImageCache")));
}

TEST_F(Caches, PictureThatHasGoneIsFetchedAgain) {
  image("/a.png", 1, "first");
  EXPECT_TRUE(answered(1));
  // The cache has to look at the disk before it answers, since its files can disappear while it
  // runs.
  files::remove(last);  // whoever found it damaged
  image("/a.png", 1, "again");
  EXPECT_TRUE(answered(2));
  EXPECT_EQ(files::read(last), "reply 2");
  // An empty file counts as a missing one, although its name is there.
  files::write(last, "");  // a power cut
  image("/a.png", 1, "once more");
  EXPECT_TRUE(answered(3));
  EXPECT_EQ(files::read(last), "reply 3");
}

TEST_F(Caches, PictureThatCannotBeMovedIsGivenWhereItIs) {
  NetImageCache::getInstance();
  // With the target folder gone, the finished download can't be moved to its place. The caller
  // still gets code 0 and a path that can be read, but nothing is kept, so the second round
  // downloads again.
  files::remove(inFolder("ImageCache"));
  for (const char* reply : {"reply 1", "reply 2"}) {
    answers.clear();
    image("/a.png", 1, "unmoved");
    EXPECT_TRUE(answered(1));
    EXPECT_THAT(answers, ElementsAre("unmoved:0"));
    EXPECT_EQ(files::read(last), reply);
  }
}

TEST_F(Caches, PicturesShowWithoutRoomOnTheDisk) {
  NetImageCache::getInstance();
  ASSERT_EQ(symlink("/proc/self/net", (files::writablePath() + "ImageCacheTemp").c_str()), 0);  // takes no files
  // The first picture takes two requests, since the reply that couldn't be written has to be
  // fetched once more. The second takes one, so the cache no longer tries the unusable folder
  // first.
  for (const char* reply : {"reply 2", "reply 3"}) {  // the first is lost on the way to the disk
    answers.clear();
    image("/a.png", 1, "unkept");
    EXPECT_TRUE(answered(1));
    EXPECT_THAT(answers, ElementsAre("unkept:0"));
    EXPECT_EQ(files::read(last), reply);
  }
  NetImageCache::Destroy();
  // The picture was put somewhere else for the time being, and that file ends with the cache.
  EXPECT_FALSE(files::exists(last));
  files::remove(files::writablePath() + "ImageCacheTemp");
}

TEST_F(Caches, PicturesLeaveRoomOnAFullDiskForTheSettings) {
  files::createFolder(inFolder("ImageCache"));
  // Files from earlier, which can be given up. Of the ten, eight are left at the end: three failed
  // writes cost two old files, and no new picture takes their place.
  for (int i = 0; i < 10; ++i) files::write(inFolder("ImageCache") + std::to_string(i), "old");
  NetImageCache::getInstance();
  ASSERT_EQ(symlink("/proc/self/net", (files::writablePath() + "ImageCacheTemp").c_str()), 0);  // takes no files
  for (const char* uri : {"/1.png", "/2.png", "/3.png"}) image(uri, 1, "unkept");
  EXPECT_TRUE(answered(3));
  EXPECT_THAT(files::list(inFolder("ImageCache")), SizeIs(8));
  files::remove(files::writablePath() + "ImageCacheTemp");
}

TEST_F(Caches, WhatHasGoneFromAFullFolderComesBackWithinItsLimit) {
  // 1200 more than the folder may hold, so that a round is sure to go over the limit.
  constexpr int urls = DownloadFolder::mostFiles + 1200;
  DownloadFolder folder("Full");
  folder.open();
  const auto size = [] { return files::list(inFolder("Full")).size(); };
  // The second round finds part of the files and writes those again that the first had to give up.
  // The folder must count the returned ones too, or it would grow past its limit.
  for (int round = 0; round < 2; ++round) {
    for (int url = 0; url < urls; ++url) {
      if (!folder.find(std::to_string(url)).empty()) continue;
      const std::string temporary = folder.temporaryFile(std::to_string(url), false);
      files::write(temporary, "x");
      folder.keep(std::to_string(url), 0, temporary);
    }
    // The folder may be too full for a moment while files are added, so this waits for it to
    // shrink.
    EXPECT_TRUE(::runUntil([&] { return size() <= DownloadFolder::mostFiles; })) << size();
  }
}

TEST_F(Caches, OneOffPicturesAreNotKept) {
  image("/a.png", 1, "first", false);
  EXPECT_TRUE(answered(1));
  // Kept because the second answer overwrites last. Both files are read at the end, which shows
  // that the second download didn't replace the first one's file.
  const std::string first = last;
  image("/a.png", 1, "second", false);
  EXPECT_TRUE(answered(2));
  EXPECT_THAT(first, StartsWith(inFolder("ImageCacheTemp")));
  EXPECT_EQ(files::read(first), "reply 1");
  EXPECT_EQ(files::read(last), "reply 2");
}

TEST_F(Caches, FailedDownloadsLeaveNothing) {
  const int refused = 23;  // libcurl's code for what the client doesn't take
  image("/cut.png", 1, "image");
  image("/endless.png", 1, "endless");
  video("/cut.mp4", "video");
  EXPECT_TRUE(answered(3));
  EXPECT_THAT(answers, UnorderedElementsAre("image:18", "endless:" + std::to_string(refused), "video:18"));
  // That the picture is refused is remembered, so the answer comes within the call and the 33 MiB
  // aren't sent a second time.
  image("/endless.png", 1, "known");
  EXPECT_EQ(answers.back(), "known:" + std::to_string(refused)) << "without another download";
  // Only an empty folder goes. A listing could get the number of a socket just cut, which the thread sanitizer takes
  // for a race: it doesn't see a folder being opened.
  for (const char* folder : {"ImageCache", "ImageCacheTemp", "VideoCache", "VideoCacheTemp"})
    EXPECT_TRUE(rmdir(inFolder(folder).c_str()) == 0 || errno == ENOENT) << folder;
}

TEST_F(Caches, PicturesShowWithoutAFolder) {
  // A plain file under the folder's name keeps the folder from being created.
  for (const char* folder : {"ImageCache", "ImageCacheTemp", "VideoCacheTemp"})
    files::write(files::writablePath() + folder, "a file in its place");
  video("/a.mp4", "video");
  image("/a.png", 1, "image");
  EXPECT_TRUE(answered(2));
  // The video cache gives up with an error of its own, while the image cache finds another place
  // for the file and reports success.
  EXPECT_THAT(answers, ElementsAre("video:-6", "image:0"));
  EXPECT_EQ(files::read(last), "reply 1");
}

TEST_F(Caches, BatchCountsItsSuccessesOnce) {
  image("/1.png", 1, "known");
  image("/2.png", 1, "known");
  EXPECT_TRUE(answered(2));
  answers.clear();
  const auto perform = [&](MultiNetImageCache& batch, const std::vector<std::string>& uris) {
    // An empty address isn't counted, neither as a success nor in the total: of the four in the
    // first batch three remain, and as the cut one fails, the result is "2 of 3".
    for (const std::string& uri : uris) batch.AddURL(uri.empty() ? "" : server.url() + uri);
    batch.perform([&](int successes, int total) {
      answers.push_back(std::to_string(successes) + " of " + std::to_string(total));
    });
  };

  MultiNetImageCache some, none, known, reset;
  perform(some, {"/1.png", "", "/cut.png", "/2.png"});
  EXPECT_TRUE(answered(1));
  perform(none, {});
  perform(known, {"/1.png", "/2.png"});
  perform(reset, {"/1.png"});
  // Its picture is known already, but the result hasn't been delivered yet, so Reset can still
  // hold it back.
  reset.Reset();
  {
    // Ends with one picture known and one on its way. Its callback must not come, but the download
    // must go on for "last", which asks for the same picture below.
    MultiNetImageCache ended;
    perform(ended, {"/1.png", "/3.png"});
  }
  // The one answer is that of the first batch. Even an empty batch, or one whose pictures are
  // known, reports after perform has returned.
  EXPECT_EQ(answers.size(), 1u) << "within the call";
  image("/3.png", 1, "last");  // the same download
  EXPECT_TRUE(answered(4));
  EXPECT_THAT(answers, ElementsAre("2 of 3", "0 of 0", "2 of 2", "last:0"));
}

TEST_F(Caches, NewVideoStopsTheOneUnderWay) {
  video("/never.mp4", "stopped");
  // Stopped by the next line although that asks for the same address: a video has one waiter, the
  // latest.
  video("/a.mp4", "stopped too");
  video("/a.mp4", "seen");
  EXPECT_TRUE(answered(1));
  EXPECT_THAT(last, StartsWith(inFolder("VideoCache")));
  EXPECT_TRUE(files::exists(last));
  video("/never.mp4", "stopped");
  video("/a.mp4", "known");
  // "known" was answered from the disk and isn't affected, as nothing was left to stop for it.
  NetVideoCache::getInstance()->StopDown();
  video("/a.mp4", "anew", false);
  EXPECT_TRUE(answered(3));
  EXPECT_THAT(answers, ElementsAre("seen:0", "known:0", "anew:0"));
  EXPECT_TRUE(files::exists(last));
}

TEST_F(Caches, VideosAreDeletedOneByOneAndAllAtOnce) {
  std::vector<std::string> paths;
  for (const char* uri : {"/1.mp4", "/2.mp4", "/3.mp4"}) {
    video(uri, "");
    // Waits for each video before asking for the next, which would otherwise stop it.
    EXPECT_TRUE(answered(paths.size() + 1));
    paths.push_back(last);
  }
  const std::string other = files::writablePath() + "other";
  files::write(other, "");
  NetVideoCache& cache = *NetVideoCache::getInstance();
  // A path outside the cache's folder is ignored, so a wrong argument can't delete a foreign file.
  cache.ClearCache(other);
  cache.ClearCache(paths[1]);
  EXPECT_TRUE(files::exists(other));
  EXPECT_THAT(files::list(inFolder("VideoCache")), SizeIs(2));

  // Leaves a download under way, so that clearing meets an open transfer. The folder for temporary
  // files must be there afterwards, or the next video would have nowhere to go.
  video("/never.mp4", "stopped");
  cache.ClearAllCache();
  EXPECT_THAT(files::list(inFolder("VideoCache")), IsEmpty());
  EXPECT_TRUE(files::isFolder(inFolder("VideoCacheTemp")));
  video("/1.mp4", "again");
  EXPECT_TRUE(answered(4));
  // The first three replies were the videos deleted above, and "/never" isn't numbered. The fourth
  // proves that the video was downloaded again.
  EXPECT_EQ(files::read(last), "reply 4");
}

TEST_F(Caches, ManyThreadsAsk) {
  std::vector<std::thread> threads;
  std::atomic<int> calls{0};
  for (int i = 0; i < 4; ++i)
    threads.emplace_back([&, i] {
      for (int n = 0; n < 50; ++n) {
        const std::string url = server.url() + "/api" + std::to_string(n % 5) + "?";
        const auto call = [&](int, const std::string&) { ++calls; };
        NetHttpCache::getInstance()->Get(url, i, call);
        NetImageCache::getInstance()->DownloadFile(url, i, call, nullptr, true);
      }
    });
  // 4 threads times 50 rounds times 2 caches make 400 calls. This thread waits before it joins the
  // others, so answers are delivered while they are still asking.
  EXPECT_TRUE(::runUntil([&] { return calls == 400; }));
  for (std::thread& thread : threads) thread.join();
  // Five addresses, "/api0?" to "/api4?", are fetched once by each of the two caches, however many
  // threads ask at the same time.
  EXPECT_EQ(server.requests().size(), 10u);
}
