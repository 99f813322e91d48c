/*
 * Keeps the ordinary and the exclusive regions, and fetches them from the service. The lists are
 * guarded by one mutex and handed out as copies, so callers never hold a pointer into them. The
 * three ways to fetch, update(), load() and reload(), all end in take(), which replaces both lists
 * and then runs what waited for them. Those who wait are kept in a named node of the running
 * scene, so a later try can take them over.
 */
#include "lobby/Server.h"

#include <algorithm>

#include "core/entries/Input.h"
#include "core/user/SignOut.h"
#include "core/user/UserProfile.h"
#include "ui/ServerRequest.h"
#include "ui/focus/FocusManager.h"

Server* Server::getInstance() {
  // Never deleted, so it stays valid while the process ends; Destroy() only empties the lists.
  static auto* instance = new Server;
  return instance;
}

void Server::Destroy() {
  // This takes the mutex itself, so it comes before the lock below.
  getInstance()->SetExclusiveRegionArray({});
  std::lock_guard lock(getInstance()->mutex_);
  getInstance()->regions_.clear();
}

// --- The lists

template <class Regions>
static auto find(Regions& regions, int id) {
  // The pointer leads into the vector, so it holds only under the lock and until the list changes.
  // Hence the getters return copyOf() it.
  const auto found = std::ranges::find(regions, id, &ptc::Region::get_id);
  return found == regions.end() ? nullptr : &*found;
}

static std::optional<ptc::Region> copyOf(const ptc::Region* region) {
  return region ? std::optional(*region) : std::nullopt;
}

Server::Regions Server::GetRegionArray() const {
  std::lock_guard lock(mutex_);
  return regions_;
}

Server::Regions Server::GetExclusiveRegionArray() const {
  std::lock_guard lock(mutex_);
  return exclusiveRegions_;
}

std::optional<ptc::Region> Server::GetRegionByID(int id) const {
  std::lock_guard lock(mutex_);
  const ptc::Region* region = find(regions_, id);
  // An ordinary region goes before an exclusive one with the same id.
  return copyOf(region ? region : find(exclusiveRegions_, id));
}

std::optional<ptc::Region> Server::GetExclusiveRegionByID(int id) const {
  std::lock_guard lock(mutex_);
  return copyOf(find(exclusiveRegions_, id));
}

void Server::SetRegionArray(Regions regions) {
  // Read before the swap, after which the parameter holds the old list.
  std::optional<int> preselected;
  if (const auto found = std::ranges::find_if(regions, [](const auto& region) { return region.get_is_selected() > 0; });
      found != regions.end())
    preselected = found->get_id();
  {
    // The block ends the lock early, since GetRegionByID() below takes it again.
    std::lock_guard lock(mutex_);
    regions_.swap(regions);
  }
  if (preselected) UserProfile::setSelectServer(*preselected, false);
  const int selected = UserProfile::getSelectServer();
  if (selected < 0) return;
  const auto region = GetRegionByID(selected);
  // A selection lasts only while its region is known and its speed isn't below 0; otherwise it
  // becomes -1. The region preselected just above has to pass this too.
  if (!region || region->get_last_speed_test().get_kbps() < 0) UserProfile::setSelectServer(-1, true);
}

void Server::SetExclusiveRegionArray(Regions regions) {
  std::lock_guard lock(mutex_);
  exclusiveRegions_.swap(regions);
}

void Server::ModifyRegion(const ptc::Region& region) {
  std::lock_guard lock(mutex_);
  // Only the ordinary list is searched, and a region new to it is appended there.
  if (ptc::Region* known = find(regions_, region.get_id()))
    *known = region;
  else
    regions_.push_back(region);
}

void Server::SetRegionSpeedTest(int id, int kbps, int ping) {
  std::lock_guard lock(mutex_);
  ptc::Region* region = find(regions_, id);
  if (!region) region = find(exclusiveRegions_, id);
  if (!region) return;
  // A copy is changed and put back, so the test's other fields survive.
  auto test = region->get_last_speed_test();
  test.set_kbps(kbps);
  test.set_ping(ping);
  region->set_last_speed_test(test);
}

// --- The service

static ptc::region_list regionRequest() {
  ptc::region_list request;
  request.set_province_id(UserProfile::getRegionID());
  request.set_isp_id(UserProfile::getISPID());
  return request;
}

/// Where the user waits for the regions, or is asked whether to try again.
struct RegionWait : Node {
  static constexpr char name[] = "REGION_WAIT";
  std::vector<std::function<void()>> done;
};

/// Ends it, and gives what was to be done then. Who has closed the question wants nothing any more.
static std::vector<std::function<void()>> endRegionWait() {
  // The reference keeps the node alive after removeFromParent(), until its functions have been
  // moved out.
  const RefPtr<Node> wait(Director::getInstance().getRunningScene()->getChildByName(RegionWait::name));
  if (!wait) return {};
  // The waiting or retry dialog is the node's child, so a node without children means that the
  // user has closed it.
  const bool isWanted = !wait->getChildren().empty();
  wait->removeFromParent();
  FocusManager::ChangeFocus(FocusManager::GetFocusWidget());
  return isWanted ? std::move(static_cast<RegionWait*>(wait.get())->done) : std::vector<std::function<void()>>();
}

void Server::take(const ptc::region_list::response& reply) {
  // A refusal keeps the old lists and leaves the wait in place, with its functions not run.
  if (reply.get_ret() != 0) return UserProfile::setSelectServer(-1, true);
  SetRegionArray(reply.get_regions());
  SetExclusiveRegionArray(reply.get_engross_region());
  screens::reloadControllerLayouts();  // the user's, who may have had no lobby at the login
  // The old wait is gone before the first function runs, so one that calls update() again doesn't
  // meet it.
  for (const auto& done : endRegionWait()) done();
}

void Server::update(std::function<void()> done) {
  if (!GetRegionArray().empty()) return done();
  // Without a login the function is dropped, not kept for later.
  if (UserProfile::getLoginToken().empty()) return;
  auto* wait = make<RegionWait>();
  wait->setName(RegionWait::name);
  // Has to come before the new node joins the scene under the same name, or the search could find
  // that one. If two callers waited before, their functions now run ahead of this one.
  wait->done = endRegionWait();  // another network may serve better than the one of the last try
  wait->done.push_back(std::move(done));
  addUntilSignOut(wait);
  PerformHttpRequestInDialogWaiting(
      regionRequest(),
      [this](int, const std::string&, const auto* reply) {
        if (reply) take(*reply);
      },
      FAILURE_RETRY, wait);
}

void Server::load() {
  if (UserProfile::getLoginToken().empty()) return;
  // No dialog here: without a reply everything stays as it was. A good one also serves those who
  // wait in update().
  ptc::send(loginRequests(), regionRequest(), [this](int, const std::string&, const auto* reply) {
    if (reply) take(*reply);
  });
}

void Server::reload(Node* owner, std::function<void(const ServerFailure&)> done) {
  PerformHttpRequestInDialogWaiting(
      regionRequest(),
      [this, done = std::move(done)](int code, const std::string&, const auto* reply) {
        if (reply) take(*reply);
        // Runs after success and failure alike, and after take(), so the new lists are already in
        // place.
        done(serverRequest::endOf(code, reply));
      },
      FAILURE_SILENT, owner);
}
