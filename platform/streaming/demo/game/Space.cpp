#include "streaming/demo/game/Space.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace DiriziDara::demo {
namespace {

constexpr float kShipSize = 34, kShipSpeed = 620, kShotSpeed = 1500;
constexpr float kLowest = 880;  // the legend lies below
constexpr float kMargin = 200;

Vec homeOf(int seat) {
  constexpr Vec kHomes[] = {{460, 440}, {340, 680}, {260, 220}, {160, 540}};
  return kHomes[seat % std::size(kHomes)];
}

bool touches(Vec place, float size, const Space::Body& body) {
  return body.life > 0 && std::abs(place - body.place) < size + body.size;
}

}  // namespace

Space::Space(unsigned seed) : random_(seed + 1) {
  for (float x = 900; x < kFieldWidth; x += 180) addRock(x);
}

float Space::random(float from, float to) {
  return std::uniform_real_distribution(from, to)(random_);
}

void Space::addRock(float x) {
  rocks.push_back({{x, random(80, kLowest - 40)}, {random(-260, -120), random(-25, 25)}, random(34, 78)});
}

void Space::setSeats(const std::vector<int>& seats) {
  std::erase_if(ships, [&](const auto& entry) { return std::ranges::find(seats, entry.first) == seats.end(); });
  for (const int seat : seats)
    if (!ships.contains(seat)) ships[seat].place = homeOf(seat);
}

void Space::swapSeats(int first, int second) {
  auto one = ships.extract(first), other = ships.extract(second);
  if (one) ships[second] = one.mapped();
  if (other) ships[first] = other.mapped();
}

void Space::grant(int seat, Power power, float seconds) {
  const auto ship = ships.find(seat);
  if (ship == ships.end()) return;
  ship->second.powers[power] += seconds;
  burst(ship->second.place, 24, seat);
  noises_.push_back(Noise::kGift);
}

std::vector<Noise> Space::advance(float seconds, int pilot, const Intent& intent) {
  time += seconds;
  if (time >= nextRock_) {
    nextRock_ = time + random(0.5, 1.2) / std::max(1.f, ships.size() * 0.6f);
    addRock(kFieldWidth + 100);
  }
  for (auto* bodies : {&rocks, &gems, &shots, &sparks}) {
    for (Body& body : *bodies) {
      body.place += body.speed * seconds;
      body.life -= seconds;
    }
    std::erase_if(*bodies, [](const Body& body) {
      return body.life <= 0 || body.place.real() < -kMargin || body.place.real() > kFieldWidth + kMargin;
    });
  }
  for (Body& rock : rocks)
    if (rock.place.imag() < 60 || rock.place.imag() > kLowest)
      rock.speed.imag(std::copysign(rock.speed.imag(), kLowest / 2 - rock.place.imag()));
  for (auto& [seat, ship] : ships) {
    fly(seat, ship, seat == pilot ? intent : think(seat, ship), seconds);
    collide(seat, ship, seconds);
  }
  for (Body& shot : shots) {
    const auto rock = std::ranges::find_if(rocks, [&](const Body& rock) { return touches(shot.place, 14, rock); });
    if (rock == rocks.end() || shot.place.real() > kFieldWidth) continue;
    shot.life = 0;
    if (ships.contains(shot.seat)) award(ships[shot.seat], 10);
    shatter(*rock);
  }
  return std::exchange(noises_, {});
}

int Space::lead(int seat) const {
  int best = 0;
  for (const auto& [other, ship] : ships)
    if (other != seat) best = std::max(best, ship.score);
  return ships.at(seat).score - best;
}

void Space::award(Ship& ship, int points) const {
  if (scoring) ship.score = std::max(0, ship.score + points);
}

