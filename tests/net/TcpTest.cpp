/*
 * Tests TcpClient over a local socket pair and TcpServer over the loopback address. Small
 * subclasses record what the callbacks deliver in guarded or atomic fields, which the tests poll
 * or read afterwards. The client tests write, hang up or stay silent at the peer's end by hand.
 * The server tests connect to the address and port that Global holds, so they check what is
 * published as well as the listening itself.
 */
#include <arpa/inet.h>
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <chrono>

#include "core/ClientTest.h"
#include "core/Global.h"
#include "core/threads/Guarded.h"
#include "java/JavaHost.h"
#include "net/TcpClient.h"
#include "net/TcpServer.h"
#include "support/JavaCalls.h"
#include "support/LocalServer.h"

namespace {
struct Connection : TcpClient {
  ~Connection() override {
    // Stops while the fields below still exist; after this destructor they are gone, and a late
    // callback would write into them.
    if (isRunning()) stop();
  }
  // Reading and storing are two separate steps, which works because nothing but onRead() writes
  // this field.
  void onRead(const char* data, int length) override { received = received.get() + std::string(data, length); }
  void onDisconnect(int newResult) override {
    // Stored before the count goes up, so a test that has seen disconnects > 0 reads the result
    // that belongs to it.
    result = newResult;
    ++disconnects;
  }

  Guarded<std::string> received;
  // The 99 differs from the 0 that an orderly end reports, so a callback that never came can't
  // pass for one.
  std::atomic<int> result{99}, disconnects{0};
};

/// Both ends of a connection: the client's, and the plain socket of its peer.
struct Pair {
  Pair() {
    int ends[2];
    socketpair(AF_UNIX, SOCK_STREAM, 0, ends);
    peer = ends[0];
    socket = ends[1];
  }
  // Closes the peer's end only. The other end belongs to the client once start() has taken it, and
  // stop() closes it.
  ~Pair() { hangUp(); }
  void hangUp() {
    if (peer >= 0) close(peer);
    peer = -1;
  }
  // Blocks until the full length has come or the other end is closed. The text is shorter if the
  // stream ends early, and empty on an error, since recv() then returns -1.
  std::string read(size_t length) const {
    std::string text(length, '\0');
    text.resize(std::max<ssize_t>(0, recv(peer, text.data(), length, MSG_WAITALL)));
    return text;
  }
  // Asks about the descriptor's number, so the answer holds only while no other file has been
  // given the same one.
  bool isOpen() const { return fcntl(socket, F_GETFD) >= 0; }

  int peer, socket;
};

// Writes the frame's number and the current offset again and again, so lost, doubled or swapped
// bytes change the text. frame(3, 10) gives "3,0;3,4;3,".
std::string frame(int number, size_t length) {
  std::string text;
  while (text.size() < length) text += std::to_string(number) + "," + std::to_string(text.size()) + ";";
  return text.substr(0, length);
}
}  // namespace

