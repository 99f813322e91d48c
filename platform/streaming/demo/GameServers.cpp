/*
 * Runs a session for each game link and keeps the world's seats and the referee in step with it.
 * start() seats the account and makes the session, which comes back through the Venue methods;
 * these take the mutex shared with the lobby. The numbers in seated_ tell which visits still hold
 * their seat, so a visit that was replaced can't free the seat of its successor.
 */
#include "streaming/demo/GameServers.h"

#include "streaming/demo/World.h"
#include "streaming/demo/game/Session.h"

namespace DiriziDara::demo {

GameServers::GameServers(std::mutex& mutex, World& world, const std::map<int, std::shared_ptr<LobbyLink>>& users)
    : mutex_(mutex), world_(world), users_(users) {}

GameServers::~GameServers() {
  close();
}

void GameServers::setTill(Till till) {
  std::lock_guard lock(mutex_);
  till_ = std::move(till);
}

void GameServers::close() {
  std::vector<std::unique_ptr<Session>> ending;  // outside the lock, which their threads take
  std::lock_guard lock(mutex_);
  ending.swap(sessions_);
  till_ = {};
}

void GameServers::start(std::shared_ptr<GameLink> link, const GsConnect::Description& description) {
  std::lock_guard lock(mutex_);
  // An ended session stays in the list until the next start() or close().
  std::erase_if(sessions_, [](const auto& session) { return session->hasEnded(); });
  const int account = description.accountId;
  const auto mode = static_cast<Game_Mode>(description.gameMode);
  const Visit visit{account, world_.arrive(account, description.gameId, mode, description.observe == 1), ++visits_};
  for (const auto& session : sessions_) {
    if (session->visit.accountId != account || session->visit.gsId != visit.gsId) continue;
    // The number goes without freeSeat(), because the new visit uses the same server: departing
    // here would vacate the seat that it has just taken.
    seated_.erase(session->visit.number);
    session->link->lose({KickedReason::kSameAccountOnline, -1, ""});
  }
  seated_.insert(visit.number);
  if (mode == kModeBattle && description.observe != 1) referee.begin(account, world_.server(account).battleRoomType);
  link->answer(kStarted);
  // Venue is a private base, so the conversion has to happen in this class; make_unique couldn't
  // do it.
  Venue& venue = *this;
  sessions_.push_back(std::make_unique<Session>(std::move(link), description, visit, venue, till_));
}

void GameServers::request(GameLink& link, const GameRequest& request) {
  std::lock_guard lock(mutex_);
  for (const auto& session : sessions_) {
    if (session->link.get() != &link) continue;
    // Other requests are left to the session. A link without a session falls through the loop and
    // is ignored.
    if (!std::holds_alternative<game::Stop>(request)) return session->post(request);
    session->stop();
    return freeSeat(session->visit);  // at once: the next thing that the client asks the lobby counts on it
  }
}

LobbyLink* GameServers::lobbyOf(const Visit& visit) const {
  const auto user = users_.find(visit.accountId);
  return user != users_.end() ? user->second.get() : nullptr;
}

void GameServers::freeSeat(const Visit& visit) {
  // Makes a second call harmless: after a Stop has freed the seat, a later depart() of the same
  // visit finds no number and changes nothing.
  if (!seated_.erase(visit.number)) return;
  world_.depart(visit);
  referee.abandon(visit.accountId);
  if (LobbyLink* lobby = lobbyOf(visit)) lobby->send<I_NlsNotify::kAccountStatusChange>();
}

void GameServers::depart(const Visit& visit) {
  std::lock_guard lock(mutex_);
  freeSeat(visit);
}

std::vector<Occupant> GameServers::occupants(const Visit& visit) {
  std::lock_guard lock(mutex_);
  return world_.occupants(visit.gsId);
}

bool GameServers::changeSeat(const Visit& visit, int seat) {
  std::lock_guard lock(mutex_);
  return world_.changeSeat(visit, seat);
}

Venue::Refusal GameServers::kick(const Visit& visit, int accountId) {
  std::lock_guard lock(mutex_);
  return world_.kick(visit, accountId);
}

void GameServers::admitGuest(const Visit& visit) {
  std::lock_guard lock(mutex_);
  world_.admitGuest(visit);
}

void GameServers::tellTrialOver(const Visit& visit) {
  constexpr int kTrialOver = 6;
  std::lock_guard lock(mutex_);
  if (LobbyLink* lobby = lobbyOf(visit)) lobby->send<I_NlsNotify::kPush>({kTrialOver, "{}"});
}

bool GameServers::judgeBattle(const Visit& visit, int lead) {
  std::lock_guard lock(mutex_);
  // A visit without its seat doesn't reach the referee, so a replaced session can't decide its
  // successor's battle.
  return seated_.contains(visit.number) && referee.judge(visit.accountId, lead, lobbyOf(visit));
}

}  // namespace DiriziDara::demo
