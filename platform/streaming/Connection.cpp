/*
 * Keeps one current link to the service and replaces it safely while threads start, use and stop
 * it. The mutex guards the state but is released for waiting and joining, since a thread being
 * waited for may need it.
 */
#include "streaming/Connection.h"

#include "streaming/Service.h"

namespace DiriziDara {

void Connection::end() {
  std::vector<std::shared_ptr<Link>> links;
  {
    std::unique_lock lock(mutex_);
    stopped_ = true;
    if (link_) link_->close();
    // The wait gives the mutex back, which start() needs to lower starts_.
    startEnded_.wait(lock, [this] { return starts_ == 0; });
    links.swap(restarted_);
    if (link_) links.push_back(std::move(link_));
  }
  for (auto& link : links) link->thread_.end();
}

StartAnswer Connection::start(std::shared_ptr<Link> link, int timeoutMs, const std::function<void(Service&)>& open) {
  std::shared_ptr<Link> old;
  {
    std::lock_guard lock(mutex_);
    if (stopped_) return {};
    ++starts_;
    if (link_) link_->close();
    // From here on requests go to the new link; the old one is only kept for joining.
    old = std::exchange(link_, link);
    service_ = GetService();
    if (service_) {
      open(*service_);
    } else {
      link->answer(kUnreachable, "no service");
    }
  }
  const bool ended = !old || old->thread_.join();
  StartAnswer answer = link->wait(std::chrono::milliseconds(timeoutMs));

  std::lock_guard lock(mutex_);
  // A link whose thread couldn't be joined here is left for end().
  if (!ended) restarted_.push_back(std::move(old));
  --starts_;
  startEnded_.notify_all();
  return answer;
}

int Connection::request(const std::function<int(Service&, Link&)>& call) {
  std::lock_guard lock(mutex_);
  return link_ && link_->up() ? call(*service_, *link_) : -1;
}

void Connection::stop(const std::function<void(Service&, Link&)>& last) {
  std::lock_guard lock(mutex_);
  // With once_ set, a stop that comes before start() counts as well.
  stopped_ = stopped_ || once_;
  if (!link_) return;
  if (!link_->over()) last(*service_, *link_);
  link_->close();
}

}  // namespace DiriziDara
