/*
 * Runs the HTTP classes against local servers: plain requests, posts, uploads and downloads to a
 * file. A transfer is created, handed to the worker of HttpThread by async and ends in one
 * callback, which is delivered when the main thread runs its posted work. That is why the tests
 * wait with runUntil or call runPosted. ClientInfo holds the settings that all transfers share,
 * and each test starts with them reset. Much of the code checks what must not happen: a second
 * request, a late callback or a file left half written.
 */
#include <curl/curl.h>
#include <dlfcn.h>
#include <gmock/gmock.h>
#include <netdb.h>
#include <netinet/in.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <filesystem>
#include <fstream>
#include <map>
#include <set>

#include "base/MainThread.h"
#include "core/Global.h"
#include "net/http/Address.h"
#include "net/http/ClientInfo.h"
#include "net/http/HeadFileUpload.h"
#include "net/http/HttpFileDown.h"
#include "net/http/HttpGet.h"
#include "net/http/HttpPost.h"
#include "net/http/HttpThread.h"
#include "net/http/ServiceTime.h"
#include "support/LocalServer.h"

using engine::RefPtr;
using namespace testing;
using namespace std::chrono_literals;

// Set by the test and read by whichever thread looks up a name, hence atomic.
static std::atomic<bool> isNameServerSilent = false;

/// In place of the system's, for libcurl, too: no name server knows this name, and a silent one doesn't even say so.
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* hints, addrinfo** found) {
  // RTLD_NEXT finds the definition behind this one, the system's own. Looking it up by the plain
  // name could lead back here and never end.
  static const auto system = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
  // The name may be null by getaddrinfo's rules, so this is tested before the comparison reads it.
  if (!name || name != std::string_view("lost.test")) return system(name, service, hints, found);
  while (isNameServerSilent) std::this_thread::sleep_for(1ms);
  return EAI_NONAME;
}

namespace {
// Gives each test a fresh worker and default settings. Files are made in a folder that goes with
// the test.
class Transfers : public Test {
 protected:
  void SetUp() override {
    // Gets rid of work that was posted before this test, so that it can't run in the middle of it.
    engine::runPosted();
    HttpThread::getInstance();
  }
  void TearDown() override {
    // The worker ends before the posted work is thrown away, as it could otherwise post more. The
    // settings and the folder follow once no transfer can use them.
    HttpThread::Destroy();
    engine::discardPosted();
    ClientInfo::get() = {};
    std::filesystem::remove_all(folder_);
  }

  struct Result {
    int calls = 0, code = 0;
    bool sent = false;
    std::string text;
    // The callback writes to this very object, so the Result has to stay where it is until the
    // call has come or can't come any more.
    auto callback() {
      return [this](int newCode, const std::string& newText) {
        ++calls;
        code = newCode;
        text = newText;
      };
    }
  };
  // The timeout is in milliseconds. wasSent is read after the end, when it tells whether the
  // request got as far as a server.
  Result get(const std::string& url, int timeout = 10'000) {
    Result result;
    const auto transfer = HttpGet::create(url, result.callback(), timeout);
    transfer->async();
    EXPECT_TRUE(runUntil([&] { return result.calls > 0; })) << url;
    result.sent = transfer->wasSent();
    return result;
  }

  // Creates the folder but not the file; the path alone is returned.
  std::string file(const std::string& name) {
    std::filesystem::create_directories(folder_);
    return folder_ / name;
  }
  static std::string read(const std::string& path) {
    std::ifstream stream(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(stream), {}};
  }

