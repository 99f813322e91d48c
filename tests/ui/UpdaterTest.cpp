/*
 * Checks the updater against local servers: what it reads from the service's answer, how it
 * fetches, resumes and keeps a package, and what it refuses to install. A check asks the service
 * for the latest version, and over Wi-Fi a newer one is then downloaded without further calls. The
 * end of either step is announced by an event, so the tests wait for events and afterwards look at
 * the state, the files in the folder, the requests and the calls to the installer.
 */
#include "core/update/Updater.h"

#include "core/Global.h"
#include "core/events/Core.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "core/user/UserProfile.h"
#include "ui/WebTest.h"

using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;

namespace {

// The start and end marks of a zip archive with the manifest's name inside. The filling brings it
// to 4 + 19 + 5000 + 4 = 5027 bytes, enough to break off half way.
const std::string package = std::string("PK\3\4") + "AndroidManifest.xml" + std::string(5000, 'x') + "PK\5\6";

class UpdaterTest : public WebTest {
 protected:
  UpdaterTest() {
    Global::setVersionInfo(300, "3.0", "official", "");
    Global::setNetworkState(Global::NETWORK_WIFI);
    files::createFolder(GetTempDirtory());
    replies["/client.apk"] = package;
    stage.has("app/activity/AppActivity", "installLocationApk", "(Ljava/lang/String;)V");
  }
  ~UpdaterTest() override {
    // Ends what is under way and clears the state of the one updater that the tests share.
    updater->reset();
    Global::setNetworkState(Global::NETWORK_NONE);
  }

  /// What the service says of the latest version, beside its address.
  void offer(const std::string& latest, int store = 0) {
    // The given fields are put behind the address as they are, so they have to be JSON without the
    // outer braces.
    replies["client_ver"] = R"({"ret":0,"ver":{"store":)" + std::to_string(store) + R"(,"latest":{"url":")" +
                            server.url() + R"(/client.apk",)" + latest + "}}}";
  }
  bool check() {
    updater->reset();
    // The event also comes when the answer was useless, so true means that the check ended, not
    // that it succeeded.
    return waitForEvent(events::updater_event_checkfinish, [this] { updater->checkAndDownload(); });
  }
  static std::vector<std::string> packages() { return files::list(GetTempDirtory()); }

  Updater* const updater = Updater::getInstance();
};

TEST_F(UpdaterTest, KnowsWhatTheServiceSays) {
  // Version 300 is the installed one, so its force_update of 2 counts for nothing. With 301 an
  // update is needed, and 2 instead of 1 makes it forced.
  const struct {
    const char* latest;
    int store;
    bool need, forced, market;
  } cases[] = {
      {R"("ver":300,"force_update":2)", 0, false, false, false},
      {R"("ver":301,"force_update":1)", 0, true, false, false},
      {R"("ver":301,"force_update":2)", 1, true, true, true},
  };
  // Over the mobile network a check doesn't start the download, which keeps the package
  // unrequested and the progress at 0.
  Global::setNetworkState(Global::NETWORK_MOBILE);
  for (const auto& expected : cases) {
    SCOPED_TRACE(expected.latest);
    offer(expected.latest, expected.store);
    ASSERT_TRUE(check());
    EXPECT_TRUE(updater->isChecked());
    EXPECT_EQ(updater->needUpdate(), expected.need);
    EXPECT_EQ(updater->isForceUpdate(), expected.forced);
    EXPECT_EQ(updater->isMarketUpdate(), expected.market);
  }
  EXPECT_THAT(queries("/client.apk"), IsEmpty());
  EXPECT_EQ(updater->getDownloadProgress(), 0);
  EXPECT_EQ(UserProfile::getPreVersionName(), "3.0");

  for (const char* reply : {R"({"ret":7})", "<html>"}) {
    replies["client_ver"] = reply;
    ASSERT_TRUE(check());
    EXPECT_FALSE(updater->isChecked());
  }
}

