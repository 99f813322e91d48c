#pragma once

#include <map>
#include <random>
#include <vector>

#include "streaming/demo/game/Controls.h"

namespace DiriziDara::demo {

enum class Noise { kShot, kCrash, kGem, kHit, kShield, kBoost, kGift };

/// The game: ships fly through a belt of rocks, shoot them, and gather the gems in them.
class Space {
 public:
  enum Power { kArmor, kSpread, kMagnet, kPowers };

  struct Body {
    Vec place, speed;
    float size = 0;
    float life = 1e9;  ///< in seconds
    int seat = -1;     ///< whose it is
  };
  struct Ship {
    Vec place, speed;
    int score = 0;
    Intent intent;
    float reload = 0, dazed = 0;
    std::array<float, kPowers> powers{};  ///< the seconds left

    bool isShielded() const { return intent.held[kShield] || powers[kArmor] > 0; }
  };

  explicit Space(unsigned seed);

  /// Ships come and go with their seats.
  void setSeats(const std::vector<int>& seats);
  void swapSeats(int first, int second);
  void grant(int seat, Power power, float seconds);
  /// The game itself flies all ships but the pilot's. Gives what there was to hear.
  std::vector<Noise> advance(float seconds, int pilot, const Intent& intent);

  /// By how many points the seat's ship is before the best of the others.
  int lead(int seat) const;

  float time = 0;
  bool scoring = true;        ///< points count
  bool easy = false;          ///< a beginner beats the ships that the game flies
  std::map<int, Ship> ships;  ///< by seat
  std::vector<Body> rocks, gems, shots, sparks;

 private:
  Intent think(int seat, const Ship& ship) const;
  void fly(int seat, Ship& ship, const Intent& intent, float seconds);
  void award(Ship& ship, int points) const;
  void collide(int seat, Ship& ship, float seconds);
  void shatter(Body& rock);
  void addRock(float x);
  void burst(Vec place, int count, int seat);
  float random(float from, float to);

  std::minstd_rand random_;
  std::vector<Noise> noises_;
  float nextRock_ = 0;
};

}  // namespace DiriziDara::demo