TEST(TcpClient, SendsWholeFramesInOrderOrNothingOfThem) {
  Pair pair;
  Connection client;
  // One byte more than the longest frame that the loop below sends.
  const std::string tooLong(10'241, 'x');
  EXPECT_FALSE(client.write("early", 5));
  ASSERT_TRUE(client.start(pair.socket));
  EXPECT_FALSE(client.start(pair.socket)) << "has one already";
  EXPECT_FALSE(client.write(tooLong.data(), 10'241));

  // The peer does not read, so the socket and then the buffer fill up; each send takes a part only.
  std::string sent;
  // Counts refusals in a row. A hundred of them, a millisecond apart, mean that nothing drains any
  // more, while a single one may only have met a buffer about to empty.
  int refused = 0;
  // The number also rises after a refusal, so a refused frame is not tried again, and any part of
  // it that got out would spoil the comparison below.
  for (int i = 0; refused < 100; ++i) {
    const std::string text = frame(i, i % 2 ? 10'240 : 777);
    if (client.write(text.data(), static_cast<int>(text.size()))) {
      sent += text;
      refused = 0;
    } else {
      ++refused;
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
  }
  EXPECT_GT(sent.size(), 50'000u);
  // Compared inside EXPECT_TRUE, so a failure doesn't print both long texts. Reading everything
  // also empties the client's buffer, which makes room for the next write.
  EXPECT_TRUE(pair.read(sent.size()) == sent);
  EXPECT_TRUE(client.write("next", 4));
  EXPECT_EQ(pair.read(4), "next");
}

TEST(TcpClient, TellsOnceThatThePeerHasGone) {
  Pair pair;
  Connection client;
  client.start(pair.socket);
  send(pair.peer, "hello", 5, 0);
  // Hangs up right behind the data, so the client has to deliver "hello" before it reports the
  // end.
  pair.hangUp();
  EXPECT_TRUE(runUntil([&] { return client.disconnects > 0; }));
  EXPECT_EQ(client.received.get(), "hello");
  EXPECT_EQ(client.result, 0);

  client.write("to nobody", 9);  // must not end the process
  std::this_thread::sleep_for(std::chrono::milliseconds(20));
  EXPECT_TRUE(client.isRunning());
  EXPECT_TRUE(pair.isOpen()) << "its number could be another file's by the time of stop()";
  client.stop();
  EXPECT_FALSE(pair.isOpen());
  EXPECT_EQ(client.disconnects, 1);
  client.stop();

  // Declared after the client and therefore destroyed first: the peer hangs up while the client
  // still runs, and the client's destructor then stops it.
  Pair next;
  EXPECT_TRUE(client.start(next.socket));
}

TEST(TcpClient, StopsAtOnceWithASilentPeer) {
  Pair pair;
  Connection client;
  client.start(pair.socket);
  const auto start = std::chrono::steady_clock::now();
  client.stop();
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(10));
  EXPECT_EQ(client.disconnects, 0) << "nobody has gone";
  // The read returns empty only because stop() closed the client's end; with that end still open
  // it would block.
  EXPECT_EQ(pair.read(1), "") << "closed";
}

namespace {
struct Server : TcpServer {
  ~Server() override {
    // Comes before the look at accepted, so that a connection taken just before the stop is closed
    // as well.
    if (isRunning()) stop();
    if (accepted > 0) close(accepted);
  }
  void onConnect(int socket) override { accepted = socket; }

  std::atomic<int> accepted{0};
};

class TcpServerTest : public ClientTest {
 protected:
  void SetUp() override { setLocalAddress("127.0.0.1"); }
  void TearDown() override { JavaHost::getInstance().clear(); }
  // Tries the address and port currently in Global. Success shows only that somebody listens
  // there: the system completes a connection before the server accepts it, so a test must wait for
  // accepted separately.
  static bool connects() {
    const int socket = ::socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(Global::getHelperPort());
    inet_pton(AF_INET, Global::getHelperAddress().c_str(), &address.sin_addr);
    const bool connected = connect(socket, reinterpret_cast<sockaddr*>(&address), sizeof address) == 0;
    close(socket);
    return connected;
  }
};
}  // namespace

TEST_F(TcpServerTest, ListensWhereItSays) {
  Server server;
  ASSERT_TRUE(server.start());
  const int port = Global::getHelperPort();
  EXPECT_TRUE(server.start()) << "listens already";
  EXPECT_EQ(Global::getHelperPort(), port);
  EXPECT_TRUE(connects());
  EXPECT_TRUE(::runUntil([&] { return server.accepted > 0; }));
  server.stop();
  EXPECT_FALSE(server.isRunning());
  EXPECT_FALSE(connects());
  EXPECT_TRUE(server.start());
  EXPECT_TRUE(connects());
}

TEST_F(TcpServerTest, PublishesNothingWithoutAnAddress) {
  // A marker that a failing start() must leave as it is; the last line of the test checks it.
  Global::setHelperPort(1);
  // No address at all, one from a range reserved for documentation, which this machine should not
  // have, and a text that is no address.
  for (const char* address : {"", "192.0.2.1", "nonsense"}) {
    setLocalAddress(address);
    Server server;
    EXPECT_FALSE(server.start()) << address;
    EXPECT_FALSE(server.isRunning());
  }
  EXPECT_EQ(Global::getHelperPort(), 1);
}
