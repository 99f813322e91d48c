/*
 * Passes a share request to the host and brings the result back to the one completion that waits.
 * directShare() notes platform and completion before it calls the host; complete() posts the
 * result to the main thread.
 */
#include "java/Share.h"

#include <utility>

#include "base/MainThread.h"

namespace engine {

Share& Share::getInstance() {
  static auto* share = new Share;
  return *share;
}

void Share::setKeys(int platform, const std::string& id, const std::string& key) {
  accounts_[platform].id = id;
  accounts_[platform].key = key;
}

void Share::directShare(int platform, const std::string& text, const std::string& title, const std::string& link,
                        const std::string& picture, Completion done) {
  waitingPlatform_ = platform;
  waiting_ = std::move(done);
  if (host_)
    host_({platform, text, title, link, picture});
  else
    complete(platform, 0, "这台设备不能分享");
}

void Share::complete(int platform, int status, const std::string& text) {
  postToMainThread([this, platform, status, text] {
    if (platform != waitingPlatform_) return;  // a newer share took its place
    // Emptied before the call, so a completion may start a new share, and a repeated result finds
    // nothing to run.
    if (const Completion done = std::exchange(waiting_, nullptr)) done(platform, status, text);
  });
}

}  // namespace engine