TEST_F(UpdaterTest, FetchesThePackageOnceAndInstallsIt) {
  std::string digest = MD5(package);
  // The service may write the digest in capitals. It has to match all the same, and the file name
  // keeps the spelling it was given.
  digest[0] = static_cast<char>(std::toupper(digest[0]));
  offer(R"("ver":301,"md5":")" + digest + "\"");
  // Lies there as the package of another version would, and has to be gone once the new one has
  // arrived.
  files::write(GetTempDirtory() + "norvaclient2-client.apk-0123.apk", "of another version");
  // The outer wait listens before the check begins, so a download that ends while the check is
  // still awaited isn't missed.
  ASSERT_TRUE(waitForEvent(events::updater_event_downloadfinish, [this] { check(); }));
  EXPECT_TRUE(updater->isDownloadFinish());
  EXPECT_EQ(updater->getDownloadProgress(), 1);
  EXPECT_THAT(packages(), ElementsAre("norvaclient2-client.apk-" + digest + ".apk"));
  updater->setup();
  EXPECT_THAT(stage.calls, ElementsAre(EndsWith(digest + ".apk")));

  // The second check finds the package in the folder and reports it as finished, with no second
  // request to the server.
  ASSERT_TRUE(waitForEvent(events::updater_event_downloadfinish, [this] { check(); }));
  EXPECT_EQ(queries("/client.apk").size(), 1u);
}

TEST_F(UpdaterTest, APackageThatHasChangedSinceItArrivedIsNotInstalled) {
  offer(R"("ver":301,"md5":")" + MD5(package) + "\"");
  ASSERT_TRUE(waitForEvent(events::updater_event_downloadfinish, [this] { check(); }));
  // As long as the real package, so the size gives nothing away and the content has to be compared
  // again before installing.
  files::write(GetTempDirtory() + packages().front(), std::string(package.size(), 'x'));
  updater->setup();
  EXPECT_THAT(stage.calls, IsEmpty());
}

TEST_F(UpdaterTest, APackageOfUnknownLengthIsFinishedToo) {
  const LocalServer files([](const LocalServer::Request&) -> LocalServer::Reply {
    // In chunks: the length in hexadecimal, 13a3 for 5027 bytes, then the data, then a chunk of
    // length zero as the end. No header tells the whole length.
    return {.body = sf("%x\r\n%s\r\n0\r\n\r\n", static_cast<int>(package.size()), package),
            .headers = {{"Transfer-Encoding", "chunked"}}};
  });
  replies["client_ver"] = R"({"ret":0,"ver":{"latest":{"ver":301,"url":")" + files.url() + R"(/v1.2/client"}}})";
  ASSERT_TRUE(waitForEvent(events::updater_event_downloadfinish, [this] { check(); }));
  EXPECT_TRUE(updater->isDownloadFinish());
  // The dot in the folder v1.2 is not taken for the start of an extension. Without a digest the
  // version completes the name.
  EXPECT_THAT(packages(), ElementsAre("norvaclient2-client-301"));
}

TEST_F(UpdaterTest, ALaterVersionUnderTheSameNameIsFetched) {
  for (const char* latest : {"301", "302"}) {
    offer(std::string(R"("ver":)") + latest);
    ASSERT_TRUE(waitForEvent(events::updater_event_downloadfinish, [this] { check(); }));
    // The address is the same for both, so the version in the name tells them apart, and the
    // package of 301 is gone after 302.
    EXPECT_THAT(packages(), ElementsAre("norvaclient2-client.apk-" + std::string(latest) + ".apk"));
  }
  EXPECT_EQ(queries("/client.apk").size(), 2u);
}

/// Its server's answers break off half way, as the line does.
class BrokenDownloadTest : public UpdaterTest {
 protected:
  // The most that one answer carries. The 5027 bytes of the package therefore take two: 3000 and
  // then 2027.
  static constexpr size_t half = 3000;

  BrokenDownloadTest() {
    replies["client_ver"] = R"({"ret":0,"ver":{"latest":{"ver":301,"url":")" + files.url() + R"(/client.apk"}}})";
    check();
    // The tests of this fixture begin with the first half received and the connection broken.
    EXPECT_TRUE(waitForRequests(1));
  }
  bool waitForRequests(size_t count) {
    const bool came = stage.runUntil([&] { return files.requests().size() == count; });
    std::this_thread::sleep_for(
        std::chrono::milliseconds(200));  // its answer arrives, and for the client no time passes
    stage.run();
    return came;
  }
  /// Each after its pause in seconds.
  void expectTries(const std::vector<int>& pauses) {
    for (const int pause : pauses) {
      const size_t before = files.requests().size();
      // Stops 0.2 seconds short of the pause to show that the next request doesn't come early.
      stage.run(pause - 0.2);
      EXPECT_EQ(files.requests().size(), before);
      ASSERT_TRUE(waitForRequests(before + 1));
    }
  }
  std::vector<size_t> asked() const {
    std::vector<size_t> from;
    for (const auto& request : files.requests()) from.push_back(request.from);
    return from;
  }

