/*
 * Answers from texts_ while a reply is younger than three hours, and otherwise fetches it for
 * everybody who waits for that URL. The lock covers the lookup and the entry of the waiter
 * together, but neither the callback nor the transfer.
 */
#include "net/NetHttpCache.h"

#include <json/json.h>

#include "core/Global.h"
#include "net/http/HttpGet.h"
#include "protocol/Json.h"

namespace {

constexpr double goodFor = 3 * 60 * 60;

/// Neither a refusal nor the page with which a server in between excuses itself.
bool isGood(const std::string& text) {
  Json::Value reply;
  return ptc::parseJson(text, reply) && reply.isObject() && ptc::WEBPROTOCOL_JSON_TO_INT64(reply["ret"], "ret") == 0;
}

}  // namespace

NetHttpCache* NetHttpCache::getInstance() {
  static auto* instance = new NetHttpCache;  // other threads may still ask while the process ends
  return instance;
}

void NetHttpCache::Destroy() {
  NetHttpCache* self = getInstance();
  self->dropWaiters();
  std::lock_guard lock(self->mutex_);
  self->texts_.clear();
}

void NetHttpCache::Get(const std::string& url, long owner, Callback callback) {
  if (url.empty()) return;
  std::unique_lock lock(mutex_);
  if (const auto known = texts_.find(url); known != texts_.end() && known->second.age.elapsed() < goodFor) {
    // Copied, because once the lock is released another thread may replace or erase the entry.
    const std::string text = known->second.text;
    lock.unlock();
    return callback(0, text);
  }
  // When this gives false, no transfer is to be started for this request.
  if (!addWaiter(url, owner, std::move(callback))) return;
  lock.unlock();

  const auto finish = [this, url](int code, const std::string& text) {
    // A refusal still reaches those who wait, with code 0 and its text; it just isn't stored.
    if (code == 0 && isGood(text)) {
      std::lock_guard lock(mutex_);
      // Old replies are cleared out only here, when a new one comes in.
      std::erase_if(texts_, [](const auto& entry) { return entry.second.age.elapsed() >= goodFor; });
      texts_.insert_or_assign(url, Text{text, {}});
    }
    answer(url, code, text);
  };
  const auto transfer = HttpGet::create(url, finish, Global::HTTP_REQUEST_TIMEOUT);
  transfer->setRepeatable(true);
  transfer->async();
}

void NetHttpCache::Get(Lifetime& owner, const std::string& url, Callback callback) {
  if (!url.empty()) Get(url, reinterpret_cast<long>(&owner), bind(owner, url, std::move(callback)));
}
