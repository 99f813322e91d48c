/*
 * Serves lobby requests from one simulated world, with a ticker thread that moves its time on. The
 * world, the links by account, the notices and the referee are shared under one mutex, which the
 * game servers use too. A request goes by its type to a Desk made for that request, which changes
 * the world and answers over the same link. What time brings about goes out through pass() and
 * sendNotices(), to those accounts that are linked at that moment.
 */
#include "streaming/demo/DemoService.h"

#include <algorithm>

namespace DiriziDara {

/// Serves the requests of one user, under the service's lock.
class DemoService::Desk {
 public:
  Desk(DemoService& service, int accountId, LobbyLink& link)
      : service_(service), world_(service.world_), accountId_(accountId), link_(link) {}

  void operator()(const lobby::AllRegionStatus&) { link_.send<I_NlsNotify::kAllRegionStatus>(world_.regions()); }
  void operator()(const lobby::RegionDetail& request) {
    link_.send<I_NlsNotify::kRegionDetail>(world_.regionDetail(request.regionId));
  }

  void operator()(const lobby::JoinQueue& request) {
    link_.send<I_NlsNotify::kJoinQueueResult>(result(world_.joinQueue(accountId_, request)));
    changed();
  }
  void operator()(const lobby::LeaveQueue& request) {
    world_.leaveQueue(accountId_, request.regionIds);
    // The answer is 0 even when the account stood in none of these queues, since leaving has no
    // way to fail.
    link_.send<I_NlsNotify::kLeaveQueueResult>(result(0));
    changed();
  }
  void operator()(const lobby::TellResult& request) {
    // A connected user keeps the seat without a deadline; with another result the seat is given up
    // at once.
    world_.startResult(accountId_, request.gsId, request.result == kConnected);
    changed();
  }

  void operator()(const lobby::RoomList& request) {
    link_.send<I_NlsNotify::kRoomList>(world_.rooms(request.regionId, request.gameId));
  }
  void operator()(const lobby::JoinRoom& request) {
    const auto [code, message] = result(world_.joinRoom(accountId_, request));
    NlsJoinRoomResult answer;
    answer.code = code;
    answer.message = message;
    answer.roomId = request.roomId;
    // After code 0 the account sits in the room, so server() finds its address. On a refusal these
    // fields keep their defaults.
    if (code == 0) {
      const NlsConnectGSInfo server = world_.server(accountId_);
      answer.gsId = server.gsId;
      answer.gsHost = server.gsHost;
      answer.tcpPort = server.tcpPort;
      answer.udpPort = server.udpPort;
      answer.gameId = server.gameId;
    }
    link_.send<I_NlsNotify::kJoinRoomResult>(answer);
    changed();
  }
  void operator()(const lobby::ChangeRoomName& request) {
    // The null pointer leaves the password as it is; the handler below does the reverse.
    const int code = world_.changeRoom(accountId_, request.roomId, &request.name, nullptr);
    link_.send<I_NlsNotify::kChangeRoomNameResult>(result(code));
  }
  void operator()(const lobby::ChangeRoomPasswd& request) {
    const int code = world_.changeRoom(accountId_, request.roomId, nullptr, &request.password);
    link_.send<I_NlsNotify::kChangeRoomPasswdResult>(result(code));
  }
  void operator()(const lobby::RoomInfo& request) {
    link_.send<I_NlsNotify::kRoomInfo>(world_.room(accountId_, request.roomId));
  }
  void operator()(const lobby::Chat& request) {
    const std::vector<int> members = world_.members(request.roomId);
    // Who neither plays nor watches there can't speak, and gets no answer. The list is empty for
    // an unknown room, which ends here too.
    if (std::ranges::find(members, accountId_) == members.end()) return;
    // The sender is a member and gets his own words back. Made-up members have no link and are
    // passed over.
    for (int member : members)
      if (const auto user = service_.users_.find(member); user != service_.users_.end())
        user->second->send<I_NlsNotify::kChat>({-1, accountId_, request.flag, request.text});
  }

