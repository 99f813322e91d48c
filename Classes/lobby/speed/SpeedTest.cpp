/*
 * Measures how quickly a speed-test server answers and how fast it sends, over a web socket. Do()
 * connects, times three short exchanges and then one bulk transfer, both on the socket that
 * connect() opened. An empty optional from a phase means that the address has been switched to the
 * backup, and Do() connects and measures again from the ping on. Stop() only sets a shared flag,
 * which the phases look at between their blocking calls.
 */
#include "lobby/speed/SpeedTest.h"

#include <algorithm>
#include <optional>

#include "core/Global.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "core/threads/Timing.h"
#include "core/user/MyUser.h"
#include "net/WebSocketClient.h"

using namespace std::chrono_literals;

namespace {

constexpr auto connectLimit = 1000ms, readLimit = 500ms;
constexpr double pingLimit = 1, transferLimit = 15;  // seconds

/// A GTimer counts whole milliseconds only.
class Stopwatch {
 public:
  double seconds() const { return std::chrono::duration<double>(std::chrono::steady_clock::now() - start_).count(); }

 private:
  std::chrono::steady_clock::time_point start_ = std::chrono::steady_clock::now();
};

/// One call's way to the server. Its phases give nothing when the call is to start over on the backup address.
class Measurement {
 public:
  Measurement(std::string address, std::string backup, std::string port, const std::atomic<bool>& stopped)
      : address_(std::move(address)), backup_(std::move(backup)), port_(std::move(port)), stopped_(stopped) {}

  bool connect(int attempts) {
    // A failed attempt moves on to the backup at once, if there is one. With address A, backup B
    // and two attempts the order is A, B, then B twice more in its IPv6 form.
    for (const bool mapped : {false, true}) {
      for (int i = 0; i < attempts && !stopped_; ++i) {
        const std::string host = mapped ? IPv4ToIPv6(address_) : address_;
        LOG(INFO) << "SpeedTest::Do[Connect IP:" << host << ", port:" << port_ << "]";
        if (socket_.emplace().connect(host, port_, "/ws", connectLimit)) return true;
        if (!backup_.empty()) address_ = backup_;
      }
    }
    return false;
  }

  std::optional<int> ping() {
    constexpr int exchanges = 3, answerSize = 4;
    int sum = 0;
    for (int i = 0; i < exchanges; ++i) {
      const Stopwatch watch;
      if (stopped_ || !socket_->sendText("ping", readLimit)) return SpeedTest::NOT_MEASURED;
      for (int missing = answerSize; missing > 0;) {
        const int count = socket_->skip(missing, readLimit);
        if (count == WebSocketClient::BROKEN) return SpeedTest::NOT_MEASURED;
        // Checked after the read, so an answer completed too late counts as a timeout as well.
        // Each exchange has the full limit to itself.
        if (watch.seconds() > pingLimit) return turnToBackup() ? std::nullopt : std::optional(SpeedTest::NOT_MEASURED);
        if (stopped_) return SpeedTest::NOT_MEASURED;
        missing -= count;
      }
      // The running sum is cut to whole milliseconds: 20.6, 30.2 and 25.9 give 20, 50 and 75, and
      // so a ping of 25.
      sum = static_cast<int>(sum + watch.seconds() * 1000);
    }
    LOG(INFO) << "SpeedTest::Do[Ping => " << sum / exchanges << "]";
    return sum / exchanges;
  }

  std::optional<int> bandwidth(int width, int totalBytes, const SpeedTest::Progress& progress) {
    const std::string request = sf(R"({"bytes_per_sec":%d,"bytes_total":%d})", width * 131072, totalBytes);
    if (!socket_->sendText(request, readLimit)) return SpeedTest::NOT_MEASURED;
    const Stopwatch watch;
    double received = 0;
    for (int lastPercent = 0; lastPercent < 100;) {
      if (stopped_) return SpeedTest::NOT_MEASURED;
      const int count = socket_->skip(1024, readLimit);
      if (count == WebSocketClient::BROKEN) {
        // With a backup still untried, the bytes so far are dropped for a fresh start; otherwise
        // the rate is worked out from them.
        if (turnToBackup()) return std::nullopt;
        break;
      }
      received += count;
      const double seconds = watch.seconds();
      if (seconds >= transferLimit) break;
      // The larger share counts, so the progress moves on even over a slow line. A quarter of the
      // bytes after 7.5 of 15 seconds gives 50 percent.
      const int percent =
          static_cast<int>(std::min(1.0, std::max(received / totalBytes, seconds / transferLimit)) * 100);
      if (std::exchange(lastPercent, percent) != percent) progress(static_cast<float>(percent) / 100);
    }
    // 2097152 bytes in 2 seconds make 8192 kbps. Running into the time limit is no failure as long
    // as something has arrived.
    const int kbps = received > 0 ? static_cast<int>(received * 8 / 1024 / watch.seconds()) : SpeedTest::NOT_MEASURED;
    LOG(INFO) << "SpeedTest::Do[Bandwidth => " << kbps << "]";
    return kbps;
  }

 private:
  // True at most once, as address_ equals the backup from then on; this keeps Do() from starting
  // over without end.
  bool turnToBackup() {
    if (backup_.empty() || address_ == backup_) return false;
    LOG(WARNING) << "SpeedTest::Do[TIMEOUT_RETRY]";
    address_ = backup_;
    return true;
  }

  std::string address_;
  const std::string backup_, port_;
  const std::atomic<bool>& stopped_;
  std::optional<WebSocketClient> socket_;
};

}  // namespace

SpeedTest::SpeedTestResult SpeedTest::Do(const std::string& address, const std::string& backup, const std::string& port,
                                         DoType type, const Progress& progress) {
  const int width = MyUser::getFluxerLevel() > 0 ? Global::FLUXER_BAND_TEST_WIDTH : Global::NORMAL_BAND_TEST_WIDTH;
  return Do(width, bytesOf(width), address, backup, port, type, progress);
}

SpeedTest::SpeedTestResult SpeedTest::Do(int width, int totalBytes, const std::string& address,
                                         const std::string& backup, const std::string& port, DoType type,
                                         const Progress& progress) {
  LOG(INFO) << "SpeedTest::Do[Start]";
  ++running_;
  // One Stop() is meant for all measurements that are running, so only the last to leave clears
  // the flag, whichever return it takes.
  const AutoDestructBehavior atEnd([this] {
    if (--running_ == 0) stopped_ = false;  // the others are still to hear of it
    LOG(INFO) << "SpeedTest::Do[Exit]";
  });

  Measurement measurement(address, backup, port, stopped_);
  for (int attempts = 2; measurement.connect(attempts); attempts = 1) {
    LOG(INFO) << "SpeedTest::Do[connect success]";
    progress(0);
    if (type < PING_ONLY || type > PING_AND_BANDWIDTH) return {};
    const std::optional<int> ping = measurement.ping();
    if (!ping) continue;
    if (*ping < 0 || type == PING_ONLY) return {*ping, NOT_MEASURED};
    if (const std::optional<int> kbps = measurement.bandwidth(width, totalBytes, progress)) return {*ping, *kbps};
  }
  // Also the result when a stop keeps connect() from trying further.
  return {UNREACHABLE, UNREACHABLE};
}