  // This and the two below are used by the server's answers, so they are declared before it and
  // outlive it.
  std::string content = package;
  std::atomic<int> version = 1;
  std::atomic<bool> isDown = false;
  LocalServer files{[this](const LocalServer::Request& request) -> LocalServer::Reply {
    if (isDown) return {.hangsUp = true};
    const std::string tag = sf("\"%d\"", version.load());
    // Goes on from the requested place only if the client's half is of the current version;
    // otherwise the file is sent from its start.
    const size_t from = request.ifRange == tag ? request.from : 0;
    LocalServer::Reply reply{.body = content.substr(from, half), .status = from > 0 ? 206 : 200};
    // The length announces all that is left, 5027 bytes at first, although the body holds 3000.
    // That is how the client can tell that the answer broke off.
    reply.headers = {{"ETag", tag}, {"Content-Length", std::to_string(content.size() - from)}, {"Connection", "close"}};
    if (from > 0)
      reply.headers.emplace_back("Content-Range", sf("bytes %zu-%zu/%zu", from, content.size() - 1, content.size()));
    return reply;
  }};
};

TEST_F(BrokenDownloadTest, GoesOnWhereItWas) {
  // 3000 of 5027 bytes are 0.597.
  EXPECT_NEAR(updater->getDownloadProgress(), 0.6, 0.01);
  expectTries({1});
  EXPECT_THAT(asked(), ElementsAre(0, half));
  EXPECT_TRUE(stage.runUntil([this] { return updater->isDownloadFinish(); }));
}

TEST_F(BrokenDownloadTest, BeginsAnewWithAnotherFile) {
  std::replace(content.begin() + 100, content.end(), 'x', 'y');  // behind what makes it a package
  version = 2;
  // The second request still asks for byte 3000 of the old file and gets the new one from its
  // start. The old half is dropped, the third request begins at 0 and the fourth brings the rest.
  expectTries({1, 2, 4});
  EXPECT_THAT(asked(), ElementsAre(0, half, 0, half));
  ASSERT_TRUE(stage.runUntil([this] { return updater->isDownloadFinish(); }));
  EXPECT_EQ(files::read(GetTempDirtory() + packages().front()), content);
}

TEST_F(BrokenDownloadTest, IsGivenUpAfterHalfAMinuteWithoutNews) {
  isDown = true;
  const Heard failed(events::updater_event_downloadfailed);
  // The pauses double up to 8 seconds. These make 23 seconds without a failure; the next 8 bring
  // it to 31, and the download is given up.
  expectTries({1, 2, 4, 8, 8});
  EXPECT_EQ(failed.count, 0);
  expectTries({8});
  EXPECT_EQ(failed.count, 1);
  EXPECT_THAT(packages(), IsEmpty());
}

TEST_F(BrokenDownloadTest, DoesntGoOnByItselfOverTheMobileNetwork) {
  Global::setNetworkState(Global::NETWORK_MOBILE);
  // Two seconds are more than the first pause of one, so a retry would have shown among the
  // requests.
  EXPECT_TRUE(waitForEvent(events::updater_event_downloadfailed, [this] { stage.run(2); }));
  EXPECT_THAT(asked(), ElementsAre(0));
}

TEST_F(UpdaterTest, HandsNothingElseToTheInstaller) {
  // In turn: a content that doesn't match its digest, a web page, an archive without its end, and
  // a digest with a path in it, which matters because the digest becomes part of the file name.
  const struct {
    const char *digest, *content;
  } cases[] = {
      {"0123456789abcdef0123456789abcdef", "something else"},
      {"", "<html>404</html>"},
      {"", "PK\3\4 AndroidManifest.xml, cut short"},
      {"/../../outside", "something else"},
  };
  for (const auto& [digest, content] : cases) {
    SCOPED_TRACE(content);
    replies["/client.apk"] = content;
    offer(R"("ver":301,"md5":")" + std::string(digest) + "\"");
    EXPECT_TRUE(waitForEvent(events::updater_event_downloadfailed, [this] { check(); }));
    EXPECT_FALSE(updater->isDownloadFinish());
    EXPECT_EQ(updater->getDownloadProgress(), 0);
    // With no finished download this has to do nothing, as the empty list of calls shows after the
    // loop.
    updater->setup();
  }
  EXPECT_THAT(stage.calls, IsEmpty());

  // A failed download leaves nothing behind that would keep a good package from being accepted.
  replies["/client.apk"] = package;
  offer(R"("ver":301)");
  EXPECT_TRUE(waitForEvent(events::updater_event_downloadfinish, [this] { check(); }));
}

}  // namespace