  void operator()(const lobby::ObservableGames& request) {
    link_.send<I_NlsNotify::kObservableGames>(world_.observableGames(request.regionId, request.gameId));
  }
  void operator()(const lobby::ObserveGame& request) {
    const auto [code, message] = result(world_.watch(accountId_, request.gsId));
    link_.send<I_NlsNotify::kObserveGameResult>({code, message, world_.runningGames(accountId_).watchGs});
    changed();
  }
  void operator()(const lobby::RunningGame&) {
    link_.send<I_NlsNotify::kRunningGames>(world_.runningGames(accountId_));
  }
  void operator()(const lobby::AbandonGames& request) {
    AbandonGameResult answer{0, 0};
    // Becomes 1 if a seat was given up and 0 if there was none; a part that wasn't requested stays
    // 0 as well.
    if (request.running) answer.gameResult = world_.abandonGame(accountId_);
    if (request.watched) answer.observeResult = world_.abandonWatching(accountId_);
    link_.send<I_NlsNotify::kAbandonGameResult>(answer);
    changed();
  }

  void operator()(const lobby::EnterArenaHall&) { link_.send<I_NlsNotify::kArenaHallStatus>(world_.arenaHall()); }
  void operator()(const lobby::AccountStatus& request) {
    link_.send<I_NlsNotify::kAccountStatus>(world_.status(request.accountIds));
  }
  void operator()(const lobby::SpeedReport&) {
    NlsReportQXSpeedTestR answer;  // valid, and without advice
    answer.code = 0;
    link_.send<I_NlsNotify::kSpeedReportResult>(answer);
  }

  // Nothing answers these.
  void operator()(const lobby::NotifyRunningGame&) {}
  void operator()(const lobby::QuitArenaHall&) {}
  void operator()(const lobby::Stop&) {}

 private:
  // Follows the answer of a request that may have moved the account, so the client hears the
  // result first and then the new state.
  void changed() {
    link_.send<I_NlsNotify::kQueueInfo>(world_.queueInfo(accountId_));
    link_.send<I_NlsNotify::kAccountStatusChange>();
  }
  static ResultMessage result(int code) {
    static constexpr const char* kWords[] = {
        "",           "你已经在排队",     "你已经在游戏中", "房间或游戏已经结束", "房间密码不对",
        "没有空位了", "只有房主可以修改", "没有选择区域"};
    // The eight words belong to the codes 0 to 7, so kNoRegion has to be the last code. A code
    // outside that range would read past the table.
    static_assert(std::size(kWords) == demo::kNoRegion + 1);
    return {code, kWords[code]};
  }