  // The process number keeps test programs that run at the same time out of each other's files.
  std::filesystem::path folder_ = std::filesystem::temp_directory_path() / ("norva-net-" + std::to_string(getpid()));
};

// Compares beginnings, since a GET gets further parameters behind its question mark. "/cut"
// announces 8 bytes, sends 4 and closes, which the client must recognize as a partial file.
LocalServer::Reply manyReplies(const LocalServer::Request& request) {
  const auto is = [&](const char* path) { return request.uri.starts_with(path); };
  if (is("/missing")) return {.body = "none", .status = 404};
  if (is("/broken")) return {.body = "oops", .status = 500};
  if (is("/moved")) return {.status = 302, .headers = {{"Location", "/here?"}}};
  if (is("/circle")) return {.status = 302, .headers = {{"Location", "/circle?"}}};
  if (is("/file")) return {.status = 302, .headers = {{"Location", "file:///etc/hostname"}}};
  if (is("/cut")) return {.body = "half", .headers = {{"Content-Length", "8"}, {"Connection", "close"}}};
  if (is("/stalls")) return {.never = true};
  if (is("/long")) return {.body = std::string(1'000'000, 'x')};
  return {.body = "hello"};
}
}  // namespace

TEST_F(Transfers, EveryEndReachesTheCallback) {
  LocalServer server(manyReplies);
  // code is libcurl's result, not the HTTP status: 404 and 500 are successes whose body is passed
  // on. A cut reply gives an error together with the text that came. sent is false where no
  // request left the client. The redirect to a file fails, too, but only after a first request was
  // answered.
  const struct {
    std::string url;
    int code;
    const char* body;
    int timeout = 10'000;
    bool sent = true;
  } cases[] = {
      {server.url() + "/?", CURLE_OK, "hello"},
      {server.url() + "/missing?", CURLE_OK, "none"},
      {server.url() + "/broken?", CURLE_OK, "oops"},
      {server.url() + "/moved?", CURLE_OK, "hello"},
      {server.url() + "/circle?", CURLE_TOO_MANY_REDIRECTS, ""},
      {server.url() + "/file?", CURLE_UNSUPPORTED_PROTOCOL, ""},
      {"file:///etc/hostname?", CURLE_UNSUPPORTED_PROTOCOL, "", 10'000, false},
      {server.url() + "/cut?", CURLE_PARTIAL_FILE, "half"},
      {server.url() + "/stalls?", CURLE_OPERATION_TIMEDOUT, "", 200},
      {"http://127.0.0.1:1/?", CURLE_COULDNT_CONNECT, "", 10'000, false},
  };
  for (const auto& [url, code, body, timeout, sent] : cases) {
    const Result result = get(url, timeout);
    EXPECT_EQ(result.code, code) << url;
    EXPECT_EQ(result.text, body) << url;
    EXPECT_EQ(result.sent, sent) << url;
  }
}

TEST_F(Transfers, WhatSpendsArrivesOnceAlsoBehindARedirect) {
  LocalServer server([](const LocalServer::Request& request) -> LocalServer::Reply {
    if (request.uri.starts_with("/moved")) return {.status = 302, .headers = {{"Location", "/lost"}}};
    // Closes the connection without a reply. On a connection that was used before, libcurl takes
    // this for an idle one that has died and sends the request again by itself.
    return {.hangsUp = request.uri.starts_with("/lost")};
  });
  const auto reader = HttpGet::create(
      server.url() + "/warm?", [](int, const std::string&) {}, 0);
  reader->setRepeatable(true);
  reader->async();  // leaves a connection that could be taken again
  ASSERT_TRUE(runUntil([&] { return reader->wasSent(); }));
  // Not marked as repeatable, unlike the reader, so it must fail rather than be sent twice. If it
  // took the warm connection, "/lost" could show up twice in the list below.
  EXPECT_EQ(get(server.url() + "/moved?").code, CURLE_GOT_NOTHING);
  std::vector<std::string> arrived;
  for (const auto& request : server.requests()) arrived.push_back(request.uri);
  EXPECT_THAT(arrived, ElementsAre(StartsWith("/warm?"), StartsWith("/moved?"), "/lost"));
}

/// Its router has restarted: what was open stays silent, on both ends.
TEST_F(Transfers, AfterATimeOutAndOnAnotherNetworkNoOlderConnectionIsTakenAgain) {
  // Filled while all is well and only read once haveDied is set. From then on it tells the old
  // connections, which stay silent, from new ones, which are answered.
  std::set<int> connections;
  std::atomic<bool> haveDied = false;
  LocalServer server([&](const LocalServer::Request& request) -> LocalServer::Reply {
    if (!haveDied) connections.insert(request.connection);
    return {.never = connections.contains(request.connection) && haveDied};
  });
  const auto read = [&](size_t count) {
    std::vector<int> codes;
    for (size_t i = 0; i < count; ++i) {
      const auto reader = HttpGet::create(
          server.url() + "/?", [&](int code, const std::string&) { codes.push_back(code); }, 500);
      reader->setRepeatable(true);
      reader->async();
    }
    EXPECT_TRUE(runUntil([&] { return codes.size() == count; }));
    return codes;
  };
  // Twenty at once make the client open several connections. The next line insists on more than
  // one, as otherwise the time-out below would leave no old connection that could wrongly be taken
  // again.
  EXPECT_THAT(read(20), Each(CURLE_OK));
  ASSERT_GT(connections.size(), 1u);
  haveDied = true;
  EXPECT_THAT(read(1), ElementsAre(CURLE_OPERATION_TIMEDOUT));
  // One time-out has to be enough to give up all the old connections. If another of them were
  // used, one of these two would time out as well.
  for (int i = 0; i < 2; ++i) EXPECT_THAT(read(1), ElementsAre(CURLE_OK));
  const auto requests = server.requests();
  EXPECT_EQ(requests.back().connection, requests[requests.size() - 2].connection) << "the new one is kept";
  // This connection works, but it belongs to the network that was left, so the next request must
  // open another.
  Global::setNetworkState(Global::NETWORK_MOBILE);
  EXPECT_THAT(read(1), ElementsAre(CURLE_OK));
  EXPECT_NE(server.requests().back().connection, requests.back().connection);
}

TEST_F(Transfers, AServerThatCannotBeReachedEndsADownload) {
  // A download is given no time limit when it is created. What ends it is this longest silence,
  // shortened here so that the test doesn't have to wait.
  ClientInfo::get().longestSilence = 1;
  const int server = socket(AF_INET, SOCK_STREAM, 0);
  // Port 0 lets the system choose a free one, which getsockname reads back below.
  sockaddr_in address{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
  socklen_t size = sizeof address;
  auto* where = reinterpret_cast<sockaddr*>(&address);
  ASSERT_EQ(bind(server, where, size), 0);
  // With the shortest queue and nobody accepting, the one visitor takes up the room. Further
  // attempts to connect are neither accepted nor refused, so the client learns nothing.
  ASSERT_EQ(listen(server, 0), 0);
  ASSERT_EQ(getsockname(server, where, &size), 0);
  const int visitor = socket(AF_INET, SOCK_STREAM, 0);
  ASSERT_EQ(connect(visitor, where, size), 0);  // nobody else has room
  Result result;
  const std::string url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
  HttpFileDown::create(url, file("picture"), result.callback())->async();
  EXPECT_TRUE(runUntil([&] { return result.calls > 0; }));
  EXPECT_EQ(result.code, CURLE_OPERATION_TIMEDOUT);
  close(visitor);
  close(server);
}

TEST_F(Transfers, ANameThatIsLookedUpSlowlyHoldsUpNobodyElse) {
  LocalServer server(manyReplies);
  isNameServerSilent = true;
  // The time limit has to hold although the lookup itself doesn't return.
  EXPECT_EQ(get("http://lost.test/?", 100).code, CURLE_OPERATION_TIMEDOUT);
  // Asked while the other lookup still hangs. If the worker did its lookups itself, this request
  // would get stuck behind it.
  EXPECT_EQ(get(server.url() + "/?").text, "hello");
  // Lets the hanging lookup return; its loop has no other way out.
  isNameServerSilent = false;
}

TEST_F(Transfers, ADeadConnectionEndsADownload) {
  ClientInfo::get().longestSilence = 1;
  LocalServer server(manyReplies);
  Result result;
  // The server accepts the request and then sends nothing, unlike the one above, to which no
  // connection comes about.
  HttpFileDown::create(server.url() + "/stalls", file("picture"), result.callback())->async();
  EXPECT_TRUE(runUntil([&] { return result.calls > 0; }));
  EXPECT_EQ(result.code, CURLE_OPERATION_TIMEDOUT);
}

TEST_F(Transfers, ATextWithoutEndIsGivenUp) {
  LocalServer server([](const auto&) { return LocalServer::Reply{.body = std::string(40 << 20, 'x')}; });
  // The server offers 40 MiB. The client stops with a write error once its 32 MiB, 33,554,432
  // bytes, would be passed, and what it has kept by then may not be more than that.
  const Result result = get(server.url() + "/?", 0);
  EXPECT_EQ(result.code, CURLE_WRITE_ERROR);
  EXPECT_LE(result.text.size(), size_t{32} << 20);
}

TEST_F(Transfers, TrustsOnlyAValidCertificateOfThatHost) {
  const struct {
    const char* what;
    LocalServer::Certificate certificate;
    bool isTrusted;
    int code;
  } cases[] = {
      {"trusted", {file("good.pem")}, true, CURLE_OK},
      {"unknown", {file("unknown.pem")}, false, CURLE_PEER_FAILED_VERIFICATION},
      {"of another host", {file("other.pem"), "example.org"}, true, CURLE_PEER_FAILED_VERIFICATION},
      {"expired", {file("old.pem"), "127.0.0.1", true}, true, CURLE_PEER_FAILED_VERIFICATION},
  };
  for (const auto& [what, certificate, isTrusted, code] : cases) {
    LocalServer server(manyReplies, &certificate);
    ClientInfo::get().certificates = isTrusted ? certificate.file : "";
    EXPECT_EQ(get(server.url() + "/?").code, code) << what;
  }
}

TEST_F(Transfers, TwoHundredAtOnceFromManyThreads) {
  LocalServer server(manyReplies);
  // Needs no lock though four threads start requests, because the callbacks run on this thread,
  // inside runUntil and runPosted.
  std::map<int, int> calls;
  std::vector<std::thread> threads;
  for (int t = 0; t < 4; ++t)
    threads.emplace_back([&, t] {
      // Thread 0 takes the numbers 0 to 49, thread 3 those from 150 to 199, so that no number is
      // used twice.
      for (int i = t * 50; i < t * 50 + 50; ++i)
        HttpGet::create(
            server.url() + "/?", [&calls, i](int code, const std::string&) { calls[i] += code == 0; }, 10'000)
            ->async();
    });
  // A failed request also makes an entry, with the value 0. The size therefore counts the requests
  // that were answered, and the values checked below count the successes.
  EXPECT_TRUE(runUntil([&] { return calls.size() == 200; }));
  for (auto& thread : threads) thread.join();
  // Gives a second callback for the same request the chance to come, which would raise its value
  // to 2.
  engine::runPosted();
  EXPECT_THAT(calls, Each(Pair(_, 1)));
}

TEST_F(Transfers, NoCallbackAfterAStop) {
  LocalServer server(manyReplies);
  int calls = 0;
  const auto count = [&](int, const std::string&) { ++calls; };

  // The first of three moments for a stop: straight after the start, then while the server keeps
  // the client waiting, and last when the reply has come but its callback hasn't run.
  const auto atOnce = HttpGet::create(server.url() + "/?", count, 10'000);
  atOnce->async();
  atOnce->stop();

  const std::string path = file("stopped");
  const auto underWay = HttpFileDown::create(server.url() + "/stalls?", path, count);
  underWay->async();
  const auto finished = HttpGet::create(server.url() + "/finished?", count, 10'000);
  finished->async();
  while (server.requests().size() < 2) std::this_thread::sleep_for(1ms);
  std::this_thread::sleep_for(50ms);  // its completion waits for the main thread by now
  underWay->stop();
  finished->stop();

  // Runs the main thread's work until a later request is through, so a callback left over from the
  // stopped ones would have been called by then.
  const Result last = get(server.url() + "/?");
  EXPECT_EQ(last.calls, 1);
  EXPECT_EQ(calls, 0);
  // One reference is the test's own. Any more would mean that the worker still holds a transfer
  // that was stopped.
  for (const Http* request : {static_cast<Http*>(atOnce.get()), static_cast<Http*>(underWay.get())})
    EXPECT_EQ(request->getReferenceCount(), 1u);
  EXPECT_FALSE(std::filesystem::exists(path));
}

/// A node, for example, whose screen has been left.
TEST_F(Transfers, WhatAStoppedTransferHoldsEndsOnTheMainThread) {
  LocalServer server(manyReplies);
  constexpr int transfers = 300;
  std::atomic<int> ended = 0, endedElsewhere = 0;
  for (int i = 0; i < transfers; ++i) {
    // The pointer is null, but its deleter still runs when the last copy goes, and notes on which
    // thread that was. The copy in the callback stands for whatever a screen has captured there.
    const std::shared_ptr<void> held(nullptr, [&](void*) { ++(engine::isMainThread() ? ended : endedElsewhere); });
    const auto transfer = HttpGet::create(
        server.url() + "/?", [held](int, const std::string&) {}, 10'000);
    transfer->async();
    // The worker may or may not have taken up the transfer by now. Repeating this 300 times meets
    // both cases.
    transfer->stop();
    // Running the posted work in every third round changes the order in which the two threads let
    // go.
    if (i % 3 == 0) engine::runPosted();
  }
  EXPECT_TRUE(runUntil([&] { return ended + endedElsewhere == transfers; }));
  EXPECT_EQ(endedElsewhere, 0);
}

TEST_F(Transfers, ShutDownEndsWhatIsUnderWayWithoutCallbacks) {
  LocalServer server(manyReplies);
  int calls = 0;
  const std::string path = file("partial");
  const auto text = HttpGet::create(
      server.url() + "/stalls?", [&](int, const std::string&) { ++calls; }, 10'000);
  text->async();
  // Nobody here keeps this transfer, so until its end it is held by the worker alone.
  HttpFileDown::create(server.url() + "/stalls?", path, [&](int, const std::string&) { ++calls; })->async();
  while (server.requests().size() < 2) std::this_thread::sleep_for(1ms);
  HttpThread::Destroy();
  // Whatever the worker posted while it ended is run here, and must not contain a callback.
  engine::runPosted();
  EXPECT_EQ(calls, 0);
  // The worker has let go of the transfer, so it ends with the test's own pointer.
  EXPECT_EQ(text->getReferenceCount(), 1u);
  EXPECT_FALSE(std::filesystem::exists(path));
  text->stop();  // a screen may end after the worker
}

TEST_F(Transfers, AnIdleClientUsesNoProcessorTime) {
  LocalServer server(manyReplies);
  get(server.url() + "/?");
  // Measures the whole process with all its threads, so a worker that keeps spinning shows up
  // although this thread sleeps.
  const auto used = [] {
    timespec time{};
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
  };
  const double before = used();
  std::this_thread::sleep_for(500ms);
  // At most 20 ms of the 500 may be used, 4 percent. A worker that polls without a pause would
  // come close to the full half second.
  EXPECT_LT(used() - before, 0.02);
}

TEST_F(Transfers, AddsDeviceAndLanguage) {
  LocalServer server(manyReplies);
  ClientInfo& client = ClientInfo::get();
  client.hardwareId = [] { return "hw1"; };
  // The English client decides first: with both set the language is "en", and "en-4wq" comes up
  // only when tibrexo stands alone. What was in the address stays in front.
  const struct {
    bool english, tibrexo;
    const char* uri;
  } cases[] = {{false, false, "/?a=1&hwdeviceid=hw1&language=zh"},
               {false, true, "/?a=1&hwdeviceid=hw1&language=en-4wq"},
               {true, true, "/?a=1&hwdeviceid=hw1&language=en"}};
  for (const auto& [english, tibrexo, uri] : cases) {
    // Both functions hold copies, since ClientInfo keeps them beyond this round of the loop.
    client.isEnglishClient = [english = english] { return english; };
    client.isTibrexo = [tibrexo = tibrexo] { return tibrexo; };
    get(server.url() + "/?a=1");
    EXPECT_EQ(server.requests().back().uri, uri);
  }
}

TEST_F(Transfers, ThePartnerChannelGoesThroughItsProxy) {
  LocalServer proxy(manyReplies);
  ClientInfo& client = ClientInfo::get();
  client.partnerProxy = proxy.url().substr(strlen("http://"));
  client.imageHost = "images.test";
  client.partnerImageHost = "partner.test";
  // This channel name is what switches the proxy and the other image host on.
  client.channelName = [] { return "norva_kelmorastudin_tv"; };
  Result result;
  HttpFileDown::create("http://images.test/a.png", file("a.png"), result.callback())->async();
  ASSERT_TRUE(runUntil([&] { return result.calls > 0; }));
  EXPECT_EQ(result.code, 0);
  // A proxy is sent the full address. The host in it has been exchanged, the path has not.
  EXPECT_EQ(proxy.requests().back().uri, "http://partner.test/a.png");
}

TEST_F(Transfers, ADownloadAsksOnlyTheServersThatItMay) {
  LocalServer other(manyReplies);
  LocalServer own([&](const LocalServer::Request& request) -> LocalServer::Reply {
    if (request.uri == "/moved") return {.status = 302, .headers = {{"Location", other.url() + "/a.png"}}};
    return {.body = "PICTURE"};
  });
  // The middle row starts at a permitted server and is sent on to the other one, so the check has
  // to be made again at each redirect and not just for the first address.
  for (const auto& [url, mayCome] :
       {std::pair{own.url() + "/a.png", true}, {own.url() + "/moved", false}, {other.url() + "/a.png", false}}) {
    Result result;
    const auto download = HttpFileDown::create(url, file("a.png"), result.callback());
    // Servers are named by host and port, in the form that serverOf returns, so two servers on the
    // same machine are told apart by their ports.
    download->setServers({serverOf(own.url())});
    download->async();
    ASSERT_TRUE(runUntil([&] { return result.calls > 0; }));
    EXPECT_EQ(result.code == 0, mayCome) << url;
  }
  // A failed download isn't enough: the forbidden server must not even have been asked.
  EXPECT_TRUE(other.requests().empty());
}

TEST(AddressTest, NamesTheServer) {
  // The host is written in small letters and a missing port is filled in from the scheme, 80 or
  // 443. What stands before the @ is a user name, so b.example is the server in the third row. An
  // address without a scheme, or one of a file, has no server and gives an empty text.
  const std::pair<const char*, const char*> cases[] = {{"http://A.example/x?b=http://c", "a.example:80"},
                                                       {"https://a.example", "a.example:443"},
                                                       {"http://own.example@b.example:81/", "b.example:81"},
                                                       {"http://[::1]:5/", "[::1]:5"},
                                                       {"file:///etc/passwd", ""},
                                                       {"a.example", ""},
                                                       {"", ""}};
  for (const auto& [url, server] : cases) EXPECT_EQ(serverOf(url), server) << url;
}

TEST_F(Transfers, PostsTheWholeBody) {
  LocalServer server(manyReplies);
  // The length is given because the body contains a zero byte: without it the string would end
  // after "a=1&b=", 6 bytes instead of 8.
  const std::string body("a=1&b=\0\xff", 8);
  Result result;
  HttpPost::create(server.url() + "/post", body, result.callback(), 10'000)->async();
  ASSERT_TRUE(runUntil([&] { return result.calls > 0; }));
  EXPECT_EQ(server.requests().back().body, body);
  // Compared as a whole: unlike a GET, a post gets no device or language added to its address.
  EXPECT_EQ(server.requests().back().uri, "/post");
}

/// The service has moved to another host, or to https.
TEST_F(Transfers, WhatIsSentArrivesBehindARedirect) {
  int status = 0;
  LocalServer server([&](const LocalServer::Request& request) -> LocalServer::Reply {
    if (request.uri.starts_with("/old")) return {.status = status, .headers = {{"Location", "/new"}}};
    return {};
  });
  const std::string picture = file("head.png");
  std::ofstream(picture) << "PICTURE";
  // Goes through 301, 302, 307 and 308: the step of 5 after 302 leaves out 303, which asks for a
  // GET without the body. After 301 and 302 libcurl by default turns a POST into a GET, so the
  // body arrives only if the client asks for it to be kept.
  for (status = 301; status <= 308; status += status == 302 ? 5 : 1) {
    Result post, upload;
    HttpPost::create(server.url() + "/old", "setting=1", post.callback(), 10'000)->async();
    ASSERT_TRUE(runUntil([&] { return post.calls > 0; }));
    EXPECT_EQ(server.requests().back().uri, "/new");
    EXPECT_EQ(server.requests().back().body, "setting=1") << status;
    HeadFileUpload::create(server.url() + "/old", picture, upload.callback())->async();
    ASSERT_TRUE(runUntil([&] { return upload.calls > 0; }));
    EXPECT_THAT(server.requests().back().body, HasSubstr("PICTURE")) << status;
  }
}

TEST_F(Transfers, WhatIsSentLeavesNoProtectedLine) {
  const LocalServer::Certificate certificate{file("good.pem")};
  LocalServer open(manyReplies);
  LocalServer server(
      [&](const LocalServer::Request&) -> LocalServer::Reply {
        // A 307 keeps method and body, so following it would send the upload's fields on without
        // encryption.
        return {.status = 307, .headers = {{"Location", open.url() + "/new"}}};
      },
      &certificate);
  // The certificate is accepted, so the failure below can come only from the redirect.
  ClientInfo::get().certificates = certificate.file;
  Result result;
  HeadFileUpload::create(server.url() + "/old", "", result.callback())->async();
  ASSERT_TRUE(runUntil([&] { return result.calls > 0; }));
  EXPECT_EQ(result.code, CURLE_UNSUPPORTED_PROTOCOL);
  EXPECT_THAT(open.requests(), IsEmpty());
}

TEST_F(Transfers, UploadsThePictureWithTheCredentials) {
  LocalServer server(manyReplies);
  ClientInfo& client = ClientInfo::get();
  client.loginToken = [] { return "token1"; };
  client.deviceId = [] { return "device1"; };
  client.newDeviceId = [] { return "new1"; };
  const std::string picture = file("head.png");
  std::ofstream(picture) << "PICTURE";

  Result result;
  const auto upload = [&](const std::string& path) {
    // Sets the count back to 0, or the wait below would end at once with the result of the
    // previous upload.
    result = {};
    HeadFileUpload::create(server.url() + "/up", path, result.callback())->async();
    EXPECT_TRUE(runUntil([&] { return result.calls > 0; }));
  };
  upload(picture);
  EXPECT_EQ(result.code, 0);
  // The fields must come in this order, with anything between them, line breaks included. The
  // picture goes under its bare file name; the folder it lies in isn't sent.
  EXPECT_THAT(server.requests().back().body,
              ContainsRegex("\"logintoken\"\r\n\r\ntoken1\r\n(.|\r|\n)*\"deviceid\"\r\n\r\ndevice1\r\n(.|\r|\n)*"
                            "\"device_uuid2\"\r\n\r\nnew1\r\n(.|\r|\n)*\"image_data\"; filename=\"head.png\"\r\n"
                            "Content-Type: application/octet-stream\r\n\r\nPICTURE\r\n"));
  // Without a path the upload still takes place, just without the picture's part.
  upload("");
  EXPECT_THAT(server.requests().back().body, Not(HasSubstr("image_data")));
  // A path that was given but leads to no file is an error, not an upload without a picture.
  upload(file("none.png"));
  EXPECT_NE(result.code, 0);
}

TEST_F(Transfers, TextsTellTheServicesTimeAndFilesDoNot) {
  // The start of 2002 in seconds since 1970. The server claims to be in 2001, so a time below this
  // mark shows that its date was taken over, and one above that it wasn't.
  constexpr int64_t year2002 = 1'009'843'200;
  std::string age = "0";  // fresh, through a cache
  LocalServer server([&age](const auto&) -> LocalServer::Reply {
    return {.headers = {{"Date", "Mon, 01 Jan 2001 00:00:00 GMT"}, {"Age", age}}};
  });
  Result result;
  HttpFileDown::create(server.url() + "/a.png", file("a.png"), result.callback())->async();
  ASSERT_TRUE(runUntil([&] { return result.calls > 0; }));
  EXPECT_GT(serviceTime(), year2002);
  // A reply that has lain in a cache for two hours carries an old date, so it must not set the
  // time.
  age = "7200";
  get(server.url() + "/?");
  EXPECT_GT(serviceTime(), year2002);
  age = "0";
  get(server.url() + "/?");
  EXPECT_LT(serviceTime(), year2002);
  get(LocalServer(manyReplies).url() + "/?");
  // The date of the last text counts, so a reply from another server puts the time right again.
  EXPECT_GT(serviceTime(), year2002);
}

TEST_F(Transfers, DownloadsWholeFilesOrNone) {
  LocalServer server(manyReplies);
  Result result;
  std::vector<float> fractions;
  const auto download = [&](const std::string& path, const std::string& uri) {
    result = {};
    const auto transfer = HttpFileDown::create(server.url() + uri, path, result.callback());
    transfer->setProgressFunc([&](int, int, float fraction) {
      // Progress comes in whole hundredths: a value such as 0.374 would differ from its rounded
      // self, 0.37.
      EXPECT_FLOAT_EQ(fraction, std::round(fraction * 100) / 100);
      fractions.push_back(fraction);
    });
    transfer->async();
    EXPECT_TRUE(runUntil([&] { return result.calls > 0; }));
    // The callback's text is the target path, after a failure as well as after a success.
    EXPECT_EQ(result.text, path);
    return result.code;
  };
  const std::string path = file("long");
  EXPECT_EQ(download(path, "/long"), 0);
  EXPECT_EQ(read(path), std::string(1'000'000, 'x'));
  // With less_equal as the order, two equal neighbours count as unsorted, so this demands that
  // every value is greater than the one before.
  EXPECT_TRUE(std::ranges::is_sorted(fractions, std::less_equal())) << "one call for each percent";
  EXPECT_EQ(fractions.back(), 1);

  fractions.clear();
  EXPECT_EQ(download(path, "/cut"), CURLE_PARTIAL_FILE);
  // The complete file of the first download lay at this path. A failed download leaves neither its
  // own part nor the older file.
  EXPECT_FALSE(std::filesystem::exists(path));
  EXPECT_EQ(download(file("no") + "/such/folder", "/long"), HttpFileDown::WRITE_FAILED);
  // /dev/full can be opened, but writing to it fails for lack of room. The five bytes of "hello"
  // may wait in a buffer until the file is closed, so the result of closing has to be checked
  // before success is reported.
  std::filesystem::create_symlink("/dev/full", file("full"));
  EXPECT_EQ(download(file("full"), "/"), HttpFileDown::WRITE_FAILED) << "the last bytes found no room";
}
