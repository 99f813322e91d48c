#include "streaming/demo/game/Session.h"

#include <algorithm>
#include <utility>

#include "base/Clock.h"

namespace DiriziDara::demo {
namespace {

using namespace std::chrono_literals;
using engine::Clock;

constexpr double kGuestsComeAfter[] = {3, 10};  // seconds
constexpr int kCannotPay = 1, kSeatRefused = 4;

}  // namespace

Session::Session(std::shared_ptr<GameLink> link, const GsConnect::Description& description, Visit visit, Venue& venue,
                 Till till)
    : link(std::move(link)),
      visit(visit),
      description_(description),
      venue_(venue),
      till_(std::move(till)),
      broadcast_(*this->link, description),
      space_(visit.gsId),
      since_(Clock::seconds()),
      lastInput_(since_),
      thread_([this] { run(); }) {}

Session::~Session() {
  stop();
  thread_.join();
}

void Session::stop() {
  std::lock_guard lock(mutex_);
  stopping_ = true;
  wake_.notify_all();
}

void Session::post(const GameRequest& request) {
  std::lock_guard lock(mutex_);
  requests_.push_back(request);
}

// --- The frames

void Session::run() {
  link->send<I_GsNotify::kConnecting>();
  link->send<I_GsNotify::kConnected>();
  for (const int step : {1, 7}) link->send<I_GsNotify::kOnlineStep>({step});
  link->send<I_GsNotify::kVideoFormat>(broadcast_.settings().format);
  link->send<I_GsNotify::kOnline>();
  occupants_ = venue_.occupants(visit);
  sendPlayers();
  if (description_.payment == kPaymentTrial && ownSeat() >= 0 && description_.gameMode != kModeBattle)
    trialEnd_ = since_ + till_.trialSeconds(description_.gameId, description_.trialSerialId);

  auto last = Broadcast::Clock::now(), due = last, nextSecond = last + 1s;
  while (const auto requests = awaitFrame(due)) {
    followSeats();
    for (const GameRequest& request : *requests) {
      bytesFromClient_ += std::visit([](const auto& one) { return sizeof one; }, request);
      if (controls_.take(request)) lastInput_ = Clock::seconds();
      const auto serveIfKnown = [this](const auto& one) {
        if constexpr (requires { broadcast_.obey(one); }) broadcast_.obey(one);
        if constexpr (requires(Session & session) { session.serve(one); }) serve(one);
      };
      std::visit(serveIfKnown, request);
    }
    const auto now = Broadcast::Clock::now();
    playFrame(std::min(0.2f, std::chrono::duration<float>(now - std::exchange(last, now)).count()));
    if (now >= nextSecond) {
      nextSecond = now + 1s;
      everySecond();
    }
    due = std::max(due + 1'000'000us / broadcast_.settings().fps, now);  // late frames aren't made up for
  }
  noteEnd();
  venue_.depart(visit);
  ended_ = true;
}

std::optional<std::vector<GameRequest>> Session::awaitFrame(Broadcast::Clock::time_point due) {
  std::unique_lock lock(mutex_);
  if (wake_.wait_until(lock, due, [this] { return stopping_; }) || link->over()) return std::nullopt;
  return std::exchange(requests_, {});
}

void Session::noteEnd() {
  if (ownSeat() < 0) return;
  till_.notePlayed(description_.gameId);
  if (description_.gameMode == kModeSingleSaves || description_.gameMode == kModeRoomSaves)
    till_.keepSave(description_.gameId, description_.c19, static_cast<int>(Clock::seconds() - since_));
}

void Session::seatShips() {
  std::vector<int> seats;
  for (const Occupant& occupant : occupants_)
    if (occupant.seat >= 0) seats.push_back(occupant.seat);
  space_.setSeats(seats);
}

void Session::grant(Space::Power power, float seconds) {
  seatShips();  // it may be bought before the first frame on this seat
  space_.grant(ownSeat(), power, seconds);
}

void Session::playFrame(float seconds) {
  seatShips();
  controls_.setPictureSize(broadcast_.settings().width, broadcast_.settings().height);

  const int pilot = ownSeat();
  if (description_.gameMode == kModeBattle && pilot >= 0) {
    space_.easy = true;
    space_.scoring = venue_.judgeBattle(visit, space_.lead(pilot));
  }
  const Intent intent = controls_.nextFrame();
  const auto dazed = [&] { return space_.ships.contains(pilot) ? space_.ships.at(pilot).dazed : 0; };
  const float before = dazed();
  const std::vector<Noise> noises = space_.advance(seconds, pilot, intent);
  if ((dazed() > 1) != (before > 1)) {
    const int strength = dazed() > 1 ? 40000 : 0;
    link->send<I_GsNotify::kInputShock>({0, strength, strength});
  }

  if (!broadcast_.sendPicture([&](SpaceView& view) { return view.draw(space_, pilot, controls_, intent).data(); }))
    end(KickedReason::kNoVideoDevice);
  broadcast_.sendSound(seconds, noises);
}

void Session::everySecond() {
  broadcast_.sendStatistic(std::exchange(bytesFromClient_, 0));
  watchTrial();
  endItems();
  if (guests_ < std::ssize(kGuestsComeAfter) && space_.time >= kGuestsComeAfter[guests_]) {
    ++guests_;
    venue_.admitGuest(visit);
  }
  if (static_cast<int>(space_.time) % 5 == 0) sendPlayers();  // for the times in it
}

void Session::watchTrial() {
  if (!trialEnd_ || Clock::seconds() < *trialEnd_) return;
  if (till_.owns(description_.gameId, description_.trialSerialId)) {
    trialEnd_.reset();
  } else if (std::exchange(trialOver_, true)) {
    end(KickedReason::kTrialOver);
  } else {
    trialEnd_ = Clock::seconds() + kSecondsToBuy;
    venue_.tellTrialOver(visit);
  }
}

void Session::end(KickedReason::Code code) {
  KickedReason reason;
  reason.code = code;
  std::lock_guard lock(mutex_);
  if (!stopping_) link->lose(reason);
}

// --- Seats

const Occupant* Session::find(int Occupant::*field, int value) const {
  const auto found = std::ranges::find(occupants_, value, field);
  return found != occupants_.end() ? &*found : nullptr;
}

int Session::ownSeat() const {
  const Occupant* self = find(&Occupant::accountId, visit.accountId);
  return self ? self->seat : -1;
}

void Session::followSeats() {
  const bool watched = ownSeat() < 0;
  const std::vector<Occupant> before = std::exchange(occupants_, venue_.occupants(visit));
  if (!find(&Occupant::accountId, visit.accountId)) {
    // Who watches another game has a second to leave this one.
    if (watched && !occupants_.empty() && ++framesGone_ < broadcast_.settings().fps) return;
    occupants_ = before;  // the end still asks for the seat
    return end(watched ? KickedReason::kOnlyWatchersLeft : KickedReason::kGameClosed);
  }
  if (std::ranges::equal(before, occupants_, {}, &Occupant::accountId, &Occupant::accountId)) return;
  for (const Occupant& old : before)
    if (!find(&Occupant::accountId, old.accountId)) announce(BroadcastPlayerChanged::kLeft, old);
  for (const Occupant& now : occupants_)
    if (std::ranges::find(before, now.accountId, &Occupant::accountId) == before.end())
      announce(BroadcastPlayerChanged::kJoined, now);
  sendPlayers();
}

void Session::announce(BroadcastPlayerChanged::Kind kind, const Occupant& who) {
  link->send<I_GsNotify::kPlayerChanged>({kind, who.seat, who.accountId, who.nickname, who.level, who.vipLevel,
                                          who.seat < 0, who.svipLevel, volume_.mic, volume_.speaker, -1, 0, ""});
}

void Session::sendPlayers() {
  PlayerInfo info;
  for (const Occupant& who : occupants_) {
    const int idle = who.accountId == visit.accountId ? Clock::seconds() - lastInput_ : 0;
    if (who.seat >= 0)
      info.first.push_back({who.seat, 1, who.accountId, who.nickname, who.level, who.vipLevel, who.playSeconds, idle,
                            -1, who.svipLevel});
  }
  link->send<I_GsNotify::kPlayerInfo>(info);
}

void Session::serve(const game::QueryPlayers&) {
  QueryPlayerStatusListResult result;
  for (const Occupant& who : occupants_) {
    const Volume volume = who.accountId == visit.accountId ? volume_ : Volume{0, 100};
    if (who.seat >= 0)
      result.players.push_back({who.seat, who.accountId, who.nickname, who.level, who.vipLevel, who.svipLevel, 1,
                                volume.mic, volume.speaker});
  }
  link->send<I_GsNotify::kPlayerStatusList>(result);
}

void Session::serve(const game::VolumeChange& request) {
  volume_ = {request.mic, request.speaker};
  if (ownSeat() >= 0) announce(BroadcastPlayerChanged::kVoice, *find(&Occupant::seat, ownSeat()));
}

// Who asks hears the result and the new list, not the news that the others get.
void Session::serve(const game::ChangePos& request) {
  const int from = ownSeat();
  if (!venue_.changeSeat(visit, request.seat))
    return link->send<I_GsNotify::kSwapPos>({kSeatRefused, from, request.seat, false, -1, "这个座位不能坐"});
  space_.swapSeats(from, request.seat);
  occupants_ = venue_.occupants(visit);
  link->send<I_GsNotify::kSwapPos>({0, from, request.seat, false, -1, ""});
  sendPlayers();
}

void Session::serve(const game::Kick& request) {
  link->send<I_GsNotify::kOwnerKick>({request.accountId, venue_.kick(visit, request.accountId)});
  occupants_ = venue_.occupants(visit);
  sendPlayers();
}

// --- What costs money

void Session::serve(const game::InsertCoin& request) {
  const bool paid = request.seat == ownSeat() && ownSeat() >= 0 && till_.payCoin(description_.gameId);
  if (paid) grant(Space::kArmor, 10);
  link->send<I_GsNotify::kInsertCoinResult>({paid ? 0 : kCannotPay});
}

void Session::serve(const game::QueryBusiness&) {
  QueryGameBusinessResult result;
  result.result = 0;
  for (int key = 1; key <= kUsableCategories + 1; ++key) result.categories.push_back({key, key <= kUsableCategories});
  link->send<I_GsNotify::kGameBusiness>(result);
}

void Session::serve(const game::UseBusiness& request) {
  if (request.itemId < 0 || ownSeat() < 0 || !till_.payItem(description_.gameId, request.itemId))
    return link->send<I_GsNotify::kUseGameBusinessResult>({request.itemId, 0, kCannotPay, "购买失败"});
  const auto power = static_cast<Space::Power>(request.itemId % Space::kPowers);
  grant(power, kItemSeconds);
  link->send<I_GsNotify::kUseGameBusinessResult>({request.itemId, 0, 0, ""});
  BroadcastPlayerDoGameBusiness used;
  used.itemId = request.itemId;
  used.remainingSeconds = space_.ships[ownSeat()].powers[power];
  itemEnds_[used.itemId] = Clock::seconds() + used.remainingSeconds;
  link->send<I_GsNotify::kPlayerUsedGameBusiness>(used);
}

/// The client shows an item, at 0 seconds too, until it is told of its end.
void Session::endItems() {
  std::erase_if(itemEnds_, [this](const auto& item) {
    if (Clock::seconds() < item.second) return false;
    link->send<I_GsNotify::kPlayerUsedGameBusiness>({.itemId = item.first, .text = "", .remainingSeconds = 0});
    return true;
  });
}

void Session::serve(const game::SaveVideo& request) {
  till_.keepVideo(description_.gameId, request.length);
  link->send<I_GsNotify::kSaveShortVideoResult>({0, "", 0, "", 0});
}

}  // namespace DiriziDara::demo
