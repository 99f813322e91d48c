/*
 * Sends requests to a local server and compares what their callbacks get. The fixture points
 * ClientInfo at the server, whose lambda chooses each reply from body_, the flags and the
 * request's address. Callbacks and relogin add a line to events_, and runUntil() waits while they
 * arrive. So a test clears events_, sends, waits for a line and compares the whole list; where
 * something must stay silent, a later request's "0 0" marks the end of the wait.
 */
#include <curl/curl.h>
#include <glog/logging.h>
#include <gmock/gmock.h>

#include <semaphore>
#include <set>
#include <thread>

#include "base/MainThread.h"
#include "net/http/ClientInfo.h"
#include "net/http/HttpThread.h"
#include "protocol/AllProtocols.h"
#include "protocol/Send.h"
#include "support/LocalServer.h"

using namespace testing;

namespace {
class Requests : public Test {
 protected:
  // Work left over from earlier runs first, so that it can't add to this test's events. The
  // functions given to ClientInfo hold this fixture, so TearDown() has to take them away again.
  void SetUp() override {
    engine::runPosted();
    HttpThread::getInstance();
    ClientInfo& client = ClientInfo::get();
    client.webUrl = [this] { return server_.url(); };
    client.deviceId = [] { return "d1"; };
    client.loginToken = [this] { return token_; };
    client.relogin = [this](const std::string& message) { events_.push_back("relogin " + message); };
  }
  // The thread goes first, so that it can post nothing after the queue is emptied. What is still
  // posted may hold callbacks that use this fixture, and is dropped without being run.
  void TearDown() override {
    HttpThread::Destroy();
    engine::discardPosted();
    ClientInfo::get() = {};
  }

  /// Notes what the callback got: the code, and the reply's ret when there is one.
  template <class R>
  ptc::Callback<R> note() {
    return [this](int code, const std::string&, const typename R::response* reply) {
      EXPECT_TRUE(engine::isMainThread());
      // Code 0 with a reply whose ret is 5 gives "0 5"; an end without a reply gives the code
      // alone, such as "-5".
      events_.push_back(std::to_string(code) + (reply ? " " + std::to_string(reply->get_ret()) : ""));
    };
  }

  std::string body_ = R"({"ret":0})", token_ = "t1";
  std::vector<std::string> events_;
  // Three switches: with takesOnlyT2_ a request without the token t2 is refused with -1024,
  // "stall" in the address means no answer at all, and with hangsUp_ the connection closes without
  // one, except for the action "warm".
  LocalServer server_{[this](const LocalServer::Request& request) -> LocalServer::Reply {
    const bool isRefused = takesOnlyT2_ && request.uri.find("logintoken=t2") == std::string::npos;
    return {.body = isRefused ? R"({"ret":-1024,"msg":"again"})" : body_,
            .never = request.uri.find("stall") != std::string::npos,
            .hangsUp = request.uri.find("a=warm&") == std::string::npos && hangsUp_};
  }};
  std::atomic<bool> hangsUp_ = false, takesOnlyT2_ = false;
};

/// Its reply is being read for as long as the test wants.
struct SlowlyRead : ptc::get_gamelist {
  // Hides the from_json() of the real reply, so that perform<SlowlyRead>() reads through this one
  // and waits in the middle.
  struct response : get_gamelist::response {
    bool from_json(const std::string& text) {
      EXPECT_FALSE(engine::isMainThread());
      begun.release();
      goesOn.acquire();
      return get_gamelist::response::from_json(text);
    }
  };
  // Both start at 0, so each acquire() waits for the other thread's release(). A round takes back
  // what it gave, which lets the loop use them again. Reading stays blocked until the test
  // releases goesOn.
  inline static std::binary_semaphore begun{0}, goesOn{0};
};
}  // namespace