  DemoService& service_;
  demo::World& world_;
  const int accountId_;
  LobbyLink& link_;
};

DemoService::DemoService(demo::Scenery scenery, Pace pace) : world_(std::move(scenery)), pace_(pace) {
  // Started in the body, when all members exist, because the thread uses them from its first tick.
  ticker_ = std::thread([this] {
    constexpr std::chrono::duration<double> kTick{0.1};
    // A hurried tick skips 2.9 s, and pass() below adds the ordinary 0.1 s: 3 s for queues and
    // notices in a tenth of a second, thirty times as fast.
    constexpr double kSkipped = 29 * kTick.count();
    std::unique_lock lock(mutex_);
    // The wait gives up the lock, so requests get in between two ticks. It returns true as soon as
    // end_ is set, which ends the loop without another tick.
    while (!ended_.wait_for(lock, kTick, [this] { return end_; })) {
      if (pace_ == Pace::kHurried) {
        world_.shortenWaits(kSkipped);
        // Deadlines move by 0.09 s while the clock moves by 0.1 s, so a held seat loses 0.01 s a
        // tick and lasts ten times as long.
        world_.holdSeatsLonger(0.9 * kTick.count());
        sendNotices(kSkipped);
      }
      if (pace_ != Pace::kStill) pass(kTick.count());
    }
  });
}

DemoService::~DemoService() {
  {
    std::lock_guard lock(mutex_);
    end_ = true;
  }
  ended_.notify_all();
  // Joined after the lock is released, since the ticker needs the mutex to wake up and see end_.
  // The members that it uses are destroyed after this.
  ticker_.join();
}

void DemoService::start(std::shared_ptr<LobbyLink> link, const NlsConnect::Description& description) {
  std::lock_guard lock(mutex_);
  world_.enter(description.accountId, description.nickname);
  // Answered before the move below, which leaves this pointer empty. A later link of the same
  // account takes the place of the earlier one.
  link->answer(kStarted);
  users_[description.accountId] = std::move(link);
}

int DemoService::request(LobbyLink& link, const LobbyRequest& request) {
  std::lock_guard lock(mutex_);
  // The link itself tells who is asking. One that a newer link of the account has replaced is no
  // longer found and gets -1.
  const auto user = std::ranges::find_if(users_, [&](const auto& entry) { return entry.second.get() == &link; });
  if (user == users_.end()) return -1;
  // Noted before the visit, so the team is kept even if the world refuses the queue.
  if (const auto* join = std::get_if<lobby::JoinQueue>(&request); join && !join->text3.empty())
    battleTeams_.push_back(join->text3);
  std::visit(Desk(*this, user->first, link), request);
  return 0;
}

std::vector<std::string> DemoService::takeBattleTeams() {
  std::lock_guard lock(mutex_);
  return std::exchange(battleTeams_, {});
}

void DemoService::setPace(Pace pace) {
  std::lock_guard lock(mutex_);
  pace_ = pace;
}

void DemoService::introduce(const demo::Scenery::Player& user) {
  std::lock_guard lock(mutex_);
  world_.describe(user);
}

void DemoService::push(int accountId, NlsNotify notice, double afterSeconds) {
  std::lock_guard lock(mutex_);
  notices_.push_back({afterSeconds, accountId, std::move(notice)});
  // Sends a notice without delay at once; for the others no time passes here.
  sendNotices(0);
}

void DemoService::setBattleResult(demo::Referee::Result result) {
  std::lock_guard lock(mutex_);
  gameServers_.referee.fixed = result;
}

void DemoService::describeBattles(std::function<std::string(demo::Referee::Result)> describe) {
  std::lock_guard lock(mutex_);
  gameServers_.referee.describe = std::move(describe);
}

demo::Referee::Result DemoService::takeBattleResult() {
  std::lock_guard lock(mutex_);
  return gameServers_.referee.takeResult();
}

void DemoService::playElsewhere(int accountId, int gameId, bool offerMove) {
  std::lock_guard lock(mutex_);
  // The game exists from here on even if the user isn't linked; the link matters for the message
  // alone.
  world_.playElsewhere(accountId, gameId);
  const auto user = users_.find(accountId);
  if (user == users_.end()) return;
  NlsRunningGames games = world_.runningGames(accountId);
  games.moveAllowed = offerMove;
  user->second->send<I_NlsNotify::kRunningGames>(games);
}

// A notice that falls due while its user has no link is dropped with the rest, not kept for his
// return.
void DemoService::sendNotices(double secondsPassed) {
  for (auto& [secondsLeft, accountId, notice] : notices_) {
    secondsLeft -= secondsPassed;
    const auto user = users_.find(accountId);
    if (secondsLeft <= 0 && user != users_.end()) user->second->send<I_NlsNotify::kPush>(notice);
  }
  std::erase_if(notices_, [](const Notice& notice) { return notice.secondsLeft <= 0; });
}

void DemoService::advance(double seconds) {
  std::lock_guard lock(mutex_);
  pass(seconds);
}

void DemoService::pass(double seconds) {
  sendNotices(seconds);
  gameServers_.referee.advance(seconds, users_);
  // The world has made all its changes before the first is reported, so the records below show the
  // state after the whole step.
  for (const auto& [accountId, kind] : world_.advance(seconds)) {
    const auto user = users_.find(accountId);
    if (user == users_.end()) continue;
    LobbyLink& link = *user->second;
    if (kind == demo::World::Change::kGotServer) link.send<I_NlsNotify::kGameServer>(world_.server(accountId));
    link.send<I_NlsNotify::kQueueInfo>(world_.queueInfo(accountId));
    // Moving up in a queue leaves the account's status as it was; getting or losing a seat changes
    // it.
    if (kind != demo::World::Change::kQueueMoved) link.send<I_NlsNotify::kAccountStatusChange>();
  }
}

}  // namespace DiriziDara
