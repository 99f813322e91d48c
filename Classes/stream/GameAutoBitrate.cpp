/*
 * Turns measured delays into automatic bitrate changes in two ways. Counts of very long delays
 * within a sliding window bring a large drop at once, while a weighted sum of the delays brings
 * small steps up or down. update does both under mutex_, which also covers the resets, and the
 * changes leave as events posted to the main thread.
 */
#include "stream/GameAutoBitrate.h"

#include "core/events/Core.h"
#include "core/events/Stream.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/StreamParameters.h"
#include "core/user/UserProfile.h"

namespace {

constexpr int64_t windowMilliseconds = 61'000;
constexpr int64_t stallMilliseconds = 1000;  // what one stall has held up arrives together
constexpr int slowLimit = 10'000;

/// Good delays earn a higher bitrate bit by bit, long ones lose it at once.
int weightOf(int delay) {
  // A long delay weighs its own length, so 101 samples of 100 pass the limit of 10000, while at -5
  // each it takes 2001 good ones. The cap keeps the sum from overflowing.
  if (delay >= 100) return std::min(delay, 1'000'000);
  if (delay >= 50 || delay < 15) return 0;
  return delay >= 30 && delay <= 35 ? -5 : -2;
}

/// Never under the lock: whoever hears of a change resets the counts.
template <class T>
void post(const EventOf<T>& event, T value) {
  postToMainThread([event, value = std::move(value)] { emit(event, value); });
}

}  // namespace

GameAutoBitrate::GameAutoBitrate(int displaySize)
    : displaySize_(displaySize),
      rate_(GetDisplaySizeBitrateRate(displaySize, 30)),
      debugLog_(UserProfile::getDebugLogPrint()) {
  on(listeners_, events::UserProfile_EventCuscomName, [this](std::string_view key) {
    const std::lock_guard lock(mutex_);
    if (key == UserProfile::OptionDebugLogPrint) debugLog_ = UserProfile::getDebugLogPrint();
  });
  on(listeners_, events::GAME_STANDARD_CHANGE_BITRATE, [this] {
    const std::lock_guard lock(mutex_);
    reset();
  });
}

void GameAutoBitrate::update(int delay) {
  const std::lock_guard lock(mutex_);
  const Counts before = counts_;
  const int64_t now = Clock::milliseconds();
  // After a fast change, delays are ignored for a second, so that one stall isn't punished twice.
  if (now < stallEnd_) return;
  samples_.push_back({delay, now});
  count(delay, 1);
  // Each sample is taken out of the count it went into. The loop can't empty the queue, since the
  // newest sample has an age of 0.
  for (; now - samples_.front().arrival >= windowMilliseconds; samples_.pop_front()) count(samples_.front().delay, -1);

  if (const int change = fastChange()) {
    LOG(ERROR) << "GameAutoBitrate FastChange " << change << " [" << log() << "]";
    post(events::scene::GAME_STANDARD_CHANGE_BITRATE, {.showTips = true, .automatic = true, .value = change});
    reset();
    stallEnd_ = now + stallMilliseconds;
  }
  counts_.slowSum += weightOf(delay);
  if (const int change = slowChange()) {
    LOG(ERROR) << "GameAutoBitrate SlowChange " << change << " [" << log() << "]";
    post(events::scene::GAME_STANDARD_CHANGE_BITRATE, {.automatic = true, .value = change});
    // The window stays, so the fast way goes on counting.
    counts_.slowSum = 0;
  }
  if (debugLog_ && counts_ != before) post(events::GAME_AUTO_BITRATE_DEBUG_INFO, log());
}

void GameAutoBitrate::count(int delay, int by) {
  // Each delay goes into one count only: 1200 raises count1000 but not count600, and 299 raises
  // none.
  if (delay >= 300) (delay >= 1000 ? counts_.count1000 : delay >= 600 ? counts_.count600 : counts_.count300) += by;
}

int GameAutoBitrate::fastChange() const {
  // The worst class is tested first. With a rate_ of 1.5, six delays of 600 or more give -1500.
  const float step = counts_.count1000 >= 3 ? -2000 : counts_.count600 >= 6 ? -1000 : counts_.count300 >= 12 ? -500 : 0;
  return static_cast<int>(step * rate_);
}

int GameAutoBitrate::slowChange() const {
  // A sum of exactly 10000 changes nothing yet.
  if (std::abs(counts_.slowSum) <= slowLimit) return 0;
  const bool down = counts_.slowSum > 0;
  switch (displaySize_) {
    case UserProfile::DISPLAY_900P:
      return down ? -300 : 300;
    case UserProfile::DISPLAY_576P:
      return down ? -100 : 150;
    case UserProfile::DISPLAY_480P:
      return down ? -150 : 100;
    default:
      return down ? -200 : 200;
  }
}

// Both must go together, or samples leaving the window later would push the counts below zero. The
// caller holds mutex_.
void GameAutoBitrate::reset() {
  samples_.clear();
  counts_ = {};
}

std::string GameAutoBitrate::getLog() const {
  const std::lock_guard lock(mutex_);
  return log();
}

// Takes no lock, because update calls it while holding mutex_; getLog is the way in from outside.
std::string GameAutoBitrate::log() const {
  return sf("%d(300) %d(600) %d(1000) %.2f(Rate) [%d]", counts_.count300, counts_.count600, counts_.count1000, rate_,
            counts_.slowSum);
}
