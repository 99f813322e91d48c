#pragma once

#include <atomic>
#include <functional>
#include <string>

/// Measures ping and bandwidth against a region's speed-test server. A measurement blocks for up to about twenty
/// seconds; several threads may measure at once.
class SpeedTest {
 public:
  enum DoType : int { PING_ONLY = 0, AFTER_PING = 1, PING_AND_BANDWIDTH = 2 };  // the last two do the same
  static constexpr int NOT_MEASURED = -1, UNREACHABLE = -2;

  struct SpeedTestResult {
    int ping = NOT_MEASURED;  ///< in milliseconds
    int kbps = NOT_MEASURED;  ///< of 1024 bits
    bool operator==(const SpeedTestResult&) const = default;
  };
  /// From 0 to 1, on the measuring thread.
  using Progress = std::function<void(float)>;

  /// At the width that the user's streaming mode needs.
  SpeedTestResult Do(const std::string& address, const std::string& backup, const std::string& port, DoType type,
                     const Progress& progress);
  /// Asks for `totalBytes` at `width` Mbit/s.
  SpeedTestResult Do(int width, int totalBytes, const std::string& address, const std::string& backup,
                     const std::string& port, DoType type, const Progress& progress);
  /// What a second at this width brings.
  static constexpr int bytesOf(int width) { return width / 8 * 1024 * 1024; }

  /// Ends the measurements under way after their read or attempt to connect; without any, the next one. Any thread.
  void Stop() { stopped_ = true; }

 private:
  std::atomic<bool> stopped_ = false;
  std::atomic<int> running_ = 0;
};