TEST_F(Requests, URLsHoldWhatIsSet) {
  ClientInfo::get().webUrl = [] { return "http://web"; };
  ptc::get_reddot_list dots;
  EXPECT_EQ(dots.getURL(), "http://web/api.php?");
  dots.set_a("get_reddot_list");
  EXPECT_EQ(dots.getURL(), "http://web/api.php?a=get_reddot_list");
  dots.set_m("Banner");
  dots.set_logintoken("a b&c=\xe4");
  dots.set_type(ptc::REDDOTTYPE_TASK);
  // The order is the request's own, not that of the calls: m was set after a but comes first.
  // Values appear here as they were set, without encoding.
  EXPECT_EQ(dots.getURL(), "http://web/api.php?m=Banner&a=get_reddot_list&type=5&logintoken=a b&c=\xe4");
  // A start value can be read but isn't in the URL until it is set, as the first URL above shows.
  EXPECT_EQ(ptc::get_reddot_list().get_type(), ptc::REDDOTTYPE_NEW_GAME);

  ptc::get_device_info device;
  device.set_controller(-1);
  device.set_ver(3);
  EXPECT_EQ(device.getURL(), "http://web/api.php?ver=3&controller=-1");
}

TEST_F(Requests, EveryEndReachesTheCallback) {
  // Code 0 means that a reply was read, whatever its ret. -5 stands for an answer that can't be
  // read, an empty one too. A ret of -1024 asks for a new login first and still reaches the
  // callback.
  const struct {
    const char* body;
    std::vector<std::string> events;
  } cases[] = {
      {R"({"ret":0,"games":[]})", {"0 0"}},
      {R"({"ret":5,"msg":"no"})", {"0 5"}},
      {R"({"ret":-1024,"msg":"again"})", {"relogin again", "0 -1024"}},
      {R"({"ret":0,"games":[1]})", {"-5"}},
      {"<html>", {"-5"}},
      {"", {"-5"}},
  };
  for (const auto& [body, events] : cases) {
    body_ = body;
    events_.clear();
    ptc::get_gamelist().perform(note<ptc::get_gamelist>(), 10'000);
    EXPECT_TRUE(runUntil([&, count = events.size()] { return events_.size() == count; })) << body;
    EXPECT_EQ(events_, events) << body;
  }
  events_.clear();
  // Nothing is expected to listen there, so curl's own error code reaches the callback, without a
  // reply.
  ClientInfo::get().webUrl = [] { return "http://127.0.0.1:1"; };
  ptc::get_gamelist().perform(note<ptc::get_gamelist>(), 10'000);
  EXPECT_TRUE(runUntil([&] { return !events_.empty(); }));
  EXPECT_THAT(events_, ElementsAre(std::to_string(CURLE_COULDNT_CONNECT)));
}

TEST_F(Requests, WorkFromOtherThreads) {
  constexpr size_t count = 50;
  // Only the sending happens on this thread. The callbacks run on the main thread, so events_
  // needs no lock.
  std::thread worker([&] {
    for (size_t i = 0; i < count; ++i) ptc::get_gamelist().perform(note<ptc::get_gamelist>(), 10'000);
  });
  EXPECT_TRUE(runUntil([&] { return events_.size() == count; }));
  worker.join();
  EXPECT_THAT(events_, Each("0 0"));
}

TEST_F(Requests, SendFillsTheRequestAndEndsWithItsOwner) {
  auto owner = std::make_unique<engine::Lifetime>();
  ptc::GetUserInfo user;
  user.set_account_ids("1,2");
  ptc::send(*owner, {"User", "get_users_info"}, user, note<ptc::GetUserInfo>());
  EXPECT_TRUE(runUntil([&] { return !events_.empty(); }));
  // send() has added m, a, the device and the login token; the caller had set only account_ids.
  EXPECT_EQ(server_.requests().back().uri,
            "/api.php?m=User&a=get_users_info&deviceid=d1&logintoken=t1&account_ids=1,2&hwdeviceid=&language=zh");

  events_.clear();
  // The first request never gets an answer, so the event that comes is the second's, and it frees
  // "page" although the first is still open.
  ptc::send(*owner, {"User", "stall"}, user, note<ptc::GetUserInfo>(), "page");
  ptc::send(*owner, {"User", "second"}, user, note<ptc::GetUserInfo>(), "page");
  EXPECT_TRUE(owner->isTaken("page"));
  EXPECT_TRUE(runUntil([&] { return !events_.empty(); }));
  EXPECT_FALSE(owner->isTaken("page"));

  // The callback may end its owner; what else the owner had sent stays silent.
  events_.clear();
  for (int i = 0; i < 2; ++i)
    ptc::send(*owner, {"User", "last"}, user, [&](int, const std::string&, const ptc::GetUserInfo::response*) {
      // The callback destroys the Lifetime that it was sent with and then goes on using its
      // captures, so these must outlive the owner.
      owner.reset();
      events_.push_back("ended");
    });
  EXPECT_TRUE(runUntil([&] { return !events_.empty(); }));
  ptc::get_gamelist().perform(note<ptc::get_gamelist>(), 10'000);  // by its reply the other one has come
  EXPECT_TRUE(runUntil([&] { return events_.back() == "0 0"; }));
  // A second "ended" would mean that a request had outlived its owner.
  EXPECT_THAT(events_, ElementsAre("ended", "0 0"));
}

TEST_F(Requests, AReplyThatIsStoppedWhileItIsReadNeverArrives) {
  for (const bool isStopped : {true, false}) {
    events_.clear();
    // Stands for a node that the callback holds.
    std::shared_ptr<void> node(this, [this](void*) {
      EXPECT_TRUE(engine::isMainThread());
      events_.push_back("node ended");
    });
    auto transfer = ptc::get_gamelist().perform<SlowlyRead>(
        [this, node](int, const std::string&, const SlowlyRead::response*) { events_.push_back("reply"); }, 10'000);
    // From here on the callback holds the last copy, so "node ended" tells when the callback
    // itself is destroyed.
    node.reset();
    // Waits until reading has begun, so that stop() comes after the answer has arrived but before
    // its callback.
    SlowlyRead::begun.acquire();
    if (isStopped) transfer->stop();
    // Letting go of the handle isn't stopping: in the second round the reply still arrives.
    transfer.reset();
    SlowlyRead::goesOn.release();
    ptc::get_gamelist().perform(note<ptc::get_gamelist>(), 10'000);
    EXPECT_TRUE(runUntil([&] { return !events_.empty() && events_.back() == "0 0"; }));
    if (isStopped)
      EXPECT_THAT(events_, ElementsAre("node ended", "0 0"));
    else
      EXPECT_THAT(events_, ElementsAre("reply", "node ended", "0 0"));
  }
}

TEST_F(Requests, ARefusedTokenCountsOnlyWhileItIsTheLogins) {
  takesOnlyT2_ = true;
  engine::Lifetime owner;
  // Sends with the token t1, which the server refuses, and changes the login's token before the
  // refusal is dealt with. With duringRenewal a TokenRenewal lives meanwhile, and the refusal has
  // to wait until it ends. Returns the events up to the callback's.
  const auto ask = [&](const auto& request, const std::string& newToken, bool duringRenewal) {
    events_.clear();
    token_ = "t1";
    auto renewal = duringRenewal ? std::make_unique<ptc::TokenRenewal>() : nullptr;
    const size_t before = server_.requests().size();
    ptc::send(owner, {"User", "ask"}, request, note<std::remove_cvref_t<decltype(request)>>());
    if (!duringRenewal) token_ = newToken;
    EXPECT_TRUE(runUntil([&] { return server_.requests().size() > before; }));
    if (duringRenewal) {
      // Turns the main loop 500 times with no event to wait for, so that a callback that came too
      // early would show.
      runUntil([rounds = 0]() mutable { return ++rounds > 500; });
      EXPECT_THAT(events_, IsEmpty()) << "the new token may be on its way";
      token_ = newToken;
      renewal.reset();
    }
    // "relogin again" comes before the callback's own line, so this waits for a line that starts
    // with code 0.
    EXPECT_TRUE(runUntil([&] { return !events_.empty() && events_.back().front() == '0'; }));
    return events_;
  };
  // What counts is the token at the time the refusal is handled. If it is now t2, a repeatable
  // request goes out again and gets ret 0. If it is empty, or the request may not be repeated, the
  // callback gets ret -1 and no login is asked for. If it is still t1, the login is renewed and
  // -1024 is passed on.
  for (const bool duringRenewal : {false, true}) {
    EXPECT_THAT(ask(ptc::get_gamelist(), "t2", duringRenewal), ElementsAre("0 0")) << "asked once more";
    EXPECT_THAT(ask(ptc::get_gamelist(), "", duringRenewal), ElementsAre("0 -1")) << "nobody is logged in";
    EXPECT_THAT(ask(ptc::purchase_chargepoint(), "t2", duringRenewal), ElementsAre("0 -1")) << "an ordinary failure";
    EXPECT_THAT(ask(ptc::get_gamelist(), "t1", duringRenewal), ElementsAre("relogin again", "0 -1024"));
  }
}

TEST_F(Requests, OnlyWhatReadsReachesTheServiceTwice) {
  hangsUp_ = true;
  engine::Lifetime owner;
  std::set<std::string> repeated;
  // An ASSERT in here leaves only this lambda, so the remaining requests are still tried.
  const auto lose = [&]<class R>(const char* name, R request) {
    // The connection that this one leaves open would be taken again.
    ptc::send(owner, {"any", "warm"}, ptc::hotplay(), note<ptc::hotplay>());
    // libcurl itself sends a request again when a connection that it reuses closes without a byte.
    // The answered "warm" request sets up that case before each type.
    ASSERT_TRUE(runUntil([&] { return !events_.empty(); }));
    events_.clear();
    const size_t before = server_.requests().size();
    ptc::send(owner, request, note<R>());
    ASSERT_TRUE(runUntil([&] { return !events_.empty(); }));
    EXPECT_THAT(events_, ElementsAre(std::to_string(CURLE_GOT_NOTHING))) << name;
    events_.clear();
    const size_t arrivals = server_.requests().size() - before;
    // Counts arrivals at the server, since the callback hears of one failure either way.
    EXPECT_EQ(arrivals, R::repeatable ? 2 : 1) << name;
    if (arrivals > 1) repeated.insert(name);
  };
#define REQUEST(TYPE) lose(#TYPE, ptc::TYPE());
#include "protocol/AllRequests.inc"
#undef REQUEST
  // Names that sound like reading, or like nothing at all.
  for (const char* giving : {"taskreward", "GetInviteReward", "GetVideoAdAward", "GetIdleGame", "HttpGetBase",
                             "get_alipay_json", "get_wxpay", "getQQpayOrderInfo", "Get_Order_Data", "sign_in",
                             "NinjaStoreRefresh", "PlayVideoAndGetCanThumb", "getverifycode", "GetVerifyCode"})
    EXPECT_FALSE(repeated.contains(giving)) << giving;
}

TEST_F(Requests, ForgottenEncodingChangesNoOtherField) {
  engine::Lifetime owner;
  ptc::get_device_info device;
  // Unencoded, the & would end the value and begin a second field named a. An existing %20 is
  // kept, while the lone % of "50%" becomes %25.
  device.set_model("x&a=other y");
  device.set_product("already%20encoded,1");
  device.set_type("50%");
  ptc::sendAsFilled(owner, device, note<ptc::get_device_info>());
  EXPECT_TRUE(runUntil([&] { return !events_.empty(); }));
  EXPECT_EQ(server_.requests().back().uri,
            "/api.php?model=x%26a%3Dother%20y&product=already%20encoded,1&type=50%25&hwdeviceid=&language=zh");
}

TEST_F(Requests, TheLogHoldsNoSecrets) {
  struct Sink : google::LogSink {
    std::string text;
    void send(google::LogSeverity, const char*, const char*, int, const tm*, const char* message,
              size_t size) override {
      text.append(message, size).append("\n");
    }
  } sink;
  google::AddLogSink(&sink);
  body_ = R"({"ret":0,"account_id":"7","user_info":{"device_info":{"login_token":"SECRET"}}})";
  ptc::user_login login;
  login.set_username("me");
  login.set_password("SECRET");
  login.perform(note<ptc::user_login>(), 10'000);
  EXPECT_TRUE(runUntil([&] { return !events_.empty(); }));
  // The sink is a local object, so it must be taken out before the test ends. Only EXPECTs stand
  // before this line, so a failure can't skip it.
  google::RemoveLogSink(&sink);
  // The password's place in the address is kept but its value is masked; the reply is logged with
  // its harmless members.
  EXPECT_THAT(sink.text, HasSubstr("HTTPGET:" + server_.url() + "/api.php?username=me&password=***&hwdeviceid="));
  EXPECT_THAT(sink.text, HasSubstr("HTTPGETRESULT:0, {\"ret\":0,\"account_id\":\"7\""));
  EXPECT_THAT(sink.text, Not(HasSubstr("SECRET")));
}