Intent Space::think(int seat, const Ship& ship) const {
  const Vec home = homeOf(seat);  // each keeps near its own, or they would all fly as one
  const auto nearest = [&](const std::vector<Body>& bodies) {
    return std::ranges::min_element(bodies, {}, [&](const Body& body) {
      const Vec way = body.place - ship.place;
      return way.real() < -60 ? 1e6f : way.real() + 6 * std::abs(body.place.imag() - home.imag());
    });
  };
  Intent intent;
  Vec goal = home;
  const bool rests = easy && std::fmod(time, 3.f) > 0.5f;
  if (const auto rock = nearest(rocks); !rests && rock != rocks.end()) {
    const Vec way = rock->place - ship.place;
    goal.imag(rock->place.imag());
    intent.held[kFire] = way.real() > 0 && way.real() < 750 && std::abs(way.imag()) < rock->size;
    intent.held[kShield] = std::abs(way) < rock->size + 80;
  }
  if (const auto gem = nearest(gems); !rests && gem != gems.end() && std::abs(gem->place - home) < 300)
    goal = gem->place;
  intent.steer = (goal - ship.place) / std::max(200.f, 1.8f * std::abs(goal - ship.place));
  return intent;
}

void Space::fly(int seat, Ship& ship, const Intent& intent, float seconds) {
  if (intent.held[kShield] && !ship.intent.held[kShield]) noises_.push_back(Noise::kShield);
  if (intent.held[kBoost] && !ship.intent.held[kBoost]) noises_.push_back(Noise::kBoost);
  ship.intent = intent;
  for (float* timer : {&ship.reload, &ship.dazed}) *timer = std::max(0.f, *timer - seconds);
  for (float& left : ship.powers) left = std::max(0.f, left - seconds);

  Vec steer = intent.steer;
  if (intent.goal) steer = (*intent.goal - ship.place) / std::max(80.f, std::abs(*intent.goal - ship.place));
  const Vec wanted = steer * kShipSpeed * (intent.held[kBoost] ? 1.8f : 1.f);
  ship.speed += (wanted - ship.speed) * std::min(1.f, 12 * seconds);
  const Vec place = ship.place + ship.speed * seconds;
  ship.place = {std::clamp(place.real(), 60.f, kFieldWidth - 60), std::clamp(place.imag(), 50.f, kLowest)};

  if (!intent.held[kFire] || intent.held[kShield] || ship.reload > 0) return;
  ship.reload = 0.2f;
  noises_.push_back(Noise::kShot);
  for (const float angle : {-0.14f, 0.f, 0.14f})
    if (angle == 0 || ship.powers[kSpread] > 0)
      shots.push_back({ship.place + 44.f, std::polar(kShotSpeed, angle), 0, 2, seat});
}

void Space::collide(int seat, Ship& ship, float seconds) {
  for (Body& gem : gems) {
    if (touches(ship.place, ship.powers[kMagnet] > 0 ? 700 : 130, gem))
      gem.place += (ship.place - gem.place) * std::min(1.f, 5 * seconds);
    if (!touches(ship.place, kShipSize, gem)) continue;
    gem.life = 0;
    award(ship, 50);
    burst(gem.place, 6, seat);
    noises_.push_back(Noise::kGem);
  }
  const auto rock = std::ranges::find_if(rocks, [&](const Body& rock) { return touches(ship.place, kShipSize, rock); });
  if (rock == rocks.end() || ship.dazed > 0) return;
  shatter(*rock);
  if (ship.isShielded()) return;
  award(ship, -30);
  ship.dazed = 1.2f;
  ship.speed = {-700, 0};
  noises_.push_back(Noise::kHit);
}

void Space::shatter(Body& rock) {
  const Body whole = std::exchange(rock, {.life = 0});
  burst(whole.place, 12, -1);
  noises_.push_back(Noise::kCrash);
  if (whole.size < 56) {
    gems.push_back({whole.place, {-170, 0}, 18});
    return;
  }
  for (const float side : {-1.f, 1.f})
    rocks.push_back({whole.place + Vec(0, side * whole.size / 2), whole.speed + Vec(0, side * 60), whole.size * 0.6f});
}

void Space::burst(Vec place, int count, int seat) {
  for (int i = 0; i < count; ++i)
    sparks.push_back({place, std::polar(random(80, 420), random(0, 6.28f)), random(3, 7), random(0.25, 0.6), seat});
}

}  // namespace DiriziDara::demo
